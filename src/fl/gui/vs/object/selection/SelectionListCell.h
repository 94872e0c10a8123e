#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/UIComponent2.h"

#include <optional>

namespace platform {
class DragEvent;
class Picture;
}  // namespace platform

namespace fl {

class DataRef;
class ResizeBox;
class SelectionBaseVSAssemblyInfo;
class SelectionValue;
class TableDataPath;
class VSCell;
class VSCompositeFormat;
class VSSelectionListObj;

// One value of a selection list: the mark of its state, its label, and its measure as a text and a bar. The
// list hands it one value after the other while it scrolls.
class SelectionListCell : public UIComponent2
{
    CLASS_NAME(SelectionListCell, UIComponent2, "quorvane.fl.gui.vs.object.SelectionListCell")

public:
    // Pixels for each level, and before the first.
    static constexpr double INDENT = 8;
    static constexpr double GAP = 2;

    // What has a format of its own.
    enum class Part { cell, measureText, measureBar };

    explicit SelectionListCell(VSSelectionListObj& list);

    const Ref<SelectionValue>& getSelectionValue() const { return value_; }
    // Takes also a value that it has already, whose state may have changed. None hides the cell.
    void setSelectionValue(const Ref<SelectionValue>& value);
    Text getText() const;
    // The name of the style with the picture of its state.
    Name getIconStyle() const;
    // The ratio is the text's share of the room, where the info gives it no width.
    void setMeasureOptions(bool showsText, bool showsBar, double ratio);
    // The line styles of the object, on the sides that the cell touches.
    void setOuterBorders(const Insets& borders);
    // Does what a finger does.
    void tap(platform::PointerEvent& event);

    // ---- In a designer: SelectionListCellDesign.cpp.

    // Whether the cell is selected to be formatted, whatever the state of its value.
    bool isSelected() const { return selected_; }
    void setSelected(bool selected);
    // The path of the part that was pressed last.
    Ref<TableDataPath> getTableDataPath() const { return getTableDataPath(pressedPart_); }
    Ref<TableDataPath> getTableDataPath(Part part) const;

protected:
    void constructed() override;
    void updateDisplayList(double width, double height) override;
    bool layoutDependsOn(const DisplayObject&) const override { return false; }

    VSSelectionListObj& list() const;
    SelectionBaseVSAssemblyInfo& info() const;
    double fontScale() const;
    int level() const;
    // Where something of this height stands by the value's alignment.
    double alignedY(double height, double margin) const;
    virtual double getIndent() const { return (INDENT * level() + GAP) * fontScale(); }
    virtual bool isSelectable() const { return true; }

    virtual bool isCellSpanSupported() const { return true; }
    virtual Ref<DataRef> getDataRef() const;
    // Called when its column was dragged to somewhere else.
    virtual void removeColumn();

private:
    Ref<VSCompositeFormat> formatOf(Part part) const;
    void layOutMeasure();
    void paintBar();
    void paintGround();
    void pressed(platform::PointerEvent& event);
    void tapped(platform::PointerEvent& event);

    void moved();
    void dragEnded(platform::DragEvent& event);
    void updateResizeBox();
    int columnCountFor(double cellWidth) const;
    void resized();
    void processResize();

    Weak<VSSelectionListObj> list_;
    Ref<SelectionValue> value_;
    // The value that was pressed. A finger that slips may scroll another one under it.
    Ref<SelectionValue> pressedValue_;
    Ref<platform::Picture> selectBox_;
    Ref<VSCell> label_;
    Ref<VSCell> measureText_;
    Ref<platform::Component> measureBar_;
    Ref<ResizeBox> resizeBox_;
    Insets outerBorders_;
    double measureRatio_ = 0;
    Part pressedPart_ = Part::cell;
    bool selected_ = false;
};

}  // namespace fl
