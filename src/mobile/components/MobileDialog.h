#pragma once

#include "mobile/Platform.h"
#include "platform/control/window/PopUpContainer.h"

namespace mobile {

// A window in the middle of the screen, where it stays when the device is turned; never higher than that.
// Opened modal, it dims all else.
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
