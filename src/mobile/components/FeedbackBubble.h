#pragma once

#include "mobile/Platform.h"
#include "platform/control/window/Callout.h"

#include <functional>

namespace platform {
class Label;
}

namespace mobile {

// A bubble that says something about what a finger rests on: a fixed text, or a value that is asked for each
// time. It only has to be made: the target keeps it alive, and it answers each press there. It vanishes with
// the first move, unless it tracks; then it follows the target.
class FeedbackBubble : public platform::Callout
{
    CLASS_NAME(FeedbackBubble, platform::Callout, "quorvane.mobile.components.FeedbackBubble")
public:
    using Source = std::function<Value()>;

    FeedbackBubble() = default;
    FeedbackBubble(platform::Component& target, const Text& text, Position horizontal = Position::middle);
    FeedbackBubble(platform::Component& target, Source source, Position horizontal = Position::middle);

    // Installs these bubbles as the `Feedback` of the floors below.
    static void install();

    // Takes effect with the next press.
    void setTrackMove(bool tracks) { tracksMove_ = tracks; }

protected:
    void commitProperties() override;
    Ref<platform::Skin> makeSkin() const override;
    platform::Size scaleFor(const platform::DisplayObject& owner) const override;
    platform::Point placeFor(const platform::Rect& owner, platform::Size size) const override;

private:
    void updateText();
    void pressed();
    void held();
    void moved();
    void end();

    Weak<platform::Component> target_;
    Source source_;
    Ref<platform::Label> label_;
    bool tracksMove_ = false;
    // Whether it tracks the current press.
    bool isTracking_ = false;
};

}  // namespace mobile
