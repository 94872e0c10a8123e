#include "mobile/MobileInitalizer.h"

#include "fl/Class2.h"
#include "fl/control/vs/command/SessionCommands.h"
#include "fl/control/ws/SheetMessages.h"
#include "fl/data/DataClasses.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "mobile/command/GetPortalListCommand.h"

namespace mobile {

// A later registration of a name replaces an earlier one, so the client's own come last.
void MobileInitalizer::init()
{
    fl::registerChartClasses();
    fl::registerSheetMessages();
    fl::registerDataClasses();
    fl::registerViewsheetClasses();
    fl::Class2::addClass<fl::ApplyBuildInCalcsCommand>();
    fl::Class2::addClass<fl::LoadFaceIDsCommand>();
    fl::Class2::addClass<fl::PropertyDataCommand>();
    fl::Class2::addClass<fl::RefreshEmailCommand>();
    fl::Class2::addClass<GetPortalListCommand>();
}

}  // namespace mobile
