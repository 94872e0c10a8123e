#include "platform/control/FocusRing.h"

#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

#include <algorithm>

namespace platform {

namespace {

const Name kRing = u"focusRing";

}  // namespace

void FocusRing::serve(Component& host)
{
    host.listen(on::focusIn, Handler(&host, kRing, [&host](Event& event) {
                    if (event.target == host.focusPart() && dynamic_cast<FocusEvent&>(event).byKey)
                        show(host);
                }));
}

void FocusRing::show(Component& focused)
{
    const auto isRing = [](const Ref<DisplayObject>& child) { return isExactly<FocusRing>(*child); };
    if (std::any_of(focused.children().begin(), focused.children().end(), isRing))
        return;
    const Ref<FocusRing> ring = make<FocusRing>();
    focused.addChild(ring);
    focused.listen(on::updateComplete, Handler(ring.get(), &FocusRing::draw));
    focused.listen(on::focusOut, Handler(ring.get(), &FocusRing::hide));
    ring->draw();
}

void FocusRing::hide()
{
    if (parent() && !parent()->focusPart()->hasFocus())
        parent()->removeChild(this);
}

void FocusRing::draw()
{
    const Component* host = parent();
    if (!host)
        return;
    const double line = 2 * lineWidth(*host);
    const double edge = host->styleNumber(u"focusGap", 0) + line;
    const double corner = 2 * (host->styleNumber(u"cornerRadius", 0) + edge);
    setTakesPointer(false);
    surface().clear();
    const auto ring = [&](double width, std::uint32_t colour) {
        surface().lineStyle({.width = width, .colour = colour, .snapped = true});
        surface().roundRect(-edge, -edge, host->width() + 2 * edge - line, host->height() + 2 * edge - line,
                            corner, corner);
    };
    // The rim sets it off from a ground of its own colour.
    ring(2 * line, 0xFFFFFF);
    ring(line, rgb24(host->styleNumber(u"focusColor")));
}

}  // namespace platform
