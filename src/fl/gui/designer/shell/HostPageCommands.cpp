#include "fl/gui/designer/shell/HostPageCommands.h"

#include "fl/AppHost.h"
#include "fl/util/Codings.h"
#include "fl/widget/tools/DisplayTools.h"

namespace fl {

Text page::windowId()
{
    return AppHost::get().startParameter(u"windowId");
}

void page::closeWindow(const Text& more)
{
    // The id comes from the address of the page, which anybody may have written. It is quoted, so that it
    // can't be run as code.
    const Text id = Tool::toConstantInJavaScript(windowId().orElse(u""), u"'");
    GUITool::runCommand(u"evclose", u"window.location = window.location + '&" + id + u"=close" + more + u"'");
}

}  // namespace fl
