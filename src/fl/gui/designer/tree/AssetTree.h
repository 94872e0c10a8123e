#pragma once

#include "fl/gui/designer/tree/AnalyzerTree.h"
#include "platform/control/DragTrigger.h"

namespace fl {

class RefreshTreeEvent;

// The repository with all that a user does to it: open, rename, move, remove, and drag onto a sheet. It never
// changes its rows itself: each change asks for a new model.
class AssetTree : public AnalyzerTree
{
    CLASS_NAME(AssetTree, AnalyzerTree, "quorvane.fl.gui.ws.AssetTree")
public:
    AssetTree();

    // Whether the sheet is open or, for a folder, any sheet inside it.
    static bool isOpened(const AssetEntry& entry, const AnalyzerContext& context);

    // When it is off, the tree has no menu and takes no keys.
    bool isEditable() const { return editable_; }
    void setEditable(bool editable) { editable_ = editable; }
    bool dropAllowed() const { return dropAllowed_; }
    void setDropAllowed(bool allowed) { dropAllowed_ = allowed; }
    // The data sources, and with them the cubes.
    bool queryVisible() const { return queryVisible_; }
    void setQueryVisible(bool visible);
    bool worksheetVisible() const { return worksheetVisible_; }
    void setWorksheetVisible(bool visible);

    // A double click since the last click has called this off, unless it is forced.
    void renameEntry(int row, bool forced = false);
    // Selects these entries, and opens the folders on the way to them as the server fills these.
    void setSelectedPath(const std::vector<Ref<AssetEntry>>& entries);
    void validateTreeDisplayList();

    // The refresh that goes with each change. It names the open folders of the repository, of which this tree
    // may show only what was found.
    Ref<RefreshTreeEvent> refreshEvent() const;
    // Sends a change of the repository. When it got no answer, the tree is asked for, which shows what became
    // of it.
    void fireChange(const Ref<AssetEvent>& change, const Observer& observer = {});
    void setRepository(AssetTree* tree) { repository_ = tree; }
    void fireEvent(const Ref<AssetEntry>& opened) override;
    List<Text> getIDs() const override;
    void localize() override;

protected:
    void prune(const Xml& top) const override;

private:
    void fillMenu();
    void keyHeard(platform::KeyEvent& event);
    void tapped(platform::PointerEvent& event);
    void doubleTapped(platform::PointerEvent& event);
    void openSheets();
    void removeSelected();
    void editEnded(platform::EditEvent& event);

    void reveal(const Ref<AssetEntry>& entry, const Text& nearest, int misses);
    Xml nearestRow(const AssetEntry& entry) const;

    // ---- Drags: AssetTreeDrags.cpp.
    void pressed(platform::PointerEvent& event);
    void released();
    void scrollAtEdge();
    void startDrag();
    void dragEntered();
    void dropped(platform::DragEvent& event);
    void saveAssembly(const Text& name, const Ref<AssetEntry>& folder);
    void moveEntries(const Entries& entries, const Xml& row);

    const Ref<platform::DragTrigger> dragTrigger_ =
        make<platform::DragTrigger>(Callback<>(this, &AssetTree::startDrag), 3);
    Ref<Timer> edgeTimer_;
    std::vector<Ref<AssetEntry>> revealed_;
    Weak<AssetTree> repository_;
    int selectedAtPress_ = -1;
    bool editable_ = true;
    bool dropAllowed_ = true;
    bool queryVisible_ = false;
    bool worksheetVisible_ = true;
    bool isDoubleClicked_ = false;
    // An alert takes the focus, which ends the edit once more.
    bool hasEditEnded_ = false;
};

}  // namespace fl
