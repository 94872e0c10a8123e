/*
 * Offers merges and inner joins for the selected tables of the worksheet in front. A merge is sent
 * straight away through CompositionUtil, while an inner join first opens a dialog of the pane with
 * the chosen names.
 */
#include "fl/gui/designer/worksheet/JoinActions.h"

#include "fl/gui/designer/worksheet/CompositionUtil.h"
#include "fl/gui/ws/WSPane.h"

namespace fl {

bool MergeTablesAction::isEnabled() const
{
    const WSPane* pane = subject() ? WSPane::current(*subject()) : nullptr;
    // Concatenations need equal column counts, joins don't. A function pointer carries no default
    // argument, so many is passed explicitly below.
    const auto pick = Operator::has(operation_, Operator::CONCATENATION)
                          ? CompositionUtil::getConcatenateTables
                          : CompositionUtil::getJoinTables;
    return pane && !pick(*pane, true).empty();
}

void MergeTablesAction::actionPerformed(Event*)
{
    if (subject())
        CompositionUtil::mergeTables(*subject(), operation_);
}

bool InnerJoinAction::isEnabled() const
{
    const WSPane* pane = subject() ? WSPane::current(*subject()) : nullptr;
    return pane && !CompositionUtil::getInnerJoinTables(*pane, true).empty();
}

void InnerJoinAction::actionPerformed(Event*)
{
    if (!isEnabled())
        return;
    // isEnabled() has just found this pane, so it isn't tested again.
    WSPane& pane = *WSPane::current(*subject());
    const auto names = make<ValueList>();
    for (const Text& name : CompositionUtil::getInnerJoinTables(pane, true))
        names->add(name);
    pane.showInnerJoinDialog(recordOf({{u"names", names}, {u"isSupportAdd", true}}));
}

}  // namespace fl
