/*
 * Keeps unanswered messages in one list and opens only the first, as a modal dialog above the
 * application. `show` appends a message, and when a dialog closes, its listener drops it and opens
 * the next one. An offer of ways out is different: a message that comes right after it removes it
 * instead of waiting behind it. `install` leads the messages of `fl::AlertManager` into the same
 * list.
 */
#include "mobile/util/MobileAlertManager.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/components/MessageDialog.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/ServerSettingView.h"
#include "platform/app/Application.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::Answer;
using fl::ContextManager;
using platform::PopUps;

namespace {

struct Message
{
    Ref<MessageDialog> dialog;
    Text text;
    // Offers ways out while the server is silent. Whatever comes next takes its place.
    bool isOffer = false;
    bool isShown = false;
    // Taken when the message is created. `messages()` discards the entry as soon as another stage
    // is current.
    Weak<platform::Stage> stage = platform::Stage::current();
};

// Those that nobody has answered yet. The first one shows.
std::vector<Message>& messages()
{
    // Allocated once and never freed, so no dialog is destroyed while the program's static objects
    // are torn down.
    static auto& messages = *new std::vector<Message>();
    // A stage takes its windows along.
    std::erase_if(messages, [](const Message& each) { return each.stage != platform::Stage::current(); });
    return messages;
}

void addAnswer(MessageDialog& dialog, const Text& key, const Callback<int>& handler, int code)
{
    dialog.addButton(ContextManager::getString(key), [handler, code] { handler(code); });
}

void showFirst()
{
    // The exchange marks the message as shown before its dialog opens, so a further call finds the
    // mark and returns. That makes it harmless to call this after every change of the list.
    if (messages().empty() || std::exchange(messages().front().isShown, true))
        return;
    const Ref<MessageDialog> dialog = messages().front().dialog;
    dialog->open(&platform::Stage::current()->application(), PopUps::Mode::modal);
    PopUps::bringToFront(*dialog);
    platform::validateNow(*dialog);
}

void drop(const MessageDialog& dialog)
{
    std::erase_if(messages(), [&](const Message& message) { return message.dialog == &dialog; });
}

Message lastUnread()
{
    return messages().empty() ? Message() : messages().back();
}

void show(const Message& message)
{
    // Without a stage the message is discarded, and its handler never runs.
    if (!platform::Stage::current())
        return;
    const Ref<MessageDialog> dialog = message.dialog;
    // Runs for a button as well as for `close()` from code. Dropping comes first, since
    // `showFirst` would otherwise find the closed dialog still at the front, marked as shown, and
    // open nothing.
    dialog->listen(on::close, Handler(dialog.get(), u"answered", [dialog = dialog.get()] {
                       drop(*dialog);
                       showFirst();
                   }));
    // A copy, because `push_back` and `drop` can move or erase the entry, and its `Ref` keeps the
    // dialog alive until it has been closed.
    const Message before = lastUnread();
    messages().push_back(message);
    // The new message is already in the list when the offer goes, so the offer's close listener
    // can open it. With A showing and an offer waiting, a new B leaves A and B, and B still waits
    // for A.
    if (before.isOffer) {
        drop(*before.dialog);
        before.dialog->close();
    }
    showFirst();
}

}  // namespace

// A repeated text is skipped only without a handler. With one it is queued again, because its
// caller waits for an answer.
void MobileAlertManager::alert(const Text& message, const Callback<int>& handler)
{
    // What fails for one reason is told once.
    if (!handler && std::ranges::find(messages(), message, &Message::text) != messages().end())
        return;
    const auto dialog = make<MessageDialog>(message);
    addAnswer(*dialog, u"OK", handler, Answer::OK);
    show({dialog, message});
}

void MobileAlertManager::confirm(const Text& message, bool cancelable, const Callback<int>& handler,
                                 double type)
{
    const bool isOverride = type == fl::ZandleConstants::OVERRIDE;
    const auto dialog = make<MessageDialog>(message);
    // Added without a callback, so this button closes the question without calling `handler`.
    if (cancelable || isOverride)
        dialog->addButton(ContextManager::getString(u"Cancel"));
    if (isOverride) {
        addAnswer(*dialog, u"Refresh", handler, Answer::REFRESH);
        addAnswer(*dialog, u"Override", handler, Answer::OVERRIDE);
    } else {
        addAnswer(*dialog, u"No", handler, Answer::NO);
        addAnswer(*dialog, u"Yes", handler, Answer::YES);
    }
    show({dialog, message});
}

void MobileAlertManager::alertWithOptions(const Text& message, const Text& optionLabel,
                                          const Callback<>& option)
{
    const auto dialog = make<MessageDialog>(message);
    dialog->addButton(optionLabel ? optionLabel : ContextManager::getString(u"OK"), option);
    dialog->addButton(ContextManager::getString(u"Server Settings"), [] {
        const Text ok = ContextManager::getString(u"OK");
        MobileTool::getNavigator()->push({&ServerSettingView::kClass},
                                         recordOf({{u"backLabel", ok}, {u"skipCommunication", true}}));
    });

    // Captures copies, so the same offer can be built anew after this dialog and its caller are
    // gone.
    const auto again = [=] { alertWithOptions(message, optionLabel, option); };
    // Anything but "Yes" brings the offer back, so declining to leave doesn't take away the other
    // ways out.
    const auto answered = [again](int code) {
        if (code == Answer::YES)
            platform::Application::current().exit();
        else
            platform::nextFrame(again);
    };
    const auto ask = [answered] {
        confirm(ContextManager::getString(u"mobile.exit.confirm"), false, answered);
    };
    // The question is queued a frame later, outside this button's own callback. The offer returns
    // after "No" in the same way.
    dialog->addButton(ContextManager::getString(u"Exit App"), [ask] { platform::nextFrame(ask); });
    // The last value sets `isOffer`, which lets the next message replace this one.
    show({dialog, message, true});
}

namespace {

// Whoever asks, the dialog lies above the application and shows only the message. Progress isn't shown at
// all.
class Dialogs : public fl::MessageDialogs
{
public:
    void alert(const Text& message, const Text&, const Text&, platform::DisplayObject*,
               const Callback<int>& answered) override
    {
        MobileAlertManager::alert(message, answered);
    }
    void confirm(const Text& message, bool cancelable, const Callback<int>& answered,
                 platform::DisplayObject*, double level) override
    {
        MobileAlertManager::confirm(message, cancelable, answered, level);
    }
    void progress(const Text&, const Callback<int>&, platform::DisplayObject*, bool) override {}
    void withdraw(const Text& message) override
    {
        const auto told = std::ranges::find(messages(), message, &Message::text);
        if (told == messages().end())
            return;
        // Held separately, because `drop` erases the entry that `told` points to.
        const Ref<MessageDialog> dialog = told->dialog;
        // A dialog that shows is closed, and its listener then drops it and opens the next. One
        // that still waits was never opened, so it is only taken from the list.
        told->isShown ? dialog->close() : drop(*dialog);
    }
};

}  // namespace

void MobileAlertManager::install()
{
    // Static, since its address is handed over and used after this function has returned.
    static Dialogs dialogs;
    fl::MessageDialogs::install(&dialogs);
    fl::AlertManager::listenForServerMessages();
}

}  // namespace mobile
