/*
 * Turns what is pasted, dropped or clicked in a worksheet into events, and offers two start
 * buttons while a start message is set. Pasting and dropping change no box here; they only
 * describe the wish in an event and hand it to fireAssetEvent. setStartMsg makes the buttons when
 * they are first needed and asks for a layout, and placeStartButtons gives them their places near
 * the middle of the pane.
 */
#include "fl/ContextManager.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "fl/widget/button/TitleButton.h"
#include "platform/control/DragManager.h"

namespace fl {

void WSPane::paste(AbstractGridPane& source, const List<Text>& names, const Position& cell, bool isCut)
{
    const auto event = make<CopyAssemblyEvent>(names->items(), cell);
    // The event goes out under the ID of this pane, the target, and carries the ID of the source
    // beside it, as the boxes may come from another pane.
    event->setID(getID());
    event->putFlag(u"cut", isCut);
    event->putObject(u"sourceID", source.getID());
    fireAssetEvent(event);
}

// ---- Entries of the repository.

void WSPane::dnd(platform::DragEvent& event)
{
    const auto* payload = dynamic_cast<const AssetTransferable*>(Transferable::dragged().get());
    // Only the first entry decides: a drag that starts with a component or a shape never reaches
    // the base class on entering, while its other events still do. The test for emptiness has to
    // come before at(0).
    if (event.type == on::dragEnter && payload && !payload->getAssetEntries()->isEmpty()) {
        const double type = payload->getAssetEntries()->at(0)->type;
        if (type == AssetEntry::COMPONENT || type == AssetEntry::SHAPE)
            return;
    }
    AbstractGridPane::dnd(event);
}

bool WSPane::isAssetAccepted(const Ref<AssetEntry>& entry) const
{
    return AbstractGridPane::isAssetAccepted(entry) && !entry->isViewsheet() && !entry->isVSSnapshot();
}

void WSPane::dropTreeEntries(const std::vector<Ref<AssetEntry>>& entries, platform::DragEvent& event)
{
    const std::optional<Position> cell = getGrid()->cellAt(event.stage, WSGrid::kStartShift);
    if (!cell || entries.empty())
        return;
    // The ranges are half open: a box at column 2 that is 3 columns wide covers columns 2, 3 and
    // 4, but not 5.
    const auto covers = [&](const Ref<WSObject>& box) {
        const WSObject::Cells cells = box->cells();
        return cell->x >= cells.col && cell->x < cells.col + cells.cols && cell->y >= cells.row &&
               cell->y < cells.row + cells.rows;
    };
    // A worksheet may be dropped on a box, while other entries need a free cell. Again the first
    // entry speaks for all of them.
    if (entries.front()->isWorksheet() || std::none_of(boxes_.begin(), boxes_.end(), covers))
        fireAssetEvent(make<DragAssetEvent>(make<ListObject<Ref<AssetEntry>>>(entries), *cell));
}

// ---- What an empty worksheet offers.

Ref<TitleButton> WSPane::makeStartButton(Name icon, const Text& title, Callback<> run)
{
    const auto button = make<TitleButton>(TitleButton::BIG_BUTTON);
    button->setImageSize(34);
    button->setOpacity(0.7);
    button->needAlignWithContent = true;
    button->setIcon(style(icon));
    button->setTitle(ContextManager::getString(title));
    button->listen(on::click, Handler(this, icon, [run] { run(); }));
    addChild(button);
    return button;
}

void WSPane::setStartMsg(const Text& text)
{
    AbstractGridPane::setStartMsg(text);
    // Both buttons are made together and only once, so testing uploadIcon_ is enough to know that
    // queryIcon_ exists too. Later calls only show or hide them.
    if (text && !uploadIcon_) {
        uploadIcon_ = makeStartButton(u"uploadIcon", u"Upload File", [this] {
            const auto event = make<NewEmbeddedTableEvent>(Position(1, 1), Dimension(1, 3));
            event->putFlag(u"uploadFile", true);
            fireAssetEvent(event);
        });
        queryIcon_ = makeStartButton(u"queryIcon", u"Database Query", [this] {
            if (const Ref<AnalyzerAction> action =
                    ActionCatalog::make(u"NewSQLQueryAction", getAnalyzerContext().get()))
                action->actionPerformed();
        });
    }
    if (!uploadIcon_)
        return;
    uploadIcon_->setVisible(bool(text));
    // The permission is read at this moment and setPermission refreshes nothing, so a new
    // permission shows only after the next call with a text.
    queryIcon_->setVisible(text && !permission_.view().contains(u"PhysicalTable;"));
    requestLayout();
}

void WSPane::placeStartButtons()
{
    if (!uploadIcon_ || !uploadIcon_->isVisible())
        return;
    // In a pane 800 wide the upload button starts at 400 - 80 = 320 when both are shown, and at
    // 360 when it is alone. If it is 100 wide, the query button follows at 320 + 100 + 40 = 460.
    uploadIcon_->move(width() / 2 - (queryIcon_->isVisible() ? 80 : 40), height() / 2 + 20);
    queryIcon_->move(uploadIcon_->x() + uploadIcon_->preferredWidth() + 40, uploadIcon_->y());
}

void WSPane::newExpression(const Text& name, const Ref<ColumnInfo>& column)
{
    const Ref<WSDataTable> table = getTable(name);
    if (!table)
        return;
    setSelectedObject(table, false);
    table->editExpression(column);
}

}  // namespace fl
