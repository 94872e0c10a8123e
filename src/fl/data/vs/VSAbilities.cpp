#include "fl/data/vs/VSAbilities.h"

#include "fl/data/vs/TitleInfo.h"
#include "fl/data/vs/output/OutputVSAssemblyInfo.h"
#include "fl/util/Fields.h"

namespace fl {

void FloatableVSAssemblyInfo::describePixels(Fields& f)
{
    f.whole().pair("pixelWidth", "pixelHeight", pixelSize_);
    f.whole().pair("pixelOffX", "pixelOffY", pixelOffset_);
}

void BaseAnnotationVSAssemblyInfo::addAnnotation(const Text& name)
{
    if (!annotations_->contains(name))
        annotations_->add(name);
}

void BaseAnnotationVSAssemblyInfo::removeAnnotation(const Text& name)
{
    const int place = annotations_->indexOf(name);
    if (place >= 0)
        annotations_->removeAt(place);
}

void BaseAnnotationVSAssemblyInfo::describeAnnotations(Fields& f)
{
    f.list("annotations", "annotation", annotations_);
}

void TipVSAssemblyInfo::describeTip(Fields& f)
{
    f.attribute("tipOption", option_);
    f.attribute("tipOptionValue", optionValue_);
    f.attribute("flyClick", isFlyOnClick_);
    Text written = flyOnClickValue_.orElse(u"");
    f.attribute("flyClickValue", f.isWriting() ? written : flyOnClickValue_);
    f.child("tipView", view_);
    f.child("alpha", alpha_);
}

void TipVSAssemblyInfo::describeFlyovers(Fields& f)
{
    f.always().list("flyoverViewValues", "flyoverViewValue", flyoversValue_);
    f.received().list("flyoverViews", "flyoverView", flyovers_);
}

bool PopVSAssemblyInfo::popsUp() const
{
    constexpr int kPops = ClickableOutputVSAssemblyInfo::POP_OPTION;
    return option_ == kPops || optionValue_ == kPops;
}

void PopVSAssemblyInfo::describePop(Fields& f)
{
    f.attribute("popOption", option_);
    f.attribute("popOptionValue", optionValue_);
    f.child("popComponent", component_);
    f.child("alpha", alpha_);
}

TitleInfo& TitleHolder::titleInfo()
{
    if (!titleInfo_)
        titleInfo_ = make<TitleInfo>();
    return *titleInfo_;
}

Text TitleHolder::getTitle() const
{
    return titleInfo_ ? titleInfo_->title : Text();
}

void TitleHolder::setTitle(const Text& title)
{
    titleInfo().title = title;
}

Text TitleHolder::getTitleValue() const
{
    return titleInfo_ ? titleInfo_->titleValue : Text();
}

void TitleHolder::setTitleValue(const Text& title)
{
    titleInfo().titleValue = title;
}

bool TitleHolder::isTitleVisible() const
{
    return !titleInfo_ || titleInfo_->titleVisible;
}

void TitleHolder::setTitleVisible(bool flag)
{
    titleInfo().titleVisible = flag;
}

bool TitleHolder::getTitleVisibleValue() const
{
    return !titleInfo_ || titleInfo_->titleVisibleValue;
}

void TitleHolder::setTitleVisibleValue(bool flag)
{
    titleInfo().titleVisibleValue = flag;
}

void TitleHolder::describeTitle(Fields& f)
{
    f.made().object("titleInfo", titleInfo_);
}

void ScaledVSAssemblyInfo::describeTicks(Fields& f)
{
    f.attribute("tickVisible", showsTicks_);
    f.attribute("labelVisible", showsLabels_);
}

void ScaledVSAssemblyInfo::describeEnds(Fields& f)
{
    f.attribute("minVisible", showsMin_);
    f.attribute("maxVisible", showsMax_);
    f.attribute("currentVisible", showsCurrent_);
}

}  // namespace fl
