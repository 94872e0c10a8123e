#pragma once

#include "mobile/components/GlassyCallout.h"

namespace platform {
class KeyEvent;
class PointerEvent;
class WheelGroup;
}  // namespace platform

namespace mobile {

// A callout with wheels. It can't be cancelled: however it closes, its owner takes what the wheels show. A
// wheel that is still turning has settled by then. The glass below it is invisible.
class WheelCallout : public GlassyCallout
{
    CLASS_NAME(WheelCallout, GlassyCallout, "quorvane.mobile.components.WheelCallout")
public:
    WheelCallout();

    void close(bool commit = false, const Value& data = {}) override;

protected:
    // Makes these wheels the content of the callout.
    void setWheels(const Ref<platform::WheelGroup>& wheels);
    platform::WheelGroup* wheels() const;
    // Makes a group for wheels of texts.
    static Ref<platform::WheelGroup> makeGroup();

    // Called for a tap on the selected row.
    virtual void selectedRowTapped() { close(); }

private:
    void wheelsClicked(platform::PointerEvent& event);
    void wheelKeyPressed(platform::KeyEvent& event);

    Ref<platform::WheelGroup> wheels_;
};

}  // namespace mobile
