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
    // Whoever made the page's address chose the id: it must stay a text.
    const Text id = Tool::toConstantInJavaScript(windowId().orElse(u""), u"'");
    GUITool::runCommand(u"evclose", u"window.location = window.location + '&" + id + u"=close" + more + u"'");
}

}  // namespace fl
