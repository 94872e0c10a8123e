#pragma once

#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

class GridObject;

// "Format..." in the menu of a view, or of a text or an image that stands in a layout alone.
class OpenFormatDialogAction : public ActionOn<GridObject>
{
    CLASS_NAME(OpenFormatDialogAction, AnalyzerAction, "quorvane.fl.gui.vs.action.OpenFormatDialogAction")
public:
    // With `isTitle` it is for the title of a chart. Without a format the dialog takes that of the selection.
    explicit OpenFormatDialogAction(GridObject* object = nullptr, bool isTitle = false,
                                    const Value& origFormat = {});

    void actionPerformed(Event* event = nullptr) override;

private:
    const bool isTitle_;
    const Value origFormat_;
};

}  // namespace fl
