/*
 * Starts and stops binding editing for charts, plain tables, crosstabs and freehand tables. An
 * action reaches the context through its view and does nothing without one. The shared pane in
 * that context remembers the view it is bound to, which is how the object edited before is found
 * and stopped. Charts and plain tables carry an editing flag of their own, while crosstabs and
 * freehand tables have a binding pane that is shown beside the shared list of fields.
 */
#include "fl/gui/designer/binding/EditPaneActions.h"

#include "fl/ContextManager.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/designer/binding/CalculationAction.h"
#include "fl/gui/designer/binding/PlainTableEditPane.h"
#include "fl/gui/designer/binding/TableEditPane.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/crosstab/VSCalcTableObj.h"
#include "fl/gui/vs/object/crosstab/VSCrosstabObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

namespace {

Ref<AnalyzerContext> contextOf(const VSObject* view)
{
    // Either link may be absent, with no view or a view that is on no sheet; both come out as
    // null.
    return view && view->getVSContext() ? view->getVSContext()->getAnalyzerContext() : nullptr;
}

// Null for any view but a crosstab or a freehand table, so callers also use it as the test for
// those two kinds.
BindingPane* ownPaneOf(VSObject* table)
{
    if (const auto* crosstab = as<VSCrosstabObj>(table))
        return &crosstab->bindingPane();
    const auto* freehand = as<VSCalcTableObj>(table);
    return freehand ? &freehand->bindingPane() : nullptr;
}

// The view that a pane is bound to; null if it is this one.
Ref<VSObject> otherThan(const VSObject* view, const Ref<Object>& pane)
{
    const auto* editor = as<BindingEditPane>(pane);
    // A pane of another type, or one bound to nothing, gives null as well: in either case there is
    // nobody to stop.
    return editor && editor->getVSObject().get() != view ? editor->getVSObject() : nullptr;
}

void sayUnavailable(const Text& message)
{
    AlertManager::alert(ContextManager::getString(message), ContextManager::getString(u"Edit"), u"info");
}

void beginEditing(VSObject& table, BindingPane& own, AnalyzerContext& context)
{
    const Ref<Object> fields = context.getTableEditPane();
    // The former table is known only through the list of fields, so it has to be looked up before
    // the list is given the new table below.
    if (const Ref<VSObject> former = otherThan(&table, fields))
        leaveEditing(*former);
    own.setEditing(true);
    if (auto* list = as<FieldPane>(fields)) {
        list->setVSObject(&table);
        list->setRightPane(own.getEditPane());
    }
    // Without a list of fields this passes false, and the table's own pane still opens alone.
    context.setTableEditPaneVisible(bool(fields));
    own.setVisible(true);
}

// The factory that the catalogue calls. It passes the view alone, so a SwitchCrosstabPaneAction
// made here has its default of not editing and is the "Edit" one.
template <class Action>
Ref<AnalyzerAction> onView(Object* view, const ActionCatalog::Arguments&)
{
    return make<Action>(as<VSObject>(view));
}

}  // namespace

void leaveEditing(VSObject& table)
{
    // The shared list of fields is left alone here, because another table may already be using it.
    // Whoever calls this decides whether the list is hidden.
    if (BindingPane* own = ownPaneOf(&table)) {
        own->setEditing(false);
        own->setVisible(false);
    }
}

EditChartAction::EditChartAction(VSObject* chart) : ActionOn(chart, u"Edit", {}, true) {}

void EditChartAction::actionPerformed(Event*)
{
    const Ref<AnalyzerContext> context = contextOf(subject());
    auto* chart = as<VSChart>(subject());
    if (!context || !chart)
        return;
    auto* editor = as<BindingEditPane>(context->getChartEditPane());
    if (!editor) {
        // The chart does not enter editing, so the action must not stay selected.
        setSelected(false);
        return sayUnavailable(u"The editor for charts is not available.");
    }
    // The flag is flipped first and read back afterwards, so one action both begins and ends. When
    // it ends, no other chart is touched and the pane is only hidden.
    chart->setEditing(!chart->isEditing());
    if (chart->isEditing()) {
        if (auto* former = as<VSChart>(otherThan(subject(), context->getChartEditPane())))
            former->setEditing(false);
        editor->setVSObject(subject());
    }
    context->setChartEditPaneVisible(chart->isEditing());
}

SwitchCrosstabPaneAction::SwitchCrosstabPaneAction(VSObject* table, bool editing)
    : ActionOn(table, editing ? Text(u"Close") : Text(u"Edit"), {}, false, {},
               editing ? Text(u"switchIcon") : Text(u"editIcon")),
      editing_(editing)
{}

void SwitchCrosstabPaneAction::actionPerformed(Event*)
{
    const Ref<AnalyzerContext> context = contextOf(subject());
    if (!context)
        return;
    // A plain table goes by its own flag, not by editing_. Another table is stopped only when this
    // one begins; ending concerns this one alone.
    if (auto* table = as<VSTable>(subject())) {
        const bool edits = !table->isEditing();
        if (auto* former =
                edits ? as<VSTable>(otherThan(subject(), context->getPlainTableEditPane())) : nullptr)
            former->setEditing(false);
        return table->setEditing(edits);
    }

    BindingPane* own = ownPaneOf(subject());
    if (!own)
        return;
    // If table A is closed while the list already serves table B, the list stays visible for B and
    // only A's own pane goes.
    if (editing_) {
        if (!otherThan(subject(), context->getTableEditPane()))
            context->setTableEditPaneVisible(false);
        return leaveEditing(*subject());
    }
    // Fields can also be dropped on the crosstab itself, so the list of fields is useful without the pane.
    if (!own->isAvailable() && !own->isEditing())
        sayUnavailable(u"The editor for crosstabs is not available. Drag fields onto the crosstab.");
    // For a crosstab that is already being edited the message is skipped, and this just shows its
    // panes again.
    beginEditing(*subject(), *own, *context);
}

EditCalcTableAction::EditCalcTableAction(VSObject* table)
    : ActionOn(table, u"Edit", {}, false, {}, u"editIcon")
{}

void EditCalcTableAction::actionPerformed(Event*)
{
    const Ref<AnalyzerContext> context = contextOf(subject());
    BindingPane* own = ownPaneOf(subject());
    if (!context || !own)
        return;
    // Stricter than for a crosstab: without its own pane a freehand table does not begin editing
    // at all.
    if (own->isAvailable())
        beginEditing(*subject(), *own, *context);
    else
        sayUnavailable(u"The editor for freehand tables is not available.");
}

void addBindingEditors()
{
    DialogModules::add(u"/quorvane/fl/gui/vs/TableEditModule", TableEditPane::kClass);
    DialogModules::add(u"/quorvane/fl/gui/vs/PlainTableEditModule", PlainTableEditPane::kClass);
    ActionCatalog::add(u"EditChartAction", onView<EditChartAction>);
    ActionCatalog::add(u"SwitchCrosstabPaneAction", onView<SwitchCrosstabPaneAction>);
    ActionCatalog::add(u"EditCalcTableAction", onView<EditCalcTableAction>);
    CalculationAction::install();
}

}  // namespace fl
