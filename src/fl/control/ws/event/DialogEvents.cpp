/*
 * Carries what the dialogs hold to and from XML: sort columns, conditions, a grouping column, a
 * variable and a query with its joins. Parts that are null or unset are left out. Joins are plain
 * structs, so two helpers turn them into rows and back, folding the flags of both sides into the
 * operator's text. Both query events write joins with the same helper, so a change to the row
 * format affects both.
 */
#include "fl/control/ws/event/DialogEvents.h"

#include "fl/data/AssetEntry.h"
#include "fl/data/ConditionList.h"
#include "fl/data/ws/AssetVariable.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/util/Elements.h"

namespace fl {

namespace {

// Unset joins write nothing, while a set but empty list still writes `joins`. That lets readJoins
// tell no joins given from none left.
void writeJoins(Xml parent, const std::optional<std::vector<JoinItem>>& joins)
{
    if (!joins)
        return;
    Xml all = parent.append("joins");
    for (const JoinItem& join : *joins) {
        Xml row = all.append("join");
        Tool::createVNode(row, "table1", join.table1);
        Tool::createVNode(row, "table2", join.table2);
        Tool::createVNode(row, "column1", join.column1);
        Tool::createVNode(row, "column2", join.column2);
        // A star in front stands for `all1` and one behind for `all2`: "=" becomes "*=" with the
        // first, "=*" with the second and "*=*" with both.
        const auto star = [](bool keepsAll) { return keepsAll ? Text(u"*") : Text(u""); };
        Tool::createVNode(row, "operator", star(join.all1) + join.comparison + star(join.all2));
    }
}

std::optional<std::vector<JoinItem>> readJoins(const Xml& parent)
{
    if (!parent.child("joins"))
        return {};
    std::vector<JoinItem> joins;
    for (const Xml& row : elements(parent.child("joins"))) {
        const auto part = [&](const char* name) { return Tool::parseVNode(row, name); };
        QString sign = part("operator").string();
        // Both flags must be read before the stars are removed, because remove changes `sign`
        // itself. "*=" gives true, false and "=".
        const bool all1 = sign.startsWith(u'*'), all2 = sign.endsWith(u'*');
        joins.push_back({part("table1"), part("table2"), part("column1"), part("column2"),
                         Text(sign.remove(u'*')), all1, all2});
    }
    return joins;
}

}  // namespace

EditSortInfoEvent::EditSortInfoEvent(const Text& table, const List<Ref<ColumnInfo>>& columns)
{
    putObject(u"tname", table);
    // A null list leaves `columns_` null and the element unwritten, whereas an empty one makes an
    // empty list.
    if (!columns)
        return;
    columns_ = make<ListObject<Ref<ColumnRef>>>();
    // Just the reference of each column is kept, not its whole info, in the order given.
    for (const Ref<ColumnInfo>& column : *columns)
        columns_->add(column->getColumnRef());
}

void EditSortInfoEvent::writeContents(Xml element) const
{
    if (columns_)
        Tool::createXNode(element, "selectedColumns", columns_);
}

bool EditSortInfoEvent::parseContents(const Xml& element)
{
    columns_ = Tool::parseXNodes<ColumnRef>(element, "selectedColumns");
    return true;
}

void EditConditionOverEvent::writeContents(Xml element) const
{
    conditions.write(element);
}

bool EditConditionOverEvent::parseContents(const Xml& element)
{
    conditions.read(element);
    return true;
}

void EditGroupingOverEvent::writeContents(Xml element) const
{
    if (column_)
        Tool::createXNode(element, "attribute", column_);
}

bool EditGroupingOverEvent::parseContents(const Xml& element)
{
    column_ = Tool::parseXNode<ColumnRef>(element, "attribute");
    return true;
}

void EditVariableOverEvent::writeContents(Xml element) const
{
    if (variable_)
        Tool::createXNode(element, "variablenode", variable_);
}

bool EditVariableOverEvent::parseContents(const Xml& element)
{
    variable_ = Tool::parseXNode<AssetVariable>(element, "variablenode");
    return true;
}

void EditSQLQueryOverEvent::writeContents(Xml element) const
{
    if (tables_)
        Tool::createXNode(element, "tables", tables_);
    writeJoins(element, joins_);
    if (conditions_)
        Tool::createXNode(element, "conditions", conditions_);
}

// The server may hand the event back to be confirmed, and then needs the whole query again.
bool EditSQLQueryOverEvent::parseContents(const Xml& element)
{
    tables_ = Tool::parseXNodes<AssetEntry>(element, "tables");
    joins_ = readJoins(element);
    conditions_ = Tool::parseXNode<ConditionList>(element, "conditions");
    return true;
}

void GetSQLStringEvent::writeContents(Xml element) const
{
    writeJoins(element, joins_);
    // The list writes itself straight into the element here, not under `conditions` as in
    // EditSQLQueryOverEvent.
    if (conditions_)
        conditions_->writeXML(element);
}

}  // namespace fl
