/*
 * Gives subclasses a default createPropertyAction() to call, which returns no action.
 */
#include "fl/gui/grid/GridObject.h"

#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

Ref<AnalyzerAction> GridObject::createPropertyAction()
{
    return {};
}

}  // namespace fl
