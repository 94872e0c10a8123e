#pragma once

#include "platform/base/Callback.h"
#include "platform/display/Component.h"

namespace platform {

// Runs a call in the next frame, after its passes: everything is laid out by then. Calls keep their order and
// never merge.
void nextFrame(Callback<> call);

// Runs a call after the component's next layout pass, and asks for one.
void nextUpdate(Component& component, Callback<> call);

// Runs all three passes for the subtree at once, also from inside another component's pass. Does nothing for
// a component that is in a pass of its own.
void validateNow(Component& component);

// The stage's list of waiting work. A frame, every 16 ms while anything waits: the `frame` event; passes
// until none is left; the calls queued before this frame; passes again; painting.
class Frames
{
public:
    enum Pass : unsigned char { properties = 1, measuring = 2, layout = 4 };

    static void request(Component& component, Pass pass);
    // What a component and all below it have asked for is known up to the root.
    static void passUp(Component& component);
    static void validate(Component& component);
    // The stage must be painted, or somebody listens to `frame`.
    static void wake();
    static bool isWaiting();
    // One whole frame, now.
    static void run();

    struct Counters
    {
        long frames = 0;
        long passes = 0;
        long events = 0;
    };
    static Counters counters();

private:
    static bool runPasses(Component& root);
    static void sweep(Component& component, Pass pass);
    static void finishLayout(Component& component);
    static void reportEndless(Component& root);
};

}  // namespace platform
