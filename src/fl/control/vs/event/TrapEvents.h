/*
 * Packs the arguments of viewsheet questions and queries into messages. Each constructor stores
 * its simple arguments at once under fixed parameter names, so later changes to the caller's
 * variables don't reach the event. Edited conditions take another path: they stay in a public
 * member until writeContents writes them. The trap events derive from QuestionEvent, the two
 * lookups at the end from QueryEvent.
 */
#pragma once

#include "fl/control/vs/ViewsheetEvent.h"
#include "fl/control/ws/event/ConditionEvents.h"

namespace fl {

// Each asks whether a change runs into a data trap, with the state before and after it.

class VSConditionTrapEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(VSConditionTrapEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSConditionTrapEvent",
               "quorvane.analytic.composition.event.VSConditionTrapEvent")
public:
    // An event made without arguments still has both parameters: an empty name and isClose set to
    // true.
    explicit VSConditionTrapEvent(const Text& name = {}, const EditedConditions& conditions = {},
                                  bool isClose = true)
        : conditions(conditions)
    {
        putObject(u"name", name);
        putFlag(u"isClose", isClose);
    }

    bool isLoadingEvent() const override { return false; }

    // Read only when the event is written, so a change made here after construction still goes
    // out, unlike one to the name passed in.
    EditedConditions conditions;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

class VSTableTrapEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(VSTableTrapEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSTableTrapEvent",
               "quorvane.analytic.composition.event.VSTableTrapEvent")
public:
    // Both arguments have the same type, so the compiler won't notice a swap: the state before
    // goes out as oinfo, the state after as ninfo. No name is sent along.
    explicit VSTableTrapEvent(const Value& before = {}, const Value& after = {})
    {
        putObject(u"oinfo", before);
        putObject(u"ninfo", after);
    }
};

class VSCrosstabTrapEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(VSCrosstabTrapEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSCrosstabTrapEvent",
               "quorvane.analytic.composition.event.VSCrosstabTrapEvent")
public:
    explicit VSCrosstabTrapEvent(const Text& name = {}, const Value& before = {}, const Value& after = {},
                                 bool append = false)
    {
        putObject(u"name", name);
        putObject(u"oinfo", before);
        putObject(u"ninfo", after);
        putFlag(u"append", append);
    }

    // VSTableTrapEvent and VSSortingTrapEvent don't override this and keep the inherited answer,
    // so a change in the base class reaches those two but not this one.
    bool isLoadingEvent() const override { return false; }
};

class VSCalcTableTrapEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(VSCalcTableTrapEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSCalcTableTrapEvent",
               "quorvane.analytic.composition.event.VSCalcTableTrapEvent")
public:
    explicit VSCalcTableTrapEvent(const Value& before = {}, const Value& after = {})
    {
        putObject(u"oinfo", before);
        putObject(u"ninfo", after);
    }

    bool isLoadingEvent() const override { return false; }
};

class VSSortingTrapEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(VSSortingTrapEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSSortingTrapEvent",
               "quorvane.analytic.composition.event.VSSortingTrapEvent")
public:
    // Takes the same parameters as VSCrosstabTrapEvent except append, which that event sends even
    // when it is false.
    explicit VSSortingTrapEvent(const Text& name = {}, const Value& before = {}, const Value& after = {})
    {
        putObject(u"name", name);
        putObject(u"oinfo", before);
        putObject(u"ninfo", after);
    }
};

// Asks which fields a condition can't use.
class GetVSConditionGrayFieldsEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetVSConditionGrayFieldsEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetVSConditionGrayFieldsEvent",
               "quorvane.analytic.composition.event.GetVSConditionGrayFieldsEvent")
public:
    // Sends no isClose, unlike VSConditionTrapEvent, which otherwise takes the same arguments.
    explicit GetVSConditionGrayFieldsEvent(const Text& name = {}, const EditedConditions& conditions = {})
        : conditions(conditions)
    {
        putObject(u"name", name);
    }

    bool isDataEvent() const override { return false; }

    // These have no `nconds`.
    EditedConditions conditions;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

class GetColumnsForConditionListEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetColumnsForConditionListEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetColumnsForConditionListEvent",
               "quorvane.analytic.composition.event.GetColumnsForConditionListEvent")
public:
    // The name goes through textOf first, while the other events here put theirs as it is.
    explicit GetColumnsForConditionListEvent(const Text& assembly = {})
    {
        putObject(u"assembly", textOf(assembly));
    }

    bool isDataEvent() const override { return false; }
};

}  // namespace fl
