#include "fl/widget/tools/LongPress.h"

#include "fl/widget/tools/DisplayTools.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kHoldTime = 1000;  // milliseconds
constexpr double kWander = 8;       // px

// Watches one object, which keeps it alive.
class LongPress : public Object
{
public:
    LongPress(platform::Component& object, Callback<> call) : object_(&object), call_(std::move(call)) {}

    void start()
    {
        timer_ = make<Timer>(kHoldTime, 1, Callback<>(this, &LongPress::hold));
        timer_->start();
        object_->stage()->pointer().whenLetGo(*object_.get(), {this, &LongPress::end});
    }

private:
    void hold()
    {
        platform::Stage* stage = object_->stage();
        if (stage && stage->pointer().slip() < kWander)
            call_();
    }
    void end() { timer_.reset(); }

    Weak<platform::Component> object_;
    Callback<> call_;
    Ref<Timer> timer_;
};

}  // namespace

void Tool::addLongPressListener(platform::Component& object, Callback<> tipFunction)
{
    const Ref<LongPress> watch = make<LongPress>(object, std::move(tipFunction));
    object.listen(platform::on::press, Handler(watch.get(), &LongPress::start), {.keep = true});
}

void Tool::showToolTipInMobile(const Text& toolTip, platform::Component& comp, platform::Component& tipField)
{
    auto* tip = as<TipField>(&tipField);
    platform::Stage* stage = comp.stage();
    if (!toolTip.isFilled() || !tip || !stage)
        return;

    tip->setTip(toolTip);
    GUITool::activate(tipField);
    platform::validateNow(tipField);
    tipField.setActualSize(tipField.measuredWidth(), tipField.measuredHeight());
    // Above and to the left of the finger, as far as the screen allows.
    const platform::Point finger = stage->pointer().placeIn(comp), edge = comp.stageToLocal({});
    tipField.move(std::max(finger.x - tipField.width(), edge.x),
                  std::max(finger.y - tipField.height(), edge.y));
    tipField.setVisible(true);
    stage->pointer().dropTap();

    const auto hide = [&tipField, stage] {
        tipField.setVisible(false);
        stage->unlisten(platform::on::press, Handler(&tipField, u"hideTip", [] {}), true);
    };
    stage->listen(platform::on::press, Handler(&tipField, u"hideTip", hide), {.capture = true});
}

}  // namespace fl
