#pragma once

#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"

#include <utility>

namespace platform {

inline constexpr std::pair<bool ModifierKeys::*, int> kModifierKeys[] = {
    {&ModifierKeys::ctrl, key::ctrl}, {&ModifierKeys::shift, key::shift}, {&ModifierKeys::alt, key::alt}};

// Presses Ctrl, Shift and Alt as a keyboard does before a click or a key that goes with them. As on many
// systems, each press and release tells what was held before it.
inline void holdModifiers(ModifierKeys keys)
{
    ModifierKeys held;
    for (const auto& [key, code] : kModifierKeys) {
        if (!(keys.*key))
            continue;
        Keyboard::press(code, u'\0', held);
        held.*key = true;
    }
}

inline void releaseModifiers(ModifierKeys keys)
{
    for (const auto& [key, code] : kModifierKeys) {
        if (!(keys.*key))
            continue;
        Keyboard::release(code, u'\0', keys);
        keys.*key = false;
    }
}

}  // namespace platform
