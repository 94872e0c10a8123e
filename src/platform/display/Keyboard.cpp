#include "platform/display/Keyboard.h"

#include "platform/display/FocusManager.h"
#include "platform/display/MenuKey.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

#include <map>
#include <utility>

#include <QGuiApplication>
#include <QInputMethod>
#include <QKeyEvent>

namespace platform {

namespace {

bool softKeyboardShown = false;

struct KeyCode
{
    int qt;
    int code;
};

constexpr KeyCode kNamedKeys[] = {
    {Qt::Key_Backspace, key::backspace}, {Qt::Key_Tab, key::tab},           {Qt::Key_Backtab, key::tab},
    {Qt::Key_Return, key::enter},        {Qt::Key_Enter, key::enter},       {Qt::Key_Shift, key::shift},
    {Qt::Key_Control, key::ctrl},        {Qt::Key_Alt, key::alt},           {Qt::Key_Escape, key::escape},
    {Qt::Key_PageUp, key::pageUp},       {Qt::Key_PageDown, key::pageDown}, {Qt::Key_End, key::end},
    {Qt::Key_Home, key::home},           {Qt::Key_Left, key::left},         {Qt::Key_Up, key::up},
    {Qt::Key_Right, key::right},         {Qt::Key_Down, key::down},         {Qt::Key_Insert, key::insert},
    {Qt::Key_Delete, key::del},          {Qt::Key_Menu, key::menu},
};

// The characters of each key, without and with Shift, for the codes from 48, 186 and 219 on.
constexpr std::u16string_view kDigits = u"0)1!2@3#4$5%6^7&8*9(";
constexpr std::u16string_view kPunctuation = u";:=+,<-_.>/?`~";
constexpr std::u16string_view kBrackets = u"[{\\|]}'\"";

int keyCode(int qtKey)
{
    for (const KeyCode& named : kNamedKeys) {
        if (named.qt == qtKey)
            return named.code;
    }
    if (qtKey >= Qt::Key_F1 && qtKey <= Qt::Key_F12)
        return key::f1 + qtKey - Qt::Key_F1;
    if (qtKey == Qt::Key_Space || (qtKey >= Qt::Key_A && qtKey <= Qt::Key_Z))
        return qtKey;
    const std::pair<std::u16string_view, int> rows[] = {{kDigits, 48}, {kPunctuation, 186}, {kBrackets, 219}};
    for (const auto& [row, first] : rows) {
        const auto place = qtKey < 128 ? row.find(char16_t(qtKey)) : row.npos;
        if (place != row.npos)
            return first + int(place / 2);
    }
    return 0;
}

// With Ctrl the system gives control characters, but listeners want the letter.
char16_t keyCharacter(const QKeyEvent& event)
{
    const bool isLetter = event.key() >= Qt::Key_A && event.key() <= Qt::Key_Z;
    if (isLetter && event.modifiers() & Qt::ControlModifier)
        return char16_t(event.modifiers() & Qt::ShiftModifier ? event.key() : event.key() + 32);
    // The Delete key comes with a character that has no meaning.
    return event.text().size() == 1 && event.key() != Qt::Key_Delete ? event.text().at(0).unicode() : u'\0';
}

ModifierKeys modifiers(const QKeyEvent& event)
{
    return {bool(event.modifiers() & Qt::ControlModifier), bool(event.modifiers() & Qt::ShiftModifier),
            bool(event.modifiers() & Qt::AltModifier)};
}

// Systems differ in what they say of a modifier at its own press and release. Here it counts as held from the
// one to the other.
Ref<KeyEvent> keyEvent(Name type, int code, char16_t character, ModifierKeys keys)
{
    const Ref<KeyEvent> event = make<KeyEvent>(type, code, character);
    const bool isPress = type == on::keyDown;
    event->ctrl = code == key::ctrl ? isPress : keys.ctrl;
    event->shift = code == key::shift ? isPress : keys.shift;
    event->alt = code == key::alt ? isPress : keys.alt;
    return event;
}

struct HeldKey
{
    Weak<Component> target;
    bool ctrl = false;
    bool isTaken = false;
    Weak<Object> owner;
};

// The keys that are down, by their codes.
std::map<int, HeldKey>& heldKeys()
{
    static auto& keys = *new std::map<int, HeldKey>();
    return keys;
}

bool isModifier(int code)
{
    return code == key::shift || code == key::ctrl || code == key::alt;
}

Component* receiverNow()
{
    Component* focused = FocusManager::focused();
    return focused ? focused : Stage::current();
}

// The innermost component around the focus that has also heard the press.
Component* receiverOfBoth(const Component* pressed)
{
    Component* receiver = pressed ? receiverNow() : nullptr;
    while (receiver && !pressed->isInside(receiver))
        receiver = receiver->parent();
    return receiver;
}

}  // namespace

void KeyEvent::take(Object& owner)
{
    stop();
    const auto held = heldKeys().find(code);
    if (repeats || isModifier(code) || held == heldKeys().end())
        return;
    held->second.isTaken = true;
    held->second.owner = &owner;
}

QVariant TextReceiver::inputAnswer(Qt::InputMethodQuery) const
{
    return {};
}

void Keyboard::handle(const QKeyEvent& event)
{
    const bool isPress = event.type() == QEvent::KeyPress;
    if (event.key() == Qt::Key_Back) {
        if (isPress && !event.isAutoRepeat() && Stage::current())
            Stage::current()->pressButton(Stage::Button::back);
        return;
    }
    // Some systems tell a key that is held as one that is let go and pressed again at the same moment.
    static std::pair<int, quint64> lastRelease;
    const std::pair now(keyCode(event.key()), event.timestamp());
    if (!isPress) {
        if (!event.isAutoRepeat())
            release(now.first, keyCharacter(event), modifiers(event));
        lastRelease = now;
        return;
    }
    // Whoever has the focus by then has heard no press, and doesn't hear the release.
    if (now == lastRelease && now.second > 0)
        heldKeys().try_emplace(now.first, HeldKey{.isTaken = !isModifier(now.first)});
    const bool isTaken = press(keyCode(event.key()), keyCharacter(event), modifiers(event));
    // One key may stand for several characters.
    if (isTaken && event.text().size() > 1)
        commit(Text(event.text()));
}

bool Keyboard::press(int code, char16_t character, ModifierKeys keys)
{
    Hold hold;
    const Ref<Component> target(receiverNow());
    const Ref<KeyEvent> event = keyEvent(on::keyDown, code, character, keys);
    event->repeats = !heldKeys().try_emplace(code, HeldKey{.target = target, .ctrl = keys.ctrl}).second;
    if (target && !target->send(event))
        return false;
    if (code == key::tab && FocusManager::active())
        FocusManager::active()->moveByKey(code, keys.shift);
    if (const Ref<Component> focused(FocusManager::focused()); focused && asksForMenu(*event))
        openMenuByKey(*focused);
    return true;
}

void Keyboard::release(int code, char16_t character, ModifierKeys keys)
{
    Hold hold;
    const Ref<KeyEvent> event = keyEvent(on::keyUp, code, character, keys);
    const auto node = heldKeys().extract(code);
    const HeldKey held = node ? node.mapped() : HeldKey();
    // Ctrl is often let go first.
    if (!isModifier(code))
        event->ctrl |= held.ctrl;
    if (held.isTaken) {
        event->owner = held.owner.lock();
        event->bubbles = false;
        if (event->owner)
            event->owner->send(event);
        return;
    }
    // A component that reacts to Ctrl, Shift or Alt may have got the focus while the key was down.
    const Ref<Component> target(isModifier(code) ? receiverNow() : receiverOfBoth(held.target.get()));
    // What was typed into a field is no shortcut, though Tab has left the field before the letter was let go.
    // By then, the field may not be editable any more.
    const bool isTyped = as<TextReceiver>(held.target.get()) && character >= u' ';
    if (target && (!isTyped || target.get() == held.target.get()))
        target->send(event);
}

bool Keyboard::isHeldBy(const Object& owner)
{
    return std::any_of(heldKeys().begin(), heldKeys().end(),
                       [&](const auto& held) { return held.second.owner.get() == &owner; });
}

void Keyboard::forgetHeldKeys()
{
    // Some wait for the end of Ctrl, Shift or Alt.
    for (const int code : {key::ctrl, key::shift, key::alt}) {
        if (Stage::current() && heldKeys().contains(code))
            release(code, u'\0', {});
    }
    heldKeys().clear();
}

void Keyboard::commit(const Text& text)
{
    Hold hold;
    if (TextReceiver* field = receiver())
        guarded([&] { field->receiveText(text); });
}

void Keyboard::compose(const Text& text, int caret)
{
    Hold hold;
    if (TextReceiver* field = receiver())
        guarded([&] { field->composeText(text, caret); });
}

TextReceiver* Keyboard::receiver()
{
    auto* field = as<TextReceiver>(FocusManager::focused());
    return field && field->isEditable() ? field : nullptr;
}

bool Keyboard::isSoftKeyboardShown()
{
    return softKeyboardShown;
}

void Keyboard::updateSoftKeyboard()
{
    const bool show = receiver() != nullptr;
    const bool wasShown = std::exchange(softKeyboardShown, show);
    if (!qGuiApp || !(show || wasShown))
        return;
    // It still goes by the place and the kind of text that it had before, or the user has closed it.
    if (show && wasShown)
        QGuiApplication::inputMethod()->reset();
    // Dead keys and input methods work once the system knows that the focus takes text, and of what kind.
    QGuiApplication::inputMethod()->update(Qt::ImQueryAll);
    QGuiApplication::inputMethod()->setVisible(show);
}

}  // namespace platform
