#pragma once

#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/date/DateNames.h"

namespace fl {

class Button2;
class TabBar2;
class TabButton;

// The visible tabs, from the first one to the one behind the last.
struct TabWindow
{
    int first = 0;
    int last = 0;

    friend bool operator==(const TabWindow&, const TabWindow&) = default;
};

// Finds out which tabs fit, beginning with `first`. There is always at least one. If not all tabs fit,
// `reserve` is kept free for an arrow. If there is room behind the last tab, earlier tabs are added, unless
// an arrow has `moved` the window here.
TabWindow tabWindow(const std::vector<double>& widths, double room, double reserve, int first, bool moved);

// A bar with tabs. When not all of them fit, two arrows scroll through them one by one. It sends `change`
// when the user chooses a tab. There may be thousands of tabs, but only those near the visible ones have
// buttons.
class VSTabBar : public UIComponent2
{
    CLASS_NAME(VSTabBar, UIComponent2, "quorvane.fl.gui.vs.object.VSTabBar")
public:
    VSTabBar();

    // New labels scroll to the first tab. With the same labels, only as many earlier tabs are shown as fit.
    void setLabels(const std::vector<Text>& labels);
    int selectedIndex() const { return selected_; }
    void setSelectedIndex(int index);
    void setForeground(double colour);
    // The scale of margins and arrows, which follows the fonts of the sheet.
    void setMarkScale(double scale);
    void setEnabled(bool enabled) override;

    // Page Up and Page Down choose a neighbouring tab and scroll to it.
    void keyDownHandler0(const platform::KeyEvent& event);
    EntryReading getAccessibilityProperties() const;

protected:
    void updateDisplayList(double width, double height) override;
    void paint() override;

private:
    TabButton* selectedTab() const;
    void makeTabs(int first);
    double arrowRoom() const;
    double coveredEnd() const;
    std::vector<double> tabWidths();
    void showWindow(bool moved);
    void moveWindow(int tabs);
    Ref<Button2> makeArrow(int direction);

    Ref<TabBar2> bar_;
    Ref<Button2> leftArrow_;
    Ref<Button2> rightArrow_;
    std::vector<Text> labels_;
    int selected_ = 0;
    // The tabs that have a button.
    TabWindow made_;
    TabWindow window_;
    // Whether an arrow has moved the window. It then stays there until the labels are set again.
    bool wasMoved_ = false;
    double foreground_ = kNaN;
    double markScale_ = 1;
};

}  // namespace fl
