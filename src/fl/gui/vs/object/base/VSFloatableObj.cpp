/*
 * Works out the place and size of views that carry a pixel offset and a pixel size of their own,
 * and leaves the other cases to the rules of the base class. An info that equals the one sent with
 * the last move causes only a new layout, as long as the size that was shown still fits.
 */
#include "fl/gui/vs/object/base/VSFloatableObj.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/gui/ws/MiniToolbar.h"
#include "fl/widget/tools/LineStyles.h"

namespace fl {

void VSFloatableObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    if (sentInfo_ && sentInfo_->equals(info)) {
        // This only stores the info, which has to come first because getPixelSize() reads it. If
        // the size differs from the shown one, the full path below runs after all.
        VSObject::setAssemblyInfo(info);
        if (getPixelSize() == shownSize_) {
            sentInfo_.reset();
            return layoutVSObject();
        }
    }
    VSObjectObj::setAssemblyInfo(info);
}

void VSFloatableObj::processInfoChanged()
{
    VSObjectObj::processInfoChanged();
    // Recorded after the base class has processed the info, for the comparison in
    // setAssemblyInfo().
    shownSize_ = getDisplaySize();
}

Position VSFloatableObj::getPixelPosition() const
{
    if (!isInContext() || !shouldInLayout())
        return {};
    // The place from the device layout is complete in itself. The base class would return it too,
    // and the offset would then be added to it.
    if (const std::optional<Position> place = layoutPosition(); place && !isFloating())
        return *place;
    const auto* info = infoAs<FloatableVSAssemblyInfo>();
    const Position offset = (info ? info->getPixelOffset() : std::nullopt).value_or(Position());
    const Position corner = VSObjectObj::getPixelPosition();
    return {corner.x + offset.x, corner.y + offset.y};
}

Dimension VSFloatableObj::getPixelSize() const
{
    const auto* info = infoAs<FloatableVSAssemblyInfo>();
    // The view's own size gives way in max mode and to a size from the layout, both of which the
    // base class handles.
    const std::optional<Dimension> own =
        info && !isInMaxMode() && !layoutSize() ? info->getPixelSize() : std::nullopt;
    return own ? *own : VSObjectObj::getPixelSize();
}

void VSFloatableObj::drawBorders()
{
    const Ref<VSCompositeFormat> format = getFormat();
    const std::optional<Insets> borders = format ? format->getBorders() : std::nullopt;
    if (!borders)
        return;
    const auto inset = [](int style) { return GUITool::getLineWidth(style) > 1 ? 0.5 : 0; };
    VSUtil::drawBorders(surface(), 0, 0, width() - inset(borders->right), height() - inset(borders->bottom),
                        borders, format->getBorderColors());
}

void VSFloatableObj::layoutToolbar(MiniToolbar& toolbar)
{
    const EVPane* pane = getVSContext();
    if (!pane)
        return;
    const double bar = pane->getScrollPane() ? pane->getScrollPane()->barRoom().width : 0;
    // What is left of the pane to the right of the view's left edge. With a pane of 800, a left
    // edge at 600 and a bar of 16, this is 184. A toolbar of 100 on a view of 300 then goes to x =
    // 84.
    const double room = pane->width() - pane->stageToLocal(localToStage({})).x - bar;
    if (room < width() && room > toolbar.measuredWidth())
        toolbar.move(room - toolbar.measuredWidth(), 1);
    else
        toolbar.move(getContentX() + getContentWidth() - toolbar.measuredWidth(), getContentY() + 1);
}

}  // namespace fl
