#include "platform/control/input/Wheel.h"

#include "platform/base/Clock.h"
#include "platform/control/FocusRing.h"
#include "platform/control/Label.h"
#include "platform/control/input/WheelGroupSkin.h"
#include "platform/control/list/Items.h"
#include "platform/data/Numbers.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace platform {

namespace {

// While the wheel moves, one more row is partly in sight.
constexpr int kMostRows = Wheel::kRows + 1;
constexpr double kGlideTime = 300;
constexpr double kStepTime = 180;
// In milliseconds. A thrown wheel goes as far as its speed would take it in this time, but takes three times
// as long, which makes it slow down evenly from that speed.
constexpr double kThrow = 400;
constexpr double kPullPart = 0.5;

}  // namespace

Wheel::Wheel()
{
    setCanFocus(true);
    setHitWhole(true);
    setClips(true);
    listen(on::press, Handler(this, &Wheel::pressHeard));
    listen(on::tap, Handler(this, &Wheel::tapped));
    listen(on::wheel, Handler(this, &Wheel::wheelTurned));
    listen(on::keyDown, Handler(this, &Wheel::keyHeard));
    FocusRing::showOnKeyFocus(*this);
}

void Wheel::setItems(const Ref<AnyList>& items)
{
    if (items_ == items)
        return;
    items_ = items;
    itemsChanged();
}

void Wheel::itemsChanged()
{
    stop();
    if (selected_ >= itemCount() || selected_ < 0)
        selected_ = itemCount() ? 0 : -1;
    place_ = std::max(0, selected_);
    for (Row& row : rows_)
        row.isStale = true;
    requestMeasure();
    requestLayout();
}

void Wheel::itemChanged(int index)
{
    for (Row& row : rows_) {
        if (indexAt(row.number) == index)
            fill(row);
    }
}

void Wheel::setTypicalItem(const Value& item)
{
    if (typicalItem_ == item)
        return;
    typicalItem_ = item;
    requestMeasure();
}

void Wheel::setWraps(bool wraps)
{
    if (wraps_ == wraps)
        return;
    wraps_ = wraps;
    itemsChanged();
}

void Wheel::setSelectedIndex(int index)
{
    if (index < 0 || index >= itemCount())
        return;
    stop();
    selected_ = index;
    setPlace(index);
}

Value Wheel::selectedItem() const
{
    return selected_ < 0 ? Value() : items_->valueAt(selected_);
}

void Wheel::animateTo(int index)
{
    if (index < 0 || index >= itemCount())
        return;
    stop();
    double way = index - selected_;
    if (isRound() && std::abs(way) > itemCount() / 2.0)
        way -= std::copysign(itemCount(), way);
    glide(place_ + way, kGlideTime);
}

void Wheel::stop()
{
    endGlide();
    isDragged_ = isTurning_ = false;
    if (selected_ >= 0)
        setPlace(selected_);
}

void Wheel::finish()
{
    if (isDragged_)
        endDrag({});
    if (std::isnan(glide_.start))
        return;
    setPlace(glide_.to);
    settle();
}

int Wheel::indexAt(int number) const
{
    const int count = itemCount();
    if (isRound())
        return (number % count + count) % count;
    return number >= 0 && number < count ? number : -1;
}

double Wheel::clamped(double place) const
{
    return isRound() ? place : std::clamp(place, 0.0, std::max(0.0, itemCount() - 1.0));
}

double Wheel::rowHeight() const
{
    return styleNumber(u"rowHeight", 32);
}

void Wheel::createChildren()
{
    SkinnedComponent::createChildren();
    drum_ = make<Component>();
    addChild(drum_);
    for (int i = 0; i < kMostRows; ++i) {
        const Ref<Label> label = make<Label>();
        label->setCentred(true);
        drum_->addChild(label);
        rows_.push_back({label});
    }
}

void Wheel::measure()
{
    const double width = widthOfLabels(items_.get(), typicalItem_, rows_.front().label->format());
    const double padding = styleNumber(u"paddingLeft", 0) + styleNumber(u"paddingRight", 0);
    setMeasured(std::ceil(width + TextField::kAround.width + padding), kRows * rowHeight());
}

void Wheel::updateDisplayList(double width, double height)
{
    SkinnedComponent::updateDisplayList(width, height);
    drum_->setActualSize(width, height);
    show();
}

// Rows keep their item as long as it is in sight.
void Wheel::show()
{
    const double middle = (height() - rowHeight()) / 2;
    const int first = int(std::floor(place_)) - kRows / 2;
    const double left = styleNumber(u"paddingLeft", 0);
    const double width = this->width() - left - styleNumber(u"paddingRight", 0);
    for (int number = first; number < first + kMostRows; ++number) {
        Row& row = rows_[std::size_t((number % kMostRows + kMostRows) % kMostRows)];
        if (std::exchange(row.number, number) != number || row.isStale)
            fill(row);
        const double distance = number - place_;
        row.label->setActualSize(width, rowHeight());
        row.label->move(left, nearest(middle + distance * rowHeight()));
        row.label->setOpacity(std::clamp(1.15 - 0.35 * std::abs(distance), 0.0, 1.0));
    }
}

void Wheel::fill(Row& row)
{
    row.isStale = false;
    const int index = indexAt(row.number);
    row.label->setVisible(index >= 0);
    if (index < 0)
        return;
    const Value item = items_->valueAt(index);
    const Ref<Record> record = item.record();
    const bool isEmphasized = record && record->get(u"_emphasized_").flag();
    row.label->setText(labelOf(item));
    row.label->setStyle(u"color", !isItemEnabled(item) ? style(u"disabledColor")
                                  : isEmphasized       ? style(u"emphasizedColor")
                                                       : Value());
}

void Wheel::setPlace(double place)
{
    if (std::exchange(place_, place) != place && isCreated())
        show();
}

// ---- The finger.

bool Wheel::hasRoom(bool horizontal, double way) const
{
    if (horizontal || !isEnabled())
        return false;
    return isRound() || (way > 0 ? place_ > 0 : place_ < itemCount() - 1);
}

void Wheel::startDrag(Point origin)
{
    endGlide();
    isDragged_ = isTurning_ = true;
    rebase(origin);
}

void Wheel::rebase(Point finger)
{
    fingerStart_ = finger.y;
    dragStart_ = place_;
}

void Wheel::follow(Point finger)
{
    const double wanted = dragStart_ - (finger.y - fingerStart_) / rowHeight();
    const double end = clamped(wanted);
    setPlace(end + (wanted - end) * kPullPart);
}

void Wheel::endDrag(Point speed)
{
    isDragged_ = false;
    const double way = -speed.y / rowHeight() * kThrow;
    turnTo(place_ + way, std::abs(way) < 1 ? kStepTime : 3 * kThrow);
}

void Wheel::pressHeard(PointerEvent& event)
{
    if (!isEnabled())
        return;
    if (isCoasting()) {
        stage()->pointer().dropTap();
        turnTo(place_, kStepTime);
    }
    DragContest::enter(*this, event);
}

void Wheel::tapped(PointerEvent& event)
{
    const double way = std::floor(event.local().y / rowHeight()) - kRows / 2;
    if (way != 0)
        turnTo(place_ + way, kStepTime);
}

void Wheel::wheelTurned(PointerEvent& event)
{
    if (!isEnabled())
        return;
    event.stop();
    if (event.notches != 0)
        turnTo((isCoasting() ? glide_.to : place_) - event.notches, kStepTime);
}

void Wheel::keyHeard(KeyEvent& event)
{
    if (!isEnabled() || (event.code != key::up && event.code != key::down))
        return;
    event.take(*this);
    turnTo((isCoasting() ? glide_.to : place_) + (event.code == key::up ? -1 : 1), kStepTime);
}

// ---- Movement.

void Wheel::turnTo(double place, double time)
{
    if (itemCount() == 0)
        return;
    isTurning_ = true;
    glide(clamped(nearest(place)), time);
}

void Wheel::glide(double to, double time)
{
    endGlide();
    glide_ = {place_, to, Clock::now(), time};
    if (Stage* stage = this->stage())
        stage->listen(on::frame, Handler(this, &Wheel::frame));
    else
        settle();
}

void Wheel::endGlide()
{
    if (std::isnan(glide_.start))
        return;
    glide_.start = kNaN;
    if (Stage* stage = Stage::current())
        stage->unlisten(on::frame, Handler(this, &Wheel::frame));
}

void Wheel::frame()
{
    const double left = 1 - std::min(1.0, (Clock::now() - glide_.start) / glide_.time);
    setPlace(glide_.to + (glide_.from - glide_.to) * left * left * left);
    if (left == 0)
        settle();
}

void Wheel::settle()
{
    endGlide();
    const int before = std::exchange(selected_, indexAt(int(glide_.to)));
    setPlace(selected_);
    if (std::exchange(isTurning_, false) && selected_ != before)
        send(on::change);
    send(on::valueCommit);
}

WheelGroup::WheelGroup()
{
    const Ref<LinearLayout> row = make<LinearLayout>();
    row->gap = 0;
    row->horizontalAlign = Align::middle;
    row->verticalAlign = Align::stretch;
    setLayout(row);
}

void WheelGroup::finish()
{
    for (int i = 0; i < elementCount(); ++i) {
        if (auto* wheel = dynamic_cast<Wheel*>(elementAt(i)))
            wheel->finish();
    }
}

Ref<Skin> WheelGroup::makeSkin() const
{
    return make<WheelGroupSkin>();
}

}  // namespace platform
