#pragma once

#include "fl/control/AssetCommand.h"

namespace fl {

class WSContext;

// A command for an open worksheet. Its binary form ends with its keys.
class WorksheetCommand : public GridCommand
{
    CLASS_NAME(WorksheetCommand, GridCommand, "quorvane.fl.control.ws.WorksheetCommand",
               "quorvane.report.composition.command.WorksheetCommand")
public:
    using GridCommand::execute;
    void execute(GridContext& sheet) final;
    virtual void execute(WSContext& sheet) {}

protected:
    bool parseContents2(ByteReader& bytes) override { return true; }
};

}  // namespace fl
