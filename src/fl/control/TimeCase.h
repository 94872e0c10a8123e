#pragma once

#include "fl/XMLCloneable.h"

#include <vector>

namespace fl {

class AssetCommand;
class AssetEvent;

// The times of one event and of the commands of its answer, in milliseconds since 1970; -1 until known. Sizes
// are bytes, NaN until known.
class TimeEvent : public Object
{
    CLASS_NAME(TimeEvent, Object, "quorvane.fl.control.TimeEvent", "quorvane.uql.asset.internal.TimeEvent")
public:
    explicit TimeEvent(const Ref<AssetEvent>& event);

    const Ref<AssetEvent>& getAssetEvent() const { return event_; }
    double getStartTime() const { return startTime_; }
    double getEndTime() const { return endTime_; }
    void end();
    bool isValid() const { return startTime_ > 0 && endTime_ > 0; }
    // The event lasts at least as long as its commands.
    void validate();

    void setUploadSize(double size) { uploadSize_ = size; }
    void setDownloadSize(double size) { downloadSize_ = size; }
    // The first start and the last end count.
    void startDownload();
    void endDownload();
    bool isDownloadStarted() const { return startDownloadTime_ > 0; }

    void startCommand(const Ref<AssetCommand>& command);
    void endCommand(const Ref<AssetCommand>& command);

    Xml writeXML(Xml parent) const;

private:
    struct Run
    {
        Ref<AssetCommand> command;
        double start;
        double end;
    };

    Ref<AssetEvent> event_;
    double startTime_;
    double endTime_ = -1;
    double uploadSize_ = platform::kNaN;
    double downloadSize_ = platform::kNaN;
    double startDownloadTime_ = -1;
    double endDownloadTime_ = -1;
    std::vector<Run> runs_;
};

// The measurements of one action of the user, for the server.
class TimeCase : public XMLCloneable
{
    CLASS_NAME(TimeCase, XMLCloneable, "quorvane.fl.control.TimeCase", "quorvane.uql.asset.internal.TimeCase")
public:
    explicit TimeCase(const Text& name = {}) : caseName_(name) {}

    void addEvent(const Ref<TimeEvent>& event);
    Ref<TimeEvent> getTimeEvent(const AssetEvent* event) const;
    void setEndTime(double time) { endTime_ = time; }

    bool isEmpty() const { return events_.empty(); }
    // False while an event waits for its answer.
    bool isValid() const;
    void validate();

    Xml writeXML(Xml parent) const override;

private:
    Text caseName_;
    double startTime_ = platform::kNaN;
    double endTime_ = platform::kNaN;
    Text viewsheetName_;
    std::vector<Ref<TimeEvent>> events_;
};

}  // namespace fl
