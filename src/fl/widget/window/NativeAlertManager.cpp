/*
 * Turns messages and questions into `Alert2` boxes and keeps weak notes of some of them, so that a
 * note never keeps a box alive. `alert` looks through the unread messages before it shows one and
 * adds its own afterwards; `withdraw` finds the boxes to close in the same list. `progress` has a
 * separate slot for its single box, which the answer to that box empties. Questions from `confirm`
 * are noted nowhere, so `withdraw` can't reach them.
 */
#include "fl/widget/window/NativeAlertManager.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/widget/window/Alert2.h"
#include "platform/display/Style.h"

namespace fl {

namespace {

// Weak, since it ends with its alert.
Weak<Alert2>& progressAlert()
{
    // Made with `new` and never deleted, so that no destructor runs for it when the program ends.
    static Weak<Alert2>& alert = *new Weak<Alert2>();
    return alert;
}

struct Told
{
    Weak<Alert2> alert;
    Text message;
};

// The messages that nobody has read yet.
std::vector<Told>& unread()
{
    static auto& unread = *new std::vector<Told>();
    // Each access first drops the alerts that have ended or are no longer seen, so callers meet
    // only open ones.
    std::erase_if(unread, [](const Told& each) {
        const Ref<Alert2> alert = each.alert.lock();
        return !alert || !alert->isOnStage() || !alert->isVisible();
    });
    return unread;
}

Value iconOf(const char16_t* style)
{
    return platform::StyleSheet::declared(u"*", Name(QStringView(style)));
}

bool isMissing(const Text& message)
{
    if (!message.isFilled())
        trace(u"Empty message found!");
    return !message.isFilled();
}

}  // namespace

void NativeAlertManager::confirm(const Text& message, bool cancelable, const Callback<int>& answered,
                                 platform::DisplayObject* parent, double level)
{
    // Without a message nothing shows, and `answered` isn't called either.
    if (isMissing(message))
        return;
    int flags = Answer::YES | Answer::NO;
    // This level replaces YES and NO and always offers CANCEL, whatever `cancelable` says.
    if (level == ZandleConstants::OVERRIDE)
        flags = Answer::OVERRIDE | Answer::REFRESH | Answer::CANCEL;
    else if (cancelable)
        flags |= Answer::CANCEL;
    Alert2::show({.text = message,
                  .title = ContextManager::getString(u"Confirm"),
                  .flags = flags,
                  .icon = iconOf(u"confirmIcon")},
                 parent, answered);
}

void NativeAlertManager::alert(const Text& message, const Text& title, const Text& kind,
                               platform::DisplayObject* parent, const Callback<int>& answered)
{
    if (isMissing(message))
        return;
    // What fails for one reason is told once.
    if (!answered && std::ranges::find(unread(), message, &Told::message) != unread().end())
        return;
    const Ref<Alert2> alert = Alert2::show({.text = message,
                                            .title = ContextManager::getCaption(title),
                                            .icon = iconOf(kind == u"info" ? u"infoIcon" : u"errorIcon")},
                                           parent, answered);
    // Alerts with a callback are noted too: a later one with the same message but no callback is
    // then dropped, and `withdraw` finds both kinds.
    unread().push_back({alert, message});
}

void NativeAlertManager::withdraw(const Text& message)
{
    // Loops over a copy, because code that runs while an alert closes may come back here and
    // change the list.
    for (const Told& told : std::vector(unread())) {
        if (const Ref<Alert2> alert = told.alert.lock(); alert && told.message == message)
            alert->removeAlert(u"OK");
    }
}

void NativeAlertManager::progress(const Text& message, const Callback<int>& answered,
                                  platform::DisplayObject* parent, bool isViewer)
{
    const Ref<Alert2> shown = progressAlert().lock();
    if (!message.isFilled()) {
        if (shown)
            shown->removeAlert(u"CLOSE");
        return;
    }
    // The open box stays as it is: the new message and the new callback are dropped.
    if (shown)
        return;
    const auto over = [answered](int answer) {
        // Emptied before the callback runs, so that the callback can open the next progress box at
        // once.
        progressAlert() = nullptr;
        answered(answer);
    };
    progressAlert() = Alert2::show({.text = message,
                                    .title = ContextManager::getString(u"Confirm"),
                                    .flags = Answer::CANCEL | (isViewer ? 0 : Answer::BACKGROUND),
                                    .icon = iconOf(u"infoIcon"),
                                    .defaultButton = Answer::CANCEL,
                                    .progress = true},
                                   parent, over);
}

bool NativeAlertManager::isProgressing()
{
    const Ref<Alert2> shown = progressAlert().lock();
    return shown && shown->isVisible();
}

}  // namespace fl
