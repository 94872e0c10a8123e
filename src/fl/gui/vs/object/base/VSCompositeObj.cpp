/*
 * Lays out a title row above the parts of a view, and lets a drag across the parts select a range.
 * Sizes come from the base class, are scaled with the pane's fonts, and lose the title row when a
 * hidden title gives it up. New info passes through resetTitle, which refreshes the title cell's
 * size, text, format and borders. A range starts in rangePressed, grows in rangeDragged and
 * reaches selectRange in rangeReleased; startPoint_ is set only while such a drag is under way.
 */
#include "fl/gui/vs/object/base/VSCompositeObj.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Marks.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// A smaller reach makes no range.
constexpr double kRangeReach = 2;

double fontScaleOf(const EVPane* pane)
{
    // A NaN scale would turn each height and width computed from it into NaN.
    return pane && !std::isnan(pane->getRScaleFont()) ? pane->getRScaleFont() : 1;
}

std::optional<Insets> bordersOf(const VSObject& view)
{
    const Ref<VSCompositeFormat> format = view.getFormat();
    return format ? format->getBorders() : std::nullopt;
}

int wider(int a, int b)
{
    // The arguments are line styles, so their widths are compared and not their codes. On a tie
    // the first one stays.
    return GUITool::getLineWidth(b) > GUITool::getLineWidth(a) ? b : a;
}

}  // namespace

VSCompositeObj::VSCompositeObj() : titleCell_(make<VSTitleCell>())
{
    titleCell_->setCanFocus(false);
}

void VSCompositeObj::createChildren()
{
    VSObjectObj::createChildren();
    addChild(titleCell_);
    listen(on::press, Handler(this, &VSCompositeObj::rangePressed));
}

void VSCompositeObj::processInfoChanged()
{
    VSObjectObj::processInfoChanged();
    resetTitle();
    if (isPermitted(EDIT))
        serveTitleDesign();
}

void VSCompositeObj::clear()
{
    cancelRangeSelection0();
    VSObjectObj::clear();
    titleCell_->clear();
    // paintRange adds the shape to the view only when it creates it, so a shape kept after its
    // removal from the view would not appear again.
    rangeShape_.reset();
}

// ---- Rows.

double VSCompositeObj::getRowHeight(int row) const
{
    const double scale = fontScaleOf(getVSContext());
    // At a scale of 0.8, a row of 20 becomes 16, but stays 20 in a group of buttons. At 1.5 both
    // become 30.
    return VSObjectObj::getRowHeight(row) * (isCompound() ? std::max(scale, 1.0) : scale);
}

double VSCompositeObj::getColWidth(int col) const
{
    return VSObjectObj::getColWidth(col) * fontScaleOf(getVSContext());
}

bool VSCompositeObj::givesUpTitleRow() const
{
    return !isTitleVisible() && !isPermitted(EDIT) && !isCompound();
}

double VSCompositeObj::getRealTitleRowHeight() const
{
    // In a current selection the container sets the heights, with its row 1 for titles and row 2
    // for data, so that the children line up. Elsewhere the view's own rows 0 and 1 serve.
    const double row = isInCurrentSelection() ? getContainer()->getRowHeight(1) : getRowHeight(0);
    // This asks the base class for the size, since the override in this class calls back here and
    // would recurse without end. The limit also keeps that override from returning a negative
    // height.
    return std::min(row, VSObjectObj::getPixelSize().height);
}

double VSCompositeObj::getTitleRowHeight() const
{
    return givesUpTitleRow() ? 0 : getRealTitleRowHeight();
}

double VSCompositeObj::getDataRowHeight() const
{
    return isInCurrentSelection() ? getContainer()->getRowHeight(2) : getRowHeight(1);
}

Position VSCompositeObj::getPixelPosition() const
{
    Position place = VSObjectObj::getPixelPosition();
    // The view moves down by the row that getPixelSize takes off, so its lower edge stays put:
    // with a hidden title of 20, a view at 100 with a height of 200 goes to 120 with 180. In the
    // excepted cases only the height shrinks.
    if (givesUpTitleRow() && !isInCurrentSelection() && !isFloating() && !layoutPosition())
        place.y += getRealTitleRowHeight();
    return place;
}

Dimension VSCompositeObj::getPixelSize() const
{
    Dimension size = VSObjectObj::getPixelSize();
    if (givesUpTitleRow())
        size.height -= getRealTitleRowHeight();
    return size;
}

// ---- The title.

VSTitleCell& VSCompositeObj::titleCell() const
{
    return *titleCell_;
}

const Ref<TableDataPath>& VSCompositeObj::titlePath()
{
    static const Ref<TableDataPath> path = make<TableDataPath>(-1, TableDataPath::TITLE);
    return path;
}

Ref<TableDataPath> VSCompositeObj::getTableDataPath(const Object&) const
{
    return {};
}

bool VSCompositeObj::isTitleVisible() const
{
    const auto* info = infoAs<TitleHolder>();
    // Info that holds no title counts as having a visible one, so the row is kept, while
    // getTitleText returns an empty text.
    return !info || info->isTitleVisible();
}

Text VSCompositeObj::getTitleText(bool evaluated) const
{
    const auto* info = infoAs<TitleHolder>();
    if (!info)
        return {};
    return evaluated ? info->getTitle() : info->getTitleValue();
}

Ref<VSCompositeFormat> VSCompositeObj::getTitleFormat() const
{
    const Ref<VSAssemblyInfo>& info = getAssemblyInfo();
    return info && info->getFormatInfo() ? info->getFormatInfo()->getFormat(*titlePath(), false) : nullptr;
}

void VSCompositeObj::resetTitle()
{
    if (!getAssemblyInfo())
        return;
    // The visibility is settled first, and the cell then gets the height of getTitleRowHeight,
    // which is 0 when the row is given up.
    resetTitleVisible();
    titleCell_->setActualSize(width(), getTitleRowHeight());
    titleCell_->setText(getTitleText());
    resetActions();
    titleCell_->setFormat(getTitleFormat());
    titleCell_->forceToolbarVisible(getAssemblyInfo()->isActionVisible(u"Toolbar:fixed"));

    std::optional<Insets> borders = bordersOf(*this);
    if (borders) {
        // The title has the view's border at its top and sides only, as the parts follow below it.
        borders->bottom = 0;
        if (const std::optional<Insets> outer =
                isInCurrentSelection() ? bordersOf(*getContainer()) : std::nullopt) {
            // Within a current selection, the wider of the child's and the container's lines is
            // drawn at each side.
            borders->left = wider(borders->left, outer->left);
            borders->right = wider(borders->right, outer->right);
        }
    }
    titleCell_->setOuterBorders(borders);
}

void VSCompositeObj::resetTitleVisible()
{
    // Authors still see titles that they have hidden.
    const bool isFaded = !isTitleVisible() && isPermitted(EDIT);
    titleCell_->setVisible(isTitleVisible() || isFaded);
    titleCell_->setOpacity(isFaded ? 0.65 : 1);
    using Filters = std::vector<platform::Filter>;
    titleCell_->setFilters(isFaded ? Filters{platform::Blur{1, 1, 3}} : Filters());
}

Actions VSCompositeObj::checkActionVisible(const Actions& actions) const
{
    // Without a visible title, only an author gets any actions.
    return isTitleVisible() || isPermitted(EDIT) ? VSObjectObj::checkActionVisible(actions) : Actions();
}

void VSCompositeObj::thisRollOver(PointerEvent& event)
{
    if (DragManager::isDragging())
        return;
    VSObjectObj::thisRollOver(event);
    titleCell_->setToolbarVisible(isEnabled());
    titleCell_->layoutToolbar();
}

void VSCompositeObj::thisRollOut(PointerEvent& event)
{
    VSObjectObj::thisRollOut(event);
    titleCell_->setToolbarVisible(false);
}

void VSCompositeObj::drawTipBackground(platform::Surface& surface)
{
    platform::Rect box = getContentBounds();
    // The box shrinks to the parts only when a format gives borders that equal the default Insets.
    // A view without a format or borders keeps its full content box.
    if (bordersOf(*this) == Insets())
        box.height = getCellContentHeight();
    fillTipBackground(surface, box);
}

// ---- Its parts.

bool VSCompositeObj::setSelected(bool selected, bool part, bool withContainer)
{
    // Only selecting a part keeps the selected cells. Selecting the view as a whole, or
    // deselecting it, clears them.
    if (!(selected && part))
        clearSelectedCells();
    return VSObjectObj::setSelected(selected, part, withContainer);
}

bool VSCompositeObj::isTitleSelected() const
{
    return titleCell_->isSelected();
}

bool VSCompositeObj::isPartSelected() const
{
    return isTitleSelected() || !getSelectedCells().empty();
}

void VSCompositeObj::clearSelectedCells()
{
    // Only the title is known here. A view that overrides getSelectedCells has to clear those
    // cells in its own override, or isPartSelected stays true.
    if (isTitleSelected())
        titleCell_->setSelected(false);
}

void VSCompositeObj::rangePressed(PointerEvent& event)
{
    if (!isRangeSelection() || DragManager::isDragging() || !isEnabled() || !stage())
        return;
    // This comes before the test for Ctrl, so a Ctrl press outside the title also deselects it,
    // though it starts no range.
    if (isTitleSelected() && !titleCell_->mouseIn())
        titleCell_->setSelected(false);
    const platform::Point place = stageToLocal(event.stage);
    if (event.ctrl || (titleCell_->isVisible() && place.y < getTitleRowHeight()))
        return;

    startPoint_ = Position(place.x, place.y);
    // The range of the last drag is dropped here, so a press without a real move hands selectRange
    // an empty rectangle at the pressed place.
    range_ = {place.x, place.y, 0, 0};
    paintRange();
    stage()->pointer().follow(*this, {this, &VSCompositeObj::rangeDragged},
                              {this, &VSCompositeObj::rangeReleased});
    event.stop();
}

void VSCompositeObj::rangeDragged(PointerEvent& event)
{
    if (!startPoint_)
        return;
    const Position start = *startPoint_;
    const platform::Point pointer = event.local();
    // Both directions must exceed the reach: from (10, 10), a move to (30, 11) changes nothing.
    // Coming back near the start leaves the last rectangle as it was.
    if (std::abs(pointer.x - start.x) <= kRangeReach || std::abs(pointer.y - start.y) <= kRangeReach)
        return;
    // The pointer may leave the view during the drag, so the end is held inside it. From (50, 40),
    // a pointer at (20, -5) ends at (20, 0) and gives a range at (20, 0), 30 wide and 40 high.
    const Position end(std::clamp(pointer.x, 0.0, width()), std::clamp(pointer.y, 0.0, height()));
    range_ = {std::min(start.x, end.x), std::min(start.y, end.y), std::abs(end.x - start.x),
              std::abs(end.y - start.y)};
    paintRange();
}

void VSCompositeObj::paintRange()
{
    if (!rangeShape_) {
        rangeShape_ = make<platform::Shape>();
        rangeShape_->setTakesPointer(false);
        addChild(rangeShape_);
    }
    // Parts may have been added since the shape was, so it is brought to the front at each
    // painting.
    GUITool::activate(*rangeShape_);
    platform::Surface& surface = rangeShape_->surface();
    surface.clear();
    surface.lineStyle({.colour = marks::kRange, .snapped = true});
    surface.fill(marks::kRange, 0.25);
    surface.rect(range_.x, range_.y, range_.width, range_.height);
    surface.endFill();
}

void VSCompositeObj::rangeReleased(PointerEvent& event)
{
    // A cancelled touch selects nothing but still ends the drag. The selection comes first, so
    // that selectRange can still read startPoint.
    if (startPoint_ && !event.cancelledTouch)
        selectRange(range_);
    cancelRangeSelection();
}

void VSCompositeObj::cancelRangeSelection0()
{
    // Without a start, later moves are ignored and the release selects nothing, even if the
    // pointer is still being followed.
    startPoint_.reset();
}

void VSCompositeObj::cancelRangeSelection()
{
    cancelRangeSelection0();
    if (rangeShape_)
        rangeShape_->surface().clear();
}

}  // namespace fl
