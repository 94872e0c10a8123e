/*
 * Moves a content component behind its own area, by drag, wheel, bars or calls from code. Both
 * axes keep their state in a Track, and its position counts in the content's own pixels, before
 * scaling. Position changes during use go through setTrack(), which updates the bar, moves the
 * content and tells listeners. After a drag, frame() lets the content coast and spring back until
 * both tracks rest. Dragging and coasting may go past the ends; setPosition() stops them and keeps
 * to the range.
 */
#include "platform/control/pane/Scroller.h"

#include "platform/base/Clock.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

#include <cmath>

namespace platform {

namespace {

constexpr double kWheelLine = 20;
constexpr double kPullPart = 0.5;     // of the finger's way, past an end
constexpr double kSpringTime = 230;   // ms; the first frame may come 16 ms late
constexpr double kSlowing = 0.998;    // of the speed that is left after each ms
constexpr double kLeastSpeed = 0.03;  // px/ms

// Past an end the content follows at half the way: with a maximum of 100, a position of 140
// becomes 120, and -40 becomes -20.
double pulled(double position, double maximum)
{
    if (position < 0)
        return position * kPullPart;
    return position > maximum ? maximum + (position - maximum) * kPullPart : position;
}

// The exact reverse of pulled(), with which a drag can begin on content that is past an end.
double unpulled(double position, double maximum)
{
    if (position < 0)
        return position / kPullPart;
    return position > maximum ? maximum + (position - maximum) / kPullPart : position;
}

Value asList(Size size)
{
    return listOf<Value>({size.width, size.height});
}

}  // namespace

Scroller::Scroller()
{
    horizontal_.notice = u"horizontalScrollPosition";
    vertical_.notice = u"verticalScrollPosition";
    setClips(true);
    setHitWhole(true);
    listen(on::press, Handler(this, &Scroller::pressHeard));
    listen(on::press,
           Handler(this, u"stop",
                   [this] {
                       // `isCoasting_` stays set: the next frame() either goes on springing back
                       // or finds both tracks at rest and calls stopMoving().
                       if (!isCoasting_)
                           return;
                       // Content that was pulled past an end still springs back.
                       horizontal_.speed = vertical_.speed = 0;
                       stage()->pointer().dropTap();
                   }),
           {.capture = true});
    listen(on::wheel, Handler(this, &Scroller::wheelTurned));
}

void Scroller::setContent(const Ref<Component>& content)
{
    if (content == content_)
        return;
    if (content_)
        removeChild(content_.get());
    content_ = content;
    horizontal_.position = vertical_.position = 0;
    // Index 0 puts the content below the bars.
    if (content_)
        addChild(content_, 0);
}

void Scroller::setAxis(Track& track, Axis axis)
{
    if (track.axis == axis)
        return;
    track.axis = axis;
    // A running drag or coast would go on changing a track that may no longer scroll.
    if (axis == Axis::off)
        stopMoving();
    requestLayout();
}

void Scroller::setAxes(Axis horizontal, Axis vertical)
{
    setHorizontalAxis(horizontal);
    setVerticalAxis(vertical);
}

void Scroller::setShowsBars(bool shows)
{
    if (showsBars_ == shows)
        return;
    showsBars_ = shows;
    requestLayout();
}

void Scroller::setIsPane(bool isPane)
{
    if (isPane_ == isPane)
        return;
    isPane_ = isPane;
    setClips(!isPane);
    requestLayout();
}

void Scroller::createChildren()
{
    const std::pair<Track*, ScrollBar::Direction> bars[] = {{&horizontal_, ScrollBar::Direction::horizontal},
                                                            {&vertical_, ScrollBar::Direction::vertical}};
    for (const auto& [track, direction] : bars) {
        track->bar = make<ScrollBar>(direction);
        track->bar->setVisible(false);
        track->bar->listen(on::change, Handler(this, &Scroller::barMoved));
        addChild(track->bar);
    }
}

bool Scroller::layoutDependsOn(const DisplayObject& child) const
{
    // The bars are moved and sized by the layout itself, so they don't count for it.
    return &child == content_.get();
}

void Scroller::measure()
{
    if (content_)
        setMeasured(content_->preferredWidth(), content_->preferredHeight());
}

Size Scroller::contentSize() const
{
    return {horizontal_.content, vertical_.content};
}

double Scroller::scale(const Track& track) const
{
    if (!content_)
        return 1;
    return &track == &horizontal_ ? content_->scaleX() : content_->scaleY();
}

double Scroller::maximum(const Track& track) const
{
    // The visible part is measured in the content's pixels. In an area of 200, content of 300 at
    // scale 2 shows 100 of its pixels and can scroll by 200.
    return std::max(0.0, track.content - size(track) / scale(track));
}

void Scroller::updateDisplayList(double width, double height)
{
    if (!content_)
        return;
    // On an axis that can't be scrolled, the content gets exactly the room that there is, unless it has an
    // explicit size.
    const Size room{width / scale(horizontal_), height / scale(vertical_)};
    Size size = content_->sizeIn(room);
    // In a pane the content fills at least the whole room.
    if (isPane_)
        size = {std::max(size.width, room.width), std::max(size.height, room.height)};
    if (horizontal_.axis == Axis::off && std::isnan(content_->explicitWidth()))
        size.width = room.width;
    if (vertical_.axis == Axis::off && std::isnan(content_->explicitHeight()))
        size.height = room.height;
    content_->setActualSize(size.width, size.height);

    // Taken before the tracks get the new size, for the notice below.
    const Size before = contentSize();
    horizontal_.content = size.width;
    vertical_.content = size.height;
    // A drag or a coast may be past an end on purpose, and clamping would cut the pull or the
    // spring short. At rest, content that shrank takes the position along: 300 becomes 200 when
    // that is the new maximum.
    if (!isDragged_ && !isCoasting_) {
        setTrack(horizontal_, std::clamp(horizontal_.position, 0.0, maximum(horizontal_)));
        setTrack(vertical_, std::clamp(vertical_.position, 0.0, maximum(vertical_)));
    }
    // setTrack() does nothing for an unchanged position, but the scale may have changed.
    place();
    if (before != size)
        tellChange(u"contentSize", asList(before), asList(size));

    for (Track* track : {&horizontal_, &vertical_}) {
        const bool isVertical = track == &vertical_;
        track->bar->setVisible(showsBars_ && track->axis != Axis::off && maximum(*track) > 0);
        track->bar->move(isVertical ? width - ScrollBar::kThickness : 0,
                         isVertical ? 0 : height - ScrollBar::kThickness);
        track->bar->setActualSize(isVertical ? ScrollBar::kThickness : width,
                                  isVertical ? height : ScrollBar::kThickness);
        // The bar works in the content's pixels too, so its value can be used as a position. Its
        // setters send no `change`, so this doesn't come back through barMoved().
        track->bar->setMaximum(maximum(*track));
        track->bar->setPageSize(this->size(*track) / scale(*track));
        track->bar->setStep(kWheelLine);
    }
    // A pane clips only while there is something to scroll with a bar in sight.
    if (isPane_)
        setClips(showsHorizontalBar() || showsVerticalBar());
}

void Scroller::place()
{
    // The content moves against the position, and in the scroller's pixels: position 50 at scale 2
    // puts it at -100.
    if (content_)
        content_->move(-horizontal_.position * scale(horizontal_), -vertical_.position * scale(vertical_));
}

void Scroller::setTrack(Track& track, double position)
{
    if (track.position == position)
        return;
    const double before = std::exchange(track.position, position);
    // The bars come with createChildren(), and a position may be set earlier.
    if (track.bar)
        track.bar->setValue(position);
    place();
    // Told last, so that a listener finds the bar and the content in their new place.
    tellChange(track.notice, before, position);
}

void Scroller::setPosition(Point position)
{
    stopMoving();
    setTrack(horizontal_, std::clamp(position.x, 0.0, maximum(horizontal_)));
    setTrack(vertical_, std::clamp(position.y, 0.0, maximum(vertical_)));
}

void Scroller::scrollTo(const Rect& rect)
{
    const auto nearestPosition = [this](const Track& track, double start, double length) {
        const double page = size(track) / scale(track);
        // Between these two positions the rect is in sight, or fills the view if it is longer than
        // the page. With a page of 100 at position 50, a rect from 180 to 220 allows 120 to 180,
        // so the position becomes 120. A rect from 0 to 300 allows 0 to 200, and nothing moves.
        // Taking the smaller and the larger value keeps the limits in order in both cases.
        const double least = std::min(start, start + length - page);
        const double most = std::max(start, start + length - page);
        return std::clamp(track.position, least, most);
    };
    setPosition(
        {nearestPosition(horizontal_, rect.x, rect.width), nearestPosition(vertical_, rect.y, rect.height)});
}

void Scroller::bringIntoSight(const Rect& part)
{
    if (!content_)
        return Component::bringIntoSight(part);
    // The part comes in the scroller's coordinates, while scrollTo() takes the content's. The way
    // over the stage accounts for position and scale.
    const Point begin = content_->stageToLocal(localToStage({part.x, part.y}));
    const Point end = content_->stageToLocal(localToStage({part.right(), part.bottom()}));
    const Rect inside{begin.x, begin.y, end.x - begin.x, end.y - begin.y};
    Rect aim = inside;
    // An empty stretch at the current position is in sight already, so scrollTo() leaves an axis
    // that is off alone.
    if (horizontal_.axis == Axis::off)
        aim = {horizontal_.position, aim.y, 0, aim.height};
    if (vertical_.axis == Axis::off)
        aim = {aim.x, vertical_.position, aim.width, 0};
    scrollTo(aim);
    // The scrollers further out get the place that the part has after scrollTo() moved the
    // content, cut to what this scroller can show.
    Component::bringIntoSight(mapped(content_->toParent(), inside).intersected({0, 0, width(), height()}));
}

void Scroller::barMoved()
{
    // Both bars can be read whichever one moved, since setTrack() copies each new position to its
    // bar.
    setPosition({horizontal_.bar->value(), vertical_.bar->value()});
}

void Scroller::wheelTurned(PointerEvent& event)
{
    Track& track = event.shift ? horizontal_ : vertical_;
    const double position = std::clamp(track.position - event.delta * kWheelLine, 0.0, maximum(track));
    // At an end the event isn't stopped, so a scroller further out can take it.
    if (track.axis == Axis::off || position == track.position)
        return;
    event.stop();
    stopMoving();
    setTrack(track, position);
}

bool Scroller::hasRoom(bool horizontal, double way) const
{
    const Track& track = horizontal ? horizontal_ : vertical_;
    if (track.axis == Axis::off)
        return false;
    // A finger that moves right or down, a positive way, lowers the position, so it needs room
    // before the position rather than after it.
    return way > 0 ? track.position > 0 : track.position < maximum(track);
}

bool Scroller::canPull(bool horizontal) const
{
    const Track& track = horizontal ? horizontal_ : vertical_;
    // An axis that is `on` can be pulled even when the content fits; an `automatic` one needs
    // something to scroll.
    return track.axis == Axis::on || (track.axis == Axis::automatic && maximum(track) > 0);
}

void Scroller::pressHeard(PointerEvent& event)
{
    DragContest::enter(*this, event);
}

void Scroller::startDrag(Point origin)
{
    // Must come before the flag is set, because stopMoving() clears it.
    stopMoving();
    isDragged_ = true;
    rebase(origin);
}

void Scroller::rebase(Point finger)
{
    horizontal_.fingerStart = finger.x;
    vertical_.fingerStart = finger.y;
    // A drag counts in the finger's full way. Content caught at -20 starts from -40, which
    // pulled() turns into -20 again, so it doesn't jump.
    for (Track* track : {&horizontal_, &vertical_})
        track->dragStart = unpulled(track->position, maximum(*track));
}

void Scroller::follow(Point finger)
{
    if (!isDragged_)
        return;
    const std::pair<Track*, double> ways[] = {{&horizontal_, finger.x}, {&vertical_, finger.y}};
    // The way counts from the start of the drag, not from the last event, so a finger that returns
    // brings the content back exactly. From 30, a finger that moves down by 50 at scale 1 gives
    // -20, which shows as -10.
    for (const auto& [track, place] : ways) {
        if (canPull(track == &horizontal_))
            setTrack(*track, pulled(track->dragStart - (place - track->fingerStart) / scale(*track),
                                    maximum(*track)));
    }
}

void Scroller::endDrag(Point speed)
{
    if (!isDragged_)
        return;
    isDragged_ = false;
    Stage* stage = this->stage();
    // Without a stage there are no frames to spring back in, so the position goes into the range
    // at once.
    if (!stage)
        return setPosition(position());
    // The content's position runs against the finger, and in the content's pixels.
    horizontal_.speed = -speed.x / scale(horizontal_);
    vertical_.speed = -speed.y / scale(vertical_);
    // NaN means that no spring has begun; moveOn() starts one when it finds the track past an end.
    horizontal_.springTime = vertical_.springTime = kNaN;
    isCoasting_ = true;
    // The next press only stops it, whatever lies under the finger by then.
    setChildrenTakePointer(false);
    lastFrame_ = Clock::now();
    stage->listen(on::frame, Handler(this, &Scroller::frame));
}

void Scroller::stopMoving()
{
    isDragged_ = false;
    // A position past an end stays as it is here. Callers that need it in the range set it
    // afterwards.
    if (!isCoasting_)
        return;
    isCoasting_ = false;
    setChildrenTakePointer(true);
    Stage::current()->unlisten(on::frame, Handler(this, &Scroller::frame));
}

void Scroller::frame()
{
    const double now = Clock::now();
    const double passed = now - std::exchange(lastFrame_, now);
    // Both tracks move before the results are looked at. Calling moveOn() inside the condition
    // would skip the second while the first still moves.
    const bool movesAcross = moveOn(horizontal_, passed);
    const bool movesDown = moveOn(vertical_, passed);
    if (!movesAcross && !movesDown)
        stopMoving();
}

// The result is false when the track has come to rest.
bool Scroller::moveOn(Track& track, double passed)
{
    // The nearest position in the range. It differs from the current one just when the track is
    // past an end.
    const double end = std::clamp(track.position, 0.0, maximum(track));
    if (track.position != end) {
        if (std::isnan(track.springTime)) {
            track.springTime = 0;
            // Signed, so the same formula works at both ends.
            track.springStart = track.position - end;
        }
        track.springTime += passed;
        // The distance shrinks with the third power of the time left: 40 pixels past the end are 5
        // after 115 of 230 ms. At the full time it is exactly 0, and the track rests on the end.
        const double left = 1 - std::min(1.0, track.springTime / kSpringTime);
        setTrack(track, end + track.springStart * left * left * left);
        track.speed = 0;
        return left > 0;
    }
    if (std::abs(track.speed) < kLeastSpeed || !canPull(&track == &horizontal_))
        return false;
    // This step may pass an end, and the next frame then begins the spring there.
    setTrack(track, track.position + track.speed * passed);
    // The loss depends on the time passed, not on the number of frames: after 16 ms about 0.968 of
    // the speed is left.
    track.speed *= std::pow(kSlowing, passed);
    return true;
}

void scrollIntoSight(const Component& component, const Rect& part)
{
    // Works from the inside out. The mappings are read anew for each scroller, so an outer one
    // aims at where the inner ones have moved the component.
    for (Component* above = component.parent(); above; above = above->parent()) {
        const auto* scroller = dynamic_cast<Scroller*>(above);
        // A component that is inside the scroller but not in its content, such as a bar, doesn't
        // move with it and needs no scrolling.
        if (const Component* content = scroller ? scroller->content() : nullptr; component.isInside(content))
            dynamic_cast<Scroller&>(*above).scrollTo(
                mapped(content->toStage().inverted(), mapped(component.toStage(), part)));
    }
}

}  // namespace platform
