#include "tests/support/SettleNetwork.h"

#include "platform/net/Http.h"
#include "tests/support/RunUntil.h"

#include <QCoreApplication>
#include <QNetworkAccessManager>

namespace test {

void settleNetwork()
{
    if (!qApp->findChild<QNetworkAccessManager*>())
        return;
    // Each thread works in order, so when it has refused one more request, it has finished everything before
    // that.
    for (const bool isPicture : {false, true}) {
        const auto last = platform::make<platform::HttpLoad>();
        last->get({.address = u"http://127.0.0.1:1/", .isPicture = isPicture});
        runUntil([&] { return !last->isOpen(); });
    }
}

}  // namespace test
