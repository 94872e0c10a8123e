#pragma once

#include "fl/control/AssetContainer.h"
#include "fl/util/Comparable.h"

#include <vector>

namespace fl {

// A message to the server. An event that equals one still in flight is not sent; most equal only themselves.
class AssetEvent : public AssetContainer, public Comparable
{
    CLASS_NAME(AssetEvent, AssetContainer, "quorvane.fl.control.AssetEvent",
               "quorvane.report.composition.AssetEvent")
public:
    // Kinds of a grid resize and of a tab move.
    static constexpr char16_t GRID_ROW_RESIZE[] = u"GRID_ROW_RESIZE";
    static constexpr char16_t GRID_COL_RESIZE[] = u"GRID_COLUMN_RESIZE";
    static constexpr char16_t MOVE_IN_TAB[] = u"MOVE_IN_TAB";
    static constexpr char16_t MOVE_OUT_TAB[] = u"MOVE_OUT_TAB";

    Text getReportID() const { return getText(u"report.id"); }
    // Sets it also on the events that are values of this one.
    void setReportID(const Text& id);
    // Marks an event that goes out again after the user's answer.
    void setConfirmed(bool confirmed) { putFlag(u"confirmed", confirmed); }

    virtual bool isUserEvent() const { return true; }
    // Whether the server may carry it out twice. When the answer to any other one is lost, nobody knows
    // whether it was done, and it isn't repeated by itself.
    virtual bool isRepeatable() const { return true; }
    // Whether it counts as loading until it is answered. The loading indicator shows only for one that also
    // asks for data.
    virtual bool isLoadingEvent() const { return true; }
    virtual bool isDataEvent() const { return true; }

    bool equals(const Value& other) const override { return other.object() == this; }
    // Events have no order.
    double compareTo(const Value&) const override { return -1; }
};

// An event for one sheet. Unless it is a query, it is a change, which the account of the sheet
// (`SheetChanges`) asks about itself.
class GridEvent : public AssetEvent
{
    CLASS_NAME(GridEvent, AssetEvent, "quorvane.fl.control.GridEvent",
               "quorvane.report.composition.GridEvent")
public:
    Text getID() const { return getText(u"__ID__"); }
    void setID(const Text& id) { putObject(u"__ID__", id); }

    // Whether it waits until the changes before it have ended.
    virtual bool goesInTurn() const;
    // Whether it only asks.
    bool isQuery() const;
    // The absolute names of the objects that it changes: they show no info that is older than this event, and
    // show what the server knows again when the event fails.
    virtual std::vector<Text> changedObjects() const { return {}; }
    // A name for what it tells as a whole, such as the choice of one filter. Of several events with the same
    // name only the last one counts. Most events have none.
    virtual Text whole() const { return {}; }
    bool isRepeatable() const override { return isQuery() || whole(); }
    // Whether the sheet has an undo point for it afterwards, which tells whether it was made.
    virtual bool leavesPoint() const { return !isQuery() && !keepsSheet(); }
    // Whether the rows of tables may be others afterwards, or stand in another order.
    virtual bool movesRows() const { return false; }
    // Whether it names rows by their numbers.
    virtual bool namesRows() const { return false; }
    // Whether it brings an earlier state of the whole sheet.
    virtual bool replacesState() const { return false; }
    // Whether it stores what the changes before it have made.
    virtual bool keepsSheet() const { return false; }
};

class WorksheetEvent : public GridEvent
{
    CLASS_NAME(WorksheetEvent, GridEvent, "quorvane.fl.control.ws.WorksheetEvent",
               "quorvane.report.composition.WorksheetEvent")
};

// Marks an event whose answer comes in binary form.
class BinaryEvent
{
protected:
    ~BinaryEvent() = default;
};

// Marks an event that only asks: its sheet is the same afterwards, so nothing is lost with it. It goes out at
// any time. Every other event for a sheet is a change that its user made.
class QueryEvent
{
protected:
    ~QueryEvent() = default;
};

// Marks a query that goes in turn with the changes: it asks about the sheet as they leave it, or a change
// hangs on its answer.
class QuestionEvent
{
protected:
    ~QuestionEvent() = default;
};

}  // namespace fl
