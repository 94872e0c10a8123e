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
    // A label for each interval, beginning at the minimum. Where one is missing, the value itself is shown.
    std::vector<Text> labels;

    bool isShown = true;
    bool showsMinimum = true;
    bool showsMaximum = true;
    // Whether the two ends have labels, and whether the ticks between them do.
    bool showsEndLabels = true;
    bool showsLabels = true;

    bool isValid() const { return maximum > minimum && std::isnormal(maximum - minimum); }
    // The text of a value, with as many decimals as the intervals have; the maximum keeps all of its
    // decimals. "" for NaN.
    Text textOf(double value) const;
    // The nearest value with such a text, and within the ends. If `isSnapped`, it lies at the end of an
    // interval.
    double nearestValue(double value, bool isSnapped) const;

    // These lead from a value to its place along a track of this length, and back.
    double placeOf(double value, double length) const;
    double valueAt(double place, double length) const;

    struct Mark
    {
        double x;
        bool hasTick;
        // None when there is no label. The width includes some room around the text.
        Text label;
        double labelWidth = 0;
    };
    // The ticks and labels of a scale that `isValid`. Labels that would run into each other are left out.
    std::vector<Mark> marks(double length, const std::function<double(const Text&)>& widthOf) const;

private:
    Text labelAt(int interval) const;
    // How many intervals there must be from one label to the next for all of them to fit.
    int spacing(double length, const std::function<double(const Text&)>& widthOf) const;
};

}  // namespace fl
