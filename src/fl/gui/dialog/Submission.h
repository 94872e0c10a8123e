#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/base/DisplayNames.h"

#include <vector>

namespace fl {

// What a dialog has sent, until the answer has come. Meanwhile the buttons that would send it again rest. The
// request holds it.
class Submission : public Object, public WSObserver
{
    CLASS_NAME(Submission, Object, "quorvane.fl.gui.dialog.Submission")
public:
    // The dialog is an observer, and hears what the server says unless it is closed first. Its window may
    // show something else by then.
    using Buttons = std::vector<Ref<platform::Button>>;
    Submission(Object* dialog, Buttons buttons);
    ~Submission() override { end(); }

    void notify(const Text& name, const Value& body) override;

private:
    void end();

    Observer dialog_;
    Buttons buttons_;
};

}  // namespace fl
