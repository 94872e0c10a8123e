#pragma once

#include "fl/control/AssetCommand.h"

namespace fl {

// Asks the user to load a sheet again that the server no longer keeps alive. It asks once at a time for each
// sheet, and not again for a while after the answer.
class ReloadSheetCommand : public AssetCommand
{
    CLASS_NAME(ReloadSheetCommand, AssetCommand, "quorvane.fl.control.ws.command.ReloadSheetCommand",
               "quorvane.report.composition.command.ReloadSheetCommand")
public:
    void execute(AnalyzerContext& context) override;
};

}  // namespace fl
