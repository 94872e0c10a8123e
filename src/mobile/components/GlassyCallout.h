#pragma once

#include "mobile/Platform.h"
#include "platform/control/window/Callout.h"

namespace mobile {

// The base of the touch client's callouts. When opened modal, it lies on a pane of glass over the whole
// screen, and a press on the glass closes it. So do BACK, Escape, HOME and the end of its owner. The styles
// `glassColor` and `glassAlpha` are the look of the glass.
//
// When it opens for the first time, it fetches its texts; then `localize` and `populate` run.
class GlassyCallout : public platform::Callout
{
    CLASS_NAME(GlassyCallout, platform::Callout, "quorvane.mobile.components.GlassyCallout")
public:
    GlassyCallout();

    virtual List<Text> getIDs() const;
    virtual void localize() {}
    virtual void populate() {}

    // An override that adds steps calls this first.
    void open(platform::DisplayObject* owner,
              platform::PopUps::Mode mode = platform::PopUps::Mode::plain) override;
    void close(bool commit = false, const Value& data = {}) override;

protected:
    Ref<platform::Skin> makeSkin() const override;

private:
    void created();
    void keyPressed(platform::KeyEvent& event);
    void pressedBeside() { close(); }
    void ownerLeft() { close(); }
};

}  // namespace mobile
