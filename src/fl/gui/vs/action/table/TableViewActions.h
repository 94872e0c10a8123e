#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/object/table/CellPlace.h"
#include "fl/gui/ws/MiniToolbar.h"

// Actions on the data of a table. Each of them sends an event, and the answer shows the result.

namespace fl {

class BaseTable;
class Crosstable;
class DataRef;
struct SeenCell;
class VSAggregateRef;
class VSDimensionRef;

// Shows the rows behind the selected cells.
class ShowDetailsAction : public ActionOn<VSObject>
{
    CLASS_NAME(ShowDetailsAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ShowDetailsAction")
public:
    // With a format and a column, it asks for the rows of an open detail pane again.
    explicit ShowDetailsAction(VSObject* table = nullptr, const Value& format = {}, const Value& column = {});

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
    // Whether the detail pane follows the selection.
    bool isShowing() const { return isShowing_; }
    void setShowing(bool showing);

private:
    void showDetails();
    Ref<ValueList> cellsToShow() const;

    Value format_;
    Value column_;
    bool isShowing_ = false;
};

// Sorts by a column. The server decides which order comes next.
class SortVSColumnAction : public ActionOn<BaseTable>, public NeedsValidForm
{
    CLASS_NAME(SortVSColumnAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SortVSColumnAction")
public:
    // When the table is sorted by several columns, `position` is the place of this one among them, otherwise
    // -1.
    explicit SortVSColumnAction(BaseTable* table = nullptr, const Ref<DataRef>& column = {}, int order = 0,
                                int position = -1);

    void actionPerformed(Event* event = nullptr) override;
    Text getID() const override;
    Ref<TitleButton> createTitleButton() override;
    bool isSorted() const;
    void useHeaderIcon();

private:
    Ref<DataRef> column_;
    int order_;
    int position_;
};

// Reverses the order of a dimension.
class SortCrosstabAction : public ActionOn<BaseTable>
{
    CLASS_NAME(SortCrosstabAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SortCrosstabAction")
public:
    SortCrosstabAction(BaseTable* crosstab, const Ref<VSDimensionRef>& dimension);

    void actionPerformed(Event* event = nullptr) override;
    Text getID() const override;

private:
    Ref<VSDimensionRef> dimension_;
};

// Sorts by a measure: first upwards, then downwards, then by the headers again.
class SortAggregateAction : public ActionOn<BaseTable>
{
    CLASS_NAME(SortAggregateAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SortAggregateAction")
public:
    SortAggregateAction(BaseTable* crosstab, const VSAggregateRef& measure);

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
    Text getID() const override;

private:
    Text measure_;
};

class CrosstabDrillAction : public ActionOn<Crosstable>
{
    CLASS_NAME(CrosstabDrillAction, AnalyzerAction, "quorvane.fl.gui.vs.action.CrosstabDrillAction")
public:
    // "+" opens the next level, "-" closes it.
    CrosstabDrillAction(Crosstable* crosstab, CellPlace place, const Ref<DataRef>& dimension, const Text& op);

    void actionPerformed(Event* event = nullptr) override;

private:
    void drill();

    Ref<SeenCell> cell_;
    Ref<DataRef> dimension_;
    Text op_;
};

}  // namespace fl
