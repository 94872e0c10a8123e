#include "fl/widget/number/Slider.h"

#include "fl/widget/button/Button2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/UITextField2.h"
#include "fl/widget/tip/Feedback.h"
#include "platform/control/FocusRing.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Size;

namespace {

constexpr double LABEL_HEIGHT = 22;
constexpr double incLength = 6;
constexpr double LINE_HEIGHT = 8;
constexpr double THUMB_HEIGHT = 11;
constexpr double kLineOfOne = 4;
constexpr Size kThumb{12, 12}, kRangeThumb{9, 15}, kGrip{10, 5};
constexpr double kAboveTrack = 4;
constexpr double kBesideThumb = 15;
// How far the label of the value may reach beyond the ends.
constexpr double kBeyondEnds = 5;
constexpr double kNoIncrement = 100000000;

// A thumb or bar. While a finger drags it, nothing else scrolls.
class Handle : public EmptyButton
{
    CLASS_NAME(Handle, EmptyButton, "quorvane.fl.widget.Slider.Handle")
public:
    bool ownsSwipe(bool) const override { return true; }
};

}  // namespace

Slider::Slider(bool mouseConsumed, bool keysConsumed, bool transparent)
    : SliderBase(mouseConsumed, keysConsumed, transparent)
{
    listen(on::tap, Handler(this, &Slider::tapped));
    listen(on::keyDown, Handler(this, &Slider::keyDownListener));
    listen(on::wheel, Handler(this, &Slider::wheelTurned));
    platform::FocusRing::showOnKeyFocus(*this);
}

// ---- The parts.

void Slider::createChildren()
{
    SliderBase::createChildren();
    track_ = addButton(make<EmptyButton>(), u"sliderTrack",
                       isRange_ ? Text(u"sliderTrack2") : Text(u"sliderTrack"), {});
    track_->setCanFocus(showsFocusOnTrack_);
    ticks_ = make<platform::DisplayObject>();
    addChild(ticks_);
    currentLabel_ = make<Label2>();
    currentLabel_->setTakesPointer(false);
    own::dressPart(*currentLabel_, *this);
    addChild(currentLabel_);
    if (isRange_)
        createRange();
    else
        createThumb();
    setEnabled(isEnabled());
}

void Slider::createThumb()
{
    const Ref<Button2> button = addButton(make<Handle>(), u"sliderThumb", u"sliderThumb", kThumb);
    button->setHitMargin(kBesideThumb, kBesideThumb, kBesideThumb, kBesideThumb);
    button->listen(on::press, Handler(this, u"thumb", [this] { thumbPressed(0); }));
    thumbs_[0].button = button;
    const auto value = [slider = Weak<Slider>(this)] { return slider ? Value(slider->getValue()) : Value(); };
    Feedback::get().attach(*button, value, Feedback::Moves::follow);
}

void Slider::createRange()
{
    bar_ = addButton(make<Handle>(), u"sliderBar", u"thumb", {});
    grip_ = addButton(make<Handle>(), u"sliderGrip", u"grip", kGrip);
    for (const Ref<Button2>& part : {bar_, grip_})
        part->listen(on::press, Handler(this, &Slider::barPressed));
    for (int i = 0; i < int(thumbs_.size()); ++i) {
        const Ref<Button2> button = addButton(make<Handle>(), u"sliderThumb", u"button", kRangeThumb);
        button->listen(on::press, Handler(this, u"thumb", [this, i] { thumbPressed(i); }));
        thumbs_[std::size_t(i)].button = button;
    }
}

// The button shows pictures for its states, such as "sliderThumbUp", or one for all of them, or else what its
// style name says.
Ref<Button2> Slider::addButton(const Ref<Button2>& button, Name styleName, const Text& pictures, Size size)
{
    button->setStyleName(styleName);
    const std::pair<Name, Text> states[] = {
        {u"upSkin", u"Up"}, {u"overSkin", u"Over"}, {u"downSkin", u"Down"}, {u"disabledSkin", u"Disabled"}};
    for (const auto& [skin, state] : states) {
        const Value picture = style(Name(pictures + state));
        button->setStyle(skin, picture ? picture : style(Name(pictures)));
    }
    button->setCanFocus(false);
    button->setExplicitSize(size.width, size.height);
    addChild(button);
    return button;
}

void Slider::setEnabled(bool enabled)
{
    SliderBase::setEnabled(enabled);
    for (const Ref<Button2>& part : {track_, bar_, grip_, thumbs_[0].button, thumbs_[1].button}) {
        if (part)
            part->setEnabled(enabled);
    }
}

void Slider::setShowFocusOnTrack(bool shows)
{
    showsFocusOnTrack_ = shows;
    if (track_)
        track_->setCanFocus(shows);
}

// ---- The scale.

void Slider::setIncrement(double increment)
{
    change(scale_.increment, increment > 0 ? increment : kNoIncrement);
}

double Slider::trackHeight() const
{
    return isRange_ ? styleNumber(u"lineheight", LINE_HEIGHT) : kLineOfOne * markScale_;
}

void Slider::updateDisplayList(double width, double height)
{
    SliderBase::updateDisplayList(width, height);
    track_->setActualSize(width, trackHeight());
    track_->move(0, (height - trackHeight()) / 2);
    if (!isRange_) {
        const Size size{kThumb.width * markScale_, kThumb.height * markScale_};
        thumb().button->setExplicitSize(size.width, size.height);
        thumb().button->setActualSize(size.width, size.height);
    }
    if (scale_.isValid())
        showScale(width, height);
    placeThumbs();
}

void Slider::showScale(double width, double height)
{
    platform::TextFormat format = format_.over(currentLabel_->format());
    format.align = platform::TextAlign::left;
    const auto widthOf = [&](const Text& text) { return platform::measureText(text, format).width; };
    const double top = (height + trackHeight()) / 2;
    const double labelHeight = std::max(LABEL_HEIGHT, height - top - incLength);
    std::size_t used = 0;

    platform::Surface& surface = ticks_->surface();
    surface.clear();
    surface.lineStyle({.colour = platform::rgb24(styleNumber(u"tickColor", 0xC4C4C4)), .snapped = true});
    for (const SliderScale::Mark& mark : scale_.marks(width, widthOf)) {
        if (mark.hasTick) {
            surface.moveTo(mark.x, top);
            surface.lineTo(mark.x, top + incLength);
        }
        if (!mark.label)
            continue;
        UITextField2& label = scaleLabel(used++);
        label.setText(mark.label);
        label.setFormat(format);
        label.setActualSize(mark.labelWidth, labelHeight);
        label.move(mark.x - mark.labelWidth / 2, top + incLength);
    }
    for (std::size_t i = 0; i < labels_.size(); ++i)
        labels_[i]->setVisible(i < used);
}

// Labels are reused for other values.
UITextField2& Slider::scaleLabel(std::size_t number)
{
    if (number == labels_.size()) {
        const Ref<UITextField2> label = make<UITextField2>(false, false);
        label->setTakesPointer(false);
        own::dressPart(*label, *this);
        labels_.push_back(label);
        addChild(label, childIndex(ticks_.get()));
    }
    return *labels_[number];
}

// ---- The value.

void Slider::setValue(double value)
{
    if (std::isnan(value))
        return;
    thumbs_[std::size_t(active_)].value = value;
    if (isCreated())
        placeThumbs();
}

int Slider::lower() const
{
    return thumbs_[1].value < thumbs_[0].value ? 1 : 0;
}

double Slider::getSmallValue() const
{
    return isRange_ ? thumbs_[std::size_t(lower())].value : kNaN;
}

double Slider::getLargeValue() const
{
    return isRange_ ? thumbs_[std::size_t(1 - lower())].value : kNaN;
}

void Slider::setSmallValue(double value)
{
    if (!isRange_)
        return;
    active_ = lower();
    setValue(value);
}

void Slider::setLargeValue(double value)
{
    if (!isRange_)
        return;
    active_ = 1 - lower();
    setValue(value);
}

void Slider::placeThumbs()
{
    const double top = (height() - trackHeight()) / 2 - kAboveTrack * markScale_;
    for (const Thumb& thumb : thumbs_) {
        if (thumb.button)
            thumb.button->move(scale_.placeOf(thumb.value, width()) - thumb.button->width() / 2, top);
    }
    if (isRange_)
        placeBar();
    showCurrent(top);
}

// Places the bar between the thumbs, while there is room.
void Slider::placeBar()
{
    const double left = thumbs_[std::size_t(lower())].button->x();
    const double right = thumbs_[std::size_t(1 - lower())].button->x();
    const double barHeight = styleNumber(u"thumbheight", THUMB_HEIGHT);
    const double top = (height() - trackHeight()) / 2;
    bar_->setVisible(right > left);
    bar_->setActualSize(std::max(0.0, right - left - 3), barHeight);
    bar_->move(left + 5, top - std::trunc((barHeight - trackHeight()) / 2));
    grip_->setVisible(right - left >= kGrip.width);
    grip_->move((left + right + kRangeThumb.width - kGrip.width) / 2,
                top + (trackHeight() - kGrip.height) / 2);
}

void Slider::showCurrent(double thumbTop)
{
    const double value = getValue();
    currentLabel_->setVisible(showsCurrent_ && !std::isnan(value));
    currentLabel_->setText(valueLabel_ ? valueLabel_ : scale_.textOf(value));
    const Size size = currentLabel_->preferredSize();
    const double labelWidth = std::min(width(), size.width);
    const double labelHeight = std::max(LABEL_HEIGHT, std::min(size.height, thumbTop));
    const double left =
        std::min(scale_.placeOf(value, width()) - labelWidth / 2, width() + kBeyondEnds - labelWidth);
    currentLabel_->setActualSize(labelWidth, labelHeight);
    currentLabel_->move(std::max(left, -kBeyondEnds), thumbTop - labelHeight);
}

// ---- Dragging.

void Slider::beginDrag()
{
    valuesAtPress_ = {thumbs_[0].value, thumbs_[1].value};
    labelAtPress_ = valueLabel_;
    stage()->pointer().follow(*this, {this, &Slider::dragged}, {this, &Slider::released});
}

void Slider::thumbPressed(int thumb)
{
    if (!isEnabled())
        return;
    active_ = thumb;
    hold_ = kNaN;
    send(make<Event>(FREEZE, true));
    beginDrag();
}

void Slider::barPressed(PointerEvent& event)
{
    if (!isEnabled())
        return;
    const double low = scale_.placeOf(getSmallValue(), width());
    hold_ = stageToLocal(event.stage).x - low;
    span_ = scale_.placeOf(getLargeValue(), width()) - low;
    beginDrag();
}

void Slider::dragged(PointerEvent& event)
{
    const double x = event.local().x;
    if (std::isnan(hold_))
        return follow(x);
    // Moves both thumbs, keeping their distance.
    const int first = lower();
    const double low = std::min(std::max(0.0, x - hold_), width() - span_);
    for (const int thumb : {0, 1}) {
        active_ = thumb;
        follow(thumb == first ? low : low + span_);
    }
}

void Slider::released(PointerEvent& event)
{
    setChildIndex(thumb().button.get(), childCount() - 1);
    if (!event.cancelledTouch) {
        send(on::change);
        return;
    }
    thumbs_[0].value = valuesAtPress_[0];
    thumbs_[1].value = valuesAtPress_[1];
    valueLabel_ = labelAtPress_;
    placeThumbs();
}

void Slider::follow(double x)
{
    const double place = std::max(0.0, std::min(x, width()));
    const double value = scale_.nearestValue(scale_.valueAt(place, width()), movesInStep_);
    if (value == getValue())
        return;
    valueLabel_ = {};
    setValue(value);
}

void Slider::tapped(PointerEvent& event)
{
    if (isRange_)
        return;
    follow(stageToLocal(event.stage).x);
    send(on::change);
}

// ---- Keys and the wheel.

void Slider::step(double value)
{
    valueLabel_ = {};
    setValue(scale_.nearestValue(value, movesInStep_));
    send(on::change);
}

void Slider::wheelTurned(PointerEvent& event)
{
    if (!isEnabled() || !hasFocus())
        return;
    event.stop();
    if (event.notches != 0)
        step(getValue() + (event.notches > 0 ? scale_.increment : -scale_.increment));
}

void Slider::keyDownListener(platform::KeyEvent& event)
{
    if (isEnabled() && (isRange_ ? stepBoth(event.code) : stepOne(event.code)))
        event.stop();
}

namespace {

bool isLess(int code)
{
    return code == key::left || code == key::down || code == key::pageDown;
}

bool isMore(int code)
{
    return code == key::right || code == key::up || code == key::pageUp;
}

}  // namespace

bool Slider::stepOne(int code)
{
    const double now = getValue();
    const double next = isLess(code)        ? now - scale_.increment
                        : isMore(code)      ? now + scale_.increment
                        : code == key::home ? scale_.minimum
                        : code == key::end  ? scale_.maximum
                                            : now;
    if (std::isnan(now) || next == now)
        return false;
    step(next);
    return true;
}

bool Slider::stepBoth(int code)
{
    const double low = getSmallValue(), high = getLargeValue();
    double way = 0;
    if (isLess(code) && low != scale_.minimum)
        way = -scale_.increment;
    else if (isMore(code) && high != scale_.maximum)
        way = scale_.increment;
    else if (code == key::home)
        way = scale_.minimum - low;
    else if (code == key::end)
        way = scale_.maximum - high;
    if (way == 0 || std::isnan(low + high))
        return false;
    const std::array<double, 2> before{thumbs_[0].value, thumbs_[1].value};
    for (const int thumb : {0, 1}) {
        active_ = thumb;
        step(before[std::size_t(thumb)] + way);
    }
    return true;
}

}  // namespace fl
