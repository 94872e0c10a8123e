#pragma once

#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/date/DateNames.h"

namespace fl {

class Button2;
class TabBar2;
class TabButton;

// The tabs that show, from the first up to the one behind the last.
struct TabWindow
{
    int first = 0;
    int last = 0;

    friend bool operator==(const TabWindow&, const TabWindow&) = default;
};

// As many tabs from `first` on as fit, and at least one. Where not all fit, `reserve` is kept for an arrow.
// Unless an arrow `moved` it there, earlier tabs come in as far as there is room behind the last one.
TabWindow tabWindow(const std::vector<double>& widths, double room, double reserve, int first, bool moved);

// A strip of tabs. Two arrows bring those into sight that don't fit, one at a time. `change` tells that the
// user has picked one. There may be thousands: only those around the ones in sight have buttons.
class VSTabBar : public UIComponent2
{
    CLASS_NAME(VSTabBar, UIComponent2, "quorvane.fl.gui.vs.object.VSTabBar")
public:
    VSTabBar();

    // Other labels than before bring the first tab into sight; the same ones, as many earlier tabs as fit.
    void setLabels(const std::vector<Text>& labels);
    int selectedIndex() const { return selected_; }
    void setSelectedIndex(int index);
    void setForeground(double colour);
    // Paddings and arrows grow with the fonts of a sheet.
    void setMarkScale(double scale);
    void setEnabled(bool enabled) override;

    // Page Up and Page Down pick the next tab, and keep it in sight.
    void keyDownHandler0(const platform::KeyEvent& event);
    EntryReading getAccessibilityProperties() const;

protected:
    void updateDisplayList(double width, double height) override;
    void paint() override;

private:
    TabButton* selectedTab() const;
    void makeTabs(int first);
    double arrowRoom() const;
    std::vector<double> tabWidths();
    void showWindow(bool moved);
    void moveWindow(int tabs);
    Ref<Button2> makeArrow(int direction);

    Ref<TabBar2> bar_;
    Ref<Button2> leftArrow_;
    Ref<Button2> rightArrow_;
    std::vector<Text> labels_;
    int selected_ = 0;
    // The tabs that have buttons.
    TabWindow made_;
    TabWindow window_;
    // Until the labels are set again, the window stays where an arrow put it.
    bool wasMoved_ = false;
    double foreground_ = kNaN;
    double markScale_ = 1;
};

}  // namespace fl
