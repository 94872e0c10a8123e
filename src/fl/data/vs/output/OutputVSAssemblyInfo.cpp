#include "fl/data/vs/output/OutputVSAssemblyInfo.h"

#include "fl/data/ConditionList.h"
#include "fl/data/HighlightGroup.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

Ref<BindingInfo> OutputVSAssemblyInfo::getBindingInfo() const
{
    return binding_;
}

Ref<SourceInfo> OutputVSAssemblyInfo::getSourceInfo() const
{
    if (!binding_ || binding_->isEmpty())
        return {};
    return make<SourceInfo>(SourceInfo::ASSET, u"", binding_->getTableName());
}

void OutputVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    f.attribute("shadow", hasShadow_);
    f.object("bindingInfo", binding_);
    f.object("conditions", conditions_);
    f.always().emptyAsList().list("hyperlinks", "hyperlink", hyperlinks_);
    f.filled().wrapped("highlightGroup", highlights_);
    describeAnnotations(f);

    f.received().attribute("highlightFg", highlightForeground_);
    f.received().attribute("highlightBg", highlightBackground_);
    f.received().attribute("highlightFont", highlightFont_);
    f.received().child("displayValue", displayValue_);
}

Text OutputVSAssemblyInfo::toText() const
{
    return VSAssemblyInfo::toText() + Tool::bracketed({binding_});
}

bool ClickableOutputVSAssemblyInfo::isClickable() const
{
    return OutputVSAssemblyInfo::isClickable() || (isScriptEnabled() && onClick_.isFilled());
}

void ClickableOutputVSAssemblyInfo::describe(Fields& f)
{
    OutputVSAssemblyInfo::describe(f);
    f.child("onClick", onClick_);
}

}  // namespace fl
