#pragma once

#include "fl/Class2.h"

namespace fl {

// Registers classes under their own server names.
template <class... Types>
void addClasses()
{
    (Class2::addClass<Types>(), ...);
}

}  // namespace fl
