/*
 * Draws a spinner on a rounded box and, when it has been up for two seconds, a "Cancel" label
 * below it. Popping up starts a timer; when that fires, the label may appear, and closing stops
 * the timer and hides the label again. The label also depends on a listener being set and on the
 * wait being cancellable. Each change to one of these conditions goes through one method, which
 * also asks for a new measurement, since the label makes the box taller.
 */
#include "fl/gui/vs/LoadingButton.h"

#include "fl/ContextManager.h"
#include "platform/control/DragManager.h"
#include "platform/control/Label.h"
#include "platform/control/Progress.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// Gives way to drags like the sign around it, so that the label doesn't catch a drop either.
class CancelLabel : public platform::Label
{
    CLASS_NAME(CancelLabel, Label, "quorvane.fl.gui.vs.CancelLabel")
public:
    bool hits(platform::Point local) const override
    {
        return !platform::DragManager::isDragging() && Label::hits(local);
    }
};

}  // namespace

LoadingButton::LoadingButton()
    : spinner_(make<platform::BusySpinner>()),
      cancel_(make<CancelLabel>()),
      reveal_(make<Timer>(2000, 1, Callback<>(this, [this] {
                              isRevealed_ = true;
                              showCancel();
                          })))
{
    cancel_->setStyleName(u"loadingCancel");
    cancel_->setCentred(true);
    cancel_->setHitWhole(true);
    cancel_->setVisible(false);
    // The listener can be called unchecked, since `showCancel` keeps the label hidden while there
    // is none.
    cancel_->listen(on::tap, Handler(this, u"cancel", [this] { cancelListener_(); }));
}

List<Text> LoadingButton::getIDs() const
{
    return listOf<Text>({u"Cancel"});
}

void LoadingButton::localize()
{
    cancel_->setText(ContextManager::getString(u"Cancel"));
}

void LoadingButton::setCancelListener(Callback<> listener)
{
    cancelListener_ = std::move(listener);
    showCancel();
}

void LoadingButton::setCancellable(bool cancellable)
{
    isCancellable_ = cancellable;
    showCancel();
}

void LoadingButton::showCancel()
{
    cancel_->setVisible(isCancellable_ && isRevealed_ && cancelListener_);
    requestMeasure();
    requestLayout();
}

void LoadingButton::popUp(platform::DisplayObject* parent, bool)
{
    localize();
    PopUpable2::popUp(parent);
    setVisible(true);
    platform::PopUps::bringToFront(*this);
    // A message has to be read and answered meanwhile.
    for (const Ref<platform::Component>& open : platform::PopUps::all()) {
        // What is marked as Unasked goes back above the sign, which has just been put in front of
        // everything.
        if (dynamic_cast<const platform::Unasked*>(open.get()))
            platform::PopUps::bringToFront(*open);
    }
    stage()->listen(on::resize, Handler(this, &LoadingButton::centre));
    centre();
    reveal_->start();
}

void LoadingButton::close(bool commit, const Value& data)
{
    if (!popped())
        return;
    PopUpable2::close(commit, data);
    // Without these two steps, the timer could reveal "Cancel" on a closed sign, or the next wait
    // would show it at once.
    reveal_->stop();
    isRevealed_ = false;
    showCancel();
}

// The spinner stands in the centre, and stays there when "Cancel" appears below it.
void LoadingButton::centre()
{
    // The width is used for the height on purpose: the box is square without the label and grows
    // only downwards. On a stage of 800 by 600, a sign 60 wide sits at 370, 270 with or without
    // "Cancel".
    if (stage())
        move(std::round((stage()->width() - width()) / 2), std::round((stage()->height() - width()) / 2));
}

bool LoadingButton::hits(platform::Point local) const
{
    return !platform::DragManager::isDragging() && PopUpable2::hits(local);
}

void LoadingButton::createChildren()
{
    PopUpable2::createChildren();
    spinner_->setTakesPointer(false);
    addChild(spinner_);
    addChild(cancel_);
}

void LoadingButton::measure()
{
    // The label's width counts even while it is hidden, so the box doesn't get wider when it
    // appears. With a spinner of 40, a padding of 10, a label height of 24 and a short label, the
    // box is 60 by 60, and 60 by 79 with "Cancel".
    const double side =
        std::max(styleNumber(u"spinnerSize") + 2 * styleNumber(u"padding"), cancel_->preferredWidth());
    setMeasured(
        side, side + (cancel_->isVisible() ? styleNumber(u"cancelHeight") - styleNumber(u"padding") / 2 : 0));
}

void LoadingButton::updateDisplayList(double width, double height)
{
    const double size = styleNumber(u"spinnerSize"), corner = 2 * styleNumber(u"cornerRadius");
    // Both coordinates come from the width, which keeps the spinner in the upper square. In the
    // example above it ends at 50, and the label starts at 79 - 24 = 55.
    spinner_->move(std::round((width - size) / 2), std::round((width - size) / 2));
    spinner_->setActualSize(size, size);
    cancel_->move(0, height - styleNumber(u"cancelHeight"));
    cancel_->setActualSize(width, styleNumber(u"cancelHeight"));

    const double alpha = styleNumber(u"backgroundAlpha");
    surface().clear();
    surface().lineStyle({styleNumber(u"lineWidth"), platform::rgb24(styleNumber(u"borderColor")), alpha});
    surface().fill(platform::rgb24(styleNumber(u"backgroundColor")), alpha);
    surface().roundRect(0, 0, width, height, corner, corner);
    surface().endFill();
}

}  // namespace fl
