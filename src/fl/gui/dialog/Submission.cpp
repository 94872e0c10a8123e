#include "fl/gui/dialog/Submission.h"

#include "fl/widget/base/Application2.h"
#include "platform/control/button/Button.h"

namespace fl {

Submission::Submission(Object* dialog, Buttons buttons) : dialog_(dialog), buttons_(std::move(buttons))
{
    for (const Ref<platform::Button>& button : buttons_)
        button->setEnabled(false);
    dialog->listen(Application2::CLOSED, Handler(this, &Submission::end));
}

void Submission::end()
{
    for (const Ref<platform::Button>& button : std::exchange(buttons_, {}))
        button->setEnabled(true);
    dialog_ = {};
}

void Submission::notify(const Text& name, const Value& body)
{
    if (const Observer dialog = dialog_)
        dialog->notify(name, body);
}

}  // namespace fl
