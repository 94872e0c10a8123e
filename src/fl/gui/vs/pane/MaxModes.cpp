/*
 * Manages, by object name, the records and the windows that hold a second view of an object.
 * showWindow() hides the view on the sheet and fills or makes the window, and exit() reverses this
 * but keeps the window for reuse. handOver() carries the state of a chart from one view to the
 * other, in a direction that depends on isMaximised(). An object's record should be added and its
 * state set before showWindow(), which doesn't add one itself.
 */
#include "fl/gui/vs/pane/MaxModes.h"

#include "fl/ContextManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/command/ChartCommands.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModeView.h"
#include "platform/store/SharedStore.h"

namespace fl {

MaxModes::~MaxModes()
{
    // The pop-ups lie outside the pane, so they are taken down here along with their views.
    clearWindows();
}

// ---- Records.

Text MaxModes::storeKey() const
{
    return (pane_.getEntry() ? pane_.getEntry()->getPath() : Text()) + u".MAX_MODE";
}

std::vector<Ref<MaxModeInfo>>& MaxModes::records()
{
    if (records_)
        return *records_;
    // The list is set before anything is read, so that an absent store gives an empty list and
    // isn't asked again.
    records_.emplace();
    // Only a preview pane reads stored records; for others the list starts empty.
    const Ref<platform::SharedStore> shared = pane_.isPreviewPane() ? ContextManager::getShared() : nullptr;
    const Ref<ValueList> stored = shared ? shared->get(storeKey()).list() : nullptr;
    for (int i = 0; stored && i < stored->size(); ++i) {
        // Entries that aren't records are skipped. A loaded object isn't maximised yet, since the
        // state isn't stored.
        if (const Ref<Record> fields = stored->at(i).record())
            records_->emplace_back(make<MaxModeInfo>(true))->parse(*fields);
    }
    return *records_;
}

Ref<MaxModeInfo> MaxModes::record(const Text& name, bool add)
{
    for (const Ref<MaxModeInfo>& known : records()) {
        if (known->getName() == name)
            return known;
    }
    // Without `add`, the next call for this name makes another record, so changes to this one
    // don't reach later callers.
    const auto made = make<MaxModeInfo>(pane_.isPreviewPane());
    made->setName(name);
    if (add)
        records().push_back(made);
    return made;
}

bool MaxModes::isMaximised(const Text& name) const
{
    // Records needn't be loaded for this, because loaded ones start out as not maximised.
    return records_ && std::any_of(records_->begin(), records_->end(), [&](const Ref<MaxModeInfo>& record) {
               return record->isMaxMode() && record->getName() == name;
           });
}

void MaxModes::store(bool flush)
{
    const Ref<platform::SharedStore> shared = ContextManager::getShared();
    // When no records were loaded or made, what is stored already stays as it is.
    if (!records_ || records_->empty() || !pane_.isPreviewPane() || !shared)
        return;
    const auto stored = make<ValueList>();
    for (const Ref<MaxModeInfo>& record : *records_)
        stored->add(record->getID());
    shared->put(storeKey(), stored);
    if (flush && !shared->flush())
        trace(u"Write max mode info to disk error.");
}

void MaxModes::objectRemoved(const Text& name)
{
    // The mark tells exit() not to bring back an object that the server has removed. objectAdded()
    // takes it away again.
    if (isMaximised(name))
        removed_.insert(name);
    // The window leaves the map before it is cleared, so lookups during clear() no longer find it.
    if (const auto shown = windows_.extract(name))
        shown.mapped()->clear();
}

void MaxModes::allRemoved()
{
    for (const Ref<MaxModeInfo>& record : records_.value_or(std::vector<Ref<MaxModeInfo>>()))
        objectRemoved(record->getName());
}

void MaxModes::exit(VSObject& maximised)
{
    const Ref<VSAssemblyInfo> info = maximised.getAssemblyInfo();
    if (!info)
        return;
    const Text name = info->getAbsoluteName();
    // The state changes first, so isMaximised() is already false for whatever the calls below set
    // off.
    record(name, false)->setMaxMode(false);
    // Its own view shows again before the window hides, since only then can it take the focus back.
    const Ref<VSObject> own = pane_.getBaseObject(name);
    if (own) {
        own->setMaxMode(false);
        own->setVisible(true);
    }
    if (const Ref<MaxModeView> shown = window(name)) {
        // The next handOver() now copies the chart's state from the window back to the sheet.
        shown->setPending(true);
        shown->hide();
    }
    // The mark is used up here, and the object is neither refreshed nor created.
    if (removed_.erase(name))
        return;
    // If the sheet has no view of the object, one is created from the info of the maximised view.
    own ? pane_.refreshObject(info) : pane_.createObject(info);
    // A tap on the maximised copy has taken over the toolbar of the sheet, which shows again now.
    if (ObjectToolbar* toolbar = pane_.getMiniToolbar(); toolbar && toolbar->parentObj() == &maximised)
        toolbar->setParentObj(pane_.getBaseObject(name).get());
}

// ---- Windows.

Ref<MaxModeView> MaxModes::window(const Text& name) const
{
    const auto known = windows_.find(name);
    return known == windows_.end() ? nullptr : known->second;
}

void MaxModes::showWindow(const Ref<VSAssemblyInfo>& info)
{
    const Text name = info->getAbsoluteName();
    if (const Ref<VSObject> own = pane_.getBaseObject(name)) {
        own->setVisible(false);
        own->setCutSource(false);
        own->setCopySource(false);
        own->setSelected(false);
        own->setMaxMode(true);
    }
    // The record is fitted only while the window is closed, so a refresh doesn't shift an open
    // one. It has to precede show(), which places the window by the record.
    if (const Ref<MaxModeView> known = window(name); !known || !known->isPopped())
        MaxModeView::fitToStage(*record(name, false), pane_.localToStage({}));
    if (const Ref<MaxModeView> known = window(name)) {
        pane_.refreshVSObject(*known->getVSObject(), info);
        // In another tab, it waits until that is in front.
        if (pane_.isVisible())
            known->show(pane_.getRoot().get());
        return;
    }

    const Ref<VSObject> view = pane_.createVSObject(info, false, true);
    if (!view)
        return;
    const auto made = make<MaxModeView>(record(name, false), pane_.localToStage({}));
    made->setVSObject(view);
    // Closing goes through exit(), since hiding the window alone would leave the object invisible
    // on the sheet.
    made->listen(platform::on::close, Handler(this, u"close", [this](Event& event) {
                     exit(*as<MaxModeView>(event.current)->getVSObject());
                 }));
    made->listen(MaxModeView::PROPERTY_CHANGED, Handler(this, u"store", [this] { store(false); }));
    if (pane_.isVisible())
        made->show(pane_.getRoot().get());
    // The window must be in the map before handOver(), which looks it up by name.
    windows_[name] = made;
    handOver(name);
}

void MaxModes::handOver(const Text& name)
{
    const Ref<MaxModeView> shown = window(name);
    const Ref<VSObject> own = shown ? pane_.getBaseObject(name) : nullptr;
    // If the sheet has no view yet, the window stays pending and a later call can still do the
    // exchange.
    if (!own || !shown->isPending())
        return;
    shown->setPending(false);

    auto* source = as<VSChart>(own);
    auto* target = as<VSChart>(shown->getVSObject());
    if (!source || !target)
        return;
    // While the object is maximised, state goes from the sheet to the window. After exit() the two
    // are swapped, and it goes back.
    if (!isMaximised(name))
        std::swap(source, target);
    target->setEditing(source->isEditing());
    target->setAutoRefresh(source->isAutoRefresh());
    target->setShowDetail(source->isShowDetail());
    target->view().restoreMarked(source->view().marked());
    if (!source->isEditing())
        return;
    // The edit pane moves to the target before the source stops being edited.
    if (auto* editPane = as<ChartEditPane>(pane_.getAnalyzerContext()->getChartEditPane()))
        editPane->setVSObject(&target->view());
    source->setEditing(false);
}

void MaxModes::setPending(const Text& name)
{
    if (const Ref<MaxModeView> shown = window(name))
        shown->setPending(true);
}

Ref<VSObject> MaxModes::view(const Text& name) const
{
    const Ref<MaxModeView> known = window(name);
    return known ? known->getVSObject() : nullptr;
}

Ref<VSObject> MaxModes::shownView(const Text& name) const
{
    const Ref<MaxModeView> known = window(name);
    // A window that is hidden, as in a tab at the back, gives null here, whereas view() still
    // returns its view.
    return known && known->isPopped() && isMaximised(name) ? known->getVSObject() : nullptr;
}

std::vector<Ref<VSObject>> MaxModes::views() const
{
    std::vector<Ref<VSObject>> all;
    for (const auto& [name, window] : windows_)
        all.push_back(window->getVSObject());
    return all;
}

std::vector<Ref<VSObject>> MaxModes::shownViews() const
{
    std::vector<Ref<VSObject>> all = views();
    // The view's name must equal its key in the map, which rename() ensures by changing both.
    std::erase_if(all, [&](const Ref<VSObject>& view) { return !shownView(view->getName()); });
    return all;
}

void MaxModes::rename(const Text& from, const Text& to)
{
    // A key can't be changed inside a map, so the entry is taken out and put back. The window
    // keeps its listeners, which find the object through the view and not by name.
    auto entry = windows_.extract(from);
    if (!entry)
        return;
    record(from, false)->setName(to);
    entry.mapped()->getVSObject()->setName(to);
    entry.key() = to;
    windows_.insert(std::move(entry));
}

void MaxModes::hideWindows()
{
    // The records stay maximised, which is how showWindowsAgain() knows what to reopen.
    for (const auto& [name, window] : windows_)
        window->hide();
}

void MaxModes::showWindowsAgain()
{
    // views() returns a separate list, so the map may change during the loop. Windows left through
    // exit() stay hidden.
    for (const Ref<VSObject>& view : views()) {
        if (isMaximised(view->getName()))
            pane_.showMaxModeView(view->getAssemblyInfo());
    }
}

void MaxModes::clearWindows()
{
    // The map is emptied first, so nothing that clear() sets off can find a window that is going
    // away. The records are kept.
    for (const auto& [name, window] : std::exchange(windows_, {}))
        window->clear();
}

}  // namespace fl
