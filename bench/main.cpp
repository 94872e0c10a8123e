#include "bench/Ratio.h"

#include <malloc.h>

#ifdef QT_WIDGETS_LIB
#include <QApplication>
using Application = QApplication;
#else
#include <QGuiApplication>
using Application = QGuiApplication;
#endif

// The argument picks benches by a part of their name.
int main(int argc, char** argv)
{
    // Freed memory stays with the program: what the system takes to hand it out again would hide the rest.
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    mallopt(M_MMAP_THRESHOLD, 1 << 30);

    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    Application application(argc, argv);
    bench::Bench::runAll(argc > 1 ? argv[1] : "");
}
