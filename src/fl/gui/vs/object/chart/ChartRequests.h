#pragma once

#include "fl/util/Geometry.h"

#include <vector>

namespace fl {

class AssetEvent;
class VSChartObj;

// What one view of a chart has asked the server and still waits for. Of the trees of areas only the one that
// was asked for last reaches the view, in whatever order they come.
class ChartRequests : public Object
{
    CLASS_NAME(ChartRequests, Object, "quorvane.fl.gui.vs.object.ChartRequests")
public:
    explicit ChartRequests(VSChartObj* chart = nullptr);

    void askForAreas();
    // Whether it was never asked, or the sheet has sent for data since.
    bool isOutdated() const;
    // The chart is pending until the event has ended, well or badly.
    void sendAndWait(const Ref<AssetEvent>& event);

private:
    class Observer;
    struct Request
    {
        int number;
        // The size that a request for areas has asked for.
        std::optional<Dimension> size;
        double dataTime;
        bool isAnswered = false;
    };

    void send(const Ref<AssetEvent>& event, const std::optional<Dimension>& size);
    void answered(int number, const Text& kind, const Value& body);
    void ended(int number);

    Weak<VSChartObj> chart_;
    std::vector<Request> open_;
    int count_ = 0;
    int wanted_ = 0;
    // The sheet's data timestamp at the last request.
    double dataTime_ = kNaN;
    // A request can't go out while an equal one is under way.
    bool isHeldBack_ = false;
};

}  // namespace fl
