/*
 * Defines commands whose answer is fetched through `getData()`; none of them overrides `execute`
 * here. `GetChartColumnsCommand` keeps members of its own, which `parseContents` fills and
 * `getData()` puts in a list. The others hold no state here and build their answer at each call
 * from what `getObject` finds under fixed keys. Where there are several keys, `recordOfKeys` makes
 * a record with one field for each.
 */
#pragma once

#include "fl/control/vs/ViewsheetCommand.h"
#include "fl/control/vs/command/CommandData.h"

namespace fl {

class ColumnSelection;

// Answers for the editor of a chart's binding, handed on as they came.

// Its data is a list of two: the entries of the columns, and a `ColumnSelection` or none.
class GetChartColumnsCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(GetChartColumnsCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.GetChartColumnsCommand",
               "quorvane.analytic.composition.command.GetChartColumnsCommand")
public:
    Value getData() const override;

protected:
    bool parseContents(const Xml& element) override;

private:
    // Starts as an empty list, so that `getData()` has a list to give before anything is parsed.
    // Parsing replaces it rather than adding to it.
    Ref<ValueList> entries_ = make<ValueList>();
    Ref<ColumnSelection> selection_;
};

class SetChartHelperInfoCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetChartHelperInfoCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.SetChartHelperInfoCommand",
               "quorvane.analytic.composition.command.SetChartHelperInfoCommand")
public:
    Value getData() const override { return recordOfKeys(*this, {u"layerNames", u"shapeNames"}); }
};

class SetColorPalettesCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetColorPalettesCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.SetColorPalettesCommand",
               "quorvane.analytic.composition.command.SetColorPalettesCommand")
public:
    Value getData() const override { return recordOfKeys(*this, {u"names", u"palettes"}); }
};

class SetGeoDataCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetGeoDataCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.SetGeoDataCommand",
               "quorvane.analytic.composition.command.SetGeoDataCommand")
public:
    Value getData() const override
    {
        return recordOfKeys(*this, {u"type", u"types", u"layer", u"layers", u"mapping", u"mappings",
                                    u"allMapped", u"refName"});
    }
};

class SetMappingDataCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetMappingDataCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.SetMappingDataCommand",
               "quorvane.analytic.composition.command.SetMappingDataCommand")
public:
    Value getData() const override
    {
        // Each key is both what is looked up and the name of the field in the record. So
        // `unmatchedValue` and `ounmatchedValue` stay two separate fields, and a changed spelling
        // would affect the lookup and the readers alike.
        return recordOfKeys(*this, {u"features", u"unmatchedValue", u"algorithms", u"ounmatchedValue",
                                    u"manualMappings", u"savedMapping"});
    }
};

class SetLikelyFeaturesCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetLikelyFeaturesCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.SetLikelyFeaturesCommand",
               "quorvane.analytic.composition.command.SetLikelyFeaturesCommand")
public:
    // A single value is handed on bare, not wrapped in a record.
    Value getData() const override { return getObject(u"likelyFeatures"); }
};

}  // namespace fl
