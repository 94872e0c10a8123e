#include "fl/gui/vs/object/selection/FilterTools.h"

#include "fl/ContextManager.h"
#include "fl/data/AbstractDataRef.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSCompositeObj.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "platform/control/DragManager.h"

namespace fl {

void FrontPlace::raise(VSObject& view, const Callback<>& close)
{
    platform::Component* parent = view.parent();
    if (!parent)
        return;
    if (!index_) {
        index_ = GUITool::getElementIndex(parent, &view);
        tapped_ = Handler(&view, u"tappedBeside", [&view, close](Event& event) {
            if (!dynamic_cast<platform::DisplayObject&>(*event.target).isInside(&view))
                close();
        });
        view.getVSContext()->listen(on::tap, *tapped_, {.capture = true});
    }
    GUITool::activate(view);
}

void FrontPlace::restore(VSObject& view)
{
    const std::optional<int> index = std::exchange(index_, {});
    if (index && view.getVSContext())
        view.getVSContext()->unlisten(on::tap, *tapped_, true);
    if (index && *index < GUITool::getNumElements(view.parent()))
        GUITool::setElementIndex(view.parent(), &view, *index);
}

VSCurrentSelection* currentSelectionOf(const VSObject& view)
{
    return as<VSCurrentSelection>(view.getContainer());
}

Position adhocFilterPosition(const VSObject& view)
{
    const EVPane& pane = *view.getVSContext();
    const Position cell = view.getGridPosition();
    const Position corner = view.getAssemblyInfo()->getPixelPosition().value_or(
        Position(pane.getCellX(platform::toInt32(cell.x)), pane.getCellY(platform::toInt32(cell.y))));
    const Position offset = view.infoAs<FloatableVSAssemblyInfo>()->getPixelOffset().value_or(Position());
    return {corner.x + offset.x, corner.y + offset.y};
}

bool focusLeaves(const platform::FocusEvent& event, const VSObject& view)
{
    return !event.other || !event.other->isInside(&view);
}

DataColumns columnsOf(const Ref<Transferable>& payload)
{
    const auto* source = as<DataColumnTransferable>(payload);
    DataColumns columns = source ? source->getDataColumns() : DataColumns();
    std::erase_if(columns, [](const DataColumn& column) { return !column.getDataRef(); });
    return columns;
}

Text titleOf(Ref<DataRef> column)
{
    if (!(column->getRefType() & AbstractDataRef::CUBE))
        return column->getName();
    while (as<DataRefWrapper>(column) && as<DataRefWrapper>(column)->getDataRef())
        column = as<DataRefWrapper>(column)->getDataRef();
    return column->toView();
}

bool dropOnContainer(const VSObject& view, const Ref<Transferable>& payload)
{
    VSCurrentSelection* container = currentSelectionOf(view);
    if (!container || !(container->isInsert() || as<VSSelectionTransferable>(payload)))
        return false;
    container->view().drop(payload);
    return true;
}

void showTitle(const VSObject& view, VSTitleCell& title, bool isVisible)
{
    title.forceToolbarVisible(view.getAssemblyInfo()->isActionVisible(u"Toolbar:fixed"));
    title.setVisible(isVisible || view.isPermitted(GridObject::EDIT));
    title.setOpacity(isVisible ? 1 : 0.65);
    title.setFilters(isVisible ? std::vector<platform::Filter>()
                               : std::vector<platform::Filter>{platform::Blur{1, 1, 3}});
}

void offerFormatProvider(const VSObject& view, const Ref<FormatProvider>& provider, bool offers)
{
    if (offers && (!view.isInGroupContainer() || view.getContainer()->isSelected()))
        view.getVSContext()->formats().add(provider);
    else
        view.getVSContext()->formats().remove(provider);
}

TitleDesign::TitleDesign(VSObjectObj& view, VSTitleCell& title, const Text& idPrefix)
    : view_(&view), title_(&title), idPrefix_(idPrefix)
{
    view.listen(on::press, Handler(this, &TitleDesign::pressedBeside));
}

void TitleDesign::renew()
{
    if (title_->isSelected() && !view_->isPaintFormat())
        offerProvider();
    title_->unlisten(on::click, Handler(this, &TitleDesign::tapped));
    title_->removeEditListener();
    if (!view_->isPermitted(GridObject::EDIT) || view_->isEmbedded() || !view_->isEnabled())
        return;
    title_->listen(on::click, Handler(this, &TitleDesign::tapped));
    title_->setEditListener(
        {.valueChanged = {this, [this](Text title) { rename(title); }},
         .getText = [view = view_] { return view->infoAs<TitleHolder>()->getTitleValue(); }});
}

void TitleDesign::tapped(Event& event)
{
    const auto& click = dynamic_cast<platform::PointerEvent&>(event);
    const Ref<VSObjectObj> view = view_.lock();
    const Ref<TableDataPath>& path = VSCompositeObj::titlePath();
    if (view->isPaintFormat()) {
        view->paintFormat(view->getAssemblyInfo()->getFormatInfo()->getFormat(*path), path);
    } else if (!click.ctrl && !click.shift) {
        view->clearSelectedCells();
        view->getVSContext()->clearSelectedObjects(view);
        view->getVSContext()->clearFormatProviders();
    }
    const bool selects = !click.ctrl || !title_->isSelected();
    title_->setSelected(selects);
    view->setSelected(selects, true);
    if (!view->isPaintFormat())
        offerProvider();
    event.stop();
}

void TitleDesign::pressedBeside()
{
    if (view_->isEnabled() && !platform::DragManager::isDragging() && !title_->mouseIn())
        title_->setSelected(false);
}

void TitleDesign::rename(const Text& title)
{
    view_->infoAs<TitleHolder>()->setTitleValue(title);
    view_->fireAssetEvent(make<EditPropertyOverEvent>(view_->getAssemblyInfo(), view_->getVSContext()));
}

void TitleDesign::offerProvider()
{
    const Ref<TableDataPath>& path = VSCompositeObj::titlePath();
    const Ref<VSCompositeFormat> format = view_->getAssemblyInfo()->getFormatInfo()->getFormat(*path);
    offerFormatProvider(
        *view_.get(),
        view_->makeFormatProvider(idPrefix_ + view_->getName(), format ? format : make<VSCompositeFormat>(),
                                  path, ContextManager::getString(u"Title")),
        title_->isSelected());
}

}  // namespace fl
