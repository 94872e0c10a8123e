#pragma once

#include "fl/util/Geometry.h"

#include <vector>

namespace fl {

class AssetEvent;
class VSChartObj;

// The requests of a chart's view that haven't been answered yet. Of several requests for areas, only the
// answer to the last one is used, in whatever order they arrive.
class ChartRequests : public Object
{
    CLASS_NAME(ChartRequests, Object, "quorvane.fl.gui.vs.object.ChartRequests")
public:
    explicit ChartRequests(VSChartObj* chart = nullptr);

    void askForAreas(bool isRepeated = false);
    // Asks again after a pause, which grows each time, if areas or pictures are still missing.
    void askLater() { pause_->start(); }
    // Whether the areas have never been requested, or the data of the sheet has been requested since.
    bool isOutdated() const;
    // Whether the last request for areas got no answer.
    bool areLost() const { return areLost_; }
    // Sends an event. The chart is pending until it has ended, with or without an answer.
    void sendAndWait(const Ref<AssetEvent>& event);

private:
    class Observer;
    struct Request
    {
        int number;
        // The size for which areas were requested.
        std::optional<Dimension> size;
        double dataTime;
        Ref<AssetEvent> event;
        bool isAnswered = false;
    };

    void askAgain();
    void send(const Ref<AssetEvent>& event, const std::optional<Dimension>& size);
    void answered(int number, const Text& kind, const Value& body);
    void ended(int number);

    Weak<VSChartObj> chart_;
    std::vector<Request> open_;
    int count_ = 0;
    int wanted_ = 0;
    // The time of the sheet's data at the last request.
    double dataTime_ = kNaN;
    // Set when a request has to wait, since an equal one is still under way.
    bool isHeldBack_ = false;
    bool areLost_ = false;
    // Runs until what got lost is asked for again.
    const Ref<Timer> pause_;
};

}  // namespace fl
