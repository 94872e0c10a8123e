// What the parts of a chart do for a mouse and for an author: their menus, and fields that are dropped on
// them.

#include "fl/data/vs/graph/VSAestheticRef.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/ChartDataPath.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/action/chart/ChartDialogActions.h"
#include "fl/gui/vs/action/chart/ChartDisplayActions.h"
#include "fl/gui/vs/action/chart/GroupAction.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/ChartDropZones.h"
#include "fl/gui/vs/object/chart/FieldDrops.h"
#include "fl/gui/vs/object/chart/Legend.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/Title.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/control/DragManager.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr platform::ModifierKeys kAdding{.alt = true};

// The name of a measure. Coordinates on a map have none, since they take no links, highlights or filters.
Text measureOf(const InteractiveArea& area)
{
    // The markers count anywhere in the name. The empty result makes getElementActions leave out
    // the filter.
    const Text name = area.getMeasureName();
    const bool isPlace = name.string().contains(u"_latitude_") || name.string().contains(u"_longitude_");
    return isPlace ? Text() : name;
}

// Whether links and highlights can be set. Only an author can do so, and only in the sheet that the chart
// belongs to.
bool isAuthored(const VSChartObj& chart)
{
    // Mind the negation: a chart for which VIEW is permitted counts as being looked at, not as
    // being designed.
    return !chart.isPermitted(GridObject::VIEW) && !chart.isEmbedded();
}

// Collects the values of the selected areas of one kind, and those of the other areas of that kind.
template <class Area, class Test>
void gatherValues(GroupAction::Selection& selection, const AreaList& all, const AreaList& selected,
                  Test belongs)
{
    // Created even if it stays empty, which tells a selection of everything from one whose other
    // values were never gathered. With the items A, B and C, of which A is selected, values
    // becomes {A} and others {B, C}.
    selection.others.emplace();
    for (const Ref<DefaultArea>& area : selected) {
        if (const auto* own = as<Area>(area); own && belongs(*own))
            selection.values.push_back(own->getValue());
    }
    for (const Ref<DefaultArea>& area : all) {
        if (const auto* own = as<Area>(area); own && belongs(*own) && !std::ranges::count(selected, area))
            selection.others->push_back(own->getValue());
    }
}

// Adds actions for grouping. When several values are selected, they replace the dialog for properties.
template <class Properties>
void addGroupActions(Actions& actions, VSChartObj& chart, const GroupAction::Selection& selection,
                     bool groupsOne)
{
    // Removal comes before the new actions are added. One selected value keeps the dialog; two or
    // more drop it, as it is meant for a single one.
    if (selection.values.size() > 1)
        std::erase_if(actions, [](const Ref<AnalyzerAction>& action) { return as<Properties>(action); });
    std::ranges::copy(GroupAction::offered(&chart, selection, groupsOne), std::back_inserter(actions));
}

// The field that a legend explains, taken from the chart or from one of its measures.
Ref<DataRef> fieldOf(const ChartBindable& styled, const Text& aestheticType)
{
    // Whatever is neither a color nor a size legend is taken as a shape legend, as in groupTypeOf.
    // The two must agree, or a group would be made for another role than the field was read from.
    const Ref<AbstractAestheticRef>& role =
        aestheticType == ChartConstants::COLOR_LEGEND  ? styled.getColorField()
        : aestheticType == ChartConstants::SIZE_LEGEND ? styled.getSizeField()
                                                       : styled.getShapeField();
    return role ? role->getDataRef() : nullptr;
}

// The fields that a legend explains. When measures have styles of their own, there is one for each measure
// that shares the legend.
std::vector<Ref<DataRef>> fieldsOf(const VSChartInfo& binding, const LegendArea& legend)
{
    // The result has at least one entry, so callers may use front(), but an entry is null where
    // the role has no field. A legend shared by two measures with styles of their own gives two
    // entries; without such styles, the field of the whole chart is the only one.
    std::vector<Ref<DataRef>> fields;
    const List<Text> measures = legend.getTargetFields();
    for (const Text& name : *measures) {
        const Ref<DataRef> measure = binding.isMultiStyles() ? binding.getFieldByName(name) : nullptr;
        if (const auto* styled = as<ChartBindable>(measure))
            fields.push_back(fieldOf(*styled, legend.getAestheticType()));
    }
    if (fields.empty())
        fields.push_back(fieldOf(binding, legend.getAestheticType()));
    return fields;
}

// Tells the grouping which role of the chart the values of the legend belong to.
Text groupTypeOf(const LegendArea& legend)
{
    if (legend.getAestheticType() == ChartConstants::COLOR_LEGEND)
        return GroupAction::COLOR_GROUP;
    if (legend.getAestheticType() == ChartConstants::SIZE_LEGEND)
        return GroupAction::SIZE_GROUP;
    return GroupAction::SHAPE_GROUP;
}

}  // namespace

void ChartUIComponent::openMenu(Event& event)
{
    VSChartObj* view = chart();
    if (!view || !area_ || view->isOnTouchScreen() || view->isFloating())
        return;
    // Stopped only once it is certain that this part handles the event; on a touch screen or in a
    // floating chart it travels on.
    event.stop();
    ObjectMenu menu(*view);
    // menuSelected changes the selection as well as listing the actions, so it has to run before
    // formatMenuSelected offers that selection to the format tools. Entries may be null, since
    // createFilterAction returns null when there is nothing to offer.
    for (const Ref<AnalyzerAction>& action : menuSelected()) {
        if (action && checkMenuEnable(*action))
            menu.add(action);
    }
    view->refreshContextMenu(menu);
    container()->formatMenuSelected(true);
    menu.open();
}

// Picks the actions by the kind of area, and the first kind that fits wins. The result is empty
// for a null area, an unknown kind or a chart that isn't interactive. Legends and the plot test
// for that before they add actions of their own, so an empty list must keep this meaning.
Actions ChartUIComponent::getMenuActions(const DefaultArea* area) const
{
    VSChartObj* view = chart();
    if (!area || !view->isInteractiveEnabled())
        return {};
    if (const auto* axis = as<const FieldAxisArea>(area)) {
        const AxisTarget target{axis->getAxisType(), axis->getFieldName(), axis->isSecondary()};
        // The labels of a measure are handled in the branch of the axis itself, and differ from it
        // only in this flag.
        const bool isLabel = as<const MeasureLabelsArea>(area);
        return {
            make<OpenAxisPropertyAction>(view, target, OpenAxisPropertyAction::Look{isLabel, false, true}),
            make<HideAxisAction>(view, target)};
    }
    // The labels of a dimension are never on a secondary axis here, hence the fixed false. Unlike
    // the axis of a measure, they also take a hyperlink.
    if (const auto* label = as<const DimensionLabelArea>(area)) {
        const AxisTarget target{label->getAxisType(), label->getDimensionName(), false};
        return {make<OpenAxisPropertyAction>(view, target,
                                             OpenAxisPropertyAction::Look{true, label->isOuter(), false}),
                make<HideAxisAction>(view, target),
                make<ChartHyperlinkAction>(view, label->getDimensionName())};
    }
    if (const auto* section = as<const LegendSectionArea>(area)) {
        return {make<OpenLegendFormatAction>(view, *section),
                make<MinimizeLegendAction>(view, true, section->getChartDataPath())};
    }
    if (const auto* title = as<const TitleArea>(area)) {
        return {make<OpenTitleFormatAction>(view, title->getAxisType(), u"", title->getTitleName()),
                make<HideTitleAction>(view, title->getAxisType(), u"")};
    }
    if (const auto* text = as<const TextArea>(area))
        return {make<ChartHyperlinkAction>(view, measureOf(*text))};
    if (as<const PlotArea>(area))
        return {make<OpenPlotPropertyAction>(view)};
    return as<const VisualObjectArea>(area) ? getElementActions(*area) : Actions();
}

Actions ChartUIComponent::getElementActions(const DefaultArea& area) const
{
    // The cast to a reference throws if the area is of another kind; getMenuActions checks the
    // kind before it calls this.
    const auto& element = dynamic_cast<const VisualObjectArea&>(area);
    VSChartObj* view = chart();
    const Text measure = measureOf(element);
    Actions actions{make<OpenPlotPropertyAction>(view), make<ChartHyperlinkAction>(view, measure),
                    make<ChartHighlightAction>(view, measure)};

    const VSChartInfo* binding = view->getChartInfo();
    // A filter needs a named source that isn't a cube, and a measure. Radar and candle charts get
    // none. The source is read with a test for null, as a chart may have no source info.
    const Text source = view->getSourceInfo() ? view->getSourceInfo()->getSource() : Text();
    if (binding && measure && !as<const RadarVSChartInfo>(binding) && !as<const CandleVSChartInfo>(binding) &&
        source.isFilled() && !source.string().contains(AbstractAssembly::CUBE_VS))
        actions.push_back(createFilterAction(binding->getRTFieldByName(measure)));

    // Notes are for those who view the chart, the opposite side of isAuthored. The note is placed
    // at the anchor of the element, not at the pointer, so it doesn't depend on where inside the
    // element the menu was opened.
    if (view->isPermitted(GridObject::VIEW) && !view->isMaxMode()) {
        const Position place = view->anchorOf(element).point;
        actions.push_back(ActionCatalog::make(
            u"EditAnnotationAction", view,
            {u"Annotate Point", AnnotationVSAssemblyInfo::DATA, place.x, place.y, element.getRowIndex(), -1,
             element.getMeasureName(), element.getNormalToolTip(), Ref(const_cast<DefaultArea*>(&area)),
             getDataArea()}));
    }
    return actions;
}

// Returns null when there is no field, when the chart is maximized, or when the action can't be
// made; openMenu skips such entries.
Ref<AnalyzerAction> ChartUIComponent::createFilterAction(const Value& field) const
{
    VSChartObj* view = chart();
    if (!field || view->isMaxMode())
        return {};
    const platform::Point place = view->pointerOnGrid();
    const Ref<AnalyzerAction> action =
        ActionCatalog::make(u"AdhocFilterAction", view, {place.x, place.y, field});
    // With the EDIT permission the action is returned even if it is disabled. Others get it only
    // when it is enabled.
    return action && (view->isPermitted(GridObject::EDIT) || action->isEnabled()) ? action : nullptr;
}

bool ChartUIComponent::checkMenuEnable(const AnalyzerAction& action) const
{
    // A filter was already checked when its action was made, and a note doesn't change the chart.
    const std::string_view name = action.classInfo().bareName();
    // The filter and the note are made by name through the catalog, so they are recognized by
    // their class name here. If ad hoc changes are off and the user isn't an author, only these
    // two and the actions that hide or minimize something remain.
    return chart()->isAdhocEnabled() || isAuthored(*chart()) || name == "AdhocFilterAction" ||
           name == "EditAnnotationAction" || as<const HideTitleAction>(&action) ||
           as<const HideAxisAction>(&action) || as<const MinimizeLegendAction>(&action);
}

Actions Title::menuSelected()
{
    // No modifier keys are passed, unlike for axes and legends: a title has just one area to
    // select.
    selectArea(getDataArea(), {});
    return getMenuActions(getDataArea().get());
}

Actions Axis::menuSelected()
{
    const Ref<DefaultArea> area = getAxisArea()->getMenuArea(getPoint());
    // A menu on an area that is already selected keeps the whole selection, so that its actions
    // can apply to several values. On any other area the selection starts afresh.
    if (!isSelected(area.get()))
        clearSelectedAreas();
    selectArea(area, kAdding);
    if (const auto* label = as<DimensionLabelArea>(area))
        return getLabelActions(*label);
    // The labels of a measure are formatted together, across all facets.
    for (const Ref<DefaultArea>& fellow : getAxisArea()->getSelectedLabelAreas(getPoint()))
        addSelectedArea(fellow, false, true);
    // Called once after the loop, when all the labels have been added. Labels of a dimension have
    // already returned above.
    selectionChanged();
    return getMenuActions(area.get());
}

Actions Axis::getLabelActions(const DimensionLabelArea& label) const
{
    const VSChartInfo* binding = chart()->getChartInfo();
    const Text name = label.getDimensionName();
    // A label whose field is no longer in the binding gets no menu at all, not even the general
    // actions.
    const Ref<DataRef> field = binding ? binding->getFieldByName(name) : nullptr;
    if (!field)
        return {};
    Actions actions = getMenuActions(&label);
    if (auto* dimension = as<VSChartDimensionRef>(field); dimension && !actions.empty()) {
        GroupAction::Selection selection{{}, dimension};
        // An axis can carry labels of several dimensions, but a group belongs to one. If 2020 and
        // 2021 of a year are selected along with a month, and the menu is opened on 2020, values
        // holds the two years only.
        gatherValues<DimensionLabelArea>(
            selection, getAxisArea()->getAllAreas(), getSelectedAreas(),
            [&](const DimensionLabelArea& other) { return other.getDimensionName() == name; });
        addGroupActions<OpenAxisPropertyAction>(actions, *chart(), selection, true);
    }
    actions.push_back(createFilterAction(binding->getRTFieldByName(name)));
    return actions;
}

bool Axis::checkMenuEnable(const AnalyzerAction& action) const
{
    // Links on an axis stay with authors, even where ad hoc changes allow everything else.
    return ChartUIComponent::checkMenuEnable(action) &&
           (!as<const ChartHyperlinkAction>(&action) || isAuthored(*chart()));
}

Actions Legend::menuSelected()
{
    const LegendArea& legend = *getLegendArea();
    const Ref<DefaultArea> section = legend.getMenuArea(pointer()), area = legend.getSelectedArea(getPoint());
    // Outside the sections of the legend there is no menu, and the selection is left as it was.
    if (!section)
        return {};
    if (!isSelected(area.get()))
        clearSelectedAreas();
    selectArea(area, kAdding);

    Actions actions = getMenuActions(section.get());
    const VSChartInfo* binding = chart()->getChartInfo();
    // Only the content of a legend has values to group or filter. Its other sections stop at the
    // general actions.
    if (actions.empty() || !binding || !as<LegendContentArea>(section))
        return actions;
    const std::vector<Ref<DataRef>> fields = fieldsOf(*binding, legend);
    // The first field decides whether values can be grouped, and the further ones become targets
    // of the same group. A legend shared by three measures, each with a dimension in this role,
    // gives one dimension and two targets.
    if (auto* dimension = as<VSDimensionRef>(fields.front())) {
        GroupAction::Selection selection{{}, dimension, groupTypeOf(legend)};
        for (auto other = fields.begin() + 1; other != fields.end(); ++other) {
            if (auto* target = as<VSDimensionRef>(*other))
                selection.targets.emplace_back(target);
        }
        // Every item counts here, since the items of one legend explain the same role; an axis has
        // to compare dimensions instead.
        gatherValues<LegendItemArea>(selection, legend.getAllAreas(), getSelectedAreas(),
                                     [](const auto&) { return true; });
        addGroupActions<OpenLegendFormatAction>(actions, *chart(), selection, false);
    }
    // Only a dimension can be filtered from its legend, so a legend for a measure ends without
    // this action.
    if (GraphUtil::isDimension(fields.front()))
        actions.push_back(createFilterAction(fields.front()));
    return actions;
}

Actions Plot::menuSelected()
{
    const AreaList under = getPlotArea()->getMenuAreas(getPoint());
    // Searched from the back, and before anything is selected below. So it finds only an element
    // that the user had selected earlier, and of several under the pointer the last one in the
    // list.
    const auto chosen = std::find_if(under.rbegin(), under.rend(),
                                     [this](const auto& area) { return isSelected(area.get()); });
    if (getSelectedAreas().empty())
        selectAreas({under});
    if (chosen != under.rend())
        return getMenuActions(chosen->get());
    // No element under the pointer was selected before, so the menu belongs to the one with the
    // highest z-index, which is the one in front.
    if (!under.empty())
        return getMenuActions(std::ranges::max(under, {}, &DefaultArea::getZIndex).get());

    Actions actions = getMenuActions(getPlotArea());
    const VSChartInfo* binding = chart()->getChartInfo();
    const bool isMap = as<const VSMapInfo>(binding);
    // The empty part of the plot offers links and highlights for the default measure. A map is let
    // through without one, and its actions carry an empty measure; checkMenuEnable makes the same
    // exception.
    if (const Text measure = binding && !isMap ? binding->getDefaultMeasure() : Text();
        !actions.empty() && (measure || isMap)) {
        actions.push_back(make<ChartHyperlinkAction>(chart(), measure));
        actions.push_back(make<ChartHighlightAction>(chart(), measure));
    }
    return actions;
}

bool Plot::checkMenuEnable(const AnalyzerAction& action) const
{
    if (!ChartUIComponent::checkMenuEnable(action))
        return false;
    // Actions that aren't about a field have passed with the general check. The rest need an
    // author, and without a binding that is the only condition.
    const auto* ofField = as<const ChartFieldAction>(&action);
    if (!ofField)
        return true;
    const VSChartInfo* binding = chart()->getChartInfo();
    if (!isAuthored(*chart()) || !binding)
        return isAuthored(*chart());
    // Radar and candle charts take links but no highlights, so this comes before the test for a
    // measure, which a highlight could pass.
    if (as<const ChartHighlightAction>(&action) &&
        (as<const RadarVSChartInfo>(binding) || as<const CandleVSChartInfo>(binding)))
        return false;
    return ofField->containsMeasure() || as<const VSMapInfo>(binding);
}

void ChartUIComponent::listenToDrags()
{
    // One handler serves all four events and tells them apart by type, as they share
    // supportsDrag_.
    for (const Name& type : {on::dragEnter, on::dragOver, on::dragExit, on::dragDrop})
        listen(type, Handler(this, &ChartUIComponent::dragHeard));
}

void ChartUIComponent::dragHeard(platform::DragEvent& event)
{
    const Ref<ChartTransferable> field = as<ChartTransferable>(Transferable::dragged());
    const auto* zone = as<DropableArea>(area_);
    VSChartObj* view = chart();
    if (!field || !zone || !view || !view->getChartInfo())
        return;
    // Otherwise the sheet would create a new object for the field.
    event.stop();
    ChartDropZones& zones = container()->dropZones();
    if (event.type == on::dragEnter) {
        // Decided once when the field enters, and remembered for the moves and the drop. A field
        // that isn't accepted shows no target and can't be dropped.
        supportsDrag_ = FieldDrops::isAccepted(*view->getChartInfo(), *field, zone->getDropType());
        if (supportsDrag_)
            platform::DragManager::accept(*this);
    } else if (event.type == on::dragOver) {
        zones.setDragArea(supportsDrag_ ? area_ : nullptr);
    } else {
        // The exchange stands first so that leaving clears the flag as well; only a drop goes on
        // into the block.
        if (std::exchange(supportsDrag_, false) && event.type == on::dragDrop) {
            // The target is found again for the place where the field was let go, which may differ
            // from that of the last move. The drop must read it before the call below clears it
            // along with the outline.
            zones.setDragArea(area_);
            FieldDrops::drop(*view, field, zones.getDragArea());
        }
        zones.setDragArea({});
    }
}

}  // namespace fl
