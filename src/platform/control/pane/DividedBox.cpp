/*
 * Lays out elements through a LinearLayout and puts a draggable divider into each gap between two
 * neighbours. Every layout brings the number of dividers in line with the shown elements and then
 * places them by the elements' bounds. A held divider passes the finger's position to
 * moveDivider(), which turns it into percent sizes for all shown elements. Letting go sends
 * `dividerRelease` from the box.
 */
#include "platform/control/pane/DividedBox.h"

#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace platform {

// A line with a grip in its middle.
class DividedBox::Divider : public Component
{
    CLASS_NAME(Divider, Component, "quorvane.DividedBox.Divider")
public:
    explicit Divider(int index = 0) : index_(index)
    {
        // shown() passes over components that take no room, so a divider is never taken for a
        // pane.
        setTakesRoom(false);
        setHitWhole(true);
        listen(on::press, Handler(this, &Divider::hold));
    }

protected:
    void updateDisplayList(double width, double height) override
    {
        // The divider's own shape tells its direction: in a vertical box it is as wide as the box
        // and lies level.
        const bool isLevel = width > height;
        const double line = lineWidth(*this);
        const double grip = std::min(24 * densityScale(), std::max(width, height));
        // Draws a bar in the middle of the divider. The length runs along the divider, whichever
        // way it lies.
        const auto bar = [&](double length, double thickness, Name colour) {
            const Size size = isLevel ? Size{length, thickness} : Size{thickness, length};
            surface().fill(rgb24(parent()->styleNumber(colour)));
            surface().roundRect(nearest((width - size.width) / 2), nearest((height - size.height) / 2),
                                size.width, size.height, thickness, thickness);
            surface().endFill();
        };
        surface().clear();
        bar(isLevel ? width : height, line, u"lineColor");
        bar(grip, std::min(4 * line, std::min(width, height)), u"gripColor");
    }

private:
    DividedBox* box() const { return dynamic_cast<DividedBox*>(parent()); }
    double along(Point point) const { return box()->isVertical() ? point.y : point.x; }

    void hold(PointerEvent& event)
    {
        // Keeps a scroller around the box from following the finger.
        event.stop();
        // Where in the divider the finger took it. Without this offset the divider would jump so
        // that its edge lies under the finger.
        grip_ = along(event.local());
        // The drag is followed in the box, because the divider itself moves meanwhile and
        // moveDivider() expects a position in the box.
        stage()->pointer().follow(*box(), {this, &Divider::moved}, {this, &Divider::letGo});
    }
    void moved(PointerEvent& event)
    {
        // The layout may have removed the divider during the drag. It then has no parent, and
        // box() gives null.
        if (DividedBox* box = this->box())
            box->moveDivider(index_, along(event.local()) - grip_);
    }
    void letGo()
    {
        const Ref<Event> release = make<Event>(dividerRelease);
        release->data = index_;
        if (DividedBox* box = this->box())
            box->send(release);
    }

    // Can stay constant, since dividers are added and removed at the end of the list.
    const int index_;
    double grip_ = 0;
};

DividedBox::DividedBox(LinearLayout::Direction direction) : row_(make<LinearLayout>(direction))
{
    row_->horizontalAlign = row_->verticalAlign = Align::stretch;
    row_->gap = gap();
    setLayout(row_);
}

double DividedBox::dividerThickness() const
{
    return styleNumber(u"dividerThickness", 8);
}

double DividedBox::gap() const
{
    // The gap is never narrower than the divider in it.
    return std::max(dividerThickness(), styleNumber(u"gap", 0));
}

void DividedBox::styleChanged(Name key)
{
    Container::styleChanged(key);
    // Two styles go into the gap, so it is worked out again whatever the key is.
    row_->gap = gap();
}

std::vector<Component*> DividedBox::shown() const
{
    std::vector<Component*> shown;
    for (int i = 0; i < elementCount(); ++i) {
        Component* element = componentOf(elementAt(i));
        if (element && element->takesRoom())
            shown.push_back(element);
    }
    return shown;
}

double DividedBox::dividerPosition(int index) const
{
    // Dividers are made by the layout, so before the first one there is no position to give.
    if (index < 0 || index >= int(dividers_.size()))
        return kNaN;
    return isVertical() ? dividers_[std::size_t(index)]->y() : dividers_[std::size_t(index)]->x();
}

void DividedBox::updateDisplayList(double width, double height)
{
    // Comes first, because the dividers are placed by the bounds that the elements get here.
    Container::updateDisplayList(width, height);
    const std::vector<Component*> elements = shown();
    // The count is unsigned, so 0 - 1 would wrap round to a huge number of dividers.
    const std::size_t count = elements.empty() ? 0 : elements.size() - 1;
    while (dividers_.size() > count) {
        removeChild(dividers_.back().get());
        dividers_.pop_back();
    }
    while (dividers_.size() < count) {
        dividers_.push_back(make<Divider>(int(dividers_.size())));
        addChild(dividers_.back());
    }
    // Centres the divider in its gap: with a gap of 20 and a thickness of 8 it begins 6 pixels
    // after the element.
    const double thickness = dividerThickness(), aside = (gap() - thickness) / 2;
    for (std::size_t i = 0; i < count; ++i) {
        const Rect before = elements[i]->bounds();
        if (isVertical()) {
            dividers_[i]->move(0, before.bottom() + aside);
            dividers_[i]->setActualSize(width, thickness);
        } else {
            dividers_[i]->move(before.right() + aside, 0);
            dividers_[i]->setActualSize(thickness, height);
        }
    }
}

// All sizes become percentages, so that the proportions stay when the box is resized.
void DividedBox::moveDivider(int index, double position)
{
    const std::vector<Component*> elements = shown();
    // A pane may go while its divider is held.
    if (index + 1 >= std::ssize(elements))
        return;
    Component& before = *elements[std::size_t(index)];
    Component& after = *elements[std::size_t(index) + 1];
    const double start = isVertical() ? before.y() : before.x();
    // The two neighbours share this sum, so what one gains the other loses and the rest of the row
    // keeps its sizes.
    const double both = along(before) + along(after);
    // A minimum that isn't set is NaN, which would spoil the comparisons below.
    const auto least = [this](const Component& element) {
        const double size = isVertical() ? element.minHeight() : element.minWidth();
        return std::isnan(size) ? 0 : size;
    };
    // Undoes the offset that the layout adds. With a gap of 20, a thickness of 8 and an element
    // that starts at 0, a divider at 206 means a size of 200.
    const double wanted = position - start - (gap() - dividerThickness()) / 2;
    // When the two minimums don't fit together, the first element's wins: with 100 pixels for
    // minimums of 60 and 70, it gets 60 and the other 40.
    const double own = std::max(least(before), std::min(wanted, both - least(after)));

    // The gaps don't count here, so the percents add up to 100. Sizes of 150, 250 and 100 with 200
    // wanted for the first become 200, 200 and 100, which is 40, 40 and 20 percent.
    double whole = 0;
    for (const Component* element : elements)
        whole += along(*element);
    for (Component* element : elements) {
        const double size = element == &before ? own : element == &after ? both - own : along(*element);
        // Without any size to share there is no proportion, and the division would give NaN.
        const double percent = whole > 0 ? 100 * size / whole : 0;
        if (isVertical())
            element->setPercentHeight(percent);
        else
            element->setPercentWidth(percent);
    }
}

}  // namespace platform
