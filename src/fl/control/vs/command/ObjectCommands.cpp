/*
 * Carries out commands on the objects of a sheet, and reads those answers that need parsing of
 * their own. Each `execute` takes its arguments from the command's keys and leaves the work to the
 * `VSContext`. The parse methods fill the members that `getData()` hands on, so they have to run
 * before it.
 */
#include "fl/control/vs/command/ObjectCommands.h"

#include "fl/control/Contexts.h"
#include "fl/control/vs/ElementLists.h"
#include "fl/data/AbstractDataRef.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionList.h"

namespace fl {

void RefreshVSObjectCommand::execute(VSContext& sheet)
{
    const Text refresh = getText(u"refresh");
    // Comes before the check for an info, so "force" renews the timestamp even when the command
    // brings no object.
    if (refresh == u"force")
        sheet.setDataTimestamp(platform::Clock::stamp());
    const auto info = getObject(u"info").object<VSAssemblyInfo>();
    if (!info)
        return;
    // Only the exact text "false" clears the flag; "force" sets it too. The sheet gets the chart
    // with the flag already in place.
    if (auto* chart = as<ChartVSAssemblyInfo>(info))
        chart->setGetArea(refresh != u"false");
    sheet.refreshObject(info);
}

void RemoveVSObjectCommand::execute(VSContext& sheet)
{
    sheet.removeObject(getText(u"name"));
}

void RenameVSObjectCommand::execute(VSContext& sheet)
{
    sheet.renameObject(getText(u"oname"), getText(u"nname"));
}

void PendingCommand::execute(VSContext& sheet)
{
    sheet.setPending(getText(u"name"));
}

void CancelledCommand::execute(VSContext& sheet)
{
    sheet.setCancelled(getText(u"name"));
}

void ResetDataIndexCommand::execute(VSContext& sheet)
{
    sheet.resetDataIndex(getText(u"name"), getInt(u"oindex"), getInt(u"ocindex"));
}

bool GetSelectionMoreCommand::parseXML(const Xml& element)
{
    const auto values = make<SelectionList>();
    // Stored before parsing, so `values_` holds the new list even where parsing fails.
    values_ = values;
    return values->parseXML(element);
}

bool GetSelectionMoreCommand::parseData(ByteReader& bytes)
{
    const auto values = make<SelectionList>();
    values_ = values;
    return values->parseData(bytes);
}

bool SetHyperLinkInfoCommand::parseContents(const Xml& element)
{
    reports_ = Tool::toValues(Tool::createObjects<RepositoryEntry>(named(element, "entry")));
    fields_ = make<ValueList>();
    for (const Xml& field : named(element, "field")) {
        // A `dataRef` child wins over the field's own text. A value that tests as false is left
        // out.
        const Xml ref = field.child("dataRef");
        if (const Value value = ref ? Value(AbstractDataRef::createDataRef(ref)) : Value(field.text()))
            fields_->add(value);
    }
    return ViewsheetCommand::parseContents(element);
}

bool GetReportParametersCommand::parseContents(const Xml& element)
{
    paras_ = make<ValueList>();
    for (const Xml& parameter : named(element, "para"))
        paras_->add(parameter.text());
    return ViewsheetCommand::parseContents(element);
}

}  // namespace fl
