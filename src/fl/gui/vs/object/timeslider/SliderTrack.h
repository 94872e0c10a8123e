#pragma once

#include <optional>
#include <vector>

namespace fl {

// The selected range of a slider: the values from `position` to `position + length`.
struct SliderRun
{
    int position = 0;
    int length = 0;

    // The range after its start and its length have been changed by a number of values. If the result isn't
    // valid, the range stays as it is.
    SliderRun adjusted(int byPosition, int byLength, int valueCount) const;

    friend bool operator==(SliderRun, SliderRun) = default;
};

// The track of a range slider in pixels. There is a tick for each value, and an interval between two ticks.
struct SliderTrack
{
    double x = 0;
    double width = 0;
    int intervals = 0;

    double right() const { return x + width; }
    double xOf(int tick) const;
    // The width of this number of intervals. If the track has no intervals, it is the whole width.
    double span(double length) const;
    // The nearest tick except the last one, at which no range can start.
    std::optional<int> tickAt(double place) const;
    // The nearest number of intervals, which is at least 1.
    int lengthOf(double pixels) const;
    // The ticks that are drawn. They include both ends. The others keep a distance of `leastDistance`, and of
    // a tenth of the width, from the one before.
    std::vector<int> shownTicks(double leastDistance) const;
};

}  // namespace fl
