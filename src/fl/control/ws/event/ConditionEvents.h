#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

class ConditionList;

// Asks for the distinct values of a column.
class BrowseDataEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(BrowseDataEvent, WorksheetEvent, "quorvane.fl.control.ws.event.BrowseDataEvent",
               "quorvane.report.composition.event.BrowseDataEvent")
public:
    explicit BrowseDataEvent(const Text& name = {}, const Value& column = {}, const Value& source = {},
                             const Text& dataSource = {})
    {
        putObject(u"name", name);
        putObject(u"column", column);
        putObject(u"sinfo", source);
        putObject(u"dataSource", dataSource);
    }
};

// What an editor of conditions tells the server: the conditions before and after a change, and the source of
// the data. Each may be none.
struct EditedConditions
{
    Ref<ConditionList> oconds;
    Ref<ConditionList> nconds;
    Ref<Object> sourceInfo;

    void write(Xml element) const;
    void read(const Xml& element);
};

// Asks whether changed conditions run into a trap.
class ConditionTrapEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(ConditionTrapEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ConditionTrapEvent",
               "quorvane.report.composition.event.ConditionTrapEvent")
public:
    explicit ConditionTrapEvent(const Text& name = {}, const EditedConditions& conditions = {},
                                bool isClose = true)
        : conditions(conditions)
    {
        putObject(u"name", name);
        putFlag(u"isClose", isClose);
    }

    EditedConditions conditions;

protected:
    void writeContents(Xml element) const override { conditions.write(element); }
    bool parseContents(const Xml& element) override;
};

// Asks which fields a condition can't use.
class GetConditionGrayFieldsEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(GetConditionGrayFieldsEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.GetConditionGrayFieldsEvent",
               "quorvane.report.composition.event.GetConditionGrayFieldsEvent")
public:
    explicit GetConditionGrayFieldsEvent(const Text& name = {}, const EditedConditions& conditions = {})
        : conditions(conditions)
    {
        putObject(u"name", name);
    }

    // These have no `nconds`.
    EditedConditions conditions;

protected:
    void writeContents(Xml element) const override { conditions.write(element); }
    bool parseContents(const Xml& element) override;
};

}  // namespace fl
