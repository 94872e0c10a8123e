#pragma once

#include "fl/gui/vs/object/table/SeenRow.h"
#include "fl/gui/ws/table/WSDataTable.h"

#include <functional>
#include <map>

namespace fl {

class ValueEditor;
class WSEmbeddedTable;

// A cell of such a table, with the menu of its row.
class EmbeddedDataCellComponent : public DataCellComponent
{
    CLASS_NAME(EmbeddedDataCellComponent, DataCellComponent, "quorvane.fl.gui.ws.EmbeddedDataCellComponent")
public:
    EmbeddedDataCellComponent(WSEmbeddedTable& table, int row, int col);

    static List<Text> ids();

protected:
    // The table draws the lines; a cell's own would cover the box's frame.
    void paintBG() override {}

private:
    void fillMenu();

    Weak<WSEmbeddedTable> table_;
};

// The box of a table whose data the user types. One editor lies over the cell that is being edited, and what
// was typed shows at once, before the server has it.
class WSEmbeddedTable : public WSDataTable
{
    CLASS_NAME(WSEmbeddedTable, WSDataTable, "quorvane.fl.gui.ws.WSEmbeddedTable")
public:
    static constexpr char16_t EDITOR_EVENT[] = u"__value_";

    WSEmbeddedTable();

    // Afterwards no edit waits any more: an event that is sent next comes behind it.
    void stopEditing() override;
    enum class RowChange { insert, append, remove };
    // Changes a row that the user has seen, wherever it is by then.
    void changeRow(SeenRow seen, RowChange change);
    // Whether it can tell which rows those that show are for the server.
    bool areRowsKnown() const;
    void propertyChange(const Text& name, const Text& oldValue, const Text& newValue);

    void setColumnInfo(const Ref<ItemList>& infos) override;
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    bool awaitsKeys() const override { return edited_ || next_; }
    void clear() override;
    Name getTitleIcon() const override { return u"objectEmbeddedTableIcon"; }
    Actions getActions() override;

protected:
    Ref<platform::Component> createCellComponent(int row, int col) override;
    void decorate(WSCell::Look& look, int row, int col) const override;
    void paintData() override;
    void resetContent() override;
    void clickWSObject(platform::PointerEvent& event) override;
    void createChildren() override;

private:
    // Its row counts from the first of the table, so that it stays the same cell when the table scrolls.
    struct Cell
    {
        int row;
        int col;
        auto operator<=>(const Cell&) const = default;
    };

    bool isColumnEditable(int col) const;
    // None while it is out of sight.
    CellComponent* viewOf(const Cell& cell) const;

    void cancelMove();
    void moveOn();
    void keyAhead(platform::KeyEvent& event);
    // Goes on from a cell that can't be edited, or lies beyond the table, and scrolls there.
    void moveEditor(Cell cell);
    void addEditor(const Cell& cell);
    void placeEditor(const CellComponent& view);
    void endEdit();
    void hideEditor();
    void keyHeard(platform::KeyEvent& event);
    void pressHeard(platform::PointerEvent& event);

    void seeToDueChanges();
    std::optional<int> numberOf(const SeenRow& seen) const;
    void takeBackMove(const AssetEvent* failed);

    void commit(const Cell& cell, const Text& text);
    void sendWaiting();
    void editEnded(const Cell& cell, int number, bool isAccepted);
    void releaseLater();

    const Ref<ValueEditor> editor_;
    std::optional<Cell> edited_;
    // Whether its row is still to come, and its text with it.
    bool isTextAwaited_ = false;
    // Where the editor is about to go after Enter or Tab.
    std::optional<Cell> next_;
    // Whether the last click was meant for a cell that can't be edited yet.
    bool isCellAwaited_ = false;
    struct Typed
    {
        Text text;
        // Counts all edits: a cell may be typed over before the answer.
        int number;
        bool isAccepted = false;
    };
    // What was typed, until the server has accepted it and sends the rows anew, or refuses it.
    std::map<Cell, Typed> typed_;
    int lastNumber_ = 0;
    // Rows that were inserted before one or removed, and don't show yet.
    struct Move
    {
        int row;
        int step;
        Ref<AssetEvent> event;
        Weak<Object> underWay;
    };
    std::vector<Move> moved_;
    // Changes of rows that are still to come.
    std::vector<Callback<>> dueChanges_;
    // The account's count of moves after the last of these.
    int lastMove_ = 0;
    // The cell whose text is not sent yet.
    std::optional<Cell> waiting_;
    // Whether the server has accepted the last edit, if there was one.
    bool isAccepted_ = true;
    Ref<Timer> moving_;
    Ref<Timer> releasing_;
};

}  // namespace fl
