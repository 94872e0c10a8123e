#pragma once

#include "mobile/components/GlassyCallout.h"

namespace platform {
class ListBox;
class PointerEvent;
}  // namespace platform

namespace mobile {

// The viewsheets that were opened before the last one. A tap on one sends `MobileEvent::OPEN_VIEWSHEET` with
// its `entry`; a long press shows its whole path.
class RecentOpenFileCallout : public GlassyCallout
{
    CLASS_NAME(RecentOpenFileCallout, GlassyCallout, "quorvane.mobile.views.callout.RecentOpenFileCallout")
public:
    // The number of rows in sight.
    static constexpr int RECENT_FILE_COUNT = 5;

    RecentOpenFileCallout();

    void close(bool commit = false, const Value& data = {}) override;

protected:
    void createChildren() override;

private:
    void chosen();
    void pressed(platform::PointerEvent& event);
    void showTip();
    void hideTip();

    const Ref<platform::ListBox> list_;
    // The path in the row that was pressed last.
    Text path_;
    Ref<platform::Component> tip_;
};

}  // namespace mobile
