#pragma once

#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"

namespace fl {

// Selects dates of one column, in one calendar or in two side by side. A calendar shows the days of a month
// or the months of a year.
class CalendarVSAssemblyInfo : public SelectionVSAssemblyInfo, public TitleHolder
{
    CLASS_NAME(CalendarVSAssemblyInfo, SelectionVSAssemblyInfo, "quorvane.fl.data.vs.CalendarVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.CalendarVSAssemblyInfo")
public:
    static constexpr int SINGLE_CALENDAR_MODE = 1;
    static constexpr int DOUBLE_CALENDAR_MODE = 2;

    // How the calendar shows: in place, or under a title that opens it.
    static constexpr int CALENDAR_SHOW_TYPE = 1;
    static constexpr int DROPDOWN_SHOW_TYPE = 2;

    // The first and the last date of the data: "2024-0-31", where January is 0.
    struct Range
    {
        Text min;
        Text max;
    };

    const Ref<DataRef>& getDataRef() const { return column_; }
    void setDataRef(const Ref<DataRef>& column) { column_ = column; }
    List<Ref<DataRef>> getDataRefs() const override;

    // What is selected: years "y2024", months "m2024-2", weeks "w2024-2-1" (rows of the month, from 1 on) and
    // days "d2024-2-5". The first of two calendars has the first half of them, and the middle one. None
    // before anything was selected.
    const List<Text>& getDates() const { return dates_; }
    void setDates(const List<Text>& dates) { dates_ = dates; }
    const std::optional<Range>& getRange() const { return range_; }
    void setRange(const std::optional<Range>& range) { range_ = range; }
    // What each calendar shows: "2024" or "2024-2".
    const Text& getCurrentDate1() const { return currentDate1_; }
    void setCurrentDate1(const Text& date) { currentDate1_ = date; }
    const Text& getCurrentDate2() const { return currentDate2_; }
    void setCurrentDate2(const Text& date) { currentDate2_ = date; }

    double getShowType() const { return showType_.runtime; }
    double getShowTypeValue() const { return showType_.design; }
    void setShowTypeValue(double type) { showType_.design = type; }
    double getViewMode() const { return viewMode_.runtime; }
    double getViewModeValue() const { return viewMode_.design; }
    void setViewModeValue(double mode) { viewMode_.design = mode; }
    // Whether the viewer can't change the mode.
    bool isModeSValid() const { return isModeFixed_; }
    bool isYearView() const { return isYearView_.runtime; }
    bool isYearViewValue() const { return isYearView_.design; }
    void setYearViewValue(bool flag) { isYearView_.design = flag; }
    // Whether the days of a month are selected, and not its weeks.
    bool isDaySelection() const { return selectsDays_.runtime; }
    bool isDaySelectionValue() const { return selectsDays_.design; }
    void setDaySelectionValue(bool flag) { selectsDays_.design = flag; }
    // Whether two calendars compare two periods, instead of selecting from the one date to the other.
    bool isPeriod() const { return isPeriod_; }
    void setPeriod(bool flag) { isPeriod_ = flag; }
    // Whether a change of a single calendar applies at once.
    bool isSubmitOnChange() const { return submits_.runtime; }
    bool isSubmitOnChangeValue() const { return submits_.design; }
    void setSubmitOnChangeValue(bool flag) { submits_.design = flag; }

    // The size that the server gave it at runtime wins over the author's, which then stays as it is.
    std::optional<Dimension> getPixelSize() const override;
    void setPixelSize(const std::optional<Dimension>& size) override;

    Text getViewName() const override { return u"VSCalendar"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<DataRef> column_;
    List<Text> dates_;
    std::optional<Range> range_;
    Text currentDate1_;
    Text currentDate2_;
    Designed<double> showType_{kNaN, CALENDAR_SHOW_TYPE};
    Designed<double> viewMode_{kNaN, SINGLE_CALENDAR_MODE};
    bool isModeFixed_ = false;
    Designed<bool> isYearView_;
    Designed<bool> selectsDays_;
    bool isPeriod_ = false;
    Designed<bool> submits_;
    std::optional<Dimension> runtimeSize_;
};

}  // namespace fl
