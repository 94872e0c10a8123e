/*
 * Collects requests for passes and queued calls, and works them off in timed frames. request()
 * marks a component and passUp() marks its ancestors, so that sweep() can go down from the root
 * into marked branches alone. wake() starts the timer for run(), which repeats the passes until no
 * mark is left and then paints. validate() runs the same passes for one subtree without waiting
 * for a frame.
 */
#include "platform/display/Frames.h"

#include "platform/base/Clock.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"

#include <algorithm>

namespace platform {

namespace {

constexpr double kFrameTime = 16;
// After this many rounds runPasses gives up, so that a component that keeps asking can't hang the
// program.
constexpr int kMostRounds = 100;

struct UpdateCall
{
    Weak<Component> component;
    Callback<> call;
};

struct Waiting
{
    std::vector<Callback<>> calls;
    std::vector<UpdateCall> updateCalls;
    Ref<Timer> timer;
    // One frame before zero, so that the first frame isn't delayed even if the clock starts at 0.
    double lastFrame = -kFrameTime;
    bool isRunning = false;
    Frames::Counters counters;
    // The component that was last reported for never coming to rest.
    Weak<Component> endless;
};

Waiting& waiting()
{
    static Waiting& instance = *new Waiting();
    return instance;
}

}  // namespace

void nextFrame(Callback<> call)
{
    waiting().calls.push_back(std::move(call));
    Frames::wake();
}

void nextUpdate(Component& component, Callback<> call)
{
    // finishLayout runs the call. The component is held weakly, and the call is dropped if it dies
    // first.
    waiting().updateCalls.push_back({&component, std::move(call)});
    component.requestLayout();
}

void validateNow(Component& component)
{
    Frames::validate(component);
}

void Frames::validate(Component& component)
{
    if (component.running_)
        return;
    Hold hold;
    if (!runPasses(component))
        reportEndless(component);
}

void Frames::request(Component& component, Pass pass)
{
    // A request for the kind of pass that the component is just running is dropped as well.
    if ((component.asked_ | component.running_) & pass)
        return;
    component.asked_ |= pass;
    passUp(component);
}

// If a parent knows already, everything above it was told as well.
void Frames::passUp(Component& component)
{
    const unsigned char asked = component.asked_ | component.askedBelow_;
    Component* root = &component;
    while (Component* parent = root->parent()) {
        // All the bits must be there: if 5 is asked and the parent has only 4, it becomes 5 and
        // the walk goes on.
        if ((parent->askedBelow_ & asked) == asked)
            return;
        parent->askedBelow_ |= asked;
        root = parent;
    }
    // A tree that isn't on the stage keeps its marks but starts no frame.
    if (root == Stage::current())
        wake();
}

void Frames::wake()
{
    Waiting& w = waiting();
    // During a frame no timer is needed, since run() looks for remaining work at its end.
    if (w.isRunning || (w.timer && w.timer->isRunning()))
        return;
    // After a pause the next frame comes at once, but after everything else that happens at this moment.
    const double delay = std::clamp(w.lastFrame + kFrameTime - Clock::now(), 1.0, kFrameTime);
    // With the last frame at 1000, a call at 1005 waits 11 ms, and one at 1500 waits the minimum
    // of 1 ms.
    w.timer = make<Timer>(delay, 1, Callback<>(&Frames::run));
    w.timer->start();
}

bool Frames::isWaiting()
{
    if (!waiting().calls.empty())
        return true;
    Stage* stage = Stage::current();
    return stage && (stage->asked_ || stage->askedBelow_ || stage->renderer().isDamaged() ||
                     stage->hasListener(on::frame));
}

void Frames::run()
{
    Waiting& w = waiting();
    if (w.isRunning)
        return;
    Hold hold;
    w.isRunning = true;
    w.lastFrame = Clock::now();
    ++w.counters.frames;

    // Taken out first, so that calls queued during this frame wait for the next one.
    const std::vector<Callback<>> calls = std::exchange(w.calls, {});
    const Ref<Stage> stage(Stage::current());
    const auto runStagePasses = [&] {
        if (stage && !runPasses(*stage))
            reportEndless(*stage);
    };
    // Sent before the passes, so that what its handlers change is laid out and painted in this
    // same frame.
    if (stage && stage->hasListener(on::frame))
        stage->send(on::frame);
    runStagePasses();
    for (const Callback<>& call : calls)
        call();
    // The calls may have asked for passes again, and these must be done before painting.
    runStagePasses();
    if (stage && stage->renderer().isDamaged())
        guarded([&] { stage->renderer().paint(); });

    // Must be reset before wake(), which does nothing while a frame is running.
    w.isRunning = false;
    if (isWaiting())
        wake();
}

// Runs one kind of pass after the other, with parents before children except for measuring. It starts over
// whenever an earlier kind is asked for. False when the subtree never comes to rest.
bool Frames::runPasses(Component& root)
{
    const auto isAsked = [&](int passes) { return ((root.asked_ | root.askedBelow_) & passes) != 0; };

    for (int round = 0; round < kMostRounds; ++round) {
        // The kinds done so far in this round. If measuring asks for properties, this is 3 and the
        // check finds bit 1, so layout is put off and the next round starts with properties.
        int upToNow = 0;
        for (const Pass pass : {properties, measuring, layout}) {
            upToNow |= pass;
            if (isAsked(pass))
                sweep(root, pass);
            if (isAsked(upToNow))
                break;
        }
        if (!isAsked(upToNow))
            return true;
    }
    return false;
}

void Frames::sweep(Component& component, Pass pass)
{
    const Ref<Component> held(&component);
    const auto runOwn = [&] {
        ++waiting().counters.passes;
        component.runPass(pass);
    };

    // Done before the marks are read, so that passes asked for during creation count in this
    // sweep.
    if (!component.created_)
        component.create();
    const bool isAsked = component.asked_ & pass;
    // Measuring waits until the children are done, because a parent's size may depend on theirs.
    if (isAsked && pass != measuring)
        runOwn();

    if (component.askedBelow_ & pass) {
        // Goes by index, since a pass may change the list. A child that is missed that way is still marked
        // for the next round.
        for (std::size_t i = 0; i < component.children_.size(); ++i) {
            Component* child = componentOf(component.children_[i].get());
            if (child && ((child->asked_ | child->askedBelow_) & pass))
                sweep(*child, pass);
        }
        // Built anew from the children instead of just clearing this bit, so that a child that was
        // missed or has asked again is still found.
        component.askedBelow_ = 0;
        for (const Ref<DisplayObject>& object : component.children_) {
            if (const Component* child = componentOf(object.get()))
                component.askedBelow_ |= child->asked_ | child->askedBelow_;
        }
    }

    // Reads the mark again instead of using isAsked, since measuring a child may have made this
    // component ask too.
    if (pass == measuring && component.asked_ & pass)
        runOwn();
    if (pass == layout && isAsked)
        finishLayout(component);
}

// Called after the layout of everything inside the component.
void Frames::finishLayout(Component& component)
{
    if (!component.complete_) {
        // Set before the event, so that a handler that causes another layout doesn't get it a
        // second time.
        component.complete_ = true;
        component.tell(on::creationComplete);
    }
    component.tell(on::updateComplete);

    std::vector<UpdateCall>& updateCalls = waiting().updateCalls;
    if (updateCalls.empty())
        return;
    std::vector<Callback<>> due;
    // Calls that are due leave the list before they run, because they may queue new ones. Those of
    // components that no longer exist are dropped on the way.
    std::erase_if(updateCalls, [&](const UpdateCall& call) {
        if (call.component == &component)
            due.push_back(call.call);
        return !call.component || call.component == &component;
    });
    for (const Callback<>& call : due)
        call();
}

void Frames::reportEndless(Component& root)
{
    Component* component = &root;
    // Follows the first marked child at each level down to a component that has itself asked for a
    // pass.
    while (!component->asked_) {
        const auto next = std::find_if(component->children_.begin(), component->children_.end(),
                                       [](const Ref<DisplayObject>& object) {
                                           const Component* child = componentOf(object.get());
                                           return child && (child->asked_ | child->askedBelow_);
                                       });
        if (next == component->children_.end())
            return;
        component = componentOf(next->get());
    }
    // Reported once, not in each frame, until another component is found.
    if (waiting().endless == component)
        return;
    waiting().endless = component;
    trace(component->name() + u" asks for passes without end");
}

Frames::Counters Frames::counters()
{
    Counters counters = waiting().counters;
    counters.events = eventsSent();
    return counters;
}

}  // namespace platform
