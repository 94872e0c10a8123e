#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/DisplayObject.h"

namespace fl {

class AssetTransferable;
class TableColumnTransferable;
class Transferable;
class WSDataTable;

// What is dropped on a table: its own columns to move them, those of another table to join the two, columns
// of the repository to add them, and a table of the same composite one to change their order.
class ColumnDrop : public Object
{
    CLASS_NAME(ColumnDrop, Object, "quorvane.fl.gui.ws.ColumnDrop")
public:
    explicit ColumnDrop(WSDataTable& table);

    // False for a payload that is none of these.
    bool enter(platform::PointerEvent& event);
    void drop(platform::PointerEvent& event);

private:
    struct Target
    {
        // -1 for the title.
        int column;
        bool isLeft;
    };

    bool isValidToInsert(const Transferable& payload) const;
    bool fitsTheSource(const AssetTransferable& payload) const;
    bool isJoin(const Transferable& payload) const;
    std::optional<Target> targetAt(platform::Point onStage) const;
    void over(platform::PointerEvent& event);
    void showIndicator(const Target& target, bool isJoin);
    void clearIndicator();
    void moveColumns(const TableColumnTransferable& payload, const Target& target);
    // The widths of the grid's columns go along with those of the table: each place gets that of the column
    // that stood at the given one.
    void carryWidths(const std::vector<int>& order);

    // Its owner.
    WSDataTable& table_;
    const Ref<platform::Shape> indicator_ = make<platform::Shape>();
    int cursor_ = 0;
};

}  // namespace fl
