#pragma once

#include "platform/base/Event.h"
#include "platform/display/Geometry.h"

#include <functional>
#include <memory>

namespace platform {

class Component;

// What the device says of itself; a test may replace it.
struct Readings
{
    Text version;     // of the program
    Text systemName;  // "Linux", "Android", "iOS"
    bool isIOS = false;
    // Pixels.
    Size screenSize;
};

// What a program is made of. The splash shows first, until it sends `complete`; the root is made meanwhile.
struct Program
{
    Text name;
    Text version;
    // Of the window, where there are windows.
    Size size{1024, 768};
    Ref<Component> (*splash)() = nullptr;
    Ref<Component> (*root)() = nullptr;
};

// The life of the running program. Whoever listens here is told `hidden`, `shown` and `aboutToExit`, and
// `invoked` with the address that the program was started with, or that a second start hands over.
class Application : public Object
{
    CLASS_NAME(Application, Object, "quorvane.Application")
public:
    // There from the first use on, also without a window.
    static Application& current();

    // Opens the window and stays until the end; gives the exit code. A second start hands its address to the
    // first and ends.
    int run(int& argc, char** argv, const Program& program);
    // After the current handler.
    void exit();
    // What `exit` does; none for the real end.
    void onExit(std::function<void()> exit) { exit_ = std::move(exit); }

    const Readings& readings() const { return readings_; }
    void setReadings(const Readings& readings) { readings_ = readings; }

    // `invoked` waits for the root, which is the one to hear it.
    void invoke(const Text& address);

private:
    class Running;

    void stateChanged(bool isHidden);

    Readings readings_;
    std::function<void()> exit_;
    bool isHidden_ = false;
    bool hasRoot_ = false;
    Text waitingAddress_;
};

}  // namespace platform
