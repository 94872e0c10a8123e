/*
 * Fixes `TextControl` to a single line and gives it a default measured size, leaving everything
 * else to the base class.
 */
#pragma once

#include "platform/control/input/TextControl.h"

namespace platform {

// Takes one line of text.
class TextInput : public TextControl
{
    CLASS_NAME(TextInput, TextControl, "quorvane.TextInput")
public:
    static constexpr Size kMeasured = {140, 22};

    TextInput() : TextControl(false) {}

protected:
    void measure() override { setMeasured(kMeasured.width, kMeasured.height); }
};

}  // namespace platform
