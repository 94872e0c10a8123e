#pragma once

namespace mobile {

// Fills the registry of wire classes with everything that the touch viewer reads. It does no harm to run it
// again.
class MobileInitalizer
{
public:
    static void init();
};

}  // namespace mobile
