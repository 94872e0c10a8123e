#include "platform/control/KeyTaps.h"

#include "platform/control/FocusRing.h"
#include "platform/display/Component.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace platform {

namespace {

void keyPressed(Component& host, KeyEvent& event)
{
    if (event.target == &host && (event.code == key::space || event.code == key::enter))
        event.take(host);
}

// Moving the focus away while the key is down cancels the tap.
void keyReleased(Component& host, const KeyEvent& event)
{
    if (event.owner == &host && host.hasFocus())
        tapByKey(host);
}

}  // namespace

void addKeyTaps(Component& host)
{
    host.setCanFocus(true);
    host.listen(on::keyDown, Handler(&host, u"keyTaps", [&host](Event& event) {
                    keyPressed(host, dynamic_cast<KeyEvent&>(event));
                }));
    host.listen(on::keyUp, Handler(&host, u"keyTaps", [&host](Event& event) {
                    keyReleased(host, dynamic_cast<KeyEvent&>(event));
                }));
    FocusRing::showOnKeyFocus(host);
}

void tapByKey(Component& component)
{
    Stage* stage = component.stage();
    if (!stage || stage->pointer().isDown())
        return;
    const Point middle = component.localToStage({component.width() / 2, component.height() / 2});
    const Component* hit = stage->pointer().target(middle);
    if (!hit || !hit->isInside(&component))
        return;
    // Without a time it is never the second half of a double tap, which may count for nothing.
    stage->pointer().press(middle, Pointer::Source::mouse, {}, kNaN);
    stage->pointer().release(middle, Pointer::Source::mouse, {}, kNaN);
}

}  // namespace platform
