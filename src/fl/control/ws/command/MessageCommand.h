#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/control/Contexts.h"

namespace fl {

class AssetEvent;

// A message to the user, with events that go out by its level and the user's answer: at once for those marked
// "background" and for a progress message, else as confirmed copies.
class MessageCommand : public AssetCommand
{
    CLASS_NAME(MessageCommand, AssetCommand, "quorvane.fl.control.ws.command.MessageCommand",
               "quorvane.report.composition.command.MessageCommand")
public:
    void execute(AnalyzerContext& context) override;

    // Who waits for the event that was answered so; the events that follow answer to it as well.
    void setObserver(const Observer& observer) { observer_ = observer; }
    const Observer& getObserver() const { return observer_; }

    void addEvent(const Ref<AssetEvent>& event) { events_.push_back(event); }
    // Those that were sent are empty.
    const std::vector<Ref<AssetEvent>>& getEvents() const { return events_; }
    // Whether the answered event isn't done yet: others follow for it, at once or when the user agrees.
    bool goesOn() const;

    bool parseData(ByteReader& bytes) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

    // Calls `finish`, and keeps this command until then.
    Callback<int> answered(AnalyzerContext& context);
    virtual void finish(AnalyzerContext& context, int answer);

private:
    bool isSentOn(const Object& event, int answer) const;
    void sendConfirmed(AnalyzerContext& context, AssetEvent& event, int answer);
    void declineClick(AnalyzerContext& context, const AssetEvent& event);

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
