#pragma once

#include "platform/base/Callback.h"
#include "platform/display/Component.h"

namespace platform {

// Runs a call in the next frame, after its passes, when everything is laid out. Calls run in order, and equal
// ones aren't merged.
void nextFrame(Callback<> call);

// Runs a call after the component's next layout pass, and asks for one.
void nextUpdate(Component& component, Callback<> call);

// Runs all three passes for the subtree at once, even from inside another component's pass. Does nothing for
// a component that is in a pass of its own.
void validateNow(Component& component);

// The work that waits for the next frame. While there is any, a frame runs every 16 ms: it sends the `frame`
// event, runs passes until none is left, runs the calls queued before the frame, runs passes again, and
// paints.
class Frames
{
public:
    enum Pass : unsigned char { properties = 1, measuring = 2, layout = 4 };

    static void request(Component& component, Pass pass);
    // Tells the parents, up to the root, what a component and everything below it have asked for.
    static void passUp(Component& component);
    static void validate(Component& component);
    // Asks for a frame, because the stage must be painted or somebody listens to `frame`.
    static void wake();
    static bool isWaiting();
    // Runs one whole frame now.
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
