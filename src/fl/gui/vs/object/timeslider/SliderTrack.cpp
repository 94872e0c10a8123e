/*
 * Converts between the ticks of a range slider and pixels, and keeps a changed range within the
 * values.
 */
#include "fl/gui/vs/object/timeslider/SliderTrack.h"

#include "platform/data/Numbers.h"

#include <algorithm>

namespace fl {

using platform::nearest;
using platform::toInt32;

SliderRun SliderRun::adjusted(int byPosition, int byLength, int valueCount) const
{
    const SliderRun next{position + byPosition, length + byLength};
    // With 10 values, {5, 3} moved by 1 becomes {6, 3}. Moved again it would end at 9, which is
    // still valid, but a third step would reach 10 and is refused as a whole.
    return next.position < 0 || next.length <= 0 || next.position + next.length >= valueCount ? *this : next;
}

double SliderTrack::xOf(int tick) const
{
    return intervals == 0 ? x : x + span(tick);
}

double SliderTrack::span(double length) const
{
    // The case without intervals also avoids a division by zero in the callers.
    return intervals == 0 ? width : length * width / intervals;
}

std::optional<int> SliderTrack::tickAt(double place) const
{
    // With x 0, width 100 and 4 intervals, 60 gives tick 2 and -30 gives 0, but 90 rounds to the
    // last tick and gives none.
    const double tick = nearest((place - x) / span(1));
    return intervals > 0 && tick < intervals ? std::optional(toInt32(std::max(tick, 0.0))) : std::nullopt;
}

int SliderTrack::lengthOf(double pixels) const
{
    // On the same track, 60 pixels are 2 intervals, and 5 pixels round to 0 and are raised to 1.
    return std::max(toInt32(nearest(pixels * intervals / width)), 1);
}

std::vector<int> SliderTrack::shownTicks(double leastDistance) const
{
    // The small amount keeps a rounding error in the quotient from adding a step. With width 100,
    // 20 intervals and a distance of 12, the step is 3: the ticks are 0, 3 and so on to 18, then
    // 20. The last gap can thus be smaller than the others.
    const double wished = std::ceil(std::max(leastDistance, width / 10) / span(1) - 1e-9);
    const int step = wished < intervals ? std::max(toInt32(wished), 1) : std::max(intervals, 1);
    std::vector<int> ticks;
    for (int tick = 0; tick < intervals; tick += step)
        ticks.push_back(tick);
    ticks.push_back(intervals);
    return ticks;
}

}  // namespace fl
