#pragma once

#include "mobile/Platform.h"
#include "platform/control/window/PopUpContainer.h"

namespace mobile {

// A window in the middle of the screen, even after the device was turned, and never higher than the screen.
// When opened modal, it dims everything else.
class MobileDialog : public platform::PopUpContainer
{
    CLASS_NAME(MobileDialog, platform::PopUpContainer, "quorvane.mobile.components.MobileDialog")
public:
    void open(platform::DisplayObject* owner,
              platform::PopUps::Mode mode = platform::PopUps::Mode::plain) override;
    void close(bool commit = false, const Value& data = {}) override;

protected:
    void updateDisplayList(double width, double height) override;

private:
    void stageResized();
    void center();
};

}  // namespace mobile
