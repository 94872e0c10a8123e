#include "fl/control/vs/ViewsheetCommand.h"

#include "fl/control/Contexts.h"

namespace fl {

void ViewsheetCommand::execute(GridContext& sheet)
{
    if (auto* viewsheet = dynamic_cast<VSContext*>(&sheet))
        execute(*viewsheet);
}

}  // namespace fl
