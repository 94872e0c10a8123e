/*
 * Carries drags on the repository tree from the first press to the request that follows a drop. A
 * press on a row arms the trigger, and a timer scrolls the tree near its edges until the pointer
 * is let go. Once the trigger fires, the selected entries become the payload. At a drop the row
 * decides the target folder: a dragged table goes on to a dialog that asks for a name, dragged
 * entries are checked and moved together. Both ways end in fireChange() with a refresh event, so
 * no row is moved here.
 */
#include "fl/ContextManager.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/designer/tree/AssetTree.h"
#include "fl/gui/dialog/InputNameDialog.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/WinManager.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// Sets the scrolling speed too: each tick moves by one row, so a shorter delay scrolls faster.
constexpr double kEdgeDelay = 100;
// While something is dragged, the tree scrolls when the pointer is this close to its upper or lower edge, or
// this far outside.
constexpr double kEdge = 25;
constexpr double kReach = 100;

// The entries that are dragged, in the order in which they were selected. A folder can only be dragged by
// itself. Tables and queries also count as folders.
AnalyzerTree::Entries dragEntries(const std::vector<Ref<AssetEntry>>& selected)
{
    const auto entries = make<ListObject<Ref<AssetEntry>>>();
    // The size tested is that of the whole selection. With one folder and one sheet selected, the
    // folder is left out and the sheet is dragged alone.
    for (const Ref<AssetEntry>& entry : selected) {
        const bool goes = !entry->isFolder() ||
                          (selected.size() == 1 && entry->getObjProperty(u"DIMENSION_FOLDER") != u"true");
        if (goes && !entry->isRoot())
            entries->add(entry);
    }
    return entries;
}

AnalyzerTree::Entries draggedEntries()
{
    return DragManager::payload(Transferable::SELECTED_ENTRY).object<ListObject<Ref<AssetEntry>>>();
}

// The name of the dragged table, unless it is inside another one.
Text draggedAssembly()
{
    // A name such as "a/b" gives the empty text, which dragEntered() and dropped() read as no
    // table at all.
    const Ref<Transferable> payload = Transferable::dragged();
    const auto* box = as<WSObjectTransferable>(payload);
    return box && !box->getWSObjectName().view().contains(u'/') ? box->getWSObjectName() : Text();
}

// Whether the folder may receive the entry. The cases go from plain folders, which take folders
// and worksheets, to repository folders, which take their own kind and viewsheets. Any other
// target must be a report worksheet folder, and then the type of the entry does not matter.
bool takes(const AssetEntry& folder, const AssetEntry& entry)
{
    const double type = entry.getType();
    if (folder.getType() == AssetEntry::FOLDER)
        return type == AssetEntry::FOLDER || type == AssetEntry::WORKSHEET;
    if (folder.isRepositoryFolder())
        return entry.isRepositoryFolder() || type == AssetEntry::VIEWSHEET ||
               type == AssetEntry::VIEWSHEET_SNAPSHOT;
    return folder.isReportWorksheetFolder();
}

}  // namespace

// ---- While a press is held.

void AssetTree::pressed(platform::PointerEvent& event)
{
    auto* target = as<platform::DisplayObject>(event.target);
    if (platform::findAncestor<platform::ScrollBar>(target))
        return;
    selectedAtPress_ = tree().selectedIndex();
    // Only a press on a row can become a drag, while the timer below starts for a press beside the
    // rows as well.
    if (tree().rowOf(event.target))
        dragTrigger_->arm(*this);
    edgeTimer_ = make<Timer>(kEdgeDelay, 0, Callback<>(this, &AssetTree::scrollAtEdge));
    edgeTimer_->start();
    // Asked of the pointer of the stage, as the button may come up outside the tree.
    stage()->pointer().whenLetGo(*this, {this, &AssetTree::released});
}

void AssetTree::released()
{
    // This ends the scrolling; scrollAtEdge() never stops the timer itself.
    edgeTimer_ = nullptr;
}

void AssetTree::scrollAtEdge()
{
    // A tick may find the tree taken off the stage, and the pointer is reached through the stage.
    if (!isOnStage())
        return;
    const platform::Point at = stage()->pointer().placeIn(*this);
    if (at.x >= 0 && (at.x >= width() + kReach || at.y >= height() + kReach))
        return;
    // In a tree 400 high, y = 10 scrolls up by a row, y = 380 scrolls down by one, and y = 200
    // does nothing. Where the two zones overlap in a very low tree, up wins.
    const int rows = at.y < kEdge ? -1 : at.y > height() - kEdge ? 1 : 0;
    platform::Scroller& scroller = tree().scroller();
    if (rows != 0)
        scroller.setPosition({scroller.position().x, scroller.position().y + rows * tree().rowHeight()});
}

void AssetTree::startDrag()
{
    if (tree().isEditing())
        return;
    const Entries entries = dragEntries(getSelectedNodes());
    QStringList names;
    for (const Ref<AssetEntry>& entry : *entries) {
        const Text local = entry->getObjProperty(u"localStr");
        names << (local.isFilled() ? local : entry->getName()).string();
    }
    // Each entry adds one name, so no names means that dragEntries() left nothing to drag.
    if (names.isEmpty())
        return;
    // The transferable gets a copy of the list. The list under SELECTED_ENTRY is the one that
    // draggedEntries() reads at the drop.
    DragManager::start(tree(),
                       recordOf({{Transferable::FORMAT, make<AssetTransferable>(entries->copy())},
                                 {Transferable::SELECTED_ENTRY, entries}}),
                       make<DragLabel>(Text(names.join(u", ")))->picture());
}

// ---- Drops on it.

void AssetTree::dragEntered()
{
    const Entries entries = draggedEntries();
    // Only the kind of payload is judged here. Whether the row can take it is left to dropped()
    // and moveEntries().
    if (dropAllowed_ && ((entries && !entries->isEmpty()) || draggedAssembly()))
        DragManager::accept(*this);
}

void AssetTree::dropped(platform::DragEvent&)
{
    if (!context())
        return;
    context()->resetActions();
    const TreeRow* row = tree().currentRenderer();
    Ref<AssetEntry> target = row ? getEntry(row->node()) : nullptr;
    if (!target || ContextManager::isLayoutMode())
        return;

    // A table let go on a sheet goes to the folder around that sheet, except on the first row.
    // Entries get no such help: let go on a sheet, they fail the folder test below.
    const Text assembly = draggedAssembly();
    if (assembly && !target->isFolder() && row->index() > 0)
        target = target->getParent();
    if (!target || !target->isFolder() || target->getScope() == AssetEntry::QUERY_SCOPE)
        return;
    if (assembly)
        saveAssembly(assembly, target);
    else if (const Entries entries = draggedEntries())
        moveEntries(entries, row->node());
}

void AssetTree::saveAssembly(const Text& name, const Ref<AssetEntry>& folder)
{
    const Ref<TitleWindow2> window =
        WinManager::showWindow(context()->getRoot().get(), false, InputNameDialog::kClass,
                               ContextManager::getString(u"Enter Asset Name"));
    auto* dialog = as<InputNameDialog>(window);
    dialog->setDescription(u"Asset Name");
    dialog->setType(AlertManager::SHEET_NAME);

    // While the dialog is open, another sheet may come to the front.
    const IRef<WSContext> sheet = context()->getCurrentWSContext();
    const Text id = sheet ? sheet->getID() : Text();
    dialog->listen(InputNameEvent::NAME_OK, Handler(this, u"named", [=, this](Event& event) {
                       const auto& input = dynamic_cast<InputNameEvent&>(event);
                       if (input.canceled || !context())
                           return WinManager::destroyWindow(dialog);
                       // Name and folder were captured by value, so they outlast the drag. The
                       // refresh event is built only now, with the folders that are open at this
                       // moment.
                       const auto add = make<AddAssetEvent>(name, folder, input.name, refreshEvent());
                       add->setID(id);
                       fireChange(add, dialog->submission());
                   }));
}

void AssetTree::moveEntries(const Entries& entries, const Xml& row)
{
    const Ref<AssetEntry> folder = getEntry(row);
    // All entries are checked before anything is sent. If the third of three is open, the user is
    // told and the first two stay too; an unsuitable entry, or the folder itself, ends the move
    // without a message.
    for (const Ref<AssetEntry>& entry : *entries) {
        if (entry->equals(folder) || !takes(*folder, *entry))
            return;
        if (isOpened(*entry, *context()))
            return AlertManager::alert(
                ContextManager::getString(u"common.composition.tree.changeFolderForbidden"));
    }
    // Opened before refreshEvent() is called, since that event names the open folders.
    tree().setOpen(row, true);
    // Either all of them are moved or none.
    fireChange(make<ChangeAssetEvent>(folder, entries, refreshEvent()));
}

}  // namespace fl
