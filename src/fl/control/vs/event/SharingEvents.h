/*
 * Events around a viewsheet rather than its contents: bookmarks, mail, schedules, and the
 * identities and cycles to choose from. Each constructor only stores its arguments as properties.
 * The overrides then tell how an event is to be treated, mostly with fixed answers. Those of the
 * bookmark event depend on the stored action instead, so one class behaves differently for "save",
 * "goto" and the rest.
 */
#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

class GetBookmarksEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetBookmarksEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetBookmarksEvent",
               "quorvane.analytic.composition.event.GetBookmarksEvent")
public:
    explicit GetBookmarksEvent(const Text& vsId = {}) { putObject(u"vsId", vsId); }

    bool isDataEvent() const override { return false; }
};

// `action` is "add", "edit", "save", "goto", "setDefault" or "delete". With `list` the answer brings the
// bookmarks anew.
class EditBookmarkEvent : public ViewsheetEvent
{
    CLASS_NAME(EditBookmarkEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.EditBookmarkEvent",
               "quorvane.analytic.composition.event.EditBookmarkEvent")
public:
    explicit EditBookmarkEvent(const Text& action = {}, const Text& name = {}, const Text& oldName = {},
                               const Ref<GetBookmarksEvent>& list = {}, const Text& owner = {},
                               double type = 0, bool readOnly = true)
    {
        putObject(u"action", action);
        putObject(u"name", name);
        putObject(u"oldName", oldName);
        // A whole event nested as a property, which asks for the bookmarks. It stays null when no
        // new list is wanted.
        putObject(u"event", list);
        putObject(u"owner", owner);
        putNumber(u"type", type);
        putFlag(u"readOnly", readOnly);
    }

    // The same for all actions, even for "goto", which reports its effect through `replacesState`
    // instead.
    std::vector<Text> changedObjects() const override { return {}; }
    // True for "save" and "goto" only. The others, such as "add" or "delete", are not to be
    // repeated.
    bool isRepeatable() const override { return keepsState() || replacesState(); }
    // Follows `replacesState`, so only "goto" leaves the point; "add", "edit" and "delete" stay at
    // it.
    bool leavesPoint() const override { return replacesState(); }
    // Decided by the action's exact text at the time of the call. `isRepeatable` and `leavesPoint`
    // build on it, so a new action that replaces the state must be added here to change all three.
    bool replacesState() const override { return getText(u"action") == u"goto"; }
    // True for "save" and "add". Of these "add" is still not repeatable, which is why this tests
    // the action itself besides `keepsState`.
    bool keepsSheet() const override { return keepsState() || getText(u"action") == u"add"; }

private:
    // Shared by `isRepeatable` and `keepsSheet`; an action added here changes both.
    bool keepsState() const { return getText(u"action") == u"save"; }
};

// `info` is the `FileFormatInfo` of the attachment.
class EmailEvent : public ViewsheetEvent
{
    CLASS_NAME(EmailEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.EmailEvent",
               "quorvane.analytic.composition.event.EmailEvent")
public:
    explicit EmailEvent(const Text& to = {}, const Text& cc = {}, const Text& from = {},
                        const Text& subject = {}, const Text& body = {}, bool sendLink = false,
                        const Value& info = {})
    {
        putObject(u"toaddrs", to);
        putObject(u"ccaddrs", cc);
        putObject(u"from", from);
        putObject(u"subject", subject);
        putObject(u"body", body);
        putFlag(u"sendLink", sendLink);
        putObject(u"info", info);
    }

    bool leavesPoint() const override { return false; }
    bool isDataEvent() const override { return false; }
};

class SaveScheduleEvent : public ViewsheetEvent
{
    CLASS_NAME(SaveScheduleEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SaveScheduleEvent",
               "quorvane.analytic.composition.event.SaveScheduleEvent")
public:
    explicit SaveScheduleEvent(const Text& taskName = {}, const Value& action = {},
                               const Value& condition = {})
    {
        putObject(u"viewsheetAction", action);
        // Without a name the property is missing rather than empty. The action and the condition
        // are stored in either case, even as default values.
        if (taskName.isFilled())
            putObject(u"taskName", taskName);
        putObject(u"condition", condition);
    }

    bool leavesPoint() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Asks for the users or groups below a node.
class GetIdentitiesModelEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetIdentitiesModelEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetIdentitiesModelEvent",
               "quorvane.analytic.composition.event.GetIdentitiesModelEvent")
public:
    explicit GetIdentitiesModelEvent(const Text& name = {}, double type = kNaN)
    {
        putObject(u"name", textOf(name));
        putNumber(u"type", type);
    }

    // Marked as not coming from the user, unlike the request for bookmarks above, which leaves
    // this answer to its base.
    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

class GetScheduleCyclesEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetScheduleCyclesEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetScheduleCyclesEvent",
               "quorvane.analytic.composition.event.GetScheduleCyclesEvent")
public:
    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

}  // namespace fl
