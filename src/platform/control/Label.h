#pragma once

#include "platform/text/TextField.h"

namespace platform {

// A text that explains or names. It shows one line and shortens it to fit; `setWraps` gives it as many as it
// needs. Its paddings are styles.
class Label : public TextField
{
    CLASS_NAME(Label, TextField, "quorvane.Label")
public:
    explicit Label(const Text& text = {});

protected:
    void measure() override;
};

}  // namespace platform
