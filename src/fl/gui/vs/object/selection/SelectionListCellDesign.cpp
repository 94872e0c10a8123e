// What an author does with a cell of a list: format its parts, resize them, and drag its column away.

#include "fl/ContextManager.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/resize/ResizeBox.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/text/DragLabel.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kLeastPartWidth = 10;
constexpr double kLeastDrag = 10;

}  // namespace

void SelectionListCell::setSelected(bool selected)
{
    if (!selected && !selected_)
        return;
    selected_ = selected;
    requestLayout();

    const Ref<TableDataPath> path = getTableDataPath();
    Text key = pressedPart_ == Part::cell ? Text(u"Cell") : path->path->at(0);
    if (pressedPart_ != Part::cell && level() > 0)
        key = key + u" [" + textOf(level()) + u"]";
    const Ref<VSCompositeFormat> format = formatOf(pressedPart_);
    const Ref<FormatProvider> provider = list().makeFormatProvider(
        u"selectionCell_" + list().getName(), format ? format : make<VSCompositeFormat>(), path,
        ContextManager::getString(key));
    provider->defaultFormat = VSFormat::getDefaultFormat(list().getAssemblyInfo(), false, true);
    if (pressedPart_ == Part::measureBar) {
        provider->formatEnabled = provider->fontEnabled = provider->borderEnabled = false;
        provider->halignmentEnabled = provider->valignmentEnabled = provider->wrappingEnabled = false;
    }
    if (selected || (!list().isPaintFormat() && !list().isSelected()))
        offerFormatProvider(list(), provider, selected);
}

// ---- Dragging the column.

Ref<DataRef> SelectionListCell::getDataRef() const
{
    return list().infoAs<SelectionListVSAssemblyInfo>()->getDataRef();
}

void SelectionListCell::moved()
{
    if (stage()->pointer().slip() < kLeastDrag || !pressedValue_ || list().isEmbedded() ||
        platform::DragManager::isDragging() || (resizeBox_ && resizeBox_->resizing()) ||
        platform::Cursors::current() != 0)
        return;
    const Ref<DataRef> column = getDataRef();
    if (!column)
        return;
    const auto* wrapper = as<DataRefWrapper>(column);
    const Text caption = wrapper && wrapper->getDataRef() ? wrapper->getDataRef()->getCaption() : Text();
    const auto payload = make<DefaultDataColumnTransferable>(DataColumn(info().getTableName(), column));
    platform::DragManager::start(
        *this, recordOf({{Transferable::FORMAT, payload}}),
        make<DragLabel>(caption.isFilled() ? caption : column->getAttribute())->picture());
}

void SelectionListCell::dragEnded(platform::DragEvent& event)
{
    pressedValue_ = nullptr;
    if (event.action == platform::DragAction::move)
        removeColumn();
}

void SelectionListCell::removeColumn()
{
    if (list().isInCurrentSelection())
        return list().removeSelf();
    info().setTableName({});
    list().infoAs<SelectionListVSAssemblyInfo>()->setDataRef({});
    list().sendInfo();
}

// ---- Resizing.

void SelectionListCell::updateResizeBox()
{
    const platform::Component* part = pressedPart_ == Part::measureBar    ? measureBar_.get()
                                      : pressedPart_ == Part::measureText ? measureText_.get()
                                      : isCellSpanSupported()             ? static_cast<Component*>(this)
                                                                          : nullptr;
    const bool shows = selected_ && part && !list().isAdhocFilter() && list().isPermitted(GridObject::LAYOUT);
    if (shows && !resizeBox_) {
        resizeBox_ = make<ResizeBox>();
        resizeBox_->setMoveable(false);
        resizeBox_->addResizeListener({this, &SelectionListCell::resized});
        resizeBox_->listen(ResizeBox::OBJECT_RESIZE, Handler(this, &SelectionListCell::processResize));
        addChild(resizeBox_);
    }
    if (resizeBox_)
        resizeBox_->setVisible(shows);
    if (!shows || resizeBox_->resizing())
        return;
    for (const int direction : ResizeBox::DIRECTIONS)
        resizeBox_->setResizable(direction, direction == (part == this ? ResizeBox::EAST : ResizeBox::WEST));
    resizeBox_->refresh(part == this ? platform::Rect{0, 0, width(), height()} : part->bounds());
}

int SelectionListCell::columnCountFor(double cellWidth) const
{
    const double count = platform::nearest(list().width() / std::max(cellWidth, 1.0));
    return std::max(platform::toInt32(std::min(count, list().getGridSize().width)), 1);
}

void SelectionListCell::resized()
{
    if (pressedPart_ != Part::cell)
        return;
    GUITool::activate(*this);
    list().drawResizeBorders(columnCountFor(stage()->pointer().placeIn(*this).x));
}

void SelectionListCell::processResize()
{
    const double width = resizeBox_->getRectangle().width;
    if (pressedPart_ == Part::measureBar) {
        info().setBarSize(platform::toInt32(std::max(kLeastPartWidth, width)));
    } else if (pressedPart_ == Part::measureText) {
        info().setMeasureSize(platform::toInt32(std::max(kLeastPartWidth, width)));
    } else {
        list().drawResizeBorders(0);
        auto& columns = *list().infoAs<SelectionListVSAssemblyInfo>();
        if (columns.getColumnCount() == columnCountFor(width))
            return;
        columns.setColumnCount(columnCountFor(width));
    }
    list().sendInfo();
}

}  // namespace fl
