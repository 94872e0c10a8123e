#pragma once

#include "fl/gui/vs/object/calendar/CalendarDates.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

class IconButton;
class MonthCalendarCell;
class VSCalendarObj;
class VSCompositeFormat;

// One page of a calendar object, which is its parent: a heading between buttons that turn the page, above a
// grid of items to select. It tells the object of each change and sends nothing itself.
class AbstractCalendar : public UIComponent2
{
    CLASS_NAME(AbstractCalendar, UIComponent2, "quorvane.fl.gui.vs.object.AbstractCalendar")

public:
    enum class Side { single, left, right };
    // The heading and the items fall back on the format of the object.
    struct Formats
    {
        Ref<VSCompositeFormat> object;
        Ref<VSCompositeFormat> title;
        Ref<VSCompositeFormat> items;
    };
    // Keys go by positions: first the top row, then the grid row by row.
    struct LayoutCounts
    {
        int firstRowCount;
        int cols;
        int rows;

        int maxIndex() const { return firstRowCount + cols * rows - 1; }
    };
    // Where a key has led: to a position here, or in the calendar beside this one.
    struct Focus
    {
        int index;
        bool isBeside = false;
    };

    // Setting repaints nothing: `paintCalendar` shows it all.
    void setSide(Side side) { side_ = side; }
    Side side() const { return side_; }
    void setFormats(const Formats& formats);
    void setRange(const std::optional<CalendarRange>& range) { range_ = range; }
    // With it, Ctrl and Shift add nothing to a tap.
    void setSingleSelection(bool single) { isSingle_ = single; }
    CalendarSelection& selection() { return selection_; }
    const CalendarSelection& selection() const { return selection_; }

    double headingHeight() const;

    // Turns to the nearest page within the range first.
    void paintCalendar();
    // Marks what is selected, and nothing else.
    void markSelection();
    // Marks a range in place of the selection: from the first of the numbers to the last. One number alone
    // marks all from it to the end of a left calendar, or from the start of a right one to it.
    void paintRange(const std::set<int>& numbers);

    virtual LayoutCounts getLayoutCounts() const = 0;
    Focus navigateCalendar(const platform::KeyEvent& key, int position);
    // Shows which position has the keys; -1 takes the sign away.
    void provideFocusIndicator(int position);
    void announce(int position) const;

    bool ownsSwipe(bool horizontal) const override;

protected:
    // The first and the last cell of the grid that an item covers.
    struct Cells
    {
        int first;
        int last;
    };

    explicit AbstractCalendar(CalendarSelection::Unit unit);

    // These are called in this order, for the buttons from left to right: they lie on top and take the
    // touches beside them.
    void addCell(const Ref<MonthCalendarCell>& cell);
    void addTitle();
    void addButton(int months, Name iconStyle, const Text& tipKey, const Text& nameKey);

    // Gives heading, buttons and grid their texts, looks and places.
    virtual void paintPage() = 0;
    virtual Cells cellsOf(int number) const = 0;
    virtual int numberOf(int cell) const = 0;
    // A type of `TableDataPath`.
    virtual int itemsPathType() const = 0;
    // How many months a swipe turns.
    virtual int monthsPerPage() const = 0;
    virtual Text activationHint() const = 0;

    VSCalendarObj& owner() const;
    // Gaps and reaches grow with the fonts of the sheet.
    double scale() const;
    // Places a button as a square beside the heading. It also takes touches beside itself, as far as `reach`.
    void placeButton(std::size_t index, double x, double size, const platform::Edges& reach);
    bool isInteractive() const;
    // Whether a tap adds to the selection: with Ctrl, or in the mode in which every tap does.
    bool addsToSelection(bool ctrl) const;
    // Whether the other calendar holds one end of a range, so that this one holds the other end and no more.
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
    bool canTurn(int months) const;
    void turn(int months);
    void swiped(platform::PointerEvent& event);
    void tapCell(int cell, bool ctrl, bool shift);
    void selectUpTo(int cell);
    void tapTitle();
    void performAction(int position, bool ctrl, bool shift);
    // None for the heading and the grid.
    const Turner* turnerAt(int position) const;
    MonthCalendarCell* cellAt(int position) const;

    Side side_ = Side::single;
    int lastFocusIndex_ = -1;
};

}  // namespace fl
