/*
 * Keeps the entry to open in the event and takes two events of the same server class as equal when
 * their entries loosely match.
 */
#include "fl/control/OpenSheetEvent.h"

#include "fl/data/AssetEntry.h"

namespace fl {

OpenSheetEvent::OpenSheetEvent(const Ref<AssetEntry>& entry)
{
    putObject(u"entry", entry);
}

bool OpenSheetEvent::equals(const Value& other) const
{
    const Ref<AssetContainer> message = other.object<AssetContainer>();
    if (!message || message->classInfo().serverName() != classInfo().serverName())
        return false;
    // A message without an entry equals this event whatever its own entry is.
    const Value entry = message->getObject(u"entry");
    return !entry || looseEquals(getObject(u"entry"), entry);
}

}  // namespace fl
