#pragma once

#include "mobile/views/View2.h"

namespace mobile {

// Covers a screen that waits for the server. It sends no request itself.
class BusyIndicatorView : public View2
{
    CLASS_NAME(BusyIndicatorView, View2, "quorvane.mobile.views.BusyIndicatorView")
public:
    BusyIndicatorView();

protected:
    void createChildren() override;
    void executeCommunication() override {}
};

}  // namespace mobile
