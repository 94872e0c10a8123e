#pragma once

#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

class VSTimeSliderObj;

// Opens a small window for the ends of a numeric range, and selects all ticks between them.
class RangeValueInputAction : public ActionOn<VSTimeSliderObj>
{
    CLASS_NAME(RangeValueInputAction, AnalyzerAction, "quorvane.fl.gui.vs.action.RangeValueInputAction")
public:
    explicit RangeValueInputAction(VSTimeSliderObj* slider);
    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
