#pragma once

#include "fl/control/AssetCommand.h"

namespace fl {

// Asks the user to load a sheet again, which the server no longer keeps alive. A sheet is asked about once at
// a time, and not again for a while after the answer.
class ReloadSheetCommand : public AssetCommand
{
    CLASS_NAME(ReloadSheetCommand, AssetCommand, "quorvane.fl.control.ws.command.ReloadSheetCommand",
               "quorvane.report.composition.command.ReloadSheetCommand")
public:
    void execute(AnalyzerContext& context) override;
};

}  // namespace fl
