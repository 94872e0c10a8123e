#include "fl/gui/grid/SheetRoom.h"

#include "fl/ContextManager.h"
#include "fl/gui/grid/AbstractGridPane.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

bool hasRoomBeside(AbstractGridPane& sheet, std::size_t objects)
{
    // The limit is several times what a large dashboard has. Each object takes some 100 KB.
    constexpr std::size_t kMostObjects = 1'000;
    if (objects < kMostObjects)
        return true;
    static Weak<AbstractGridPane>& told = *new Weak<AbstractGridPane>();
    if (told.lock() != Ref(&sheet)) {
        told = &sheet;
        AlertManager::alert(ContextManager::getString(u"This sheet has more objects than can be shown."));
    }
    return false;
}

}  // namespace fl
