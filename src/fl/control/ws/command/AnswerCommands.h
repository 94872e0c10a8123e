/*
 * Declares commands that carry an answer instead of acting on the sheet. They combine
 * WorksheetCommand, whose execute stays empty here, with DataCommand, whose getData gives the
 * answer to whoever asks for it. Most answers are one value stored by name in the base command and
 * returned as it came. Only two classes keep a typed field of their own, and these must be parsed
 * before getData has anything to give for it.
 */
#pragma once

#include "fl/control/ws/WorksheetCommand.h"

namespace fl {

// Forward declarations are enough for the fields below; the source file includes the full types
// for parsing.
class ColumnRef;
class ConditionList;

// What the dialogs of a worksheet asked for.

class CheckMergeableCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(CheckMergeableCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.CheckMergeableCommand",
               "quorvane.report.composition.command.CheckMergeableCommand")
public:
    // The value is returned whole, marker included: for a mergeable result that is
    // "query_mergeable^true". A reader has to strip QUERY_MERGEABLE before it compares the rest.
    Value getData() const override { return getObject(u"data"); }

    // Stands in the data, before "true" or "false".
    static constexpr char16_t QUERY_MERGEABLE[] = u"query_mergeable^";
};

class GetSQLStringCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(GetSQLStringCommand, WorksheetCommand, "quorvane.fl.control.ws.command.GetSQLStringCommand",
               "quorvane.report.composition.command.GetSQLStringCommand")
public:
    Value getData() const override { return getObject(u"sql"); }
};

// Its columns travel as a list of child elements and not as a named value, which is why it
// overrides both reading and writing.
class RefreshAttributesCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(RefreshAttributesCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.RefreshAttributesCommand",
               "quorvane.report.composition.command.RefreshAttributesCommand")
public:
    Value getData() const override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Read from and written to the "attributes" element.
    List<Ref<ColumnRef>> columns_;
};

class GetCSVPreviewCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(GetCSVPreviewCommand, WorksheetCommand, "quorvane.fl.control.ws.command.GetCSVPreviewCommand",
               "quorvane.report.composition.command.GetCSVPreviewCommand")
public:
    Value getData() const override { return getObject(u"preview"); }
};

// Gives a record of "grayedFields", "oconds" and "isClose".
class ConditionTrapCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(ConditionTrapCommand, WorksheetCommand, "quorvane.fl.control.ws.command.ConditionTrapCommand",
               "quorvane.report.composition.command.ConditionTrapCommand")
public:
    Value getData() const override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Given out as "oconds"; null until a parsed element supplies it. The other two entries of the
    // record come from the named values.
    Ref<ConditionList> before_;
};

class CheckModelTrapOverCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(CheckModelTrapOverCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.CheckModelTrapOverCommand",
               "quorvane.report.composition.command.CheckModelTrapOverCommand")
public:
    Value getData() const override
    {
        // The record is put together anew on each call, and both keys are present even if the
        // message lacked the values.
        return recordOf({{u"warning", getObject(u"warning")}, {u"items", getObject(u"items")}});
    }
};

class GetCSVInfoCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(GetCSVInfoCommand, WorksheetCommand, "quorvane.fl.control.ws.command.GetCSVInfoCommand",
               "quorvane.report.composition.command.GetCSVInfoCommand")
public:
    Value getData() const override { return getObject(u"info"); }
};

}  // namespace fl
