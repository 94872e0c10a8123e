/*
 * Declares what the user interface around a chart binding can ask of the editor, as two layers of
 * abstract classes without data. Code that needs just the info, formulas and change notice can
 * take a ChartBindingEditor; panes and dialogs take the wider ChartHelper, which is a
 * DimensionBindingHelper as well. Answers come back as results or, in a few methods, through a
 * callback.
 */
#pragma once

#include "fl/control/Contexts.h"

namespace platform {
// Only named here, since declaring functions that pass a Ref or a pointer needs no definition.
// Code that uses the members of these classes must include their headers.
class Container;
class DisplayObject;
}  // namespace platform

namespace fl {

class AbstractAestheticRef;
class AbstractChartInfo;
class ChartAggregateRef;
class ChartDescriptor;
class DataRef;
class FeatureMapping;
class VSChartGeoRef;

// What the client itself asks of whoever edits the binding of a chart.
class ChartBindingEditor
{
public:
    virtual Ref<AbstractChartInfo> getChartInfo() const = 0;
    // `formula` is the name of a formula, or none. The binding is sent right after, so it must hold the
    // change.
    virtual void setFormula(const Ref<DataRef>& measure, const Text& formula) = 0;
    // The chart has another info now.
    virtual void dataChanged() = 0;

protected:
    // Protected and not virtual: an editor can't be deleted through this interface, so its
    // lifetime must be managed through another type.
    ~ChartBindingEditor() = default;
};

// All that the panes and dialogs of a chart's binding ask of their editor. They and the editor are modules of
// the server.
class ChartHelper : public ChartBindingEditor, public DimensionBindingHelper
{
public:
    // ---- The chart.
    virtual IRef<GraphContext> getContext() const = 0;
    virtual Text getChartName() const = 0;
    virtual Ref<ChartDescriptor> getChartDescriptor() const = 0;
    virtual bool isViewerMode() const = 0;
    virtual Text getBindingTable() const = 0;
    virtual bool isBindingChanged(const Text& table, const Text& type) const = 0;
    virtual void updateBinding(const Text& table) = 0;
    virtual void updateChartInfo() = 0;
    virtual void copyChartFormat(const Value& source) = 0;

    // ---- Its fields.
    virtual List<Ref<DataRef>> getXFields() const = 0;
    virtual List<Ref<DataRef>> getYFields() const = 0;
    virtual Value getDimensions(const Value& source) const = 0;
    virtual Value getAggregates(const Value& source) const = 0;
    virtual bool isDuplicatedDimension(const Value& field) const = 0;
    virtual Text getDuplicateRefName() const = 0;
    virtual bool isObjectAccept(const Value& dropped) const = 0;
    virtual Value getTransferable(const List<Ref<DataRef>>& refs, const Text& source, double index) const = 0;
    virtual Ref<DataRef> convertRefForTransferable(const Ref<DataRef>& ref) const = 0;
    // The result arrives through `converted`, not as a return value, so a caller should put the
    // steps that depend on it into the callback.
    virtual void convertDataRef(const Ref<DataRef>& ref, bool toMeasure, const Callback<Value>& converted,
                                ChartAggregateRef* measure) = 0;
    virtual Value getFixedRef(const Value& field) const = 0;
    virtual void editFormula(const Value& field) = 0;
    // A single argument sets `refresh` here but `force` in xyBindingSwapped(). To force this one,
    // both must be given, as in chartRefChanged(true, true).
    virtual void chartRefChanged(bool refresh = true, bool force = false) = 0;
    virtual void xyBindingSwapped(bool force = false) = 0;

    // ---- Its styles.
    virtual bool isCompatible(double chartType, const ChartAggregateRef* measure) const = 0;
    // Default arguments of a virtual method come from the type through which it is called, so an
    // override that states others would act differently when called directly.
    virtual void chartTypeChanged(double oldType, double newType, ChartAggregateRef* measure = nullptr,
                                  bool wasMulti = false, bool isMulti = false, bool isSeparated = false) = 0;
    // Takes isSeparated before isMulti, while chartTypeChanged() ends with isMulti before
    // isSeparated. Both are bool, so swapped arguments still compile.
    virtual void separateStateChanged(bool isSeparated, bool isMulti) = 0;
    virtual Ref<AbstractAestheticRef> createAestheticRef(const Ref<DataRef>& ref) const = 0;
    virtual void aestheticChanged(const Ref<AbstractAestheticRef>& role, bool refresh) = 0;
    virtual void resetAestheticMapping(const Text& role) = 0;
    virtual void getColorPalettes(const Callback<Value>& loaded) = 0;
    virtual bool isShowValueSupported() const = 0;

    // ---- Its panes and dialogs.
    virtual Value createAggregateEditPane() = 0;
    virtual Value createDimensionEditPane() = 0;
    virtual void setAggregatePaneProperties(const Value& pane) = 0;
    virtual void setDimensionPaneProperties(const Value& pane) = 0;
    virtual void showTextFormatDialog(ChartAggregateRef* measure) = 0;
    virtual Ref<platform::Container> getPopUpAlignObj(const Value& opener) const = 0;
    virtual bool isButtonEnabled() const = 0;
    virtual bool isDialogOpen() const = 0;

    // ---- Maps.
    virtual Ref<DataRef> findGeoColByName(const Text& name) const = 0;
    virtual Text getLayerName(const Text& mapType, const Text& layer) const = 0;
    virtual bool isLayerValid(bool alert) const = 0;
    virtual Value fixMapFormula(const Value& field) = 0;
    virtual void getLikelyMapping(double row, const Text& algorithm, double layer) = 0;
    virtual void getMappingStatus(const Value& source, const Ref<FeatureMapping>& mapping,
                                  const Text& mapType, const Ref<VSChartGeoRef>& field = {}) = 0;
    virtual void showGeoMappingDialog(const Ref<VSChartGeoRef>& field,
                                      const Ref<FeatureMapping>& mapping) = 0;
    // Defaults can only be left out from the end: whoever passes `layer` must also spell out the
    // owner, isNew, the map type and the three flags before it.
    virtual void showGeoOptPane(const Value& opener, const Ref<DataRef>& ref,
                                const Ref<platform::DisplayObject>& owner = {}, bool isNew = false,
                                const Text& mapType = {}, bool showsType = true, bool showsLayer = true,
                                bool showsMapping = true, const Text& layer = {}) = 0;
    virtual void typeChanged(const Value& change) = 0;
    virtual void layerChanged(const Value& change) = 0;
    virtual void mappingChanged(const Value& change) = 0;

protected:
    ~ChartHelper() = default;
};

}  // namespace fl
