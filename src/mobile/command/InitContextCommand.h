#pragma once

#include "fl/control/ws/command/InitGridCommand.h"

namespace mobile {

// The grid initialisation as the touch client takes it: a worksheet is only ever looked at, so what the
// server says for its editing doesn't count.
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
