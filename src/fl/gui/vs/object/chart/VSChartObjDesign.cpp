// What a chart does for a mouse and for an author: its menu, the editor of its binding, and the format tools.

#include "fl/ContextManager.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/graph/PlotDescriptor.h"
#include "fl/data/graph/target/GraphTarget.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/vs/graph/VSTextFormats.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/graph/ChartDataPath.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/action/chart/ChartDataActions.h"
#include "fl/gui/vs/action/chart/ChartDisplayActions.h"
#include "fl/gui/vs/command/ChartCommands.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/object/shape/ObjUtil.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Marks.h"
#include "fl/widget/image/Image2.h"
#include "platform/display/Surface.h"

#include <unordered_set>

namespace fl {

namespace {

// Fills the chart's menu, keeps the chart editor in step with the view, draws the thumbnail and
// frame of an empty or edited chart, and connects its texts with the format tools.
// addFormatProviders turns the selected areas into providers, each wrapping the text format that
// the area's data path leads to. Changes come back through changeTextFormat for a single text and
// through changeFormat for the whole chart, and both send an event made by editEventOf. The flag
// isEditing_ is shared by the editor, thumbnail and frame code, and setEditing repaints when it
// changes.
constexpr double kThumbnail = 48;

Ref<AnalyzerContext> applicationOf(const VSChartObj& chart)
{
    return chart.getContext() ? chart.getContext()->getAnalyzerContext() : nullptr;
}

// Null without a pane or an application, so a caller that gets an editor also knows that
// getContext() is set.
IRef<ChartEditPane> editorOf(const VSChartObj& chart)
{
    const Ref<AnalyzerContext> application = applicationOf(chart);
    return application ? application->getChartEditPane() : nullptr;
}

// An area without a data path has no text format. A null result tells isPartSelected and
// makeTextProvider that the area isn't a text they can format.
Ref<CompositeTextFormat> textFormatOf(const DefaultArea& area, const VSChartObj& chart)
{
    const Ref<ChartDataPath> path = area.getChartDataPath();
    return path ? path->getTextFormat(chart.getChartDescriptor(), chart.getChartInfo()) : nullptr;
}

// The formats of all texts that the chart can show. Some of them may be null.
std::vector<Ref<CompositeTextFormat>> textFormatsOf(const ChartDescriptor& look, VSChartInfo& binding,
                                                    const LegendsArea* shown)
{
    std::vector<Ref<CompositeTextFormat>> formats;
    // A missing owner adds nothing, but an owner that is there may still give a null format. That
    // is why changeFormat tests each entry.
    const auto add = [&formats](const auto& owner, auto format) {
        if (owner)
            formats.push_back(std::invoke(format, *owner));
    };
    for (const Text& axis : {Text(u"x"), Text(u"x2"), Text(u"y"), Text(u"y2")})
        add(look.getTitlesDescriptor()->getTitleDescriptor(axis), &TitleDescriptor::getTextFormat);
    formats.push_back(GraphUtil::getTextFormat(&binding, nullptr, look.getPlotDescriptor()));
    if (const auto* radar = as<RadarVSChartInfo>(&binding))
        add(radar->getLabelAxisDescriptor(), &AxisDescriptor::getLabelTextFormat);
    add(binding.getAxisDescriptor(), &AxisDescriptor::getLabelTextFormat);

    const AbstractChartInfo::Refs fields = joined({binding.getXFields(), binding.getYFields()});
    for (const Ref<DataRef>& field : *fields) {
        // The two tests are independent. A field that passes both adds its axis labels, its title
        // and its plot text, as far as their owners exist.
        if (const auto* ref = as<ChartRef>(field))
            add(ref->getAxisDescriptor(), &AxisDescriptor::getLabelTextFormat);
        if (const auto* measure = as<ChartAggregateRef>(field)) {
            add(measure->getTitleDescriptor(), &TitleDescriptor::getTextFormat);
            formats.push_back(GraphUtil::getTextFormat(measure, measure, look.getPlotDescriptor()));
        }
    }

    const Ref<LegendsDescriptor>& legends = look.getLegendsDescriptor();
    formats.push_back(legends->getTitleTextFormat());
    // The descriptors of legends by field are found through the legends on display. Before there
    // are any, the loop runs over an empty list.
    for (const Ref<LegendArea>& legend : shown ? shown->getLegendAreas() : std::vector<Ref<LegendArea>>()) {
        if (const LegendContentArea* content = legend->getContent()) {
            add(GraphUtil::getLegendDescriptor(&binding, legends, content->getField(),
                                               content->getTargetFields(), content->getAestheticType()),
                &LegendDescriptor::getContentTextFormat);
        }
    }
    for (const auto& legend : {legends->getShapeLegendDescriptor(), legends->getSizeLegendDescriptor(),
                               legends->getColorLegendDescriptor()})
        add(legend, &LegendDescriptor::getContentTextFormat);
    for (int i = 0; i < look.getTargetCount(); ++i)
        add(look.getTarget(i), &GraphTarget::getTextFormat);
    return formats;
}

// Makes the colour and font of the object the defaults of a text, as far as they have changed.
void copyTextFormat(CompositeTextFormat& text, const FormatChange& change, const VSCompositeFormat* old)
{
    const VSCompositeFormat& format = *change.format;
    if (!text.getDefaultFormat())
        text.setDefaultFormat(make<TextFormat>());
    TextFormat& defaults = *text.getDefaultFormat();
    // Without an old format there is nothing to compare with, so colour and font are both written.
    // With one, a change from black to red that leaves the font alone touches only the colour, and
    // the text keeps its own default font.
    if (!old || !platform::sameNumber(old->getForeground(), format.getForeground()))
        defaults.setColor(format.getForeground());
    if (old && old->getFontValue() == format.getFontValue())
        return;
    // A single changed setting is applied together with the text's own font. Only without such a
    // setting does the font of the object replace it as a whole.
    if (change.fontSetting)
        defaults.applyFontSetting(*change.fontSetting, text.getFont());
    else
        defaults.setFont(format.getFontValue());
}

// Applies the format painter to a text. A text of another kind keeps its own kind in the style sheet.
void paintOnto(const FormatProvider& provider, const VSCompositeFormat& painted)
{
    VSCompositeFormat& format = *provider.format;
    const bool isSameKind = ObjUtil::isSameType(&painted, provider.datapath);
    if (painted.getCSSFormat()->getCSSType() == format.getCSSFormat()->getCSSType())
        format.copyFormat(painted, isSameKind);
    else
        format.getUserDefinedFormat()->copyFormat(painted, isSameKind);
}

}  // namespace

void VSChartObj::openOwnMenu(Event& event)
{
    // The event is stopped only if the menu really opens here. In the other cases it is left to
    // run on.
    if (isOnTouchScreen() || isFloating() || !getContext())
        return;
    event.stop();
    ObjectMenu menu(*this);
    refreshContextMenu(menu);
    menu.open();
}

void VSChartObj::refreshContextMenu(ObjectMenu& menu)
{
    if (isEmbedded() && !isPermitted(VIEW))
        createEditMenu(menu);
    else
        createMenu(menu);
    // Opening the menu on an unselected chart also makes it the selected one. This comes after the
    // menu is filled, so the entries reflect the selection as it was before.
    if (isEmbedded() || isSelected() || isInMaxMode())
        return;
    getContext()->clearSelectedObjects(this);
    setSelected(true);
}

void VSChartObj::createMenu(ObjectMenu& menu)
{
    if (!getChartAssemblyInfo())
        return;
    if (isInteractiveEnabled())
        createDisplayMenu(menu);
    if (isEnabled() && isPropertiesMenuEnabled() && !isEmbedded()) {
        menu.addSeparator();
        menu.add(createPropertyAction());
    }
    const AreaList selected = getSelectedAreas();
    // The flag is true only for a title that is selected alone. A title together with an axis
    // label gives false.
    if (isEnabled() && (isAdhocEnabled() || (isPermitted(EDIT) && isDesigned())))
        menu.add(u"OpenFormatDialogAction", {selected.size() == 1 && as<TitleArea>(selected.front())});

    // With this permission the edit menu takes the place of the export and annotation entries
    // below.
    if (isPermitted(LAYOUT))
        return createEditMenu(menu);
    menu.add(make<ExportChartAction>(this));
    // Data points have a menu entry of their own.
    const bool isOnData = !selected.empty() && areasOf<VisualObjectArea>(selected) == selected;
    if (!isMaxMode() && !isOnData && isEnabled())
        menu.add(u"EditAnnotationAction", {u"Annotate Component", AnnotationVSAssemblyInfo::ASSEMBLY});
}

void VSChartObj::createDisplayMenu(ObjectMenu& menu)
{
    const ChartVSAssemblyInfo& info = *getChartAssemblyInfo();
    // Both entries can appear together here, unlike in the toolbar, where brushing takes
    // precedence over zooming.
    if (info.hasZoom() && !isDirty_)
        menu.add(make<QuitZoomAction>(this));
    if (info.hasBrush() && !isDirty_)
        menu.add(make<QuitBrushingAction>(this));
    menu.addSeparator();
    if (ShowAllTitleAction::hasHiddenTitles(info))
        menu.add(make<ShowAllTitleAction>(this));
    if (ShowAllAxesAction::hasHiddenAxes(info))
        menu.add(make<ShowAllAxesAction>(this));
    if (MinimizeLegendAction::hasHiddenLegend(info))
        menu.add(make<MinimizeLegendAction>(this, false));
}

bool VSChartObj::isPropertiesMenuEnabled() const
{
    return isDesigned() || isAdhocEnabled() ||
           textOf(ContextManager::get(u"ChartPropertyEnabled")) == u"true";
}

bool VSChartObj::isPartSelected() const
{
    return std::ranges::any_of(getSelectedAreas(), [this](const Ref<DefaultArea>& area) {
        return bool(textFormatOf(*area, *this));
    });
}

Text VSChartObj::getAssemblyStatus() const
{
    Text status = u"";
    for (const Ref<DefaultArea>& area : getSelectedAreas()) {
        const Ref<ChartDataPath> path = area->getChartDataPath();
        // Areas that share a path are named once. The leading space also separates the first path
        // from the text that getStatus puts in front.
        if (path && !status.string().contains(path->toText().string()))
            status = status + u" " + path->toText();
    }
    return status;
}

Text VSChartObj::getStatus() const
{
    return VSFloatableObj::getStatus() + getAssemblyStatus();
}

bool VSChartObj::isDragAccepted(const Ref<Transferable>& payload)
{
    return as<ChartTransferable>(payload) && VSFloatableObj::isDragAccepted(payload);
}

void VSChartObj::setEditing(bool editing)
{
    // Calls that change nothing end here, so they cause neither a repaint nor a delayed reset of
    // the actions.
    if (isEditing_ == editing)
        return;
    isEditing_ = editing;
    paintObject();
    Tool::invokeLater({this, &VSChartObj::resetActions}, 300);
}

void VSChartObj::checkChartEditor()
{
    const IRef<ChartEditPane> editor = editorOf(*this);
    if (!editor || !applicationOf(*this)->isChartEditPaneVisible())
        return;
    // A chart that can no longer be used interactively must not stay in the editor, so the pane is
    // closed and the flag is reset together.
    if (isEditing_ && !isInteractiveEnabled()) {
        applicationOf(*this)->setChartEditPaneVisible(false);
        return setEditing(false);
    }
    // The edited view has been cleared, and this one has taken its place.
    const Ref<VSObject> edited = editor->getVSObject();
    // The old view is recognised by its lost name and its place. If it was at 40, 60 and this one
    // is at 40, 60 too, the editor moves over to this one.
    if (!isEditing_ && edited && edited->x() == x() && edited->y() == y() &&
        edited->getName().isNoneOrEmpty()) {
        editor->setVSObject(this);
        setEditing(true);
    }
}

void VSChartObj::refreshChartEditPane()
{
    const IRef<ChartEditPane> editor = editorOf(*this);
    if (!editor || !getContext()->design().isChartEditingMode())
        return;
    editor->refreshAestheticPane();
    editor->refreshDataPane();
    editor->refreshTreePane();
}

void VSChartObj::editPress()
{
    // The catalog may have no such action for this chart, and a chart that is already being edited
    // isn't opened again.
    if (const Ref<AnalyzerAction> edit = ActionCatalog::make(u"EditChartAction", this); edit && !isEditing_)
        edit->run();
}

// Both the picture and the background follow this test, so drawBackground leaves out the usual
// background exactly when the thumbnail is due.
bool VSChartObj::showsThumbnail() const
{
    return isEmpty() && isPermitted(EDIT) && !isEditing_;
}

void VSChartObj::layoutThumbnail()
{
    // The picture is created when first needed and is only hidden or shown afterwards, so its tap
    // handler is attached once.
    if (!thumbnail_ && showsThumbnail()) {
        addChild(thumbnail_ = make<Image2>());
        thumbnail_->setSource(style(u"chartThumb"));
        thumbnail_->listen(platform::on::tap, Handler(this, &VSChartObj::editPress));
    }
    if (!thumbnail_)
        return;
    // Each side is limited to 48 and the result is centred. A chart of 200 by 30 gets a picture of
    // 48 by 30 at 76, 0.
    const platform::Size size{std::clamp(width(), 0.0, kThumbnail), std::clamp(height(), 0.0, kThumbnail)};
    thumbnail_->setVisible(showsThumbnail());
    thumbnail_->setActualSize(size.width, size.height);
    thumbnail_->move((width() - size.width) / 2, (height() - size.height) / 2);
}

void VSChartObj::drawBackground(double colour)
{
    if (!showsThumbnail())
        VSFloatableObj::drawBackground(colour);
}

void VSChartObj::paintEditBorder(platform::Size size)
{
    layoutThumbnail();
    // An edited chart without a content area has no regions yet that could take a field, so the
    // container shows its empty drop zones instead.
    const bool takesFirstField = isEditing_ && (!getChartArea() || !getChartArea()->getContentArea());
    container_->setShowEmptyDropZones(takesFirstField);

    const bool isBlank = isEmpty() && isPermitted(EDIT);
    if (!editFrame_ && (isBlank || isEditing_))
        addChild(editFrame_ = make<platform::Shape>(), 0);
    if (!editFrame_)
        return;
    platform::Surface& surface = editFrame_->surface();
    // An existing frame is cleared before the tests, so old lines vanish once the chart is neither
    // blank nor being edited.
    surface.clear();
    if (isBlank) {
        surface.lineStyle({1, 0xAAAABB, 0.8});
        surface.fill(takesFirstField ? 0xFAFAFF : 0xBBBBCC, takesFirstField ? 0.8 : 0.6);
        surface.rect(0, 0, size.width, size.height);
        surface.endFill();
    }
    if (isEditing_) {
        surface.lineStyle({2, marks::kTarget, 0.8});
        // The frame reaches beyond the chart on all sides. For a width of 100 it runs from -1 to
        // 102.
        surface.rect(-1, -1, size.width + 3, size.height + 3);
    }
}

void VSChartObj::addObjectFormatProvider()
{
    if (!hasSelectedAreas())
        addWholeProvider();
}

// Offers the chart as a whole to the format tools. While a new info waits for its tree of areas, this is left
// for later.
void VSChartObj::addWholeProvider()
{
    if (getChartAssemblyInfo() && getChartAssemblyInfo()->isGetArea())
        VSFloatableObj::addObjectFormatProvider();
}

void VSChartObj::addFormatProviders(bool byClick, bool keepsOthers)
{
    EVPane* pane = getContext();
    if (!pane || (!isAdhocEnabled() && pane->isPreviewPane()))
        return;
    if (!isAdhocEnabled() && !isSelected() && !isEmbedded())
        return clearSelectedAreas();
    // A click that hits no area means the chart as a whole. The providers of other objects are
    // dropped first, unless they are to be kept or the chart is already selected.
    if (byClick && !hasSelectedAreas()) {
        if (!keepsOthers && !isSelected())
            pane->clearFormatProviders();
        return addWholeProvider();
    }
    const Ref<VSCompositeFormat> painted = isPaintFormat() ? pane->formats().current() : nullptr;
    // While the format painter is on, only a click with a format to paint goes further. Other
    // calls must not change what is offered.
    if (isPaintFormat() && (!byClick || !painted))
        return;

    // A chart inside a group is offered only if it or the group is selected, or in a preview.
    // Outside a group this is true from the start.
    const bool isOffered =
        !isInGroupContainer() || getContainer()->isSelected() || isSelected() || pane->isPreviewPane();
    std::unordered_set<Text> seen;
    bool isPainted = false;
    for (const Ref<DefaultArea>& area : getSelectedAreas()) {
        const Ref<ChartDataPath> path = area->getChartDataPath();
        // Areas with the same path share one text format. Three labels of one path therefore give
        // one provider, and are painted once.
        if (!path || !seen.insert(path->toText()).second)
            continue;
        const Ref<FormatProvider> provider = makeTextProvider(area);
        if (!provider) {
            addWholeProvider();
        } else if (painted) {
            paintOnto(*provider, *painted);
            isPainted = true;
        } else if (isOffered) {
            pane->formats().add(provider);
        }
    }
    if (isPainted)
        changeTextFormat({}, nullptr);
}

Ref<FormatProvider> VSChartObj::makeTextProvider(const Ref<DefaultArea>& area)
{
    const Ref<CompositeTextFormat> format = textFormatOf(*area, *this);
    if (!format)
        return {};
    const Ref<ChartDataPath> path = area->getChartDataPath();
    const auto provider = make<FormatProvider>();
    provider->id = provider->objName = getName();
    provider->name = path->toText();
    // The data path marks the provider as a part of the chart. changeFormat takes a provider
    // without one for the whole chart.
    provider->datapath = path;
    provider->format = make<VSCompositeTextFormat>(format);
    provider->chartObject = true;
    provider->halignmentEnabled = area->isHAlignmentEnabled();
    provider->valignmentEnabled = area->isVAlignmentEnabled();
    provider->wrappingEnabled = false;
    // The handler holds its own reference to the area, which therefore outlives a change of the
    // selection.
    provider->propertyChange = {
        this, [this, area](const FormatChange& change) { changeTextFormat(change, area.get()); }};
    return provider;
}

// The format tools have already changed the chart's text formats. They are sent once, after the last change.
void VSChartObj::changeTextFormat(const FormatChange& change, const DefaultArea* area)
{
    // This comes before the test for the last change, so each step of a colour change is passed
    // on, while the event waits for the end.
    if (const auto* text = as<const TextArea>(area); text && change.property == u"setForegroundValue")
        GraphUtil::textColorChanged(getChartInfo(), text->getMeasureName(),
                                    platform::readInt(change.format->getForegroundValue()));
    if (!change.isLastOfObject || !getContext())
        return;
    const Ref<AssetEvent> event = editEventOf(change);
    event->putFlag(u"viewOnly", true);
    getContext()->fireAssetEvent(event, this);
}

void VSChartObj::changeFormat(const FormatChange& change)
{
    // Only a provider for the whole chart goes further, since the steps below write to the texts
    // of the entire chart.
    if (change.provider->datapath)
        return VSFloatableObj::changeFormat(change);
    if (!getContext() || !getChartAssemblyInfo())
        return;
    if (getChartDescriptor() && getChartInfo()) {
        const LegendsArea* legends = getChartArea() ? getChartArea()->getLegendsArea() : nullptr;
        // The text formats are updated before the event is made, and only where the new format
        // differs from oldFormat_, so that unrelated settings of the texts survive.
        for (const Ref<CompositeTextFormat>& text :
             textFormatsOf(*getChartDescriptor(), *getChartInfo(), legends)) {
            if (text)
                copyTextFormat(*text, change, oldFormat_.get());
        }
    }
    if (const Ref<FormatInfo>& formats = getAssemblyInfo()->getFormatInfo())
        formats->setFormat(VSAssemblyInfo::OBJECTPATH, change.format);
    getContext()->fireAssetEvent(editEventOf(change));
}

Ref<AssetEvent> VSChartObj::editEventOf(const FormatChange& change) const
{
    const auto event = make<EditPropertyOverEvent>(getAssemblyInfo());
    // The flag follows isLast, while changeTextFormat sends on isLastOfObject. With several
    // objects in one change, an event can thus go out without being undoable.
    event->putFlag(u"undoable", change.isLast);
    event->putObject(u"lockID", change.lockID);
    return event;
}

}  // namespace fl
