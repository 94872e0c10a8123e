#pragma once

#include "platform/base/Callback.h"
#include "platform/base/Text.h"
#include "platform/base/Value.h"

#include <optional>
#include <vector>

namespace platform {

// What may surround the program. Where there is none, nobody replaces the default, and every call answers
// that it isn't available: false, or none.

// A web page that holds the program.
class HostPage
{
public:
    virtual ~HostPage() = default;
    virtual bool call(const Text& function, const std::vector<Text>& arguments) { return false; }
    // The same for a function that may answer with a text.
    virtual std::optional<Text> ask(const Text& function, const std::vector<Value>& arguments) { return {}; }
    // Lets it show another address of its server in its place.
    virtual bool replace(const Text& address) { return false; }
    virtual Text parameter(const Text& name) { return {}; }

    static HostPage& current();
    // None brings the default back.
    static void set(HostPage* page);
};

// A program of the desktop that this one runs in.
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
    // Tells every address that the page goes to.
    virtual bool open(const Text& address, const Callback<Text>& wentTo) { return false; }
    virtual void close() {}

    static WebPage& current();
    static void set(WebPage* page);
};

}  // namespace platform
