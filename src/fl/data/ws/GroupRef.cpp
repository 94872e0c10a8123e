#include "fl/data/ws/GroupRef.h"

#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/adhoc/GroupOrder.h"
#include "fl/util/Fields.h"

namespace fl {

GroupRef::GroupRef(const Ref<DataRef>& ref) : WrapperRef(ref), order_(make<OrderInfo>()) {}

bool GroupRef::equalsContent(const Value& other) const
{
    const auto group = other.object<GroupRef>();
    return group && dateGroup_ == group->dateGroup_ && assembly_ == group->assembly_ &&
           looseEquals(ref_, group->ref_);
}

void GroupRef::clear()
{
    WrapperRef::clear();
    dateGroup_ = XConstants::NONE_DATE_GROUP;
    assembly_ = {};
}

void GroupRef::describe(Fields& f)
{
    f.required("Invalid group ref found").element("dataRef");
    f.attribute("dateGroup", dateGroup_);
    describeRef(f, "Invalid dataRef found", "Null group ref found");
    f.child("assembly", assembly_);
    // The binary form ends here.
    if (!f.xml())
        return;

    f.attribute("source", source);
    if (source || f.isReading()) {
        f.attribute("prefix", prefix);
        f.filled().attribute("type", type);
    }
    f.sent().wrapped("groupInfo", groups_);
    if (f.isReading())
        groups_.reset();
    f.received().within("groupInfo", [&] { f.object("namedgroups", groups_); });
    f.kept().object("groupSort", order_);
    f.object("topn", topN_);
}

}  // namespace fl
