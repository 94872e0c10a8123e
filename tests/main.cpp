#include "tests/support/SettleNetwork.h"

#include <gtest/gtest.h>

#include <QGuiApplication>

// The system may still look up the name of a server when the program ends.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:__res_context_send\n";
}

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    qputenv("FONTCONFIG_FILE", TEST_FONTS);
    QGuiApplication application(argc, argv);
    testing::InitGoogleTest(&argc, argv);
    const int result = RUN_ALL_TESTS();
    test::settleNetwork();
    return result;
}
