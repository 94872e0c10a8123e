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
    // In pixels.
    Size screenSize;
};

// What a program is made of. The splash shows first, until it sends `complete`; the root is made meanwhile.
struct Program
{
    Text name;
    Text version;
    // The size of the window, on systems that have windows.
    Size size{1024, 768};
    // Whether all of it grows with the system's scale, and not only what is measured in `dp`.
    bool growsWhole = false;
    Ref<Component> (*splash)() = nullptr;
    Ref<Component> (*root)() = nullptr;
};

// The life of the running program. Whoever listens here is told `hidden`, `shown` and `aboutToExit`, and
// `invoked` with the address that the program was started with, or that a second start hands over.
class Application : public Object
{
    CLASS_NAME(Application, Object, "quorvane.Application")
public:
    // Made on first use, with or without a window.
    static Application& current();

    // Opens the window and stays until the end; gives the exit code. A second start hands its address to the
    // first and ends.
    int run(int& argc, char** argv, const Program& program);
    // Ends the program, once the current handler has returned.
    void exit();
    // Replaces what `exit` does; an empty function restores it.
    void onExit(std::function<void()> exit) { exit_ = std::move(exit); }

    const Readings& readings() const { return readings_; }
    void setReadings(const Readings& readings) { readings_ = readings; }

    // Sends `invoked` with this address, as soon as the root exists to hear it.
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
