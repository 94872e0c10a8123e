#pragma once

#include "mobile/components/GlassyCallout.h"

namespace mobile {

class ActionButton;

// The buttons that didn't fit on the toolbar, in a callout above it. It closes when one of them has run, and
// at a press outside.
class ActionCallout : public GlassyCallout
{
    CLASS_NAME(ActionCallout, GlassyCallout, "quorvane.mobile.components.ActionCallout")

public:
    // All buttons have the same size. On a narrow screen they take several rows.
    explicit ActionCallout(const std::vector<Ref<ActionButton>>& buttons = {}, double iOSGap = 0);

    void open(platform::DisplayObject* owner,
              platform::PopUps::Mode mode = platform::PopUps::Mode::plain) override;
    void close(bool commit = false, const Value& data = {}) override;

protected:
    Ref<platform::Skin> makeSkin() const override;

private:
    void pressedAnywhere(Event& event);
    void released(Event& event);
};

}  // namespace mobile
