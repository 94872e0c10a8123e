#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/SimpleMap.h"

namespace fl {

class AssetEntry;
class ConditionList;
class DataRef;
class NamedGroupInfo;

// What falls into each named group of a column's values. Its owner makes the right kind: no element names a
// class.
class XNamedGroupInfo : public XMLCloneable
{
    CLASS_NAME(XNamedGroupInfo, XMLCloneable, "quorvane.fl.data.XNamedGroupInfo")
public:
    static constexpr int EXPERT_NAMEDGROUP_INFO = 1;
    static constexpr int SIMPLE_NAMEDGROUP_INFO = 2;
    static constexpr int ASSET_NAMEDGROUP_INFO = 3;
    static constexpr int ASSET_NAMEDGROUP_INFO_REF = 4;

    // A new one of the kind that the element says.
    static Ref<XNamedGroupInfo> create(const Xml& element);

    virtual int getType() const = 0;

protected:
    void describe(Fields& f) override;
};

// One of a kind that only the server knows: it goes back as it came.
class OtherNamedGroupInfo : public XNamedGroupInfo
{
    CLASS_NAME(OtherNamedGroupInfo, XNamedGroupInfo, "quorvane.fl.data.OtherNamedGroupInfo")
public:
    int getType() const override { return 0; }

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override { return parent.append(received_.clone()); }

private:
    Xml received_;
};

// The groups by name, in order.
class GroupsInfo : public XNamedGroupInfo
{
    CLASS_NAME(GroupsInfo, XNamedGroupInfo, "quorvane.fl.data.GroupsInfo")
public:
    void clear() { map_.clear(); }
    // Two groups change places.
    void exchangeGroup(const Text& a, const Text& b) { map_.exchange(a, b); }
    // Does nothing when the new name is taken.
    void replaceGroup(const Text& from, const Text& to) { map_.replace(from, to); }
    // False when there was none.
    bool removeGroup(const Text& name);
    bool containsGroup(const Text& name) const { return map_.contains(name); }
    std::vector<Text> groups() const { return map_.names(); }

    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;
    virtual void writeGroup(Xml element, const Text& name, const Value& members) const = 0;
    virtual bool readGroup(const Xml& element, const Text& name) = 0;

    SimpleMap map_;
};

// Each group lists its values.
class SimpleNamedGroupInfo : public GroupsInfo
{
    CLASS_NAME(SimpleNamedGroupInfo, GroupsInfo, "quorvane.fl.data.SimpleNamedGroupInfo")
public:
    int getType() const override { return SIMPLE_NAMEDGROUP_INFO; }

    // Replaces the group of that name, or adds one at the end. None as the values removes the group.
    void setGroup(const Text& name, const List<Text>& values) { map_.put(name, values); }
    // A new list when there is no such group.
    List<Text> getGroup(const Text& name) const;

protected:
    void writeGroup(Xml element, const Text& name, const Value& members) const override;
    bool readGroup(const Xml& element, const Text& name) override;
};

// Each group has conditions that its values meet.
class ExpertNamedGroupInfo : public GroupsInfo
{
    CLASS_NAME(ExpertNamedGroupInfo, GroupsInfo, "quorvane.fl.data.ExpertNamedGroupInfo")
public:
    int getType() const override { return EXPERT_NAMEDGROUP_INFO; }

    // Both work as they do for simple groups.
    void setGroup(const Text& name, const Ref<ConditionList>& conditions);
    Ref<ConditionList> getGroup(const Text& name) const;
    // Whether a condition of any group is on that column.
    bool containsField(const Ref<DataRef>& field) const;

    // Nothing without groups.
    Xml writeXML(Xml parent) const override;

protected:
    void writeGroup(Xml element, const Text& name, const Value& members) const override;
    bool readGroup(const Xml& element, const Text& name) override;
};

// An asset of the server defines the groups.
class AssetNamedGroupInfo : public XNamedGroupInfo, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(AssetNamedGroupInfo, XNamedGroupInfo, "quorvane.fl.data.AssetNamedGroupInfo")
public:
    AssetNamedGroupInfo();

    Ref<NamedGroupInfo> info;
    Text name;

    int getType() const override { return ASSET_NAMEDGROUP_INFO_REF; }
    const Text& getName() const { return name; }

    // By name alone.
    bool equals(const Value& other) const override;
    Text toText() const override { return name; }

protected:
    void describe(Fields& f) override;

private:
    Ref<AssetEntry> entry_;
};

}  // namespace fl
