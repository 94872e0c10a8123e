#include "fl/gui/designer/shell/Worksheets.h"

#include "fl/control/Contexts.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/gui/designer/worksheet/ObjectMenus.h"

namespace fl {

void startWorksheet(AnalyzerContext& context, const SheetOpening& sheet, int uploadRows)
{
    if (sheet.newSqlQuery) {
        make<NewSQLQueryAction>(&context)->actionPerformed();
    } else if (sheet.uploadFile) {
        const auto event = make<NewEmbeddedTableEvent>(Position{1, 1}, Dimension{1, double(uploadRows)});
        event->putFlag(u"uploadFile", true);
        context.fireAssetEvent(event);
    }
}

}  // namespace fl
