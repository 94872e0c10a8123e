#pragma once

#include "platform/text/TextField.h"

namespace platform {

// A text that explains or names something. It shows one line, shortened to fit; with `setWraps` it takes as
// many lines as it needs. Its paddings are styles.
class Label : public TextField
{
    CLASS_NAME(Label, TextField, "quorvane.Label")
public:
    explicit Label(const Text& text = {});

protected:
    void measure() override;
};

}  // namespace platform
