/*
 * Keeps the rows of a table as a map from first row number to block, and fetches further blocks
 * when they are read. A read goes through find; on a gap, request works out where the missing
 * block starts, notes that in requested_ and sends an event, and setData files the answer and
 * tells the listeners the new count. The note outlasts the answer, so a block that came isn't sent
 * for twice, while a failed request removes it. Blocks taken over from a former model stay
 * readable, and old_ marks them so that request may ask for them again.
 */
#include "fl/gui/ws/AssetTableModel.h"

#include "fl/control/Observers.h"
#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/ws/XEmbeddedTable.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

constexpr int kBlock = LoadTableDataEvent::BLOCK;
constexpr int kNoBlock = -1;
// The bound leaves room for the sums that views and requests make of rows.
constexpr int kMostRows = 1 << 30;

}  // namespace

// Watches one request, for a block or, with kNoBlock, for the count alone. In the second case the
// erase finds nothing, since request enters only starts above 0.
class AssetTableModel::Request : public ExpiringObserver
{
public:
    Request(AssetTableModel* model, int start)
        : ExpiringObserver(Callback<bool>(model,
                                          [model, start](bool isAnswered) {
                                              // A block whose request failed is asked for again when it is
                                              // next needed. An answer without rows is an answer, too: the
                                              // table may end before its count.
                                              if (!isAnswered)
                                                  model->requested_.erase(start);
                                              // Runs after a failure and after an answer alike.
                                              // Rows of an old block count as loaded, so nothing
                                              // is reported lost when only their renewal fails.
                                              if (start != kNoBlock && !model->isRowLoaded(start))
                                                  model->lost_();
                                          })),
          model_(model)
    {}

    bool hasExpired() const override { return !model_ || !model_->sheet_; }

private:
    Weak<AssetTableModel> model_;
};

bool AssetTableModel::Place::isLoaded() const
{
    return block && row < block->getRowCount();
}

// The sheet is held weakly as an Object and cast back for each request. Without one, the model can
// be read but asks for nothing.
AssetTableModel::AssetTableModel(GridContext* sheet, const Text& name, double mode)
    : sheet_(dynamic_cast<Object*>(sheet)), name_(name), mode_(mode)
{}

int AssetTableModel::getColumnCount() const
{
    return blocks_.empty() ? 0 : std::max(blocks_.begin()->second->getColCount(), 0);
}

Text AssetTableModel::getColumnIdentifier(int col)
{
    if (col < 0 || col >= getColumnCount())
        return {};
    const Text identifier = blocks_.begin()->second->getColumnIdentifier(col);
    return identifier ? identifier : getValueAt(0, col);
}

bool AssetTableModel::containsCell(int row, int col) const
{
    return row >= 0 && row < count_ && col >= 0 && col < getColumnCount();
}

// upper_bound finds the first block that begins after the row, so the one before it is the
// candidate. With blocks at 0 and 100, row 130 gives the block at 100 and row 30 in it. That row
// may lie past the block's end, which Place::isLoaded tells.
AssetTableModel::Place AssetTableModel::locate(int row) const
{
    auto block = blocks_.upper_bound(row);
    if (block == blocks_.begin())
        return {};
    --block;
    return {block->second.get(), block->first, row - block->first};
}

AssetTableModel::Place AssetTableModel::find(int row) const
{
    const Place place = row < count_ ? locate(row) : Place();
    return place.isLoaded() ? place : Place();
}

Text AssetTableModel::getValueAt(int row, int col, bool asObject)
{
    const Place place = find(row);
    // Only the read that sends the request gives LOADING; later reads give "" until the block is
    // there.
    if (!place.block)
        return request(row) ? Text(LOADING) : Text(u"");
    if (col < 0 || col >= place.block->getColCount())
        return u"";
    return textOf(asObject ? place.block->getObject(place.row, col) : place.block->getValue(place.row, col));
}

RowTexts AssetTableModel::textsFrom(int number) const
{
    RowTexts texts;
    for (const auto& [start, block] : blocks_) {
        for (int row = 0; row < block->getRowCount(); ++row) {
            // With number 1, row 5 of the block at 100 gets the key 106.
            std::vector<Text>& cells = texts[number + start + row];
            for (int col = 0; col < getColumnCount(); ++col)
                cells.push_back(textOf(block->getObject(row, col)));
        }
    }
    return texts;
}

List<Ref<HyperlinkEntry>> AssetTableModel::getHyperlinks(int row, int col) const
{
    const Place place = find(row);
    const bool isCell = place.block && col >= 0 && col < place.block->getColCount();
    return Tool::orEmpty(isCell ? place.block->getHyperlinks(place.row, col) : nullptr);
}

Ref<GridEvent> AssetTableModel::createEvent(const Text& name, double mode, int startPlusOne) const
{
    return make<LoadTableDataEvent>(name, mode, startPlusOne, kBlock);
}

bool AssetTableModel::request(int row)
{
    auto* sheet = as<GridContext>(sheet_.get());
    // The server sends the first block unasked.
    if (!sheet || blocks_.empty() || row <= 0 || row >= count_)
        return false;

    const Place before = locate(row);
    if (before.isLoaded() && !isOld(before))
        return false;
    // Normally the gap begins right behind the block before it, and an old block is asked for from
    // its own start. If blocks had 100 rows and only 0 to 99 were there, row 130 would give start
    // 100, but row 250 lies beyond 100 + 100, so its start is computed below.
    int start = before.block ? before.start + (before.isLoaded() ? 0 : before.block->getRowCount()) : 0;
    if (!before.block || row >= start + kBlock) {
        // Rows that the user added or deleted have moved the borders of the blocks.
        const int past = (row - getChangedRowCount()) % kBlock;
        // With blocks of 100, row 250 gives 200, or 203 after three rows were added. The remainder
        // is negative when more rows were added than the row's number, hence the correction by
        // kBlock.
        start = row - (past < 0 ? past + kBlock : past);
    }
    // The insertion both notes the block and tells whether it was noted before.
    if (start <= 0 || !requested_.insert(start).second)
        return false;

    const Ref<GridEvent> event = createEvent(name_, mode_, start + 1);
    event->setID(sheet->getID());
    sheet->fireAssetEvent(event, make<Request>(this, start));
    return true;
}

void AssetTableModel::setData(const Ref<XEmbeddedTable>& block, int start, int num, bool completed)
{
    isCompleted_ = completed;
    // Must be read before the next line, which creates an entry for a start that has none.
    const bool isFirst = blocks_.empty();
    Ref<XEmbeddedTable>& place = blocks_[std::clamp(start, 0, kMostRows)];
    // Replacing an old block counts as new, while a repeated block swaps its rows without an
    // event. The old pointer leaves old_ here, before the assignment can free the block.
    const bool isNew = !place || old_.erase(place.get()) > 0;
    place = block;
    if (isFirst) {
        count_ = std::max(block->getRowCount(), 0);
    } else if (isNew) {
        // The sum is made in 64 bits, as start plus num could overflow an int. With a count of
        // 120, start 100 and num 50 give 150; a smaller sum leaves the count as it is.
        count_ = int(std::clamp<std::int64_t>(std::int64_t(start) + num, count_, kMostRows));
        fireEvent(SET_DATA, count_);
    }
}

void AssetTableModel::goOnWith(AssetTableModel& former)
{
    // The marks are set before the merge, which moves out of `former` each block whose start is
    // free here.
    for (const auto& [start, block] : former.blocks_) {
        if (!blocks_.contains(start))
            old_.insert(block.get());
    }
    blocks_.merge(former.blocks_);
    count_ = std::max(count_, former.count_);
}

void AssetTableModel::setCount(int count, bool force)
{
    // With another count, the rows of the old blocks have other numbers.
    if (!old_.empty() && count != count_) {
        // The blocks go while old_ still names them. Zeroing the count then lets a smaller one
        // through without force: 500 can become 300. If the count is the same, the old blocks stay
        // in use.
        std::erase_if(blocks_, [this](const auto& block) { return old_.contains(block.second.get()); });
        old_.clear();
        count_ = 0;
    }
    count_ = std::clamp(count, force ? 0 : count_, kMostRows);
    fireEvent(SET_COUNT, count_);
}

Observer AssetTableModel::countObserver()
{
    return make<Request>(this, kNoBlock);
}

void AssetTableModel::moveBlocksAfter(int start, int rows)
{
    std::map<int, Ref<XEmbeddedTable>> moved;
    std::set<int> requested;
    // All later blocks are taken out before any is put back, so a shifted one can't overwrite a
    // neighbour still to be moved. With rows = 1, blocks at 100 and 200 go to 101 and 201, and
    // their notes in requested_ move along.
    for (auto block = blocks_.upper_bound(start); block != blocks_.end(); block = blocks_.erase(block)) {
        moved[block->first + rows] = block->second;
        if (requested_.erase(block->first) > 0)
            requested.insert(block->first + rows);
    }
    // A block that has lost its last row gives way to the next.
    for (const auto& [first, block] : moved)
        blocks_[first] = block;
    requested_.merge(requested);
}

void AssetTableModel::clear()
{
    // The map is emptied first, so nothing that runs during dispose can find a block that is
    // already disposed.
    for (const auto& [start, block] : std::exchange(blocks_, {}))
        block->dispose();
    requested_.clear();
    old_.clear();
    removeListeners();
    // This makes requests still under way expire and keeps request from sending more.
    sheet_ = nullptr;
}

}  // namespace fl
