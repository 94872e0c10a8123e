/*
 * Fires an event that asks for the rows of a preview table, and then tells that table which
 * viewsheet, assembly and sheet they come from.
 */
#include "fl/gui/ws/command/InitPreviewCommand.h"

#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSPreviewTable.h"

namespace fl {

void InitPreviewCommand::execute(WSContext& sheet)
{
    const auto event = make<LoadTableDataEvent>(getText(u"name"));
    for (const Text& key : {Text(u"vid"), Text(u"assembly"), Text(u"linkUri")})
        event->putObject(key, getObject(key));
    sheet.fireAssetEvent(event);

    auto* table =
        dynamic_cast<WSPreviewTable*>(dynamic_cast<WSPane&>(sheet).getObject(getText(u"name")).get());
    // The event has gone out by now, even if the name belongs to no preview table.
    if (!table)
        return;
    // An empty text leaves the table's present value alone.
    if (getText(u"vid").isFilled())
        table->setViewsheetID(getText(u"vid"));
    if (getText(u"assembly").isFilled())
        table->setVSAssembly(getText(u"assembly"));
    if (getText(u"sheetName").isFilled())
        table->setSheetName(getText(u"sheetName"));
}

}  // namespace fl
