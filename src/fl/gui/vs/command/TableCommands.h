#pragma once

#include "fl/control/vs/ViewsheetCommand.h"

#include <vector>

namespace fl {

class VSTableLens;

// A block of rows for a table, sometimes with a new info.
class LoadTableLensCommand : public ViewsheetCommand
{
    CLASS_NAME(LoadTableLensCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.LoadTableLensCommand",
               "quorvane.analytic.composition.command.LoadTableLensCommand")
public:
    void execute(VSContext& sheet) override;

protected:
    bool parseContents(const Xml& element) override;
    bool parseContents2(ByteReader& bytes) override;

private:
    // Empty when the block is missing or damaged.
    Ref<VSTableLens> block_;
};

// The number of rows in a table so far. After a second, the table may ask for it again.
class LoadTableLensCountCommand : public ViewsheetCommand
{
    CLASS_NAME(LoadTableLensCountCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.LoadTableLensCountCommand",
               "quorvane.analytic.composition.command.LoadTableLensCountCommand")
public:
    void execute(VSContext& sheet) override;
};

// Texts that the server has written into cells of a form table.
class EditTableCellsCommand : public ViewsheetCommand
{
    CLASS_NAME(EditTableCellsCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.EditTableCellsCommand",
               "quorvane.analytic.composition.command.EditTableCellsCommand")
public:
    void execute(VSContext& sheet) override;

protected:
    bool parseContents(const Xml& element) override;

private:
    struct Cell
    {
        int row;
        int col;
        Text text;
    };

    std::vector<Cell> cells_;
};

}  // namespace fl
