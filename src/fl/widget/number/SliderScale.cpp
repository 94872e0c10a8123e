#include "fl/widget/number/SliderScale.h"

#include <cmath>

namespace fl {

namespace {

constexpr double kMostIntervals = 1000;
constexpr double kAroundLabel = 4;
constexpr double VALUE_GAP = 5;
// How much a whole number of intervals may be missed by rounding errors.
constexpr double kRounding = 1e-9;

}  // namespace

Text SliderScale::textOf(double value) const
{
    if (std::isnan(value))
        return u"";
    if (value == maximum)
        return platform::numberText(maximum);
    const double shift =
        std::pow(10, std::max(platform::decimalsOf(increment), platform::decimalsOf(minimum)));
    return platform::numberText(std::round(value * shift) / shift);
}

double SliderScale::nearestValue(double value, bool isSnapped) const
{
    if (value >= maximum)
        return maximum;
    if (isSnapped)
        value = minimum + increment * platform::nearest((value - minimum) / increment);
    return std::max(minimum, std::min(platform::readReal(textOf(value)), maximum));
}

double SliderScale::placeOf(double value, double length) const
{
    if (!isValid() || std::isnan(value))
        return 0;
    return (std::clamp(value, minimum, maximum) - minimum) / (maximum - minimum) * length;
}

double SliderScale::valueAt(double place, double length) const
{
    return place / length * (maximum - minimum) + minimum;
}

Text SliderScale::labelAt(int interval) const
{
    const Text label = std::size_t(interval) < labels.size() ? labels[std::size_t(interval)] : Text();
    return label ? label : textOf(std::min(maximum, minimum + interval * increment));
}

int SliderScale::spacing(double length, const std::function<double(const Text&)>& widthOf) const
{
    const int count = int((maximum - minimum) / increment + kRounding);
    std::vector<double> widths(std::size_t(count), kNaN);
    const auto width = [&](int interval) {
        double& width = widths[std::size_t(interval)];
        if (std::isnan(width))
            width = widthOf(labelAt(interval)) + kAroundLabel;
        return width;
    };
    const auto overlaps = [&](int spacing) {
        const int last = (count - 1) - (count - 1) % spacing;
        for (int i = last - spacing; i >= 0; i -= spacing) {
            if ((width(i) + width(i + spacing)) / 2 + VALUE_GAP > length / count * spacing)
                return true;
        }
        return false;
    };
    for (int spacing = 1; spacing < count; ++spacing) {
        if (!overlaps(spacing))
            return spacing;
    }
    return count;
}

std::vector<SliderScale::Mark> SliderScale::marks(double length,
                                                  const std::function<double(const Text&)>& widthOf) const
{
    if (!isShown)
        return {};
    const double intervals = (maximum - minimum) / increment;
    if (intervals > kMostIntervals + kRounding) {
        SliderScale coarser = *this;
        coarser.increment = (maximum - minimum) / kMostIntervals;
        return coarser.marks(length, widthOf);
    }
    const int last = std::max(int(std::ceil(intervals - kRounding)), intervals > 0 ? 1 : 0);
    const int spacing = this->spacing(length, widthOf);
    const int tickSpacing = spacing > 0 && last < 4 * spacing ? spacing / 2 : spacing;

    std::vector<Mark> marks;
    for (int i = 0; i <= last; ++i) {
        const bool isEnd = i == 0 || i == last;
        const bool showsEnd = i == 0 ? showsMinimum : showsMaximum;
        const bool hasTick = tickSpacing == 0 || (isEnd ? showsEnd : i % tickSpacing == 0);
        const bool hasLabel =
            isEnd ? showsEnd && showsEndLabels : showsLabels && spacing > 0 && i % spacing == 0;

        Mark mark{.x = std::min(length, i / intervals * length), .hasTick = hasTick};
        const Text label = hasLabel ? labelAt(i) : Text();
        const double width = label ? widthOf(label) + kAroundLabel : 0;
        // The last label before the end leaves room for that of the maximum.
        if (label && (isEnd || i + spacing < last || mark.x + width <= length)) {
            mark.label = label;
            mark.labelWidth = width;
        }
        marks.push_back(mark);
    }
    return marks;
}

}  // namespace fl
