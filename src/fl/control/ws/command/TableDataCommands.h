#pragma once

#include "fl/control/ws/WorksheetCommand.h"

namespace fl {

class ColumnInfoItemList;
class XEmbeddedTable;

// Brings rows of a table, its columns, or both.
class TableBlockCommand : public WorksheetCommand
{
protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
    bool parseContents2(ByteReader& bytes) override;

    Ref<ColumnInfoItemList> columns_;
    Ref<XEmbeddedTable> block_;
};

class LoadTableDataCommand : public TableBlockCommand
{
    CLASS_NAME(LoadTableDataCommand, TableBlockCommand, "quorvane.fl.control.ws.command.LoadTableDataCommand",
               "quorvane.report.composition.command.LoadTableDataCommand")
public:
    void execute(WSContext& sheet) override;
};

// Its block is the whole table.
class PreviewTableCommand : public TableBlockCommand
{
    CLASS_NAME(PreviewTableCommand, TableBlockCommand, "quorvane.fl.control.ws.command.PreviewTableCommand",
               "quorvane.report.composition.command.PreviewTableCommand")
public:
    void execute(WSContext& sheet) override;
};

// Tells how many rows were counted so far. Until all are counted, the pane asks again after a moment.
class LoadTableDataCountCommand : public WorksheetCommand
{
    CLASS_NAME(LoadTableDataCountCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.LoadTableDataCountCommand",
               "quorvane.report.composition.command.LoadTableDataCountCommand")
public:
    void execute(WSContext& sheet) override;
};

class InitTableDataCommand : public WorksheetCommand
{
    CLASS_NAME(InitTableDataCommand, WorksheetCommand, "quorvane.fl.control.ws.command.InitTableDataCommand",
               "quorvane.report.composition.command.InitTableDataCommand")
public:
    void execute(WSContext& sheet) override;
};

}  // namespace fl
