/*
 * Adds to the platform's tree a second press that opens rows, a scroll for rows at the lower edge,
 * and a place for tips. `setOpen` and `userOpens` both lead to `expandItem`, which drops gestures
 * that follow too closely. From there the base class is called by name, because a plain call would
 * come back to the overrides here and never end.
 */
#include "fl/widget/list/Tree2.h"

#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::Clock;

namespace {

constexpr double kGestureTime = 100;
constexpr double kDoublePressTime = 500;
constexpr double kFromEdge = 10;

}  // namespace

Tree2::Tree2(bool mouseConsumed, bool keysConsumed)
{
    consume(mouseConsumed, keysConsumed);
    setRowFactory([] {
        const Ref<TreeRow> row = make<TreeRow>();
        ToolTip2::attach(*row);
        return row;
    });
    listen(on::press, Handler(this, &Tree2::pressed));
    listen(on::tap, Handler(this, &Tree2::tapped));
}

void Tree2::expandItem(const Xml& item, bool open, bool dispatchEvents, const Event* cause)
{
    const double now = Clock::now();
    if (cause && now - gestureTime_ < kGestureTime)
        return;
    // A dropped gesture doesn't move the time: of gestures at 1000, 1060 and 1120 ms, the second
    // is dropped and the third counts. NaN makes the comparison above false, so after a call
    // without a cause the next gesture counts at once.
    gestureTime_ = cause ? now : kNaN;
    if (dispatchEvents)
        OwnControl::userOpens(item, open, cause);
    else
        OwnControl::setOpen(item, open);
}

void Tree2::pressed(platform::PointerEvent& event)
{
    const auto* row = dynamic_cast<const TreeRow*>(rowOf(event.target));
    // A press on the sign opens the row anyway.
    if (!row || !isEnabled() || row->isOnSign(row->stageToLocal(event.stage)))
        return;
    const double now = Clock::now();
    // Each press that gets here becomes the start for the next one. Presses at 0, 400 and 800 ms
    // thus toggle the row twice, at 400 and at 800.
    const bool isSecond = now - std::exchange(pressTime_, now) < kDoublePressTime;
    if (isSecond && row->isSelected() && selectedIndices().size() == 1)
        userOpens(row->node(), !isOpen(row->node()), &event);
}

void Tree2::tapped(platform::PointerEvent& event)
{
    const platform::ListRow* row = rowOf(event.target);
    const double bottom = row ? stageToLocal(row->localToStage({0, row->height()})).y : 0;
    const std::vector<int>& selected = selectedIndices();
    const bool isSelected =
        row && std::find(selected.begin(), selected.end(), row->index()) != selected.end();
    // A row that ends exactly at the lower edge counts too.
    if (isSelected && bottom >= height())
        scroller().setPosition({scroller().position().x, scroller().position().y + rowHeight()});
}

TreeRow* Tree2::currentRenderer() const
{
    for (int i = topIndex(); platform::ListRow* row = rowAt(i); ++i) {
        if (platform::mouseIn(*row))
            return dynamic_cast<TreeRow*>(row);
    }
    return nullptr;
}

int Tree2::topIndex() const
{
    // Rounds down, so a row that is partly scrolled out is still the top one: 45 pixels at a row
    // height of 20 give 2.
    return isCreated() ? int(scroller().position().y / rowHeight()) : 0;
}

bool Tree2::findKey(char16_t letter)
{
    // Only the characters from 33 to 126 are looked for. A space or an accented letter counts as
    // not found.
    const bool isFound = letter > u' ' && letter < 127 && OwnControl::findKey(letter);
    moment_ = isFound ? Clock::wall() : -1;
    return isFound;
}

void TreeItemRenderer2::defaultAction(Event& event)
{
    auto* tip = event.type == on::tipCreate ? dynamic_cast<platform::TipEvent*>(&event) : nullptr;
    if (tip && !tip->tip) {
        tip->tip = make<PlacedTip>([row = Weak<TreeItemRenderer2>(this)](platform::Size size) {
            const platform::Stage& stage = *row->stage();
            const auto held = [](double place, double length, double room) {
                // A tip of 200 at 900 on a stage of 1000 would end at 1100, so it moves to 1000 -
                // 200 - 10 = 790.
                return place + length > room ? room - length - kFromEdge : place;
            };
            const double x = row->localToStage({row->width() * 2 / 3, 0}).x;
            const double y = row->stage()->pointer().place().y;
            return platform::Point{held(x, size.width, stage.width()), held(y, size.height, stage.height())};
        });
    }
    TreeRow::defaultAction(event);
}

}  // namespace fl
