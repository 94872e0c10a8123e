#include "fl/data/ws/MirrorAssemblyInfos.h"

#include "fl/data/ws/SourceInfo.h"

namespace fl {

void MirrorAssemblyImpl::setAutoUpdate(bool update)
{
    if (outer_)
        auto_ = update;
}

void MirrorAssemblyImpl::describe(Fields& f)
{
    f.plainElement("mirrorAssembly");
    f.attribute("outer", outer_);
    f.unlessFalse().attribute("auto", auto_);
    f.attribute("modified", modified_);
    Text source = entry_ ? entry_->toIdentifier() : Text();
    f.attribute("source", source);
    Text description;
    f.received().attribute("description", description);
    if (f.isReading() && source) {
        entry_ = AssetEntry::createAssetEntry0(source);
        if (description)
            entry_->setDescription(description);
    }
    f.always().child("mirror", name_);
    f.always().child("smodified", modifiedText_);
}

Text MirrorAssemblyInfo::withSource(const Text& name) const
{
    if (!impl_->isOuterMirror() || !impl_->getEntry())
        return name;
    return name + u"-[" + impl_->getEntry()->getDescription() + u" " + impl_->getLastModifiedString() + u"]";
}

void ConditionAssemblyInfo::describe(Fields& f)
{
    WSAssemblyInfo::describe(f);
    f.within("source", [&] { f.kept().strict().object("sourceInfo", source_); });
}

}  // namespace fl
