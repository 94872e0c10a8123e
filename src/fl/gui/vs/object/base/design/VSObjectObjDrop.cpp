// Binding an object to the columns that are dropped on it.
#include "fl/data/AbstractDataRef.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/input/ListData.h"
#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectMarks.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/gui/vs/util/Sources.h"
#include "platform/control/DragManager.h"

namespace fl {

namespace {

// Binds an input to one cell of an embedded table. The dropped column supplies table and column,
// the cell supplies the row.
void bindToCell(InputVSAssemblyInfo& input, const EmbeddedCellTransferable& cell, const DataColumn& column)
{
    input.setColumnValue(column.getDataRef()->getAttribute());
    input.setTableName(column.getTable());
    // Rows count from 1 here, so a cell that reports row 0 is bound as row 1, while row 5 stays 5.
    input.setRowValue(textOf(std::max(cell.getRow(), 1)));
    // A cell without a value leaves the input's former default in place.
    if (cell.getValue())
        input.setDefaultValue(cell.getValue());
}

// Tries three sources in order: the caption of the reference inside a `ColumnRef`, then the full
// name of a chart field or the attribute, and finally the plain name.
Text labelOf(const DataRef& ref, const ChartTransferable* chartField)
{
    const auto* column = as<const ColumnRef>(&ref);
    if (const Ref<DataRef> inner = column ? column->getDataRef() : nullptr; inner && inner->getCaption())
        return inner->getCaption();
    const Text name = chartField ? chartField->getFullName() : ref.getAttribute();
    // Any bit of `CUBE` in the type rules out the attribute, so cube references without a caption
    // end up with `getName()`.
    return name.isFilled() && !(ref.getRefType() & AbstractDataRef::CUBE) ? name : ref.getName();
}

// Ends in one of three ways: a dragged list hands over a copy of its binding, a list already bound
// to a source gets a new binding, and any other list takes the column names as embedded values.
// The source type decides between the last two, so it has to be read before it is set.
void bindList(ListInputVSAssemblyInfo& input, const Ref<Transferable>& payload, const DataColumns& columns,
              bool replace)
{
    if (const auto* other = as<ListBindingTransferable>(payload)) {
        // Cloned so that a later change to one list's binding doesn't reach the other.
        input.setListBindingInfo(cloneOf(other->getListBindingInfo()));
        return input.setSourceType(ListInputVSAssemblyInfo::BOUND_SOURCE);
    }
    if (input.getSourceType() == ListInputVSAssemblyInfo::BOUND_SOURCE) {
        const Ref<ListBindingInfo> binding = make<ListBindingInfo>();
        // One column serves as both label and value. Further columns of the same drop are ignored
        // here, unlike in the embedded case below.
        binding->setLabelColumn(columns.front().getDataRef());
        binding->setValueColumn(columns.front().getDataRef());
        binding->setTableName(columns.front().getTable());
        return input.setListBindingInfo(binding);
    }
    // The names of the dropped columns become the values of the list.
    const Ref<ListData> data = replace || !input.getListData() ? make<ListData>() : input.getListData();
    // Without `replace`, names are added to the list's own data: dropping Region on a list of A
    // and B leaves A, B and Region.
    for (const DataColumn& column : columns) {
        const Text label = labelOf(*column.getDataRef(), as<ChartTransferable>(payload));
        data->getLabels()->add(label);
        data->getValues()->add(label);
    }
    // The values are now column names, whatever type the list held before.
    data->setDataType(XSchema::STRING);
    input.setListData(data);
    input.setSourceType(ListInputVSAssemblyInfo::EMBEDDED_SOURCE);
}

void bindOutput(OutputVSAssemblyInfo& output, const Ref<Transferable>& payload, const DataColumn& column)
{
    // An existing binding is changed in place, so settings in it that aren't touched below survive
    // the drop.
    const Ref<ScalarBindingInfo> binding =
        output.getScalarBindingInfo() ? output.getScalarBindingInfo() : make<ScalarBindingInfo>();
    const auto* aggregate = as<AggregateTransferable>(payload);
    binding->setColumnValue(column.getDataRef()->getAttribute());
    binding->setTableName(column.getTable());
    // A dragged aggregate brings its own formula; a plain column gets the default for its
    // reference.
    binding->setAggregateValue(aggregate ? aggregate->getAggregate()->getFormulaValue()
                                         : VSUtil::getDefaultFormula(column.getDataRef()));
    output.setScalarBindingInfo(binding);
    // The value replaces what an author has written.
    if (auto* text = as<TextVSAssemblyInfo>(&output))
        text->setTextValue({});
}

}  // namespace

// Inside a current selection the container alone decides, and the object's own permission and
// embedding aren't looked at.
bool VSObjectObj::supportsDnd() const
{
    if (isInCurrentSelection())
        return as<VSObjectObj>(getContainer())->supportsDnd();
    return isPermitted(EDIT) && !isEmbedded();
}

// Brings the drag listeners in line with `supportsDnd()`. `hearsDrags_` remembers what is
// registered, so repeated calls neither add nor remove a listener twice.
void VSObjectObj::updateDndListener()
{
    if (hearsDrags_ == supportsDnd())
        return;
    hearsDrags_ = !hearsDrags_;
    const Handler handler(this, &VSObjectObj::dragHeard);
    for (const Name type : {on::dragEnter, on::dragOver, on::dragDrop, on::dragExit})
        hearsDrags_ ? listen(type, handler) : unlisten(type, handler);
}

// Handles all four drag events. Enter and over set the marks, exit and drop take them away, and a
// payload that this object refuses is offered to the surrounding current selection.
void VSObjectObj::dnd(platform::DragEvent& event, bool replace)
{
    const Ref<Transferable> payload = Transferable::dragged();
    auto* stack = as<VSCurrentSelection>(getContainer());
    if (stack)
        stack->setDndObject(payload);

    if (event.type == on::dragExit || event.type == on::dragDrop) {
        // The marks go before the drop is carried out, so they vanish even if `drop` finds nothing
        // to bind.
        setDropIndicator(false);
        setOverlap(false);
        if (event.type == on::dragDrop)
            drop(payload, replace);
    } else if (isDragAccepted(payload)) {
        setOverlap(false);
        setDropIndicator(isDropZone());
        // Acceptance is declared once on entering, whereas the copy action is set again on each
        // move.
        if (event.type == on::dragEnter)
            DragManager::accept(*this);
        DragManager::setAction(platform::DragAction::copy);
    } else if (stack) {
        // The container runs the same method and judges the payload by its own rules. For exit and
        // drop this branch isn't reached.
        as<VSObjectObj>(stack)->dnd(event, replace);
    }
}

// A chain of refusals; what passes them all is judged by `isDataAccepted`. It runs on every move
// of the drag, so it must not change anything.
bool VSObjectObj::isDragAccepted(const Ref<Transferable>& payload)
{
    const auto* columns = as<DataColumnTransferable>(payload);
    if (!columns || !getVSContext() || as<VSShape>(this) || as<VSTab>(this))
        return false;
    if (isEmbedded() && !VSUtil::supportEmbeddedDnd(*getVSContext(), *this, payload.get()))
        return false;
    if (as<AssetTransferable>(payload) && columns->getDataColumns().empty())
        return false;
    // A dragged selection counts only if the object behind it is a `VSObject`.
    if (const auto* selection = as<VSSelectionTransferable>(payload);
        selection && !as<VSObject>(selection->getObject()))
        return false;
    // Inputs refuse any calculated asset, while the filters below refuse just those that aren't
    // based on detail data.
    if (as<VSInput>(this) && isCalculateField(payload, false))
        return false;
    const bool filters = as<VSSelectionList>(this) || as<VSCurrentSelection>(this) ||
                         as<VSTimeSlider>(this) || as<VSCalendar>(this);
    return !(filters && isCalculateField(payload, true)) && isDataAccepted(*columns);
}

// Tells whether the payload is a calculated field. `aggregateOnly` narrows the answer for asset
// entries; chart fields and aggregates are asked for `isAggrCalc()` either way.
bool VSObjectObj::isCalculateField(const Ref<Transferable>& payload, bool aggregateOnly)
{
    if (const auto* assets = as<AssetTransferable>(payload)) {
        for (const Ref<AssetEntry>& entry : *assets->getAssetEntries()) {
            // The first entry marked as calculated settles the answer, and later entries aren't
            // examined.
            if (entry->getObjProperty(u"isCalc") == u"true")
                return !aggregateOnly || entry->getObjProperty(u"basedOnDetail") == u"false";
        }
    }
    const auto* chartField = as<ChartTransferable>(payload);
    const auto* aggregate = as<AggregateTransferable>(payload);
    return (chartField && chartField->isAggrCalc()) || (aggregate && aggregate->isAggrCalc());
}

// Judges by the first column alone. A payload without columns or without a reference passes, and
// `drop` later ignores it.
bool VSObjectObj::isDataAccepted(const DataColumnTransferable& payload)
{
    const DataColumns columns = payload.getDataColumns();
    return isCubeMeasureAccepted() || columns.empty() || !columns.front().getDataRef() ||
           isDataRefAccepted(*columns.front().getDataRef());
}

bool VSObjectObj::isDataRefAccepted(const DataRef& ref)
{
    // All bits of `CUBE_MEASURE` must be present for a refusal. A type that shares just some of
    // them is accepted.
    return (ref.getRefType() & AbstractDataRef::CUBE_MEASURE) != AbstractDataRef::CUBE_MEASURE;
}

void VSObjectObj::drop(const Ref<Transferable>& payload, bool replace)
{
    const auto* source = as<DataColumnTransferable>(payload);
    DataColumns columns = source ? source->getDataColumns() : DataColumns();
    // The binding functions dereference `columns.front()` and its reference unchecked, so columns
    // without one are removed first.
    std::erase_if(columns, [](const DataColumn& column) { return !column.getDataRef(); });
    if (columns.empty() || !getVSContext())
        return;

    const auto* cell = as<EmbeddedCellTransferable>(payload);
    auto* input = infoAs<InputVSAssemblyInfo>();
    auto* output = infoAs<OutputVSAssemblyInfo>();
    // The cell case is tried before the list case. A compound skips it, so a cell dropped there is
    // handled by `bindList` if the info is a list.
    if (cell && input && !as<VSCompound>(this))
        bindToCell(*input, *cell, columns.front());
    else if (auto* list = infoAs<ListInputVSAssemblyInfo>())
        bindList(*list, payload, columns, replace);
    else if (output)
        bindOutput(*output, payload, columns.front());
    else
        return;
    // Reached only after something was bound. The last argument is true for outputs and false for
    // inputs.
    getVSContext()->fireAssetEvent(
        make<EditPropertyOverEvent>(getAssemblyInfo(), nullptr, output != nullptr));
}

// ---- The frame around what would take the drop.

bool VSObjectObj::isDropIndicator() const
{
    return marks_ && marks_->isDropTarget;
}

void VSObjectObj::setDropIndicator(bool shows)
{
    // Repaints the object only on a change, but the container below is told every time.
    if (isDropIndicator() != shows) {
        marks().isDropTarget = shows;
        paintObject();
    }
    if (auto* stack = as<VSCurrentSelection>(getContainer()))
        stack->paintDndIndicator(*this);
}

void VSObjectObj::paintIndicator()
{
    // Within a current selection the container draws the frame, so the object must not draw one
    // too.
    if (auto* stack = as<VSCurrentSelection>(getContainer()))
        stack->paintDndIndicator(*this);
    else if (isDropIndicator())
        marks_->drawDropFrame();
}

}  // namespace fl
