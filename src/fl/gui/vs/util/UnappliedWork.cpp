#include "fl/gui/vs/util/UnappliedWork.h"

#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"

namespace fl {

bool VSUtil::hasUnappliedWork(const EVPane* pane)
{
    const auto waits = [](const Ref<VSObject>& view) { return bool(view->unapplied()); };
    return pane && (pane->inputs().hasWork() || std::ranges::any_of(pane->getObjects(), waits) ||
                    std::ranges::any_of(pane->tips().views(), waits));
}

}  // namespace fl
