/*
 * Computes new positions and sizes for boxes, with the same arithmetic for both axes. Pointers to
 * members pick x and width or y and height, and lineOf builds on them to locate an edge or the
 * middle.
 */
#include "fl/gui/designer/layout/Arrangement.h"


#include <algorithm>

namespace fl::arrangement {

using platform::Rect;

namespace {

double Rect::*startOn(Axis axis)
{
    return axis == Axis::horizontal ? &Rect::x : &Rect::y;
}

double Rect::*sizeOn(Axis axis)
{
    return axis == Axis::horizontal ? &Rect::width : &Rect::height;
}

double lineOf(const Rect& box, Axis axis, Line line)
{
    // The line counts as 0, 1 or 2 halves of the size: a box at 10 with width 30 has its lines at
    // 10, 25 and 40.
    return box.*startOn(axis) + box.*sizeOn(axis) * int(line) / 2;
}

}  // namespace

// Uses insertion sort, since "less than a pixel apart" isn't an order that std::sort would accept.
std::vector<std::size_t> orderOf(const Boxes& boxes, Axis axis, Line line)
{
    const auto key = [&](std::size_t i) {
        // Negated for the far edge, so that the box reaching furthest comes first.
        return lineOf(boxes[i], axis, line) * (line == Line::end ? -1 : 1);
    };
    std::vector<std::size_t> order;

    // Keys 5, 5.4 and 3 give the order 2, 0, 1: the first two are too close to change places.
    for (std::size_t i = 0; i < boxes.size(); ++i)
        order.insert(std::ranges::find_if(order, [&](std::size_t other) { return key(other) - key(i) >= 1; }),
                     i);

    return order;
}

// The reference is a copy, so it may be one of the boxes that are moved.
void align(Boxes& boxes, Rect reference, Axis axis, Line line)
{
    for (Rect& box : boxes) {
        box.*startOn(axis) = lineOf(reference, axis, line) - box.*sizeOn(axis) * int(line) / 2;
        box.x = std::trunc(std::max(box.x, 0.0));
        box.y = std::trunc(std::max(box.y, 0.0));
    }
}

void distribute(Boxes& boxes, Axis axis)
{
    if (boxes.size() < 2)
        return;

    double start = boxes.front().*startOn(axis), end = start, total = 0;

    for (const Rect& box : boxes) {
        start = std::min(start, lineOf(box, axis, Line::start));
        end = std::max(end, lineOf(box, axis, Line::end));
        total += box.*sizeOn(axis);
    }

    // Boxes of width 10 at 0, 50 and 90 get a gap of 35 and land on 0, 45 and 90. The gap is
    // negative when the boxes need more room than they span.
    const double gap = (end - start - total) / double(boxes.size() - 1);

    for (Rect& box : boxes) {
        box.*startOn(axis) = start;
        // The running position stays unrounded, so the cut fractions don't add up from box to box.
        start += box.*sizeOn(axis) + gap;
        box.x = std::trunc(box.x);
        box.y = std::trunc(box.y);
    }
}

void equalize(Boxes& boxes, Axis axis, bool toLargest)
{
    if (boxes.empty())
        return;

    // Returns copies, so resizing the boxes below doesn't change the target size.
    const auto [smallest, largest] = std::ranges::minmax(boxes, {}, sizeOn(axis));

    for (Rect& box : boxes)
        box.*sizeOn(axis) = (toLargest ? largest : smallest).*sizeOn(axis);
}

}  // namespace fl::arrangement
