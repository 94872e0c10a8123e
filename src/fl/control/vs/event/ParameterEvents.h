/*
 * Events that ask for parameters, and the ones that carry the answers. The constructors put plain
 * settings such as the name and the flags into the keyed properties of the event. The variable
 * values stay in a field instead and travel as XML contents of their own. The answer for a
 * connection derives from the one for a viewsheet, so it shares that field with its writing and
 * parsing.
 */
#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

class VariableValue;

// Answers the prompts for the variables of a viewsheet.
class CollectParametersOverEvent : public ViewsheetEvent, public BinaryEvent
{
    CLASS_NAME(CollectParametersOverEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.CollectParametersOverEvent",
               "quorvane.analytic.composition.event.CollectParametersOverEvent")
public:
    explicit CollectParametersOverEvent(const List<Ref<VariableValue>>& values = {}, const Text& name = {},
                                        bool recursive = false)
        : values(values)
    {
        putObject(u"name", name);
        putFlag(u"recursive", recursive);
    }

    // Holds whatever name was given, and for the derived connection answer too.
    std::vector<Text> changedObjects() const override { return {}; }

    // May be null. It is read only when the event is written, so a list set after construction
    // still goes out.
    List<Ref<VariableValue>> values;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

// Asks which parameters the data source behind a worksheet or a cube still needs.
class CollectConnectionParamsEvent : public ViewsheetEvent
{
    CLASS_NAME(CollectConnectionParamsEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.CollectConnectionParamsEvent",
               "quorvane.analytic.composition.event.CollectConnectionParamsEvent")
public:
    explicit CollectConnectionParamsEvent(const Value& entry = {}, bool isShowParamDialog = false)
    {
        putObject(u"entry", entry);
        putFlag(u"isShowParamDialog", isShowParamDialog);
    }

    bool isDataEvent() const override { return false; }
};

class CollectConnectionParamsOverEvent : public CollectParametersOverEvent
{
    CLASS_NAME(CollectConnectionParamsOverEvent, CollectParametersOverEvent,
               "quorvane.fl.control.vs.event.CollectConnectionParamsOverEvent",
               "quorvane.analytic.composition.event.CollectConnectionParamsOverEvent")
public:
    // Passes no name and no flag on, so the base stores its default name and "recursive" as false.
    explicit CollectConnectionParamsOverEvent(const List<Ref<VariableValue>>& values = {})
        : CollectParametersOverEvent(values)
    {}

    bool isDataEvent() const override { return false; }
};

class ResetParametersEvent : public ViewsheetEvent
{
    CLASS_NAME(ResetParametersEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ResetParametersEvent",
               "quorvane.analytic.composition.event.ResetParametersEvent")
};

}  // namespace fl
