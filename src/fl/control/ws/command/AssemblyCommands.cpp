/*
 * Carries out the server's changes to the objects and the grid of a worksheet. Each execute reads
 * its arguments by name, converts them to the types that WSContext expects and makes the matching
 * call. Lists are the exception: they come from child elements, so parseContents must have run
 * before execute. PlanRemoveWSObjectCommand goes the other way and sends an event in place of
 * changing the sheet.
 */
#include "fl/control/ws/command/AssemblyCommands.h"

#include "fl/control/Contexts.h"
#include "fl/control/ws/DateRangeProvider.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ws/WSAssemblyInfo.h"
#include "fl/data/ws/WorksheetInfo.h"
#include "fl/util/Elements.h"

namespace fl {

using platform::toInt32;

void AddWSObjectCommand::execute(WSContext& sheet)
{
    // Anything that is not an assembly info, including a missing value, adds nothing.
    if (const auto info = getObject(u"info").object<WSAssemblyInfo>())
        sheet.addObject(info, toInt32(getNumber(u"mode")));
}

void RefreshWSObjectCommand::execute(WSContext& sheet)
{
    const auto info = getObject(u"info").object<WSAssemblyInfo>();
    // The refresh comes before the import dialog, so the dialog opens for an object that is up to
    // date. A null info is still passed to the refresh; only the dialog depends on it, for the
    // name.
    sheet.refreshObject(info, destinations_, getText(u"src"));
    if (info && getFlag(u"uploadFile"))
        sheet.showImportCSVDialog(info->getName());
}

void RefreshWSObjectCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    Tool::createVNodes(element, "destinations", "destination", destinations_);
}

bool RefreshWSObjectCommand::parseContents(const Xml& element)
{
    // The base class has to succeed first, otherwise the old destinations stay.
    if (!WorksheetCommand::parseContents(element))
        return false;
    destinations_ = Tool::parseVNodes(element, "destinations", "destination");
    return true;
}

void RemoveWSObjectCommand::execute(WSContext& sheet)
{
    sheet.removeObject(getText(u"name"), getFlag(u"showStar"));
}

void RenameWSObjectCommand::execute(WSContext& sheet)
{
    sheet.renameObject(getText(u"oname"), getText(u"nname"));
}

void MoveWSObjectCommand::execute(WSContext& sheet)
{
    // What the server calls "row" counts across.
    sheet.moveObject(getText(u"name"), toInt32(getNumber(u"row")), toInt32(getNumber(u"col")));
}

void ResizeGridCommand::execute(WSContext& sheet)
{
    // The new length arrives as text, unlike the numbers of the other commands, and so is read
    // with readInt.
    sheet.resizeGrid(getText(u"resizeType"), indexes_, platform::readInt(getText(u"newLength")));
}

void ResizeGridCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    Tool::createVNodes(element, "resizeNodes", "resizeNode", indexes_);
}

bool ResizeGridCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    indexes_ = Tool::parseVNodes(element, "resizeNodes", "resizeNode");
    return true;
}

void SetWorksheetInfoCommand::execute(WSContext& sheet)
{
    sheet.setWorksheetInfo(getObject(u"info").object<WorksheetInfo>());
}

void CloseWorksheetCommand::execute(WSContext& sheet)
{
    // Panes belong to the analyzer, not to the sheet, hence the detour. The pane is found by the
    // ID of this command.
    sheet.getAnalyzerContext()->closePane(getID(), getObject(u"entry").object<AssetEntry>());
}

void PlanRemoveWSObjectCommand::execute(WSContext& sheet)
{
    // A named local is needed because the split yields views into its characters, which must
    // outlive the loop.
    const Text joined = getText(u"name");
    std::vector<Text> names;
    // One value carries all names, parted by slashes. Empty parts are dropped: "Query1//Query2/"
    // gives Query1 and Query2.
    for (const QStringView name : joined.view().split(u'/', Qt::SkipEmptyParts))
        names.emplace_back(name);
    // Nothing is removed here. An empty name value still fires the event, with an empty list.
    sheet.fireAssetEvent(make<RemoveAssemblyEvent>(names));
}

void RefreshDateRangeCommand::execute(WSContext& sheet)
{
    // Without a provider of the right type the sheet keeps the date ranges it has.
    if (const auto provider = getObject(u"provider").object<DateRangeProvider>())
        sheet.refreshDateRangeProvider(provider->getBuiltinDateConditions(),
                                       provider->getDateRangeAssemblies());
}

}  // namespace fl
