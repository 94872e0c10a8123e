#pragma once

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/output/ScaleInfo.h"

namespace fl {

// Holds other objects of its sheet, by their names.
class ContainerVSAssemblyInfo : public VSAssemblyInfo
{
    CLASS_NAME(ContainerVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.ContainerVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.ContainerVSAssemblyInfo")
public:
    // The names, in the container's order.
    const List<Text>& getAssemblies() const { return assemblies_; }
    void setAssemblies(const List<Text>& names) { assemblies_ = names ? names : make<ListObject<Text>>(); }
    // The same as a pane knows them: with the names of the viewsheets around the container.
    List<Text> getAbsoluteAssemblies() const;

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    List<Text> assemblies_ = make<ListObject<Text>>();
};

// Draws a background behind its objects.
class GroupContainerVSAssemblyInfo : public ContainerVSAssemblyInfo, public ScaleInfo
{
    CLASS_NAME(GroupContainerVSAssemblyInfo, ContainerVSAssemblyInfo,
               "quorvane.fl.data.vs.GroupContainerVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.GroupContainerVSAssemblyInfo")
public:
    // The name by which the server has the picture.
    const Text& getBackgroundImage() const { return image_; }
    void setBackgroundImage(const Text& name) { image_ = name; }
    bool isAnimateGIF() const { return isAnimated_; }
    void setAnimateGIF(bool flag) { isAnimated_ = flag; }

    Text getViewName() const override { return u"VSGroupContainer"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text image_;
    bool isAnimated_ = false;
};

// Shows one of its objects at a time.
class TabVSAssemblyInfo : public ContainerVSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(TabVSAssemblyInfo, ContainerVSAssemblyInfo, "quorvane.fl.data.vs.TabVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.TabVSAssemblyInfo")
public:
    // One for each object; the tab shows the object's name where there is none.
    const List<Text>& getLabels() const { return labels_; }
    const List<Text>& getLabelsValue() const { return labelsValue_; }
    void setLabelsValue(const List<Text>& labels) { labelsValue_ = labels; }
    // The name of the object that shows; the first one does when there is none of that name.
    const Text& getSelected() const { return selected_.runtime; }
    void setSelected(const Text& name) { selected_.runtime = name; }
    const Text& getSelectedValue() const { return selected_.design; }
    void setSelectedValue(const Text& name) { selected_.design = name; }

    Text getViewName() const override { return u"VSTab"; }

protected:
    void describe(Fields& f) override;

private:
    void completeLabels(List<Text>& labels) const;

    List<Text> labels_;
    List<Text> labelsValue_;
    Designed<Text> selected_;
};

// Stacks selection objects, and lists the selections that are made outside it.
class CurrentSelectionVSAssemblyInfo : public ContainerVSAssemblyInfo, public CompositeVSAssemblyInfo
{
    CLASS_NAME(CurrentSelectionVSAssemblyInfo, ContainerVSAssemblyInfo,
               "quorvane.fl.data.vs.CurrentSelectionVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.CurrentSelectionVSAssemblyInfo")
public:
    // Whether it lists the selections that are made outside it.
    bool isShowCurrentSelection() const { return showsCurrent_.runtime; }
    bool isShowCurrentSelectionValue() const { return showsCurrent_.design; }
    void setShowCurrentSelectionValue(bool flag) { showsCurrent_.design = flag; }
    // Whether viewers may add and remove selection objects.
    bool isAdhocEnabled() const { return isAdhocEnabled_.runtime; }
    bool isAdhocEnabledValue() const { return isAdhocEnabled_.design; }
    void setAdhocEnabledValue(bool flag) { isAdhocEnabled_.design = flag; }
    // The part of a row's width that its title takes, from 0 to 1; NaN leaves it to the view.
    double getTitleRatio() const { return titleRatio_; }
    void setTitleRatio(double ratio) { titleRatio_ = ratio; }

    // The selections outside: the names of their objects, the titles, and the selected values as text.
    const List<Text>& getOutSelectionNames() const { return outNames_; }
    const List<Text>& getOutSelectionTitles() const { return outTitles_; }
    const List<Text>& getOutSelectionValues() const { return outValues_; }

    Text getViewName() const override { return u"VSCurrentSelection"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Designed<bool> showsCurrent_;
    Designed<bool> isAdhocEnabled_;
    double titleRatio_ = kNaN;
    List<Text> outNames_ = make<ListObject<Text>>();
    List<Text> outTitles_ = make<ListObject<Text>>();
    List<Text> outValues_ = make<ListObject<Text>>();
};

}  // namespace fl
