#include "fl/gui/vs/object/chart/Title.h"

#include "fl/graph/region/AxisAreas.h"
#include "fl/util/Codings.h"
#include "platform/control/DragManager.h"

namespace fl {

void Title::constructed()
{
    ChartUIComponent::constructed();
    listen(on::tap, Handler(this, &Title::tapped));
    listen(on::move, Handler(this, &Title::hovered));
    listen(on::leave, Handler(this, &Title::left));
}

Text Title::getImageName() const
{
    return u"&aname=" + Tool::byteEncode(areaAs<TitleArea>()->getAxisType() + u"_title");
}

void Title::tapped(platform::PointerEvent& event)
{
    selectArea(getDataArea(), {.ctrl = event.ctrl});
}

void Title::hovered()
{
    const auto* title = areaAs<TitleArea>();
    if (!title || platform::DragManager::isDragging() || std::exchange(hasIn_, true))
        return;
    setRolledOver(getDataArea());
    if (title->isTruncated())
        showTip(Tool::escapeHtmlText(title->getTitleName()));
}

void Title::left()
{
    hasIn_ = false;
    setRolledOver({});
    cancelTip();
}

}  // namespace fl
