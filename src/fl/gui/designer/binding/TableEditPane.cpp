/*
 * Shows the columns a table can be bound to as a tree, and lets them be dragged out or converted
 * between dimension and measure. askForTree() fires the request; a tree model that reaches
 * notify() goes to rebuild(), which sorts the columns by role, compares the calculated fields with
 * the former ones, informs the right pane and opens the tree. A conversion ends on the same path,
 * since its answer is handed to notify() too. State for the coming rebuild and expansion waits in
 * tableName0_, isLMEntry_ and isConvert_. The pane also takes drops, and a calculated cell dropped
 * here is deleted through the right pane.
 */
#include "fl/gui/designer/binding/TableEditPane.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/gui/designer/binding/EditPaneActions.h"
#include "fl/gui/designer/binding/RightPane.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/DragManager.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::DragAction;

namespace {

// Nodes without an entry, such as pure group nodes, are passed over; the order is that of
// getDescendants(), and rebuild() relies on it when it looks at the last column.
Entries columnsOf(const AssetTreeModel& model)
{
    Entries columns;
    for (const Ref<AssetTreeNode>& node : VSUtil::getDescendants(model.getRoot())) {
        if (node->getEntry() && node->getEntry()->isColumn())
            columns.push_back(node->getEntry());
    }
    return columns;
}

Ref<SourceInfo> sourceOf(const Text& table)
{
    return make<SourceInfo>(SourceInfo::ASSET, u"", table);
}

}  // namespace

// The tree is made first, so that one and the same object goes to the base class and, under its
// own type, to tableTree_.
TableEditPane::TableEditPane() : TableEditPane(make<CubeTree>()) {}

TableEditPane::TableEditPane(const Ref<CubeTree>& tree) : FieldEditPane(tree), tableTree_(tree)
{
    tree->setConvertEnabled(true);
    tree->setConvertFunc(Callback<int, const Xml&>(this, &TableEditPane::convert));
    tree->listen(on::press, Handler(this, &TableEditPane::pressed));
    // One handler serves three kinds of event; dnd() tells the drop from the other two by the
    // event's type.
    for (const Name type : {on::dragEnter, on::dragOver, on::dragDrop})
        listen(type, Handler(this, &TableEditPane::dnd));
}

// The pane is held weakly, so this object doesn't keep it alive.
void TableEditPane::setRightPane(const Ref<platform::Component>& pane)
{
    editPane_ = pane.get();
}

// Null if the pane set is not a RightPane. The code here therefore tests the result before it uses
// it.
RightPane* TableEditPane::rightPane() const
{
    return as<RightPane>(editPane_.get());
}

IRef<IBoundObject> TableEditPane::getBoundObject() const
{
    return IRef<IBoundObject>(Ref<Object>(getVSObject()));
}

// Null while there is no table; convert() asks again after the user's answer, since the table may
// have gone by then.
TableDataVSAssemblyInfo* TableEditPane::tableInfo() const
{
    const Ref<VSObject> table = getVSObject();
    return table ? table->infoAs<TableDataVSAssemblyInfo>() : nullptr;
}

void TableEditPane::askForTree(EVPane& sheet, const Text& name)
{
    tableTree_->setContext(sheet.getAnalyzerContext());
    sheet.fireAssetEvent(make<RefreshTableTreeEvent>(name), treeObserver());
}

void TableEditPane::endEditing(VSObject& view, AnalyzerContext& context)
{
    context.setTableEditPaneVisible(false);
    leaveEditing(view);
}

// ---- The tree.

void TableEditPane::notify(const Text& name, const Value& body)
{
    if (name != ZandleConstants::DATA_MESSAGE)
        return;
    // A tree model is meant for this pane. Other data is passed on unchanged, provided that the
    // edit pane is itself a WSObserver.
    if (const auto model = body.object<AssetTreeModel>())
        rebuild(model);
    else if (auto* observer = as<WSObserver>(editPane_.get()))
        observer->notify(name, body);
}

// Replaces the tree and everything derived from it. getSourceColumns() is called while the former
// model is still in place, appendFields() once the tree has the new one.
void TableEditPane::rebuild(const Ref<AssetTreeModel>& model)
{
    RightPane* right = rightPane();
    if (right)
        right->getSourceColumns();
    tmodel_ = model;
    tableTree_->setModel(model);
    Entries toOpen = right ? right->appendFields() : Entries();

    const Entries columns = columnsOf(*model);
    // The exchange stores the new fields and hands back the old ones in one step, so the former
    // calculated fields are still there for the comparison below.
    const Entries formerCalcs = std::exchange(fields_, TreeFields(columns)).calcs;
    // Reading the flag also clears it, so only one tree is spared the comparison; the tree after
    // it is compared again.
    const CalcChange change =
        std::exchange(isConvert_, false) ? CalcChange() : CalcChange(formerCalcs, fields_.calcs);
    toOpen.insert(toOpen.end(), change.added.begin(), change.added.end());
    // The table of a new calculated field comes first. Without one, the name that convert() left
    // stays in force.
    tableName0_ = change.table.orElse(tableName0_);
    if (!columns.empty())
        isLMEntry_ = isOfLogicalModel(*columns.back());

    const Ref<TableDataVSAssemblyInfo> edited = right ? right->getInfo() : nullptr;
    // What the right pane is editing takes precedence over the info of the table itself.
    const TableDataVSAssemblyInfo* info = edited ? edited.get() : tableInfo();
    const Ref<SourceInfo> source = info ? info->getSourceInfo() : nullptr;
    const auto isBound = [&](const Ref<AssetEntry>& column) {
        return source && source->getSource() && column->getObjProperty(u"assembly") == source->getSource();
    };
    // The right pane hears of the fields only if at least one column belongs to the bound table.
    // Without a source isBound is false for every column, so source is not null inside the branch.
    if (right && std::any_of(columns.begin(), columns.end(), isBound))
        right->processFields(fields_, change, source->getSource());
    expandTree(source, toOpen);
}

// The table name is taken out as it is used, so it steers one expansion only. The menu and the
// grey fields are then brought up to date with the tree just opened.
void TableEditPane::expandTree(const Ref<SourceInfo>& source, const Entries& entries)
{
    tableTree_->expandCurrent(source, entries, std::exchange(tableName0_, {}), isLMEntry_);
    updateTableTreeMenu(source);
    refreshTree();
}

// For a crosstab, a source counts as valid only if something is bound as well; for other tables,
// having a source is enough.
void TableEditPane::updateTableTreeMenu(const Ref<SourceInfo>& source)
{
    const Ref<VSCrosstabInfo> binding =
        rightPane() && as<CrosstabVSAssemblyInfo>(tableInfo()) ? rightPane()->getCrosstabInfo() : nullptr;
    tableTree_->setHaveValidSource(source && !(binding && binding->isEmpty()));
    tableTree_->setCurrentSource(source);
}

void TableEditPane::refreshTree()
{
    if (!tmodel_)
        return;
    // The hook is built from the grey fields as they are now, so a later change to gfields_ needs
    // another call.
    tableTree_->setRowHook(
        GUITool::createItemRendererFunc(*tableTree_, VSUtil::getGrayedOutFields(*tmodel_, gfields_)));
    tableTree_->redraw();
}

// ---- From dimension to measure, and back.

void TableEditPane::convert(int kind, const Xml& item)
{
    const Ref<AssetEntry> entry = tableTree_->getEntry2(item);
    if (!entry || !entry->isColumn() || !tableInfo())
        return;
    // The names are gathered while the set is empty, before the tree changes. A field that was a
    // dimension then is still known as one after it has become a measure, and startDrag() gives it
    // Count.
    if (convertAggs_.empty()) {
        for (const Ref<ColumnRef>& dimension : fields_.dimensions)
            convertAggs_.insert(dimension->getName());
    }
    // The field is built in the role it is leaving: a dimension when it is to become a measure,
    // and an aggregate otherwise.
    const Ref<DataRef> field = kind == CubeTree::CONVERT_TO_MEASURE ? Ref<DataRef>(dimensionOf(*entry))
                                                                    : Ref<DataRef>(aggregateOf(*entry));
    const Text table = CubeTree::getTableName(item, *tmodel_);
    const Ref<SourceInfo> bound = tableInfo()->getSourceInfo();
    const bool changesSource = bound && bound->getSource() != table;
    isLMEntry_ = entry->getObjProperty(u"isCalc") == u"true" && isOfLogicalModel(*entry);
    // For a calculated field of a logical model, the table already open is noted to be opened
    // again; otherwise it is the item's own table.
    tableName0_ = isLMEntry_ ? firstOpenTable() : CubeTree::getTableName(item, *tmodel_, true);
    isConvert_ = true;

    const auto apply = [=, this](int answer) {
        // The answer may come much later, so the table and the sheet are looked up again.
        if (answer != Answer::YES || !tableInfo() || !sheet())
            return;
        RightPane* right = rightPane();
        const Ref<SourceInfo> source = sourceOf(table);
        // If the table changes, the new source is in place before the right pane converts the
        // field. If not, it is put in afterwards.
        if (changesSource)
            tableInfo()->setSourceInfo(source);
        if (right)
            right->convertField(changesSource, field);
        tableInfo()->setSourceInfo(source);
        // Another table may be edited by then.
        const auto converted = [this, table = Weak(getVSObject().get())](const Value& body) {
            // The weak reference makes sure that an answer for a table that is gone, or no longer
            // the edited one, is dropped.
            if (table && getVSObject() == table.lock())
                notify(ZandleConstants::DATA_MESSAGE, body);
        };
        // The aggregates go along only if the source stays the same, as they describe a binding to
        // the former table.
        sheet()->fireAssetEvent(
            make<ConvertTableRefEvent>(getVSObject()->getName(), kind, field->getCaption(), source,
                                       right && !changesSource ? right->getAggregateInfo() : nullptr),
            make<AnswerObserver>(ZandleConstants::DATA_MESSAGE, Callback<const Value&>(this, converted)));
    };
    // The user is asked only when the conversion would move the binding to another table;
    // otherwise it goes ahead at once.
    if (changesSource)
        AlertManager::confirm(ContextManager::getString(u"viewer.viewsheet.chart.sourceChanged"), false,
                              {this, apply});
    else
        apply(Answer::YES);
}

// Empty if no table is open.
Text TableEditPane::firstOpenTable() const
{
    for (const Xml& item : elements(tableTree_->root())) {
        if (const Ref<AssetEntry> entry = tableTree_->getEntry2(item);
            entry && entry->isTable() && tableTree_->isOpen(item))
            return entry->getName();
    }
    return {};
}

// ---- Drags.

void TableEditPane::pressed(platform::PointerEvent& event)
{
    // A press beside the rows, for instance on empty space, must not start a drag.
    if (!tableTree_->rowOf(event.target))
        return;
    dragTrigger_->arm(*this);
}

// Called by dragTrigger_ once armed. The payload is a dimension or an aggregate, according to the
// role of the selected column.
void TableEditPane::startDrag()
{
    const Ref<AssetEntry> entry = tableTree_->getSelectedEntry();
    if (!entry || !entry->isColumn())
        return;
    isLMEntry_ = isOfLogicalModel(*entry);
    const Ref<SourceInfo> source = sourceOf(CubeTree::getTableName(tableTree_->selectedNode(), *tmodel_));
    source->setObjProperty(u"fromWS", textOf(entry->getPath().view().startsWith(u"/baseWorksheet/")));

    Ref<Transferable> payload;
    if (isDimensionColumn(*entry)) {
        payload = make<DimensionTransferable>(dimensionOf(*entry), source, this);
    } else {
        const Ref<VSAggregateRef> aggregate = aggregateOf(*entry);
        if (convertAggs_.contains(aggregate->getName()))
            aggregate->setFormulaValue(u"Count");
        const auto measure = make<AggregateTransferable>(aggregate, source, this);
        measure->setAggrCalc(isAggregateCalc(*entry));
        if (measure->isAggrCalc())
            measure->setCalcExpression(entry->getObjProperty(u"script"));
        payload = measure;
    }

    const Ref<Record> formats =
        recordOf({{Transferable::FORMAT, payload}, {Transferable::FROM_TREE, u"true"}});
    if (const Text isSqlServer = entry->getObjProperty(Transferable::SQL_SERVER))
        formats->put(Transferable::SQL_SERVER, isSqlServer);
    // The label can be made from a dimension even for a measure, because both kinds take their
    // caption from the same place.
    DragManager::start(*this, formats, make<DragLabel>(dimensionOf(*entry)->getCaption())->picture());
}

// Over the tree the action is a move. Above it, a drag marked as not from a tree is a copy, and
// one that startDrag() began, marked "true", gets no action.
void TableEditPane::dnd(platform::DragEvent& event)
{
    const bool isOverTree = stage()->pointer().placeIn(*tableTree_).y >= 0;
    const bool isTaken = isOverTree || DragManager::payload(Transferable::FROM_TREE) == u"false";
    if (event.type != on::dragDrop) {
        DragManager::accept(*this);
        DragManager::setAction(isOverTree ? DragAction::move : isTaken ? DragAction::copy : DragAction::none);
    } else if (as<CalcCellTransferable>(Transferable::dragged()) && rightPane()) {
        rightPane()->deleteCell();
    }
}

}  // namespace fl
