/*
 * Declares the commands by which the server changes a worksheet: its objects, its grid, its
 * settings and its date ranges. They all override the worksheet form of execute, which the base
 * class calls only after it has made sure that the sheet is a worksheet. Arguments are mostly
 * named values of the base command. The two classes with a list of their own also override
 * writeContents and parseContents, and these two must agree on the element names.
 */
#pragma once

#include "fl/control/ws/WorksheetCommand.h"

namespace fl {

// Takes the object from "info" and passes "mode" on as a whole number.
class AddWSObjectCommand : public WorksheetCommand
{
    CLASS_NAME(AddWSObjectCommand, WorksheetCommand, "quorvane.fl.control.ws.command.AddWSObjectCommand",
               "quorvane.report.composition.command.AddWSObjectCommand")
public:
    void execute(WSContext& sheet) override;
};

// Brings also what depends on the box now.
class RefreshWSObjectCommand : public WorksheetCommand
{
    CLASS_NAME(RefreshWSObjectCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.RefreshWSObjectCommand",
               "quorvane.report.composition.command.RefreshWSObjectCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Filled from the "destination" elements and handed to the sheet together with the info and
    // the name in "src".
    Ref<ValueList> destinations_;
};

// Works by name alone and passes the "showStar" flag along with it.
class RemoveWSObjectCommand : public WorksheetCommand
{
    CLASS_NAME(RemoveWSObjectCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.RemoveWSObjectCommand",
               "quorvane.report.composition.command.RemoveWSObjectCommand")
public:
    void execute(WSContext& sheet) override;
};

// The old name is in "oname" and the new one in "nname"; swapping them would address an object by
// a name it does not have yet.
class RenameWSObjectCommand : public WorksheetCommand
{
    CLASS_NAME(RenameWSObjectCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.RenameWSObjectCommand",
               "quorvane.report.composition.command.RenameWSObjectCommand")
public:
    void execute(WSContext& sheet) override;
};

// The position consists of two numbers in the order that the sheet's moveObject takes them, with
// "row" first.
class MoveWSObjectCommand : public WorksheetCommand
{
    CLASS_NAME(MoveWSObjectCommand, WorksheetCommand, "quorvane.fl.control.ws.command.MoveWSObjectCommand",
               "quorvane.report.composition.command.MoveWSObjectCommand")
public:
    void execute(WSContext& sheet) override;
};

// Changes one or more grid entries to a single common length. "resizeType" tells the sheet what
// kind of entry is meant.
class ResizeGridCommand : public WorksheetCommand
{
    CLASS_NAME(ResizeGridCommand, WorksheetCommand, "quorvane.fl.control.ws.command.ResizeGridCommand",
               "quorvane.report.composition.command.ResizeGridCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // The entries to resize, one for each "resizeNode" element. They share the one "newLength".
    Ref<ValueList> indexes_;
};

// Gives the sheet the info object as it came, or null if the value has another type.
class SetWorksheetInfoCommand : public WorksheetCommand
{
    CLASS_NAME(SetWorksheetInfoCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.SetWorksheetInfoCommand",
               "quorvane.report.composition.command.SetWorksheetInfoCommand")
public:
    void execute(WSContext& sheet) override;
};

// Acts on the analyzer that holds the sheet, and passes the asset entry from the message along.
class CloseWorksheetCommand : public WorksheetCommand
{
    CLASS_NAME(CloseWorksheetCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.CloseWorksheetCommand",
               "quorvane.report.composition.command.CloseWorksheetCommand")
public:
    void execute(WSContext& sheet) override;
};

// The server has planned a removal, and the client asks for it in turn.
class PlanRemoveWSObjectCommand : public WorksheetCommand
{
    CLASS_NAME(PlanRemoveWSObjectCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.PlanRemoveWSObjectCommand",
               "quorvane.report.composition.command.PlanRemoveWSObjectCommand")
public:
    void execute(WSContext& sheet) override;
};

// Replaces nothing piecemeal: built-in conditions and date range assemblies come from the same
// provider and are given to the sheet in one call.
class RefreshDateRangeCommand : public WorksheetCommand
{
    CLASS_NAME(RefreshDateRangeCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.RefreshDateRangeCommand",
               "quorvane.report.composition.command.RefreshDateRangeCommand")
public:
    void execute(WSContext& sheet) override;
};

}  // namespace fl
