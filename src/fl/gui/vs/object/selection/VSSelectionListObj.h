#pragma once

#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSCompositeObj.h"
#include "fl/gui/vs/object/selection/FilterTools.h"
#include "fl/gui/vs/object/selection/SelectionStates.h"

namespace fl {

class SelectionBaseVSAssemblyInfo;
class SelectionListCell;
class SelectionScroll;
class SelectionSearch;

// Filters the sheet by the values of a column. It has a title above rows of values, and can be a drop-down or
// part of a current-selection container. Only visible rows have cells.
//
// The states are stored in the values of the info. A tap changes them at once, and the answer of the server
// brings a new info.
class VSSelectionListObj : public VSCompositeObj, public virtual VSSelectionList, public virtual AdhocFilter
{
    CLASS_NAME(VSSelectionListObj, VSCompositeObj, "quorvane.fl.gui.vs.object.VSSelectionListObj")

public:
    VSSelectionListObj();
    ~VSSelectionListObj() override;

    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void takeBack() override;
    Ref<Object> unapplied() const override;
    void restoreUnapplied(const Ref<Object>& unapplied) override;
    void refresh() override;
    void clear() override;

    Position getPixelPosition() const override;
    Dimension getPixelSize() const override;
    double getZIndex() const override;
    double getDataRowHeight() const override { return VSCompositeObj::getDataRowHeight(); }
    double getListHeight() const override;
    bool isTitleVisible() const override;

    int getDataIndex() const override;
    void resetDataIndex(int row) override { wantedRow_ = row; }
    bool isDropDownVisible() const override { return dropVisible_; }
    void setDropDownVisible(bool visible) override;

    bool isAdhocFilter() const;
    bool isPopup() const override { return isAdhocFilter() && !isInCurrentSelection(); }
    Text getOriginalContainer() const override { return origianlContainer_; }
    void setOriginalContainer(const Text& name) override { origianlContainer_ = name; }

    // ---- The selection: VSSelectionListObjState.cpp.

    Ref<SelectionList> getSelectionList() const override;
    Ref<SelectionList> getStateSelectionList() const override;
    virtual Kinship kinship() const { return Kinship::columns; }
    // Called when a row is tapped.
    void cellSelectHandler(SelectionListCell& cell, const platform::PointerEvent& tap);
    void applySelections() override;
    // Applies the taps that were held back while Ctrl or Shift was pressed.
    void applyWhatWaits();
    void reverseSelections() override;
    void clearSelection(const SelectionValues& values = {}, bool apply = true) override;
    void showOthers() override;
    void loadMore();
    void sortSelection() override;
    void toggleSearch();

    // ---- In a designer: VSSelectionListObjDesign.cpp.

    void cellClickHandler(SelectionListCell& cell, const platform::PointerEvent& tap);
    std::vector<Ref<Object>> getSelectedCells() const override;
    void clearSelectedCells() override;
    Ref<TableDataPath> getTableDataPath(const Object& part) const override;
    // Shows how the list would look with this number of columns; 0 ends the preview.
    void drawResizeBorders(int columns);
    void sendInfo(bool checkTrap = false);
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void drop(const Ref<Transferable>& payload, bool replace = false) override;
    std::vector<platform::Component*> getMoveObject() override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void resetTitle() override;
    Text getTitleText(bool evaluated = true) const override;
    void drawBackground(double colour = kNaN) override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    Actions getActions() override;
    void createEditMenu(ObjectMenu& menu) override;
    void createRuntimeMenu(ObjectMenu& menu) override;

    // The info. It exists from the first time that one is processed until `clear`.
    SelectionBaseVSAssemblyInfo& getInfo() const;
    bool isInteractive() const { return isInteractiveEnabled(true, false); }

    // The rows in their order.
    virtual SelectionValues makeListModel();
    const SelectionValues& listModel() const { return model_; }
    bool hidesExcluded() const { return hidesExcluded_; }
    // The row that stands for all excluded values.
    Ref<SelectionValue> makeOthersRow() const;
    virtual Ref<SelectionListCell> createComponent();
    virtual int getColCount() const;
    // Creates all rows again, and keeps the scroll position if possible.
    void resetContent();
    // Updates the visible cells.
    void paintData();
    // Called when a tap has changed the state of a value.
    virtual void syncState(const SelectionValue&) {}
    // Called for values that were loaded after the info, while they still have the states from the server. In
    // a tree, the path is that of their parent.
    void valuesArrived(const SelectionValues& values, const Text& path = {})
    {
        snapshot_.add(values);
        confirmed_.add(values);
        restoreStates(values, path);
    }
    // Applies the new states, or keeps them until the user chooses "Apply".
    void statesChanged();
    virtual bool offersReverse() const { return true; }

    static void confirmBinding(bool hasDate, Callback<> bind);

    // ---- Keys: VSSelectionListObjKeys.cpp.

    // The cell of the row with the keyboard focus; null when it isn't visible.
    SelectionListCell* focusedCell() const;
    // Moves the keyboard focus to a row and scrolls to it; -1 for none.
    virtual void setFocusIndex(int index);
    // The row with the keyboard focus after a repaint; -1 for none.
    virtual int findFocusIndex() const { return focusIndex_; }
    int firstInSight() const { return getDataIndex() * getColCount(); }
    int countInSight() const { return int(cells_.size()); }
    virtual void navigateSelectionList(const platform::KeyEvent& event);
    void provideAccessibility() override;
    virtual Text describeRow(const SelectionValue& value) const;
    virtual void announceList() const;

private:
    bool isDropDown() const;
    // Whether it is a drop-down that opens in front of other objects.
    bool floats() const { return isDropDown() && !isInCurrentSelection(); }
    Ref<SelectionValue> makeExtraRow(const Text& label) const;
    std::vector<Text> getDataArray() const;
    void decideDropDown();
    void resetDropDown();
    void placeDataPane();
    double sheetBottom() const;
    void drawDataPane();
    int rowsInSight() const;
    void createCells();
    Insets outerBordersOf(int row, int column, int lastRow) const;
    void titlePressed(platform::PointerEvent& event);
    void titleTapped();
    void pressed(platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);

    // Whether a search or further pages hide some values.
    bool isPartOfValues() const;
    // Shows what waits for "Apply" in values that have come.
    void restoreStates(const SelectionValues& values, const Text& path = {});
    void selectRangeUpTo(const SelectionListCell& cell);
    void executeSelection();
    void sendState();
    void takeStatesBack();
    void modifierPressed(platform::KeyEvent& event);
    void modifierReleased(platform::KeyEvent& event);

    void focusGained(platform::FocusEvent& event);
    void focusLeft(platform::FocusEvent& event);
    void keyPressed(platform::KeyEvent& event);
    void showFocus();
    void setToolbarFocus(bool has);

    std::vector<Text> getSelectedCellNames() const;
    void setSelectedCellNames(const std::vector<Text>& names);
    void selectTitle(const platform::PointerEvent& press);

    Ref<UIComponent2> datapane_;
    Ref<SelectionScroll> scroll_;
    const Ref<SelectionSearch> search_;
    // The cells, row by row, beginning with the first visible value.
    std::vector<Ref<SelectionListCell>> cells_;
    SelectionValues model_;
    bool hidesExcluded_ = true;
    // The share of a cell's width for the text of the measure.
    double measureRatio_ = 0.2;
    std::optional<int> wantedRow_;

    bool dropVisible_ = false;
    std::optional<int> lastShowType_;
    FrontPlace front_;
    Text origianlContainer_;

    // The states that were sent last, and those that the server sent last.
    StateSnapshot snapshot_;
    StateSnapshot confirmed_;
    // Changes to values that the list doesn't show now.
    StateMap stateMap_;
    bool hasNewInfo_ = false;
    // Whether the info is that of an undo, which may have taken back what was applied.
    bool isOfOtherState_ = false;
    // Whether the selection has changed since it was last applied.
    bool changed_ = false;
    // What the selection is sent for the next time.
    enum class Purpose { apply, reverse, clear } purpose_ = Purpose::apply;
    // Whether Ctrl or Shift is held.
    bool ctrlDown_ = false;

    // The index of the row with the keyboard focus; -1 for none.
    int focusIndex_ = -1;
    bool toolbarFocus_ = false;
};

}  // namespace fl
