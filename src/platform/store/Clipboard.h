#pragma once

#include "platform/base/Replaceable.h"
#include "platform/base/Text.h"

namespace platform {

// The device's clipboard, for one text.
class Clipboard : public Replaceable<Clipboard>
{
public:
    virtual ~Clipboard() = default;

    // None when it holds no text.
    virtual Text text() const;
    virtual void setText(const Text& text);
};

}  // namespace platform
