#pragma once

#include "fl/util/ItemList.h"

namespace fl {

class AggregateRef;
class ColumnRef;
class GroupRef;
class SortRef;

// What the header of a worksheet table's column shows: the column, and how it is sorted, grouped or
// summarised.
class ColumnInfo : public XMLCloneable,
                   public AssetObject,
                   public DataSerializable,
                   public platform::HasEquals,
                   public platform::HasText
{
    CLASS_NAME(ColumnInfo, XMLCloneable, "quorvane.fl.data.ws.ColumnInfo",
               "quorvane.uql.asset.internal.ColumnInfo")
public:
    explicit ColumnInfo(const Ref<ColumnRef>& column = {}, const Ref<SortRef>& sort = {},
                        const Ref<GroupRef>& group = {}, const Ref<AggregateRef>& aggregate = {},
                        const Text& assembly = {}, const Text& header = {}, bool crosstab = false);

    // These belong to the column, and need one.
    Text getName() const;
    Text getAlias() const;
    void setAlias(const Text& alias);
    bool isVisible() const;
    void setVisible(bool visible);
    int getWidth() const;
    void setWidth(int width);

    const Ref<ColumnRef>& getColumnRef() const { return column_; }
    void setColumnRef(const Ref<ColumnRef>& column) { column_ = column; }
    // The table that it belongs to.
    const Text& getAssembly() const { return assembly_; }
    const Text& getHeader() const { return header_; }
    const Text& getFormat() const { return format_; }
    // A sort order of `XConstants`.
    int getSortType() const;
    void setSortType(int order);
    bool isGroup() const { return bool(group_); }
    bool isAggregate() const { return bool(aggregate_); }
    bool isCrosstab() const { return crosstab_; }

    // Compares the columns.
    bool equals(const Value& other) const override;
    Text toText() const override;
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    Text assembly_;
    Text header_;
    bool crosstab_;
    Ref<ColumnRef> column_;
    Ref<SortRef> sort_;
    Ref<GroupRef> group_;
    Text format_;
    Ref<AggregateRef> aggregate_;
};

// The infos of a table, in the order of its columns.
class ColumnInfoItemList : public ItemList
{
    CLASS_NAME(ColumnInfoItemList, ItemList, "quorvane.fl.data.ws.ColumnInfoItemList")
public:
    using ItemList::ItemList;

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    bool parseData(ByteReader& bytes);
};

}  // namespace fl
