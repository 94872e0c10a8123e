#pragma once

#include "mobile/action/MobileAnalyzerAction.h"
#include "mobile/views/sheet/MobileExploreView.h"

namespace mobile {

// Switches the bar of the viewsheet screen between its short and its full form.
class MobileMoreAction : public MobileAnalyzerAction
{
    CLASS_NAME(MobileMoreAction, MobileAnalyzerAction, "quorvane.mobile.action.MobileMoreAction")
public:
    explicit MobileMoreAction(MobileExploreView* host = nullptr) : MobileAnalyzerAction(u"More"), host_(host)
    {}

    bool isEnabled() const override { return bool(host_); }
    Value getIconResource() const override
    {
        return getStyle(host_ && host_->isShowAllActions() ? Text(u"icon2") : Text(u"icon"));
    }
    void actionPerformed(Event* event = nullptr) override
    {
        host_->setShowAllActions(!host_->isShowAllActions());
    }

private:
    Weak<MobileExploreView> host_;
};

}  // namespace mobile
