#include "tests/support/RunUntil.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QEvent>
#include <QTimer>

namespace test {

bool runUntil(const std::function<bool()>& condition, int limit)
{
    // The event loop sleeps until something happens; the timer ends its sleep at the limit.
    QTimer alarm;
    alarm.start(limit);
    QElapsedTimer elapsed;
    elapsed.start();
    while (!condition()) {
        if (elapsed.hasExpired(limit))
            return false;
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        // Outside a running loop Qt leaves these to its end.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    return true;
}

}  // namespace test
