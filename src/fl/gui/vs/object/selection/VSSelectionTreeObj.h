#pragma once

#include "fl/gui/vs/object/selection/VSSelectionListObj.h"

#include <unordered_set>

namespace fl {

class SelectionTreeVSAssemblyInfo;

// A selection list with a tree of values. The rows are the values in open nodes. The children of a node are
// loaded when they are first needed.
class VSSelectionTreeObj : public VSSelectionListObj, public virtual VSSelectionTree
{
    CLASS_NAME(VSSelectionTreeObj, VSSelectionListObj, "quorvane.fl.gui.vs.object.VSSelectionTreeObj")

public:
    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    Ref<SelectionList> getSelectionList() const override;
    Kinship kinship() const override;
    // Whether each level is a column. Otherwise values refer to their parents by ids, and a value may occur
    // in several places.
    bool isColumnMode() const;

    bool containsFolderNodes() const { return hasNodes_; }
    bool isOpen(const SelectionValue& node) const { return openNodes_.contains(node.ppath); }
    void togglecell(const SelectionValue& node);
    // Selects or clears a value and everything below it. The value is given by its path. Missing children are
    // loaded first.
    void setSubtree(bool select, const Text& ppath);

    void drop(const Ref<Transferable>& payload, bool replace = false) override;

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
    // Stores the place of a value in the tree.
    void place(SelectionValue& value, SelectionValue* parent, int index) const;
    bool isUnloaded(const SelectionValue& value) const;
    void addRows(SelectionValue& value, SelectionValues& rows, SelectionValues& unloaded);
    void findUnloaded(SelectionValue& value, SelectionValues& unloaded) const;
    void syncTwins(const SelectionValue& changed, bool withChildren);
    void loadChildren(const SelectionValues& nodes);
    void childrenArrived(const SelectionValues& asked, const Value& data);

    // The open nodes by their paths. They stay open in the next info.
    std::unordered_set<Text> openNodes_;
    // The nodes of this info whose children the server has sent.
    std::unordered_set<Ref<SelectionValue>> answered_;
    // What `setSubtree` still has to do when the missing children have arrived.
    std::optional<Subtree> subtree_;
    // The path of the row that was tapped last.
    Text mobileFocus_;
    bool isFirst_ = true;
    bool hasNodes_ = false;
};

}  // namespace fl
