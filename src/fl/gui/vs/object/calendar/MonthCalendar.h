#pragma once

#include "fl/gui/vs/object/calendar/AbstractCalendar.h"

namespace fl {

// Shows the days of a month, in six rows below the names of the weekdays. Either days or whole rows can be
// selected.
class MonthCalendar : public AbstractCalendar
{
    CLASS_NAME(MonthCalendar, AbstractCalendar, "quorvane.fl.gui.vs.object.MonthCalendar")

public:
    static constexpr int CELL_ROW_COUNT = 6;
    static constexpr int CELL_COL_COUNT = 7;

    MonthCalendar();
    // The catalogue keys of its texts.
    static List<Text> ids();

    LayoutCounts getLayoutCounts() const override { return {5, CELL_COL_COUNT, CELL_ROW_COUNT}; }

protected:
    void constructed() override;
    void paintPage() override;
    Cells cellsOf(int number) const override;
    int numberOf(int cell) const override;
    int itemsPathType() const override;
    int monthsPerPage() const override { return 1; }
    Text activationHint() const override;

private:
    bool selectsDays() const { return selection_.unit() == CalendarSelection::Unit::day; }
    bool isSelectable(int cell) const;
    void layOutTopRow(double cellWidth, double cellHeight);
    void tapWeekday(int column, bool ctrl);

    std::vector<Ref<MonthCalendarCell>> weeks_;
};

}  // namespace fl
