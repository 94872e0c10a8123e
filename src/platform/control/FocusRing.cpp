#include "platform/control/FocusRing.h"

#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <algorithm>

namespace platform {

namespace {

const Name kRing = u"focusRing";

bool isRinged(const Component& component)
{
    return std::ranges::any_of(component.children(),
                               [](const Ref<DisplayObject>& child) { return isExactly<FocusRing>(*child); });
}

}  // namespace

void FocusRing::showOnKeyFocus(Component& host)
{
    host.listen(on::focusIn, Handler(&host, kRing, [&host](Event& event) {
                    const auto* part = dynamic_cast<const Component*>(event.target.get());
                    if (part != host.focusPart() || !dynamic_cast<FocusEvent&>(event).byKey)
                        return;
                    // A control inside the host may show it already.
                    while (part != &host && !isRinged(*part))
                        part = part->parent();
                    if (part == &host)
                        show(host);
                }));
}

void FocusRing::show(Component& focused)
{
    if (isRinged(focused))
        return;
    const Ref<FocusRing> ring = make<FocusRing>();
    focused.addChild(ring);
    focused.listen(on::updateComplete, Handler(ring.get(), &FocusRing::draw));
    focused.listen(on::focusOut, Handler(ring.get(), &FocusRing::hide));
    // By then the control has been scrolled into sight.
    nextFrame({ring.get(), &FocusRing::draw});
}

void FocusRing::hide()
{
    if (parent() && !parent()->focusPart()->hasFocus())
        parent()->removeChild(this);
}

void FocusRing::draw()
{
    const Component* host = parent();
    if (!host || !stage())
        return;
    const double line = 2 * lineWidth(*host);
    // The ring stays within the screen, since a control may reach its edge.
    const Rect place = mapped(host->toStage().inverted(), {0, 0, stage()->width(), stage()->height()});
    const double gap = host->styleNumber(u"focusGap", 0) + line;
    const double least = std::min(gap, 0.0);
    const double across = std::max(least, std::min({gap, -place.x, place.right() - host->width()}));
    const double along = std::max(least, std::min({gap, -place.y, place.bottom() - host->height()}));
    const double corner = 2 * (host->styleNumber(u"cornerRadius", 0) + gap);
    setTakesPointer(false);
    surface().clear();
    // A snapped line is painted to the right of its coordinate, or below it.
    const auto ring = [&](double width, std::uint32_t colour) {
        const double rim = (width - line) / 2;
        surface().lineStyle({.width = width, .colour = colour, .snapped = true});
        surface().roundRect(-across - rim, -along - rim, host->width() + 2 * across - line,
                            host->height() + 2 * along - line, corner, corner);
    };
    // The light rim keeps it visible on a background of its own colour.
    ring(3 * line, 0xFFFFFF);
    ring(line, rgb24(host->styleNumber(u"focusColor")));
}

}  // namespace platform
