/*
 * Lets the user pick borders from a small drop-down pane and shows the result as an icon. The pane
 * only reports which picture was released; the control closes it, merges that choice with the
 * borders it already has, and then tells its own listeners. Borders travel as a double, so that
 * NaN can stand beside the bits of the four sides. The merged value is written back to the pane,
 * and the icon is worked out anew at each layout.
 */
#include "fl/gui/designer/format/BorderSelection.h"

#include "fl/ContextManager.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/control/Icon.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kMargin = 7;
constexpr double kCell = 20;
// A cell and a gap of 3. Three columns fill the pane exactly: 7 + 2 * 23 + 20 + 7 = 80, which is
// kPaneSize.
constexpr double kStep = 23;
constexpr double kPaneSize = 80;

struct Choice
{
    double value;
    Text icon;
    Text tip;
};

// The order is the layout: three to a row, with the wide default alone in the third. Moving an
// entry moves its button.
const Choice kChoices[] = {
    {BorderSelection::ALL, u"borderAllIcon", u"All Border"},
    {BorderSelection::TOP, u"borderTopIcon", u"Top Border"},
    {BorderSelection::BOTTOM, u"borderBottomIcon", u"Bottom Border"},
    {0, u"borderNoneIcon", u"No Border"},
    {BorderSelection::LEFT, u"borderLeftIcon", u"Left Border"},
    {BorderSelection::RIGHT, u"borderRightIcon", u"Right Border"},
    {kNaN, u"defaultIcon", u"Default"},
};

// A choice, shown as a picture that is highlighted under the pointer.
class BorderImage : public UIComponent2
{
    CLASS_NAME(BorderImage, UIComponent2, "quorvane.fl.gui.vs.action.BorderImage")
public:
    explicit BorderImage(const Value& icon = {}) : icon_(make<platform::Icon>(icon))
    {
        icon_->setStyleName(u"borderChoice");
        addChild(icon_);
        // The icon must not take the pointer from the component, whose own enter and leave events
        // drive the highlight.
        setChildrenTakePointer(false);
        listen(on::enter, Handler(this, u"enter", [this] { setOver(true); }));
        listen(on::leave, Handler(this, u"leave", [this] { setOver(false); }));
        // The pane can close while the pointer is still over a choice. Without this, the highlight
        // could still be there at the next opening.
        listen(on::removedFromStage, Handler(this, u"leave", [this] { setOver(false); }));
    }

protected:
    void updateDisplayList(double width, double height) override
    {
        UIComponent2::updateDisplayList(width, height);
        const platform::Size size = icon_->preferredSize();
        icon_->setActualSize(size.width, size.height);
        icon_->move(std::trunc((width - size.width) / 2), 0);

        if (isOver_) {
            surface().fill(platform::rgb24(styleNumber(u"overBG")));
            surface().roundRect(0, 0, width, height, 6, 6);
            surface().endFill();
        }
    }

private:
    void setOver(bool isOver)
    {
        isOver_ = isOver;
        requestLayout();
    }

    const Ref<platform::Icon> icon_;
    bool isOver_ = false;
};

// The borders after a choice. A single side is added or removed; other choices replace everything.
double combined(double border, double choice)
{
    if (std::isnan(choice) || choice == 0 || choice == BorderSelection::ALL)
        return choice;

    // XOR flips the one side: with top and bottom (5), choosing bottom (4) gives 1, and choosing
    // left (2) gives 7.
    return platform::toInt32(border) ^ int(choice);
}

}  // namespace

List<Text> BorderPane::getIDs() const
{
    // These are the tips of kChoices, written out again, so a new choice has to be added here too.
    return listOf<Text>({u"No Border", u"All Border", u"Default", u"Top Border", u"Left Border",
                         u"Bottom Border", u"Right Border"});
}

void BorderPane::createChildren()
{
    Group2::createChildren();
    setExplicitSize(kPaneSize, kPaneSize);
    setCanFocus(true);

    for (int i = 0; const Choice& choice : kChoices) {
        const bool isWide = std::isnan(choice.value);
        const auto button =
            make<BorderImage>(platform::StyleSheet::declared(u"BorderSelection", Name(choice.icon)));
        button->setName(choice.tip);
        button->setToolTip(ContextManager::getString(choice.tip));
        button->setExplicitSize(isWide ? 70 : kCell, kCell);
        // Index 4, the left border, is in column 1 of row 1 and so lands at 30, 30.
        button->move(isWide ? 5 : kMargin + kStep * (i % 3), kMargin + kStep * (i / 3));
        button->listen(on::release, Handler(this, u"choose", [this, value = choice.value](Event& event) {
                           event.stop();
                           // Stored before the event goes out, because BorderSelection::chosen()
                           // reads it from the pane. It is sent even for the same choice twice,
                           // which is how a side gets switched off again.
                           border_ = value;
                           send(on::change);
                       }));
        addElement(button);
        ++i;
    }
}

void BorderPane::updateDisplayList(double width, double height)
{
    Group2::updateDisplayList(width, height);
    surface().clear();
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"borderColor")), .snapped = true});
    surface().fill(platform::rgb24(styleNumber(u"backgroundColor")));
    surface().rect(0, 0, width - 1, height - 1);
    surface().endFill();
    // A line at x = 28, in the gap between the first column and the second, down the two upper
    // rows.
    surface().moveTo(kMargin + kCell + 1, kMargin);
    surface().lineTo(kMargin + kCell + 1, kMargin + kStep + kCell);
}

BorderSelection::BorderSelection()
    : DropDownControl(platform::key::enter),
      borderPane_(make<BorderPane>()),
      status_(make<platform::Icon>()),
      arrow_(make<platform::Icon>())
{
    borderPane_->listen(on::change, Handler(this, &BorderSelection::chosen));
}

void BorderSelection::setBorder(double border)
{
    // NaN is unequal to itself, so a plain == would take the default for a change every time.
    if (platform::sameNumber(border_, border))
        return;

    border_ = border;
    borderPane_->setBorder(border);
    requestLayout();
}

void BorderSelection::setFocusIndex(double index)
{
    DropDownControl::setFocusIndex(index);
    // One further than the control, so that the pane follows it in the tab order.
    borderPane_->setFocusIndex(index + 1);
}

void BorderSelection::chosen()
{
    close();
    // Merges with the old border_, which setBorder() then replaces in both objects. Listeners are
    // told last and so read the new value.
    setBorder(combined(border_, borderPane_->border()));
    send(on::change);
}

Name BorderSelection::statusIcon() const
{
    if (!isEnabled() || std::isnan(border_))
        return u"borderDefaultIcon";

    // For bottom and right (12), 12 & -12 is 4, the bottom icon. ALL is tested first, as its
    // lowest bit would show the top icon. Zero stays 0 and finds the entry for no border; a value
    // without an entry, such as 16, falls back to the default icon.
    const int sides = platform::toInt32(border_);
    // With several borders, the icon is that of the lowest bit.
    const int shown = sides == ALL ? ALL : sides & -sides;
    const Choice* choice = std::ranges::find(kChoices, shown, &Choice::value);
    return choice == std::end(kChoices) ? Name(u"borderDefaultIcon") : Name(choice->icon);
}

void BorderSelection::createChildren()
{
    DropDownControl::createChildren();
    arrow_->setStyleName(u"smallDropDownMark");
    arrow_->setSource(style(u"downIcon"));
    addChild(status_);
    addChild(arrow_);
}

void BorderSelection::updateDisplayList(double width, double height)
{
    DropDownControl::updateDisplayList(width, height);
    const platform::Size arrow = arrow_->preferredSize();
    // Chosen here and not in setBorder(), since it also depends on whether the control is enabled.
    status_->setSource(style(statusIcon()));
    status_->setActualSize(kHeight, kHeight);
    status_->setOpacity(isEnabled() ? 1 : 0.5);
    arrow_->setActualSize(arrow.width, arrow.height);
    arrow_->move(width - arrow.width + 1, std::trunc((height - arrow.height) / 2));
    arrow_->setOpacity(isEnabled() ? 1 : 0.5);
}

}  // namespace fl
