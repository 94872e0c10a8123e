/*
 * Commands that tell the client about data traps, and one that carries the result of a date format
 * check. VSTrapMessageCommand acts by itself: it asks the user and, unless the answer is yes, runs
 * the commands that it holds. The others also derive from DataCommand, and their getData picks
 * keyed values out of the command for whoever reads it. The shape of that data differs by class, a
 * bare value, a record or a list, so a reader has to know which command it has.
 */
#pragma once

#include "fl/control/vs/ViewsheetCommand.h"
#include "fl/control/vs/command/CommandData.h"
#include "fl/control/ws/command/MessageCommand.h"

namespace fl {

class ConditionList;

// Asks whether to go on although a change runs into a data trap. Yes sends its events confirmed; any other
// answer runs the commands that it holds, which undo the change.
class VSTrapMessageCommand : public MessageCommand
{
    CLASS_NAME(VSTrapMessageCommand, MessageCommand, "quorvane.fl.control.vs.command.VSTrapMessageCommand",
               "quorvane.analytic.composition.command.VSTrapMessageCommand")
public:
    void execute(AnalyzerContext& context) override;

private:
    // Private here, so outside callers reach it through the base type.
    void finish(AnalyzerContext& context, int answer) override;
};

// Its data is a record of `grayedFields`, a list, of `oconds` and of the flag `isClose`.
class VSConditionTrapCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(VSConditionTrapCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.VSConditionTrapCommand",
               "quorvane.analytic.composition.command.VSConditionTrapCommand")
public:
    Value getData() const override;

protected:
    bool parseContents(const Xml& element) override;

private:
    // Filled by parseContents; getData hands it out under `oconds` as it is, with no default when
    // nothing was parsed.
    Ref<ConditionList> conditions_;
};

// Its data is the bare `containsTrap` value, with no record around it.
class VSTableTrapCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(VSTableTrapCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.VSTableTrapCommand",
               "quorvane.analytic.composition.command.VSTableTrapCommand")
public:
    Value getData() const override { return getObject(u"containsTrap"); }
};

// Its data is a record of `warning`, `items` and `info`, each held under the same key in the
// command.
class VSCrosstabTrapCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(VSCrosstabTrapCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.VSCrosstabTrapCommand",
               "quorvane.analytic.composition.command.VSCrosstabTrapCommand")
public:
    Value getData() const override { return recordOfKeys(*this, {u"warning", u"items", u"info"}); }
};

// Gives the same record as that for crosstabs.
class VSCalcTableTrapCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(VSCalcTableTrapCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.VSCalcTableTrapCommand",
               "quorvane.analytic.composition.command.VSCalcTableTrapCommand")
public:
    // The command holds the warning under `containsTrap`, so the record is put together by hand to
    // rename it to `warning`; recordOfKeys is given one name for both sides.
    Value getData() const override
    {
        return recordOf({{u"warning", getObject(u"containsTrap")},
                         {u"items", getObject(u"items")},
                         {u"info", getObject(u"info")}});
    }
};

// Its data is the `warning` value alone, where the crosstab command wraps a value of that name in
// a record.
class CheckTrapCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(CheckTrapCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.CheckTrapCommand",
               "quorvane.analytic.composition.command.CheckTrapCommand")
public:
    Value getData() const override { return getObject(u"warning"); }
};

// An AssetCommand, unlike the others. Its data is a list, `result` first and `message` second, so
// the order of the keys is part of what a reader relies on.
class CheckDateFormatCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(CheckDateFormatCommand, AssetCommand, "quorvane.fl.control.vs.command.CheckDateFormatCommand",
               "quorvane.analytic.composition.command.CheckDateFormatCommand")
public:
    Value getData() const override { return listOfKeys(*this, {u"result", u"message"}); }
};

}  // namespace fl
