/*
 * Derives from a chart's bound fields which measures it has, which options suit it and which
 * frames its measures carry. The queries gather refs through the virtual runtime getters, so a
 * subclass that overrides those changes the answers here too. The multi-style flag decides whether
 * roles and types are taken from the chart or from its measures. The frame maps rest on
 * `getModelRefs`: a getter keys each frame by the measure's full name, and a setter walks the
 * runtime names again, looks up the design refs and hands them the frames. The names must
 * therefore still match between the two calls.
 */
#include "fl/data/Condition.h"
#include "fl/data/graph/AbstractAestheticRef.h"
#include "fl/data/graph/AbstractChartInfo.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/GraphTypes.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/data/graph/XAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/util/SimpleMap.h"
#include "fl/util/XSchema.h"

#include <set>

// What follows from the fields of a binding. Nothing here is kept between calls.

namespace fl {

namespace {

using Refs = AbstractChartInfo::Refs;
using Roles = std::vector<Ref<AbstractAestheticRef>>;
using G = GraphTypes;

bool isMeasure(const Ref<DataRef>& ref)
{
    const auto* field = as<ChartRef>(ref);
    return field && field->isMeasure();
}

Refs distinctMeasures(const Refs& refs)
{
    const auto measures = make<ListObject<Ref<DataRef>>>();
    std::set<Text> taken;
    for (const Ref<DataRef>& ref : *refs) {
        // The test for a measure comes first, so a dimension's name never gets into the set.
        // `insert` reports true only for a new name: Sum(A), State, Sum(A), Sum(B) gives Sum(A),
        // Sum(B), in the order of the axis.
        if (isMeasure(ref) && taken.insert(fullNameOf(ref)).second)
            measures->add(ref);
    }
    return measures;
}

Roles rolesOfMeasures(const Refs& refs)
{
    Roles roles;
    for (const ChartAggregateRef* measure : aggregatesIn(refs))
        std::ranges::copy(measure->getAestheticFields(), std::back_inserter(roles));
    return roles;
}

Refs refsOf(const Roles& roles)
{
    // A vector of one ref type doesn't convert to a vector of another, so it is built from
    // iterators, which converts ref by ref.
    return make<ListObject<Ref<DataRef>>>(std::vector<Ref<DataRef>>(roles.begin(), roles.end()));
}

// A ranking leaves too few values for a trend, or the wrong ones.
bool isRankedAway(const Ref<DataRef>& ref)
{
    const auto* dimension = as<VSDimensionRef>(ref);
    const double ranking =
        dimension ? platform::readWhole(dimension->getRankingOptionValue().orElse(u"")) : 0;
    if (ranking == 0)
        return false;
    // A top-N ranking counts whatever its N is. Under any other ranking an N of 3 passes and 2
    // does not; the comparison is negated so that NaN counts as too few as well.
    return ranking == Condition::TOP_N ||
           !(platform::readWhole(dimension->getRankingNValue().orElse(u"")) > 2);
}

// A map from each measure to the frame that `frameOf` gives for it, where it gives one.
template <class F>
Ref<SimpleMap> framesOf(const AbstractChartInfo& info, F frameOf)
{
    const auto frames = make<SimpleMap>();
    // The local keeps the list alive while the loop goes over plain pointers, which own nothing.
    const Refs measures = info.getModelRefs();
    for (const ChartAggregateRef* measure : aggregatesIn(measures))
        frames->put(measure->getFullName(), frameOf(*measure));
    return frames;
}

// Hands each design ref of each measure what the map holds for it.
template <class F>
void spread(const AbstractChartInfo& info, const SimpleMap& frames, F take)
{
    const Refs measures = info.getModelRefs();
    for (const Ref<DataRef>& measure : *measures) {
        const Text name = fullNameOf(measure);
        const Refs fields = info.getFields(name);
        // `take` runs for every design ref found, even where the map has no entry for the name, so
        // it must cope with whatever `get` gives then.
        for (ChartAggregateRef* field : aggregatesIn(fields))
            take(*field, frames.get(name));
    }
}

// Hands what the map holds for a measure to the one design ref that its full name finds.
template <class F>
void spreadToOne(const AbstractChartInfo& info, const SimpleMap& frames, F take)
{
    const Refs measures = info.getModelRefs();
    for (const Ref<DataRef>& measure : *measures) {
        const Text name = fullNameOf(measure);
        // A name that finds nothing, or finds a field that is no aggregate, is passed over.
        if (auto* field = as<ChartAggregateRef>(info.getFieldByName(name)))
            take(*field, frames.get(name));
    }
}

template <class Static>
Value staticOr(const Value& frame)
{
    // The new frame is not stored in the measure. It becomes part of the chart only when the map
    // is handed back to the setter.
    return frame.object<Static>() ? frame : make<Static>();
}

}  // namespace

// ---- Refs.

Refs AbstractChartInfo::getRTRefs() const
{
    const Refs refs = joined({getRTXFields(), getRTYFields(), getRTGroupFields(), getRTAestheticFields()});
    // The path comes last, and only if there is one, so that it adds no empty ref to the list.
    if (const Ref<DataRef> path = getRTPathField())
        refs->add(path);
    return refs;
}

Roles AbstractChartInfo::getAestheticRefs() const
{
    // With styles per measure, only the summarised refs on the two axes are asked: groups are not
    // searched, and the chart's own roles are left out.
    return multi_ ? rolesOfMeasures(joined({xrefs_, yrefs_})) : getAestheticFields();
}

Refs AbstractChartInfo::getRTAestheticFields() const
{
    return multi_ ? refsOf(rolesOfMeasures(joined({getRTXFields(), getRTYFields()})))
                  : getOwnRTAestheticFields();
}

Refs AbstractChartInfo::getOwnRTAestheticFields() const
{
    // The base keeps no runtime roles apart from the design ones. A chart that does must override
    // this.
    return refsOf(getAestheticFields());
}

Refs AbstractChartInfo::getAggregateRefs(bool runtime) const
{
    const Refs all =
        runtime ? joined({getRTXFields(), getRTYFields(), getRTGroupFields(), getRTAestheticFields()})
                : joined({xrefs_, yrefs_, grefs_, refsOf(getAestheticRefs())});
    const auto aggregates = make<ListObject<Ref<DataRef>>>();
    for (const Ref<DataRef>& ref : *all) {
        const auto* role = as<AbstractAestheticRef>(ref);
        // A role wraps a field, so the field is tested and added in its place. A measure on y that
        // also colours the chart is thus listed twice. Unlike in `getRTRefs`, the path is not
        // searched.
        if (const Ref<DataRef>& field = role ? role->getDataRef() : ref; as<XAggregateRef>(field))
            aggregates->add(field);
    }
    return aggregates;
}

int AbstractChartInfo::getAggregateCount() const
{
    return int(aggregatesIn(xrefs_).size() + aggregatesIn(yrefs_).size());
}

Refs AbstractChartInfo::getModelRefsX() const
{
    return distinctMeasures(getRTXFields());
}

Refs AbstractChartInfo::getModelRefsY() const
{
    return distinctMeasures(getRTYFields());
}

Refs AbstractChartInfo::getModelRefs() const
{
    const Refs measures = getModelRefsY();
    // The x axis counts only if y has no measure at all; the two are never mixed.
    return measures->isEmpty() ? getModelRefsX() : measures;
}

Text AbstractChartInfo::getDefaultMeasure() const
{
    // Only the last ref of each axis is tried, y before x. With Sum(A), State on y and Sum(B) on x
    // the result is Sum(B), since State is no measure.
    for (const Ref<DataRef>& last : {lastOf(getRTYFields()), lastOf(getRTXFields())}) {
        if (isMeasure(last))
            return fullNameOf(last);
    }
    return {};
}

// ---- What the chart is, and what it can do.

bool AbstractChartInfo::isInvertedGraph() const
{
    // One summarised ref on y is enough to rule it out. An x axis with none, or with polar ones
    // only, is not inverted either, since `any_of` is false for an empty range.
    return aggregatesIn(getRTYFields()).empty() &&
           std::ranges::any_of(aggregatesIn(getRTXFields()), [](const ChartAggregateRef* measure) {
               return !G::isPolar(measure->getRTChartType());
           });
}

bool AbstractChartInfo::hasDuplicateRef(const Text& fullName) const
{
    for (const Refs& axis : {getRTYFields(), getRTXFields()}) {
        // The set starts afresh for each axis, so a measure once on x and once on y is no
        // duplicate. Without a name any repeat counts; with one, repeats of other measures are
        // passed over.
        std::set<Text> seen;
        for (const ChartAggregateRef* measure : aggregatesIn(axis)) {
            const Text name = measure->getFullName();
            if (!seen.insert(name).second && (!fullName || name == fullName))
                return true;
        }
    }
    return false;
}

bool AbstractChartInfo::hasOnlyTypes(bool (*passes)(double)) const
{
    if (!multi_)
        return passes(getRTChartType());
    // `all_of` is true for an empty range, so a chart with styles per measure but no measures
    // passes every test.
    return std::ranges::all_of(
        aggregatesIn(joined({getRTXFields(), getRTYFields()})),
        [&](const ChartAggregateRef* measure) { return passes(measure->getRTChartType()); });
}

bool AbstractChartInfo::supportsGroupFields() const
{
    return hasOnlyTypes([](double type) {
        return G::isPoint(type) || G::isBar(type) || G::isLine(type) || G::isArea(type) || G::isPolar(type);
    });
}

bool AbstractChartInfo::supportsPathField() const
{
    return hasOnlyTypes([](double type) { return G::isLine(type) || G::isMap(type); });
}

bool AbstractChartInfo::canProjectForward() const
{
    const double type = getChartType();
    if (G::isWaterfall(type) || G::isPareto(type) || G::isPolar(type) || G::isMap(type))
        return false;
    const bool isInverted = isInvertedGraph();
    const Refs& categories = isInverted ? yrefs_ : xrefs_;
    const Refs& values = isInverted ? xrefs_ : yrefs_;
    // Date on x with Sum(A), Sum(B) on y passes; a third ref on y does not. The size is checked
    // before `at(0)`, so an empty axis is never indexed.
    if (categories->size() != 1 || !categories->at(0) || values->size() >= 3)
        return false;
    const Text dataType = categories->at(0)->getDataType();
    const bool goesOn =
        XSchema::isNumericType(dataType) || dataType == XSchema::DATE || dataType == XSchema::TIME_INSTANT;
    return goesOn && !isRankedAway(categories->at(0));
}

// ---- Frames by measure.

Ref<SimpleMap> AbstractChartInfo::getColorFrameMap() const
{
    return framesOf(*this, [](const ChartAggregateRef& measure) { return measure.getColorFrame(); });
}

void AbstractChartInfo::setColorFrameMap(const SimpleMap& frames)
{
    spread(*this, frames, [](ChartAggregateRef& field, const Value& frame) {
        field.setColorFrame(frame.object<ColorFrame>());
    });
}

Ref<SimpleMap> AbstractChartInfo::getSizeFrameMap() const
{
    return framesOf(*this, [](const ChartAggregateRef& measure) { return measure.getSizeFrame(); });
}

void AbstractChartInfo::setSizeFrameMap(const SimpleMap& frames)
{
    spread(*this, frames, [](ChartAggregateRef& field, const Value& frame) {
        field.setSizeFrame(frame.object<SizeFrame>());
    });
}

Ref<SimpleMap> AbstractChartInfo::getShapeFrameMap(bool byChartType) const
{
    return framesOf(*this, [&](const ChartAggregateRef& measure) {
        const double type = byChartType ? getEffectiveChartType() : measure.getEffectiveChartType();
        // Texture wins over marker, and marker over line, where a type supports several. The
        // automatic type is not asked about textures and goes on to the other two tests.
        if (type != G::CHART_AUTO && G::supportsTexture(type))
            return staticOr<StaticTextureFrame>(measure.getTextureFrame());
        if (G::isPoint(type))
            return staticOr<StaticShapeFrame>(measure.getShapeFrame());
        return G::supportsLine(type, this) ? staticOr<StaticLineFrame>(measure.getLineFrame()) : Value();
    });
}

void AbstractChartInfo::setShapeFrameMap(const SimpleMap& frames)
{
    spread(*this, frames, [](ChartAggregateRef& field, const Value& frame) {
        // The class of the frame, not the type of the chart, decides which of the three is set. A
        // value of none of these classes changes nothing.
        if (const auto texture = frame.object<StaticTextureFrame>())
            field.setTextureFrame(texture);
        else if (const auto shape = frame.object<StaticShapeFrame>())
            field.setShapeFrame(shape);
        else if (const auto line = frame.object<StaticLineFrame>())
            field.setLineFrame(line);
    });
}

bool AbstractChartInfo::isWaterfall(const ChartAggregateRef& measure) const
{
    // With styles per measure, waterfalls can stand beside other types, so the measure is asked
    // and not the chart.
    return G::isWaterfall(multi_ ? measure.getEffectiveChartType() : getEffectiveChartType());
}

Ref<SimpleMap> AbstractChartInfo::getSummaryColorFrameMap() const
{
    return framesOf(*this, [&](const ChartAggregateRef& measure) {
        return isWaterfall(measure) ? measure.getSummaryColorFrame() : nullptr;
    });
}

void AbstractChartInfo::setSummaryColorFrameMap(const SimpleMap& frames)
{
    spreadToOne(*this, frames, [](ChartAggregateRef& field, const Value& frame) {
        field.setSummaryColorFrame(frame.object<ColorFrame>());
    });
}

Ref<SimpleMap> AbstractChartInfo::getSummaryTextureFrameMap() const
{
    return framesOf(*this, [&](const ChartAggregateRef& measure) {
        return isWaterfall(measure) ? measure.getSummaryTextureFrame() : nullptr;
    });
}

void AbstractChartInfo::setSummaryTextureFrameMap(const SimpleMap& frames)
{
    spreadToOne(*this, frames, [](ChartAggregateRef& field, const Value& frame) {
        field.setSummaryTextureFrame(frame.object<TextureFrame>());
    });
}

}  // namespace fl
