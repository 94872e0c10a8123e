#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/object/table/CellPlace.h"
#include "fl/gui/ws/MiniToolbar.h"

// What a viewer does with the data of a table. Each sends one event, and the answer shows what came of it.

namespace fl {

class BaseTable;
class Crosstable;
class DataRef;
class VSAggregateRef;
class VSDimensionRef;

// Asks for the rows behind the selected cells.
class ShowDetailsAction : public ActionOn<VSObject>
{
    CLASS_NAME(ShowDetailsAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ShowDetailsAction")
public:
    // With a format and a column it asks again, for a detail pane that is open.
    explicit ShowDetailsAction(VSObject* table = nullptr, const Value& format = {}, const Value& column = {});

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
    // Whether the details follow the selection.
    bool isShowing() const { return isShowing_; }
    void setShowing(bool showing);

private:
    Ref<ValueList> cellsToShow() const;

    Value format_;
    Value column_;
    bool isShowing_ = false;
};

// Sorts by a column. The server decides which order follows.
class SortVSColumnAction : public ActionOn<BaseTable>, public NeedsValidForm
{
    CLASS_NAME(SortVSColumnAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SortVSColumnAction")
public:
    // The position is the column's among several that are sorted, else -1.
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

// Turns the order of a dimension around.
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

// Sorts by a measure: upwards, downwards, and by the headers again.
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
    // "+" drills down, "-" up.
    CrosstabDrillAction(Crosstable* crosstab, CellPlace place, const Ref<DataRef>& dimension, const Text& op);

    void actionPerformed(Event* event = nullptr) override;

private:
    CellPlace place_;
    Ref<DataRef> dimension_;
    Text op_;
};

}  // namespace fl
