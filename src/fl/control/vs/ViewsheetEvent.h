#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

// An event for an open viewsheet.
class ViewsheetEvent : public GridEvent
{
    CLASS_NAME(ViewsheetEvent, GridEvent, "quorvane.fl.control.vs.ViewsheetEvent",
               "quorvane.analytic.composition.ViewsheetEvent")
public:
    // Nothing for none.
    void putPosition(const std::optional<Position>& position, const Text& xKey = u"x",
                     const Text& yKey = u"y")
    {
        if (!position)
            return;
        putNumber(xKey, position->x);
        putNumber(yKey, position->y);
    }
    // A size or an offset in one text: "400X300".
    void putCrossed(const Text& key, double x, double y) { putObject(key, textOf(x) + u"X" + textOf(y)); }
};

}  // namespace fl
