#pragma once

#include "mobile/Platform.h"
#include "platform/control/window/PopUpContainer.h"

namespace platform {
class Label;
}

namespace mobile {

// A short message near the bottom of the screen, which vanishes by itself and lets touches through. Its look
// is the declaration "ToastStyle".
class Toast : public platform::PopUpContainer
{
    CLASS_NAME(Toast, platform::PopUpContainer, "quorvane.mobile.components.Toast")
public:
    static Ref<Toast> makeText(const Text& text, double milliseconds = 2000);

    void show();
    void hide() { close(); }

protected:
    void updateDisplayList(double width, double height) override;

private:
    void place();

    Ref<platform::Label> label_;
    Ref<Timer> timer_;
};

}  // namespace mobile
