#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/control/Contexts.h"

namespace fl {

// Opens the sheet that the commands after it address, with its grid, or resets the grid of an open one. Then
// it tells the sheet who may edit it, what it was made from and how large it is.
class InitGridCommand : public AssetCommand
{
    CLASS_NAME(InitGridCommand, AssetCommand, "quorvane.fl.control.ws.command.InitGridCommand",
               "quorvane.report.composition.command.InitGridCommand")
public:
    // The sizes of a grid in pixels, where the server says no other.
    static constexpr double DEFAULT_COL_WIDTH = 70;
    static constexpr double DEFAULT_ROW_HEIGHT = 18;

    void execute(AnalyzerContext& context) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

    virtual void editWorksheet(AnalyzerContext& context, const SheetOpening& sheet);

private:
    void open(AnalyzerContext& context);
    void setUp(GridContext& sheet) const;

    // None when there is no grid that can be laid out. Such a command does nothing.
    Text id_;
    List<double> cols_ = make<ListObject<double>>();
    List<double> rows_ = make<ListObject<double>>();
};

// Gives an open sheet another entry, and says whether it can be edited.
class ResetSheetCommand : public GridCommand
{
    CLASS_NAME(ResetSheetCommand, GridCommand, "quorvane.fl.control.ws.command.ResetSheetCommand",
               "quorvane.report.composition.command.ResetSheetCommand")
public:
    using GridCommand::execute;
    void execute(GridContext& sheet) override;
};

}  // namespace fl
