#pragma once

#include "fl/control/AssetCommand.h"

namespace fl {

class VSContext;

// A command for an open viewsheet.
class ViewsheetCommand : public GridCommand
{
    CLASS_NAME(ViewsheetCommand, GridCommand, "quorvane.fl.control.vs.ViewsheetCommand",
               "quorvane.analytic.composition.command.ViewsheetCommand")
public:
    using GridCommand::execute;
    void execute(GridContext& sheet) final;
    virtual void execute(VSContext& sheet) {}

protected:
    // 0 when there is none.
    int getInt(const Text& key) const { return platform::toInt32(platform::readInt(getText(key))); }
};

}  // namespace fl
