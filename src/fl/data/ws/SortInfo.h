#pragma once

#include "fl/XConstants.h"
#include "fl/data/ws/WrapperRef.h"

namespace fl {

// A column that a table is sorted by.
class SortRef : public WrapperRef
{
    CLASS_NAME(SortRef, WrapperRef, "quorvane.fl.data.ws.SortRef", "quorvane.uql.asset.SortRef")
public:
    using WrapperRef::WrapperRef;

    // A sort order of `XConstants`.
    int getOrder() const { return order_; }
    void setOrder(int order) { order_ = order; }

    // The names are empty texts when there is no ref.
    Text getEntity() const override { return ref_ ? ref_->getEntity() : Text(u""); }
    Text getAttribute() const override { return ref_ ? ref_->getAttribute() : Text(u""); }
    Text getName() const override { return ref_ ? ref_->getName() : Text(u""); }

    void clear() override;

protected:
    void describe(Fields& f) override;

private:
    std::int32_t order_ = XConstants::SORT_NONE;
};

// The sorts of a table, the first one first.
class SortInfo : public XMLCloneable, public AssetObject
{
    CLASS_NAME(SortInfo, XMLCloneable, "quorvane.fl.data.ws.SortInfo", "quorvane.uql.asset.SortInfo")
public:
    // These look for the column, whatever its alias. They give none, or -1, when there is no such sort.
    Ref<SortRef> getSort(const Ref<DataRef>& ref) const { return getSort0(getSortPosition(ref)); }
    int getSortPosition(const Ref<DataRef>& ref) const;
    bool containsSort(const Ref<DataRef>& ref) const { return getSortPosition(ref) >= 0; }
    Ref<SortRef> getSort0(int index) const;
    // The sorts themselves, shared.
    const List<Ref<SortRef>>& getSorts() const { return sorts_; }
    int getSortCount() const { return sorts_->size(); }
    bool isEmpty() const { return sorts_->isEmpty(); }

    // Replaces a sort on the same column. A position outside the list is its end.
    void addSort(int position, const Ref<SortRef>& sort);
    void removeSort(const Ref<DataRef>& ref);
    void removeSort0(int index) { sorts_->removeAt(index); }
    void clear() { sorts_ = make<ListObject<Ref<SortRef>>>(); }

    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;

private:
    List<Ref<SortRef>> sorts_ = make<ListObject<Ref<SortRef>>>();
};

}  // namespace fl
