#include "fl/control/ws/event/TableDataEvents.h"

namespace fl {

SetColumnVisibleEvent::SetColumnVisibleEvent(const Text& table, const Value& column, bool showAll,
                                             bool isDetailPane, const List<double>& widths,
                                             bool isShowDataPane)
{
    putObject(u"tname", table);
    putObject(u"info", column);
    putFlag(u"showAll", showAll);
    putFlag(u"isDetailPane", isDetailPane);
    putFlag(u"isShowDataPane", isShowDataPane);
    if (!widths)
        return;
    QStringList texts;
    for (const double width : *widths)
        texts += textOf(width).string();
    putObject(u"colWidths", Text(texts.join(u',')));
}

}  // namespace fl
