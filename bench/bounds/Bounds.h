#pragma once

#include <functional>

#include <QByteArray>

// What hostile or just large answers cost the program. Each case runs in a process of its own, whose memory
// is told beside the longest time for which it took no touch.
namespace bench {

// A case with a server beside it in the first process, so that what that one holds doesn't count.
// BOUND(title, answerTo) { turn([&] { ... }); }
class Bound
{
public:
    // Gives the body for an address.
    using Serve = std::function<QByteArray(const QByteArray& address)>;

    Bound(const char* what, void (*run)(), Serve serve = {});
    static int runAll(int argc, char** argv);
};

#define BOUND(name, what, ...)                                           \
    static void name();                                                  \
    static const ::bench::Bound name##Bound(what, &name, ##__VA_ARGS__); \
    static void name()

// Something that the program does in one go.
void turn(const std::function<void()>& run);
// Lets the program go on until it has come so far.
void turnsUntil(const std::function<bool()>& isOver);
// The server of this case.
QString serverAddress();
// A further figure of the case.
void figure(const char* what, double value, double most);

}  // namespace bench
