#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/control/Contexts.h"

namespace fl {

class AssetEvent;

// A message to the user, and events that may follow it. Those marked "background" and those of a progress
// message go out at once, all others as confirmed copies when the user agrees.
class MessageCommand : public AssetCommand
{
    CLASS_NAME(MessageCommand, AssetCommand, "quorvane.fl.control.ws.command.MessageCommand",
               "quorvane.report.composition.command.MessageCommand")
public:
    void execute(AnalyzerContext& context) override;

    // Waits for the event that was answered by this message, and for the events that follow it.
    void setObserver(const Observer& observer) { observer_ = observer; }
    const Observer& getObserver() const { return observer_; }

    void addEvent(const Ref<AssetEvent>& event) { events_.push_back(event); }
    // An event that was sent leaves an empty place.
    const std::vector<Ref<AssetEvent>>& getEvents() const { return events_; }
    // Whether the answered event isn't done yet: others follow for it, at once or when the user agrees. One
    // that only informs may name events, too, but none of them follows.
    bool goesOn() const;

    bool parseData(ByteReader& bytes) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

    // Whether the user has a choice.
    virtual bool asks() const;
    // Calls `finish`, and keeps this command alive until then.
    Callback<int> answered(AnalyzerContext& context);
    virtual void finish(AnalyzerContext& context, int answer);

private:
    bool isSentAgain(const Object& event, int answer) const;
    // Sends an event to the sheet that it names, or else to the one that this answers.
    void fire(AnalyzerContext& context, const Ref<AssetEvent>& event, const Observer& observer = {}) const;
    void sendConfirmed(AnalyzerContext& context, AssetEvent& event, int answer);

    std::vector<Ref<AssetEvent>> events_;
    Observer observer_;
};

// Asks in a dialog of its own whether to go on although the server found a trap.
class WSTrapMessageCommand : public MessageCommand
{
    CLASS_NAME(WSTrapMessageCommand, MessageCommand, "quorvane.fl.control.ws.command.WSTrapMessageCommand",
               "quorvane.report.composition.command.WSTrapMessageCommand")
public:
    void execute(AnalyzerContext& context) override;

protected:
    bool asks() const override { return true; }
};

// Asks the client to let a long operation go on.
class ContinueCommand : public AssetCommand
{
    CLASS_NAME(ContinueCommand, AssetCommand, "quorvane.fl.control.ws.command.ContinueCommand",
               "quorvane.report.composition.command.ContinueCommand")
public:
    void execute(AnalyzerContext& context) override;
    void setObserver(const Observer& observer) { observer_ = observer; }
    const Observer& getObserver() const { return observer_; }

private:
    Observer observer_;
};

}  // namespace fl
