#pragma once

#include "mobile/components/GlassyCallout.h"

namespace platform {
class KeyEvent;
class PointerEvent;
class WheelGroup;
}  // namespace platform

namespace mobile {

// A callout with wheels. It has no cancel: however it closes, its owner takes what the wheels show, and one
// that still turns has settled by then. The glass below it can't be seen.
class WheelCallout : public GlassyCallout
{
    CLASS_NAME(WheelCallout, GlassyCallout, "quorvane.mobile.components.WheelCallout")
public:
    WheelCallout();

    void close(bool commit = false, const Value& data = {}) override;

protected:
    // Fills the callout.
    void setWheels(const Ref<platform::WheelGroup>& wheels);
    platform::WheelGroup* wheels() const;
    // For wheels of texts.
    static Ref<platform::WheelGroup> makeGroup();

    // A tap on the row that is selected.
    virtual void selectedRowTapped() { close(); }

private:
    void wheelsClicked(platform::PointerEvent& event);
    void wheelKeyPressed(platform::KeyEvent& event);

    Ref<platform::WheelGroup> wheels_;
};

}  // namespace mobile
