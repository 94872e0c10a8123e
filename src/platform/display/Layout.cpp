#include "platform/display/Layout.h"

#include "platform/display/Container.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// The elements that take room.
std::vector<DisplayObject*> laidOut(const Container& container)
{
    std::vector<DisplayObject*> elements;
    for (int i = 0; i < container.elementCount(); ++i) {
        if (DisplayObject* element = container.elementAt(i); element->takesRoom())
            elements.push_back(element);
    }
    return elements;
}

// The size of an element in this room. A shape always has the size that it was given.
Size sizeIn(DisplayObject& element, Size room)
{
    const Component* component = componentOf(&element);
    return component ? component->sizeIn(room) : Size{element.width(), element.height()};
}

Size wishedSize(DisplayObject& element)
{
    return sizeIn(element, {kNaN, kNaN});
}

double orZero(double number)
{
    return std::isnan(number) ? 0 : number;
}

// The position of something in its room, by its alignment.
double offset(Align align, double room, double size)
{
    if (align == Align::middle)
        return (room - size) / 2;
    return align == Align::end ? room - size : 0;
}

// How an element is anchored along one axis.
struct Anchors
{
    double start;
    double end;
    double center;
};

double roomFor(const Anchors& anchors, double place, double size)
{
    if (!std::isnan(anchors.center))
        return size + 2 * std::abs(anchors.center);
    if (std::isnan(anchors.start) && std::isnan(anchors.end))
        return place + size;
    return orZero(anchors.start) + size + orZero(anchors.end);
}

double placeIn(const Anchors& anchors, double room, double place, double size)
{
    if (!std::isnan(anchors.center))
        return (room - size) / 2 + anchors.center;
    if (!std::isnan(anchors.start))
        return anchors.start;
    return std::isnan(anchors.end) ? place : room - anchors.end - size;
}

Anchors acrossOf(const Component* component)
{
    const auto c = component ? component->constraints() : Component::Constraints();
    return {c.left, c.right, c.horizontalCenter};
}

Anchors downOf(const Component* component)
{
    const auto c = component ? component->constraints() : Component::Constraints();
    return {c.top, c.bottom, c.verticalCenter};
}

}  // namespace

Size BasicLayout::measure(Container& container)
{
    Size size;
    for (DisplayObject* element : laidOut(container)) {
        const Component* component = componentOf(element);
        const Size wished = wishedSize(*element);
        size.width = std::max(size.width, roomFor(acrossOf(component), element->x(), wished.width));
        size.height = std::max(size.height, roomFor(downOf(component), element->y(), wished.height));
    }
    return size;
}

void BasicLayout::arrange(Container& container, double width, double height)
{
    for (DisplayObject* element : laidOut(container)) {
        const Component* component = componentOf(element);
        if (!component)
            continue;
        const Anchors across = acrossOf(component);
        const Anchors down = downOf(component);
        Size size = component->sizeIn({width, height});
        // An element that is anchored at both edges fills what lies between them.
        const Size between =
            component->withinLimits({width - across.start - across.end, height - down.start - down.end});
        if (!std::isnan(between.width))
            size.width = between.width;
        if (!std::isnan(between.height))
            size.height = between.height;
        element->setActualSize(size.width, size.height);
        element->move(placeIn(across, width, element->x(), size.width),
                      placeIn(down, height, element->y(), size.height));
    }
}

namespace {

// Gives access to sizes along a row and across it, so that rows and columns share their code.
struct Axes
{
    bool isHorizontal;

    double along(Size size) const { return isHorizontal ? size.width : size.height; }
    double across(Size size) const { return isHorizontal ? size.height : size.width; }
    Size size(double along, double across) const
    {
        return isHorizontal ? Size{along, across} : Size{across, along};
    }
    Size percents(const Component& component) const
    {
        return isHorizontal ? Size{component.percentWidth(), component.percentHeight()}
                            : Size{component.percentHeight(), component.percentWidth()};
    }
    bool isFreeAcross(const Component& component) const
    {
        return std::isnan(across({component.explicitWidth(), component.explicitHeight()})) &&
               std::isnan(percents(component).height);
    }
};

struct Cell
{
    DisplayObject* element;
    Size size;
    double percent = kNaN;  // while it waits for its share
};

// Cells with a percentage share the room that the others leave. A cell that would get less than its minimum
// or more than its maximum gets that, and the rest is shared again.
void shareRest(std::vector<Cell>& cells, Axes axes, double rest)
{
    double percents = 0;
    for (const Cell& cell : cells)
        percents += orZero(cell.percent);
    rest = std::max(0.0, rest * std::min(1.0, percents / 100));

    bool isSettled = false;
    while (!isSettled && percents > 0) {
        const double each = rest / percents;
        const auto excessOf = [&](Cell& cell) {
            const double fair = each * cell.percent;
            const double held = axes.along(componentOf(cell.element)->withinLimits(axes.size(fair, 0)));
            cell.size = axes.size(held, axes.across(cell.size));
            return held - fair;
        };
        double excess = 0;
        for (Cell& cell : cells)
            excess += std::isnan(cell.percent) ? 0 : excessOf(cell);
        isSettled = true;
        for (Cell& cell : cells) {
            const double own = std::isnan(cell.percent) ? 0 : excessOf(cell);
            if (own == 0 || (own > 0) != (excess >= 0))
                continue;
            rest = std::max(0.0, rest - axes.along(cell.size));
            percents -= cell.percent;
            cell.percent = kNaN;
            isSettled = false;
        }
    }
}

// The baseline of an element. One without text stands on the line.
double textLine(DisplayObject& element, double height)
{
    const Component* component = componentOf(&element);
    const double line = component ? component->baseline() : kNaN;
    return std::isnan(line) ? height : line;
}

}  // namespace

Size LinearLayout::measure(Container& container)
{
    const Axes axes{direction == Direction::horizontal};
    const std::vector<DisplayObject*> elements = laidOut(container);
    double along = gap * std::max(0.0, double(elements.size()) - 1);
    double across = 0;
    double aboveLine = 0;
    double belowLine = 0;
    for (DisplayObject* element : elements) {
        const Size size = wishedSize(*element);
        along += axes.along(size);
        across = std::max(across, axes.across(size));
        const double line = textLine(*element, size.height);
        aboveLine = std::max(aboveLine, line);
        belowLine = std::max(belowLine, size.height - line);
    }
    if (axes.isHorizontal && verticalAlign == Align::baseline)
        across = aboveLine + belowLine;
    const Size size = axes.size(along, across);
    return {size.width + padding.left + padding.right, size.height + padding.top + padding.bottom};
}

void LinearLayout::arrange(Container& container, double width, double height)
{
    const Axes axes{direction == Direction::horizontal};
    const Size room{std::max(0.0, width - padding.left - padding.right),
                    std::max(0.0, height - padding.top - padding.bottom)};
    const Align alongAlign = axes.isHorizontal ? horizontalAlign : verticalAlign;
    const Align acrossAlign = axes.isHorizontal ? verticalAlign : horizontalAlign;

    std::vector<Cell> cells;
    double rest = axes.along(room) + gap;
    double line = 0;
    for (DisplayObject* element : laidOut(container)) {
        const Component* component = componentOf(element);
        Cell cell{element, sizeIn(*element, axes.size(kNaN, axes.across(room)))};
        if (component && acrossAlign == Align::stretch && axes.isFreeAcross(*component))
            cell.size = component->withinLimits(axes.size(axes.along(cell.size), axes.across(room)));
        if (component && std::isnan(axes.along({component->explicitWidth(), component->explicitHeight()})))
            cell.percent = axes.percents(*component).width;
        rest -= gap + (std::isnan(cell.percent) ? axes.along(cell.size) : 0);
        line = std::max(line, textLine(*element, cell.size.height));
        cells.push_back(cell);
    }
    shareRest(cells, axes, rest);

    double used = -gap;
    for (const Cell& cell : cells)
        used += gap + axes.along(cell.size);
    double place = std::max(0.0, offset(alongAlign, axes.along(room), used));
    for (const Cell& cell : cells) {
        const bool onLine = axes.isHorizontal && acrossAlign == Align::baseline;
        const double aside = onLine ? line - textLine(*cell.element, cell.size.height)
                                    : offset(acrossAlign, axes.across(room), axes.across(cell.size));
        const Size at = axes.size(place, aside);
        cell.element->setActualSize(cell.size.width, cell.size.height);
        cell.element->move(padding.left + at.width, padding.top + at.height);
        place += axes.along(cell.size) + gap;
    }
}

}  // namespace platform
