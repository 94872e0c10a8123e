/*
 * Keeps a long row of tabs usable by giving buttons only to a stretch of the labels and showing a
 * window within that stretch. `selected_`, `made_` and `window_` count among all labels, whereas
 * the inner bar and the measured widths count from `made_.first`, so that offset is added or
 * subtracted between them. Layout drives the rest: showWindow() makes the buttons, measures them,
 * picks the window and places the arrows, in this order. Arrows and page keys only shift
 * `window_.first` and run the same steps again.
 */
#include "fl/gui/vs/object/container/VSTabBar.h"

#include "fl/ContextManager.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/tab/TabBar2.h"
#include "platform/display/Frames.h"
#include "platform/display/Surface.h"

#include <numeric>

namespace fl {

namespace {

// The gap between the arrows.
constexpr double GAP = 3;
constexpr double kPadding = 10;
// How many tabs are created on each side of the first visible one, at least and at most.
constexpr int kFewTabs = 50;
constexpr int kMostTabs = 500;

}  // namespace

// With four tabs of 40, a room of 100, a reserve of 20 and `first` 3, 80 remain. Tab 3 and then
// tab 2 use them up, which gives {2, 4}. If `moved` is set, no earlier tab is added and the result
// is {3, 4}.
TabWindow tabWindow(const std::vector<double>& widths, double room, double reserve, int first, bool moved)
{
    const int count = int(widths.size());
    if (moved || std::accumulate(widths.begin(), widths.end(), 0.0) > room)
        room -= reserve;
    // A failed try uses up the room as well. So once a tab at the end didn't fit, the loop for
    // earlier tabs stops at once, even if a narrower tab would still have fitted.
    const auto takes = [&](int tab) { return (room -= widths[std::size_t(tab)]) >= 0; };

    TabWindow window;
    // Without tabs, the inner max() keeps the upper bound at 0, since std::clamp needs bounds in
    // order.
    window.first = window.last = std::clamp(first, 0, std::max(0, count - 1));
    while (window.last < count && takes(window.last))
        ++window.last;
    while (!moved && window.first > 0 && takes(window.first - 1))
        --window.first;
    // A tab wider than the whole room is still shown, while an empty list stays at {0, 0}.
    window.last = std::min(count, std::max(window.last, window.first + 1));
    return window;
}

VSTabBar::VSTabBar() : UIComponent2(false, false, true), bar_(make<TabBar2>())
{
    bar_->setStyle(u"tabStyleName", u"topTab");
    bar_->listen(on::change, Handler(this, u"picked", [this](Event& event) {
                     event.stop();
                     // The inner index counts from the first button, so it is converted before
                     // listeners hear of the change and ask for selectedIndex().
                     selected_ = made_.first + bar_->selectedIndex();
                     send(on::change);
                 }));
    addChild(bar_);
}

void VSTabBar::setLabels(const std::vector<Text>& labels)
{
    wasMoved_ = false;
    requestLayout();
    if (labels_ == labels)
        return;
    labels_ = labels;
    selected_ = std::min(selected_, int(labels.size()) - 1);
    // An empty `made_` forces makeTabs() to build buttons. With the old range it could return
    // early and keep the old labels.
    window_ = made_ = {};
    makeTabs(0);
}

void VSTabBar::setSelectedIndex(int index)
{
    if (index < 0 || index >= std::ssize(labels_))
        return;
    selected_ = index;
    // With buttons for {100, 300}, index 150 becomes 50, while 20 and 400 become -1 because they
    // have no button. `selected_` keeps the real index, and makeTabs() applies it again when the
    // range changes.
    bar_->setSelectedIndex(index < made_.last ? std::max(index - made_.first, -1) : -1);
}

TabButton* VSTabBar::selectedTab() const
{
    return bar_->getElementAt(selected_ - made_.first);
}

void VSTabBar::setForeground(double colour)
{
    foreground_ = colour;
    requestLayout();
}

void VSTabBar::setMarkScale(double scale)
{
    markScale_ = scale;
    requestLayout();
}

void VSTabBar::setEnabled(bool enabled)
{
    UIComponent2::setEnabled(enabled);
    bar_->setEnabled(enabled);
}

// ---- Which tabs show.

// Creates all tabs that could come into sight if `first`, or one close to it, were the first visible tab.
void VSTabBar::makeTabs(int first)
{
    const int count = int(labels_.size());
    // A tab takes at least its two paddings, so this estimates how many could fit: a width of 2000
    // at scale 1 gives 100. A bar without a width yet gets the lower limit.
    const int most =
        std::clamp(platform::toInt32(width() / (2 * kPadding * markScale_)), kFewTabs, kMostTabs);
    // Twice as many tabs are made as are required here, so that scrolling seldom builds new ones.
    // With `most` 50 and `first` 200, the range {100, 300} serves every start from 150 to 250.
    if (made_.last > 0 && made_.first <= std::max(0, first - most) &&
        made_.last >= std::min(count, first + most))
        return;
    made_ = {std::max(0, first - 2 * most), std::min(count, first + 2 * most)};
    bar_->setItems(make<ListObject<Text>>(
        std::vector<Text>(labels_.begin() + made_.first, labels_.begin() + made_.last)));
    setSelectedIndex(selected_);
}

double VSTabBar::arrowRoom() const
{
    return (styleNumber(u"tabBarArrowWidth", 12) + 6) * markScale_;
}

// The end of the bar that arrows cover when not all tabs show.
double VSTabBar::coveredEnd() const
{
    // showWindow() asks for this before it stores the new window, so the start that was requested
    // decides whether the left arrow counts. With an arrow room of 18, the result is 21 or 39.
    return (window_.first > 0 ? 2 : 1) * arrowRoom() + GAP;
}

// Measures the tabs in the font of the bar, whatever their own style says.
std::vector<double> VSTabBar::tabWidths()
{
    platform::validateNow(*bar_);
    // Even the longest label must leave the arrows free, except when it is the only one and no
    // arrow is needed.
    const double widest = width() - (labels_.size() > 1 ? coveredEnd() : 0);
    for (TabButton* tab : bar_->getElements()) {
        own::dressPart(*tab, *this);
        tab->setMaxWidth(std::max(widest, 0.0));
        for (const Name& side : {Name(u"paddingLeft"), Name(u"paddingRight")})
            tab->setStyle(side, kPadding * markScale_);
        if (!std::isnan(foreground_))
            tab->setForeground(foreground_);
    }
    // The second validation lets the widths below reflect the styles that were just set.
    platform::validateNow(*bar_);
    std::vector<double> widths;
    for (const TabButton* tab : bar_->getElements())
        widths.push_back(tab->preferredWidth());
    return widths;
}

void VSTabBar::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    bar_->setExplicitSize(width, height);
    showWindow(wasMoved_);
}

void VSTabBar::showWindow(bool moved)
{
    makeTabs(window_.first);
    const std::vector<double> widths = tabWidths();
    const int count = int(labels_.size());
    const bool allFit = std::accumulate(widths.begin(), widths.end(), 0.0) <= width();
    // Once everything fits, a scrolled window is given up and earlier tabs may return.
    wasMoved_ = moved && !allFit;
    // This needs the `made_` that makeTabs() has just settled. With buttons from 100 on, a result
    // of {50, 58} becomes the window {150, 158}.
    const TabWindow made = tabWindow(widths, width(), coveredEnd(), window_.first - made_.first, wasMoved_);
    for (int i = 0; i < std::ssize(widths); ++i)
        bar_->getElementAt(i)->setVisible(i >= made.first && i < made.last);
    window_ = {made_.first + made.first, made_.first + made.last};

    // Arrows are made when first needed. From then on they stay and are only hidden.
    if (!leftArrow_ && window_ == TabWindow{0, count})
        return;
    if (!leftArrow_) {
        leftArrow_ = makeArrow(-1);
        rightArrow_ = makeArrow(1);
    }
    leftArrow_->setVisible(window_.first > 0);
    rightArrow_->setVisible(window_.last < count);
    // For a width of 300 and an arrow room of 18, the arrows start at 261 and 282, so together
    // they take up the 39 of coveredEnd().
    leftArrow_->move(width() - 2 * arrowRoom() - GAP, 0);
    rightArrow_->move(width() - arrowRoom(), 0);
    for (const Ref<Button2>& arrow : {leftArrow_, rightArrow_}) {
        arrow->setStyle(u"iconSize", styleNumber(u"tabBarArrowWidth", 12) * markScale_);
        // One pixel is left for the line that paint() draws along the bottom.
        arrow->setExplicitSize(arrowRoom(), std::max(0.0, height() - 1));
    }
}

Ref<Button2> VSTabBar::makeArrow(int direction)
{
    const auto arrow = make<IconButton>();
    arrow->setStyleName(direction < 0 ? Name(u"tabsBack") : Name(u"tabsForward"));
    arrow->setCanFocus(false);
    arrow->listen(on::press, Handler(this, u"arrow", [this, direction](Event& event) {
                      event.stop();
                      moveWindow(direction);
                  }));
    addChild(arrow);
    return arrow;
}

void VSTabBar::moveWindow(int tabs)
{
    // An arrow may step one beyond either end, since tabWindow() clamps the start.
    window_.first += tabs;
    showWindow(true);
}

void VSTabBar::paint()
{
    platform::Surface& line = surface();
    line.clear();
    line.fill(platform::rgb24(styleNumber(u"tabBarBottomColor")), 0.9);
    line.rect(0, height() - 1, width(), 1);
    line.endFill();
}

// ---- Keys.

void VSTabBar::keyDownHandler0(const platform::KeyEvent& event)
{
    if (!isEnabled() || (event.code != key::pageUp && event.code != key::pageDown))
        return;
    const int index = selectedIndex() + (event.code == key::pageUp ? -1 : 1);
    if (index < 0 || index >= std::ssize(labels_))
        return;
    setSelectedIndex(index);
    if (index < window_.first)
        moveWindow(index - window_.first);
    // The window jumps most of the way, and then moves tab by tab.
    if (window_.last + kFewTabs < index)
        moveWindow(index - kFewTabs - window_.first);
    // Every step measures the tabs again, hence the jump before. The second condition ends the
    // loop at the latest when the chosen tab is the first one in the window.
    while (index >= window_.last && window_.first < index)
        moveWindow(1);
    send(on::change);
}

EntryReading VSTabBar::getAccessibilityProperties() const
{
    const TabButton* tab = selectedTab();
    const Text name = tab && tab->label() ? tab->label() + u" " + ContextManager::getString(u"Selected")
                                          : ContextManager::getString(u"Tab bar");
    return {.name = name + u". ",
            .description = ContextManager::getString(u"viewer.viewsheet.acc.tabPgUpPgDown")};
}

}  // namespace fl
