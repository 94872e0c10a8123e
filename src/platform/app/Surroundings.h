#pragma once

#include "platform/base/Callback.h"
#include "platform/base/Text.h"
#include "platform/base/Value.h"

#include <optional>
#include <vector>

namespace platform {

// These classes stand for what may surround the program. Where the program runs alone, the defaults stay in
// place, and each call answers that the service isn't available: false, or none.

// The web page that the program is embedded in.
class HostPage
{
public:
    virtual ~HostPage() = default;
    virtual bool call(const Text& function, const std::vector<Text>& arguments) { return false; }
    // The same for a function that may answer with a text.
    virtual std::optional<Text> ask(const Text& function, const std::vector<Value>& arguments) { return {}; }
    // Leaves the page for another address of its server.
    virtual bool replace(const Text& address) { return false; }
    virtual Text parameter(const Text& name) { return {}; }

    static HostPage& current();
    // Null restores the default.
    static void set(HostPage* page);
};

// The desktop program that this one runs inside.
class DesktopShell
{
public:
    virtual ~DesktopShell() = default;
    virtual bool run(const Text& command, const Text& argument) { return false; }

    static DesktopShell& current();
    static void set(DesktopShell* shell);
};

// The system's web engine, showing a page inside the program.
class WebPage
{
public:
    virtual ~WebPage() = default;
    // `wentTo` hears each address that the page goes to.
    virtual bool open(const Text& address, const Callback<Text>& wentTo) { return false; }
    virtual void close() {}

    static WebPage& current();
    static void set(WebPage* page);
};

}  // namespace platform
