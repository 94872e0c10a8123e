/*
 * Shows one place of a table's data and is moved to other places while the table scrolls. The
 * table calls show first, since the picture, link and tip methods work with the place and size set
 * there; whatever belongs to the old place is dropped at that moment. Changes of selection,
 * cursor, note and hover just request a layout, and update then paints them. The cell also makes
 * the tips for the pointer and starts the drag of its column. The table is held weakly, so code
 * that may run late checks it.
 */
#include "fl/gui/vs/object/table/cell/TableCell.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/output/ServerPictures.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "fl/util/Codings.h"
#include "fl/util/Marks.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/tools/DisplayTools.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/DragManager.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::numberText;

namespace {

constexpr std::uint32_t kNoteColour = 0xFF5555;
// Length of the two sides of the note's corner mark, before scaling.
constexpr double kNoteSize = 6;

Text heading(const Text& key)
{
    return u"<font face=\"Arial\" size=\"11px\" color=\"#494A57\"><b>" + ContextManager::getString(key) +
           u":</b></font>\n";
}

// Prefers the caption of the attribute inside the first column, then the column's attribute name,
// then the fallback, which is the text of the cell.
Text dragLabelOf(const DataColumnTransferable& payload, const Text& fallback)
{
    const DataColumns columns = payload.getDataColumns();
    if (columns.empty() || !columns.front().getDataRef())
        return fallback;
    const Ref<DataRef>& ref = columns.front().getDataRef();
    const auto* column = as<ColumnRef>(ref);
    const auto* attribute = column ? as<AttributeRef>(column->getDataRef()) : nullptr;
    return attribute && attribute->getCaption() ? attribute->getCaption()
                                                : ref->getAttribute().orElse(fallback);
}

}  // namespace

TableCell::TableCell(BaseTable* table) : table_(table)
{
    setPassesPresses(true);
    setCopyEnabled(true);
}

BaseTable& TableCell::table() const
{
    return *table_.operator->();
}

void TableCell::clear()
{
    column_.reset();
    marks_.reset();
    VSCell::clear();
}

// ---- What it shows.

void TableCell::show(CellPlace place, const platform::Rect& box)
{
    if (place != place_) {
        // Runs while place_ is still the old one, so a subclass can close its editor for the row
        // it was opened on.
        leavePlace();
        place_ = place;
        // Removes the old picture at once, so it isn't seen at the new place until setImage loads
        // the next one.
        if (isImage_)
            loadImage({});
        setHyperlinkTip({});
        setFlownOver(false);
    }
    move(box.x, box.y);
    setActualSize(box.width, box.height);
    setVisible(!box.isEmpty());
}

void TableCell::putAside()
{
    // place_ is kept. If the cell is later shown at the same place, show only sets its box.
    leavePlace();
    setSelected(false);
    setVisible(false);
}

void TableCell::setImage(bool isImage)
{
    // HTML text takes precedence over a picture. The old state is kept in wasImage, so a cell that
    // stops being a picture is emptied by loading an empty address.
    const bool wasImage = std::exchange(isImage_, isImage && !isUseHtmlText());
    if (isUseHtmlText())
        setPermittedEdit(table().isPermitted(GridObject::EDIT));
    if (isImage_ || wasImage)
        loadImage(isImage_ && isVisible() ? imageAddress() : Text());
}

Text TableCell::imageAddress() const
{
    // The server counts rows from the start of the data, so the model's offset is added: row 3
    // with an offset of 100 asks for row 103. The timestamp makes a later request differ from an
    // earlier one for the same cell.
    return drawnImageURL(table(), u"&row=" + numberText(place_.row + table().getModel()->getRowOffset()) +
                                      u"&col=" + numberText(place_.col) + u"&width=" +
                                      numberText(std::trunc(width()) - 1) + u"&height=" +
                                      numberText(std::trunc(height()) - 1) + u"&timestamp=" +
                                      numberText(std::trunc(platform::Clock::now())));
}

Position TableCell::getAnnotationPosition() const
{
    // The centre of the cell. With the table at (100, 50), a title row of 20 and a cell of 60 by
    // 20 at (30, 40), the result is (160, 120).
    const Position origin = table().getVSObject().getPixelPosition();
    return {std::floor(origin.x + x() + width() / 2),
            std::floor(origin.y + table().getTitleRowHeight() + y() + height() / 2)};
}

void TableCell::setHasHyperlink(bool has)
{
    hasHyperlink_ = has;
    // Uses the row, so the place must be set before. Cells with a negative row can't be copied
    // either.
    setCopyEnabled(!has && place_.row >= 0);
}

List<Ref<HyperlinkEntry>> TableCell::hyperlinks() const
{
    const ViewsheetTableModel* model = hasHyperlink_ && table_ ? table_->getModel() : nullptr;
    return model ? model->getHyperlinks(place_.row, place_.col) : make<ListObject<Ref<HyperlinkEntry>>>();
}

void TableCell::addEditor(platform::Component& editor)
{
    constexpr double kUsualSize = 11;
    const std::optional<ZandleFont> font = getFormat() ? getFormat()->getFont() : std::nullopt;
    // A font size from the format is used as it is; just the usual size is multiplied by the scale
    // here.
    editor.setStyle(u"fontSize", font ? font->getSize() : kUsualSize * markScaleOf(table()));
    editor.setStyle(u"markScale", markScaleOf(table()));
    editor.setStyle(u"paddingLeft", 2 * markScaleOf(table()));
    addChild(&editor);
    requestLayout();
}

// ---- Marks.

void TableCell::setSelected(bool selected)
{
    // A layout is requested on a real change only, since the table may set the same state again
    // and again.
    if (std::exchange(isSelected_, selected) != selected)
        requestLayout();
}

void TableCell::setCursor(bool isHere)
{
    if (std::exchange(hasCursor_, isHere) != isHere)
        requestLayout();
}

void TableCell::setFlownOver(bool is)
{
    if (std::exchange(isFlownOver_, is) != is)
        requestLayout();
}

void TableCell::setNote(const Text& note)
{
    if (note == note_)
        return;
    note_ = note;
    // A tip that is open at this moment would still show the removed note, so it is hidden too.
    if (!note) {
        setToolTip({});
        hideToolTip(*this);
    }
    requestLayout();
}

void TableCell::update(double width, double height)
{
    VSCell::update(width, height);
    // The frame of the cursor is part of the background, below the text.
    if (hasCursor_) {
        GUITool::drawExplicitFocus(surface(), 1, 1, width - 2, height - 2);
        forgetSurface();
    }
    // An existing marks_ is painted even when no mark is left, because this is what wipes the last
    // one off.
    if (marks_ || isSelected_ || isFlownOver_ || note_)
        paintMarks();
}

void TableCell::paintMarks()
{
    if (!marks_) {
        marks_ = make<platform::Shape>();
        marks_->setTakesPointer(false);
        addChild(marks_);
    }
    platform::Surface& surface = marks_->surface();
    surface.clear();
    GUITool::activate(*marks_);

    const double scale = markScaleOf(table());
    if (note_) {
        surface.fill(kNoteColour);
        // A triangle in the upper right corner. For a width of 100 and a scale of 1 it joins (94,
        // 0), (100, 0) and (100, 6).
        surface.moveTo(width() - kNoteSize * scale, 0);
        surface.lineTo(width(), 0);
        surface.lineTo(width(), kNoteSize * scale);
        surface.endFill();
    }
    if (isSelected_ || isFlownOver_) {
        // The frame has the flyover colour if the cell filters and there are views to be filtered,
        // otherwise the colour of a selection.
        const bool filters = isFlyoverCell() && TipUtil::hasFlyoverViews(table_.get());
        surface.lineStyle({.width = 2 * scale, .colour = filters ? marks::kFlyover : marks::kSelected});
        surface.rect(scale, scale, width() - 2 * scale, height() - 2 * scale);
    }
}

// ---- Tips. They are made for the cell that is touched, not for all that are painted.

void TableCell::showTips()
{
    BaseTable& view = table();
    // One tip wins: a note comes before the table's data tip, and that before the cell's own tip.
    // A cell with links keeps its own tip even in a table with a data tip view.
    if (note_) {
        showNote();
    } else if (view.isDataTipView() && !hasHyperlink_) {
        setOutsideToolTip({});
    } else if (const Text tip = view.getCellTip(*this); tip.isFilled()) {
        setHyperlinkTip(tip);
        setToolTip(tip);
    }

    // Separate from the tips above: the data tip needs a cell that has text and filters, and one
    // left from another cell is hidden otherwise.
    if (!getText().isFilled() || !isFlyoverCell())
        return hideDataTip();
    view.showDataTip(getFlyoverConditions({place_}));
    if (TipUtil::hasFlyoverViews(&view) && !TipUtil::hasAnchoredFlyout(view.getVSContext(), view.tableInfo()))
        setFlownOver(true);
}

void TableCell::showNote()
{
    const Text linkTip = table().isInPlace() ? Text() : table().getCellTip(*this);
    const Text text = isUseHtmlText() ? getText() : Tool::escapeHtmlText(getText());
    // The cell's text is repeated only if it is cut off, followed by the link tip if there is one.
    // If nothing remains, the note is shown alone without headings.
    const Text body = !isCut() ? linkTip : linkTip.isFilled() ? text + u"\n" + linkTip : text;
    setHyperlinkTip({});
    setOutsideToolTip(body.isFilled() ? heading(u"Note") + note_ + u"\n" + heading(u"ToolTip") + body
                                      : note_);
    showToolTip(*this);
}

void TableCell::hideDataTip()
{
    // The table may be gone when the pointer leaves, so it is checked here, unlike in showTips.
    if (table_)
        table_->hideDataTip(true);
    setFlownOver(false);
}

bool TableCell::isFlyoverCell() const
{
    return table().isFilter(place_);
}

Text TableCell::getFlyoverConditions(const CellPlaces& cells)
{
    QStringList conditions;
    // Pairs are joined by semicolons without one at the end; no cells give an empty text.
    for (const auto [row, col] : cells)
        conditions << (numberText(row) + u"X" + numberText(col)).string();
    return Text(conditions.join(u';'));
}

// ---- Dragging its column.

bool TableCell::canBeDragged() const
{
    const BaseTable& view = table();
    // In range selection a press beside the text starts a range, so just a press on the text can
    // drag.
    const bool drawsRange = view.isRangeSelection() && !isMouseOnText();
    return !view.isPermitted(GridObject::VIEW) && !drawsRange && !view.isResizeBoxResizing() &&
           !isEditing() && !view.isEmbedded() && !view.isScrolling();
}

Ref<Transferable> TableCell::getDragObject() const
{
    return column_ ? make<VSTableColumnTransferable>(table().tableInfo(), column_) : nullptr;
}

void TableCell::startDrag()
{
    const Ref<Transferable> payload = table().isResizing() ? nullptr : getDragObject();
    if (!payload)
        return;
    // Registered before the drag starts, so its end can't be missed.
    listen(platform::on::dragComplete, Handler(this, &TableCell::dragCompleted));
    // The cast isn't checked. An override of getDragObject has to return a DataColumnTransferable
    // or null.
    const Text label = dragLabelOf(*as<DataColumnTransferable>(payload), getText());
    platform::DragManager::start(*this,
                                 recordOf({{Transferable::FORMAT, payload},
                                           {Transferable::FROM_TREE, u"false"},
                                           {Transferable::FROM_ASSEMBLY, table().getName()}}),
                                 make<DragLabel>(label)->picture());
}

void TableCell::dragCompleted(platform::DragEvent& event)
{
    // removeColumn does the actual work, so it stands last and runs only for a move while the
    // table and its info exist. The event is sent if it returns true.
    if (event.action == platform::DragAction::move && table_ && table_->tableInfo() &&
        table_->removeColumn(*this))
        table_->fireAssetEvent(make<ApplyVSAssemblyInfoEvent>(table_->getAssemblyInfo(), true));
}

}  // namespace fl
