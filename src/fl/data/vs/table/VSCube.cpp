/*
 * Finds dimensions, levels and measures by name, keeps level names unique as levels are added, and
 * reads and writes the cube as nested XML. The lookups go through placeOf and memberOf, which
 * compare getName(). A level without a name of its own derives one from its column and date
 * option, so changing those on a level already in a dimension changes the name it is found by.
 * resetMeasures checks against the dimensions, so they must be set first.
 */
#include "fl/data/vs/table/VSCube.h"

#include "fl/data/ws/RangeRefs.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

Text dateFunction(double option)
{
    static const std::pair<int, Text> kFunctions[] = {
        {DateRangeRef::YEAR_INTERVAL, u"Year"},
        {DateRangeRef::QUARTER_OF_YEAR_PART, u"QuarterOfYear"},
        {DateRangeRef::MONTH_OF_YEAR_PART, u"MonthOfYear"},
        {DateRangeRef::DAY_OF_WEEK_PART, u"DayOfWeek"},
        {DateRangeRef::DAY_OF_MONTH_PART, u"DayOfMonth"},
        {DateRangeRef::HOUR_OF_DAY_PART, u"HourOfDay"},
    };
    for (const auto& [known, name] : kFunctions) {
        if (known == option)
            return name;
    }
    // VSDimensionMember::getName then uses the bare column name.
    return {};
}

// The place of the member of that name, or the count of all when there is none.
template <class T>
int placeOf(const List<Ref<T>>& members, const Text& name)
{
    const auto found =
        std::ranges::find_if(*members, [&](const Ref<T>& one) { return one->getName() == name; });
    return int(found - members->begin());
}

template <class T>
Ref<T> memberOf(const List<Ref<T>>& members, const Text& name)
{
    const int place = placeOf(members, name);
    // placeOf gives the size when nothing matches, so the test must come before at().
    return place < members->size() ? members->at(place) : nullptr;
}

}  // namespace

Text VSCubeMember::getType() const
{
    return ref_ ? ref_->getDataType() : XSchema::STRING;
}

void VSCubeMember::describe(Fields& f)
{
    f.object("dataRef", ref_);
    f.emptyAsText().child("name", name_);
}

Text VSMeasure::toText() const
{
    return u"VSMeasure" + Tool::bracketed({getName(), getDataRef()});
}

void VSMeasure::describe(Fields& f)
{
    f.element("VSMeasure");
    VSCubeMember::describe(f);
}

Text VSDimensionMember::getName() const
{
    if (const Text own = VSCubeMember::getName(); own.isFilled())
        return own;
    if (!getDataRef())
        return {};

    const Text column = getDataRef()->getName();
    const bool hasDays = getType() == XSchema::TIME_INSTANT || getType() == XSchema::DATE;
    // A date column "Ordered" with QUARTER_OF_YEAR_PART becomes "QuarterOfYear(Ordered)". A column
    // of another type stays "Ordered", whatever its option.
    const Text function = hasDays ? dateFunction(option_) : Text();
    return function ? function + u"(" + column + u")" : column;
}

Text VSDimensionMember::toText() const
{
    return u"VSDimensionMember" + Tool::bracketed({getDataRef(), option_});
}

bool VSDimensionMember::equals(const Value& other) const
{
    const auto* member = as<XCubeMember>(other.object());
    // Only the name decides, and the other may be any XCubeMember, so a measure of the same name
    // is equal too.
    return member && member->getName() == getName();
}

void VSDimensionMember::describe(Fields& f)
{
    // VSDimension::describe lists its levels under this element name, so the two must change
    // together.
    f.element("VSCubeMember");
    f.attribute("option", option_);
    f.attribute("layerID", layerId_);
    VSCubeMember::describe(f);
}

IRef<XCubeMember> VSDimension::getLevelAt(int index) const
{
    return index >= 0 && index < levels_->size() ? levels_->at(index) : nullptr;
}

int VSDimension::getScope(const Text& name) const
{
    // An unknown name gives the number of levels, not -1, so callers have to compare the result
    // with getLevelCount().
    return placeOf(levels_, name);
}

bool VSDimension::containsDataRef(const Ref<DataRef>& ref) const
{
    return std::ranges::any_of(*levels_, [&](const Ref<VSCubeMember>& level) {
        // A level without a column matches nothing and is passed over.
        return level->getDataRef() && level->getDataRef()->equals(ref);
    });
}

void VSDimension::addLevel(const Ref<VSCubeMember>& level)
{
    // On a clash the level already there stays and the new one is dropped, the reverse of
    // addLevelAt.
    if (!memberOf(levels_, level->getName()))
        levels_->add(level);
}

void VSDimension::addLevelAt(int index, const Ref<VSCubeMember>& level)
{
    if (const int scope = getScope(level->getName()); scope < levels_->size())
        levels_->removeAt(scope);
    // The index is clamped after the removal, to the shortened list. With levels A, B, C, adding a
    // new B at 5 leaves A, C, clamps 5 to 2 and gives A, C, B.
    levels_->insert(std::clamp(index, 0, levels_->size()), level);
}

void VSDimension::removeLevel(const Text& name)
{
    std::erase_if(levels_->items(), [&](const Ref<VSCubeMember>& level) { return level->getName() == name; });
}

Text VSDimension::toText() const
{
    return Tool::bracketed({name_, levels_});
}

bool VSDimension::equals(const Value& other) const
{
    const auto* dimension = as<XDimension>(other.object());
    // Levels are not compared: two dimensions of one name are equal whatever they hold.
    return dimension && dimension->getName() == name_;
}

void VSDimension::describe(Fields& f)
{
    f.element("VSDimension");
    f.child("name", name_);
    f.list("members", "VSCubeMember", levels_);
}

Ref<VSDimension> VSCube::getDimension(const Text& name) const
{
    return memberOf(dimensions_, name);
}

Ref<VSMeasure> VSCube::getMeasure(const Text& name) const
{
    return memberOf(measures_, name);
}

void VSCube::resetMeasures(const List<Ref<DataRef>>& refs)
{
    // A new list, so that a list handed to setMeasures earlier is left unchanged.
    measures_ = make<ListObject<Ref<VSMeasure>>>();
    for (const Ref<DataRef>& ref : *refs) {
        const auto has = [&](const Ref<VSDimension>& dimension) {
            // A dimension claims a column through one of its levels or by bearing its name. With a
            // dimension "Ordered" and the refs Ordered and Price, only Price becomes a measure.
            return dimension->containsDataRef(ref) || dimension->getName() == ref->getName();
        };
        if (std::ranges::any_of(*dimensions_, has))
            continue;
        const auto measure = make<VSMeasure>();
        // The measure is named after the attribute, while the test above goes by getName().
        measure->setName(ref->getAttribute());
        measure->setDataRef(ref);
        measures_->add(measure);
    }
}

void VSCube::clear()
{
    name_ = u"";
    dimensions_ = make<ListObject<Ref<VSDimension>>>();
    measures_ = make<ListObject<Ref<VSMeasure>>>();
}

Text VSCube::toText() const
{
    return Tool::bracketed({name_, dimensions_, measures_});
}

bool VSCube::parseXML(const Xml& element)
{
    // Clearing first keeps the old name, dimensions and measures from surviving where the element
    // has none.
    clear();
    return XMLCloneable::parseXML(element);
}

void VSCube::describe(Fields& f)
{
    f.element("VSCube");
    f.emptyAsText().child("name", name_);
    f.items("VSDimension", dimensions_);
    f.items("VSMeasure", measures_);
}

}  // namespace fl
