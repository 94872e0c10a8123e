#pragma once

#include "fl/gui/ws/table/WSDataTable.h"

namespace fl {

class ComposedTableAssemblyInfo;

// The box of a table that shows the tables that it is made of. Each kind places them in `placeSubTables`.
class WSCompositeTable : public WSDataTable
{
    CLASS_NAME(WSCompositeTable, WSDataTable, "quorvane.fl.gui.ws.WSCompositeTable")
public:
    ComposedTableAssemblyInfo& composedInfo() const;
    const std::vector<Ref<WSDataTable>>& getSubTables() const { return subTables_; }
    // Does nothing for a name that none of them has.
    void setSubTableData(const Text& name, const Ref<XEmbeddedTable>& block, int start, int num,
                         bool completed, int mode);
    void setSubTableColumnInfo(const Text& name, const Ref<ItemList>& columns);

    void setAssemblyInfo(const Ref<WSAssemblyInfo>& info) override;
    void refresh() override;
    void clear() override;
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    bool isColumnSelected() const override;
    Name getTitleIcon() const override { return u"objectCompositeTableIcon"; }
    void layoutActions() override;

protected:
    virtual void placeSubTables() = 0;
    // Place and size are in cells, counted from the box's own first.
    void placeSubTable(WSDataTable& table, int col, int row, const Dimension& size);

    void refreshTitle(bool full) override;
    void resetContent() override;
    std::pair<int, int> getContentPosition() const override;

private:
    Ref<WSDataTable> subTable(const Text& name) const;
    void removeSubTables();

    std::vector<Ref<WSDataTable>> subTables_;
};

}  // namespace fl
