#pragma once

#include "fl/gui/vs/object/selection/VSSelectionListObj.h"

#include <unordered_set>

namespace fl {

class SelectionTreeVSAssemblyInfo;

// A selection list whose values form a tree. Its rows are the open part of that; the children of a node are
// asked for when they are first needed.
class VSSelectionTreeObj : public VSSelectionListObj, public virtual VSSelectionTree
{
    CLASS_NAME(VSSelectionTreeObj, VSSelectionListObj, "quorvane.fl.gui.vs.object.VSSelectionTreeObj")

public:
    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    Ref<SelectionList> getSelectionList() const override;
    Kinship kinship() const override;
    // Whether each level is a column. If not, values name their parents by ids, and one may stand in several
    // places.
    bool isColumnMode() const;

    bool containsFolderNodes() const { return hasNodes_; }
    bool isOpen(const SelectionValue& node) const { return openNodes_.contains(node.ppath); }
    void togglecell(const SelectionValue& node);
    // Selects or clears the value at a path of labels with all below it, which is loaded first.
    void setSubtree(bool select, const Text& ppath);

    void drop(const Ref<Transferable>& payload, bool replace = false) override;
    Ref<AnalyzerAction> createPropertyAction() override;

protected:
    void showMobileMinibarClick(platform::PointerEvent& tap) override;
    SelectionValues makeListModel() override;
    Ref<SelectionListCell> createComponent() override;
    int getColCount() const override { return 1; }
    void syncState(const SelectionValue& tapped) override;
    bool offersReverse() const override { return false; }
    Actions getActions() override;

    void setFocusIndex(int index) override;
    int findFocusIndex() const override;
    void navigateSelectionList(const platform::KeyEvent& event) override;
    Text describeRow(const SelectionValue& value) const override;
    void announceList() const override;

private:
    struct Subtree
    {
        bool select;
        Text ppath;
    };

    SelectionTreeVSAssemblyInfo* treeInfo() const;
    // Notes in a value where it stands in the tree.
    void place(SelectionValue& value, SelectionValue* parent, int index) const;
    bool isUnloaded(const SelectionValue& value) const;
    void addRows(SelectionValue& value, SelectionValues& rows, SelectionValues& unloaded);
    void findUnloaded(SelectionValue& value, SelectionValues& unloaded) const;
    void loadChildren(const SelectionValues& nodes);
    void childrenArrived(const SelectionValues& asked, const Value& data);
    void bind(const Ref<SelectionTreeVSAssemblyInfo>& changed);

    // The paths of labels of the open nodes, so that they stay open in the next info.
    std::unordered_set<Text> openNodes_;
    // The nodes of this info for whose children the server was asked, and has answered.
    std::unordered_set<Ref<SelectionValue>> answered_;
    // What `setSubtree` has begun and waits for children.
    std::optional<Subtree> subtree_;
    // The path of the row that was tapped last.
    Text mobileFocus_;
    bool isFirst_ = true;
    bool hasNodes_ = false;
};

}  // namespace fl
