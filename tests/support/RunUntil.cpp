#include "tests/support/RunUntil.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QEvent>
#include <QTimer>

namespace test {

bool runUntil(const std::function<bool()>& condition, int limit)
{
    // The event loop sleeps until something happens, and the timer wakes it at the limit.
    QTimer alarm;
    alarm.start(limit);
    QElapsedTimer elapsed;
    elapsed.start();
    while (!condition()) {
        if (elapsed.hasExpired(limit))
            return false;
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        // When no event loop is running, Qt doesn't delete these objects by itself.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    return true;
}

}  // namespace test
