/*
 * Reads rows and columns of a table from XML or bytes and passes them to the worksheet. One block
 * command names the range it brings and says whether the table is complete, the other passes its
 * block as complete with a start of 1. A row count is set at once and followed up after a delay.
 * The last command carries no data and makes the sheet request it.
 */
#include "fl/control/ws/command/TableDataCommands.h"

#include "fl/control/Contexts.h"
#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/XEmbeddedTable.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Elements.h"

namespace fl {

namespace {

// The flag before a part is true when the part is left out.
template <class T>
bool readPart(ByteReader& bytes, Ref<T>& part)
{
    part = bytes.readFlag() ? nullptr : make<T>();
    // A part that is left out counts as read.
    return !part || part->parseData(bytes);
}

}  // namespace

void TableBlockCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    if (columns_)
        Tool::createXNode(element, "infos", columns_);
    if (block_)
        Tool::createXNode(element, "embedded", block_);
}

bool TableBlockCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    columns_ = Tool::parseXNode<ColumnInfoItemList>(element, "infos");
    block_ = element.child("embedded") ? make<XEmbeddedTable>() : nullptr;
    // A new table holds a few texts, which must not pass for rows.
    if (block_ && !block_->parseXML(element.child("embedded").firstElement()))
        block_.reset();
    return true;
}

bool TableBlockCommand::parseContents2(ByteReader& bytes)
{
    // The columns come first in the bytes. If they can't be read, the block isn't tried.
    return readPart(bytes, columns_) && readPart(bytes, block_);
}

void LoadTableDataCommand::execute(WSContext& sheet)
{
    const Text name = getText(u"name");
    const bool isComplete = getFlag(u"completed");
    sheet.loadTableData(name, platform::toInt32(getNumber(u"mode")), getNumber(u"start"), getNumber(u"num"),
                        isComplete, block_, columns_);
    // Until the table is complete, the sheet keeps the text it has.
    if (isComplete)
        sheet.setTableRowsExceeded(name, getText(u"exceeded"));
}

void PreviewTableCommand::execute(WSContext& sheet)
{
    // Without a mode the table is shown in runtime mode.
    const int mode =
        getText(u"mode").isFilled() ? platform::toInt32(getNumber(u"mode")) : AssetConstants::RUNTIME_MODE;
    sheet.loadTableData(getText(u"name"), mode, 1, getNumber(u"num"), true, block_, columns_);
}

void LoadTableDataCountCommand::execute(WSContext& sheet)
{
    const Text name = getText(u"name");
    sheet.setTableDataCount(name, getNumber(u"count"));
    // The name and the flag are copied now, so the call 300 ms later doesn't need this command.
    // The lines below don't wait for it.
    Tool::invokeLater(
        {dynamic_cast<Object*>(&sheet),
         [&sheet, name, isKnown = getFlag(u"completed")] { sheet.loadTableDataCount(name, isKnown); }},
        300);
    sheet.setTableRowsExceeded(name, getText(u"exceeded"));
    sheet.setTableRowsTruncated(name, getFlag(u"truncated"));
    sheet.refreshStatus();
}

void InitTableDataCommand::execute(WSContext& sheet)
{
    sheet.fireAssetEvent(make<LoadTableDataEvent>(getText(u"name")));
}

}  // namespace fl
