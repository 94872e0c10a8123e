#include "platform/control/list/ListBox.h"

#include "platform/control/FocusRing.h"
#include "platform/control/KeyTaps.h"
#include "platform/control/Look.h"
#include "platform/control/list/Items.h"
#include "platform/control/list/TypeAhead.h"
#include "platform/data/Numbers.h"
#include "platform/display/Frames.h"
#include "platform/display/Keyboard.h"
#include "platform/display/MenuKey.h"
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
    const double colour = styleNumber(look);
    surface().clear();
    if (std::isnan(colour))
        return;
    const double corner = 2 * styleNumber(u"cornerRadius", 0);
    surface().fill(std::uint32_t(colour));
    surface().roundRect(0, 0, width, height, corner, corner);
}

ListBox::ListBox() : factory_([] { return make<ListRow>(); })
{
    setCanFocus(true);
    setTabStop(true);
    setHitWhole(true);
    listen(on::press, Handler(this, &ListBox::pressHeard));
    listen(on::release, Handler(this, &ListBox::releaseHeard), {.capture = true});
    listen(on::keyDown, Handler(this, &ListBox::keyHeard));
    listen(on::focusIn, Handler(this, &ListBox::focusCame));
    listen(on::focusOut, Handler(this, u"cursor", [this] {
               if (cursor_ >= 0)
                   leadTo(-1);
           }));
    FocusRing::showOnKeyFocus(*this);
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
    setEnabled(isEnabled());
}

void ListBox::setEnabled(bool enabled)
{
    Component::setEnabled(enabled);
    if (scroller_)
        scroller_->setOpacity(enabled ? 1 : 0.5);
}

void ListBox::setItems(const Ref<ValueList>& items)
{
    replaceItems(items, {});
}

void ListBox::replaceItems(const Ref<ValueList>& items, const std::vector<int>& selection)
{
    items_ = items;
    select(selection);
    anchor_ = selectedIndex();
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

void ListBox::redraw()
{
    itemsStale_ = true;
    requestLayout();
    validateNow(*this);
}

bool ListBox::setLeastRowWidth(double width)
{
    if (sheet_->minWidth() == width)
        return false;
    sheet_->setMinWidth(width);
    return true;
}

void ListBox::setRequestedRowCount(int count)
{
    if (requestedRows_ == count)
        return;
    requestedRows_ = count;
    requestMeasure();
}

void ListBox::setVerticalAlign(Align align)
{
    if (verticalAlign_ == align)
        return;
    verticalAlign_ = align;
    requestLayout();
}

void ListBox::measure()
{
    const int rows = requestedRows_ ? requestedRows_ : std::clamp(itemCount(), 1, kDefaultRows);
    setMeasured(styleNumber(u"listWidth", 160), rows * rowHeight());
}

void ListBox::updateDisplayList(double width, double height)
{
    const double rows = itemCount() * rowHeight();
    const double spare = verticalAlign_ == Align::start ? 0 : std::max(0.0, height - rows);
    scroller_->move(0, std::trunc(verticalAlign_ == Align::middle ? spare / 2 : spare));
    scroller_->setActualSize(width, height - spare);
    sheet_->setHeight(rows);
    validateNow(*scroller_);
    fillRows();
}

Ref<ListRow> ListBox::makeRow()
{
    const Ref<ListRow> row = factory_();
    row->list_ = this;
    row->setTakesRoom(false);
    rows_.push_back(row);
    sheet_->addChild(row);
    return row;
}

// Gives each item in sight a row, which it keeps as long as it is in sight.
void ListBox::fillRows()
{
    const double height = rowHeight();
    const double top = scroller_->position().y;
    const int first = std::max(0, int(std::floor(top / height)));
    const int last = std::min(itemCount(), int(std::ceil((top + scroller_->height()) / height)));

    std::vector<Ref<ListRow>> shown(std::size_t(std::max(0, last - first)));
    std::vector<Ref<ListRow>> spare;
    for (const Ref<ListRow>& row : rows_) {
        const bool stays = row->index_ >= first && row->index_ < last && (recycles_ || !itemsStale_);
        if (stays)
            shown[std::size_t(row->index_ - first)] = row;
        else
            spare.push_back(row);
    }
    if (!recycles_) {
        for (const Ref<ListRow>& row : std::exchange(spare, {})) {
            std::erase(rows_, row);
            sheet_->removeChild(row.get());
        }
    }

    for (int index = first; index < last; ++index) {
        Ref<ListRow>& row = shown[std::size_t(index - first)];
        const bool isOther = !row;
        if (isOther && spare.empty()) {
            row = makeRow();
        } else if (isOther) {
            row = spare.back();
            spare.pop_back();
        }
        row->setVisible(true);
        row->move(0, index * height);
        row->setActualSize(sheet_->width(), height);
        if (isOther || itemsStale_)
            fill(*row, index);
    }
    for (const Ref<ListRow>& row : spare) {
        row->setVisible(false);
        row->index_ = -1;
    }
    itemsStale_ = false;
}

void ListBox::fill(ListRow& row, int index)
{
    row.index_ = index;
    row.item_ = items_->at(index);
    row.selected_ = hasSelected(index);
    row.pressed_ = false;
    guarded([&] {
        row.itemChanged();
        if (rowHook_)
            rowHook_(row);
        row.lookChanged();
    });
}

ListRow* ListBox::rowAt(int index) const
{
    for (const Ref<ListRow>& row : rows_) {
        if (row->index_ == index && index >= 0)
            return row.get();
    }
    return nullptr;
}

Value ListBox::selectedItem() const
{
    return selection_.empty() ? Value() : items_->at(selection_.front());
}

int ListBox::dropIndexAt(Point point) const
{
    const double place = (point.y - scroller_->y() + scroller_->position().y) / rowHeight();
    return std::clamp(int(nearest(place)), 0, itemCount());
}

void ListBox::showDropMark(int index)
{
    if (index < 0) {
        if (dropMark_)
            sheet_->removeChild(std::exchange(dropMark_, {}).get());
        return;
    }
    if (!dropMark_)
        dropMark_ = make<Shape>();
    sheet_->addChild(dropMark_);
    const double line = 2 * lineWidth(*this);
    dropMark_->surface().clear();
    dropMark_->surface().fill(rgb24(styleNumber(u"selectedColor", 0)));
    dropMark_->surface().rect(0, 0, sheet_->width(), line);
    dropMark_->move(0, std::clamp(index * rowHeight() - line / 2, 0.0, sheet_->height() - line));
}

void ListBox::setSelectedItem(const Value& item)
{
    // The same item may be in the list several times.
    if (item != selectedItem())
        setSelectedIndex(items_ ? items_->indexOf(item) : -1);
}

void ListBox::setSelectedIndices(const std::vector<int>& indices)
{
    if (!select(indices))
        return;
    anchor_ = selectedIndex();
    showSelection();
}

// The result is false when nothing changes.
bool ListBox::select(const std::vector<int>& indices)
{
    std::vector<int> selection;
    std::vector<bool> isTaken(static_cast<std::size_t>(itemCount()));
    for (const int index : indices) {
        if (index < 0 || index >= itemCount() || isTaken[std::size_t(index)])
            continue;
        isTaken[std::size_t(index)] = true;
        selection.push_back(index);
    }
    return std::exchange(selection_, selection) != selection;
}

bool ListBox::hasSelected(int index) const
{
    return std::find(selection_.begin(), selection_.end(), index) != selection_.end();
}

void ListBox::showSelection()
{
    for (const Ref<ListRow>& row : rows_) {
        const bool isSelected = hasSelected(row->index_);
        if (std::exchange(row->selected_, isSelected) != isSelected)
            row->lookChanged();
    }
}

void ListBox::scrollToRow(int index)
{
    if (scroller_)
        scroller_->scrollTo({0, index * rowHeight(), 0, rowHeight()});
}

ListRow* ListBox::rowOf(const Ref<Object>& object) const
{
    ListRow* row = findAncestor<ListRow>(dynamic_cast<DisplayObject*>(object.get()));
    return row && row->list() == this ? row : nullptr;
}

void ListBox::pressHeard(PointerEvent& event)
{
    ListRow* row = rowOf(event.target);
    if (!row || !isEnabled())
        return;
    row->setPressed(true);
    // The row also stops looking pressed when a scroller takes the drag.
    const auto end = [row = Weak<ListRow>(row)] {
        if (row)
            row->setPressed(false);
    };
    row->listen(on::leave, Handler(row, u"list", end));
    row->listen(on::release, Handler(row, u"list", end));

    hasPressSelected_ = selectsAtPress() && selectsRow(event) && !hasSelected(row->index());
    if (hasPressSelected_)
        userSelects(row->index(), event.ctrl, event.shift);
}

// Runs before everyone who hears the release further down, so that a handler in the row finds the new
// selection.
void ListBox::releaseHeard(PointerEvent& event)
{
    const ListRow* row = rowOf(event.target);
    const bool isTap =
        row && isEnabled() && !hasPressSelected_ && stage()->pointer().makesTap(*row) && selectsRow(event);
    tapOnSelection_ = isTap && hasSelected(row->index());
    if (!isTap)
        return;
    userSelects(row->index(), event.ctrl, event.shift);
}

void ListBox::whenLetGo(const Callback<>& call)
{
    Pointer& pointer = Stage::current()->pointer();
    if (!pointer.isDown())
        return call();
    // What the press has chosen is told after its end.
    pointer.whenLetGo(*this, Handler(this, u"whenLetGo", [call] { nextFrame(call); }));
}

std::vector<int> ListBox::selectionWith(int index, bool ctrl, bool shift)
{
    const bool adds = multiple_ && (!usesModifiers_ || ctrl);
    if (multiple_ && usesModifiers_ && shift) {
        std::vector<int> range;
        for (int i = anchor_; i != index; i += i < index ? 1 : -1)
            range.push_back(i);
        range.push_back(index);
        return range;
    }
    anchor_ = index;
    if (!adds)
        return {index};
    std::vector<int> selection = selection_;
    if (std::erase(selection, index) == 0)
        selection.push_back(index);
    return selection;
}

void ListBox::userSelects(int index, bool ctrl, bool shift)
{
    const Ref<Event> changing = make<Event>(on::changing, false, true);
    changing->data = index;
    if (!send(changing))
        return;

    const bool isChange = select(selectionWith(index, ctrl, shift));
    Stage::current()->pointer().afterRelease(Callback<>(this, [this, isChange] {
        showSelection();
        if (isChange)
            send(on::change);
    }));
}

// A row that is entered by keys must show first where they lead.
void ListBox::focusCame(FocusEvent& event)
{
    if (event.byKey && event.target == this && leadsByKeys() && itemCount() > 0)
        leadTo(std::max(selectedIndex(), 0));
}

void ListBox::keyHeard(KeyEvent& event)
{
    const auto* field = dynamic_cast<const TextReceiver*>(event.target.get());
    if ((field && field->isEditable()) || itemCount() == 0)
        return;

    const int page = std::max(1, int(scroller_->height() / rowHeight()) - 1);
    const bool taps = leadsByKeys();
    const int now = taps ? cursor_ : selection_.empty() ? -1 : selection_.back();
    if (const ListRow* row = asksForMenu(event) ? rowAt(now) : nullptr) {
        event.cancel();
        return openMenuByKey(*row);
    }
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
        case key::space:
        case key::enter:
            if (taps && cursor_ >= 0) {
                event.take(*this);
                if (ListRow* row = rowAt(cursor_); row && !event.repeats)
                    tapByKey(*row);
                return;
            }
            [[fallthrough]];
        default:
            if (taps || !event.character || event.ctrl || event.alt)
                return;
            // A plain letter searches for a row, and isn't a shortcut here.
            if (findKey(event.character) || event.character > u' ')
                event.take(*this);
            return;
    }
    event.take(*this);
    next = std::clamp(next, 0, itemCount() - 1);
    if (taps)
        leadTo(next);
    else if (next != now)
        userSelects(next, false, event.shift);
    scrollToRow(next);
}

void ListBox::leadTo(int index)
{
    cursor_ = index;
    if (!cursorMark_) {
        cursorMark_ = make<Shape>();
        cursorMark_->setTakesPointer(false);
    }
    sheet_->addChild(cursorMark_);
    cursorMark_->setVisible(index >= 0);
    const double line = 2 * lineWidth(*this);
    const double corner = 2 * styleNumber(u"cornerRadius", 0);
    Surface& surface = cursorMark_->surface();
    surface.clear();
    surface.lineStyle({.width = line, .colour = rgb24(styleNumber(u"focusColor")), .snapped = true});
    surface.roundRect(0, 0, sheet_->width() - line, rowHeight() - line, corner, corner);
    cursorMark_->move(0, std::max(index, 0) * rowHeight());
}

bool ListBox::findKey(char16_t letter)
{
    if (letter <= u' ')
        return false;
    const int next = indexOfTyped(*this, *items_, letter, selectedIndex());
    if (next < 0)
        return false;
    if (next != selectedIndex())
        userSelects(next);
    scrollToRow(next);
    return true;
}

}  // namespace platform
