#include "fl/gui/vs/object/selection/FilterRequests.h"

#include "fl/control/vs/event/SheetEvents.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

// Lives as long as its request.
class SentSelection : public Object, public WSObserver
{
public:
    SentSelection(EVPane* pane, VSObject* view) : pane_(pane), view_(view) { underWay().push_back(this); }
    ~SentSelection() override
    {
        const auto place = std::ranges::find(underWay(), this);
        bool isLast = true;
        for (auto other = underWay().begin(); other != underWay().end(); ++other) {
            if (other < place && (*other)->pane_ == pane_)
                (*other)->isOvertaken_ = true;
            isLast = isLast && (other == place || (*other)->pane_ != pane_);
        }
        underWay().erase(place);
        // One that is still under way need not bring all that this one has set back.
        if (isOvertaken_ && !isLast)
            (*std::ranges::find(underWay(), pane_, &SentSelection::pane_))->isOvertaken_ = true;
        else if (EVPane* pane = isOvertaken_ ? pane_.get() : nullptr)
            platform::nextFrame({pane, [pane] { refresh(*pane); }});
    }

    void notify(const Text&, const Value&) override {}

    static int countOf(const VSObject& view)
    {
        return int(
            std::ranges::count_if(underWay(), [&](SentSelection* sent) { return sent->view_ == &view; }));
    }

private:
    // In the order in which they were sent.
    static std::vector<SentSelection*>& underWay()
    {
        static std::vector<SentSelection*> all;
        return all;
    }
    static void refresh(EVPane& pane)
    {
        const Ref<VSRefreshEvent> event = make<VSRefreshEvent>();
        event->putFlag(u"userRefresh", true);
        event->putFlag(u"initing", false);
        pane.fireAssetEvent(event, make<SentSelection>(&pane, nullptr));
    }

    Weak<EVPane> pane_;
    Weak<VSObject> view_;
    bool isOvertaken_ = false;
};

}  // namespace

void sendSelection(VSObject& view, const Ref<AssetEvent>& event)
{
    if (EVPane* pane = view.getVSContext())
        pane->fireAssetEvent(event, make<SentSelection>(pane, &view));
}

int selectionsUnderWay(const VSObject& view)
{
    return SentSelection::countOf(view);
}

void checkFormData(VSObject& view, const Text& action, Callback<> proceed, Callback<> declined)
{
    VSUtil::checkFormData(view, proceed, declined, recordOf({{u"action", action}}));
}

}  // namespace fl
