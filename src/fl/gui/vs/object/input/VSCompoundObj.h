#pragma once

#include "fl/gui/vs/object/base/VSCompositeObj.h"
#include "fl/gui/vs/object/input/ToggleGrid.h"

namespace fl {

// A group with a title and a toggle for each value of a list. The toggles are arranged in as few columns as
// possible. If there isn't enough room, only the first ones are shown.
class VSCompoundObj : public VSCompositeObj, public virtual VSCompound
{
    CLASS_NAME(VSCompoundObj, VSCompositeObj, "quorvane.fl.gui.vs.object.VSCompoundObj")
public:
    void refresh() override { processInfoOnUpdate(); }
    // All cells have the same format.
    Ref<TableDataPath> getTableDataPath(const Object& part) const override;
    std::vector<Ref<Object>> getSelectedCells() const override;
    void clearSelectedCells() override;
    void dnd(platform::DragEvent& event, bool replace = false) override;
    void clear() override;

protected:
    using Cell = ToggleGrid::Cell;

    virtual Ref<platform::ToggleButton> createComponent() = 0;
    virtual void scaleMark(platform::ToggleButton& toggle, double scale) = 0;
    // The values that are selected in the info. Some may be empty.
    virtual List<Text> getSelectedObjects() const = 0;
    // Called when the user has switched a toggle, by a tap or with Space.
    virtual void toggled(const Cell& cell) = 0;
    virtual void processKeyboardClick(const Cell& cell) = 0;

    const std::vector<Cell>& cells() const { return grid_->cells(); }
    // The cell with the keyboard focus; null for none.
    const Cell* focusedCell() const;
    bool isChosen(const Text& value) const;
    // The values of the list, followed by those that are chosen but no longer in it.
    List<Text> valuesToShow() const;
    // Sets the toggles to the values in the info.
    void showChosen();

    void createChildren() override;
    void processInfoChanged() override;
    void paintObject() override;
    void drawBackground(double colour = kNaN) override;
    void resetTitle() override;
    bool isCompound() const override { return true; }
    bool isCubeMeasureAccepted() const override { return true; }

private:
    Ref<VSCompositeFormat> detailFormat() const;
    ToggleGrid::Look gridLook(int valueCount) const;
    void showCells();
    Ref<platform::ToggleButton> makeToggle(std::size_t index);
    bool hasDefaultBorders() const;
    int titleAlignment() const;
    void drawGroupBorder();

    void keyPressed(platform::KeyEvent& event);
    void setFocusIndex(int index);

    // ---- In a designer.
    void serveDesign();
    void cellClicked(platform::PointerEvent& event);
    void offerCellFormat(bool offers);
    void dragBinding();
    void bindingDropped(platform::DragEvent& event);

    const Ref<ToggleGrid> grid_ = make<ToggleGrid>();
    int focusIndex_ = -1;
};

// A group in which any number of values can be selected.
class VSCheckBoxObj : public VSCompoundObj, public virtual VSCheckBox
{
    CLASS_NAME(VSCheckBoxObj, VSCompoundObj, "quorvane.fl.gui.vs.object.VSCheckBoxObj")
protected:
    Ref<platform::ToggleButton> createComponent() override;
    void scaleMark(platform::ToggleButton& toggle, double scale) override;
    List<Text> getSelectedObjects() const override;
    void toggled(const Cell& cell) override;
    void processKeyboardClick(const Cell& cell) override;
    void provideAccessibility() override;

private:
    void apply(const Text& value, bool isChecked);
};

// A group in which at most one value is selected.
class VSRadioButtonObj : public VSCompoundObj, public virtual VSRadioButton
{
    CLASS_NAME(VSRadioButtonObj, VSCompoundObj, "quorvane.fl.gui.vs.object.VSRadioButtonObj")
public:
    VSRadioButtonObj();

protected:
    Ref<platform::ToggleButton> createComponent() override;
    void scaleMark(platform::ToggleButton& toggle, double scale) override;
    List<Text> getSelectedObjects() const override;
    void toggled(const Cell& cell) override;
    void processKeyboardClick(const Cell& cell) override;
    void provideAccessibility() override;

private:
    void apply(const Text& value);

    Ref<platform::RadioGroup> group_;
};

}  // namespace fl
