#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/vs/object/table/SeenRow.h"
#include "fl/util/EventDispatcher.h"

#include <map>
#include <set>

namespace fl {

class GridEvent;
class HyperlinkEntry;
class XEmbeddedTable;

// The rows of one table, in the blocks in which the server sends them. Reading a row that no block holds asks
// for that block, once. An answer that comes after the model was cleared is dropped: it belongs to an old
// result.
class AssetTableModel : public Object, public EventDispatcher
{
    CLASS_NAME(AssetTableModel, Object, "quorvane.fl.gui.ws.AssetTableModel")
public:
    // What its listeners hear, with the count of rows: a further block has come; a count was told.
    static constexpr char16_t SET_DATA[] = u"setData";
    static constexpr char16_t SET_COUNT[] = u"setCount";
    // What a read gives when it has just asked for the block of its row.
    static constexpr char16_t LOADING[] = u"_null_";

    // The mode goes back to the server with each request.
    explicit AssetTableModel(GridContext* sheet = nullptr, const Text& name = {}, double mode = kNaN);

    // The count as far as it is known.
    virtual int getRowCount() const { return count_; }
    int getColumnCount() const;
    bool isCompleted() const { return isCompleted_; }
    // What the server calls the column, or else the text of its first row.
    Text getColumnIdentifier(int col);

    virtual bool containsCell(int row, int col) const;
    // Whether its block has come.
    bool isRowLoaded(int row) const { return find(row).block; }
    // What the cell shows, or else its raw value; "null" where it has none, "" where there is no cell yet.
    virtual Text getValueAt(int row, int col, bool asObject = true);
    // The texts of the rows that have come, of which the first has that number.
    RowTexts textsFrom(int number) const;
    // Never none.
    virtual List<Ref<HyperlinkEntry>> getHyperlinks(int row, int col) const;

    // Called when a request for rows has brought none.
    void whenLost(const Callback<>& lost) { lost_ = lost; }

    void setData(const Ref<XEmbeddedTable>& block, int start, int num, bool completed);
    // Takes the blocks that it lacks, and the count. Each of them is asked for again when it is read.
    void goOnWith(AssetTableModel& former);
    // Unless it is forced, the count only grows.
    void setCount(int count, bool force = false);
    // For the request for that count.
    Observer countObserver();
    virtual void clear();

protected:
    // A row by its block.
    struct Place
    {
        XEmbeddedTable* block = nullptr;
        int start = 0;
        int row = 0;

        bool isLoaded() const;
    };

    virtual Ref<GridEvent> createEvent(const Text& name, double mode, int startPlusOne) const;
    // Rows that the user has added, less those deleted.
    virtual int getChangedRowCount() const { return 0; }

    // The place in the last block that begins at or before the row; without a block when there is no such.
    Place locate(int row) const;
    // The same, without a block also for a row outside the table or beyond that block.
    Place find(int row) const;
    // Asks for the block of a row that hasn't come. False when there is nothing to ask for, or it was asked
    // before.
    bool request(int row);
    // Whether its block is still that of the model before.
    bool isOld(const Place& place) const { return old_.contains(place.block); }
    // Called when rows have come or gone in the block that begins at `start`.
    void moveBlocksAfter(int start, int rows);

private:
    class Request;

    std::map<int, Ref<XEmbeddedTable>> blocks_;
    std::set<int> requested_;
    // Those of the model before that are still in use.
    std::set<const XEmbeddedTable*> old_;
    Weak<Object> sheet_;
    Text name_;
    double mode_;
    int count_ = 0;
    bool isCompleted_ = false;
    Callback<> lost_;
};

}  // namespace fl
