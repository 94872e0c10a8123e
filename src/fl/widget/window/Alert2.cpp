/*
 * Builds a message box from an `AlertMessage`, opens it as a pop-up and hands the answer to a
 * callback. The constructor settles the flags and the close button, `open` adds the pop-up and
 * places it, and `createChildren` fills it with the message, an optional progress bar and the
 * buttons. Button taps, Escape and the close button all end in the virtual `removeAlert`, which
 * turns a name into a code, and `finish` then reports that code and removes the pop-up.
 * `TrapAlert` reuses all this with its own buttons and names. `open` relies on `buttons_` being
 * there once the pop-up has been added, since `fitStage` gives it a layout.
 */
#include "fl/widget/window/Alert2.h"

#include "fl/ContextManager.h"
#include "fl/widget/keys/FocusManager2.h"
#include "fl/widget/window/AlertForm2.h"
#include "fl/widget/window/TitleWindow2.h"
#include "fl/widget/window/WinManager.h"
#include "platform/control/Progress.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"

namespace fl {

using platform::LinearLayout;
using platform::Stage;

namespace {

struct Choice
{
    int flag;
    Text name;
    Text label;  // a key of the catalogue
    Text letter;
};

// In the order in which the buttons stand.
const std::vector<Choice>& choices()
{
    // Allocated once and not destroyed, so that the list can still be read while other statics are
    // torn down.
    static const auto& choices = *new std::vector<Choice>{
        {Answer::OK, u"OK", u"OK", u"O"},
        {Answer::YES, u"YES", u"Yes", u"Y"},
        {Answer::BACKGROUND, u"BACKGROUND", u"Run in Backround", u"B"},
        {Answer::NO, u"NO", u"No", u"N"},
        {Answer::OVERRIDE, u"OVERRIDE", u"Override", u"O"},
        {Answer::REFRESH, u"REFRESH", u"Refresh", u"R"},
        {Answer::CANCEL, u"CANCEL", u"Cancel", u"C"},
    };
    return choices;
}

// Compares with the name and not with the label, which is a catalogue key and may be spelled
// differently: "YES" is found, "Yes" is not.
int answerOf(const Text& name)
{
    const auto found = std::find_if(choices().begin(), choices().end(),
                                    [&](const Choice& choice) { return choice.name == name; });
    return found == choices().end() ? Answer::UNKNOWN : found->flag;
}

// Tells whether the flags ask for a button at all. `NONMODAL` isn't among them, so an alert with
// that flag alone still gets its OK button. A new entry in `choices` belongs here too, or an alert
// with that flag alone gets an extra OK.
constexpr int kButtons = Answer::OK | Answer::YES | Answer::BACKGROUND | Answer::NO | Answer::OVERRIDE |
                         Answer::REFRESH | Answer::CANCEL;

}  // namespace

// The event isn't looked at, so `keyReleased` can call this without one.
void AlertButton::actionPerformed(Event*)
{
    setFocus();
    activate();
}

Ref<Alert2> Alert2::show(const AlertMessage& message, platform::DisplayObject* parent,
                         const Callback<int>& closeHandler)
{
    const Ref<Alert2> alert = make<Alert2>(message);
    alert->open(parent, closeHandler);
    return alert;
}

Alert2::Alert2(const AlertMessage& message) : message_(message)
{
    if (!(message_.flags & kButtons))
        message_.flags |= Answer::OK;
    // The close button is hidden just when there are Yes and No without Cancel, because closing
    // that way answers CANCEL. YES | NO hides it; YES | NO | CANCEL, or OK alone, shows it.
    const int both = Answer::YES | Answer::NO;
    setShowsCloseButton((message_.flags & (both | Answer::CANCEL)) != both);
    setTitle(message_.title);

    const Ref<LinearLayout> column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->gap = styleNumber(u"gap", 0);
    setLayout(column);
    listen(on::close, Handler(this, &Alert2::closePressed));
    listen(on::creationComplete, Handler(this, &Alert2::created));
    listen(on::keyUp, Handler(this, &Alert2::keyReleased));
}

void Alert2::open(platform::DisplayObject* parent, const Callback<int>& closeHandler)
{
    closeHandler_ = closeHandler;
    const bool isModal = !(message_.flags & NONMODAL);
    platform::PopUps::add(this, isModal ? platform::PopUps::Mode::modal : platform::PopUps::Mode::plain);
    // The position that `place` gave last. Both closures share it and outlive this call, hence the
    // shared pointer. The parent is held weakly, as it may be gone by the time the stage is
    // resized.
    const auto placed = std::make_shared<platform::Point>();
    const auto place = [this, placed, over = Weak<platform::DisplayObject>(parent)] {
        fitStage();
        if (!centerOver(*this, over.get()))
            platform::PopUps::center(*this);
        *placed = {std::max(0.0, x()), std::max(0.0, y())};
        // An alert larger than its surroundings would be centred at a negative position, say x =
        // -40. It goes to 0 instead, so that its top left corner stays on the stage, and `placed`
        // holds the corrected values for the later comparison.
        move(placed->x, placed->y);
    };
    place();
    // What it stands above has its new size in the next frame. Where the user has dragged it, it stays.
    const auto resized = [this, placed, place] {
        // The width has to fit the new stage at once, even for an alert that was dragged and keeps
        // its position.
        fitStage();
        if (*placed == platform::Point{x(), y()})
            platform::nextFrame({this, place});
    };
    Stage::current()->listen(on::resize, Handler(this, u"place", resized), {.priority = 1});
}

// Buttons that don't fit beside each other stand below each other, so that each can be reached.
void Alert2::fitStage()
{
    // Lays out at once, since the check below needs the positions that the new layout gives and
    // not those of the last frame.
    const auto arrange = [this](LinearLayout::Direction direction, platform::Align align) {
        const Ref<LinearLayout> line = make<LinearLayout>(direction);
        line->gap = styleNumber(u"buttonGap", 0);
        line->horizontalAlign = align;
        buttons_->setLayout(line);
        platform::validateNow(*this);
    };
    setMaxWidth(Stage::current()->width());
    // The row is tried first each time, so that stacked buttons return to a row when the stage has
    // become wide enough.
    arrange(LinearLayout::Direction::horizontal, platform::Align::end);
    // Compares the right end of the button row with that of the alert. An alert at x = 10 with a
    // width of 300 ends at 310; a row that reaches 340 is stacked.
    if (buttons_->localToStage({buttons_->width(), 0}).x > x() + width())
        arrange(LinearLayout::Direction::vertical, platform::Align::stretch);
}

void Alert2::createChildren()
{
    OwnControl::createChildren();
    const Ref<AlertForm2> form = make<AlertForm2>(message_.text, message_.icon);
    form->setPercentWidth(100);
    // At least as wide as two buttons.
    form->setMinWidth(2 * styleNumber(u"buttonWidth", 0) + styleNumber(u"buttonGap", 0));
    addElement(form);
    if (message_.progress) {
        const Ref<platform::ProgressBar> bar = make<platform::ProgressBar>();
        bar->setPercentWidth(100);
        addElement(bar);
    }
    // The container has to exist before `addButtons`, because `createButton` puts its buttons
    // there.
    buttons_ = make<platform::Container>();
    buttons_->setPercentWidth(100);
    addElement(buttons_);
    addButtons();
    // No button was marked as default, as with YES | NO while `defaultButton` is still OK. The
    // first in the row takes its place, here Yes.
    if (!defaultButton_ && buttons_->elementCount() > 0)
        defaultButton_ = dynamic_cast<AlertButton*>(buttons_->elementAt(0));
    if (defaultButton_)
        defaultButton_->setStyleName(u"primary");
}

// Runs from `createChildren` and not from the constructor, so that the override in `TrapAlert` is
// reached and finds `undoable_` set. The order comes from `choices`, whatever the flags are.
void Alert2::addButtons()
{
    for (const Choice& choice : choices()) {
        if (message_.flags & choice.flag)
            createButton(ContextManager::getString(choice.label), choice.name, choice.letter,
                         choice.flag == message_.defaultButton);
    }
}

void Alert2::createButton(const Text& label, const Text& name, const Text& letter, bool isDefault)
{
    const Ref<AlertButton> button = make<AlertButton>();
    button->setName(name);
    button->setLabel(label);
    button->setMnemonic(letter);
    button->setMinWidth(styleNumber(u"buttonWidth"));
    // Goes through the virtual `removeAlert`, so that a derived alert can give its own names a
    // meaning. The name is captured by value because the handler runs long after this call.
    button->listen(on::tap, Handler(this, Name(u"close " + name), [this, name] { removeAlert(name); }));
    if (isDefault)
        defaultButton_ = button;
    // From here on the container keeps the button alive; `defaultButton_` is a weak reference.
    buttons_->addElement(button);
}

Ref<platform::FocusManager> Alert2::makeFocusManager()
{
    return make<FocusManager2>(*this);
}

void Alert2::created()
{
    if (defaultButton_)
        defaultButton_->setFocus();
}

// Stops the event when it has acted on it, so that the same key press doesn't reach further
// listeners. Enter is left alone when there is no default button.
void Alert2::keyReleased(platform::KeyEvent& event)
{
    if (event.code == key::escape) {
        event.stopNow();
        escaped();
    } else if (event.code == key::enter && defaultButton_) {
        event.stopNow();
        defaultButton_->actionPerformed();
    }
}

// Picks the mildest answer on offer, in the order Cancel, No, Background. YES | NO gives NO; an
// alert with OK alone gives CANCEL, although it has no such button.
void Alert2::escaped()
{
    for (const auto& [flag, name] : {std::pair(Answer::CANCEL, u"CANCEL"), std::pair(Answer::NO, u"NO"),
                                     std::pair(Answer::BACKGROUND, u"BACKGROUND")}) {
        if (message_.flags & flag)
            return removeAlert(Text(QStringView(name)));
    }
    removeAlert(u"CANCEL");
}

void Alert2::closePressed()
{
    removeAlert(u"CANCEL");
}

void Alert2::removeAlert(const Text& name)
{
    finish(answerOf(name));
}

void Alert2::finish(int answer)
{
    // A second attempt to close, such as a tap after a key, ends here.
    if (!platform::PopUps::isOpen(*this))
        return;
    setVisible(false);
    // The handler is taken out before it is called. The alert still counts as open while it runs,
    // so a handler that closes the alert again would otherwise be called a second time.
    const Callback<int> handler = std::exchange(closeHandler_, {});
    handler(answer);
    WinManager::removePopUp(*this);
}

// ---- Traps.

Ref<TrapAlert> TrapAlert::show(const Callback<int>& closeHandler, bool undoable, const Text& detail)
{
    const Ref<TrapAlert> alert = make<TrapAlert>(undoable, detail);
    alert->open(nullptr, closeHandler);
    return alert;
}

List<Text> TrapAlert::getIDs()
{
    return listOf<Text>({u"designer.binding.trapFound", u"designer.binding.continueTrap", u"Trap",
                         u"Keep and Continue", u"Undo", u"Help", u"Yes", u"No"});
}

namespace {

// A free function, since its result is needed for the base class, before any member of `TrapAlert`
// exists. The detail is added just to the question that can't be undone. The flags keep their
// default, which the overridden `addButtons` doesn't read.
AlertMessage trapMessage(bool undoable, const Text& detail)
{
    Text text = ContextManager::getString(undoable ? Text(u"designer.binding.trapFound")
                                                   : Text(u"designer.binding.continueTrap"));
    if (!undoable && detail)
        text = text + u"\n" + detail;
    return {.text = text,
            .title = ContextManager::getString(u"Trap"),
            .icon = platform::StyleSheet::declared(u"*", u"errorIcon")};
}

}  // namespace

TrapAlert::TrapAlert(bool undoable, const Text& detail)
    : Alert2(trapMessage(undoable, detail)), undoable_(undoable)
{
    // The base class has shown the close button, as the flags are OK alone. It would answer
    // CANCEL, which neither set of buttons offers.
    setShowsCloseButton(false);
}

// The names are what `removeAlert` gets: "undo" and "keep" are translated there, "YES" and "NO" by
// the base class. The default is the button that is marked `true`, not the first.
void TrapAlert::addButtons()
{
    const auto label = [](const Text& key) { return ContextManager::getString(key); };
    if (undoable_) {
        createButton(label(u"Undo"), u"undo", u"U");
        createButton(label(u"Keep and Continue"), u"keep", u"K", true);
    } else {
        createButton(label(u"Yes"), u"YES", u"Y");
        createButton(label(u"No"), u"NO", u"N", true);
    }
}

// "help" isn't an answer: it does nothing, and the alert stays open.
void TrapAlert::removeAlert(const Text& name)
{
    if (name == u"undo")
        finish(Answer::UNDO);
    else if (name == u"keep")
        finish(Answer::KEEP_AND_CONTINUE);
    else if (name != u"help")
        Alert2::removeAlert(name);
}

}  // namespace fl
