#include "mobile/MobileInitalizer.h"

#include "fl/Classes.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/gui/Initializers.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/ws/WSPane.h"
#include "mobile/action/ObjectActions.h"
#include "mobile/command/GetPortalListCommand.h"
#include "mobile/command/InitContextCommand.h"

namespace mobile {

// A later registration of a name replaces an earlier one, so the touch client's own classes come last.
void MobileInitalizer::init()
{
    fl::registerChartClasses();
    fl::EVInitializer::init();
    fl::VSModule::init();
    fl::WSPane::addClasses();

    addObjectActions();
    fl::addClasses<GetPortalListCommand, InitContextCommand>();
}

}  // namespace mobile
