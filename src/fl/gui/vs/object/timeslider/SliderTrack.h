#pragma once

#include <optional>
#include <vector>

namespace fl {

// What a range slider selects: the values from `position` to `position + length`.
struct SliderRun
{
    int position = 0;
    int length = 0;

    // The run moved and stretched by that many values. It stays as it is where it would leave the list or
    // lose its length.
    SliderRun adjusted(int byPosition, int byLength, int valueCount) const;

    friend bool operator==(SliderRun, SliderRun) = default;
};

// The line of a range slider, in pixels: a tick for each value, and an interval between each two.
struct SliderTrack
{
    double x = 0;
    double width = 0;
    int intervals = 0;

    double right() const { return x + width; }
    double xOf(int tick) const;
    // The width of that many intervals; the whole width where there are none.
    double span(double length) const;
    // The nearest tick, but never the last: no run starts there.
    std::optional<int> tickAt(double place) const;
    // The nearest whole number of intervals, at least one.
    int lengthOf(double pixels) const;
    // The ticks that are drawn: both ends, and between them none that is nearer to the one before than
    // `leastDistance` or a tenth of the width.
    std::vector<int> shownTicks(double leastDistance) const;
};

}  // namespace fl
