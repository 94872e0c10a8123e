#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"

namespace fl {

class VSTitleCell;

// A view with a title row above a number of parts, such as a table, a list or a group of buttons. A hidden
// title takes no room, except for an author.
class VSCompositeObj : public VSObjectObj, public virtual VSComposite
{
    CLASS_NAME(VSCompositeObj, VSObjectObj, "quorvane.fl.gui.vs.object.VSCompositeObj")

public:
    VSCompositeObj();

    // Rows and columns grow with the fonts of the sheet.
    double getRowHeight(int row) const override;
    double getColWidth(int col) const override;
    double getTitleRowHeight() const override;
    // The height of the title row, even if the title is hidden.
    virtual double getRealTitleRowHeight() const;
    double getDataRowHeight() const override;
    Position getPixelPosition() const override;
    Dimension getPixelSize() const override;

    Ref<TableDataPath> getTableDataPath(const Object& part) const override;
    static const Ref<TableDataPath>& titlePath();
    virtual bool isTitleVisible() const;
    VSTitleCell& titleCell() const;

    bool isComposite() const override { return true; }
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    // The parts that are selected, without the title.
    virtual std::vector<Ref<Object>> getSelectedCells() const { return {}; }
    bool isPartSelected() const override;
    bool isTitleSelected() const;
    void clearSelectedCells() override;
    // Ends the selection of a range, and hides its rectangle.
    virtual void cancelRangeSelection();

    std::vector<platform::Component*> getMoveObject() override;
    void clear() override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void drawTipBackground(platform::Surface& surface) override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    Actions checkActionVisible(const Actions& actions) const override;

    // Whether the view is a group of buttons. A group keeps the row of a hidden title, and its rows never
    // shrink.
    virtual bool isCompound() const { return false; }
    // The height that the parts need.
    virtual double getCellContentHeight() const { return getContentHeight(); }

    virtual void resetTitle();
    virtual void resetTitleVisible();
    virtual void resetActions() { refreshMobileActions(); }
    // The title with its variables replaced, or the text that the author has written.
    virtual Text getTitleText(bool evaluated = true) const;
    // Null when the info has no format for it.
    Ref<VSCompositeFormat> getTitleFormat() const;

    // Whether a drag across the parts selects everything inside a rectangle.
    virtual bool isRangeSelection() const { return false; }
    // Selects everything inside a rectangle, which is in the view's coordinates. It has no width or height
    // when the pointer has hardly moved.
    virtual void selectRange(const platform::Rect&) {}
    // Called when the pointer is released: it selects the range, and then hides the rectangle.
    virtual void rangeReleased(platform::PointerEvent& event);
    // Ends the drag, but leaves the rectangle visible.
    void cancelRangeSelection0();
    // Where the drag began; none when there is no drag.
    const std::optional<Position>& startPoint() const { return startPoint_; }
    const platform::Rect& range() const { return range_; }

private:
    bool givesUpTitleRow() const;
    void rangePressed(platform::PointerEvent& event);
    void rangeDragged(platform::PointerEvent& event);
    void paintRange();

    void serveTitleDesign();
    void titlePressed(platform::PointerEvent& event);
    void titleEdited(const Text& title);
    void addTitleFormatProvider();

    Ref<VSTitleCell> titleCell_;
    Ref<platform::Shape> rangeShape_;
    std::optional<Position> startPoint_;
    platform::Rect range_;
};

}  // namespace fl
