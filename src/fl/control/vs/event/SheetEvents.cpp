/*
 * Builds the events that open, refresh, describe and save a viewsheet, with the settings that need
 * more than a plain copy of the arguments.
 */
#include "fl/control/vs/event/SheetEvents.h"

#include "fl/ContextManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetInfo.h"

namespace fl {

OpenViewsheetEvent::OpenViewsheetEvent(const Ref<AssetEntry>& entry) : OpenSheetEvent(entry)
{
    // The property is set on the entry itself, after the base has received it, so whoever else
    // holds that entry sees the change.
    if (entry)
        entry->setObjProperty(u"isDashboard", textOf(ContextManager::get(u"isDashboard")));
}

Ref<VSRefreshEvent> VSRefreshEvent::ofUser()
{
    const auto event = make<VSRefreshEvent>();
    event->putFlag(u"userRefresh", true);
    event->putFlag(u"initing", false);
    return event;
}

SetViewsheetInfoEvent::SetViewsheetInfoEvent(const Ref<ViewsheetInfo>& info, const Value& entry,
                                             const Value& refresh, bool reset)
{
    putObject(u"info", info);
    putObject(u"wentry", entry);
    // Without an info the alias is left out here, whereas saving stores an empty text for it.
    if (info)
        putObject(u"alias", info->getAlias());
    putObject(u"event", refresh);
    putFlag(u"reset", reset);
}

SaveViewsheetEvent::SaveViewsheetEvent(const Text& name, const Value& parent, bool close, bool open,
                                       const Ref<ViewsheetInfo>& info, const Value& refresh)
{
    putObject(u"name", name);
    putObject(u"parent", parent);
    putFlag(u"closeVS", close);
    putFlag(u"openVS", open);
    putObject(u"info", info);
    putObject(u"event", refresh);
    // The info may be null, so its alias is read only behind this test.
    putObject(u"alias", info ? info->getAlias() : Text(u""));
}

}  // namespace fl
