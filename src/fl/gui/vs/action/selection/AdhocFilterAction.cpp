/*
 * Pops up a filter for one column of a target on a pane and sends it back when the user is done
 * with it. The action looks for a container, then for a filter in it that already serves the
 * column. One that exists is moved to the pointer, otherwise the server is asked for a new one.
 * Both requests carry the `adhocFilter` flag, and so does the one that returns the filter. After
 * that a `PopupCloser`, which listens on the whole application, decides which presses end the
 * popup. If a filter is still popped up when the action runs, it must first go back.
 */
#include "fl/gui/vs/action/selection/AdhocFilterAction.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// The first container that can take a filter for the target.
Ref<VSObject> getSelectionContainer(const EVPane& pane, const Text& targetName)
{
    // An unknown target gives null, and then no container matches.
    const Ref<VSObject> target = pane.getObject(targetName);
    for (const Ref<VSObject>& view : pane.getObjects()) {
        // Container and target must both be embedded or both not be, so a target of the outer
        // sheet never gets a container from a nested one.
        if (target && as<VSCurrentSelection>(view) && view->isEnabled() &&
            view->isEmbedded() == target->isEmbedded())
            return view;
    }
    return {};
}

// Null means that nothing is popped up, which both the action and the closer test before they do
// anything else.
Ref<VSObject> findPopupFilter(const EVPane& pane)
{
    for (const Ref<VSObject>& view : pane.getObjects()) {
        if (const auto* filter = as<AdhocFilter>(view); filter && filter->isPopup())
            return view;
    }
    return {};
}

// The title of the viewsheet that holds the target.
Text getParentVSName(const EVPane& pane, const VSObject& target)
{
    const auto* embedded =
        target.getParentVS() ? target.getParentVS()->infoAs<ViewsheetVSAssemblyInfo>() : nullptr;
    // The pane's own entry describes only the outer sheet, so an embedded target takes the entry
    // from the info of its parent. Without such an info there is no entry, and the title is empty.
    const Ref<AssetEntry> entry = !target.isEmbedded() ? pane.getEntry()
                                  : embedded           ? embedded->getEntry()
                                                       : nullptr;
    if (!entry)
        return u"";
    // A sheet that was never saved only has its name.
    const Text title = entry->getObjProperty(u"localStr");
    return title.isFilled() ? title : entry->getName();
}

// Unwraps one level only. A wrapper with nothing inside counts under its own name. The ref itself
// must not be null.
Text innerNameOf(const Ref<DataRef>& ref)
{
    const auto* wrapper = as<DataRefWrapper>(ref);
    return wrapper && wrapper->getDataRef() ? wrapper->getDataRef()->getName() : ref->getName();
}

// Sends the filter that has popped up on a pane back into its container.
class PopupCloser
{
public:
    PopupCloser(EVPane& pane, const Text& target) : pane_(&pane), target_(target) {}

    // Called with a press, with the notice of a click, or with nothing.
    void close(Event* event)
    {
        // The filter is looked up anew each time, as the listeners stay on after it has gone back.
        // A press inside the filter, or one with a `ViewsheetObject` above it, leaves it open.
        // Without an event, or with a target that is no display object, only a missing filter or a
        // request under way prevents the closing.
        const Ref<VSObject> filter = findPopupFilter(*pane_.get());
        auto* pressed = event ? as<platform::DisplayObject>(event->target) : nullptr;
        if (!filter || *answer_ ||
            (pressed &&
             (pressed->isInside(filter.get()) || platform::findAncestor<ViewsheetObject>(pressed))))
            return;
        // Stopped only after the checks above, so presses that don't close the filter travel on as
        // usual.
        if (event)
            event->stopNow();
        if (auto* list = as<VSSelectionList>(filter))
            list->setDropDownVisible(false);

        // `popUp` records the container of a filter that it takes out of one. A newly created
        // filter may have none, and then goes to the first container that suits the target. If
        // that is missing too, the name stays empty.
        Text home = as<AdhocFilter>(filter)->getOriginalContainer();
        if (const Ref<VSObject> container =
                home.isFilled() ? nullptr : getSelectionContainer(*pane_.get(), target_))
            home = container->getName();
        const auto back = make<VSLayoutEvent>(filter->getName(), home, VSLayoutEvent::GROUP, std::nullopt,
                                              false, -1, pane_.get());
        back->putFlag(u"adhocFilter", true);
        // The observer is stored before the request goes out, so a second event that arrives
        // meanwhile finds it and sends nothing.
        const auto answer = make<AnswerObserver>(u"level", nullptr);
        *answer_ = answer;
        pane_->fireAssetEvent(back, answer);
    }

    // Listens once for each pane, for as long as the pane lives.
    void serve(platform::Component& application) const
    {
        // The handler holds a copy of this closer, which shares `answer_` with the original and
        // outlives the local object in `actionPerformed`.
        const Handler handler(pane_.get(), u"hideAdhocFilter",
                              [self = *this](Event& event) mutable { self.close(&event); });
        // Removing the handler first keeps repeated actions on one pane from piling up listeners.
        for (const Name type : {platform::on::press, VSObjectObj::HIDE_ADHOC_FILTER}) {
            application.unlisten(type, handler);
            application.listen(type, handler);
        }
    }

private:
    Weak<EVPane> pane_;
    Text target_;
    // The request under way. The press and the click of one tap share it, so that they send only one.
    std::shared_ptr<Weak<Object>> answer_ = std::make_shared<Weak<Object>>();
};

}  // namespace

AdhocFilterAction::AdhocFilterAction(EVPane* pane, const Text& target, const Position& position,
                                     const Value& column, const Text& format, const Text& formatSpec)
    : ActionOn(pane, u"Filter"),
      target_(target),
      position_(position),
      column_(column),
      format_(format),
      formatSpec_(formatSpec)
{}

// On a preview pane the action needs a container that is already there. Elsewhere it stays enabled
// without one, and `actionPerformed` shows an alert instead.
bool AdhocFilterAction::isEnabled() const
{
    return subject() && (!subject()->isPreviewPane() || getSelectionContainer(*subject(), target_));
}

void AdhocFilterAction::actionPerformed(Event*)
{
    const Ref<EVPane> pane = subject();
    const Ref<VSObject> target = pane ? pane->getObject(target_) : nullptr;
    if (!target)
        return;
    PopupCloser closer(*pane, target_);
    if (findPopupFilter(*pane)) {
        SheetChanges* changes = pane->changes();
        // With no change under way, this run only sends the open filter back. It takes another run
        // to open the next one.
        if (!changes || !changes->isUnderWay())
            return closer.close(nullptr);
        // The previous filter is still on its way back into the container, and may be for the same column.
        return changes->whenSettled({pane.get(), [self = Ref(this)](bool gotThrough) {
                                         // Starts again from the top, because pane, target and
                                         // container may have changed during the wait. After a
                                         // failure nothing is opened. The captured `Ref` keeps the
                                         // action alive until then.
                                         if (gotThrough)
                                             self->actionPerformed();
                                     }});
    }

    const Ref<VSObject> container = getSelectionContainer(*pane, target_);
    if (!container) {
        return AlertManager::alert(ContextManager::getString(u"fl.action.adhocfilter.createContainer",
                                                             getParentVSName(*pane, *target)),
                                   u"Info", u"info");
    }
    popUp(*container, *target);
    // The listeners have no effect as long as no filter is popped up, so they can be added before
    // the server has answered.
    closer.serve(platform::Stage::current()->application());
}

// Needs a live pane, which `actionPerformed` has checked. The place is sent as a cell plus the
// distance in pixels from its corner. Without headers, a pointer at x = 250 in a cell that starts
// at 200 gives an offset of 50. With headers, their size is taken off as well.
void AdhocFilterAction::popUp(VSObject& container, const VSObject& target)
{
    EVPane& pane = *subject();
    const Position cell = pane.locateCell(position_.x, position_.y, 0, 0).value_or(Position());
    const bool hasHeader = !pane.isPreviewPane() && !pane.getAnalyzerContext()->isViewer();
    const double x =
        position_.x - pane.getCellX(platform::toInt32(cell.x)) - (hasHeader ? SGrid::HEADER_COL_WIDTH : 0);
    const double y =
        position_.y - pane.getCellY(platform::toInt32(cell.y)) - (hasHeader ? SGrid::DEFAULT_ROW_HEIGHT : 0);

    const Ref<VSObject> filter = getFilterFromContainer(container, target);
    Ref<ViewsheetEvent> event;
    if (filter) {
        // Must be recorded before the move, since this is where `PopupCloser` reads which
        // container to return the filter to.
        as<AdhocFilter>(filter)->setOriginalContainer(container.getName());
        event = make<VSLayoutEvent>(filter->getName(), container.getName(), VSLayoutEvent::MOVE, cell, false,
                                    -1, &pane);
    } else {
        event = make<AdhocFilterEvent>(makeEntry(target), cell);
    }
    event->putFlag(u"adhocFilter", true);
    event->putObject(u"targetObj", target_);
    // Both offsets travel in one text, so 12.5 and 8.5 become "12.5X8.5".
    event->putObject(u"offsetPixel", textOf(x) + u"X" + textOf(y));
    // Only the request for a new filter carries the format.
    if (!filter) {
        event->putObject(u"format", format_);
        event->putObject(u"format_spec", formatSpec_);
    }
    pane.fireAssetEvent(event);
}

bool AdhocFilterAction::isAggregate() const
{
    return as<XAggregateRef>(column_.object());
}

// An aggregate exists only in the result of the target, so the target itself acts as the table.
// For other columns the name is empty if the target has no source.
Text AdhocFilterAction::tableOf(const VSObject& target) const
{
    const Ref<SourceInfo> source = VSUtil::getSourceInfo(target.getAssemblyInfo().get());
    return isAggregate() ? target_ : source ? source->getSource() : Text();
}

// The result must agree with what `innerNameOf` gives for the column of an existing filter, as
// `getFilterFromContainer` compares the two. A column that is no `DataRef` is taken as its own
// name.
Text AdhocFilterAction::getColumnName(const VSObject& target) const
{
    const Ref<DataRef> ref = column_.object<DataRef>();
    if (!ref)
        return column_.text();
    if (as<VSDimensionRef>(ref) || (as<ColumnRef>(ref) && as<const VSTable>(&target)))
        return innerNameOf(ref);
    if (const auto* aggregate = as<VSAggregateRef>(ref)) {
        const Text full = aggregate->getOriginalFullName();
        const QStringView name = full.view().startsWith(u"discrete_") ? full.view().sliced(9) : full.view();
        // A calculation on an aggregate counts as the aggregate itself.
        const qsizetype open = name.indexOf(u'(');
        // "RunningSum(Sum(Sales))" has two opening brackets, so the part between the first "(" and
        // the last ")" is kept: "Sum(Sales)". "discrete_Sum(Sales)" only loses its prefix. A name
        // without a closing bracket after the first opening one stays whole.
        const qsizetype close = name.lastIndexOf(u')');
        return Text(name.count(u'(') > 1 && close > open ? name.sliced(open + 1, close - open - 1) : name);
    }
    const auto* field = as<VSDataRef>(ref);
    return field && VSUtil::isVariableValue(ref->getName()) ? field->getFullName() : ref->getName();
}

Ref<VSObject> AdhocFilterAction::getFilterFromContainer(const VSObject& container,
                                                        const VSObject& target) const
{
    for (const Ref<VSObject>& child : container.getChildren()) {
        const auto* info = as<AdhocFilter>(child) ? child->infoAs<SelectionVSAssemblyInfo>() : nullptr;
        // For an aggregate the table name is that of the target, which a source could also have.
        // The source type tells the two apart.
        if (!info || info->getTableName() != tableOf(target) ||
            (isAggregate() && info->getSourceType() != SourceInfo::VS_ASSEMBLY))
            continue;
        const List<Ref<DataRef>> columns = info->getDataRefs();
        // A filter over several columns is not reused, even if the wanted one is among them.
        if (columns && columns->size() == 1 && innerNameOf(columns->at(0)) == getColumnName(target))
            return child;
    }
    return {};
}

Ref<AssetEntry> AdhocFilterAction::makeEntry(const VSObject& target) const
{
    // The path ends in the column as it was given, while `attribute` below holds the name derived
    // from it.
    const auto entry = make<AssetEntry>(AssetEntry::QUERY_SCOPE, AssetEntry::COLUMN,
                                        u"/baseWorksheet/" + tableOf(target) + u"/" + textOf(column_));
    entry->setObjProperty(u"assembly", tableOf(target));
    entry->setObjProperty(u"attribute", getColumnName(target));
    entry->setObjProperty(u"sourceType", textOf(isAggregate() ? SourceInfo::VS_ASSEMBLY : -1));
    // A column known only by name has no types to pass on.
    if (const Ref<DataRef> ref = column_.object<DataRef>()) {
        if (ref->getRefType() & AbstractDataRef::CUBE)
            entry->setObjProperty(u"caption",
                                  as<VSDataRef>(ref) ? as<VSDataRef>(ref)->getFullName() : ref->getName());
        entry->setObjProperty(u"dtype", ref->getDataType());
        entry->setObjProperty(u"refType", textOf(ref->getRefType()));
    }
    return entry;
}

}  // namespace fl
