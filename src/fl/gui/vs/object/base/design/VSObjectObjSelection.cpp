// Selecting a view, and the formats that are set on what is selected.
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/object/shape/ObjUtil.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"

namespace fl {

namespace {

bool hasProvider(const EVPane& pane, const Text& id)
{
    const std::vector<Ref<FormatProvider>>& providers = pane.formats().all();
    return std::any_of(providers.begin(), providers.end(), [&](const auto& each) { return each->id == id; });
}

// Marks as set by the user only what differs from the cell's former format.
void markChanges(VSCompositeFormat& format, const VSCompositeFormat& cell, bool keepsAlignment)
{
    VSFormat& user = *format.getUserDefinedFormat();
    const VSFormat& before = *cell.getUserDefinedFormat();
    // Has to be read before `setDefined`, which decides anew which values count as the user's.
    const bool wasAligned = user.isAlignmentValueDefined();
    user.setDefined(before);
    // With `keepsAlignment`, an alignment that the user had set stays defined even if it equals
    // the former one. Assigning the same value again is what marks it.
    if (keepsAlignment && wasAligned && user.getAlignmentValue() == before.getAlignmentValue())
        user.setAlignmentValue(user.getAlignmentValue());
}

}  // namespace

bool VSObjectObj::isAnnotationObj() const
{
    return as<const VSAnnotationLine>(this) || as<const VSAnnotationRectangle>(this);
}

bool VSObjectObj::isContainerChildSelected() const
{
    const std::vector<Ref<VSObject>> children = getChildren();
    return std::any_of(children.begin(), children.end(),
                       [](const auto& child) { return child->isSelected(); });
}

bool VSObjectObj::isPaintFormat() const
{
    const Ref<AnalyzerContext> context = getVSContext() ? getVSContext()->getAnalyzerContext() : nullptr;
    return context && context->isPaintFormat();
}

// ---- By a click.

void VSObjectObj::clickVSObject(platform::PointerEvent& event)
{
    // A pane is required here, as the pointer isn't checked.
    EVPane& pane = *getVSContext();
    const bool isDesigner = isPermitted(LAYOUT), adds = event.ctrl || event.shift;
    // For a designer, a click on an embedded object never selects it. At most it is passed on to
    // the sheet, as a copy, so the type of the original event stays as it was.
    if (isDesigner && isEmbedded()) {
        if (needFireEventToViewsheet()) {
            const Ref<Event> click = event.copy();
            click->type = platform::on::click;
            fireEventToViewsheet(*click);
        }
        return;
    }
    // A plain click on an object that is already selected leaves the others selected for now, so
    // that all of them can be dragged. `deselectByClick` narrows the selection afterwards.
    if (!adds && !isSelected())
        pane.clearSelectedObjects(this);
    if (isEmbedded() || !(isDesigner || isAnnotationObj()))
        return;

    if (!isPaintFormat() && !(isSelected() && formatTarget()) && !adds && !isPartSelected() &&
        !isContainerChildSelected())
        pane.clearFormatProviders();

    // Ctrl toggles single objects, whereas on a composite it counts as an addition.
    const bool toggles = event.ctrl && !isComposite();
    // Records whether this click newly selects the object. `deselectByClick` reads it, so that the
    // same click doesn't undo its own selection.
    click_.selected = !isSelected();
    click_.isDragSelect = click_.isDragSelect || !toggles;
    if (isSelected())
        return;
    if (!toggles)
        click_.isFirstSelected = pane.getSelectedObjects().empty();
    setSelected(true, isPartSelected());
}

// Selects a view at the press already if that press may begin to move it. A group is selected when one of its
// children is pressed.
void VSObjectObj::selectAtPress(platform::PointerEvent& event)
{
    auto* container = as<VSObjectObj>(getContainer());
    const auto* target = as<platform::DisplayObject>(event.target);
    // The press has to land inside one of the parts by which the object is moved. Without such
    // parts nothing is selected at the press.
    const bool isOnHandle = std::ranges::any_of(
        getMoveObject(), [&](const platform::Component* part) { return target->isInside(part); });
    // Ctrl, shift and format painting are left to the ordinary click, and an existing selection
    // needs no help to be moved.
    if (!isPermitted(LAYOUT) || isEmbedded() || !isOnHandle || event.ctrl || event.shift || isPaintFormat() ||
        isSelected() || (container && container->isSelected()))
        return;
    clickVSObject(event);
    // Notes that the click was already dealt with at the press.
    click_.isDone = true;
    // For a child of an unselected group, `setSelected` selects the group and leaves the child
    // alone. The move then has to start at the container.
    VSObjectObj& selected = isSelected() || !container ? *this : *container;
    selected.dispatchMove(event);
}

void VSObjectObj::deselectByClick(const platform::PointerEvent& event)
{
    // An empty `click_.selected` means that no click was recorded, so there is nothing to undo.
    if (!click_.selected || isEmbedded())
        return;
    if (!event.ctrl && !event.shift)
        return getVSContext()->clearSelectedObjects(this);
    // With ctrl, an object that was selected before the click has `*click_.selected` false and is
    // deselected now. One that this click selected has true and stays.
    const bool togglesOff = event.ctrl && !isComposite() && isSelected();
    if (!*click_.selected && (togglesOff || !click_.isDragSelect))
        setSelected(false, isPartSelected());
}

// ---- Being selected.

bool VSObjectObj::setSelected(bool selected, bool part, bool withContainer)
{
    // The result tells whether the selection or the format target changed. Popup filters, embedded
    // objects and users without layout permission (annotations excepted) are turned away with
    // false.
    if (!selected)
        click_.isFirstSelected = false;
    EVPane* pane = getVSContext();
    const auto* filter = as<AdhocFilter>(this);
    if (!pane || (filter && filter->isPopup()))
        return false;
    if (isEmbedded()) {
        // Takes the format providers of all enclosing sheets away, and stops early once no
        // provider is left.
        for (VSObject* sheet = getParentVS(); sheet && !pane->formats().all().empty();
             sheet = sheet->getParentVS())
            pane->formats().remove(sheet->getName());
        return false;
    }
    if (!isPermitted(LAYOUT) && !isAnnotationObj())
        return false;

    auto* container = as<VSObjectObj>(getContainer());
    const bool wasSelected = isSelected();
    // Containers other than tabs are selected before their child. The check for an already
    // selected container lets a second click on a group's child reach the child.
    if (selected && !wasSelected && withContainer && container && !as<VSTab>(container) &&
        !container->isSelected()) {
        container->setSelected(true);
        // The first click on a child of a group selects the group.
        if (as<VSGroupContainer>(container)) {
            clearSelectedCells();
            return false;
        }
    }
    // While a child is selected, formats are meant for the child, so the object's own provider
    // must go.
    if (isContainerChildSelected())
        pane->formats().remove(getName());
    if (selected && part && as<VSCurrentSelection>(container))
        container->setFormatTarget(false);

    const bool isTarget = selected && !part;
    // A selected object also changes when the target moves between a part and the whole. If its
    // title was selected and now the whole is, `selected` equals `wasSelected`, but the target
    // differs.
    const bool changes = selected != wasSelected || (selected && isTarget != formatTarget());
    if (changes) {
        // Set before `selectionChanged`, which chooses between painting, adding and removing a
        // provider by it.
        setFormatTarget(isTarget);
        selectionChanged(selected, wasSelected, withContainer);
    }
    // The container's borders are redrawn even if nothing changed on this object.
    if (container)
        container->drawSelectBorders();
    return changes;
}

// Carries out a change that `setSelected` has established. The base class gets its new state
// before the providers are arranged.
void VSObjectObj::selectionChanged(bool selected, bool wasSelected, bool withContainer)
{
    EVPane& pane = *getVSContext();
    auto* container = as<VSObjectObj>(getContainer());
    if (veil_)
        veil_->setMaskInFront(!selected);
    VSObject::setSelected(selected);
    refreshResizeBoxVisible();

    if (isPaintFormat()) {
        if (formatTarget()) {
            // The target is cleared first, so an object that receives a painted format doesn't
            // stay the target of further changes.
            setFormatTarget(false);
            paintFormat(getFormat());
        }
    } else if (formatTarget()) {
        // The group gives up being the target, so that a format is applied to the child and not to
        // both.
        if (as<VSGroupContainer>(container))
            container->setFormatTarget(false);
        if (!isContainerChildSelected())
            addObjectFormatProvider();
    } else if (!selected) {
        pane.formats().remove(getName());
        // Formats apply to the container again.
        if (wasSelected && withContainer && container && !as<VSTab>(container) && container->isSelected() &&
            !hasProvider(pane, container->getName()))
            container->addObjectFormatProvider();
    }
    pane.refreshStatus();
}

// ---- Formats.

Ref<FormatProvider> VSObjectObj::makeFormatProvider(const Text& id, const Ref<VSCompositeFormat>& format,
                                                    const Ref<TableDataPath>& path, const Text& name)
{
    // Three defaults are possible: that of a title, that of another part when a path is given, and
    // that of the whole object without a path.
    const bool isTitle = path && path->type == TableDataPath::TITLE;
    const Ref<FormatProvider> provider = make<FormatProvider>();
    provider->id = id;
    provider->name = name;
    provider->objName = getName();
    provider->datapath = path;
    provider->defaultFormat = VSFormat::getDefaultFormat(getAssemblyInfo(), isTitle, path && !isTitle);
    provider->format = format ? format : make<VSCompositeFormat>();
    // A missing format is replaced by an empty one that rests on its own copy of the default.
    if (!format)
        provider->format->setDefaultFormat(cloneOf(provider->defaultFormat));
    provider->propertyChange = {this, &VSObjectObj::changeFormat};
    return provider;
}

void VSObjectObj::addObjectFormatProvider()
{
    if (!getVSContext())
        return;
    // The kind of object decides which controls are usable. A text input, for example, keeps
    // horizontal alignment but has vertical alignment and `formatEnabled` switched off.
    const bool isChart = as<VSChart>(this), isShape = as<VSShape>(this), isImage = as<VSImage>(this);
    const bool isTextInput = as<VSTextInput>(this);
    const Ref<FormatProvider> provider = makeFormatProvider(getName(), getFormat());
    provider->halignmentEnabled = !isChart && !isShape;
    provider->valignmentEnabled = !isChart && !isTextInput;
    provider->wrappingEnabled = !isChart;
    provider->formatEnabled = !isShape && !isTextInput;
    provider->fontEnabled = !isShape && !isImage;
    provider->borderEnabled = !isShape;
    provider->backgroundColorEnabled = !as<VSLine>(this);
    provider->foregroundColorEnabled = !isImage;
    provider->presenterEnabled = as<VSText>(this);
    getVSContext()->formats().add(provider);
}

void VSObjectObj::changeFormat(const FormatChange& change)
{
    EVPane* pane = getVSContext();
    if (!pane || !getAssemblyInfo())
        return;
    FormatProvider& provider = *change.provider;
    // The event and the stored formats get a copy, so `markChanges` leaves the caller's format as
    // it is.
    const Ref<VSCompositeFormat> copy = cloneOf(change.format);
    if (provider.cellFormat && copy->isDefined()) {
        const Text kind = getAssemblyInfo()->getViewName();
        markChanges(*copy, *provider.cellFormat, kind == u"VSCrosstab" || kind == u"VSCalcTable");
    }
    const Ref<ChangeFormatEvent> event =
        make<ChangeFormatEvent>(provider.objName, copy, provider.datapath, pane, change.isLastOfObject);
    // Only a part with a path is updated here at once. For the whole object the change goes out
    // with the event alone.
    if (const Ref<FormatInfo>& formats = getAssemblyInfo()->getFormatInfo(); formats && provider.datapath) {
        // The cells may still refer to the old format object.
        if (const Ref<VSCompositeFormat> old = formats->getFormat(*provider.datapath);
            old && old != change.format)
            old->copyFormat(*change.format, true);
        copy->setTableRuntimeMode(false);
        formats->setFormat(provider.datapath, copy);
    }
    // Of several changes made together just the last is undoable, so they are undone in one step.
    event->putFlag(u"undoable", change.isLast);
    event->putObject(u"lockID", change.lockID);
    pane->fireAssetEvent(event);
    provider.format = change.format;
}

void VSObjectObj::paintFormat(const Ref<VSCompositeFormat>& format, const Ref<TableDataPath>& path)
{
    const Ref<VSCompositeFormat> painted = getVSContext() ? getVSContext()->formats().current() : nullptr;
    if (!painted)
        return;
    const Ref<FormatProvider> provider = makeFormatProvider(getName(), format, path);
    // When a format was given, the provider holds that very object, so the painted values go
    // directly into it.
    provider->format->getUserDefinedFormat()->copyFormat(*painted, ObjUtil::isSameType(painted.get(), path));
    // Only parts of an object take over the painted kind of the style sheet. The object as a whole keeps its
    // own.
    changePainterFormat(path ? painted : provider->format, provider->format, provider);
}

void VSObjectObj::changePainterFormat(const Ref<VSCompositeFormat>& painted,
                                      const Ref<VSCompositeFormat>& format,
                                      const Ref<FormatProvider>& provider)
{
    if (painted && painted->getCSSFormat()->getCSSType() != format->getCSSFormat()->getCSSType()) {
        // All present values become the user's own, so that another kind in the style sheet doesn't change
        // them.
        format->getUserDefinedFormat()->copyFormat(*cloneOf(format),
                                                   ObjUtil::isSameType(painted.get(), provider->datapath));
        // The kind may change only after the copy above has fixed the present values.
        format->getCSSFormat()->setCSSType(painted->getCSSFormat()->getCSSType());
    }
    changeFormat({.property = u"format", .provider = provider, .format = format});
}

}  // namespace fl
