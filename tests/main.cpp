#include "tests/support/SettleNetwork.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

#include <QGuiApplication>

// The system may still look up the name of a server when the program ends.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:__res_context_send\n";
}

static int runTests(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" TEST_SCREENS);
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    qputenv("FONTCONFIG_FILE", TEST_FONTS);
    QGuiApplication application(argc, argv);
    testing::InitGoogleTest(&argc, argv);
    const int result = RUN_ALL_TESTS();
    // The application ends with a success while a picture is still decoded.
    if (result != 0)
        std::_Exit(result);
    test::settleNetwork();
    return result;
}

// Threads that the application has ended may still be taking themselves down, and the check for leaks crashes
// when it finds one half gone.
static void awaitThreads()
{
    using std::filesystem::directory_iterator;
    for (int waits = 0; waits < 5000; ++waits) {
        const directory_iterator threads("/proc/self/task");
        if (std::distance(begin(threads), end(threads)) <= 1)
            return;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

int main(int argc, char** argv)
{
    const int result = runTests(argc, argv);
    awaitThreads();
    return result;
}
