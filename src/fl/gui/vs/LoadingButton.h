#pragma once

#include "fl/widget/window/PopUpable.h"

namespace fl {

// Despite its name a sign: it says in the middle of the screen that the server is still at work, and offers
// to cancel when that goes on.
class LoadingButton : public PopUpable2
{
    CLASS_NAME(LoadingButton, PopUpable2, "quorvane.fl.gui.vs.LoadingButton")
public:
    LoadingButton();

    void setCancelListener(Callback<> listener);
    void setCancellable(bool cancellable);

    // Shows the sign in front of all other pop-ups, even if it is already open.
    void popUp(platform::DisplayObject* parent = nullptr, bool modal = false) override;
    void close(bool commit = false, const Value& data = {}) override;
    // Lets drags through, so that they can be dropped on what lies below.
    bool hits(platform::Point local) const override;

    List<Text> getIDs() const override;
    void localize() override;

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void showCancel();
    void centre();

    const Ref<platform::Component> spinner_;
    const Ref<platform::Label> cancel_;
    const Ref<Timer> reveal_;
    Callback<> cancelListener_;
    bool isCancellable_ = true;
    bool isRevealed_ = false;
};

}  // namespace fl
