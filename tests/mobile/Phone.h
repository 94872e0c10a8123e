#pragma once

#include "fl/ContextManager.h"
#include "mobile/Platform.h"
#include "mobile/components/TouchComponents.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"
#include "tests/support/Harness.h"
#include "tests/support/RecordingServer.h"
#include "tests/support/RunUntil.h"

namespace mobile {

// A phone that shows screens, and the server that it talks to.
class Phone
{
public:
    explicit Phone(double width = 360, double height = 640, int density = 160)
        : harness(width, height, density)
    {
        installTouchComponents();
        platform::TransitionCover::duration = 0;
        fl::ContextManager::clearStringProcessed();
        fl::ContextManager::setUri(Text(server.address()));
        navigator->setPercentWidth(100);
        navigator->setPercentHeight(100);
        harness.show(navigator);
    }
    ~Phone()
    {
        fl::ContextManager::setUri({});
        platform::TransitionCover::duration = 150;
    }

    // The screen that shows once everything has come to rest.
    template <class Screen>
    Screen& show(const Ref<Record>& data = {})
    {
        navigator->push({&Screen::kClass}, data);
        harness.settle();
        return dynamic_cast<Screen&>(*navigator->active());
    }
    // Runs until the server has got that many requests.
    [[nodiscard]] bool waitFor(int requests)
    {
        return test::runUntil([&] { return server.count() >= requests; });
    }

    platform::Harness harness;
    test::RecordingServer server;
    const Ref<platform::Navigator> navigator = make<platform::Navigator>();
};

}  // namespace mobile
