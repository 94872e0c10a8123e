#include "fl/gui/ws/table/WSEmbeddedTable.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/Outcome.h"
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/cell/editor/ValueEditor.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/action/BoxActions.h"
#include "fl/gui/ws/table/DataCells.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/EventQueue.h"
#include "fl/util/TypedValue.h"
#include "fl/widget/menu/MenuItems.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/text/UITextField2.h"
#include "fl/widget/tools/DisplayTools.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/control/window/PressBeside.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kSendDelay = 100;
// After this delay the rows that an answer brings are shown.
constexpr double kReleaseDelay = 200;

void cancel(Ref<Timer>& timer)
{
    if (timer)
        std::exchange(timer, {})->stop();
}

}  // namespace

// ---- A cell.

EmbeddedDataCellComponent::EmbeddedDataCellComponent(WSEmbeddedTable& table, int row, int col)
    : DataCellComponent(row, col), table_(&table)
{
    content().setStyleName(u"boxCell");
    setHitWhole(true);
    setContextMenu(make<ContextMenu>());
    getContextMenu()->listen(ContextMenu::MENU_SELECT, Handler(this, &EmbeddedDataCellComponent::fillMenu));
}

List<Text> EmbeddedDataCellComponent::ids()
{
    return listOf<Text>({u"Insert Row", u"Append Row", u"Remove Row", u"Delete Row"});
}

void EmbeddedDataCellComponent::fillMenu()
{
    WSEmbeddedTable* table = table_.get();
    // An answer may have replaced the cell and moved its row by the time the user chooses.
    const SeenRow seen{table->current() + row, std::make_shared<RowTexts>(table->getModel()->textsFrom(0))};
    using Change = WSEmbeddedTable::RowChange;
    const auto changing = [&](Change change) {
        return Callback<>(table, [table, seen, change] { table->changeRow(seen, change); });
    };

    ContextMenu& menu = *getContextMenu();
    menu.customItems.clear();
    const bool areKnown = table->areRowsKnown() && table->getModel()->isRowLoaded(seen.number);
    addMenuItem(menu, u"Insert Row", changing(Change::insert), areKnown);
    addMenuItem(menu, u"Append Row", changing(Change::append), areKnown);
    addMenuItem(menu, u"Remove Row", changing(Change::remove), areKnown && table->getRowCount() != 1);
}

// ---- The table.

WSEmbeddedTable::WSEmbeddedTable() : editor_(make<ValueEditor>()) {}

void WSEmbeddedTable::createChildren()
{
    WSDataTable::createChildren();
    editor_->textTF->setStyleName(u"boxEditor");
    editor_->textTF->setStyle(u"borderVisible", false);
    editor_->setVisible(false);
    editor_->setEvent(EDITOR_EVENT);
    editor_->setPropertyChangeListener({this, &WSEmbeddedTable::propertyChange});
    // The list of earlier entries listens first, as it takes an Escape for itself.
    editor_->textTF->listen(on::keyDown, Handler(this, &WSEmbeddedTable::keyHeard));
    for (const bool capture : {true, false})
        listen(on::keyDown, Handler(this, &WSEmbeddedTable::keyAhead), {.capture = capture});
    listen(on::press, Handler(this, u"elsewhere", [this] { isCellAwaited_ = false; }), {.capture = true});
    addChild(editor_);

    scrollBar().listen(on::change, Handler(this, &WSEmbeddedTable::endEdit));
    listen(on::release, Handler(this, u"resized", [this] {
               if (isColumnResize())
                   stopEditing();
           }));
}

void WSEmbeddedTable::clear()
{
    stopEditing();
    cancel(releasing_);
    WSDataTable::clear();
}

Actions WSEmbeddedTable::getActions()
{
    Actions actions = WSDataTable::getActions();
    actions.push_back(make<ImportCSVAction>(getContext(), getName()));
    return actions;
}

Ref<platform::Component> WSEmbeddedTable::createCellComponent(int row, int col)
{
    return make<EmbeddedDataCellComponent>(*this, row, col);
}

void WSEmbeddedTable::setColumnInfo(const Ref<ItemList>& infos)
{
    std::erase_if(typed_, [](const auto& edit) { return edit.second.isAccepted; });
    std::erase_if(moved_, [](const Move& move) { return !move.underWay; });
    dataCells().clear();
    WSDataTable::setColumnInfo(infos);
    releaseLater();
}

void WSEmbeddedTable::decorate(WSCell::Look& look, int row, int col) const
{
    if (const auto edit = typed_.find({row, col}); edit != typed_.end())
        look.text = edit->second.text;
}

void WSEmbeddedTable::paintData()
{
    WSDataTable::paintData();
    seeToDueChanges();
    if (!edited_ || !isTextAwaited_ || !getModel() || !getModel()->isRowLoaded(edited_->row))
        return;
    isTextAwaited_ = false;
    if (const CellComponent* view = viewOf(*edited_); view && editor_->textTF->text().isEmpty()) {
        editor_->showEditor(view->data());
        editor_->requestFocus();
    }
}

void WSEmbeddedTable::resetContent()
{
    WSDataTable::resetContent();
    const CellComponent* view = edited_ && keepsScrollPos() ? viewOf(*edited_) : nullptr;
    view ? placeEditor(*view) : endEdit();
}

bool WSEmbeddedTable::setSelected(bool selected, bool part, bool withContainer)
{
    if (selected != isSelected())
        stopEditing();
    return WSDataTable::setSelected(selected, part, withContainer);
}

bool WSEmbeddedTable::isColumnEditable(int col) const
{
    return col < getColumnCount() && !getColumnInfo()[std::size_t(col)]->getColumnRef()->isExpression();
}

CellComponent* WSEmbeddedTable::viewOf(const Cell& cell) const
{
    const bool exists = cell.row < getRowCount() && cell.col < getColumnCount();
    return exists ? dynamic_cast<CellComponent*>(dataCells().at(cell.row - current(), cell.col)) : nullptr;
}

bool WSEmbeddedTable::areRowsKnown() const
{
    return !awaitsCells() || (!moved_.empty() && getContext()->changes()->moves() == lastMove_);
}

// They wait until nobody types any more, and go ahead of a save.
void WSEmbeddedTable::seeToDueChanges()
{
    const auto changeRows = [this] {
        if (edited_ || next_)
            return;
        for (const Callback<>& change : std::exchange(dueChanges_, {}))
            change();
    };
    if (!dueChanges_.empty())
        EventQueue::getEventQueue().addEvent(u"due changes", {this, changeRows}, 0);
}

// The server names rows only by their numbers. What was inserted or removed before, but doesn't show yet, has
// moved them.
std::optional<int> WSEmbeddedTable::numberOf(const SeenRow& seen) const
{
    std::optional<int> row = seen.findIn(getModel()->textsFrom(0), true);
    for (const Move& move : moved_) {
        if (!row || (move.step < 0 && *row == move.row))
            return {};
        *row += *row >= move.row ? move.step : 0;
    }
    return row;
}

void WSEmbeddedTable::changeRow(SeenRow seen, RowChange change)
{
    stopEditing();
    // A sheet that is about to close has no changes any more.
    const SheetChanges* account = getContext() ? getContext()->changes() : nullptr;
    if (!getModel() || !account)
        return;
    // A row is known by what it holds, which may be on its way again.
    if (seen.number < getRowCount() && !getModel()->isRowLoaded(seen.number)) {
        // What can't be done any more keeps no save waiting.
        getModel()->whenLost({this, [this] { const auto dropped = std::exchange(dueChanges_, {}); }});
        getModel()->getValueAt(seen.number, 0);
        // An undo or a sort that leaves meanwhile moves the rows once more.
        const int moves = account->moves();
        return dueChanges_.push_back(
            {this, [=, this, turn = RowsWait::beforeSaves(getContext())] {
                 const SheetChanges* present = getContext() ? getContext()->changes() : nullptr;
                 if (present && (present->moves() == moves || present->moves() == lastMove_))
                     changeRow(seen, change);
             }});
    }
    const bool removes = change == RowChange::remove;
    std::optional<int> row = numberOf(seen);
    // In the place of a row that has gone, the new one comes behind the next one above.
    while (!row && !removes && seen.number > 0 && getModel()->isRowLoaded(seen.number - 1)) {
        --seen.number;
        row = numberOf(seen);
        change = RowChange::append;
    }
    if (!row && (removes || seen.number > 0))
        return;
    const bool appends = row && change == RowChange::append;
    const int number = row.value_or(0);
    const Ref<AssetEvent> event = removes ? Ref<AssetEvent>(make<DeleteDataEvent>(getName(), u"row", number))
                                          : make<InsertDataEvent>(getName(), u"row", number, !appends);
    const auto ended = [this, event = event.get(), edit = ++lastNumber_](bool gotThrough) {
        if (!gotThrough)
            takeBackMove(event);
        isAccepted_ = edit == lastNumber_;
        releaseLater();
    };
    const auto outcome = make<Outcome>(Callback<bool>(this, ended));
    moved_.push_back({number + appends, removes ? -1 : 1, event, outcome});
    // The rows in sight stay there, so that the next one can be changed at the same place.
    cancel(releasing_);
    isAccepted_ = false;
    setKeepScrollPos(true);
    getContext()->fireAssetEvent(event, outcome);
    lastMove_ = getContext()->changes()->moves();
}

// Those behind it still wait, and have counted on it.
void WSEmbeddedTable::takeBackMove(const AssetEvent* failed)
{
    auto move = std::ranges::find(moved_, failed, [](const Move& each) { return each.event.get(); });
    if (move == moved_.end())
        return;
    Move gone = *move;
    for (move = moved_.erase(move); move != moved_.end(); ++move) {
        const int row = int(move->event->getNumber(u"index"));
        const int step = row >= gone.row ? gone.step : 0;
        move->event->putNumber(u"index", row - step);
        move->row -= step;
        // The next one counts from the rows as this one leaves them.
        gone.row += move->row < gone.row ? move->step : 0;
    }
}

// ---- Where the editor stands.

void WSEmbeddedTable::clickWSObject(PointerEvent& event)
{
    WSDataTable::clickWSObject(event);
    if (scrollBar().isVisible())
        endEdit();
    if (isIconized())
        return;
    cancelMove();
    // An answer may just have taken the cells away.
    platform::validateNow(*this);
    const auto* target = as<platform::DisplayObject>(event.target);
    const std::optional<DataCells::Place> place = dataCells().placeAt(event.stage);
    if (!place || (target && target->isInside(&scrollBar())))
        stopEditing();
    else
        addEditor({current() + place->row, place->col});
}

void WSEmbeddedTable::cancelMove()
{
    cancel(moving_);
    if (!std::exchange(next_, {}))
        return;
    releaseLater();
    seeToDueChanges();
}

void WSEmbeddedTable::moveOn()
{
    const Cell next = *next_;
    cancelMove();
    // An answer may just have taken the cells away.
    platform::validateNow(*this);
    moveEditor(next);
}

// A quick hand doesn't wait for the editor, and its keys are no shortcuts of the box. Neither are the keys
// after an alert, which hands the focus back to the box, and a Delete that is to clear a cell.
void WSEmbeddedTable::keyAhead(platform::KeyEvent& event)
{
    const bool isForCell = edited_ || (isCellAwaited_ && event.code == platform::key::del);
    if (!next_ && !(isForCell && event.target.get() == this))
        return;
    event.take(*this);
    event.stopNow();
    event.cancel();
    if (next_)
        moveOn();
    if (!edited_)
        return;
    editor_->textTF->focusPart()->setFocus();
    if (platform::FocusManager::focused() == editor_->textTF->focusPart())
        platform::Keyboard::press(event.code, event.character, {event.ctrl, event.shift, event.alt});
}

void WSEmbeddedTable::moveEditor(Cell cell)
{
    // Columns beyond the box's edge have nothing to type in.
    const int columns = std::min(getColumnCount(), dataCells().renderedColumns());
    const auto editableFrom = [&](int col) {
        while (col < columns && !isColumnEditable(col))
            ++col;
        return col;
    };

    bool isWrapped = false;
    const auto nextRow = [&] {
        isWrapped = cell.row + 1 >= getRowCount();
        cell = {isWrapped ? cell.row : cell.row + 1, 0};
    };
    if (cell.col >= columns)
        nextRow();
    if (cell.col = editableFrom(cell.col); cell.col >= columns)
        nextRow();
    if (cell.row >= getRowCount()) {
        cell = {0, editableFrom(cell.col + 1 == columns ? 0 : cell.col + 1)};
        if (cell.col >= columns)
            return;
        isWrapped = true;
    }

    if (cell.row >= current() + getVisibleRowCount())
        scrollBar().userMove(current() + 1);
    else if (isWrapped && cell.row < current())
        scrollBar().userMove(cell.row);
    addEditor(cell);
}

void WSEmbeddedTable::addEditor(const Cell& cell)
{
    const CellComponent* view = viewOf(cell);
    if (!view || !isColumnEditable(cell.col) || edited_ == cell)
        return;
    isCellAwaited_ = awaitsCells();
    if (isCellAwaited_)
        return askForLostCells();
    endEdit();
    edited_ = cell;
    setKeepScrollPos(true);
    editor_->setToolTip(getColumnInfo()[std::size_t(cell.col)]->getFormat().orElse(u""));
    placeEditor(*view);
    isTextAwaited_ = !getModel()->isRowLoaded(cell.row);
    editor_->showEditor(view->data());
    editor_->setVisible(true);
    editor_->requestFocus();
    if (stage())
        stage()->listen(on::press, Handler(this, &WSEmbeddedTable::pressHeard), {.capture = true});
}

void WSEmbeddedTable::placeEditor(const CellComponent& view)
{
    editor_->move(view.x(), view.y() - 1);
    editor_->setExplicitSize(view.width(), view.height() + 2);
    GUITool::activate(*editor_);
}

// ---- The end of an edit.

void WSEmbeddedTable::stopEditing()
{
    cancelMove();
    endEdit();
    sendWaiting();
}

void WSEmbeddedTable::endEdit()
{
    if (edited_)
        editor_->stopEditing();
    hideEditor();
}

void WSEmbeddedTable::hideEditor()
{
    if (!std::exchange(edited_, {}))
        return;
    editor_->hideEditor();
    editor_->setVisible(false);
    releaseLater();
    seeToDueChanges();
}

void WSEmbeddedTable::keyHeard(platform::KeyEvent& event)
{
    if (event.code != platform::key::escape)
        return;
    event.take(*this);
    hideEditor();
}

// Buttons take no focus, and what they send must come behind the edit. The buttons of the table's own columns
// are among them.
void WSEmbeddedTable::pressHeard(PointerEvent& event)
{
    auto* target = as<platform::DisplayObject>(event.target);
    if (!platform::isPressBeside(event) ||
        (target && (GUITool::isOwner(editor_.get(), target) || target->isInside(&scrollBar()) ||
                    (target->isInside(this) && dataCells().placeAt(event.stage)))))
        return;
    stopEditing();
    if (stage())
        stage()->unlisten(on::press, Handler(this, &WSEmbeddedTable::pressHeard), true);
}

void WSEmbeddedTable::propertyChange(const Text& name, const Text& oldValue, const Text& newValue)
{
    if (!edited_ || !name.view().startsWith(EDITOR_EVENT))
        return;
    const Cell cell = *edited_;
    hideEditor();
    const Text type = getColumnInfo()[std::size_t(cell.col)]->getColumnRef()->getDataType();
    const Text value = newValue == oldValue ? newValue : typedValue(newValue, type);
    if (!value)
        return AlertManager::alert(ContextManager::getString(ColumnOption::DEF_ERROR_MESSSAGE));
    if (newValue != oldValue)
        commit(cell, value);

    const bool goesDown = name.view().endsWith(ZandleConstants::NEXT_SUFFIX);
    const bool goesRight = name.view().endsWith(ZandleConstants::RIGHT_SUFFIX);
    if (!goesDown && !goesRight)
        return;
    cancelMove();
    next_ = {cell.row + goesDown, cell.col + goesRight};
    moving_ = Tool::invokeLater2({this, &WSEmbeddedTable::moveOn}, 0);
}

void WSEmbeddedTable::commit(const Cell& cell, const Text& text)
{
    if (!getContext() || cell.row >= getRowCount() || cell.col >= getColumnCount())
        return;
    sendWaiting();
    typed_[cell] = {text, ++lastNumber_};
    waiting_ = cell;
    EventQueue::getEventQueue().addEvent(u"send " + textOf(lastNumber_),
                                         {this, &WSEmbeddedTable::sendWaiting}, kSendDelay);
    cancel(releasing_);
    isAccepted_ = false;
    setKeepScrollPos(true);
    paintData();
    // The change is marked before the answer, so that a tab that is closed meanwhile asks whether to save.
    getContext()->setChanged(true);
}

void WSEmbeddedTable::sendWaiting()
{
    const std::optional<Cell> waiting = std::exchange(waiting_, {});
    if (!waiting || !getContext())
        return;
    const Cell cell = *waiting;
    const Text text = typed_[cell].text;
    const int number = typed_[cell].number;
    // An answer with a warning, too, says that the table doesn't hold the value.
    const auto answered = [=, this](const Value& level) {
        editEnded(cell, number, looseEquals(level, ZandleConstants::OK));
    };
    const auto ended = [=, this](bool gotThrough) {
        if (!gotThrough)
            editEnded(cell, number, false);
    };
    getContext()->fireAssetEvent(
        make<EditTableDataOverEvent>(getName(), text, Position(cell.col, cell.row + 1)),
        make<Outcome>(Callback<bool>(this, ended),
                      make<AnswerObserver>(u"level", Callback<const Value&>(this, answered))));
}

void WSEmbeddedTable::editEnded(const Cell& cell, int number, bool isAccepted)
{
    const auto edit = typed_.find(cell);
    const bool isLatest = edit != typed_.end() && edit->second.number == number;
    if (isAccepted) {
        if (isLatest)
            edit->second.isAccepted = true;
        isAccepted_ = number == lastNumber_;
        releaseLater();
    } else if (isLatest) {
        typed_.erase(edit);
        paintData();
    }
}

// The release waits while the user types on, and for the rows that were asked for: coming late, they would
// take the editor away, or lead to the first rows.
void WSEmbeddedTable::releaseLater()
{
    const auto release = [this] {
        if (!edited_ && !next_ && !areRowsDue())
            setKeepScrollPos(false);
    };
    cancel(releasing_);
    if (isAccepted_ && keepsScrollPos())
        releasing_ = Tool::invokeLater2({this, release}, kReleaseDelay);
}

}  // namespace fl
