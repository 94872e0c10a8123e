#include "fl/gui/vs/object/chart/ChartRequests.h"

#include "fl/control/Outcome.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

constexpr double kFirstPause = 5000, kLongestPause = 60'000;  // milliseconds

}  // namespace

// Waits for the answers to one request. It is destroyed when no further answer can come.
class ChartRequests::Observer : public Object, public WSObserver
{
public:
    Observer(ChartRequests* requests, int number) : requests_(requests), number_(number) {}
    ~Observer() override
    {
        if (ChartRequests* requests = requests_.get())
            platform::nextFrame({requests, [requests, number = number_] { requests->ended(number); }});
    }

    void notify(const Text& name, const Value& body) override
    {
        if (const Ref<ChartRequests> requests = requests_.lock())
            requests->answered(number_, name, body);
    }

private:
    Weak<ChartRequests> requests_;
    int number_;
};

ChartRequests::ChartRequests(VSChartObj* chart)
    : chart_(chart), pause_(make<Timer>(kFirstPause, 1, Callback<>(this, &ChartRequests::askAgain)))
{}

bool ChartRequests::isOutdated() const
{
    return areLost_ || (chart_->getContext() && chart_->getContext()->getDataTimestamp() != dataTime_);
}

void ChartRequests::askForAreas(bool isRepeated)
{
    const Dimension size = chart_->getRequiredSize();
    dataTime_ = chart_->getContext()->getDataTimestamp();
    areLost_ = false;
    pause_->stop();
    pause_->setDelay(isRepeated ? std::min(2 * pause_->delay(), kLongestPause) : kFirstPause);
    const auto twin = std::ranges::find(open_, std::optional(size), &Request::size);
    isHeldBack_ = twin != open_.end() && (twin->isAnswered || twin->dataTime != dataTime_);
    if (twin != open_.end()) {
        wanted_ = isHeldBack_ ? 0 : twin->number;
        return;
    }
    wanted_ = count_ + 1;
    const bool isKnown = !std::isnan(size.width) && !std::isnan(size.height);
    const auto event = make<GetChartAreaEvent>(
        chart_->getName(), isKnown ? std::optional(size) : std::nullopt, chart_->isInMaxMode());
    event->isRepeated = isRepeated;
    send(event, size);
}

void ChartRequests::askAgain()
{
    if (chart_ && chart_->getContext() && (areLost_ || chart_->getChartContainer().hasFailed()))
        askForAreas(true);
}

void ChartRequests::sendAndWait(const Ref<AssetEvent>& event)
{
    chart_->setPending(true);
    send(event, {});
}

void ChartRequests::send(const Ref<AssetEvent>& event, const std::optional<Dimension>& size)
{
    open_.push_back({++count_, size, dataTime_, event});
    // An answer may bring nothing.
    const auto over = [this, number = count_](bool gotThrough) {
        std::ranges::find(open_, number, &Request::number)->isAnswered |= gotThrough;
    };
    chart_->fireAssetEvent(event, make<Outcome>(Callback<bool>(this, over), make<Observer>(this, count_)));
}

void ChartRequests::answered(int number, const Text& kind, const Value& body)
{
    const auto request = std::ranges::find(open_, number, &Request::number);
    if (!chart_ || request == open_.end())
        return;
    request->isAnswered = true;
    if (!request->size || number == wanted_)
        chart_->notify(kind, body);
}

void ChartRequests::ended(int number)
{
    const auto request = std::ranges::find(open_, number, &Request::number);
    areLost_ |= number == wanted_ && !request->isAnswered;
    const auto* areas = as<GetChartAreaEvent>(request->event);
    const bool isRefused = areas && areas->isRefused;
    open_.erase(request);
    if (!chart_ || !chart_->getContext())
        return;
    if (isHeldBack_)
        askForAreas();
    const auto isAwaited = [this](const Request& request) {
        return !request.size || request.number == wanted_;
    };
    if (!isHeldBack_ && std::ranges::none_of(open_, isAwaited))
        chart_->setPending(false);
    if (!areLost_)
        return;
    chart_->showNotice();
    // The server may be reached again by then.
    if (!isRefused && number == wanted_)
        askLater();
}

}  // namespace fl
