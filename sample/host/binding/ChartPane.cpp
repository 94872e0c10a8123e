/*
 * Shows the columns for a chart as a tree and turns a dragged one into a dimension or an
 * aggregate. askForTree() requests the tree, and notify() puts an arriving model into it. A press
 * on a row arms the drag trigger, whose callback startDrag() then reads the selected entry.
 */
#include "sample/host/binding/ChartPane.h"

#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/gui/designer/binding/TreeFields.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/widget/list/CubeTree.h"
#include "fl/widget/text/DragLabel.h"
#include "platform/control/DragManager.h"

namespace host {

using namespace fl;
using platform::DragManager;

// Delegates because the same tree has to reach both the base class and fields_, and the base is
// constructed before the members.
ChartPane::ChartPane() : ChartPane(make<CubeTree>()) {}

ChartPane::ChartPane(const Ref<CubeTree>& fields) : FieldEditPane(fields, u"Edit Chart"), fields_(fields)
{
    fields->listen(platform::on::press, Handler(this, &ChartPane::pressed));
}

void ChartPane::setVSObject(const Ref<VSObject>& chart)
{
    FieldEditPane::setVSObject(chart.get());
}

void ChartPane::askForTree(EVPane& sheet, const Text& name)
{
    fields_->setContext(sheet.getAnalyzerContext());
    sheet.fireAssetEvent(make<RefreshTableTreeEvent>(name), treeObserver());
}

void ChartPane::notify(const Text& name, const Value& body)
{
    // Other messages, and data that is no tree, leave the present tree as it is.
    const auto model = body.object<AssetTreeModel>();
    if (name != ZandleConstants::DATA_MESSAGE || !model)
        return;
    fields_->setModel(model);
    fields_->setAllOpen(fields_->root(), true);
}

void ChartPane::endEditing(VSObject& view, AnalyzerContext& context)
{
    if (auto* chart = as<VSChart>(&view))
        chart->setEditing(false);
    context.setChartEditPaneVisible(false);
}

void ChartPane::pressed(platform::PointerEvent& event)
{
    // A press beside the rows finds no row and so can't begin a drag with the old selection.
    if (fields_->rowOf(event.target))
        dragTrigger_->arm(*this);
}

void ChartPane::startDrag()
{
    const Ref<AssetEntry> entry = fields_->getSelectedEntry();
    if (!entry || !entry->isColumn())
        return;
    const Text table = entry->getObjProperty(u"assembly");
    // Decided once, since the field and the payload around it have to be of the same kind.
    const bool isDimension = isDimensionColumn(*entry);
    // The casts give both branches one type, which the conditional operator needs.
    const Ref<DataRef> field = VSUtil::convertRefForTransferable(
        isDimension ? Ref<DataRef>(dimensionOf(*entry)) : Ref<DataRef>(aggregateOf(*entry)));
    const Ref<Transferable> payload =
        isDimension
            ? Ref<Transferable>(make<ChartDimensionTransferable>(table, ChartTransferable::TREE, field))
            : Ref<Transferable>(make<ChartAggregateTransferable>(table, ChartTransferable::TREE, field));
    DragManager::start(*this, recordOf({{Transferable::FORMAT, payload}}),
                       make<DragLabel>(entry->getObjProperty(u"attribute"))->picture());
}

}  // namespace host
