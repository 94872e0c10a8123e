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

// Declares a command that has no more of its own than what `execute` does. Commands of viewsheets have their
// full names after this pattern.
#define VIEWSHEET_COMMAND(Type)                                                     \
    class Type : public ViewsheetCommand                                            \
    {                                                                               \
        CLASS_NAME(Type, ViewsheetCommand, "quorvane.fl.control.vs.command." #Type, \
                   "quorvane.analytic.composition.command." #Type)                  \
    public:                                                                         \
        using ViewsheetCommand::execute;                                            \
        void execute(VSContext& sheet) override;                                    \
    }

}  // namespace fl
