/*
 * Events with which the editor of a chart's binding sends changes and asks for data. Changes come
 * in two forms: ChartEvent and its subclasses build on a base that holds the chart's info, while
 * the two map events name the chart and report it through changedObjects. The requests derive from
 * QueryEvent, and each of them answers false to isDataEvent; the changes leave that answer to the
 * base. Constructors store their arguments under text keys, and similar events do not always use
 * the same key or order for the same thing, so check both before copying a call.
 */
#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

// Used only through Ref here; code that calls its members needs the full header, as
// ChartBindingEvents.cpp does.
class DataVSAssemblyInfo;

// What the editor of a chart's binding changes and asks.

// Carries the chart's info as it was changed.
class ChartEvent : public ViewsheetEvent
{
    CLASS_NAME(ChartEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ChartEvent",
               "quorvane.analytic.composition.event.ChartEvent")
public:
    // Subclasses that inherit this constructor take the same single value and differ from one
    // another only by class name.
    explicit ChartEvent(const Value& info = {}) { putObject(u"info", info); }
};

// Adds nothing to the data of ChartEvent; the receiver tells the kind of change by the class name.
class ChangeChartDataEvent : public ChartEvent
{
    CLASS_NAME(ChangeChartDataEvent, ChartEvent, "quorvane.fl.control.vs.event.ChangeChartDataEvent",
               "quorvane.analytic.composition.event.ChangeChartDataEvent")
public:
    using ChartEvent::ChartEvent;
};

class ChangeChartAestheticEvent : public ChartEvent
{
    CLASS_NAME(ChangeChartAestheticEvent, ChartEvent,
               "quorvane.fl.control.vs.event.ChangeChartAestheticEvent",
               "quorvane.analytic.composition.event.ChangeChartAestheticEvent")
public:
    using ChartEvent::ChartEvent;
};

// Nothing is swapped here: the event only carries the info that it was given, and the class name
// says what is wanted.
class SwapXYBindingEvent : public ChartEvent
{
    CLASS_NAME(SwapXYBindingEvent, ChartEvent, "quorvane.fl.control.vs.event.SwapXYBindingEvent",
               "quorvane.analytic.composition.event.SwapXYBindingEvent")
public:
    using ChartEvent::ChartEvent;
};

class ResetAestheticMappingEvent : public ChartEvent
{
    CLASS_NAME(ResetAestheticMappingEvent, ChartEvent,
               "quorvane.fl.control.vs.event.ResetAestheticMappingEvent",
               "quorvane.analytic.composition.event.ResetAestheticMappingEvent")
public:
    // Does not take the chart's info. The default constructor of ChartEvent runs first and puts
    // `info` with a default Value, then the two keys below are added.
    explicit ResetAestheticMappingEvent(const Text& source = {}, const Text& field = {})
    {
        putObject(u"src", source);
        putObject(u"field", field);
    }
};

class ChangeGeographicEvent : public ChartEvent
{
    CLASS_NAME(ChangeGeographicEvent, ChartEvent, "quorvane.fl.control.vs.event.ChangeGeographicEvent",
               "quorvane.analytic.composition.event.ChangeGeographicEvent")
public:
    // The texts meant for the `type` argument, sent as they are. The constructor does not check
    // `type` against them, and the default is neither of the two.
    static constexpr char16_t SET_GEOGRAPHIC[] = u"set";
    static constexpr char16_t CLEAR_GEOGRAPHIC[] = u"clear";

    // Takes a typed info where ChartEvent takes a Value, because the chart's name is read from it.
    // The name therefore cannot be passed separately.
    explicit ChangeGeographicEvent(const Ref<DataVSAssemblyInfo>& info = {}, const Text& refName = {},
                                   bool isDimension = false, const Text& type = {});
};

class RefreshChartTreeEvent : public ViewsheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(RefreshChartTreeEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.RefreshChartTreeEvent",
               "quorvane.analytic.composition.event.RefreshChartTreeEvent")
public:
    // The info goes out as `assemblyInfo`, not as `info`, since this is no ChartEvent. With
    // `withSource` left false, `prefix` and `source` are not put even if the info has a source.
    explicit RefreshChartTreeEvent(const Ref<DataVSAssemblyInfo>& info = {}, bool withSource = false);

    bool isDataEvent() const override { return false; }
};

class GetChartColumnsEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetChartColumnsEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetChartColumnsEvent",
               "quorvane.analytic.composition.event.GetChartColumnsEvent")
public:
    // The aggregate is sent under the short key `aggr`.
    explicit GetChartColumnsEvent(const Text& assembly = {}, const Text& aggregate = {})
    {
        putObject(u"assembly", assembly);
        putObject(u"aggr", aggregate);
    }

    bool isDataEvent() const override { return false; }
};

class GetChartGrayFieldsEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetChartGrayFieldsEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetChartGrayFieldsEvent",
               "quorvane.analytic.composition.event.GetChartGrayFieldsEvent")
public:
    // The chart is given under `name`; the map requests further down use `chartName` for theirs.
    explicit GetChartGrayFieldsEvent(const Text& name = {}) { putObject(u"name", name); }

    bool isDataEvent() const override { return false; }
};

// Puts no keys of its own, so nothing here says which chart is meant.
class GetChartHelperInfoEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetChartHelperInfoEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetChartHelperInfoEvent",
               "quorvane.analytic.composition.event.GetChartHelperInfoEvent")
public:
    bool isDataEvent() const override { return false; }
};

// Also a request without keys of its own: its class name is all that it adds.
class GetColorPalettesEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetColorPalettesEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetColorPalettesEvent",
               "quorvane.analytic.composition.event.GetColorPalettesEvent")
public:
    bool isDataEvent() const override { return false; }
};

class ChangeMapTypeEvent : public ViewsheetEvent
{
    CLASS_NAME(ChangeMapTypeEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ChangeMapTypeEvent",
               "quorvane.analytic.composition.event.ChangeMapTypeEvent")
public:
    // `isGeoCol` is put even when false, so the receiver finds the key in either case.
    explicit ChangeMapTypeEvent(const Text& chartName = {}, const Text& refName = {}, const Text& type = {},
                                bool isGeoCol = false)
    {
        putObject(u"chartName", chartName);
        putObject(u"refName", refName);
        putObject(u"type", type);
        putFlag(u"isGeoCol", isGeoCol);
    }

    // Has to read the same key that the constructor puts, or the chart would not be reported as
    // changed.
    std::vector<Text> changedObjects() const override { return namesUnder({u"chartName"}); }
};

class ChangeMapLayerEvent : public ViewsheetEvent
{
    CLASS_NAME(ChangeMapLayerEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ChangeMapLayerEvent",
               "quorvane.analytic.composition.event.ChangeMapLayerEvent")
public:
    // Same order as in ChangeMapTypeEvent but with `layer` put in before the flag. The four texts
    // are alike to the compiler, so a `type` and a `layer` that trade places go unnoticed.
    explicit ChangeMapLayerEvent(const Text& chartName = {}, const Text& refName = {}, const Text& type = {},
                                 const Text& layer = {}, bool isGeoCol = false)
    {
        putObject(u"chartName", chartName);
        putObject(u"refName", refName);
        putObject(u"type", type);
        putObject(u"layer", layer);
        putFlag(u"isGeoCol", isGeoCol);
    }

    std::vector<Text> changedObjects() const override { return namesUnder({u"chartName"}); }
};

class GetGeoDataEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetGeoDataEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetGeoDataEvent",
               "quorvane.analytic.composition.event.GetGeoDataEvent")
public:
    // Sends the same three keys as ChangeMapTypeEvent apart from `type`, but as a query that
    // reports no changed chart of its own.
    explicit GetGeoDataEvent(const Text& chartName = {}, const Text& refName = {}, bool isGeoCol = false)
    {
        putObject(u"chartName", chartName);
        putObject(u"refName", refName);
        putFlag(u"isGeoCol", isGeoCol);
    }

    bool isDataEvent() const override { return false; }
};

class GetMappingDataEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetMappingDataEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetMappingDataEvent",
               "quorvane.analytic.composition.event.GetMappingDataEvent")
public:
    // The mapping comes first here and is sent as `featureMapping`. GetMappingStatusEvent takes it
    // last and sends it as `mapping`, so neither the calls nor the keys can be carried over from
    // one to the other.
    explicit GetMappingDataEvent(const Value& mapping = {}, const Text& chartName = {},
                                 const Text& refName = {}, bool isGeoCol = false)
    {
        putObject(u"featureMapping", mapping);
        putObject(u"chartName", chartName);
        putObject(u"refName", refName);
        putFlag(u"isGeoCol", isGeoCol);
    }

    bool isDataEvent() const override { return false; }
};

class GetMappingStatusEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetMappingStatusEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetMappingStatusEvent",
               "quorvane.analytic.composition.event.GetMappingStatusEvent")
public:
    // Has no `isGeoCol`, unlike GetMappingDataEvent.
    explicit GetMappingStatusEvent(const Text& chartName = {}, const Text& refName = {},
                                   const Value& mapping = {})
    {
        putObject(u"chartName", chartName);
        putObject(u"refName", refName);
        putObject(u"mapping", mapping);
    }

    bool isDataEvent() const override { return false; }
};

class GetLikelyFeaturesEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetLikelyFeaturesEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetLikelyFeaturesEvent",
               "quorvane.analytic.composition.event.GetLikelyFeaturesEvent")
public:
    // `row` and `layer` start as 0 and are put without a test, so the receiver cannot tell a
    // default 0 from one that was passed; there is no NaN for none as in ConvertTableRefEvent.
    // `layer` is a number here but a text in ChangeMapLayerEvent.
    explicit GetLikelyFeaturesEvent(const Text& chartName = {}, const Text& refName = {}, double row = 0,
                                    const Text& algorithm = {}, double layer = 0, const Text& type = {},
                                    const Value& mappings = {})
    {
        putObject(u"chartName", chartName);
        putObject(u"refName", refName);
        putNumber(u"row", row);
        putObject(u"algorithm", algorithm);
        putNumber(u"layer", layer);
        putObject(u"type", type);
        putObject(u"mappings", mappings);
    }

    bool isDataEvent() const override { return false; }
};

}  // namespace fl
