#pragma once

#include "platform/base/Text.h"

#include <ostream>

// How tests print texts that differ.

inline void PrintTo(const QString& text, std::ostream* out)
{
    *out << '"' << text.toStdString() << '"';
}

namespace platform {

inline void PrintTo(const Text& text, std::ostream* out)
{
    if (text)
        PrintTo(text.string(), out);
    else
        *out << "none";
}

}  // namespace platform
