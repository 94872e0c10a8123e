#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/control/XMLWebHandler.h"

namespace fl {

// Carries one event to the server and the commands that answer it back.
class AssetWebHandler : public XMLWebHandler
{
    CLASS_NAME(AssetWebHandler, XMLWebHandler, "quorvane.fl.control.AssetWebHandler")
public:
    const Ref<AssetEvent>& getEvent() const { return event_; }
    void setEvent(const Ref<AssetEvent>& event) { event_ = event; }
    // Hears of the answer.
    const Observer& getObserver() const { return observer_; }
    void setObserver(const Observer& observer) { observer_ = observer; }
    // The sheet that the event is for.
    const Text& getID() const { return id_; }
    void setID(const Text& id) { id_ = id; }
    // Asked before each further attempt: whether a later event has told the server the same.
    void setSuperseded(std::function<bool()> isSuperseded) { isSuperseded_ = std::move(isSuperseded); }
    bool isGridEvent() const { return id_ && !(id_ == u"undefined") && !(id_ == u"null"); }

    bool isBinaryEvent() const override { return as<BinaryEvent>(event_); }
    void clear() override;

protected:
    void executeCommunication0() override;
    void progress(double loaded, double total) override;
    void processOver() override;

private:
    void attempt();

    Ref<AssetEvent> event_;
    Observer observer_;
    Text id_;
    std::function<bool()> isSuperseded_;
};

}  // namespace fl
