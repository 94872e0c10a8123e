/*
 * Lists the columns offered to a plain table and marks those it already uses. The request carries
 * the table's name, and notify() takes the answer as a pair: the tree, and the fields to grey out.
 * Marking compares the tree in hand with the table's present selection, so the tree has to be set
 * first; after that refresh() can mark anew without asking the server.
 */
#include "fl/gui/designer/binding/PlainTableEditPane.h"

#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/designer/tree/VSTree.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/util/ItemList.h"

namespace fl {

// The base needs the tree in its constructor, before the members of this class exist. Delegating
// lets the same tree go to the base and into tableTree_.
PlainTableEditPane::PlainTableEditPane() : PlainTableEditPane(make<VSTree>()) {}

PlainTableEditPane::PlainTableEditPane(const Ref<VSTree>& tree) : FieldEditPane(tree), tableTree_(tree)
{
    tree->setEditingMode(true);
}

void PlainTableEditPane::askForTree(EVPane& sheet, const Text& name)
{
    tableTree_->setContext(sheet.getAnalyzerContext());
    tableTree_->localize();
    const auto event = make<SetWSTreeModelEvent>();
    event->putObject(u"assembly", name);
    sheet.fireAssetEvent(event, treeObserver());
}

void PlainTableEditPane::endEditing(VSObject& view, AnalyzerContext& context)
{
    // The pane is hidden below even if the view is no plain table.
    if (auto* table = as<VSTable>(&view))
        table->setEditing(false);
    context.setPlainTableEditPaneVisible(false);
}

void PlainTableEditPane::notify(const Text& name, const Value& body)
{
    const Ref<ValueList> data = body.list();
    // Other messages, and lists that are not a pair, leave the present tree as it is.
    if (name != ZandleConstants::DATA_MESSAGE || !data || data->size() != 2)
        return;
    // An answer without a tree empties the pane, whereas parts of an unexpected type are ignored
    // further down and the old tree stays.
    if (!data->at(0))
        return tableTree_->setModel({});
    const auto model = data->at(0).object<AssetTreeModel>();
    const auto greyed = data->at(1).object<ItemList>();
    if (!model || !greyed)
        return;
    tableTree_->setModel(model);
    refresh();
    tableTree_->setGrayedOutFields(greyed->toArray());
}

void PlainTableEditPane::refresh()
{
    const Ref<VSObject> table = getVSObject();
    // Without a table or its info the marks stay as they were, and the tree is only redrawn.
    if (const auto* info = table ? table->infoAs<TableVSAssemblyInfo>() : nullptr)
        updateTableBinding(info);
    tableTree_->redraw();
}

void PlainTableEditPane::updateTableBinding(const TableVSAssemblyInfo* info)
{
    const Ref<SourceInfo> source = info ? info->getSourceInfo() : nullptr;
    // A table without a source gets an empty list, which takes away the marks of an earlier
    // binding.
    tableTree_->setSelectedEntries(source ? selectionToAssetEntries(source->getSource(),
                                                                    info->getColumnSelection(),
                                                                    tableTree_->getAssetTreeModelRoot())
                                          : std::vector<Text>());
}

std::vector<Text> PlainTableEditPane::selectionToAssetEntries(const Text& source,
                                                              const Ref<ColumnSelection>& selection,
                                                              const Ref<AssetTreeNode>& root)
{
    std::vector<Text> identifiers;
    if (!selection || !root)
        return identifiers;
    // The name is looked up under the given source, not under the table that the node lies in. If
    // the selection has City from Orders, a City column below Customers is marked too. Nodes that
    // are no columns are skipped, and the result follows the order of the descendants, not that of
    // the selection.
    for (const Ref<AssetTreeNode>& node : VSUtil::getDescendants(root)) {
        const Ref<AssetEntry>& entry = node->getEntry();
        if (entry && entry->isColumn() &&
            selection->indexOfAttributeName(VSUtil::getFieldName(entry), source) >= 0)
            identifiers.push_back(entry->toIdentifier());
    }
    return identifiers;
}

}  // namespace fl
