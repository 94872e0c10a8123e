#include "fl/widget/base/HitMargin.h"

#include "platform/display/Component.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Edges;

namespace {

Rect areaOf(const platform::Component& component, const Edges& margin)
{
    return {-margin.left, -margin.top, margin.left + component.width() + margin.right,
            margin.top + component.height() + margin.bottom};
}

}  // namespace

void own::paintHitMargin(platform::Component& component, const Edges& margin)
{
    if (component.surfaceIfAny())
        component.surface().clear();
    // Without a margin, the component's own rectangle is enough. There are hundreds of icons, and none of
    // them then needs a surface.
    component.setHitWhole(true);
    if (margin == Edges())
        return;
    const Rect area = areaOf(component, margin);
    component.surface().fill(0xFFFFFF, 0);
    component.surface().rect(area.x, area.y, area.width, area.height);
    component.surface().endFill();
}

bool own::isPointerWithin(const platform::Component& component, const Edges& margin)
{
    platform::Stage* stage = component.stage();
    return stage && areaOf(component, margin).contains(stage->pointer().placeIn(component));
}

}  // namespace fl
