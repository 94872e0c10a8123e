#pragma once

#include "fl/widget/list/Tree2.h"

namespace fl {

class AssemblyTreeModel;
class Image2;
class TableAssemblyEntry;

// The tables of the worksheet in front, each below the one that is made of it.
class AssemblyTree : public Tree2
{
    CLASS_NAME(AssemblyTree, Tree2, "quorvane.fl.gui.ws.AssemblyTree")
public:
    AssemblyTree();

    // Shows another model, in which nothing is open or selected.
    void setModel(const Ref<AssemblyTreeModel>& model);
    Ref<TableAssemblyEntry> getEntry(const Xml& row) const;

    List<Text> getIDs() const { return listOf<Text>({u"Worksheet"}); }
    void setFocusIndex(int index) { setTabIndex(index); }

protected:
    void createChildren() override;

private:
    Ref<AssemblyTreeModel> model_;
};

// A table's row. Its name is followed by a marker for each of its aggregate, its condition and its join.
class AssemblyTreeRenderer : public TreeRow
{
    CLASS_NAME(AssemblyTreeRenderer, TreeRow, "quorvane.fl.gui.ws.AssemblyTreeRenderer")
public:
    static constexpr char16_t AGGREGATE_DIALOG[] = u"AggregateDialog";
    static constexpr char16_t CONDITION_DIALOG[] = u"ConditionDialog";
    static constexpr char16_t JOIN_DIALOG[] = u"JoinTypeDialog";

    AssemblyTreeRenderer();

    // What the marker that was clicked last stands for, or "". It is set before the tree hears of the click.
    const Text& getDialogType() const { return dialogType_; }
    void setDialogType(const Text& type) { dialogType_ = type; }

protected:
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    void addMarker(Name icon, const Text& tip, const Text& dialog);

    std::vector<Ref<Image2>> markers_;
    Text dialogType_ = u"";
};

}  // namespace fl
