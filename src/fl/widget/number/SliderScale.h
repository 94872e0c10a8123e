#pragma once

#include "fl/Platform.h"

#include <cmath>
#include <functional>
#include <vector>

namespace fl {

// The values of a slider, and where its scale has ticks and labels.
struct SliderScale
{
    double minimum = 0;
    double maximum = 100;
    double increment = 10;
    // By the number of the interval, 0 at the minimum. One that is missing is the value itself.
    std::vector<Text> labels;

    bool isShown = true;
    bool showsMinimum = true;
    bool showsMaximum = true;
    // Labels at the two ends, and between them.
    bool showsEndLabels = true;
    bool showsLabels = true;

    bool isValid() const { return maximum > minimum && std::isnormal(maximum - minimum); }
    // With as many decimals as the intervals have, and the maximum as it is; "" for none.
    Text textOf(double value) const;
    // A value that has such a text, never beyond the ends; if asked for, one at an end of an interval.
    double held(double value, bool isSnapped) const;

    // Along a track of this length.
    double placeOf(double value, double length) const;
    double valueAt(double place, double length) const;

    struct Mark
    {
        double x;
        bool hasTick;
        // None for no label. Its width has room around the text.
        Text label;
        double labelWidth = 0;
    };
    // Of a valid scale. Labels that would run into each other are left out.
    std::vector<Mark> marks(double length, const std::function<double(const Text&)>& widthOf) const;

private:
    Text labelAt(int interval) const;
    // Every how many intervals there is room for a label.
    int spacing(double length, const std::function<double(const Text&)>& widthOf) const;
};

}  // namespace fl
