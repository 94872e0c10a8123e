/*
 * Turns server messages into calls that open the dialogs of a worksheet. Plain values are read by
 * name from the base command when execute runs, while lists, maps and nested objects are taken
 * from child elements by parseContents and kept in fields. execute joins both, in many cases into
 * one record whose keys the dialog looks up. So parseContents must run before execute, or the
 * entries from fields are null or empty. The helpers at the top convert item lists, alias maps and
 * join rows between the two forms.
 */
#include "fl/control/ws/command/DialogCommands.h"

#include "fl/control/Contexts.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ConditionList.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/AssetVariable.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/util/Boxed.h"
#include "fl/util/Elements.h"

namespace fl {

namespace {

// Unpacks an item list into a plain list of its values. A missing value or one of another type
// gives null, not an empty list, so a caller that loops over the result has to check it first.
Ref<ValueList> itemsOf(const Value& list)
{
    const auto items = list.object<ItemList>();
    return items ? items->toArray() : nullptr;
}

// The element is appended even for an empty map. An alias becomes one child, such as a pair with
// key "total" and value "Sum".
void writeAliases(Xml parent, const SimpleMap& aliases)
{
    Xml all = parent.append("aliasMap");
    for (const SimpleMap::Entry& alias : aliases) {
        Xml pair = all.append("pair");
        pair.setAttribute("key", alias.key.text());
        pair.setAttribute("value", alias.value.text());
    }
}

void readAliases(const Xml& parent, SimpleMap& aliases)
{
    // Clearing first keeps aliases of an earlier parse from mixing with the new ones; a message
    // without the element thus leaves the map empty.
    aliases.clear();
    for (const Xml& pair : named(parent.child("aliasMap"), "pair"))
        aliases.put(pair.attribute("key"), pair.attribute("value"));
}

// Splits a join sign into a plain operator and two outer-join flags, one for each table. A star on
// the left sets the first flag and a star on the right the second: "*=" gives "=" with true and
// false, "=*" gives "=" with false and true, "*=*" gives "=" with both true. Any other sign, such
// as "<", is kept as it is with both flags false.
JoinItem readJoin(const Xml& row)
{
    // Table and column names are in the "val" attribute of their elements, whereas the operator is
    // read as a node value.
    const auto part = [&](const char* name) { return row.child(name).attribute("val"); };
    const Text sign = Tool::parseVNode(row, "operator");
    const bool all1 = sign == u"*=*" || sign == u"*=";
    const bool all2 = sign == u"*=*" || sign == u"=*";
    return {part("table1"),
            part("table2"),
            part("column1"),
            part("column2"),
            all1 || all2 ? Text(u"=") : sign,
            all1,
            all2};
}

}  // namespace

void EditVariableCommand::execute(WSContext& sheet)
{
    sheet.showVariableDialog(recordOf({{u"oldVar", variable_}, {u"variableName", getObject(u"name")}}));
}

void EditVariableCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    if (variable_)
        variable_->writeXML(element);
}

bool EditVariableCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    // Set anew in either case, so a message without a variable clears one from an earlier parse.
    // The object has to exist before it can read itself.
    variable_ = element.child("variable") ? make<AssetVariable>() : nullptr;
    if (variable_)
        variable_->parseXML(element.child("variable"));
    return true;
}

void EditTablePropertyCommand::execute(WSContext& sheet)
{
    // A value of another type reaches the dialog as null.
    sheet.showTablePropertyDialog(getObject(u"tableInfo").object<WSAssemblyInfo>());
}

void EditSQLQueryCommand::execute(WSContext& sheet)
{
    // Three sources meet here: single values by name, item lists unpacked with itemsOf, and the
    // parts that parseContents stored. The keys are not always those of the message; "queryname",
    // for one, is filled from "name".
    sheet.showSQLQueryDialog(recordOf({{u"dataSources", parts_.get(u"dataSources")},
                                       {u"variables", itemsOf(getObject(u"variables"))},
                                       {u"dataSource", getObject(u"dataSource")},
                                       {u"queryname", getObject(u"name")},
                                       {u"sqlString", getObject(u"sqlString")},
                                       {u"sqlEdited", getFlag(u"sqlEdited")},
                                       {u"tables", parts_.get(u"tables")},
                                       {u"columns", itemsOf(getObject(u"columns"))},
                                       {u"joins", parts_.get(u"joins")},
                                       {u"conditions", parts_.get(u"conditions")},
                                       {u"fullOuterJoins", parts_.get(u"fullOuterJoins")}}));
}

bool EditSQLQueryCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    const auto names = make<ValueList>();
    const auto fullOuterJoins = make<Record>();
    for (const Xml& source : elements(element.child("dataSources"))) {
        names->add(source.attribute("name"));
        // Only the exact text "true" counts. A source without the attribute, or with "TRUE", is
        // entered as false.
        fullOuterJoins->put(source.attribute("name"), source.attributeBytes("fullOuterJoin") == "true");
    }
    const auto joins = make<ValueList>();
    for (const Xml& row : elements(element.child("joins")))
        joins->add(boxed(readJoin(row)));

    // The names are stored even when the list is empty, while the outer-join record and the joins
    // are stored only if their element is present. The dialog can so tell an absent element from
    // an empty one.
    parts_.put(u"dataSources", names);
    if (element.child("dataSources"))
        parts_.put(u"fullOuterJoins", fullOuterJoins);
    if (element.child("joins"))
        parts_.put(u"joins", joins);
    parts_.put(u"tables", Tool::parseXNodes<AssetEntry>(element, "tables"));
    parts_.put(u"conditions", Tool::parseXNode<ConditionList>(element, "conditions"));
    return true;
}

void EditExpressionCommand::execute(WSContext& sheet)
{
    sheet.newExpression(getText(u"tname"), getObject(u"info").object<ColumnInfo>());
}

void EditSortInfoCommand::execute(WSContext& sheet)
{
    sheet.showSortColumnDialog(recordOf({{u"name0", getObject(u"tname")},
                                         {u"availableColumns", available_},
                                         {u"selectedColumns", selected_},
                                         {u"aliasMap", aliases_},
                                         {u"sinfo", getObject(u"sortinfo")}}));
}

void EditSortInfoCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    // A null list is left out, while the alias map below is written in all cases because its field
    // is created with the command.
    if (available_)
        Tool::createXNode(element, "availableColumns", available_);
    if (selected_)
        Tool::createXNode(element, "selectedColumns", selected_);
    writeAliases(element, *aliases_);
}

bool EditSortInfoCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    available_ = Tool::parseXNodes<ColumnRef>(element, "availableColumns");
    selected_ = Tool::parseXNodes<ColumnRef>(element, "selectedColumns");
    // Fills the existing map in place; no new one is created.
    readAliases(element, *aliases_);
    return true;
}

void EditAggregateCommand::execute(WSContext& sheet)
{
    sheet.showAggregateDialog(recordOf({{u"tableName", getObject(u"tname")},
                                        {u"groupMap", groups_},
                                        {u"aliasMap", aliases_},
                                        {u"groupInfo", getObject(u"groupInfo")}}));
}

void EditAggregateCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    // The nesting is groupMap, pair, then one column and its names. A column with the groups North
    // and South gives a single pair with two name elements, not two pairs.
    Xml all = element.append("groupMap");
    for (const SimpleMap::Entry& column : *groups_) {
        Xml pair = all.append("pair");
        Tool::createXNode(pair, "column", column.key);
        Xml names = pair.append("names");
        // The dereference relies on every value of the map being a list. parseContents keeps this
        // rule by storing a list even when a column has no names.
        for (const Value& name : *column.value.list())
            names.append("name").setAttribute("group", name.text());
    }
    writeAliases(element, *aliases_);
}

bool EditAggregateCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    // Without this, columns of an earlier message would stay beside the new ones.
    groups_->clear();
    for (const Xml& pair : named(element.child("groupMap"), "pair")) {
        const auto names = make<ValueList>();
        for (const Xml& name : elements(pair.child("names")))
            names->add(name.attribute("group"));
        // The column object itself is the key, and its names are complete before the pair is
        // entered.
        groups_->put(Tool::parseXNode<ColumnRef>(pair, "column"), names);
    }
    readAliases(element, *aliases_);
    return true;
}

void EditRangeColumnCommand::execute(WSContext& sheet)
{
    const auto info = getObject(u"info").object<ColumnInfo>();
    // Each step yields null if the one before did, so a missing info or column ends with no dialog
    // and no failure.
    const Ref<ColumnRef> column = info ? info->getColumnRef() : nullptr;
    const Value range = column ? column->getDataRef() : nullptr;
    // The type of the column's data reference picks the dialog. An ordinary column, being neither
    // a numeric nor a date range, opens none.
    if (range.object<NumericRangeRef>())
        sheet.showNumericRangeOptionDialog(getText(u"tname"), column);
    else if (range.object<DateRangeRef>())
        sheet.showDateRangeOptionDialog(getText(u"tname"), column);
}

void EditDateRangeCommand::execute(WSContext& sheet)
{
    sheet.showDateRangeDialog(
        recordOf({{u"name", getObject(u"name")}, {u"condition", getObject(u"condition")}}));
}

void EditGroupingCommand::execute(WSContext& sheet)
{
    // "attribute" is the one column in question and "attributes" the list of columns; they come
    // from the elements "theDataRef" and "dataRefs".
    sheet.showGroupingDialog(recordOf({{u"name", getObject(u"name")},
                                       {u"dataType", getObject(u"dataType")},
                                       {u"sourceInfo", getObject(u"sourceInfo")},
                                       {u"attribute", grouped_},
                                       {u"attributes", columns_},
                                       {u"groupInfo", getObject(u"groupInfo")},
                                       {u"vars", itemsOf(getObject(u"variables"))}}));
}

void EditGroupingCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    if (columns_)
        Tool::createXNode(element, "dataRefs", columns_);
    if (grouped_)
        Tool::createXNode(element, "theDataRef", grouped_);
}

bool EditGroupingCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    columns_ = Tool::parseXNodes<ColumnRef>(element, "dataRefs");
    grouped_ = Tool::parseXNode<ColumnRef>(element, "theDataRef");
    return true;
}

void EditJoinTypeCommand::execute(WSContext& sheet)
{
    const Ref<ValueList> pairs = itemsOf(getObject(u"tables"));
    // Checked before the loop because itemsOf may give null, and without a table name there is no
    // join to show.
    if (!pairs || !getText(u"tname"))
        return;
    std::vector<JoinedTables> joins;
    for (const Value& item : *pairs) {
        // An entry is itself an item list whose first two items are the joined tables: [Orders,
        // Customers] becomes one pair. Entries of another type are skipped.
        if (const auto pair = item.object<ItemList>())
            joins.push_back({pair->getItem(0).text(), pair->getItem(1).text()});
    }
    sheet.showInnerJoinDialog(getText(u"tname"), joins, operators_, itemsOf(getObject(u"alltables")), true);
}

bool EditJoinTypeCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    // The list lives as long as the command, so a second parse would otherwise append to the
    // first.
    operators_->clear();
    for (const Xml& join : elements(element.child("operators"))) {
        // One inner list is made for each child, which keeps the operators of different joins
        // apart. Two children with one and two operators give two lists, of sizes one and two.
        const auto operators = make<ListObject<Ref<Operator>>>();
        Tool::parseChildren(join, operators);
        operators_->add(operators);
    }
    return true;
}

void ShowPlanCommand::execute(WSContext& sheet)
{
    // The node is passed on as a general object, without a check for a specific type.
    sheet.showQueryPlan(getText(u"tname"), getObject(u"qnode").object());
}

void EditConditionCommand::execute(WSContext& sheet)
{
    const auto source = getObject(u"sourceInfo").object<SourceInfo>();
    // The conditions are spread over three keys here, and the table branch below passes them once
    // more as a whole.
    const auto properties = recordOf({{u"selection", selection_},
                                      {u"preconds", conditions_.preconds},
                                      {u"postconds", conditions_.postconds},
                                      {u"topns", conditions_.topns},
                                      {u"ginfo", groups_},
                                      {u"tableName", getObject(u"tableName")},
                                      {u"conditionName", getObject(u"conditionName")},
                                      {u"sourceInfo", source ? source : make<SourceInfo>()},
                                      {u"vars", itemsOf(getObject(u"variables"))}});
    // A table name decides for the dialog that takes the conditions as a separate argument.
    // Without one, the conditions belong to no table and the general dialog opens with the record
    // alone.
    if (getText(u"tableName"))
        sheet.showMVConditionDialog(properties, conditions_);
    else
        sheet.showConditionDialog(properties);
}

void EditConditionCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    if (selection_)
        Tool::createXNode(element, "selection", selection_);
    // TableConditions chooses its own elements directly under this one, so no wrapper is created.
    // Reading has to use the same parent.
    conditions_.write(element);
    if (groups_)
        Tool::createXNode(element, "ginfo", groups_);
}

bool EditConditionCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    selection_ = Tool::parseXNode<ColumnSelection>(element, "selection");
    conditions_.read(element);
    // The aggregate info is null if the message has none, and writeContents then omits it.
    groups_ = Tool::parseXNode<AggregateInfo>(element, "ginfo");
    return true;
}

}  // namespace fl
