#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

class AssetEntry;

// `selected` is a `SelectionList` of the selected values only. The server keeps what is selected among the
// values that it hasn't sent, such as those that a search hides. Without a list, it clears the selection.
// `name` may hold several names, joined by "::". `length` is that of a range slider's selection.
class ApplySelectionListEvent : public ViewsheetEvent
{
    CLASS_NAME(ApplySelectionListEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.ApplySelectionListEvent",
               "quorvane.analytic.composition.event.ApplySelectionListEvent")
public:
    static constexpr char16_t APPLY[] = u"apply";
    static constexpr char16_t REVERSE[] = u"reverse";

    explicit ApplySelectionListEvent(const Text& name = {}, const Value& selected = {}, double length = kNaN,
                                     const Text& type = APPLY);

    std::vector<Text> changedObjects() const override;

    Text whole() const override;
};

// Asks for the values of a long list from `start` on.
class GetSelectionMoreEvent : public ViewsheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(GetSelectionMoreEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetSelectionMoreEvent",
               "quorvane.analytic.composition.event.GetSelectionMoreEvent")
public:
    GetSelectionMoreEvent() = default;
    GetSelectionMoreEvent(const Text& name, double start)
    {
        putObject(u"name", name);
        putNumber(u"start", start);
    }

    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Filters a list by a text, and with `nextSort` goes on to its next order.
class SortSelectionEvent : public ViewsheetEvent, public BinaryEvent
{
    CLASS_NAME(SortSelectionEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SortSelectionEvent",
               "quorvane.analytic.composition.event.SortSelectionEvent")
public:
    explicit SortSelectionEvent(const Value& info = {}, const Text& search = {}, bool nextSort = true);

    bool leavesPoint() const override { return false; }
    // A search may be told again, but replaces no earlier one: what was chosen in between counts from that.
    bool isRepeatable() const override { return !getFlag(u"nextSort"); }
};

// Asks for the children of tree nodes; "3.1" is the second child of the fourth node.
class GetSelectionNodesEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetSelectionNodesEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetSelectionNodesEvent",
               "quorvane.analytic.composition.event.GetSelectionNodesEvent")
public:
    explicit GetSelectionNodesEvent(const Text& name = {}, const List<Text>& paths = {});

    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Moves a member of a current-selection container, or one of its rows for the selections outside it.
class UpdateCurrentSelectionEvent : public ViewsheetEvent
{
    CLASS_NAME(UpdateCurrentSelectionEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.UpdateCurrentSelectionEvent",
               "quorvane.analytic.composition.event.UpdateCurrentSelectionEvent")
public:
    explicit UpdateCurrentSelectionEvent(const Text& name = u"", double from = kNaN, double to = kNaN,
                                         bool swapOutSels = false)
    {
        putObject(u"name", name);
        putNumber(u"index0", from);
        putNumber(u"index1", to);
        putFlag(u"swapOutSels", swapOutSels);
    }
};

// Members of a current-selection container and whether each is open, both joined by "/".
class ChangeCSComponentStatusEvent : public ViewsheetEvent
{
    CLASS_NAME(ChangeCSComponentStatusEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.ChangeCSComponentStatusEvent",
               "quorvane.analytic.composition.event.ChangeCSComponentStatusEvent")
public:
    explicit ChangeCSComponentStatusEvent(const Text& children = u"", const Text& status = u"")
    {
        putObject(u"children", children);
        putObject(u"status", status);
    }

    std::vector<Text> changedObjects() const override { return namesUnder({u"children"}); }
    Text whole() const override { return u"open " + getText(u"children"); }
    bool leavesPoint() const override { return false; }
};

// Turns a member of a current-selection container from a list into a range slider, or back.
class ConvertCSComponentEvent : public ViewsheetEvent
{
    CLASS_NAME(ConvertCSComponentEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.ConvertCSComponentEvent",
               "quorvane.analytic.composition.event.ConvertCSComponentEvent")
public:
    explicit ConvertCSComponentEvent(const Text& name = u"") { putObject(u"name", name); }

    // What is edited next would belong to the filter that it was.
    bool replacesState() const override { return true; }
};

class RefreshVSDateRangeEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(RefreshVSDateRangeEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.RefreshVSDateRangeEvent",
               "quorvane.analytic.composition.event.RefreshVSDateRangeEvent")
};

// Makes a filter for a column, in a cell of the grid.
class AdhocFilterEvent : public ViewsheetEvent
{
    CLASS_NAME(AdhocFilterEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.AdhocFilterEvent",
               "quorvane.analytic.composition.event.AdhocFilterEvent")
public:
    explicit AdhocFilterEvent(const Ref<AssetEntry>& entry = {}, const std::optional<Position>& cell = {})
        : entry(entry)
    {
        putPosition(cell);
    }

    Ref<AssetEntry> entry;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

}  // namespace fl
