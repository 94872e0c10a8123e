/*
 * Carries out the actions on repository entries: open, add a folder, rename and remove. Each first
 * checks that its subject still exists, then works on the selection or on what it was given, and
 * sends events through the context or the tree. Adding and removing wait for a dialog, so their
 * handlers check again that context and tree are there.
 */
#include "fl/gui/designer/file/EntryActions.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/designer/tree/AssetTree.h"
#include "fl/gui/dialog/InputNameDialog.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/WinManager.h"

namespace fl {

OpenAction::OpenAction(AnalyzerContext* context, const Ref<AssetEntry>& entry, const Text& eid)
    : ActionOn(context, u"Open", {}, false, u" "), entry_(entry), eid_(eid)
{}

Ref<AssetEntry> OpenAction::entry() const
{
    // A given entry wins over the selection; without a context only the given one can be returned.
    return entry_ || !subject() ? entry_ : Ref(as<AssetEntry>(subject()->getSelectedNode()));
}

bool OpenAction::isEnabled() const
{
    const Ref<AssetEntry> sheet = entry();
    return subject() && sheet && sheet->isSheet();
}

void OpenAction::actionPerformed(Event*)
{
    const Ref<AssetEntry> wanted = entry();
    // Spent even if the checks below end the call, so the next call uses the selection.
    entry_ = nullptr;
    AnalyzerContext* context = subject();
    if (!context || !wanted || wanted->isFolder() || !wanted->isSheet())
        return;

    // Snapshots can only be opened as previews.
    for (const IRef<GridContext>& sheet : context->getContexts()) {
        // A sheet that is already open is brought to the front instead of being opened twice. An
        // open preview counts only for a snapshot; for other sheets the search goes on and may end
        // in opening one.
        if (wanted->equals(sheet->getEntry()) && (!sheet->isPreviewPane() || wanted->isVSSnapshot())) {
            context->setCurrentSheet(wanted);
            return;
        }
    }

    const Ref<AssetEvent> open = wanted->isWorksheet() ? Ref<AssetEvent>(make<OpenWorksheetEvent>(wanted))
                                                       : Ref<AssetEvent>(make<OpenViewsheetEvent>(wanted));
    open->putObject(u"eid", eid_);
    open->putFlag(u"viewer", context->isViewer());
    context->fireAssetEvent(open);
}

NewFolderAction::NewFolderAction(AnalyzerContext* context, AssetTree* tree)
    : ActionOn(context, u"New Folder"), tree_(tree)
{}

void NewFolderAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    const Ref<TitleWindow2> window =
        WinManager::showWindow(subject()->getRoot().get(), true, InputNameDialog::kClass,
                               ContextManager::getString(u"Create New Folder"));
    as<InputNameDialog>(window)->setDescription(u"Folder Name");
    window->listen(InputNameEvent::NAME_OK, Handler(this, &NewFolderAction::named), {.keep = true});
}

void NewFolderAction::named(Event& event)
{
    const auto& input = dynamic_cast<InputNameEvent&>(event);
    auto* dialog = as<InputNameDialog>(event.current);
    if (input.canceled || !subject() || !tree_)
        return WinManager::destroyWindow(dialog);
    // Leaves the dialog open, so that the name can be corrected.
    if (!subject()->isValidName(input.name, false, true, true))
        return;

    if (const Ref<AssetEntry> selected = as<AssetEntry>(subject()->getSelectedNode())) {
        // With a sheet selected, the new folder is created beside it, in the sheet's own folder.
        const Ref<AssetEntry> parent = selected->isFolder() ? selected : selected->getParent();
        tree_->fireChange(make<AddFolderEvent>(input.name, parent, tree_->refreshEvent()),
                          dialog->submission());
    }
}

RenameEntryAction::RenameEntryAction(AssetTree* tree) : ActionOn(tree, u"Rename", {}, false, u" ") {}

void RenameEntryAction::actionPerformed(Event*)
{
    // The caller sets `selectedIndex` beforehand; it starts as -1 and is passed on unchecked.
    if (subject())
        subject()->renameEntry(selectedIndex, true);
}

DeleteEntryAction::DeleteEntryAction(AnalyzerContext* context, AssetTree* tree)
    : ActionOn(context, u"Remove"), tree_(tree)
{}

void DeleteEntryAction::actionPerformed(Event*)
{
    if (!subject() || !tree_)
        return;
    std::vector<Ref<AssetEntry>> entries = tree_->getSelectedNodes();
    if (entries.empty())
        return AlertManager::alert(ContextManager::getString(u"common.composition.tree.selectOneFirst"));
    // Entries that cannot be edited are dropped silently, before the check for open ones. A single
    // open entry among the rest stops the whole removal.
    std::erase_if(entries, [](const auto& entry) { return !entry->isEditable(); });
    if (std::ranges::any_of(entries,
                            [&](const auto& entry) { return AssetTree::isOpened(*entry, *subject()); }))
        return AlertManager::alert(ContextManager::getString(u"common.composition.tree.deleteForbidden"));
    // All that was selected was read-only, so there is nothing to ask.
    if (entries.empty())
        return;

    // One folder among the selected rows is enough for the folder question.
    const bool hasFolder = std::ranges::any_of(
        tree_->getSelectedItems(), [](const Xml& row) { return row.attribute("isBranch") == u"true"; });
    const Text question = hasFolder ? Text(u"common.composition.tree.removeFolder")
                                    : Text(u"common.composition.tree.deleteSelected");
    // The answer comes later, so the entries are copied, and the tree is held weakly and checked
    // again. The action itself is not captured.
    const auto remove = [entries, tree = tree_](int answer) {
        if (answer != Answer::YES || !tree || !tree->context())
            return;
        // One refresh event is shared by all the removals.
        const Ref<RefreshTreeEvent> refresh = tree->refreshEvent();
        for (const Ref<AssetEntry>& entry : entries)
            tree->fireChange(make<RemoveAssetEvent>(entry, refresh));
    };
    AlertManager::confirm(ContextManager::getString(question), false, remove, subject()->getRoot().get());
}

}  // namespace fl
