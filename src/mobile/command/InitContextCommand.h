#pragma once

#include "fl/control/ws/command/InitGridCommand.h"

namespace mobile {

// Initialises the grid for the touch client. A worksheet can only be looked at there, so what the server says
// about editing it is ignored.
class InitContextCommand : public fl::InitGridCommand
{
    CLASS_NAME(InitContextCommand, fl::InitGridCommand, "quorvane.mobile.command.InitContextCommand")
protected:
    void editWorksheet(fl::AnalyzerContext& context, const fl::SheetOpening& sheet) override
    {
        fl::SheetOpening shown = sheet;
        shown.permission = u"";
        shown.newSqlQuery = shown.uploadFile = false;
        context.editWorksheet(shown);
    }
};

}  // namespace mobile
