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

    // Takes the look of the text and the background from a format. Values in `over` replace those of the
    // format.
    void setVSFormat(const VSCompositeFormat& format, const platform::TextFormat& over = {});
    // The size of the letter in these formats, or a smaller one in which a number fits into this width.
    double sizeFor(const Text& number, double width, const VSCompositeFormat& format,
                   const platform::TextFormat& over) const;
    // Whether the cell is selected or inside a range.
    bool isSelected() const { return selected_; }
    void setSelected(bool selected);
    // Adds a bubble that shows the text above the finger during a press.
    void addBubble();

protected:
    void updateDisplayList(double width, double height) override;
    virtual void paintCell();

    // NaN for no background.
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
