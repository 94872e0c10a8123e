#include "platform/control/FocusRing.h"

#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

namespace platform {

namespace {

const Name kRing = u"focusRing";

}  // namespace

void FocusRing::serve(Component& host)
{
    host.listen(on::focusIn, Handler(&host, kRing, [&host](Event& event) {
                    if (event.target != &host || !dynamic_cast<FocusEvent&>(event).byKey)
                        return;
                    const Ref<FocusRing> ring = make<FocusRing>();
                    host.addChild(ring);
                    host.listen(on::updateComplete, Handler(ring.get(), &FocusRing::draw));
                    ring->draw();
                }));
    host.listen(on::focusOut, Handler(&host, kRing, [&host](Event& event) {
                    if (event.target != &host)
                        return;
                    for (const Ref<DisplayObject>& child : std::vector(host.children())) {
                        if (isExactly<FocusRing>(*child))
                            host.removeChild(child.get());
                    }
                }));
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
    surface().lineStyle({.width = line, .colour = rgb24(host->styleNumber(u"focusColor")), .snapped = true});
    surface().roundRect(-edge, -edge, host->width() + 2 * edge - line, host->height() + 2 * edge - line,
                        corner, corner);
}

}  // namespace platform
