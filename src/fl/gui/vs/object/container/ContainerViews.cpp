/*
 * Registers the three container views with VSModule in a single call, and then the texts that are
 * used along with them.
 */
#include "fl/gui/vs/object/container/ContainerViews.h"

#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/container/VSGroupContainerObj.h"
#include "fl/gui/vs/object/container/VSTabObj.h"
#include "fl/gui/vs/object/container/ViewsheetObjectObj.h"

namespace fl {

void addContainerViews()
{
    VSModule::addViews<VSGroupContainerObj, VSTabObj, ViewsheetObjectObj>();
    VSModule::addTexts(u"Selected", u"Tab bar", u"viewer.viewsheet.acc.tabPgUpPgDown");
}

}  // namespace fl
