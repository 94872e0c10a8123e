/*
 * Turns dragged asset entries, selections, list bindings and table columns into a table name and
 * `DataColumn`s. An asset entry holds text properties, from which a new `ColumnRef` around an
 * `AttributeRef` is built; the other payloads pass on the `DataRef` they already hold. The asset
 * entries are sorted once, on construction, and getTable() and getDataColumns() rely on that
 * order.
 */
#include "fl/dnd/ColumnTransferables.h"

#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/util/Texts.h"

#include <algorithm>

namespace fl {

namespace {

// A missing entry or level gives -1, which sorts ahead of level 0.
int levelOf(const Ref<AssetEntry>& entry)
{
    const Text level = entry ? entry->getObjProperty(u"level_number") : Text();
    return level ? platform::toInt32(platform::readInt(level)) : -1;
}

Text formulaOf(const AssetEntry& entry, int refType)
{
    constexpr int kCubeMeasure = AbstractDataRef::CUBE_MEASURE;
    // The whole mask has to match: a type that shares only some of its bits is no cube measure.
    if ((refType & kCubeMeasure) == kCubeMeasure && entry.getObjProperty(u"sqlServer") == u"true")
        return u"None";
    const Text formula = entry.getObjProperty(u"formula");
    // Here "None" counts as no default formula, and a type without a `MEASURE` bit has none
    // either.
    return refType & AbstractDataRef::MEASURE && formula != u"None" ? formula : Text();
}

DataColumn columnOf(const Ref<AssetEntry>& entry)
{
    const auto property = [&](const Text& key) { return entry->getObjProperty(key); };
    const auto attribute = make<AttributeRef>(property(u"entity"), property(u"attribute"));
    attribute->setRefType(platform::toInt32(platform::readInt(property(u"refType"))));
    // The type is read back from the attribute, so it has to be set before this.
    attribute->setDefaultFormula(formulaOf(*entry, attribute->getRefType()));
    attribute->setCaption(property(u"caption"));

    const auto ref = make<ColumnRef>(attribute);
    ref->setDataType(property(u"dtype"));
    ref->setAlias(property(u"alias"));

    DataColumn column(property(u"assembly"), ref, levelOf(entry));
    column.setEmbedded(property(u"embedded") == u"true");
    column.setExpression(property(u"expression") == u"true");
    return column;
}

}  // namespace

AssetTransferable::AssetTransferable(const List<Ref<AssetEntry>>& entries) : entries_(Tool::orEmpty(entries))
{
    // The sort is stable, so entries of one level keep their order: levels 2, 0, 2, -1 become -1,
    // 0, 2, 2.
    std::ranges::stable_sort(*entries_, {}, levelOf);
}

DataColumns AssetTransferable::getDataColumns() const
{
    DataColumns columns;
    for (const Ref<AssetEntry>& entry : *entries_) {
        if (entry && entry->getObjProperty(u"attribute") && entry->getObjProperty(u"assembly"))
            columns.push_back(columnOf(entry));
    }
    return columns;
}

Text AssetTransferable::getTable() const
{
    return entries_->isEmpty() || !entries_->at(0) ? Text() : entries_->at(0)->getObjProperty(u"assembly");
}

VSSelectionTransferable::VSSelectionTransferable(const Ref<platform::Component>& object) : object_(object)
{
    // `info_` stays null for a component that is no `VSObject`, and then there is neither a table
    // nor a column.
    if (const auto* view = as<VSObject>(object))
        info_ = view->infoAs<SelectionVSAssemblyInfo>();
}

DataColumns VSSelectionTransferable::getDataColumns() const
{
    DataColumns columns;
    if (const List<Ref<DataRef>> refs = info_ ? info_->getDataRefs() : nullptr) {
        for (const Ref<DataRef>& ref : refs->items())
            columns.emplace_back(getTable(), ref);
    }
    return columns;
}

Text VSSelectionTransferable::getTable() const
{
    return info_ ? info_->getTableName() : Text();
}

DataColumns ListBindingTransferable::getDataColumns() const
{
    if (!getTable() || !binding_->getLabelColumn())
        return {};
    return {DataColumn(getTable(), binding_->getLabelColumn())};
}

Text ListBindingTransferable::getTable() const
{
    return binding_ ? binding_->getTableName() : Text();
}

DataColumns VSTableColumnTransferable::getDataColumns() const
{
    DataColumn column(getTable(), column_);
    // The cast doubles as the flag: it is null, hence false, for any other kind of table.
    column.setEmbedded(as<EmbeddedTableVSAssemblyInfo>(table_));
    return {column};
}

Text VSTableColumnTransferable::getTable() const
{
    const Ref<SourceInfo> source = table_ ? table_->getSourceInfo() : nullptr;
    return source ? source->getSource() : Text();
}

DataColumns EmbeddedCellTransferable::getDataColumns() const
{
    DataColumns columns = VSTableColumnTransferable::getDataColumns();
    // The base returns exactly one column, so front() exists. A cell counts as embedded whatever
    // the class of its table.
    columns.front().setEmbedded(true);
    return columns;
}

}  // namespace fl
