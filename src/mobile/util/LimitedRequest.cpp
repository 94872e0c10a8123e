/*
 * Starts a timer that fires once before the request is sent and stops it when the request ends,
 * before `over` runs.
 */
#include "mobile/util/LimitedRequest.h"

namespace mobile {

void executeWithin(double milliseconds, const Ref<fl::XMLWebHandler>& request,
                   const Callback<fl::XMLWebHandler&>& over)
{
    const auto limit =
        make<Timer>(milliseconds, 1, Callback<>(request.get(), &fl::XMLWebHandler::cancelCommunication));
    limit->start();
    request->executeCommunication([=](fl::XMLWebHandler& ended) {
        limit->stop();
        over(ended);
    });
}

}  // namespace mobile
