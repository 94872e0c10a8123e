#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/UIComponent2.h"

#include <optional>

namespace fl {

class DataRef;
class ResizeBox;
class SelectionBaseVSAssemblyInfo;
class SelectionValue;
class TableDataPath;
class VSCell;
class VSCompositeFormat;
class VSSelectionListObj;

// A row of a selection list: the mark for the state of a value, its label, and its measure as a text and a
// bar. While the list scrolls, the same cell shows different values.
class SelectionListCell : public UIComponent2
{
    CLASS_NAME(SelectionListCell, UIComponent2, "quorvane.fl.gui.vs.object.SelectionListCell")

public:
    // The indent per level, and the gap before the first one, in pixels.
    static constexpr double INDENT = 8;
    static constexpr double GAP = 2;

    // The parts that have a format of their own.
    enum class Part { cell, measureText, measureBar };

    explicit SelectionListCell(VSSelectionListObj& list);

    const Ref<SelectionValue>& getSelectionValue() const { return value_; }
    // Sets the value; null hides the cell. The same value can be set again after its state has changed.
    void setSelectionValue(const Ref<SelectionValue>& value);
    Text getText() const;
    // The style name of the picture for the present state.
    Name getIconStyle() const;
    // `ratio` is the share of the width for the text, if the info doesn't set its width.
    void setMeasureOptions(bool showsText, bool showsBar, double ratio);
    // The line styles of the object, for the sides that the cell touches.
    void setOuterBorders(const Insets& borders);
    // Acts like a tap by the user.
    void tap(platform::PointerEvent& event);

    // ---- In a designer: SelectionListCellDesign.cpp.

    // Whether an author has selected the cell to format it. This has nothing to do with the state of its
    // value.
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
    // The y of something with this height, depending on the vertical alignment of the value.
    double alignedY(double height, double margin) const;
    virtual double getIndent() const { return (INDENT * level() + GAP) * fontScale(); }
    virtual bool isSelectable() const { return true; }

    virtual bool isCellSpanSupported() const { return true; }
    virtual Ref<DataRef> getDataRef() const;
    // Called when the column was dragged out of the list.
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
    // The value that was pressed. If the finger slips, the list may scroll and show another one here.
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
