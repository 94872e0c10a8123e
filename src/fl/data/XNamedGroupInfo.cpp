/*
 * Reads and writes the kinds of named groups. create() only picks the class from the type of an
 * element; parseXML() must then fill the new object. GroupsInfo keeps the map and walks the
 * groups, and leaves the form of the members to writeGroup() and readGroup() of its subclasses,
 * which have to mirror each other.
 */
#include "fl/data/XNamedGroupInfo.h"

#include "fl/data/AssetEntry.h"
#include "fl/data/ConditionList.h"
#include "fl/data/NamedGroupInfo.h"
#include "fl/util/Codings.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

// The text that stands for an empty value, which an element can't hold.
constexpr char16_t BLANKSTRING[] = u"__blank__";

}  // namespace

Ref<XNamedGroupInfo> XNamedGroupInfo::create(const Xml& element)
{
    // An element without a type counts as one with conditions.
    if (!element.hasAttribute("type"))
        return make<ExpertNamedGroupInfo>();
    switch (platform::toInt32(platform::readInt(element.attributeBytes("type")))) {
        case EXPERT_NAMEDGROUP_INFO:
            return make<ExpertNamedGroupInfo>();
        case SIMPLE_NAMEDGROUP_INFO:
            return make<SimpleNamedGroupInfo>();
        case ASSET_NAMEDGROUP_INFO_REF:
            return make<AssetNamedGroupInfo>();
        // This also takes ASSET_NAMEDGROUP_INFO, which has no case of its own, so such an element
        // is kept as it came.
        default:
            return make<OtherNamedGroupInfo>();
    }
}

void XNamedGroupInfo::describe(Fields& f)
{
    f.plainElement("namedgroups");
    // The class already fixes the kind, so a type that is read ends in this local and changes
    // nothing.
    std::int32_t type = getType();
    f.sent().attribute("type", type);
}

bool OtherNamedGroupInfo::parseXML(const Xml& element)
{
    // A copy doesn't depend on the document it came from. writeXML() copies it once more, so that
    // the object can be written repeatedly.
    received_ = element.clone();
    return true;
}

bool GroupsInfo::removeGroup(const Text& name)
{
    // Has to be asked before the removal, after which the answer would be lost.
    const bool isThere = containsGroup(name);
    map_.remove(name);
    return isThere;
}

bool GroupsInfo::parseXML(const Xml& element)
{
    // readGroup() only puts groups into the map, so those of an earlier read would remain among
    // the new ones.
    clear();
    return XNamedGroupInfo::parseXML(element);
}

void GroupsInfo::describe(Fields& f)
{
    // The fields of the base class begin with the element, and this message tells when there is none.
    f.required("invalid namedgroups found");
    XNamedGroupInfo::describe(f);
    if (f.isWriting()) {
        Xml element = f.xml();
        for (const auto& [name, members] : map_)
            writeGroup(element.append("namedGroup"), name.text(), members);
    } else if (f.isReading()) {
        for (const Xml& element : named(f.xml(), "namedGroup")) {
            // The name is the element's own text, beside the children that hold the members. A
            // group without a name fails the whole read.
            const Text name = element.text();
            if (!name)
                trace(u"name is null");
            if (!name || !readGroup(element, name))
                return f.fail();
        }
    }
}

List<Text> SimpleNamedGroupInfo::getGroup(const Text& name) const
{
    const auto values = map_.get(name).object<ListObject<Text>>();
    // This list isn't in the map: adding to it makes no group until setGroup() is called with it.
    return values ? values : make<ListObject<Text>>();
}

void SimpleNamedGroupInfo::writeGroup(Xml element, const Text& name, const Value& members) const
{
    element.appendText(name);
    // Setting none removes a group, so each group in the map has a list to walk.
    for (const Text& value : *members.object<ListObject<Text>>())
        Tool::createVNode(element, "value", value.isEmpty() ? Text(BLANKSTRING) : value);
}

bool SimpleNamedGroupInfo::readGroup(const Xml& element, const Text& name)
{
    const auto values = make<ListObject<Text>>();
    for (const Xml& value : named(element, "value")) {
        const Text text = value.text();
        values->add(text == BLANKSTRING ? Text(u"") : text);
    }
    setGroup(name, values);
    return true;
}

void ExpertNamedGroupInfo::setGroup(const Text& name, const Ref<ConditionList>& conditions)
{
    map_.put(name, conditions);
}

Ref<ConditionList> ExpertNamedGroupInfo::getGroup(const Text& name) const
{
    const auto conditions = map_.get(name).object<ConditionList>();
    return conditions ? conditions : make<ConditionList>();
}

bool ExpertNamedGroupInfo::containsField(const Ref<DataRef>& field) const
{
    const std::vector<Value> lists = map_.values();
    return std::any_of(lists.begin(), lists.end(), [&](const Value& list) {
        return list.object<ConditionList>()->containsAttribute(field);
    });
}

Xml ExpertNamedGroupInfo::writeXML(Xml parent) const
{
    // Returns an empty Xml when there are no groups, so a caller can't count on getting an
    // element.
    return map_.isEmpty() ? Xml() : GroupsInfo::writeXML(parent);
}

void ExpertNamedGroupInfo::writeGroup(Xml element, const Text& name, const Value& members) const
{
    // The name is encoded only on its way out. readGroup() decodes it before storing, so the keys
    // of the map are plain names; the two calls must change together.
    element.appendText(Tool::byteEncode(name, true));
    members.object<ConditionList>()->writeXML(element);
}

bool ExpertNamedGroupInfo::readGroup(const Xml& element, const Text& name)
{
    const Xml list = element.child("conditions");
    if (!list) {
        trace(u"invalid conditions node found");
        return false;
    }
    const auto conditions = make<ConditionList>();
    const bool isWhole = conditions->parseXML(list);
    // The group is stored only after its conditions were read in full, so a failure leaves no
    // partly filled group behind.
    if (isWhole)
        setGroup(Tool::byteDecode(name), conditions);
    return isWhole;
}

AssetNamedGroupInfo::AssetNamedGroupInfo() : info(make<NamedGroupInfo>()), entry_(make<AssetEntry>()) {}

bool AssetNamedGroupInfo::equals(const Value& other) const
{
    const auto group = other.object<AssetNamedGroupInfo>();
    return group && group->name == name;
}

void AssetNamedGroupInfo::describe(Fields& f)
{
    XNamedGroupInfo::describe(f);
    // The entry travels as text through this local: on writing it holds the identifier, and on
    // reading it receives the attribute from which a new entry is made.
    Text source = entry_->toIdentifier();
    f.attribute("source", source);
    if (f.isReading())
        entry_ = AssetEntry::createAssetEntry0(source);
    f.sent().child("assetDependency", source);
    f.always().child("name", name);
    f.strict().wrapped("info", *info);
}

}  // namespace fl
