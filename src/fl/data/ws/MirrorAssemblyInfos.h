#pragma once

#include "fl/data/AssetEntry.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/util/Fields.h"

namespace fl {

// What a mirror shows: another object of its worksheet or, as an outer mirror, one of another asset.
class MirrorAssemblyImpl : public XMLCloneable, public AssetObject
{
    CLASS_NAME(MirrorAssemblyImpl, XMLCloneable, "quorvane.fl.data.ws.MirrorAssemblyImpl",
               "quorvane.uql.asset.internal.MirrorAssemblyImpl")
public:
    explicit MirrorAssemblyImpl(const Ref<AssetEntry>& entry = {}, bool outer = false)
        : entry_(entry), outer_(outer)
    {}

    // The asset that holds it.
    const Ref<AssetEntry>& getEntry() const { return entry_; }
    const Text& getAssemblyName() const { return name_; }
    bool isOuterMirror() const { return outer_; }
    // When the source changed last, as a number and as a text.
    double getLastModified() const { return modified_; }
    void setLastModified(double time) { modified_ = time; }
    const Text& getLastModifiedString() const { return modifiedText_; }
    // Only an outer mirror can stay as it is.
    bool isAutoUpdate() const { return auto_ || !outer_; }
    void setAutoUpdate(bool update);

protected:
    void describe(Fields& f) override;

private:
    Ref<AssetEntry> entry_;
    Text name_;
    bool outer_;
    bool auto_ = true;
    double modified_ = kNaN;
    Text modifiedText_;
};

// What the model of a mirror adds to that of its kind.
class MirrorAssemblyInfo
{
public:
    const Ref<MirrorAssemblyImpl>& getImpl() const { return impl_; }
    void setImpl(const Ref<MirrorAssemblyImpl>& impl) { impl_ = impl; }

protected:
    ~MirrorAssemblyInfo() = default;
    // The name of an outer mirror says where it comes from.
    Text withSource(const Text& name) const;

    Ref<MirrorAssemblyImpl> impl_ = make<MirrorAssemblyImpl>();
};

template <class Kind>
class MirrorOf : public Kind, public MirrorAssemblyInfo
{
public:
    bool isEditable() const override { return false; }
    Text toText() const override { return withSource(Kind::toText()); }

protected:
    void describe(Fields& f) override
    {
        Kind::describe(f);
        f.wrapped("mirrorAssembly", *impl_);
    }
};

// The data source that a condition is for.
class ConditionAssemblyInfo : public WSAssemblyInfo
{
    CLASS_NAME(ConditionAssemblyInfo, WSAssemblyInfo, "quorvane.fl.data.ws.ConditionAssemblyInfo",
               "quorvane.uql.asset.internal.ConditionAssemblyInfo")
public:
    const Ref<SourceInfo>& getAttachedSource() const { return source_; }
    void setAttachedSource(const Ref<SourceInfo>& source) { source_ = source; }

protected:
    void describe(Fields& f) override;

private:
    Ref<SourceInfo> source_;
};

class MirrorVariableAssemblyInfo : public MirrorOf<WSAssemblyInfo>
{
    CLASS_NAME(MirrorVariableAssemblyInfo, WSAssemblyInfo, "quorvane.fl.data.ws.MirrorVariableAssemblyInfo",
               "quorvane.uql.asset.internal.MirrorVariableAssemblyInfo")
};

class MirrorDateRangeAssemblyInfo : public MirrorOf<WSAssemblyInfo>
{
    CLASS_NAME(MirrorDateRangeAssemblyInfo, WSAssemblyInfo, "quorvane.fl.data.ws.MirrorDateRangeAssemblyInfo",
               "quorvane.uql.asset.internal.MirrorDateRangeAssemblyInfo")
};

class MirrorNamedGroupAssemblyInfo : public MirrorOf<WSAssemblyInfo>
{
    CLASS_NAME(MirrorNamedGroupAssemblyInfo, WSAssemblyInfo,
               "quorvane.fl.data.ws.MirrorNamedGroupAssemblyInfo",
               "quorvane.uql.asset.internal.MirrorNamedGroupAssemblyInfo")
};

class MirrorConditionAssemblyInfo : public MirrorOf<ConditionAssemblyInfo>
{
    CLASS_NAME(MirrorConditionAssemblyInfo, ConditionAssemblyInfo,
               "quorvane.fl.data.ws.MirrorConditionAssemblyInfo",
               "quorvane.uql.asset.internal.MirrorConditionAssemblyInfo")
};

// It can be edited, and is made of other tables unless it mirrors another asset.
class MirrorTableAssemblyInfo : public MirrorOf<ComposedTableAssemblyInfo>
{
    CLASS_NAME(MirrorTableAssemblyInfo, ComposedTableAssemblyInfo,
               "quorvane.fl.data.ws.MirrorTableAssemblyInfo",
               "quorvane.uql.asset.internal.MirrorTableAssemblyInfo")
public:
    bool isEditable() const override { return ComposedTableAssemblyInfo::isEditable(); }
    bool isComposed() const override { return !impl_->isOuterMirror(); }
};

}  // namespace fl
