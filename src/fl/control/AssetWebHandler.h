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
    // The version of the sheet when it went out.
    int version() const { return version_; }
    void setVersion(int version) { version_ = version; }
    bool isGridEvent() const { return id_ && !(id_ == u"undefined") && !(id_ == u"null"); }

    bool isBinaryEvent() const override { return as<BinaryEvent>(event_); }
    void clear() override;

protected:
    bool mayRepeat() const override;
    bool isUnsure() const override;
    void executeCommunication0() override;
    void progress(double loaded, double total) override;
    void processOver() override;

private:
    Ref<AssetEvent> event_;
    Observer observer_;
    Text id_;
    int version_ = 0;
};

}  // namespace fl
