// What a view says in a status bar, and what it offers to the second mouse button.
#include "fl/ContextManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/data/vs/output/OutputVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Annotations.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

Text displayTable(const Text& table)
{
    return Tool::replaceStr(textOf(table), AbstractAssembly::CUBE_VS, u"");
}

// Joins the list's binding and the bound cell. A list from State in Sales, with its cell in
// Orders, column Price, row 2, reads "Sales: State Orders Price:2".
Text describeInput(const InputVSAssemblyInfo& input)
{
    Text text = u"";
    const auto* list = as<const ListValueInfo>(&input);
    if (const auto* binding = list ? as<ScalarBindingInfo>(list->getBindingInfo()) : nullptr)
        text = displayTable(binding->getTableName()) + u": " + binding->getColumnValue();
    // Without a table there is no cell to name, and the list's part stands alone.
    if (!input.getTableName())
        return text;
    text = text + u" " + displayTable(input.getTableName());
    // A variable has no column and row to show, so the text stops after the table.
    return input.isVariable() ? text : text + u" " + input.getColumnValue() + u":" + input.getRowValue();
}

// Yields for example "Sales: Sum(Amount)-Details, Report" for an aggregate that reads Sum and two
// links labelled Details and Report.
Text describeOutput(const OutputVSAssemblyInfo& output)
{
    const Ref<ScalarBindingInfo> binding = output.getScalarBindingInfo();
    if (!binding || !binding->getTableName())
        return {};
    Text text = displayTable(binding->getTableName()) + u": " +
                ContextManager::getString(binding->getAggregateValue()) + u"(" + binding->getColumnValue() +
                u")";
    // The exchange hands out the hyphen for the first link and leaves the comma for those after
    // it.
    Text separator = u"-";
    for (const Ref<HyperlinkEntry>& link : *output.getHyperlinks())
        text = text + std::exchange(separator, u", ") + link->label;
    return text;
}

// Describes what an object is bound to.
Text describeBinding(const VSObject& view)
{
    const auto* chart = view.infoAs<ChartVSAssemblyInfo>();
    // Checked before the kinds below, so a chart with duplicate references shows this message in
    // place of its source.
    if (chart && chart->getVSChartInfo() && chart->getVSChartInfo()->hasDuplicateRef())
        return ContextManager::getString(u"em.common.graph.duplicateRefFound");
    // The first kind that fits ends the search, even if it has nothing to tell: a selection
    // without a table gives an empty text and isn't tried as anything else.
    if (const auto* selection = view.infoAs<SelectionVSAssemblyInfo>()) {
        const Text& table = selection->getTableName();
        return table ? displayTable(table) + u": " + textOf(selection->getDataRefs()) : Text();
    }
    if (const auto* data = view.infoAs<DataVSAssemblyInfo>())
        return data->getSourceInfo() ? displayTable(data->getSourceInfo()->getSource()) : Text();
    if (const auto* input = view.infoAs<InputVSAssemblyInfo>())
        return describeInput(*input);
    if (const auto* output = view.infoAs<OutputVSAssemblyInfo>())
        return describeOutput(*output);
    const auto* sheet = view.infoAs<ViewsheetVSAssemblyInfo>();
    return sheet && sheet->getEntry() ? sheet->getEntry()->getDescription() : Text();
}

// Adds an action to the menu only if it is enabled.
bool addIfEnabled(ObjectMenu& menu, const Text& name, VSObject& view)
{
    // The catalog may return null for a name. The result tells whether an entry was added, which
    // lets the caller offer another action instead.
    const Ref<AnalyzerAction> action = ActionCatalog::make(name, &view);
    return action && action->isEnabled() && menu.add(action);
}

}  // namespace

Text VSObjectObj::getStatus() const
{
    return getAssemblyInfo() ? getAssemblyInfo()->getName() : Text();
}

Text VSObjectObj::getAdvancedStatus() const
{
    const Text binding = describeBinding(*this);
    // An unbound object gives an empty text, not a pair of empty brackets.
    return binding.isFilled() ? u"[" + binding + u"]" : Text(u"");
}

Text VSObjectObj::getDisplayTable(const Text& table)
{
    return displayTable(table);
}

void VSObjectObj::openMenu(Event& event)
{
    ObjectMenu menu(*this);
    fillMenu(menu);
    // The event is stopped only when there is something to show. With an empty menu it travels on,
    // so another listener can still answer it.
    if (menu.entries().empty())
        return;
    event.stop();
    menu.open();
}

// Splits by permission: with `LAYOUT` the object is selected and gets the editing entries,
// otherwise it gets annotations, highlighting and the runtime entries. An embedded object skips
// `createMenu`, and with it its own property and format entries.
void VSObjectObj::fillMenu(ObjectMenu& menu)
{
    const auto* filter = as<AdhocFilter>(this);
    if (!getVSContext() || !getAssemblyInfo() || (filter && filter->isPopup()))
        return;
    auto* stack = as<VSCurrentSelection>(getContainer());
    if (isPermitted(LAYOUT)) {
        // Selection comes first, because the entries are created and asked for their enabled state
        // afterwards.
        setSelectedByMenu();
        isEmbedded() ? createEditMenu(menu) : createMenu(menu);
    } else if (!isFloating()) {
        createAnnotationMenu(menu);
        if (isHighlightMenuEnabled())
            menu.add(u"HighlightAction");
        // Inside a current selection the container decides whether runtime entries appear;
        // elsewhere embedded objects go without them.
        if (stack ? stack->supportRemoveChild() : !isEmbedded())
            createRuntimeMenu(menu);
    }
    // Runs for both kinds of user, and also when no entry was added.
    if (auto* marked = stack ? stack : as<VSCurrentSelection>(this))
        marked->clearResizeMark();
}

void VSObjectObj::setSelectedByMenu()
{
    EVPane& pane = *getVSContext();
    // An embedded object can't be selected itself, so the sheet that holds it is selected in its
    // place.
    if (isEmbedded()) {
        pane.clearSelectedObjects(this);
        if (VSObject* sheet = getParentVS())
            sheet->setSelected(true);
        return;
    }
    // An object that is already selected leaves the selection alone, so a menu opened on one of
    // several selected objects keeps the others.
    if (isSelected())
        return;
    // The container is selected before the child. `setSelected` would otherwise stop at an
    // unselected group and leave the child unselected. Tabs are left out of this.
    if (VSObject* container = getContainer(); container && !as<VSTab>(container)) {
        for (const Ref<VSObject>& child : container->getChildren())
            child->setSelected(false);
        container->setSelected(true);
    } else {
        pane.clearSelectedObjects(isLockedObj() ? nullptr : this);
    }
    // A locked object clears the selection above but doesn't join it.
    if (!isLockedObj())
        setSelected(true);
}

// Walks up the class hierarchy until the catalog knows a property action, so a class without one
// of its own uses that of its nearest base. The walk stops before `kClass`, and null is returned
// if nothing was found.
Ref<AnalyzerAction> VSObjectObj::createPropertyAction()
{
    for (const platform::ClassInfo* type = &classInfo(); type != &kClass; type = type->base) {
        const QString name = Text::fromUtf8(type->bareName()).string();
        // Cuts a leading VS and the last three characters: VSCalendarObj becomes Calendar, and the
        // action asked for is CalendarPropertyAction. A class name must have at least three
        // characters left after the prefix.
        const Text kind(name.sliced(name.startsWith(u"VS") ? 2 : 0).chopped(3));
        if (const Ref<AnalyzerAction> action = ActionCatalog::make(kind + u"PropertyAction", this))
            return action;
    }
    return {};
}

void VSObjectObj::createMenu(ObjectMenu& menu)
{
    if (isPermitted(EDIT)) {
        menu.add(createPropertyAction());
        if (!as<VSShape>(this))
            menu.add(u"OpenFormatDialogAction");
    }
    if (isPermitted(LAYOUT))
        createEditMenu(menu);
}

void VSObjectObj::createEditMenu(ObjectMenu& menu)
{
    // None of the editing entries are offered in maximized mode.
    if (isInMaxMode())
        return;
    // For an object inside a sheet, the properties offered here are those of the sheet.
    if (VSObject* sheet = getParentVS())
        menu.add(sheet->createPropertyAction());
    createConditionMenu(menu);
    createOwnMenu(menu);
    menu.addSeparator();
    for (const Text& name : {Text(u"CutAction"), Text(u"CopyAction"), Text(u"DeleteVSObjectAction")})
        menu.add(name);

    // An object without a layer of its own has no entries for layers, and its separators stand in other
    // places.
    const bool hasLayer = !as<VSTab>(getContainer()) && !isInCurrentSelection();
    const bool locks = as<VSLockable>(this) && !isEmbedded();
    // Without layer and lock entries, the grouping entries stand between this separator and the
    // next one. With a lock entry only the later separator is added.
    if (!hasLayer && !locks)
        menu.addSeparator();
    const bool isGrouped = isInGroupContainer() || as<VSGroupContainer>(this);
    // Ungrouping is offered only when grouping wasn't added, and only for a group or a member of
    // one.
    if (!addIfEnabled(menu, u"GroupComponentAction", *this) && isGrouped && !isEmbedded())
        addIfEnabled(menu, u"UngroupAction", *this);
    if (!hasLayer)
        menu.addSeparator();
    if (locks)
        menu.add(u"LockAction");
    if (!hasLayer)
        return;
    menu.addSeparator();
    // The entry for moving to the front comes first, then the one for moving to the back.
    for (const bool toFront : {true, false})
        menu.add(u"ChangeLayerAction", {toFront});
}

void VSObjectObj::createConditionMenu(ObjectMenu& menu)
{
    const auto* info = infoAs<VSDynamicBindableAssemblyInfo>();
    // Both the view and its info must support conditions; an info that fits isn't enough if the
    // view isn't a `VSDynamicBindable`.
    if (!as<VSDynamicBindable>(this) || !info || !info->supportsConditionList() || isEmbedded())
        return;
    const Ref<SourceInfo> source = info->getSourceInfo();
    if (isConditionable(source ? source->getSource() : Text()))
        menu.add(u"EditVSConditionAction");
}

bool VSObjectObj::isConditionable(const Text& source) const
{
    // The cube marker counts wherever it stands in the name, not just at the start.
    return !source.string().contains(QStringView(AbstractAssembly::CUBE_VS));
}

// An `EditAnnotationAction` is created with its label and the type of the annotation.
void VSObjectObj::createAnnotationMenu(ObjectMenu& menu)
{
    const Text edit = u"EditAnnotationAction";
    if (isAnnotationObj()) {
        const Ref<AnnotationVSAssemblyInfo> note = VSUtil::getAnnotationInfo(getVSContext(), getName());
        // The menu may have been opened on the annotation's line. Editing goes to the rectangle if
        // it is found, and otherwise to the object itself.
        const Ref<VSObject> rectangle = note ? getVSContext()->getObject(note->getRectangle()) : nullptr;
        menu.add(ActionCatalog::make(edit, rectangle ? rectangle.get() : this,
                                     {u"Edit", AnnotationVSAssemblyInfo::ASSEMBLY}));
        menu.add(u"FormatAnnotationAction", {note});
        menu.add(u"RemoveAnnotationAction", {note ? note->getAbsoluteName() : Text(u"")});
    } else if (infoAs<BaseAnnotationVSAssemblyInfo>() && isEnabled() && !isMaxMode() && !as<VSSubmit>(this)) {
        // A disabled or maximized object doesn't get this entry. It may still get the sheet's
        // annotation below if it is a shape or a sheet.
        menu.add(edit, {u"Annotate Component", AnnotationVSAssemblyInfo::ASSEMBLY});
    } else if (as<VSShape>(this) || as<ViewsheetObject>(this)) {
        menu.add(edit, {u"Annotate", AnnotationVSAssemblyInfo::VIEWSHEET});
    }
}

}  // namespace fl
