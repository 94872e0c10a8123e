#pragma once

#include "fl/gui/vs/object/calendar/CalendarDates.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

class IconButton;
class MonthCalendarCell;
class VSCalendarObj;
class VSCompositeFormat;

// One page of a calendar object, to which it belongs. It has a heading between buttons that turn the page,
// and a grid of items that can be selected. It reports each change to the object, and sends nothing itself.
class AbstractCalendar : public UIComponent2
{
    CLASS_NAME(AbstractCalendar, UIComponent2, "quorvane.fl.gui.vs.object.AbstractCalendar")

public:
    enum class Side { single, left, right };
    // What the formats of the heading and the items leave open is taken from the object's format.
    struct Formats
    {
        Ref<VSCompositeFormat> object;
        Ref<VSCompositeFormat> title;
        Ref<VSCompositeFormat> items;
    };
    // The positions that keys can reach: first the top row, then the grid, row by row.
    struct LayoutCounts
    {
        int firstRowCount;
        int cols;
        int rows;

        int maxIndex() const { return firstRowCount + cols * rows - 1; }
    };
    // Where a key has moved the focus: to a position on this page, or on the calendar next to it.
    struct Focus
    {
        int index;
        bool isBeside = false;
    };

    // The setters don't repaint. `paintCalendar` shows all changes.
    void setSide(Side side) { side_ = side; }
    Side side() const { return side_; }
    void setFormats(const Formats& formats);
    void setRange(const std::optional<CalendarRange>& range) { range_ = range; }
    // In this mode, Ctrl and Shift don't extend the selection.
    void setSingleSelection(bool single) { isSingle_ = single; }
    CalendarSelection& selection() { return selection_; }
    const CalendarSelection& selection() const { return selection_; }

    double headingHeight() const;

    // Repaints the page. If it is outside the range of dates and nothing is selected on it, the nearest one
    // is shown.
    void paintCalendar();
    // Only updates the marks of the selected items.
    void markSelection();
    // Marks a range instead of the selection, from the lowest to the highest number. A single number is one
    // end of a range that continues on the other calendar.
    void paintRange(const std::set<int>& numbers);

    virtual LayoutCounts getLayoutCounts() const = 0;
    Focus navigateCalendar(const platform::KeyEvent& key, int position);
    // Shows which position has the focus; -1 removes the mark.
    void provideFocusIndicator(int position);
    void announce(int position) const;

    bool ownsSwipe(bool horizontal) const override;

protected:
    // The first and last cell of the grid that an item covers.
    struct Cells
    {
        int first;
        int last;
    };

    explicit AbstractCalendar(CalendarSelection::Unit unit);

    // These have to be called in this order, with the buttons from left to right. The buttons are on top, and
    // also react to touches beside them.
    void addCell(const Ref<MonthCalendarCell>& cell);
    void addTitle();
    void addButton(int months, Name iconStyle, const Text& tipKey, const Text& nameKey);

    // Sets the texts, looks and places of the heading, the buttons and the grid.
    virtual void paintPage() = 0;
    virtual Cells cellsOf(int number) const = 0;
    virtual int numberOf(int cell) const = 0;
    // The type of `TableDataPath` for the items.
    virtual int itemsPathType() const = 0;
    // How many months a swipe moves forward or back.
    virtual int monthsPerPage() const = 0;
    virtual Text activationHint() const = 0;

    VSCalendarObj& owner() const;
    // The scale for gaps and margins, which follows the fonts of the sheet.
    double scale() const;
    // Places a square button beside the heading. Touches beside the button also count, up to a distance of
    // `reach`.
    void placeButton(std::size_t index, double x, double size, const platform::Edges& reach);
    bool isInteractive() const;
    // Whether a tap extends the selection, because of Ctrl or because of the selected mode.
    bool addsToSelection(bool ctrl) const;
    // Whether the other calendar has one end of a range, so that only the other end can be selected here.
    bool otherHasValue() const;
    void selectionChanged(bool ctrl);

    struct Turner
    {
        Ref<IconButton> button;
        int months;
        Text nameKey;
    };

    CalendarSelection selection_;
    Formats formats_;
    std::optional<CalendarRange> range_;
    bool isSingle_ = false;
    std::vector<Ref<MonthCalendarCell>> cells_;
    std::vector<Turner> turners_;
    Ref<MonthCalendarCell> title_;

private:
    CalendarPeriod withinRange(CalendarPeriod period) const;
    bool canTurn(int months) const;
    void turn(int months);
    bool canSheetScroll(double way) const;
    void swiped(platform::PointerEvent& event);
    void tapCell(int cell, bool ctrl, bool shift);
    void selectUpTo(int cell);
    void tapTitle();
    void performAction(int position, bool ctrl, bool shift);
    // Null for the heading and the grid.
    const Turner* turnerAt(int position) const;
    MonthCalendarCell* cellAt(int position) const;

    Side side_ = Side::single;
    int lastFocusIndex_ = -1;
};

}  // namespace fl
