/*
 * Keeps a dimension's grouping, ranking and sorting, decides when two dimensions count as the
 * same, and lists what travels as XML. Most options are design and runtime pairs, and the
 * comparing and copying here use the design halves. Named groups sit in groups_, which
 * setNamedGroupInfo can set to null, so the group methods either test it or go through
 * ensureGroups.
 */
#include "fl/data/vs/table/VSDimensionRef.h"

#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/util/Fields.h"
#include "fl/util/ItemList.h"
#include "fl/util/Texts.h"

#include <set>

namespace fl {

VSDimensionRef::VSDimensionRef() : groups_(make<SimpleNamedGroupInfo>()) {}

Ref<ValueList> VSDimensionRef::getManualOrderList() const
{
    return manualOrder_ ? manualOrder_->toArray() : make<ValueList>();
}

void VSDimensionRef::setManualOrderList(const Ref<ValueList>& values)
{
    // A new ItemList each time, so the values of an earlier order do not pile up.
    manualOrder_ = make<ItemList>(u"manualOrderList");
    manualOrder_->addAllItems(values);
}

SimpleNamedGroupInfo& VSDimensionRef::ensureGroups()
{
    if (!groups_)
        groups_ = make<SimpleNamedGroupInfo>();
    return *groups_;
}

void VSDimensionRef::setGroup(const Text& name, const List<Text>& values)
{
    if (!name)
        return;
    if (!values || values->isEmpty())
        return void(removeGroup(name));

    const auto members = make<ListObject<Text>>();
    std::set<Text> merged;
    // Runs from last to first, which sets the order of the members. With a group East of NY and
    // NJ, setting Coast to CA, East first takes in NY and NJ, removes East, then adds CA: NY, NJ,
    // CA.
    for (int i = values->size() - 1; i >= 0; --i) {
        const Text& value = values->at(i);
        // A group is removed once merged, so a repeat of its name would find no members and be
        // added as a plain value.
        if (merged.contains(value))
            continue;
        const List<Text> group = getGroup(value);
        if (group->isEmpty()) {
            members->add(value);
            continue;
        }
        members->items().insert(members->end(), group->begin(), group->end());
        removeGroup(value);
        merged.insert(value);
    }
    // Set only after the loop, so a group can be extended by naming itself: setting East to East,
    // PA collects PA, then the old NY and NJ, removes the old East and stores the three under East
    // again.
    ensureGroups().setGroup(name, members);
}

List<Text> VSDimensionRef::getGroup(const Text& name) const
{
    return groups_ ? groups_->getGroup(name) : make<ListObject<Text>>();
}

bool VSDimensionRef::containsGroup(const Text& name)
{
    // Creates the groups when they are null, which is why this method is not const.
    return ensureGroups().containsGroup(name);
}

bool VSDimensionRef::removeGroup(const Text& name)
{
    return groups_ && groups_->removeGroup(name);
}

int VSDimensionRef::getGroupCount() const
{
    return groups_ ? int(groups_->groups().size()) : 0;
}

Text VSDimensionRef::getDataType() const
{
    // A ColumnRef knows its own type and wins, so setDataType has no visible effect while ref_ is
    // one.
    return as<ColumnRef>(ref_) ? ref_->getDataType() : dtype_.orElse(XSchema::STRING);
}

bool VSDimensionRef::isDynamic() const
{
    const QStringView column = column_.design.view();
    // "=x" and "$(Choice)" are dynamic; a bare "$(" is not, being only two characters long.
    return column.startsWith(u'=') || (column.size() > 2 && column.startsWith(u"$("));
}

bool VSDimensionRef::isDateTime() const
{
    return XSchema::isDateType(getDataType());
}

void VSDimensionRef::copyOptions(const Value& other)
{
    const auto source = other.object<VSDimensionRef>();
    if (!source)
        return;
    // The column, date level, manual order and named groups stay as they are, and so do the
    // runtime values. An argument of another class changes nothing.
    subTotal_.design = source->subTotal_.design;
    ranking_.design = source->ranking_.design;
    rankingN_.design = source->rankingN_.design;
    rankingColumn_.design = source->rankingColumn_.design;
    sortBy_.design = source->sortBy_.design;
    others_.design = source->others_.design;
    order_ = source->order_;
}

bool VSDimensionRef::equals(const Value& other) const
{
    const auto ref = other.object<VSDimensionRef>();
    // Captions, named groups and runtime values are not compared, so a change to those alone goes
    // unnoticed here.
    return ref && column_.design == ref->column_.design && dateLevel_.design == ref->dateLevel_.design &&
           subTotal_.design == ref->subTotal_.design && others_.design == ref->others_.design &&
           ranking_.design == ref->ranking_.design && rankingN_.design == ref->rankingN_.design &&
           rankingColumn_.design == ref->rankingColumn_.design && sortBy_.design == ref->sortBy_.design &&
           isTimeSeries_ == ref->isTimeSeries_ && platform::sameNumber(order_, ref->order_) &&
           looseEquals(getManualOrderList(), ref->getManualOrderList());
}

bool VSDimensionRef::mixedEquals(const Value& other) const
{
    const auto ref = other.object<VSDimensionRef>();
    if (!ref || column_.design != ref->column_.design || dateLevel_.design != ref->dateLevel_.design ||
        ranking_.design != ref->ranking_.design || order_ != ref->order_)
        return false;

    // Ranking details count only when there is a ranking. With "9" on both sides, N of "5" and "3"
    // differ; with "0" on both, the same pair passes.
    const bool isRanked = ranking_.design && !(ranking_.design == u"0");
    if (isRanked && (others_.design != ref->others_.design || rankingN_.design != ref->rankingN_.design ||
                     rankingColumn_.design != ref->rankingColumn_.design))
        return false;

    // The sort column matters only when sorting by value, so under any other order two different
    // sort columns still count as equal.
    const bool isByValue = order_ == XConstants::SORT_VALUE_ASC || order_ == XConstants::SORT_VALUE_DESC;
    return !isByValue || sortBy_.design == ref->sortBy_.design;
}

void VSDimensionRef::describe(Fields& f)
{
    const auto both = [&](const char* design, const char* runtime, Designed<Text>& value) {
        f.child(design, value.design);
        f.child(runtime, value.runtime);
    };

    f.element("dataRef");
    f.real().attribute("order", order_);
    f.unlessFalse().attribute("timeSeries", isTimeSeries_);
    f.kept().attribute("refType", refType_);
    if (f.isReading() || runtimeId_ != -1)
        f.kept().attribute("runtimeID", runtimeId_);

    AbstractDataRef::describe(f);
    both("dlevelValue", "dlevelRValue", dateLevel_);
    f.child("groupType", groupType_);
    f.child("caption", caption_);
    both("subVisibleValue", "subVisibleRValue", subTotal_);
    f.child("othersValue", others_.design);
    // Kept apart from the pairs written with `both`, because this runtime value is marked as
    // received.
    f.received().child("othersRValue", others_.runtime);
    both("rankingOptValue", "rankingOptRValue", ranking_);
    both("rankingNValue", "rankingNRValue", rankingN_);
    both("rankingColValue", "rankingColRValue", rankingColumn_);
    both("sortByColValue", "sortByColRValue", sortBy_);
    both("groupValue", "groupRValue", column_);
    f.child("dtype", dtype_);
    f.wrapped("group", ref_);
    f.kept().object("manualOrderList", manualOrder_);
    // Writing leaves the element out when there are no groups, while reading always looks for it.
    if (f.isReading() || getGroupCount() > 0)
        f.object("namedgroups", groups_);
    f.child("fullName", fullName_);
}

}  // namespace fl
