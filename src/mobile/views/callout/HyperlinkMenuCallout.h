#pragma once

#include "fl/gui/vs/util/Hyperlinks.h"
#include "mobile/components/GlassyCallout.h"

namespace platform {
class ListBox;
class PointerEvent;
}  // namespace platform

namespace mobile {

// The links of an object, a cell or a point of a chart, beside the finger. Choosing a link closes the menu
// and follows the link; a press outside only closes it.
class HyperlinkMenuCallout : public GlassyCallout
{
    CLASS_NAME(HyperlinkMenuCallout, GlassyCallout, "quorvane.mobile.views.callout.HyperlinkMenuCallout")
public:
    static constexpr int VISIBLE_HYPERLINKS_COUNT = 5;

    explicit HyperlinkMenuCallout(const std::vector<fl::HyperlinkItem>& hyperlinks = {});

    // Makes this the link menu of all views.
    static void install();

    void open(platform::DisplayObject* owner,
              platform::PopUps::Mode mode = platform::PopUps::Mode::plain) override;
    void close(bool commit = false, const Value& data = {}) override;

protected:
    void createChildren() override;
    Ref<platform::Skin> makeSkin() const override;
    platform::Size scaleFor(const platform::DisplayObject&) const override { return {1, 1}; }
    platform::Point placeFor(const platform::Rect& owner, platform::Size size) const override;
    Arrow arrowFor(const platform::Rect&, const platform::Rect&) const override { return Arrow::none; }

private:
    void pressedAnywhere(platform::PointerEvent& event);
    void chosen();

    const std::vector<fl::HyperlinkItem> hyperlinks_;
    const Ref<platform::ListBox> hyperlinkList_;
    platform::Point touch_;
};

}  // namespace mobile
