/*
 * A container whose layout settings live in its current layout and whose scrolling is done by a
 * part of its skin. Setters for gap, alignment and padding all go through setRow, which does
 * nothing unless the layout is a row or column. The scroller arrives only with the skin, so the
 * box keeps policies and a scroll position itself and hands them over in partAdded and
 * applyPosition.
 */
#include "fl/widget/base/Box2.h"

#include "fl/skins/Box2Skin.h"
#include "fl/widget/base/ScrollPolicy.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/control/pane/PageStack.h"
#include "platform/display/Frames.h"

namespace fl {

using platform::LinearLayout;
using platform::Scroller;

Box2::Box2(const Text& direction)
{
    setDirection(direction);
}

void Box2::setDirection(const Text& direction)
{
    if (direction == u"horizontal")
        setLayout(make<LinearLayout>(LinearLayout::Direction::horizontal));
    else if (direction == u"vertical")
        setLayout(make<LinearLayout>(LinearLayout::Direction::vertical));
    else
        setLayout(make<platform::BasicLayout>());
}

// Despite the name it also returns a column, since both directions are a LinearLayout.
LinearLayout* Box2::row() const
{
    return dynamic_cast<LinearLayout*>(layout());
}

template <class T>
void Box2::setRow(T LinearLayout::*member, T value)
{
    LinearLayout* row = this->row();
    // An unchanged value causes no new layout.
    if (!row || row->*member == value)
        return;
    row->*member = value;
    layoutChanged();
}

void Box2::setGap(double gap)
{
    setRow(&LinearLayout::gap, gap);
}

void Box2::setHorizontalGap(double gap)
{
    // In a column the gap lies between elements above each other, so a horizontal one has no place
    // there.
    if (row() && row()->direction == LinearLayout::Direction::horizontal)
        setGap(gap);
}

void Box2::setVerticalGap(double gap)
{
    if (row() && row()->direction == LinearLayout::Direction::vertical)
        setGap(gap);
}

void Box2::setHorizontalAlign(platform::Align align)
{
    setRow(&LinearLayout::horizontalAlign, align);
}

void Box2::setVerticalAlign(platform::Align align)
{
    setRow(&LinearLayout::verticalAlign, align);
}

void Box2::setPadding(double platform::Edges::*edge, double padding)
{
    // Works on a copy, so the other three edges keep their values. Changing the layout's padding
    // in place would make setRow see no difference and skip layoutChanged.
    platform::Edges all = row() ? row()->padding : platform::Edges();
    all.*edge = padding;
    setRow(&LinearLayout::padding, all);
}

void Box2::setHorizontalScrollPolicy(const Text& policy)
{
    horizontalPolicy_ = policy;
    applyPolicies();
}

void Box2::setVerticalScrollPolicy(const Text& policy)
{
    verticalPolicy_ = policy;
    applyPolicies();
}

void Box2::applyPolicies()
{
    // Without a scroller the policies are just stored, and partAdded calls this again.
    if (scroller_)
        scroller_->setAxes(scrollAxisOf(horizontalPolicy_), scrollAxisOf(verticalPolicy_));
}

Point Box2::scrollPosition() const
{
    // The waiting position goes first, so that the setters for one axis can build on each other:
    // 10 across and then 20 down, both set before the skin exists, give {10, 20}.
    if (waitingPosition_ || !scroller_)
        return waitingPosition_.value_or(Point());
    return scroller_->position();
}

void Box2::setScrollPosition(Point position)
{
    // A position also waits while an older one does, even if the scroller is there already. Set
    // directly, it would be overwritten by the older one in applyPosition.
    const bool isWaiting = waitingPosition_ || !scroller_;
    if (isWaiting)
        waitingPosition_ = position;
    else
        scroller_->setPosition(position);
}

void Box2::setHorizontalScrollPosition(double position)
{
    setScrollPosition({position, scrollPosition().y});
}

void Box2::setVerticalScrollPosition(double position)
{
    setScrollPosition({scrollPosition().x, position});
}

// Applies the position once there is something to scroll.
void Box2::applyPosition()
{
    // Emptied first, so that later positions go straight to the scroller. The scroller is checked
    // again because the part may have been removed since partAdded.
    const std::optional<Point> position = std::exchange(waitingPosition_, {});
    if (position && scroller_)
        scroller_->setPosition(*position);
}

double Box2::maxHorizontalScrollPosition() const
{
    return scroller_ ? scroller_->maximum().x : 0;
}

double Box2::maxVerticalScrollPosition() const
{
    return scroller_ ? scroller_->maximum().y : 0;
}

platform::Component* Box2::toNavigatorContent()
{
    platform::Component* page = this;
    // Stops at the nearest stack, so with nested stacks the result is the page of the innermost.
    while (page && !dynamic_cast<platform::PageStack*>(page->parent()))
        page = page->parent();
    return page;
}

platform::ScrollBar* Box2::horizontalScrollBar() const
{
    return scroller_ ? scroller_->horizontalBar() : nullptr;
}

platform::ScrollBar* Box2::verticalScrollBar() const
{
    return scroller_ ? scroller_->verticalBar() : nullptr;
}

Ref<platform::Skin> Box2::makeSkin() const
{
    return make<Box2Skin>();
}

void Box2::partAdded(Name name, platform::DisplayObject& part)
{
    MnemonicControl::partAdded(name, part);
    if (name != u"scroller")
        return;
    scroller_ = dynamic_cast<Scroller*>(&part);
    applyPolicies();
    // waitingPosition_ stays set until that update, so scrollPosition already reports the position
    // to come.
    if (waitingPosition_)
        platform::nextUpdate(*scroller_.get(), Callback<>(this, &Box2::applyPosition));
}

void Box2::partRemoved(Name name, platform::DisplayObject& part)
{
    MnemonicControl::partRemoved(name, part);
    if (name == u"scroller")
        scroller_ = nullptr;
}

void Box2::updateDisplayList(double width, double height)
{
    MnemonicControl::updateDisplayList(width, height);
    GUITool::processBackground(*this);
}

}  // namespace fl
