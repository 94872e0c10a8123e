/*
 * Answers questions about a chart's binding and adjusts it when fields are dropped. The queries on
 * types read either the chart's own type or those of its measures, depending on whether the chart
 * has multiple styles. Those on fields sort refs into dimensions and measures, and the date
 * functions work out the next level to drill into. The functions for a drop build on these: they
 * replace visual frames, give static colours and change formulas through the editor. No state is
 * kept between calls, but frames and formulas are changed in place.
 */
#include "fl/graph/GraphUtil.h"

#include "fl/ContextManager.h"
#include "fl/data/BindingFields.h"
#include "fl/data/adhoc/GroupOrder.h"
#include "fl/data/adhoc/graph/ReportChartInfo.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/GraphTypes.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/data/graph/XAggregateRef.h"
#include "fl/data/graph/XDimensionRef.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/data/ws/AggregateFormula.h"
#include "fl/data/ws/AssetUtil.h"
#include "fl/data/ws/GroupRef.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/graph/dialog/ChartHelper.h"

#include <set>

namespace fl::GraphUtil {

using G = GraphTypes;

// ---- Types.

namespace {

std::vector<ChartAggregateRef*> drawnMeasures(const AbstractChartInfo& binding)
{
    // Fields on y come before those on x, and getChartType takes the first, so with measures on
    // both axes y decides.
    return aggregatesIn(joined({binding.getRTYFields(), binding.getRTXFields()}));
}

// Whether the type that is drawn passes: the chart's, or that of any measure.
bool drawsType(const AbstractChartInfo& binding, auto passes)
{
    if (!binding.isMultiStyles())
        return passes(binding.getEffectiveChartType());
    // Without measures this is false, so hasChartType also asks typeOfAxes.
    return std::ranges::any_of(drawnMeasures(binding), [&](const ChartAggregateRef* measure) {
        return passes(measure->getEffectiveChartType());
    });
}

// Whether the type that the author chose passes: the chart's, or that of any measure.
bool namesType(const AbstractChartInfo& binding, bool (*passes)(double))
{
    if (!binding.isMultiStyles())
        return passes(binding.getChartType());
    // Reads the bound fields and their chosen types, whereas drawsType reads the runtime fields
    // and the effective types.
    return std::ranges::any_of(
        aggregatesIn(joined({binding.getYFields(), binding.getXFields()})),
        [&](const ChartAggregateRef* measure) { return passes(measure->getChartType()); });
}

// The type that follows from the last fields of the axes, where these alone decide it.
std::optional<int> typeOfAxes(const AbstractChartInfo& binding)
{
    const Ref<DataRef> x = lastOf(binding.getRTXFields());
    const Ref<DataRef> y = lastOf(binding.getRTYFields());
    // With one axis empty the other decides: a dimension gives points, anything else bars. With
    // both empty the cast yields null, which gives bars too.
    if (!x || !y)
        return as<XDimensionRef>(x ? x : y) ? G::CHART_POINT : G::CHART_BAR;
    if (as<XDimensionRef>(x) && as<XDimensionRef>(y))
        return G::CHART_POINT;
    // Both axes are filled and at least one ends in something other than a dimension, so the axes
    // alone don't tell.
    return {};
}

}  // namespace

// Tries the first drawn measure, then the axes, then the chart's own type, the first two only with
// multiple styles. A missing binding gives -1.
int getChartType(const Binding& binding)
{
    if (!binding)
        return -1;
    if (binding->isMultiStyles()) {
        if (const auto measures = drawnMeasures(*binding); !measures.empty())
            return platform::toInt32(measures.front()->getEffectiveChartType());
        if (const auto type = typeOfAxes(*binding))
            return *type;
    }
    return platform::toInt32(binding->getEffectiveChartType());
}

bool hasChartType(const Binding& binding, int type)
{
    // An empty answer from typeOfAxes equals no type, so it never makes this true.
    return binding && (drawsType(*binding, [&](double drawn) { return drawn == type; }) ||
                       (binding->isMultiStyles() && typeOfAxes(*binding) == type));
}

bool hasLineChartType(const Binding& binding)
{
    return hasChartType(binding, G::CHART_LINE) || hasChartType(binding, G::CHART_LINE_STACK);
}

bool hasPointChartType(const Binding& binding)
{
    return hasChartType(binding, G::CHART_POINT) || hasChartType(binding, G::CHART_POINT_STACK);
}

bool supportsPoint(const Binding& binding)
{
    return binding && drawsType(*binding, [](double type) {
               return G::isPoint(type) || G::isLine(type) || G::isArea(type);
           });
}

bool isWaterfall(const Binding& binding)
{
    // With multiple styles only a DefaultVSChartInfo can qualify, and then one waterfall measure
    // is enough. The binding must not be null.
    return (!binding->isMultiStyles() || as<DefaultVSChartInfo>(binding)) &&
           namesType(*binding, G::isWaterfall);
}

bool isMergedGraphType(const Binding& binding)
{
    return (!binding->isMultiStyles() || as<MergedVSChartInfo>(binding)) &&
           namesType(*binding, G::isMergedGraphType);
}

bool isPolar(const Binding& binding, bool piesOnly)
{
    return namesType(*binding, piesOnly ? G::isPie : G::isPolar);
}

bool supportsInvertedChart(const Binding& binding)
{
    if (!binding->isMultiStyles())
        return G::supportsInvertedChart(binding->getChartType());
    // Here the measures on y must all agree, unlike in the checks where one is enough; without
    // measures on y the result is true.
    return std::ranges::all_of(aggregatesIn(binding->getYFields()), [](const ChartAggregateRef* measure) {
        return G::supportsInvertedChart(measure->getChartType());
    });
}

// ---- Fields.

namespace {

// What is bound to a role of a report's chart, or the ref itself.
Ref<Object> unwrapped(const Value& field)
{
    // A role with nothing bound to it is returned as it is, and so is a ref that is no role.
    const auto role = field.object<ReportAestheticRef>();
    return role && role->getDataRef() ? Ref<Object>(role->getDataRef()) : field.object();
}

// The dimension's place among those that an axis begins with, or -1 when it isn't one of them.
int placeAmongDimensions(const Refs& axis, const Text& fullName)
{
    // Stops at the first field that is no dimension: with Region, Sum(Sales), State on the axis,
    // Region is at 0 and State gives -1.
    for (int i = 0; i < axis->size() && as<XDimensionRef>(axis->at(i)); ++i) {
        if (hasFullName(axis->at(i), fullName))
            return i;
    }
    return -1;
}

QStringView peeled(QStringView name)
{
    // Takes what is between the first opening and the last closing bracket until no such pair is
    // left: "Sum(Year(Date))" becomes "Year(Date)" and then "Date". A pass removes at least the
    // two brackets, so the loop ends. The result is a view into the caller's text and must not
    // outlive it.
    while (true) {
        const qsizetype open = name.indexOf(u'(');
        const qsizetype close = name.lastIndexOf(u')');
        if (open < 0 || close < open)
            return name;
        name = name.mid(open + 1, close - open - 1);
    }
}

}  // namespace

bool isDimension(const Value& field)
{
    // A ChartRef is asked itself and other refs go by their class, so an object that is neither is
    // no dimension and, in isMeasure, no measure either.
    const auto* ref = as<ChartRef>(field.object());
    return ref ? !ref->isMeasure() : bool(as<XDimensionRef>(field.object()));
}

bool isMeasure(const Value& field)
{
    const auto* ref = as<ChartRef>(field.object());
    return ref ? ref->isMeasure() : bool(as<XAggregateRef>(field.object()));
}

bool isDiscrete(const Value& field)
{
    const auto* measure = as<ChartAggregateRef>(field.object());
    return measure && measure->isDiscrete();
}

bool isDateTime(const Value& field)
{
    const auto* dimension = as<XDimensionRef>(unwrapped(field));
    return dimension && dimension->isDateTime();
}

bool isCategorical(const Value& field, bool ignoreDiscrete)
{
    // Anything that is no aggregate counts as categorical, a null field included.
    const auto* measure = as<XAggregateRef>(field.object());
    if (!measure || (isDiscrete(field) && !ignoreDiscrete))
        return true;
    // A continuous measure is categorical only when it passes on raw strings: no formula, or
    // "None", over a string column. With a formula such as a count its values are treated as
    // numbers.
    const Ref<AggregateFormula> formula = measure->getFormula();
    return (!formula || AggregateFormula::getIdentifier(formula) == u"None") &&
           measure->getOriginalDataType() == XSchema::STRING;
}

Refs getMeasures(const Refs& refs)
{
    // Works on a copy, because erasing from the given list would take fields off the binding. A
    // null list gives an empty one.
    const Refs measures = refs ? refs->copy() : make<ListObject<Ref<DataRef>>>();
    std::erase_if(measures->items(),
                  [](const Ref<DataRef>& ref) { return !as<ChartRef>(ref) || !isMeasure(ref); });
    return measures;
}

Ref<DataRef> getInnerDimRef(const Binding& binding)
{
    if (isPolar(binding, false))
        return {};
    const Refs x = binding->getRTXFields();
    const Refs y = binding->getRTYFields();
    // The search runs from the end, so the axis joined last is tried first: x when y ends in an
    // aggregate, else y. With Region, State on x and Sum(Sales) on y, State is found.
    const Refs outerFirst =
        as<XAggregateRef>(lastOf(binding->getYFields())) ? joined({y, x}) : joined({x, y});
    for (int i = outerFirst->size() - 1; i >= 0; --i) {
        if (as<XDimensionRef>(outerFirst->at(i)) && fullNameOf(outerFirst->at(i)).isFilled())
            return outerFirst->at(i);
    }
    return {};
}

bool isOuterDimRef(const Ref<DataRef>& dimension, const Binding& binding)
{
    const Text name = fullNameOf(dimension);
    // On x a dimension is outer unless it is the last field. With Region, State on x, Region at 0
    // is outer and State at 1 is not.
    if (const int place = placeAmongDimensions(binding->getXFields(), name); place >= 0)
        return place != binding->getXFieldCount() - 1;
    const int place = placeAmongDimensions(binding->getYFields(), name);
    if (place < 0)
        return false;
    // On y the last field is outer as well for stock and candle charts, and when x has no
    // measures.
    return place != binding->getYFieldCount() - 1 || G::isStock(binding->getChartType()) ||
           G::isCandle(binding->getChartType()) || getMeasures(binding->getXFields())->isEmpty();
}

bool isSameColumn(const Text& first, const Text& second)
{
    // Compares the columns inside the formulas, so "Sum(Sales)" and "Avg(Sales)" are the same; a
    // missing name matches nothing.
    return first && second && peeled(first.view()) == peeled(second.view());
}

// ---- Date levels.

namespace {

double dateLevelOf(const Ref<DataRef>& ref)
{
    if (const auto* dimension = as<XDimensionRef>(ref))
        return platform::readWhole(dimension->getDateLevelValue().orElse(u""));
    const auto* group = as<GroupRef>(ref);
    // NaN equals no level, so a group without order information never matches in
    // containsDateLevelValue.
    return group && group->getOrderInfo() ? group->getOrderInfo()->option : kNaN;
}

bool isSameRef(const Ref<DataRef>& ref, const Ref<DataRef>& other)
{
    return ref && other &&
           (looseEquals(other, ref) || (ref->getName() && ref->getName() == other->getName()));
}

bool hasSameField(const Ref<DataRef>& ref, const Ref<DataRef>& other)
{
    // Compares the fields inside two wrappers, so one column grouped in two ways still counts as
    // the same. If either ref is no wrapper, the refs themselves are compared.
    auto* field = as<Field>(ref);
    auto* otherField = as<Field>(other);
    if (!field || !otherField)
        return isSameRef(ref, other);
    return (ref->getName() && ref->getName() == other->getName()) ||
           looseEquals(field->getField(), otherField->getField());
}

}  // namespace

double getNextDateLevel(double level, const Text& dataType)
{
    using D = DateRangeRef;
    // Maps a level to the next finer one. From a year the steps are quarter of year, month of
    // year, day of month and hour of day.
    constexpr std::pair<int, int> kDrills[] = {
        {D::YEAR_INTERVAL, D::QUARTER_OF_YEAR_PART},   {D::QUARTER_INTERVAL, D::MONTH_OF_YEAR_PART},
        {D::MONTH_INTERVAL, D::DAY_OF_MONTH_PART},     {D::WEEK_INTERVAL, D::DAY_OF_WEEK_PART},
        {D::DAY_INTERVAL, D::HOUR_OF_DAY_PART},        {D::HOUR_INTERVAL, D::MINUTE_INTERVAL},
        {D::MINUTE_INTERVAL, D::SECOND_INTERVAL},      {D::QUARTER_OF_YEAR_PART, D::MONTH_OF_YEAR_PART},
        {D::MONTH_OF_YEAR_PART, D::DAY_OF_MONTH_PART}, {D::WEEK_OF_YEAR_PART, D::DAY_OF_WEEK_PART},
        {D::DAY_OF_MONTH_PART, D::HOUR_OF_DAY_PART},   {D::DAY_OF_WEEK_PART, D::HOUR_OF_DAY_PART},
    };
    // Written as a negation so that NaN, like -1, starts a new drill: at the hour for a time, else
    // at the year.
    if (!(level >= 0))
        return dataType == XSchema::TIME ? D::HOUR_INTERVAL : D::YEAR_INTERVAL;
    for (const auto& [from, next] : kDrills) {
        // A date has no hours to drill into.
        if (from == level && !(next == D::HOUR_OF_DAY_PART && dataType == XSchema::DATE))
            return next;
    }
    // A level without a finer one is returned unchanged, as is the day of month for a plain date.
    return level;
}

double getNextDateLevelValue(const Ref<DataRef>& ref, const Refs& placed, int count)
{
    double level = -1;
    // Only the first count fields are looked at, and the last match among them wins, so the drill
    // goes on from the field placed nearest. Without a match the level stays -1 and the drill
    // starts anew.
    for (int i = 0; i < std::min(count, placed->size()); ++i) {
        if (hasSameField(ref, placed->at(i)))
            level = dateLevelOf(placed->at(i));
    }
    // A wrapper that is no dimension is opened to read the data type of its column, which decides
    // where the drill starts and ends.
    auto* wrapper = as<XDimensionRef>(ref) ? nullptr : as<Field>(ref);
    const Ref<DataRef> column = wrapper ? wrapper->getField() : ref;
    return getNextDateLevel(level, column ? column->getDataType() : Text());
}

bool containsDateLevelValue(const Ref<DataRef>& ref, const Refs& placed, double level)
{
    // A negative level means none and is never reported as contained. The list itself must not be
    // null.
    return level >= 0 && std::ranges::any_of(*placed, [&](const Ref<DataRef>& other) {
               return isSameRef(ref, other) && dateLevelOf(other) == level;
           });
}

Text getDateTimeView(const Ref<DataRef>& ref)
{
    const auto* dimension = as<XDimensionRef>(unwrapped(ref));
    // The level comes from what is bound to a role, but the name shown is that of the ref passed
    // in, which must not be null. Without a level the plain name is shown.
    const int level = dimension ? platform::toInt32(platform::readInt(dimension->getDateLevelValue())) : -1;
    if (level == -1)
        return ref->getName();
    return ContextManager::getString(DateRangeRef::getRangeValue(level)) + u"(" + ref->getName() + u")";
}

// ---- When a field is dropped.

namespace {

// The result is the frame itself when it is of that kind, else a new one.
template <class Kind, class New = Kind>
Ref<VisualFrame> ofKind(const Ref<VisualFrame>& frame)
{
    // Handing back the same pointer lets fixVisualFrame tell by comparison whether the frame was
    // replaced.
    return as<Kind>(frame) ? frame : make<New>();
}

Ref<VisualFrame> fittingShape(const Ref<VisualFrame>& frame, bool hasCategories, double type,
                              const Binding& binding)
{
    // The order decides: a type that supports both lines and points gets a line frame. A type that
    // supports none of the three keeps its frame.
    if (G::supportsLine(type, binding.get()))
        return hasCategories ? ofKind<CategoricalLineFrame>(frame) : ofKind<LinearLineFrame>(frame);
    if (G::supportsPoint(type, binding.get()))
        return hasCategories ? ofKind<CategoricalShapeFrame>(frame)
                             : ofKind<LinearShapeFrame, FillShapeFrame>(frame);
    if (!G::supportsTexture(type))
        return frame;
    return hasCategories ? ofKind<CategoricalTextureFrame>(frame)
                         : ofKind<LinearTextureFrame, LeftTiltTextureFrame>(frame);
}

StaticColorFrame* staticColorOf(const Ref<Object>& field)
{
    const auto* measure = as<ChartAggregateRef>(field);
    return measure ? as<StaticColorFrame>(measure->getColorFrame()) : nullptr;
}

// Sets a colour that doesn't count as the author's choice.
void assignColor(StaticColorFrame& frame, double color)
{
    frame.setColor(color);
    // Comes after setColor so that the flag ends up false whatever setting the colour does to it.
    frame.setChanged(false);
}

void makeDistinct(StaticColorFrame& frame, std::set<std::uint32_t>& used)
{
    // The insert is both the test and the reservation: a colour not yet used is kept and is taken
    // from then on.
    if (used.insert(platform::rgb24(frame.getColor())).second)
        return;
    const std::vector<double>& palette = CategoricalColorFrame::COLOR_PALETTE;
    // Inserting fails for used colours, so the search stops at the first free one and reserves it.
    // If the frame has A, A is used and the palette is A, B, the frame gets B.
    const auto free = std::ranges::find_if(
        palette, [&](double color) { return used.insert(platform::rgb24(color)).second; });
    // With the palette used up, its first colour is given again.
    assignColor(frame, free == palette.end() ? palette.front() : *free);
}

// The colour of another ref of the binding that is the same measure.
const StaticColorFrame* colorOfTwin(const Ref<DataRef>& measure, const AbstractChartInfo& binding)
{
    // The measure must be a ChartAggregateRef, which the caller has made sure of by finding its
    // static colour.
    const Text formula = as<ChartAggregateRef>(measure)->getFormulaValue();
    const Refs fields = binding.getFields(measure->getName());
    for (const Ref<DataRef>& field : *fields) {
        const StaticColorFrame* frame = staticColorOf(field);
        // The measure may itself be in the binding, so it is skipped; otherwise it would be its
        // own twin.
        if (frame && field != measure && as<ChartAggregateRef>(field)->getFormulaValue() == formula)
            return frame;
    }
    return nullptr;
}

bool isAggregated(const Ref<DataRef>& ref)
{
    const auto* measure = as<XAggregateRef>(ref);
    return measure && measure->isAggregated();
}

void summarise(const Refs& measures, ChartBindingEditor& editor)
{
    const bool isOnMap = isMap(editor.getChartInfo());
    for (const Ref<DataRef>& ref : *measures) {
        const auto* measure = as<XAggregateRef>(ref);
        // Cube measures and those already aggregated keep what they have.
        if (!measure || ref->getRefType() & AbstractDataRef::CUBE || measure->isAggregated())
            continue;
        // On a map a measure without a formula is a coordinate.
        if (isOnMap && !measure->getFormula())
            continue;
        const Ref<AggregateFormula> formula = AssetUtil::getDefaultFormula(ref);
        editor.setFormula(ref, formula ? formula->getFormulaName() : Text());
    }
}

}  // namespace

bool fixVisualFrame(const Ref<AbstractAestheticRef>& field, int role, double chartType,
                    const Binding& binding)
{
    if (!field)
        return false;
    const Ref<VisualFrame> old = field->getVisualFrame();
    // A role with nothing bound counts as categorical, as isCategorical says so for null.
    const bool hasCategories = isCategorical(field->getDataRef());
    Ref<VisualFrame> frame = old;
    if (role == AESTHETIC_COLOR)
        frame = hasCategories ? ofKind<CategoricalColorFrame>(old)
                              : ofKind<LinearColorFrame, GradientColorFrame>(old);
    else if (role == AESTHETIC_SHAPE)
        frame = fittingShape(old, hasCategories, chartType, binding);
    else if (role == AESTHETIC_SIZE)
        frame = hasCategories ? ofKind<CategoricalSizeFrame>(old) : ofKind<LinearSizeFrame>(old);
    else if (role == AESTHETIC_TEXT)
        frame = ofKind<DefaultTextFrame>(old);
    field->setVisualFrame(frame);
    // True only when a new frame was made; a fitting frame, or a role not listed above, leaves the
    // old one in place.
    return frame != old;
}

void fixStaticColorFrame(const Value& dropped, const Binding& binding, const Ref<DataRef>& excluded)
{
    std::set<std::uint32_t> used;
    const Refs measures = binding->getModelRefs();
    for (const Ref<DataRef>& measure : *measures) {
        // The excluded measure's colour doesn't count as taken. Without that, a dropped measure
        // that is already bound would clash with itself and get another colour.
        if (const auto* frame = staticColorOf(measure);
            frame && !(excluded && looseEquals(measure, excluded)))
            used.insert(platform::rgb24(frame->getColor()));
    }

    if (const auto list = dropped.object<platform::AnyList>()) {
        // The used set grows with each measure, so those dropped together also differ from one
        // another while the palette lasts.
        for (int i = 0; i < list->size(); ++i) {
            if (auto* frame = staticColorOf(list->valueAt(i).object()))
                makeDistinct(*frame, used);
        }
    } else if (auto* frame = staticColorOf(dropped.object())) {
        // A single measure takes the colour of its twin if there is one, so the same name and
        // formula look the same; only without a twin is a distinct colour sought.
        if (const auto* twin = colorOfTwin(dropped.object<DataRef>(), *binding))
            assignColor(*frame, twin->getColor());
        else
            makeDistinct(*frame, used);
    }
}

// Call this after the binding has its new fields, with the lists from before the change. It acts
// only when the chart gains or loses having measures on both axes.
void setDefaultFormulas(const Binding& binding, ChartBindingEditor& editor, const Refs& oldX,
                        const Refs& oldY)
{
    const Refs x = getMeasures(binding->getXFields());
    const Refs y = getMeasures(binding->getYFields());
    const Refs xBefore = getMeasures(oldX);
    const bool faced = !xBefore->isEmpty() && !getMeasures(oldY)->isEmpty();
    const bool face = !x->isEmpty() && !y->isEmpty();
    if (faced == face)
        return;
    // The measures no longer face each other, so those left on the one axis get default formulas.
    if (faced)
        return summarise(x->isEmpty() ? y : x, editor);

    // The axis whose measures changed holds the new one; if x is unchanged, it must be y.
    const bool isNewOnX = !looseEquals(xBefore, x);
    const Ref<DataRef> first = (isNewOnX ? x : y)->at(0);
    // Only the first measure on that axis loses its formula, and only if an aggregated one faces
    // it. With Sum(Sales) on y, dropping Sum(Profit) on an empty x clears the formula of Profit
    // and leaves Sales summed.
    if (isAggregated(first) && std::ranges::any_of(*(isNewOnX ? y : x), isAggregated))
        editor.setFormula(first, {});
}

}  // namespace fl::GraphUtil
