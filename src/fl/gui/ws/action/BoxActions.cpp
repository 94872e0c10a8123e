/*
 * Looks the box up by its name at each use instead of holding it, so that an action which outlives
 * its table or its pane finds none.
 */
#include "fl/gui/ws/action/BoxActions.h"

#include "fl/gui/ws/table/WSDataTable.h"

namespace fl {

Ref<WSDataTable> NamedBoxAction::table() const
{
    return subject() ? subject()->getTable(name_) : nullptr;
}

void NamedBoxAction::fire(const Ref<AssetEvent>& event, const Observer& observer) const
{
    // A box that is no table has no typing to end, but its event is still sent.
    if (const Ref<WSDataTable> box = table())
        box->stopEditing();
    if (subject())
        subject()->fireAssetEvent(event, observer);
}

void ImportCSVAction::actionPerformed(Event*)
{
    if (subject())
        subject()->showImportCSVDialog(name());
}

}  // namespace fl
