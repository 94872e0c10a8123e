#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/util/Geometry.h"

#include <optional>
#include <vector>

namespace fl {

// An event for an open viewsheet.
class ViewsheetEvent : public GridEvent
{
    CLASS_NAME(ViewsheetEvent, GridEvent, "quorvane.fl.control.vs.ViewsheetEvent",
               "quorvane.analytic.composition.ViewsheetEvent")
public:
    std::vector<Text> changedObjects() const override;
    bool movesRows() const override { return !isQuery() && isDataEvent(); }

    // Puts no key when there is no position.
    void putPosition(const std::optional<Position>& position, const Text& xKey = u"x",
                     const Text& yKey = u"y")
    {
        if (!position)
            return;
        putNumber(xKey, position->x);
        putNumber(yKey, position->y);
    }
    // A size or an offset in one text: "400X300".
    void putPair(const Text& key, double x, double y) { putObject(key, textOf(x) + u"X" + textOf(y)); }

protected:
    // The names under these keys; several in one text are joined by "/".
    std::vector<Text> namesUnder(std::initializer_list<Text> keys) const;
};

}  // namespace fl
