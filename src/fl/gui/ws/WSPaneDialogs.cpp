/*
 * Opens the dialogs of a worksheet pane. The show methods gather the properties of a dialog in a
 * record and pass it, with a Dialog that describes the window, to showDialog. That finds or makes
 * the one window of the module, waits until it is free, fills it and pops it up. getCurrentFormat
 * goes the other way: it reads the table back from the format window and returns an editor whose
 * changes are stored with that table and announced by CHANGE_FORMAT.
 */
#include "fl/ContextManager.h"
#include "fl/control/ws/TableConditions.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ConditionList.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/VSFormat.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "fl/util/Boxed.h"
#include "fl/util/Texts.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

// What showDialog has to know about a kind of dialog. Most callers fill the first fields by
// position and the others name them, which must happen in the order of declaration, so moving a
// field breaks or silently changes the calls.
struct WSPane::Dialog
{
    // Serves both as the key of the shared window and as the last part of the path it is loaded
    // from.
    Text module;
    // The title is a key of the catalogue.
    Text title;
    // Without a topic the window gets no help button.
    Text helpTopic = {};
    // Read only when the window is made, so it has to be the same in every call for a module.
    bool canBeClosed = true;
    // The name of the dialog's property that takes the pane.
    Text context = u"context";
    // Whether the title also names the sheet, since another one may be in front when the dialog opens.
    bool namesSheet = false;
};

namespace {

// showFormatDialog and getCurrentFormat must use the same key, or the second would never find the
// window that the first has opened.
constexpr char16_t kFormatDialog[] = u"DetailPaneFormatDialog";

// Gives the place of a module's window, which is null until showDialog fills it; merely asking for
// an unknown module adds such an empty place. The reference stays valid when other modules are
// added, since an unordered_map does not move its elements.
Ref<RemoteWindow>& windowOf(const Text& module)
{
    // The map is never deleted, so the windows are not destroyed in the middle of program exit,
    // when other static objects may already be gone.
    static auto& windows = *new std::unordered_map<Text, Ref<RemoteWindow>>;
    return windows[module];
}

}  // namespace

List<Text> WSPane::dialogIDs()
{
    return Tool::textsOf(u"Aggregate", u"Column Type", u"Import Data File", u"Concatenation Type",
                         u"Join Types", u"Join Type", u"Include All Values", u"Sort Column", u"Properties",
                         u"Enter Parameters", u"Query Plan", u"Date Range Option", u"Numeric Range Option",
                         u"Condition", u"Table Properties", u"Variable Properties", u"DateRange Properties",
                         u"Formula Editor", u"Range Name", u"Create New Folder", u"Worksheet Options",
                         u"Save Worksheet", u"Grouping", u"Unpivot Data", u"Group and Aggregate",
                         u"Upload File", u"Database Query");
}

// The window is returned whether or not it has opened yet, since the opening itself is left to
// whenFree.
RemoteWindow& WSPane::showDialog(const Dialog& dialog, const Ref<Record>& properties)
{
    Ref<RemoteWindow>& window = windowOf(dialog.module);
    if (!window) {
        window = make<RemoteWindow>(u"/quorvane/fl/gui/ws/dialog/" + dialog.module,
                                    ContextManager::getString(dialog.title), true, dialog.canBeClosed);
        window->setShowHelpButton(bool(dialog.helpTopic));
        window->setHelpId(dialog.helpTopic);
    }
    // This happens at the call itself, even if the window is busy and the opening has to wait.
    getAnalyzerContext()->clearTransaction(true);
    // The dialog and its properties are captured by value, because the caller's temporaries may be
    // gone when this runs. The window can be a plain pointer, as the map in windowOf keeps it
    // alive.
    const auto open = [this, dialog, properties, window = window.get()] {
        // The sheet may have been closed meanwhile.
        if (!isRegistered())
            return;
        // With namesSheet set, a sheet called Sales turns the title "Enter Parameters" into "Enter
        // Parameters - Sales". The title is set at each opening, since the window may last have
        // served another sheet.
        const Text sheet = dialog.namesSheet && getEntry() ? u" - " + getEntry()->getName() : Text(u"");
        window->setTitle(ContextManager::getString(dialog.title) + sheet);
        // Nothing is cleared first, so a caller should pass each property that its dialog depends
        // on, even when the value is null.
        for (const auto& [name, value] : *properties)
            window->setProperty(name, value);
        if (dialog.context)
            window->setProperty(dialog.context, Ref<Object>(this));
        window->popUp(getAnalyzerContext()->getRoot().get());
    };
    // The window may still be in use for another pane or an earlier request, so it must not be
    // filled before it is free.
    window->whenFree({this, open});
    return *window;
}

void WSPane::showAggregateDialog(const Ref<Record>& properties)
{
    showDialog({u"AggregateDialog", u"Group and Aggregate", u"Grouping"}, properties);
}

void WSPane::showColumnTypeDialog(const Text& table, const Ref<ColumnInfo>& column)
{
    showDialog({u"ColumnTypeDialog", u"Column Type"},
               recordOf({{u"tableName", table}, {u"columnInfo", column}}));
}

void WSPane::showImportCSVDialog(const Text& table)
{
    showDialog({u"ImportCSVDialog", u"Import Data File", u"EmbeddedDataImport"},
               recordOf({{u"tname", table}}));
}

void WSPane::showUnpivotDialog(const Text& table, const Position& position)
{
    showDialog({u"TableUnpivotDialog", u"Unpivot Data"},
               recordOf({{u"tname", table}, {u"position", boxed(position)}}));
}

void WSPane::showConcatenationTypeDialog(const Text& left, const Text& right, const Text& table,
                                         const Ref<Operator>& op)
{
    showDialog({u"ConcatenationTypeDialog", u"Concatenation Type", u"ChangingtheConcatenationType"},
               recordOf({{u"lname", left}, {u"rname", right}, {u"operator", op}, {u"tname", table}}));
}

void WSPane::showConditionDialog(const Ref<Record>& properties)
{
    // The empty conditions are passed on purpose through the same path, so that the five mv
    // properties are set at each opening and none remains in the shared window from another table.
    showMVConditionDialog(properties, {});
}

void WSPane::showMVConditionDialog(const Ref<Record>& properties, const TableConditions& conditions)
{
    // These are written into the caller's own record, which must not be null, and replace what it
    // held under the same names.
    properties->put(u"mvupdpreconds", conditions.mvUpdatePreConds);
    properties->put(u"mvupdpostconds", conditions.mvUpdatePostConds);
    properties->put(u"mvdelpreconds", conditions.mvDeletePreConds);
    properties->put(u"mvdelpostconds", conditions.mvDeletePostConds);
    properties->put(u"mvforceappend", conditions.mvForceAppendUpdates);
    const Text topic = properties->get(u"tableName").text() ? Text(u"DefiningSimpleConditions")
                                                            : Text(u"CreatingaNewNamedCondition");
    showDialog({u"AssemblyConditionDialog", u"Condition", topic}, properties);
}

void WSPane::showGroupingDialog(const Ref<Record>& properties)
{
    showDialog({u"GroupingDialog", u"Grouping", u"CreatingaNamedGrouping"}, properties);
}

void WSPane::showInnerJoinDialog(const Ref<Record>& properties)
{
    showDialog({u"InnerJoinDialog", u"Inner Join", u"CreatinganInnerJoinwiththeJoinTableButton"}, properties);
}

void WSPane::showInnerJoinDialog(const Text& table, const std::vector<JoinedTables>& joins,
                                 const Ref<ValueList>& operators, const Ref<ValueList>& names,
                                 bool supportsAdd)
{
    // Lists one side of the joins, one value for each join and in their order, so that the same
    // index in each list means the same join. Joins A-B and A-C give the left tables A, A and the
    // right tables B, C; repeated names are kept.
    const auto eachSide = [&](Text JoinedTables::*side, const auto& valueOf) {
        const auto values = make<ValueList>();
        for (const JoinedTables& join : joins)
            values->add(valueOf(join.*side));
        return values;
    };
    const auto name = [](const Text& name) { return name; };
    const auto columns = [&](const Text& name) {
        const Ref<WSDataTable> box = getTable(name);
        // A table without a box in this pane gives null instead of being skipped, which would
        // shift the columns of the joins after it.
        return box ? box->tableInfo().getPublicColumnSelection() : nullptr;
    };
    showInnerJoinDialog(recordOf({{u"names", names},
                                  {u"ltables", eachSide(&JoinedTables::left, name)},
                                  {u"rtables", eachSide(&JoinedTables::right, name)},
                                  {u"tname", table},
                                  {u"lcolumns", eachSide(&JoinedTables::left, columns)},
                                  {u"rcolumns", eachSide(&JoinedTables::right, columns)},
                                  {u"operators", operators},
                                  {u"isSupportAdd", supportsAdd}}));
}

void WSPane::showSortColumnDialog(const Ref<Record>& properties)
{
    showDialog({u"SortColumnDialog", u"Sort Column", u"SortingMultipleColumns"}, properties);
}

void WSPane::showTablePropertyDialog(const Ref<WSAssemblyInfo>& info)
{
    showDialog({u"TablePropertyDialog", u"Table Properties", u"SettingTableQueryandDisplayProperties"},
               recordOf({{u"tableInfo", info}}));
}

void WSPane::showVariableDialog(const Ref<Record>& properties)
{
    showDialog({u"VariableAssemblyDialog", u"Variable Properties", u"DefiningaVariable"}, properties);
}

void WSPane::showSQLQueryDialog(const Ref<Record>& properties)
{
    showDialog({u"SQLQueryDialog", u"Database Query"}, properties);
}

void WSPane::showDateRangeDialog(const Ref<Record>& properties)
{
    showDialog({u"DateRangeDialog", u"DateRange Properties", u"UserDefinedDateRanges"}, properties);
}

void WSPane::showVariableInputDialog(const Ref<ValueList>& variables, const Text& name, bool recursive,
                                     bool enterParameter, bool closeSheet)
{
    // The only dialog here that is made with canBeClosed off and that names its sheet.
    showDialog({.module = u"VariableInputDialog",
                .title = u"Enter Parameters",
                .canBeClosed = false,
                .namesSheet = true},
               recordOf({{u"variables", variables},
                         {u"vname", name},
                         {u"recursive", recursive},
                         {u"enterParameter", enterParameter},
                         {u"closeSheet", closeSheet}}));
}

void WSPane::showQueryPlan(const Text& name, const Ref<Object>& query)
{
    // The empty context keeps showDialog from passing the pane, so this dialog gets just the name
    // and the query.
    showDialog({.module = u"QueryPlanDialog",
                .title = u"Query Plan",
                .helpTopic = u"ViewingtheSQLQueryPlanofaTable",
                .context = {}},
               recordOf({{u"name", name}, {u"qnode", query}}));
}

void WSPane::showDateRangeOptionDialog(const Text& name, const Ref<ColumnRef>& column)
{
    showDialog({u"DateRangeOptionDialog", u"Date Range Option", u"DateRangeCol"},
               recordOf({{u"column", column}, {u"name", name}}));
}

void WSPane::showNumericRangeOptionDialog(const Text& name, const Ref<ColumnRef>& column)
{
    // The name travels as "name0" here, while the date range dialog takes it as "name"; the two
    // are not interchangeable.
    showDialog({u"NumericRangeOptionDialog", u"Numeric Range Option", u"NumericRangeCol"},
               recordOf({{u"column", column}, {u"name0", name}}));
}

// ---- The format of a column in a detail pane.

void WSPane::showFormatDialog(const Ref<ColumnInfo>& column, WSDataTable* table)
{
    // getCurrentFormat reads "wsObject" back from the window, so the property name has to match
    // there. Without a table it will find none and return no format.
    showDialog({.module = kFormatDialog, .title = u"Format", .context = u"__context__"},
               recordOf({{u"__info__", column}, {u"wsObject", Ref<Object>(table)}}));
}

Ref<FormatContainer> WSPane::getCurrentFormat(const Ref<ColumnInfo>& column)
{
    // Asking does not make a window, so this is null until showFormatDialog has been called once.
    const Ref<RemoteWindow>& window = windowOf(kFormatDialog);
    const auto table = window ? window->getProperty(u"wsObject").object<WSPreviewTable>() : nullptr;
    if (!table || !column)
        return {};

    const auto provider = make<FormatProvider>();
    provider->id = getID();
    provider->objName = column->getName();
    provider->defaultFormat = VSFormat::getDefaultFormat(column);
    provider->format = table->tableInfo().getFormatMap().get(column->getName()).object<VSCompositeFormat>();
    // A column without a stored format starts from a new one that rests on its default. It enters
    // the table's format map only when a change arrives, so merely looking at a format stores
    // nothing.
    if (!provider->format) {
        provider->format = make<VSCompositeFormat>();
        provider->format->setDefaultFormat(provider->defaultFormat);
    }
    // The pane and the table are captured as plain pointers, so this callback keeps neither of
    // them alive; the column is held by its Ref.
    provider->propertyChange = {table.get(), [this, table = table.get(), column](const FormatChange& change) {
                                    // A table that no longer has a context takes no more changes,
                                    // and nobody is told of them.
                                    if (!table->getContext())
                                        return;
                                    table->tableInfo().getFormatMap().put(column->getName(), change.format);
                                    // The map and provider_ have to be up to date before the
                                    // message is sent, because its receivers read getProvider to
                                    // learn which column has changed.
                                    provider_ = recordOf({{u"format", change.format},
                                                          {u"id", getID()},
                                                          {u"cinfo", column},
                                                          {u"isShowDataPane", table->isShowDataPane()},
                                                          {u"vsid", table->getViewsheetID()},
                                                          {u"vsName", table->getVSAssembly()}});
                                    send(CHANGE_FORMAT);
                                }};
    return make<FormatContainer>(FormatContainer::Providers{provider});
}

}  // namespace fl
