#pragma once

namespace fl {

// Each makes known what a kind of program reads. Running one again changes nothing.

// A viewer: containers, entries, models and messages. Views come with the object module.
struct EVInitializer
{
    static void init();
};

// What a designer and a composer of worksheets read besides.
struct EAInitializer
{
    static void init();
};

}  // namespace fl
