/*
 * Decides whether the selected tables fit a composition and sends the event for it. The choices
 * all build on getJoinTables(), and an empty list is their way of saying no. mergeTables() picks
 * the tables anew, so it doesn't depend on an earlier test by a menu.
 */
#include "fl/gui/designer/worksheet/CompositionUtil.h"

#include "fl/control/ws/event/JoinEvents.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSDataTable.h"

namespace fl::CompositionUtil {

std::vector<Text> getJoinTables(const WSPane& pane, bool many)
{
    const std::vector<Text> names = pane.getSelectedNames();
    const bool areTables = std::ranges::all_of(names, [&](const Text& name) {
        return pane.getObject(name)->getType() == AssetConstants::TABLE_ASSET;
    });
    // The size test also turns down an empty selection, for which all_of is true. Three selected
    // tables are returned with many, and none without it.
    return areTables && (many ? names.size() >= 2 : names.size() == 2) ? names : std::vector<Text>();
}

std::vector<Text> getInnerJoinTables(const WSPane& pane, bool many)
{
    return getJoinTables(pane, many);
}

std::vector<Text> getConcatenateTables(const WSPane& pane, bool many)
{
    const std::vector<Text> names = getJoinTables(pane, many);
    const auto columnsOf = [&](const Text& name) {
        return pane.getTable(name)->tableInfo().getPublicColumnSelection()->getAttributeCount();
    };
    // Only the number of columns counts, not their types: 3, 3 and 4 give no names. For an empty
    // list front() is not reached.
    const bool fit = std::ranges::all_of(
        names, [&](const Text& name) { return columnsOf(name) == columnsOf(names.front()); });
    return fit ? names : std::vector<Text>();
}

void mergeTables(AnalyzerContext& context, int operation)
{
    const bool stacks =
        operation == Operator::UNION || operation == Operator::INTERSECT || operation == Operator::MINUS;
    // Tested before the pane, so a wrong operation throws even without a worksheet in front.
    if (!stacks && operation != Operator::MERGE_JOIN && operation != Operator::CROSS_JOIN)
        throw std::invalid_argument("Unsupported type found: " + std::to_string(operation));

    const WSPane* pane = WSPane::current(context);
    if (!pane)
        return;
    const std::vector<Text> names = stacks ? getConcatenateTables(*pane, true) : getJoinTables(*pane, true);
    if (names.empty())
        return;

    const auto tables = make<ItemList>();
    for (const Text& name : names)
        tables->addItem(name);
    Ref<GridEvent> event;
    if (stacks)
        event = make<ConcatenateTableEvent>(Text(), Text(), operation, tables);
    else if (operation == Operator::MERGE_JOIN)
        event = make<MergejoinTableEvent>(Text(), Text(), tables);
    else
        event = make<MergeCrossEvent>(Text(), Text(), Text(), tables);
    // The context sends the event, not the pane, so the sheet has to be named here.
    event->setID(pane->getID());
    context.fireAssetEvent(event);
}

}  // namespace fl::CompositionUtil
