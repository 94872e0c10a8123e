/*
 * Opens the editors for a view's annotations, conditions, highlights and hyperlinks, and removes
 * annotations. The factories at the end turn a subject and a loose list of arguments into an
 * action, and the setters add the cell or chart point it is about. Some actions open their dialog
 * at once. Others finish later: an annotation may wait until rows or chart areas are known and
 * then looks up its row again, and a condition waits for the server's columns, which arrive in
 * notify.
 */
#include "fl/gui/designer/action/AttachmentActions.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/TrapEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ConditionList.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/DataVSAssemblyInfo.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/data/vs/output/ImageVSAssemblyInfo.h"
#include "fl/data/vs/output/RangeOutputVSAssemblyInfo.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/graph/region/DataAreas.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/RowsWait.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/object/chart/ChartUIComponent.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/gui/vs/util/Annotations.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/util/Boxed.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using Arguments = ActionCatalog::Arguments;

// ---- Annotations.

EditAnnotationAction::EditAnnotationAction(const Text& label, EVPane* pane, int type,
                                           const std::optional<Position>& position)
    : ActionOn(pane, label), type_(type), pos_(position)
{
    setShowDialog(true);
}

void EditAnnotationAction::setVSObject(VSObject* view)
{
    vsobject_ = view;
}

void EditAnnotationAction::setCell(const Ref<SeenCell>& cell)
{
    cell_ = cell;
    // Keeps how far the given row lies from the cell's own place, so setRow has to come first and
    // the place must be set. For row 12 and a place at row 10 this is 2.
    rowsAbove_ = cell ? row_ - cell->place->row : 0;
}

void EditAnnotationAction::setPoint(const Ref<DefaultArea>& point, const Ref<DefaultArea>& plot)
{
    point_ = point;
    plot_ = plot;
}

bool EditAnnotationAction::isEnabled() const
{
    // An annotation on data needs a row, and -1 means that none was set. The anonymous user can't
    // annotate at all.
    return !(type_ == AnnotationVSAssemblyInfo::DATA && row_ == -1) &&
           ContextManager::get(u"principal").text() != u"anonymous";
}

void EditAnnotationAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    // The lambda holds a Ref to the action, which keeps it alive through the wait. A chart point
    // is tried before a cell; with neither, there is nothing to wait for and the editor opens in
    // this call.
    const Callback<> act(subject(), [self = Ref(this)] { self->open(); });
    if (auto* chart = as<VSChartObj>(vsobject_.get()); chart && point_)
        chart->whenAreasAreKnown(act);
    else if (cell_)
        RowsWait::whenKnown(subject(), act, vsobject_ ? vsobject_->getName() : Text());
    else
        open();
}

void EditAnnotationAction::open()
{
    // A cell left without a place has no row to annotate, so no dialog opens.
    if (cell_ && !cell_->place)
        return;
    if (cell_) {
        // Adds back the distance that setCell kept: if the place has moved from row 10 to 15, a
        // row given as 12 becomes 17.
        row_ = cell_->place->row + rowsAbove_;
        col_ = cell_->place->col;
    }
    if (auto* chart = as<VSChartObj>(vsobject_.get()); chart && point_) {
        // The point is looked up again by likeness within its plot, and the first match gives the
        // row, while the column stays as it was given. Without a match no dialog opens.
        const AreaList found = chart->getPlot().findLike({point_}, plot_);
        if (found.empty())
            return;
        row_ = as<InteractiveArea>(found.front())->getRowIndex();
    }
    // An annotation on the sheet itself has no view. The info is then null and the editor starts
    // with the text from setPreContent.
    const Ref<VSAssemblyInfo> info = vsobject_ ? vsobject_->getAssemblyInfo() : nullptr;
    subject()->showDialog({.name = u"RichTextDialog",
                           .title = u"Annotation",
                           .info = info,
                           .properties = recordOf({{u"type", type_},
                                                   {u"position", boxed(pos_)},
                                                   {u"row", row_},
                                                   {u"col", col_},
                                                   {u"measureName", measureName_},
                                                   {u"preContent", getPreContent(info)}})});
}

// A text such as "Sum(Sales):1200".
Text EditAnnotationAction::getPreContent(const Ref<VSAssemblyInfo>& info) const
{
    const auto* output = as<OutputVSAssemblyInfo>(info);
    const Ref<ScalarBindingInfo> binding = output ? output->getScalarBindingInfo() : nullptr;
    // Only a bound output other than an image supplies its own start text.
    if (!binding || as<ImageVSAssemblyInfo>(info))
        return preContent_;
    const auto* range = as<RangeOutputVSAssemblyInfo>(info);
    const auto* text = as<TextVSAssemblyInfo>(info);
    // For an output that is neither a range nor a text the value stays empty, so the result ends
    // at the colon, as in "Sum(Sales):".
    const Text value = range ? textOf(range->getValue()) : text ? text->getText() : Text();
    return binding->getAggregateValue() + u"(" + binding->getColumnValue() + u"):" + value;
}

RemoveAnnotationAction::RemoveAnnotationAction(AnalyzerContext* context, const Text& name)
    : ActionOn(context, u"Remove", u"Delete"), name_(name)
{}

bool RemoveAnnotationAction::isEnabled() const
{
    const EVPane* pane = subject() ? EVPane::current(*subject()) : nullptr;
    return pane && pane->isPreviewPane();
}

void RemoveAnnotationAction::actionPerformed(Event*)
{
    if (!isEnabled())
        return;
    EVPane* pane = EVPane::current(*subject());
    const List<Text> names = listOf<Text>({name_});
    // Several selected parts can belong to one annotation, so a name already listed is skipped.
    // The loop reads the selection and therefore runs before it is cleared.
    for (const Ref<VSObject>& part : pane->getSelectedViews()) {
        const Ref<AnnotationVSAssemblyInfo> note = VSUtil::getAnnotationInfo(pane, part->getName());
        if (note && std::find(names->begin(), names->end(), note->getAbsoluteName()) == names->end())
            names->add(note->getAbsoluteName());
    }
    pane->clearSelectedObjects();
    pane->fireAssetEvent(make<RemoveVSAssemblyEvent>(names));
}

FormatAnnotationAction::FormatAnnotationAction(EVPane* pane, const Ref<VSAssemblyInfo>& info)
    : ActionOn(pane, u"Format"), info_(info)
{
    setShowDialog(true);
}

void FormatAnnotationAction::actionPerformed(Event*)
{
    if (subject())
        subject()->showDialog({.name = u"AnnotationFormatDialog", .title = u"Format", .info = info_});
}

// ---- Conditions.

EditVSConditionAction::EditVSConditionAction(AnalyzerContext* context, const Ref<VSAssemblyInfo>& info)
    : ActionOn(context, u"Condition", u"", false, u"Condition"), info_(info)
{
    setShowDialog(true);
}

bool EditVSConditionAction::isEnabled() const
{
    const auto* data = as<DataVSAssemblyInfo>(info_);
    const Ref<SourceInfo> source = data ? data->getSourceInfo() : nullptr;
    // An object without a source passes; one whose source name contains CUBE_VS anywhere doesn't.
    return !source || !source->getSource().view().contains(AbstractAssembly::CUBE_VS);
}

void EditVSConditionAction::actionPerformed(Event*)
{
    if (!isEnabled() || !subject() || !info_)
        return;
    // Kept for notify, which runs when the answer arrives. The reference is weak, so if the pane
    // is gone by then, the answer is dropped.
    pane_ = EVPane::current(*subject());
    subject()->fireAssetEvent(make<GetColumnsForConditionListEvent>(info_->getAbsoluteName()), this);
}

void EditVSConditionAction::notify(const Text& name, const Value& body)
{
    // The answer is a list with the columns first and a flag as text second. Other messages and
    // shorter lists are ignored.
    const Ref<ValueList> data = body.list();
    if (name != ZandleConstants::DATA_MESSAGE || !data || data->size() < 2 || !pane_)
        return;
    const bool losesEdits =
        as<VSTable>(pane_->getObject(info_->getAbsoluteName())) && textOf(data->at(1)) == u"true";
    // Edits are at stake only for a table whose flag is "true". The lambda holds the action and
    // the data until there is an answer, and only YES opens the dialog.
    VSUtil::abandonFormData(losesEdits, [self = Ref<EditVSConditionAction>(this), data](int answer) {
        if (answer == Answer::YES)
            self->open(data->at(0).object<ColumnSelection>());
    });
}

void EditVSConditionAction::open(const Ref<ColumnSelection>& columns)
{
    const auto* bindable = as<VSDynamicBindableAssemblyInfo>(info_);
    if (!bindable || !pane_)
        return;
    const Ref<SourceInfo> source = bindable->getSourceInfo();
    const Ref<AssetEntry> base = pane_->getBaseEntry();
    // The mark has to be set before the call below, which hands this source to the dialog.
    if (source && base && (base->isQuery() || base->isLogicModel() || base->isPhysicalTable()))
        source->setObjProperty(u"direct", u"true");
    // The dialog gets a clone, so what it changes doesn't reach the object's own list.
    const Ref<ConditionList> conditions = bindable->getPreConditionList();
    SheetDialogs::showVSConditionDialog(*pane_.get(), info_, source ? source->getSource() : Text(), columns,
                                        true, conditions ? cloneOf(conditions) : nullptr, source, u"pre");
}

// ---- Highlights and hyperlinks.

TargetAction::TargetAction(VSObject* view, const Text& label) : ActionOn(view, label)
{
    setShowDialog(true);
}

void TargetAction::setCell(double row, double col, const Ref<TableDataPath>& path)
{
    row_ = row;
    col_ = col;
    path_ = path;
}

// Null when the subject is gone or lies in no pane; both actions test this before they use the
// subject.
EVPane* TargetAction::pane() const
{
    return subject() ? subject()->getVSContext() : nullptr;
}

void HighlightAction::actionPerformed(Event*)
{
    if (pane())
        pane()->fireAssetEvent(make<HighlightEvent>(subject()->getAssemblyInfo(), row_, col_, path_));
}

void HyperlinkAction::actionPerformed(Event*)
{
    if (!pane())
        return;
    pane()->showDialog({.name = u"HyperlinkDialog",
                        .title = u"Hyperlink",
                        .info = subject()->getAssemblyInfo(),
                        .properties = recordOf({{u"row", row_}, {u"col", col_}, {u"dpath", path_}}),
                        .hasHelpButton = true,
                        .helpId = u"Hyperlinks"});
}

// ---- By name.

namespace {

// A view leads to the pane around it, a pane is its own answer, and any other subject gives null.
EVPane* paneOf(Object* subject)
{
    const auto* view = as<VSObject>(subject);
    return view ? view->getVSContext() : as<EVPane>(subject);
}

AnalyzerContext* contextOf(Object* subject)
{
    return paneOf(subject) ? paneOf(subject)->getAnalyzerContext().get() : nullptr;
}

std::optional<Position> pointerOn(EVPane* pane)
{
    if (!pane || !pane->stage() || !pane->getGrid())
        return {};
    // Measured within the pane that holds the components, not on the stage, because an
    // annotation's position is in pixels of the sheet.
    const platform::Point at = pane->stage()->pointer().placeIn(pane->getGrid()->componentsPane());
    return Position(at.x, at.y);
}

Ref<AnalyzerAction> annotate(Object* subject, Arguments given)
{
    // Read before the resize, after which the size is 10 in every case. A label and a type alone
    // make 2, so the pointer then gives the place.
    const bool hasPlace = given.size() > 2;
    given.resize(10);
    const int type = platform::toInt32(given[1].number());
    const auto action = make<EditAnnotationAction>(
        given[0].text(), paneOf(subject), type,
        hasPlace ? Position(given[2].number(), given[3].number()) : pointerOn(paneOf(subject)));
    if (type != AnnotationVSAssemblyInfo::VIEWSHEET)
        action->setVSObject(as<VSObject>(subject));
    if (hasPlace) {
        // The row is set before setCell subtracts the place from it; the other way round, the
        // distance would be taken from -1.
        action->setRow(given[4].number());
        action->setCol(given[5].number());
        action->setMeasureName(given[6].text());
        action->setPreContent(given[7].text().orElse(u""));
        action->setCell(given[8].object<SeenCell>());
        // Argument 8 holds either a seen cell or a point, so it is read as both.
        action->setPoint(given[8].object<DefaultArea>(), given[9].object<DefaultArea>());
    }
    return action;
}

template <class Action>
Ref<AnalyzerAction> onTarget(Object* view, Arguments cell)
{
    // The padding lets a call without a cell be read by the same fixed indices.
    cell.resize(3);
    const auto action = make<Action>(as<VSObject>(view));
    action->setCell(cell[0].number(), cell[1].number(), cell[2].object<TableDataPath>());
    return action;
}

}  // namespace

void addAttachmentActions()
{
    ActionCatalog::add(u"EditAnnotationAction", annotate);
    ActionCatalog::add(u"FormatAnnotationAction", [](Object* view, const Arguments& given) {
        return make<FormatAnnotationAction>(paneOf(view), given.at(0).object<VSAssemblyInfo>());
    });
    ActionCatalog::add(u"RemoveAnnotationAction", [](Object* view, const Arguments& given) {
        return make<RemoveAnnotationAction>(contextOf(view), given.at(0).text());
    });
    ActionCatalog::add(u"EditVSConditionAction", [](Object* view, const Arguments&) {
        // The subject has to be a VSObject: the reference cast throws std::bad_cast for any other
        // object.
        return make<EditVSConditionAction>(contextOf(view), dynamic_cast<VSObject&>(*view).getAssemblyInfo());
    });
    ActionCatalog::add(u"HighlightAction", onTarget<HighlightAction>);
    ActionCatalog::add(u"HyperlinkAction", onTarget<HyperlinkAction>);
}

}  // namespace fl
