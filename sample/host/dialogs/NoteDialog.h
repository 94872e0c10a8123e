#pragma once

#include "sample/host/dialogs/Form.h"

namespace platform {
class TextArea;
}

namespace host {

// The text of a note: a new one on an object or a piece of its data, or one that is there.
class NoteDialog : public Form
{
    CLASS_NAME(NoteDialog, Form, "quorvane.sample.NoteDialog")

protected:
    void fill() override;
    void accept() override;

private:
    platform::Weak<platform::TextArea> text_;
};

}  // namespace host
