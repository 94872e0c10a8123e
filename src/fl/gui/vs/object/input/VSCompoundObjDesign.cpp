#include "fl/ContextManager.h"
#include "fl/data/DataRef.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/input/VSCompoundObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/widget/text/DragLabel.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/control/button/ToggleButton.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

// What an author does with a group of buttons: format its cells, and bind or unbind its list.

namespace fl {

void VSCompoundObj::serveDesign()
{
    listen(on::tap, Handler(this, &VSCompoundObj::cellClicked));
    listen(on::press, Handler(this, u"drag", [this] {
               stage()->pointer().follow(*this, {this, &VSCompoundObj::dragBinding});
           }));
    grid_->listen(on::dragComplete, Handler(this, &VSCompoundObj::bindingDropped));
}

std::vector<Ref<Object>> VSCompoundObj::getSelectedCells() const
{
    std::vector<Ref<Object>> selected;
    for (const Cell& cell : cells()) {
        if (cell.isSelected)
            selected.push_back(cell.toggle);
    }
    return selected;
}

void VSCompoundObj::clearSelectedCells()
{
    VSCompositeObj::clearSelectedCells();
    for (Cell& cell : grid_->cells()) {
        if (std::exchange(cell.isSelected, false))
            grid_->requestLayout();
    }
}

void VSCompoundObj::cellClicked(platform::PointerEvent& event)
{
    const int index = grid_->cellAt(grid_->stageToLocal(event.stage));
    if (index < 0 || !isPermitted(EDIT) || !getVSContext())
        return;
    Cell& cell = grid_->cells()[std::size_t(index)];
    if (cell.isSelected && !event.ctrl)
        return;
    if (!event.ctrl && !event.shift && !isPaintFormat()) {
        getVSContext()->clearFormatProviders();
        clearSelectedCells();
    }
    cell.isSelected = !cell.isSelected;
    grid_->requestLayout();
    if (isPaintFormat()) {
        paintFormat(detailFormat(), getTableDataPath(*this));
        event.stopNow();
    }
    offerCellFormat(cell.isSelected);
}

void VSCompoundObj::offerCellFormat(bool offers)
{
    const Text id = u"cell_" + getName();
    if (!offers)
        getVSContext()->formats().remove(id);
    else if (!isPaintFormat() && (!isInGroupContainer() || getContainer()->isSelected()))
        getVSContext()->formats().add(makeFormatProvider(id, detailFormat(), getTableDataPath(*this),
                                                         ContextManager::getString(u"Cell")));
    setSelected(isPartSelected(), true);
}

void VSCompoundObj::dragBinding()
{
    const auto* info = infoAs<ListInputVSAssemblyInfo>();
    const Ref<ListBindingInfo> binding = info ? info->getListBindingInfo() : nullptr;
    if (!binding || !binding->getTableName() || getSelectedCells().size() != 1 || !isEnabled() ||
        DragManager::isDragging() || platform::Cursors::current() != 0)
        return;
    const auto label =
        make<DragLabel>(binding->getLabelColumn() ? binding->getLabelColumn()->getAttribute() : Text());
    DragManager::start(*grid_, recordOf({{Transferable::FORMAT, make<ListBindingTransferable>(binding)}}),
                       label->picture());
}

void VSCompoundObj::bindingDropped(platform::DragEvent& event)
{
    auto* info = infoAs<ListInputVSAssemblyInfo>();
    if (event.action != platform::DragAction::move || !info)
        return;
    info->setListBindingInfo(make<ListBindingInfo>());
    info->setSourceType(ListInputVSAssemblyInfo::NONE_SOURCE);
    fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext()));
}

// A drop on the title starts a new list. Elsewhere, the values are added to the present list.
void VSCompoundObj::dnd(platform::DragEvent& event, bool)
{
    VSCompositeObj::dnd(event, stageToLocal(event.stage).y < titleCell().height());
}

}  // namespace fl
