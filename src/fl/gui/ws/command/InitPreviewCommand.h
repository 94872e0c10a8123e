#pragma once

#include "fl/control/ws/WorksheetCommand.h"

namespace fl {

// Tells the table of a detail pane whose rows it shows, and has it ask for the first ones.
class InitPreviewCommand : public WorksheetCommand
{
    CLASS_NAME(InitPreviewCommand, WorksheetCommand, "quorvane.fl.control.ws.command.InitPreviewCommand",
               "quorvane.report.composition.command.InitPreviewCommand")
public:
    void execute(WSContext& sheet) override;
};

}  // namespace fl
