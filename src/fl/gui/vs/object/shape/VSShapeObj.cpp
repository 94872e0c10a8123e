#include "fl/gui/vs/object/shape/VSShapeObj.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/ShapeVSAssemblyInfo.h"
#include "fl/gui/resize/PixelResizeBox.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/base/design/ObjectMover.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/display/Surface.h"

namespace fl {

VSShapeObj::VSShapeObj()
{
    setCanFocus(false);
}

bool VSShapeObj::islocked() const
{
    const auto* info = infoAs<ShapeVSAssemblyInfo>();
    return info && info->isLocked();
}

void VSShapeObj::setLocked(bool locked)
{
    if (auto* info = infoAs<ShapeVSAssemblyInfo>())
        info->setLocked(locked);
}

double VSShapeObj::getLineStyle() const
{
    const auto* info = infoAs<ShapeVSAssemblyInfo>();
    return info ? info->getLineStyle() : kNaN;
}

double VSShapeObj::getForeground() const
{
    const Ref<VSCompositeFormat> format = getFormat();
    return format ? format->getForeground() : 0;
}

void VSShapeObj::paintObject()
{
    VSFloatableObj::paintObject();
    paintShape({0, 0, width(), height()});
    const auto* info = infoAs<ShapeVSAssemblyInfo>();
    using Filters = std::vector<platform::Filter>;
    setFilters(info && info->isShadow()
                   ? Filters{platform::DropShadow{.distance = 6, .angle = 25, .alpha = 0.5, .passes = 2}}
                   : Filters());
}

void VSShapeObj::beginFill()
{
    const Ref<VSCompositeFormat> format = getFormat();
    surface().noLine();
    if (!format || std::isnan(format->getBackground()))
        return surface().fill(0xFFFFFF, 0);
    surface().fill(platform::rgb24(format->getBackground()),
                   std::isnan(format->getAlpha()) ? 1 : format->getAlpha() / 100);
}

// ---- Moved and resized: by an author, and as a part of an annotation.

Ref<AbstractResizeBox> VSShapeObj::createResizeBox()
{
    const Ref<PixelResizeBox> box = make<PixelResizeBox>(this);
    box->setSupportsShift(true);
    box->listen(PixelResizeBox::OBJECT_IMMEDIATE_RESIZE, Handler(this, &VSShapeObj::shapeResized));
    return box;
}

void VSShapeObj::refreshResizeBox()
{
    if (!getResizeBox())
        return;
    getResizeBox()->refresh({}, false);
    paintObject();
}

void VSShapeObj::shapeResized()
{
    const Rect region = getResizeBox()->getRegion(false);
    surface().clear();
    paintShape({region.x - x(), region.y - y(), region.width, region.height});
}

void VSShapeObj::processResize(ResizeBoxMoveEvent& event, bool, const Ref<EventArray>& events)
{
    // From now on the place of the shape is given by its cell and its offset.
    if (auto* info = infoAs<ShapeVSAssemblyInfo>(); info && event.resized()) {
        info->setPixelPosition({});
        // Without a size in the info, any box counts as a change. A release sends two notices, of which only
        // the first one must count like that.
        if (event.moved() && ObjectMover::of(*this).boxCell())
            info->setPixelSize({});
    }
    processResize0(event, events);
}

void VSShapeObj::processMoveResize(bool leftTab, const std::optional<Position>& cell,
                                   ResizeBoxMoveEvent& event, const Ref<EventArray>& events)
{
    VSFloatableObj::processMoveResize(leftTab, cell, event, events);
    // The shape stays where it was dropped until the server answers, unless only the server can tell its
    // place.
    if (getAssemblyInfo() && !getAssemblyInfo()->getPixelPosition() && !layoutPosition() &&
        !as<VSAnnotationLine>(this))
        processInfoOnUpdate();
}

void VSShapeObj::createMenu(ObjectMenu& menu)
{
    if (!isPermitted(EDIT))
        menu.add(createPropertyAction());
    VSFloatableObj::createMenu(menu);
}

// ---- The two that are filled.

double VSRectangleObj::getRoundCorner() const
{
    const auto* info = infoAs<RectangleVSAssemblyInfo>();
    return info && info->getRoundCorner() > 0 ? info->getRoundCorner() : 0;
}

void VSRectangleObj::paintShape(const Rect& box)
{
    const double corner = getRoundCorner();
    beginFill();
    surface().roundRect(box.x + 1, box.y + 1, box.width - 1, box.height - 1, corner, corner);
    surface().endFill();
    GUITool::drawRect(surface(), box.x, box.y, box.width, box.height, corner, getLineStyle(),
                      getForeground());
}

void VSOvalObj::paintShape(const Rect& box)
{
    beginFill();
    surface().ellipse(box.x, box.y, box.width, box.height);
    surface().endFill();
    GUITool::drawOval(surface(), box.x, box.y, box.width, box.height, getLineStyle(), getForeground());
}

}  // namespace fl
