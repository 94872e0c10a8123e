#pragma once

#include "fl/data/ws/AssetConditions.h"
#include "fl/data/ws/WSAssemblyInfo.h"

namespace fl {

class DateCondition;
class NamedGroupInfo;
class SourceInfo;

// An object of a worksheet. All that it says of itself stands in its info.
class AbstractAssembly : public XMLCloneable, public AssetObject
{
    CLASS_NAME(AbstractAssembly, XMLCloneable, "quorvane.fl.data.ws.AbstractAssembly",
               "quorvane.uql.asset.AbstractAssembly")
public:
    // Stands before the path of a cube in the name of its table.
    static constexpr char16_t CUBE_VS[] = u"___quorvane_cube_";

    const Ref<WSAssemblyInfo>& getInfo() const { return info_; }
    const Text& getName() const { return info_->getName(); }
    void setName(const Text& name) { info_->setName(name); }
    virtual bool isEditable() const { return info_->isEditable(); }

    // The size in cells, at least the smallest one. A collapsed box takes two cells beside each other.
    Dimension getSize() const;
    void setSize(const Dimension& size);
    virtual Dimension getMinimumSize() const { return {1, 2}; }

    // A copy under another name, for this worksheet.
    Ref<AbstractAssembly> copyAssembly(const Text& name) const;

    // Compares the names.
    virtual bool equals(const Value& other) const;
    virtual Text toText() const { return getName(); }

protected:
    AbstractAssembly(const Ref<WSAssemblyInfo>& info, const Text& name);

    void describe(Fields& f) override;
    // Describes the children. Those of a subclass stand after these.
    virtual void describeContents(Fields& f);

private:
    const Ref<WSAssemblyInfo> info_;
};

// An object that also stands as a condition: a date is in its range or not.
class DateRangeAssembly : public AbstractAssembly, public XCondition
{
    CLASS_NAME(DateRangeAssembly, AbstractAssembly, "quorvane.fl.data.ws.DateRangeAssembly")
public:
    Text getType() const override { return condition_->getType(); }
    void setType(const Text& type) override { condition_->setType(type); }
    int getOperation() const override { return condition_->getOperation(); }
    void setOperation(int operation) override { condition_->setOperation(operation); }
    bool isEqual() const override { return condition_->isEqual(); }
    void setEqual(bool equal) override { condition_->setEqual(equal); }
    bool isNegated() const override { return condition_->isNegated(); }
    void setNegated(bool negated) override { condition_->setNegated(negated); }

    bool equals(const Value& other) const override { return AbstractAssembly::equals(other); }
    Text toText() const override;
    void describeCondition(Fields& f) override { describeContents(f); }

protected:
    using AbstractAssembly::AbstractAssembly;

    void describeContents(Fields& f) override;
    virtual void describeRange(Fields&) {}

private:
    Ref<XConditionInfo> condition_ = make<XConditionInfo>();
};

class DefaultDateRangeAssembly : public DateRangeAssembly
{
    CLASS_NAME(DefaultDateRangeAssembly, DateRangeAssembly, "quorvane.fl.data.ws.DefaultDateRangeAssembly",
               "quorvane.uql.asset.DefaultDateRangeAssembly")
public:
    explicit DefaultDateRangeAssembly(const Text& name = {});

    const Ref<DateCondition>& getDateRange() const { return range_; }
    void setDateRange(const Ref<DateCondition>& range) { range_ = range; }

    bool isValid() const override;
    // Compares name and range.
    bool equals(const Value& other) const override;

protected:
    void describeRange(Fields& f) override;

private:
    Ref<DateCondition> range_;
};

// Shows the range of another object.
class MirrorDateRangeAssembly : public DateRangeAssembly
{
    CLASS_NAME(MirrorDateRangeAssembly, DateRangeAssembly, "quorvane.fl.data.ws.MirrorDateRangeAssembly",
               "quorvane.uql.asset.MirrorDateRangeAssembly")
public:
    explicit MirrorDateRangeAssembly(const Text& name = u"");

    Dimension getMinimumSize() const override { return {1, 3}; }
    bool isEqualChangeable() const override { return false; }
};

// What an object of a worksheet is for: a source, a column of it, or a data type.
class AttachedAssembly : public XMLCloneable, public AssetObject
{
    CLASS_NAME(AttachedAssembly, XMLCloneable, "quorvane.fl.data.ws.AttachedAssembly",
               "quorvane.uql.asset.internal.AttachedAssemblyImpl")
public:
    static constexpr int NONE_ATTACHED = 0;
    static constexpr int SOURCE_ATTACHED = 1;
    static constexpr int COLUMN_ATTACHED = 2 | SOURCE_ATTACHED;
    static constexpr int DATA_TYPE_ATTACHED = 4;

    // NaN when unset.
    double getAttachedType() const { return type_; }
    void setAttachedType(double type) { type_ = type; }
    const Ref<SourceInfo>& getAttachedSource() const { return source_; }
    void setAttachedSource(const Ref<SourceInfo>& source) { source_ = source; }
    const Ref<DataRef>& getAttachedAttribute() const { return column_; }
    void setAttachedAttribute(const Ref<DataRef>& column) { column_ = column; }
    const Text& getAttachedDataType() const { return dataType_; }
    void setAttachedDataType(const Text& type) { dataType_ = type; }

protected:
    void describe(Fields& f) override;

private:
    double type_ = kNaN;
    Ref<SourceInfo> source_;
    Ref<DataRef> column_;
    Text dataType_;
};

// Named groups that several columns can use.
class DefaultNamedGroupAssembly : public AbstractAssembly,
                                  public platform::HasEquals,
                                  public platform::HasText
{
    CLASS_NAME(DefaultNamedGroupAssembly, AbstractAssembly, "quorvane.fl.data.ws.DefaultNamedGroupAssembly",
               "quorvane.uql.asset.DefaultNamedGroupAssembly")
public:
    explicit DefaultNamedGroupAssembly(const Text& name = {});

    bool isEditable() const override { return true; }
    const Ref<NamedGroupInfo>& getNamedGroupInfo() const { return groups_; }
    void setNamedGroupInfo(const Ref<NamedGroupInfo>& groups) { groups_ = groups; }

    bool equals(const Value& other) const override { return AbstractAssembly::equals(other); }
    Text toText() const override { return getName(); }

protected:
    void describeContents(Fields& f) override;

private:
    Ref<NamedGroupInfo> groups_;
    Ref<AttachedAssembly> attached_ = make<AttachedAssembly>();
};

// Names an object of a worksheet.
class AssemblyEntry : public XMLCloneable,
                      public AssetObject,
                      public platform::HasEquals,
                      public platform::HasText
{
    CLASS_NAME(AssemblyEntry, XMLCloneable, "quorvane.fl.data.ws.AssemblyEntry",
               "quorvane.uql.asset.AssemblyEntry")
public:
    explicit AssemblyEntry(const Text& name = {}, double type = kNaN) : name_(name), type_(type) {}

    const Text& getName() const { return name_; }
    double getType() const { return type_; }

    // Compares the names.
    bool equals(const Value& other) const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text name_;
    double type_;
};

}  // namespace fl
