#pragma once

#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

class VSTimeSliderObj;

// Asks for the range of a slider over numbers in a small window, and selects the ticks inside it.
class RangeValueInputAction : public ActionOn<VSTimeSliderObj>
{
    CLASS_NAME(RangeValueInputAction, AnalyzerAction, "quorvane.fl.gui.vs.action.RangeValueInputAction")
public:
    explicit RangeValueInputAction(VSTimeSliderObj* slider);
    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
