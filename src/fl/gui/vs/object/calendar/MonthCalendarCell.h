#pragma once

#include "fl/widget/text/UITextField2.h"

namespace fl {

class VSCompositeFormat;

// A day, the name of a weekday, or the heading of a calendar.
class MonthCalendarCell : public UITextField2
{
    CLASS_NAME(MonthCalendarCell, UITextField2, "quorvane.fl.gui.vs.object.MonthCalendarCell")

public:
    MonthCalendarCell();

    // Takes the looks of text and background from a format, but for what `over` says.
    void setVSFormat(const VSCompositeFormat& format, const platform::TextFormat& over = {});
    // Whether it is selected, or lies within a range.
    bool isSelected() const { return selected_; }
    void setSelected(bool selected);
    // A press then shows the text in a bubble above the finger.
    void addBubble();

protected:
    void updateDisplayList(double width, double height) override;
    virtual void paintCell();

    // NaN for none.
    double background_ = kNaN;
    double backgroundAlpha_ = 1;

private:
    bool selected_ = false;
};

// A month of a year calendar: a frame with its number.
class MonthTile : public MonthCalendarCell
{
    CLASS_NAME(MonthTile, MonthCalendarCell, "quorvane.fl.gui.vs.object.MonthTile")

protected:
    void paintCell() override;
};

}  // namespace fl
