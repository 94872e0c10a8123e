#pragma once

namespace mobile {

// Fills the registry of wire classes with all that the touch viewer reads. May run any number of times.
class MobileInitalizer
{
public:
    static void init();
};

}  // namespace mobile
