/*
 * Passes a command on to its worksheet form when the sheet is a worksheet; any other sheet is left
 * untouched.
 */
#include "fl/control/ws/WorksheetCommand.h"

#include "fl/control/Contexts.h"

namespace fl {

void WorksheetCommand::execute(GridContext& sheet)
{
    if (auto* worksheet = dynamic_cast<WSContext*>(&sheet))
        execute(*worksheet);
}

}  // namespace fl
