/*
 * Shows a row of small buttons for a list of actions and lets its owner drive them by keys.
 * setActions rebuilds the row in the order of the actions and addTitleButton appends to it, so
 * after setActions an action and its button share one index. A change of buttons passes through
 * buttonsChanged, which guesses a size; measure then sets the real one, and updateDisplayList
 * places the buttons and sends RESIZED. As a fly-out, the buttons are hidden and paint draws a
 * mark in the corner.
 */
#include "fl/gui/ws/MiniToolbar.h"

#include "fl/widget/button/TitleButton.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Component;

namespace {

constexpr std::uint32_t kMarkColour = 0xBBBBDD;
constexpr double kOpacity = 0.8;

// The check runs before the button's own listener, so that what is being typed is taken first, and nothing
// runs while that is wrong.
void guardForm(Component& button)
{
    // The table is looked for at each tap, as the button may not be inside one yet when it is
    // made. Without a FormHolder above it, the tap goes through.
    const auto check = [&button](Event& event) {
        if (auto* table = platform::findAncestor<FormHolder>(&button); table && !table->commitForm())
            event.stopNow();
    };
    button.listen(platform::on::tap, Handler(&button, u"guardForm", check), {.priority = 1});
}

}  // namespace

MiniToolbar::MiniToolbar() : UIComponent2(false, false, true)
{
    setMeasured(0, DEFAULT_HEIGHT);
}

bool MiniToolbar::setActions(const Actions& actions, bool force)
{
    if (!force && looksSame(actions, actions_))
        return false;
    // New actions come at the front, so the index moves on and the focus stays on its button.
    if (focusIndex_ >= 0)
        focusIndex_ += int(actions.size()) - int(actions_.size());
    actions_ = actions;

    removeAllChildren();
    buttons_.clear();
    for (const Ref<AnalyzerAction>& action : actions_) {
        addButton(action->createDefaultComponent());
        if (as<NeedsValidForm>(action))
            guardForm(*buttons_.back());
    }
    buttonsChanged();
    return true;
}

void MiniToolbar::addTitleButton(const Ref<TitleButton>& button)
{
    for (const Ref<Component>& each : buttons_) {
        const auto* other = as<TitleButton>(each);
        if (!other)
            break;
        // Both picture and tip must match: the same icon with another tip is a further button.
        if (other->pictures().icon == button->pictures().icon && other->toolTip() == button->toolTip())
            return;
    }
    addButton(button);
    buttonsChanged();
}

void MiniToolbar::addButton(const Ref<Component>& button)
{
    // The buttons take no focus themselves; focusIndex_ tells which one is marked.
    button->setCanFocus(false);
    button->setVisible(!isFlyOut_);
    if (auto* titled = as<TitleButton>(button)) {
        titled->setTitle({});
        titled->setImageSize(DEFAULT_HEIGHT);
    }
    buttons_.push_back(button);
    addChild(button);
}

// Owners place the toolbar at once, so it guesses its size until the buttons know theirs.
void MiniToolbar::buttonsChanged()
{
    hasNewButtons_ = !buttons_.empty();
    // Each button counts as a square plus its gap, so three give 3 * (17 + 2) = 57 before the
    // right gap.
    setMeasured(double(buttons_.size()) * (DEFAULT_HEIGHT + GAP) + rightGap_, DEFAULT_HEIGHT);
    setActualSize(measuredWidth(), DEFAULT_HEIGHT);
    requestMeasure();
    requestLayout();
}

void MiniToolbar::invisibleButtons(int count)
{
    for (int i = 0; i < std::min(count, int(buttons_.size())); ++i)
        buttons_[i]->setVisible(false);
}

void MiniToolbar::activateAction(int index, Event* event)
{
    // The copy keeps the action alive while it runs, even if it makes the owner set other actions.
    // An index without an action, such as that of an added title button, does nothing.
    if (index >= 0 && index < int(actions_.size()))
        Ref<AnalyzerAction>(actions_[index])->actionPerformed(event);
}

void MiniToolbar::clear()
{
    // Forced, because after clearActions the list is empty already while its buttons are still
    // there; they would otherwise stay.
    setActions({}, true);
}

void MiniToolbar::setFill(double colour)
{
    // NaN stands for no fill and is unequal to itself, so a plain comparison would see a change
    // each time.
    if (platform::sameNumber(fill_, colour))
        return;
    fill_ = colour;
    requestLayout();
}

void MiniToolbar::setRightGap(double gap)
{
    if (rightGap_ == gap)
        return;
    rightGap_ = gap;
    buttonsChanged();
}

void MiniToolbar::setFlyOut(bool is)
{
    isFlyOut_ = is;
    isMouseOver_ = !is;
    // A tap on the mark is for what it stands on.
    setTakesPointer(!is);
    // Unfolding shows all buttons, also those that invisibleButtons had hidden.
    for (const Ref<Component>& button : buttons_)
        button->setVisible(!is);
    requestLayout();
}

// ---- Keys.

void MiniToolbar::processKeyboardEvent(platform::KeyEvent& event)
{
    if (event.code != key::space && event.code != key::enter)
        return navigateToolbar(event);
    event.cancel();
    activateAction(focusIndex_, &event);
}

void MiniToolbar::navigateToolbar(const platform::KeyEvent& event)
{
    const int last = int(actions_.size()) - 1;
    // Without a focus yet, counting starts at the first button, so a first press of the right key
    // goes to index 1.
    int index = std::max(focusIndex_, 0);
    if (event.code == key::left)
        --index;
    else if (event.code == key::right)
        ++index;
    else if (event.code == key::home)
        index = 0;
    else if (event.code == key::end)
        index = last;
    // Not std::clamp, whose bounds must be in order: without actions `last` is -1, and so is the
    // result, which ends the method below. Otherwise the index stops at either end and doesn't
    // wrap.
    focusIndex_ = std::min(std::max(index, 0), last);
    if (focusIndex_ < 0)
        return;
    drawButtonFocus(true);
    const AccessibilityDetails details = getAccessibilityDetails();
    screenRead(details.name, details.description);
}

void MiniToolbar::drawButtonFocus(bool shows)
{
    showsFocus_ = shows;
    const int count = int(buttons_.size());
    // Corrected only when the focus is shown; hiding it takes the mark from the buttons but keeps
    // the index for the next time.
    if (shows && count > 0 && (focusIndex_ < 0 || focusIndex_ >= count))
        focusIndex_ = 0;
    for (int i = 0; i < count; ++i) {
        if (auto* button = as<TitleButton>(buttons_[i]))
            button->setExplicitFocus(shows && i == focusIndex_);
    }
}

MiniToolbar::AccessibilityDetails MiniToolbar::getAccessibilityDetails() const
{
    if (focusIndex_ >= 0 && focusIndex_ < int(actions_.size()) && isAccessibilityEnabled())
        return {actions_[focusIndex_]->getLabel() + u" button. ", u"Press Space to activate"};
    return {u"Navigating Toolbar. ", u"Use arrow keys to navigate"};
}

// ---- Its look.

void MiniToolbar::measure()
{
    double width = rightGap_;
    // Hidden buttons count too, so a folded toolbar keeps room for its row.
    for (const Ref<Component>& button : buttons_)
        width += button->preferredWidth() + GAP;
    setMeasured(width, DEFAULT_HEIGHT);
    setActualSize(width, DEFAULT_HEIGHT);
}

void MiniToolbar::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    double x = 0;
    for (const Ref<Component>& button : buttons_) {
        // Truncated to whole pixels: a button 14 high in a height of 17 sits at 1, not 1.5.
        button->move(x, std::trunc((height - button->height()) / 2));
        x += button->width() + GAP;
    }
    // Marks the focus again, as rebuilt buttons don't have it yet.
    drawButtonFocus(showsFocus_);
    // The flag is cleared before sending, so a listener that causes another layout doesn't get the
    // event again.
    if (std::exchange(hasNewButtons_, false))
        send(RESIZED);
}

void MiniToolbar::paint()
{
    if (surfaceIfAny())
        surface().clear();
    if (buttons_.empty())
        return;
    const double w = width(), h = height();
    if (isFlyOut_) {
        surface().fill(kMarkColour, kOpacity);
        // A triangle in the lower right corner: at 60 by 17 its points are (59, 16), (59, 10) and
        // (53, 16).
        surface().moveTo(w - 1, h - 1);
        surface().lineTo(w - 1, h - FLYOUT);
        surface().lineTo(w - FLYOUT, h - 1);
        surface().endFill();
    } else if (!std::isnan(fill_)) {
        surface().fill(platform::rgb24(fill_), kOpacity);
        surface().rect(0, 1, w, h - 2);
        surface().endFill();
    }
}

}  // namespace fl
