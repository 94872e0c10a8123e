/*
 * Declares the calendar page for a year, whose overrides tell AbstractCalendar how the twelve
 * months are arranged, numbered and paged.
 */
#pragma once

#include "fl/gui/vs/object/calendar/AbstractCalendar.h"

namespace fl {

// Shows the months of a year, in three rows of four.
class YearCalendar : public AbstractCalendar
{
    CLASS_NAME(YearCalendar, AbstractCalendar, "quorvane.fl.gui.vs.object.YearCalendar")

public:
    static constexpr double INNER_GAP = 3;
    static constexpr double BORDER_GAP = 6;

    YearCalendar();

    LayoutCounts getLayoutCounts() const override { return {3, 4, 3}; }

protected:
    void constructed() override;
    void paintPage() override;
    // One month fills one cell, and both are counted from 0, so this and numberOf are exact
    // inverses.
    Cells cellsOf(int number) const override { return {number, number}; }
    int numberOf(int cell) const override { return cell; }
    int itemsPathType() const override;
    int monthsPerPage() const override { return 12; }
    Text activationHint() const override { return u"Space to activate"; }

private:
    void layOutTopRow(double titleHeight);
};

}  // namespace fl
