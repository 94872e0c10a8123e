/*
 * Lets the user open, rename, remove and reveal entries of the repository. Clicks, keys and menu
 * items work on the selected entries and end in an action or in an event sent through the context.
 * The tree does not change its rows itself after a rename: the request carries a refresh event
 * that names the open folders, and new rows come with a new model. Revealing an entry works over
 * several such rounds, opening the nearest known folder and trying again after a delay. Flags kept
 * between events tell a slow second click from a double click and stop an edit from being handled
 * twice.
 */
#include "fl/gui/designer/tree/AssetTree.h"

#include "fl/ContextManager.h"
#include "fl/control/Outcome.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/gui/designer/file/EntryActions.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Texts.h"
#include "fl/widget/menu/MenuItems.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/DragManager.h"
#include "platform/control/input/EditEvent.h"
#include "platform/control/input/InPlaceEditor.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kRenameDelay = 200;
constexpr double kRevealDelay = 500;
// How many answers in a row may fail to get closer to the entry.
constexpr int kMostMisses = 2;

bool holds(const AssetEntry& folder, const AssetEntry& sheet)
{
    // Sheets at any depth count. The added slash makes the folder "a/b" hold "a/b/c" but not
    // "a/bc". A root holds all sheets of its scope and user.
    if (folder.getScope() != sheet.getScope() || folder.getUser() != sheet.getUser())
        return false;
    // Viewsheets and worksheets have separate folders, which may have the same paths.
    return folder.isRoot() || (folder.isRepositoryFolder() == sheet.isViewsheet() &&
                               sheet.getPath().view().startsWith((folder.getPath() + u"/").view()));
}

// The name that the user can change. The row may show its translation instead.
Text ownName(const AssetEntry& entry)
{
    // Without an alias this is the part after the last slash, so "a/b/Costs" gives "Costs".
    return entry.getAlias().isFilled() ? entry.getAlias() : Text(entry.getPath().string().section(u'/', -1));
}

bool isFixed(const AssetEntry& entry)
{
    return entry.isLocalQueryFolder() || entry.isQuery();
}

}  // namespace

AssetTree::AssetTree()
{
    AssetEntryTree& rows = tree();
    rows.listen(on::tap, Handler(this, &AssetTree::tapped));
    rows.listen(on::doubleTap, Handler(this, &AssetTree::doubleTapped));
    rows.listen(on::editEnd, Handler(this, &AssetTree::editEnded));
    // These run before the tree changes its selection.
    listen(on::press, Handler(this, &AssetTree::pressed), {.capture = true});
    listen(on::keyDown, Handler(this, &AssetTree::keyHeard), {.capture = true});
    listen(on::dragEnter, Handler(this, &AssetTree::dragEntered));
    listen(on::dragDrop, Handler(this, &AssetTree::dropped));
}

bool AssetTree::isOpened(const AssetEntry& entry, const AnalyzerContext& context)
{
    // A folder counts as opened when any open sheet lies in it. Open sheets that have no entry are
    // passed over.
    return std::ranges::any_of(context.getContexts(), [&](const IRef<GridContext>& sheet) {
        const Ref<AssetEntry> open = sheet->getEntry();
        return open && (entry.equals(open) || (entry.isFolder() && holds(entry, *open)));
    });
}

// ---- What shows.

void AssetTree::setQueryVisible(bool visible)
{
    if (queryVisible_ == visible)
        return;
    queryVisible_ = visible;
    // This takes effect only with the next model, so it has to come before the same model is set
    // again below.
    setCubesVisible(visible);
    setModel(model());
}

void AssetTree::setWorksheetVisible(bool visible)
{
    if (worksheetVisible_ == visible)
        return;
    worksheetVisible_ = visible;
    setModel(model());
}

void AssetTree::prune(const Xml& top) const
{
    AnalyzerTree::prune(top);
    const auto removeBranch = [&](QStringView prefix) {
        for (Xml row : elements(top)) {
            if (row.attribute("data").view().startsWith(prefix))
                return row.detach();
        }
    };
    if (!queryVisible_)
        removeBranch(u"0^1^__NULL__^/");
    if (!worksheetVisible_) {
        removeBranch(u"1^1^__NULL__^/");
        removeBranch(u"4^1^");
    }
}

void AssetTree::validateTreeDisplayList()
{
    tree().invalidateTree();
}

Ref<RefreshTreeEvent> AssetTree::refreshEvent() const
{
    // A tree with a repository names the folders open in that one, since its own show only a part
    // of the whole.
    return make<RefreshTreeEvent>((repository_ ? *repository_.get() : *this).getExpandedNodes());
}

void AssetTree::fireChange(const Ref<AssetEvent>& change, const Observer& observer)
{
    // A change whose answer was lost may have been made all the same.
    const auto ended = [this](bool gotThrough) {
        if (!gotThrough)
            fireEvent({});
    };
    // Uses the context unchecked, so callers make sure there is one, as editEnded does.
    context()->fireAssetEvent(change, make<Outcome>(Callback<bool>(this, ended), observer));
}

void AssetTree::fireEvent(const Ref<AssetEntry>&)
{
    // The entry passed in is not used: the event names all open folders. A folder that is to be
    // loaded must therefore be open before this call.
    if (context())
        context()->fireAssetEvent(refreshEvent());
}

List<Text> AssetTree::getIDs() const
{
    const List<Text> keys = AnalyzerTree::getIDs();
    keys->items().insert(
        keys->end(),
        {u"common.composition.tree.renameForbidden", u"common.composition.tree.changeFolderForbidden",
         u"common.composition.tree.selectOneFirst", u"common.composition.tree.deleteForbidden",
         u"common.composition.tree.deleteSelected", u"common.composition.tree.removeFolder",
         u"Enter Asset Name", u"Asset Name", u"New Viewsheet", u"New Worksheet", u"Open Sheet", u"Remove",
         u"Rename", u"New Folder", u"Create New Folder", u"Folder Name"});
    return keys;
}

// ---- Menu, keys and clicks.

void AssetTree::localize()
{
    AnalyzerTree::localize();
    const auto menu = make<ContextMenu>();
    // The menu starts out empty. Its items are written for the entry selected at the time, so they
    // follow the selection.
    menu->listen(ContextMenu::MENU_SELECT, Handler(this, &AssetTree::fillMenu));
    tree().setContextMenu(menu);
}

void AssetTree::fillMenu()
{
    ContextMenu& menu = *tree().getContextMenu();
    menu.customItems.clear();
    // Moves the selection to the row the menu is for, because the items below act on the selection
    // and not on that row.
    if (const TreeRow* row = tree().currentRenderer())
        tree().setSelectedIndex(row->index());
    const Ref<AssetEntry> entry = getSelectedNode();
    // The old items are already gone, so these cases leave the menu without any of its own.
    if (!editable_ || !entry || isFixed(*entry))
        return;

    const auto add = [&](const Text& label, const Text& shortcut, auto run) {
        ContextMenuItem& item = addMenuItem(menu, label, {this, run});
        item.caption = GUITool::layoutMenu(item.caption, shortcut);
    };
    const bool isOfReport = entry->getScope() == AssetEntry::REPORT_SCOPE;
    // A worksheet that is not editable counts neither as a sheet nor as a folder here, so it gets
    // no items unless it is a root.
    const bool isSheet = entry->isViewsheet() || (entry->isWorksheet() && entry->isEditable());
    const bool isFolder = !isSheet && entry->isFolder() && entry->isEditable();

    if (isSheet)
        add(u"Open Sheet", {}, [this] { openSheets(); });
    // A root may take a new folder without being editable itself, except in the report and query
    // scopes.
    if (isFolder || (entry->isRoot() && !isOfReport && entry->getScope() != AssetEntry::QUERY_SCOPE))
        add(u"New Folder", {}, [this] { make<NewFolderAction>(context(), this)->actionPerformed(); });
    // An editable worksheet outside a report gets Open Sheet, Rename, Remove and New Viewsheet.
    // The report's worksheet folder gets New Folder at most.
    if (isSheet || (isFolder && !entry->isReportWorksheetFolder())) {
        add(u"Rename", u"F2", [this] {
            const auto rename = make<RenameEntryAction>(this);
            // Read when the item is chosen, not when the menu is filled.
            rename->selectedIndex = tree().selectedIndex();
            rename->actionPerformed();
        });
        add(u"Remove", u"Delete", [this] { removeSelected(); });
    }
    if (isSheet && entry->isWorksheet() && !isOfReport)
        add(u"New Viewsheet", {}, [this] { make<NewViewsheetAction>(context())->actionPerformed(); });
}

void AssetTree::openSheets()
{
    // The list is a copy, so opening a sheet may change the selection without upsetting the loop.
    // Selected folders are skipped.
    for (const Ref<AssetEntry>& entry : getSelectedNodes()) {
        if (entry->isSheet())
            make<OpenAction>(context(), entry)->actionPerformed();
    }
}

void AssetTree::removeSelected()
{
    make<DeleteEntryAction>(context(), this)->actionPerformed();
}

void AssetTree::keyHeard(platform::KeyEvent& event)
{
    // This handler hears keys before the tree does. While a name is being edited, Enter and Delete
    // have to reach the text field.
    if (!editable_ || tree().isEditing())
        return;
    const Ref<AssetEntry> entry = getSelectedNode();
    if (event.code == key::enter) {
        openSheets();
    } else if (event.code == key::del && !event.ctrl) {
        // The key must not also delete the objects that are selected on the sheet.
        event.stopNow();
        removeSelected();
    } else if (event.code == key::f1 + 1 && entry && entry->isEditable()) {
        event.stopNow();
        // Forced, because the mark of an earlier double click must not block a rename asked for by
        // key.
        renameEntry(tree().selectedIndex(), true);
    }
}

// A second click on the text of the selected row renames it.
void AssetTree::tapped(platform::PointerEvent& event)
{
    // Each tap withdraws the mark of an earlier double click, which would otherwise keep
    // renameEntry from starting.
    isDoubleClicked_ = false;
    const auto* row = as<TreeRow>(tree().rowOf(event.target));
    // A press that has only just selected the row does not count; the row must have been selected
    // before it. Taps with Ctrl are left to the multiple selection.
    if (!row || event.ctrl || row->index() != selectedAtPress_ || tree().selectedIndex() != selectedAtPress_)
        return;
    const Ref<AssetEntry> entry = getSelectedNode();
    const double x = row->stageToLocal(event.stage).x;
    // Both bounds are in the row's own coordinates. With a label from 40 to 120, a tap at 60
    // counts, while one at 20 or 130 does not.
    const bool isOnText = x >= row->labelX() && x <= row->widthFor(*row->item().object<platform::TreeItem>());
    // Repository folders are left out of this way only: an editable one can still be renamed with
    // F2 or from the menu.
    if (!isOnText || !entry || !entry->isEditable() || isFixed(*entry) || entry->isRepositoryFolder() ||
        entry->isReportWorksheetFolder())
        return;
    // By then, the row may show another entry, or the second half of a double click may be under way.
    Tool::invokeLater(Callback<>(this,
                                 [this, entry] {
                                     // Not forced, so renameEntry also gives up if a double click
                                     // has come in the meantime.
                                     if (entry->equals(getSelectedNode()) &&
                                         !platform::Stage::current()->pointer().isDown())
                                         renameEntry(tree().selectedIndex());
                                 }),
                      kRenameDelay);
}

void AssetTree::doubleTapped(platform::PointerEvent& event)
{
    if (!tree().rowOf(event.target))
        return;
    // Set in layout mode too, so that a rename waiting from the first click is dropped even though
    // nothing opens.
    isDoubleClicked_ = true;
    if (!ContextManager::isLayoutMode())
        openSheets();
}

// ---- Renaming.

void AssetTree::renameEntry(int row, bool forced)
{
    const Ref<AssetEntry> entry = getEntry(tree().itemAt(row));
    if (!editable_ || !entry || (!forced && isDoubleClicked_))
        return;
    tree().edit(row);
    // The tree may decline to edit the row, and the editor is then not touched.
    if (!tree().isEditing())
        return;
    // Each edit starts with a fresh flag, or editEnded would ignore its result.
    hasEditEnded_ = false;
    // Replaces the shown text, which may be a translation. editEnded compares with the same name,
    // so an untouched field sends nothing.
    tree().editor().setText(ownName(*entry));
    tree().editor().field().selectAll();
}

void AssetTree::editEnded(platform::EditEvent& event)
{
    event.cancel();
    const Ref<AssetEntry> entry = getEntry(tree().itemAt(event.rowIndex));
    const Text name = Tool::trimString(event.text);
    // The exchange stands first, so the flag is set whatever the other checks say, and a second
    // end of the same edit does nothing.
    if (std::exchange(hasEditEnded_, true) || !context() || !entry || !entry->isEditable() ||
        name == ownName(*entry))
        return;

    // Covers folders with an open sheet inside, whose path the rename would change.
    if (isOpened(*entry, *context()))
        return AlertManager::alert(ContextManager::getString(u"common.composition.tree.renameForbidden"));
    // A folder's name has to pass both checks, a sheet's only the second.
    if ((!entry->isFolder() || AlertManager::isValidIdentifier(name, false, true, true)) &&
        AlertManager::isValidIdentifier(name, false, true, true, AlertManager::SHEET_NAME)) {
        const bool hasAlias = entry->getAlias().isFilled();
        fireChange(make<RenameAssetEvent>(entry, name, refreshEvent(), hasAlias));
    }
}

// ---- Revealing.

void AssetTree::setSelectedPath(const std::vector<Ref<AssetEntry>>& entries)
{
    // Starts a new selection. Entries are found at different times, and each one found joins those
    // in this list.
    revealed_.clear();
    for (const Ref<AssetEntry>& entry : entries)
        reveal(entry, {}, 0);
}

// Opens the tree step by step until the entry is visible. `nearest` is the row that the last step has opened.
void AssetTree::reveal(const Ref<AssetEntry>& entry, const Text& nearest, int misses)
{
    const auto rowOf = [this](const Ref<AssetEntry>& wanted) {
        return findRow(tree().root(), [&](const AssetEntry& each) { return each.equals(wanted); });
    };
    const auto again = [&](const Text& opened, int missed) {
        Tool::invokeLater(Callback<>(this, [=, this] { reveal(entry, opened, missed); }), kRevealDelay);
    };

    if (const Xml found = rowOf(entry)) {
        openFoldersAround(found);
        tree().setOpen(found, true);
        revealed_.push_back(entry);
        std::vector<Xml> rows;
        // Looks up every revealed entry again, because a new model may have replaced the rows
        // found in earlier rounds.
        std::ranges::transform(revealed_, std::back_inserter(rows), rowOf);
        setSelectedNodes(rows);
        return tree().scrollToRow(tree().indexOf(found));
    }
    // While an answer is still due, the round is repeated without counting as a miss. The first
    // round has no nearest row and does not wait.
    if (nearest && context() && context()->isEventPending())
        return again(nearest, misses);

    const Xml row = nearestRow(*entry);
    const Text opened = row ? row.attribute("data") : Text();
    // Counts rounds that end at the same row. If "A" is nearest three times running, misses goes
    // 0, 1, 2 and the third round gives up. A closer row sets it back to 0.
    misses = opened && opened == nearest ? misses + 1 : 0;
    if (misses >= kMostMisses)
        return;
    if (row) {
        openFoldersAround(row);
        tree().setOpen(row, true);
        again(opened, misses);
    }
    // Comes after setOpen, so the request names the folder just opened. Without any row on the
    // way, it is sent once and no further round follows.
    fireEvent(entry);
}

Xml AssetTree::nearestRow(const AssetEntry& entry) const
{
    // Local worksheets and queries are looked for under their special folders first; the walk up
    // the parents is skipped if such a folder has a row.
    Xml row = findRow(tree().root(), [&](const AssetEntry& each) {
        return (entry.isLocalWorksheet() && each.isReportWorksheetFolder()) ||
               (entry.isLocalQuery() && each.isLocalQueryFolder());
    });
    // Goes from the inside out and stops at the first parent with a row. For "a/b/c", with a row
    // for "a" only, "b" fails and "a" is returned. The result is empty if no parent has one.
    for (Ref<AssetEntry> around = entry.getParent(); around && !row; around = around->getParent())
        row = findRow(tree().root(), [&](const AssetEntry& each) { return each.equals(around); });
    return row;
}

}  // namespace fl
