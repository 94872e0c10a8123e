#include "platform/control/ListBox.h"

#include "platform/display/Frames.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <cmath>

namespace platform {

namespace {

constexpr double kRowHeight = 20;
constexpr int kDefaultRows = 5;

}  // namespace

ListRow::ListRow()
{
    setHitWhole(true);
}

void ListRow::setPressed(bool pressed)
{
    if (std::exchange(pressed_, pressed) != pressed)
        lookChanged();
}

void ListRow::updateDisplayList(double width, double height)
{
    const Name look = selected_  ? Name(u"selectionColor")
                      : pressed_ ? Name(u"pressedColor")
                                 : Name(u"rowColor");
    const Value colour = style(look);
    surface().clear();
    if (!colour)
        return;
    const double corner = 2 * styleNumber(u"cornerRadius", 0);
    surface().fill(std::uint32_t(colour.number()));
    surface().roundRect(0, 0, width, height, corner, corner);
}

ListBox::ListBox() : factory_([] { return make<ListRow>(); })
{
    setCanFocus(true);
    setTabStop(true);
    listen(on::press, Handler(this, &ListBox::pressHeard));
    listen(on::release, Handler(this, &ListBox::releaseHeard), {.capture = true});
    listen(on::keyDown, Handler(this, &ListBox::keyHeard));
}

void ListBox::createChildren()
{
    sheet_ = make<Component>();
    sheet_->setPercentWidth(100);
    scroller_ = make<Scroller>();
    scroller_->setHorizontalAxis(Scroller::Axis::off);
    scroller_->setContent(sheet_);
    scroller_->listen(on::propertyChange, Handler(this, &ListBox::fillRows));
    addChild(scroller_);
}

void ListBox::setItems(const Ref<ValueList>& items)
{
    items_ = items;
    selection_.clear();
    itemsChanged();
}

void ListBox::itemsChanged()
{
    std::erase_if(selection_, [this](int index) { return index >= itemCount(); });
    itemsStale_ = true;
    requestMeasure();
    requestLayout();
}

void ListBox::itemChanged(int index)
{
    if (ListRow* row = rowAt(index))
        fill(*row, index);
}

void ListBox::setRowFactory(RowFactory factory)
{
    factory_ = std::move(factory);
    for (const Ref<ListRow>& row : rows_)
        sheet_->removeChild(row.get());
    rows_.clear();
    itemsChanged();
}

double ListBox::rowHeight() const
{
    return std::isnan(rowHeight_) ? styleNumber(u"rowHeight", kRowHeight) : rowHeight_;
}

void ListBox::setRowHeight(double height)
{
    if (rowHeight_ == height)
        return;
    rowHeight_ = height;
    itemsChanged();
}

void ListBox::setRequestedRowCount(int count)
{
    if (requestedRows_ == count)
        return;
    requestedRows_ = count;
    requestMeasure();
}

void ListBox::measure()
{
    const int rows = requestedRows_ ? requestedRows_ : std::clamp(itemCount(), 1, kDefaultRows);
    setMeasured(styleNumber(u"listWidth", 160), rows * rowHeight());
}

void ListBox::updateDisplayList(double width, double height)
{
    scroller_->setActualSize(width, height);
    sheet_->setHeight(itemCount() * rowHeight());
    validateNow(*scroller_);
    fillRows();
}

// Gives each place that shows a row of its own. A row keeps its item as long as it is in sight.
void ListBox::fillRows()
{
    const double height = rowHeight();
    const double top = scroller_->position().y;
    const int first = std::max(0, int(std::floor(top / height)));
    const int last = std::min(itemCount(), int(std::ceil((top + scroller_->height()) / height)));
    const int shown = std::max(0, last - first);

    while (int(rows_.size()) < shown) {
        const Ref<ListRow> row = factory_();
        row->list_ = this;
        row->setTakesRoom(false);
        row->setVisible(false);
        rows_.push_back(row);
        sheet_->addChild(row);
    }

    const int count = int(rows_.size());
    for (int i = 0; i < count; ++i) {
        // The index in sight that this row serves.
        const int index = count ? first + ((i - first) % count + count) % count : 0;
        ListRow& row = *rows_[i];
        const bool isShown = index < last;
        row.setVisible(isShown);
        if (!isShown)
            continue;
        row.move(0, index * height);
        row.setActualSize(scroller_->width(), height);
        if (row.index_ != index || itemsStale_)
            fill(row, index);
    }
    itemsStale_ = false;
}

void ListBox::fill(ListRow& row, int index)
{
    row.index_ = index;
    row.item_ = items_->at(index);
    row.selected_ = std::find(selection_.begin(), selection_.end(), index) != selection_.end();
    row.pressed_ = false;
    guarded([&] {
        row.itemChanged();
        row.lookChanged();
        if (rowHook_)
            rowHook_(row);
    });
}

ListRow* ListBox::rowAt(int index) const
{
    for (const Ref<ListRow>& row : rows_) {
        if (row->isVisible() && row->index_ == index)
            return row.get();
    }
    return nullptr;
}

Value ListBox::selectedItem() const
{
    return selection_.empty() ? Value() : items_->at(selection_.front());
}

void ListBox::setSelectedItem(const Value& item)
{
    setSelectedIndex(items_ ? items_->indexOf(item) : -1);
}

void ListBox::setSelectedIndices(const std::vector<int>& indices)
{
    if (select(indices))
        showSelection();
}

// False when nothing changes.
bool ListBox::select(const std::vector<int>& indices)
{
    std::vector<int> selection;
    for (const int index : indices) {
        const bool isNew = std::find(selection.begin(), selection.end(), index) == selection.end();
        if (isNew && index >= 0 && index < itemCount())
            selection.push_back(index);
    }
    return std::exchange(selection_, selection) != selection_;
}

void ListBox::showSelection()
{
    for (const Ref<ListRow>& row : rows_) {
        const bool isSelected =
            std::find(selection_.begin(), selection_.end(), row->index_) != selection_.end();
        if (std::exchange(row->selected_, isSelected) != isSelected)
            row->lookChanged();
    }
}

void ListBox::showIndex(int index)
{
    if (scroller_)
        scroller_->scrollTo({0, index * rowHeight(), 0, rowHeight()});
}

ListRow* ListBox::rowOf(const Ref<Object>& target) const
{
    ListRow* row = findAncestor<ListRow>(dynamic_cast<DisplayObject*>(target.get()));
    return row && row->list() == this ? row : nullptr;
}

void ListBox::pressHeard(PointerEvent& event)
{
    ListRow* row = rowOf(event.target);
    if (!row || !isEnabled())
        return;
    row->setPressed(true);
    // A drag that a scroller took ends the pressed look as well.
    const auto end = [row = Weak<ListRow>(row)] {
        if (row)
            row->setPressed(false);
    };
    row->listen(on::leave, Handler(row, u"list", end));
    row->listen(on::release, Handler(row, u"list", end));
}

// Before all who hear the release below: a handler in the row finds the new selection.
void ListBox::releaseHeard(PointerEvent& event)
{
    const ListRow* row = rowOf(event.target);
    if (row && isEnabled() && stage()->pointer().makesTap(*row))
        userSelects(row->index());
}

void ListBox::userSelects(int index)
{
    const Ref<Event> changing = make<Event>(on::changing, false, true);
    changing->data = index;
    if (!send(changing))
        return;

    std::vector<int> selection = selection_;
    if (!multiple_)
        selection = {index};
    else if (std::erase(selection, index) == 0)
        selection.push_back(index);

    const bool isChange = select(selection);
    stage()->pointer().afterRelease(Callback<>(this, [this, isChange] {
        showSelection();
        if (isChange)
            send(on::change);
    }));
}

void ListBox::keyHeard(KeyEvent& event)
{
    const auto* field = dynamic_cast<const TextReceiver*>(event.target.get());
    if ((field && field->isEditable()) || multiple_ || itemCount() == 0)
        return;

    const int page = std::max(1, int(scroller_->height() / rowHeight()) - 1);
    const int now = selectedIndex();
    int next = now;
    switch (event.code) {
        case key::up:
            next = now - 1;
            break;
        case key::down:
            next = now + 1;
            break;
        case key::pageUp:
            next = now - page;
            break;
        case key::pageDown:
            next = now + page;
            break;
        case key::home:
            next = 0;
            break;
        case key::end:
            next = itemCount() - 1;
            break;
        default:
            return;
    }
    event.stop();
    next = std::clamp(next, 0, itemCount() - 1);
    if (next != now)
        userSelects(next);
    showIndex(next);
}

}  // namespace platform
