#pragma once

#include "fl/control/AssetContainer.h"
#include "fl/util/Comparable.h"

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
    // Whether the event waits until the request before it has reached the server.
    virtual bool requiresSequencing() const { return false; }
    // Whether it counts as loading until it is answered. The loading indicator shows only for one that also
    // asks for data.
    virtual bool isLoadingEvent() const { return true; }
    virtual bool isDataEvent() const { return true; }

    bool equals(const Value& other) const override { return other.object() == this; }
    // Events have no order.
    double compareTo(const Value&) const override { return -1; }
};

// An event for one sheet.
class GridEvent : public AssetEvent
{
    CLASS_NAME(GridEvent, AssetEvent, "quorvane.fl.control.GridEvent",
               "quorvane.report.composition.GridEvent")
public:
    Text getID() const { return getText(u"__ID__"); }
    void setID(const Text& id) { putObject(u"__ID__", id); }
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

// Marks an event that only asks: its sheet is the same afterwards, so nothing is lost with it. Every other
// event for a sheet is a change that its user made.
class QueryEvent
{
protected:
    ~QueryEvent() = default;
};

}  // namespace fl
