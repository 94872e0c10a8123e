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

// The dialog that is open, without its old content, or a new one.
Ref<MessageDialog> takeDialog(const Text& message)
{
    static auto& dialog = *new Weak<MessageDialog>();
    Ref<MessageDialog> taken = dialog.lock();
    if (!taken || !taken->isOpen())
        dialog = taken = make<MessageDialog>();
    taken->dispose();
    taken->setMessage(message);
    return taken;
}

void addAnswer(MessageDialog& dialog, const Text& key, const Callback<int>& handler, int code)
{
    dialog.addButton(ContextManager::getString(key), [handler, code] { handler(code); });
}

void show(MessageDialog& dialog)
{
    platform::Stage* stage = platform::Stage::current();
    if (!stage)
        return;
    dialog.open(&stage->application(), PopUps::Mode::modal);
    PopUps::bringToFront(dialog);
    platform::validateNow(dialog);
}

}  // namespace

void MobileAlertManager::alert(const Text& message, const Callback<int>& handler)
{
    const Ref<MessageDialog> dialog = takeDialog(message);
    addAnswer(*dialog, u"OK", handler, Answer::OK);
    show(*dialog);
}

void MobileAlertManager::confirm(const Text& message, bool cancelable, const Callback<int>& handler,
                                 double type)
{
    const bool isOverride = type == fl::ZandleConstants::OVERRIDE;
    const Ref<MessageDialog> dialog = takeDialog(message);
    if (cancelable || isOverride)
        dialog->addButton(ContextManager::getString(u"Cancel"));
    if (isOverride) {
        addAnswer(*dialog, u"Refresh", handler, Answer::REFRESH);
        addAnswer(*dialog, u"Override", handler, Answer::OVERRIDE);
    } else {
        addAnswer(*dialog, u"No", handler, Answer::NO);
        addAnswer(*dialog, u"Yes", handler, Answer::YES);
    }
    show(*dialog);
}

void MobileAlertManager::alertWithOptions(const Text& message, const Text& optionLabel,
                                          const Callback<>& option)
{
    const Ref<MessageDialog> dialog = takeDialog(message);
    dialog->addButton(optionLabel ? optionLabel : ContextManager::getString(u"OK"), option);
    dialog->addButton(ContextManager::getString(u"Server Settings"), [] {
        const Text ok = ContextManager::getString(u"OK");
        MobileTool::getNavigator()->push({&ServerSettingView::kClass},
                                         recordOf({{u"backLabel", ok}, {u"skipCommunication", true}}));
    });

    const auto again = [=] { alertWithOptions(message, optionLabel, option); };
    const auto answered = [again](int code) {
        if (code == Answer::YES)
            platform::Application::current().exit();
        else
            platform::nextFrame(again);
    };
    const auto ask = [answered] {
        confirm(ContextManager::getString(u"mobile.exit.confirm"), false, answered);
    };
    dialog->addButton(ContextManager::getString(u"Exit App"), [ask] { platform::nextFrame(ask); });
    show(*dialog);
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
};

}  // namespace

void MobileAlertManager::install()
{
    static Dialogs dialogs;
    fl::MessageDialogs::install(&dialogs);
    fl::AlertManager::listenForServerMessages();
}

}  // namespace mobile
