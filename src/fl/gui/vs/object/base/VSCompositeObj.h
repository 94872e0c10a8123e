#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"

namespace fl {

class VSTitleCell;

// A view with a title row above a body of parts: a table, a list, a group of buttons. A hidden title gives up
// its row, unless an author is at work.
class VSCompositeObj : public VSObjectObj, public virtual VSComposite
{
    CLASS_NAME(VSCompositeObj, VSObjectObj, "quorvane.fl.gui.vs.object.VSCompositeObj")

public:
    VSCompositeObj();

    // Rows and columns grow with the fonts of the sheet.
    double getRowHeight(int row) const override;
    double getColWidth(int col) const override;
    double getTitleRowHeight() const override;
    // The height of the title's row, whether that is hidden or not.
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
    // Ends the drag of a range, and hides its rectangle.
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

    // Whether it is a group of buttons, which keeps the row of a hidden title, and whose rows never shrink.
    virtual bool isCompound() const { return false; }
    // How far down its parts reach.
    virtual double getCellContentHeight() const { return getContentHeight(); }

    virtual void resetTitle();
    virtual void resetTitleVisible();
    virtual void resetActions() { refreshMobileActions(); }
    // What the viewer sees, or what the author wrote.
    virtual Text getTitleText(bool evaluated = true) const;
    // None when the info has none.
    Ref<VSCompositeFormat> getTitleFormat() const;

    // Whether a drag over the body draws a rectangle, and selects what that covers.
    virtual bool isRangeSelection() const { return false; }
    // The rectangle is in the view's coordinates. It has no width or height when the pointer has hardly
    // moved.
    virtual void selectRange(const platform::Rect&) {}
    // The pointer was lifted: `selectRange`, then `cancelRangeSelection`.
    virtual void rangeReleased(platform::PointerEvent& event);
    // Ends the drag, and leaves the rectangle standing.
    void cancelRangeSelection0();
    // Where the drag began; none while there is none.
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
