#include "fl/data/vs/ContainerVSAssemblyInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

List<Text> ContainerVSAssemblyInfo::getAbsoluteAssemblies() const
{
    const QString name = getAbsoluteName().string();
    const Text prefix(name.left(name.lastIndexOf(u'.') + 1));
    const auto names = make<ListObject<Text>>();
    for (const Text& assembly : *assemblies_)
        names->add(prefix + assembly);
    return names;
}

void ContainerVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    f.list("assemblies", "assembly", assemblies_);
}

Text ContainerVSAssemblyInfo::toText() const
{
    return VSAssemblyInfo::toText() + Tool::bracketed({assemblies_});
}

void GroupContainerVSAssemblyInfo::describe(Fields& f)
{
    ContainerVSAssemblyInfo::describe(f);
    f.attribute("animateGIF", isAnimated_);
    f.child("image", image_);
    describeScale(f);
}

Text GroupContainerVSAssemblyInfo::toText() const
{
    return ContainerVSAssemblyInfo::toText() + Tool::bracketed({image_, scaleText()});
}

void TabVSAssemblyInfo::describe(Fields& f)
{
    ContainerVSAssemblyInfo::describe(f);
    describePixels(f);
    if (f.isWriting() && getAssemblies()->isEmpty())
        return;

    f.received().list("labels", "label", labels_);
    f.always().list("labelsValue", "label", labelsValue_);
    f.child("selected", selected_);
    if (f.isReading()) {
        completeLabels(labels_);
        completeLabels(labelsValue_);
    }
}

void TabVSAssemblyInfo::completeLabels(List<Text>& labels) const
{
    if (!labels)
        labels = make<ListObject<Text>>();
    while (labels->size() < getAssemblies()->size())
        labels->add({});
}

void CurrentSelectionVSAssemblyInfo::describe(Fields& f)
{
    ContainerVSAssemblyInfo::describe(f);
    f.unlessFalse().attribute("showCurrentValue", showsCurrent_.design);
    f.unlessFalse().attribute("viewerCreateValue", isAdhocEnabled_.design);
    f.filled().real().attribute("ratio", titleRatio_);
    describeTitle(f);
    f.always().list("names", "name", outNames_);
    f.always().list("titles", "title", outTitles_);
    f.always().list("values", "value", outValues_);

    f.received().attribute("showCurrent", showsCurrent_.runtime);
    f.received().attribute("viewerCreate", isAdhocEnabled_.runtime);
}

Text CurrentSelectionVSAssemblyInfo::toText() const
{
    return ContainerVSAssemblyInfo::toText() + Tool::bracketed({getTitleValue(), getTitleVisibleValue(),
                                                                isShowCurrentSelection(), isAdhocEnabled()});
}

}  // namespace fl
