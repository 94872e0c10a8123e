#include "fl/gui/vs/object/crosstab/CrosstabDrop.h"

#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/graph/GraphUtil.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

using Zone = CrosstabDrop::Zone;
using Refs = std::vector<Ref<DataRef>>;

bool has(int type, int bits)
{
    return (type & bits) == bits;
}

int typeOf(const DataColumn& column)
{
    return column.getDataRef() ? column.getDataRef()->getRefType() : AbstractDataRef::NONE;
}

int cubeKindFor(Zone zone)
{
    return zone == Zone::measures ? AbstractDataRef::CUBE_MEASURE : AbstractDataRef::CUBE_DIMENSION;
}

Refs refsIn(const VSCrosstabInfo& binding, Zone zone)
{
    if (zone == Zone::measures)
        return {binding.getAggregates()->begin(), binding.getAggregates()->end()};
    const VSCrosstabInfo::Headers& headers =
        zone == Zone::headerRows ? binding.getColHeaders() : binding.getRowHeaders();
    return {headers->begin(), headers->end()};
}

template <class T>
List<Ref<T>> listAs(const Refs& refs)
{
    const auto list = make<ListObject<Ref<T>>>();
    for (const Ref<DataRef>& ref : refs)
        list->add(as<T>(ref));
    return list;
}

void setRefs(VSCrosstabInfo& binding, Zone zone, const Refs& refs)
{
    if (zone == Zone::measures)
        binding.setAggregates(listAs<VSAggregateRef>(refs));
    else if (zone == Zone::headerRows)
        binding.setColHeaders(listAs<VSDimensionRef>(refs));
    else
        binding.setRowHeaders(listAs<VSDimensionRef>(refs));
}

Ref<VSAggregateRef> newMeasure(const Text& column, const Ref<DataRef>& from)
{
    const int type = from->getRefType();
    const auto measure = make<VSAggregateRef>();
    measure->setColumnValue(column);
    measure->setRefType(type);
    measure->setOriginalDataType(from->getDataType());
    measure->setFormulaValue(type & AbstractDataRef::AGG_CALC
                                 ? Text(u"None")
                                 : VSUtil::getDefaultFormula(from, type & AbstractDataRef::CUBE));
    return measure;
}

Ref<VSDimensionRef> newDimension(const Text& column, int type, const Text& dataType)
{
    const auto dimension = make<VSDimensionRef>();
    dimension->setColumnValue(column);
    dimension->setRefType(type);
    dimension->setDataType(dataType);
    return dimension;
}

// Makes a dimension for a dropped column. If the same date is already there, the new one is grouped one level
// finer.
Ref<DataRef> dimensionOf(const Text& name, const DataRef& column, const Refs& placed, int index)
{
    const Ref<VSDimensionRef> dimension = newDimension(name, column.getRefType(), column.getDataType());
    if (column.getDataType() == XSchema::TIME)
        dimension->setDateLevelValue(textOf(XConstants::HOUR_DATE_GROUP));
    const double level =
        GraphUtil::getNextDateLevelValue(dimension, make<ListObject<Ref<DataRef>>>(placed), index);
    if (level != -1)
        dimension->setDateLevelValue(textOf(level));
    return dimension;
}

Refs droppedRefs(const VSCrosstabInfo& binding, const Ref<Transferable>& payload, const Text& source,
                 Zone zone, int index)
{
    const bool isMeasure = zone == Zone::measures;
    if (const auto* dragged = as<DimensionTransferable>(payload)) {
        const Ref<VSDimensionRef>& ref = dragged->getDimension();
        return {isMeasure ? Ref<DataRef>(newMeasure(ref->getColumnValue(), ref)) : Ref<DataRef>(ref)};
    }
    if (const auto* dragged = as<AggregateTransferable>(payload)) {
        const Ref<VSAggregateRef>& ref = dragged->getAggregate();
        return {isMeasure ? Ref<DataRef>(ref)
                          : Ref<DataRef>(newDimension(ref->getColumnValue(), ref->getRefType(),
                                                      ref->getOriginalDataType()))};
    }

    // A field that is already bound under that name keeps its options. It is taken out of a copy here, and
    // removed from the real binding with the other old fields.
    const Ref<VSCrosstabInfo> bound = cloneOf(Ref<VSCrosstabInfo>(const_cast<VSCrosstabInfo*>(&binding)));
    Refs refs;
    for (const DataColumn& column : as<DataColumnTransferable>(payload)->getDataColumns()) {
        const Ref<DataRef>& ref = column.getDataRef();
        if (!ref || column.getTable() != source)
            continue;
        const Text name = ref->getRefType() & AbstractDataRef::CUBE ? ref->getName() : ref->getAttribute();
        Ref<DataRef> made = isMeasure ? Ref<DataRef>(VSUtil::extractAggregate(name, *bound))
                                      : Ref<DataRef>(VSUtil::extractDimension(name, *bound));
        if (!made)
            made = isMeasure ? Ref<DataRef>(newMeasure(name, ref))
                             : dimensionOf(name, *ref, refsIn(binding, zone), index);
        refs.push_back(made);
    }
    return refs;
}

Text fullNameOf(const Ref<DataRef>& ref)
{
    const auto* dimension = as<VSDimensionRef>(ref);
    return dimension ? dimension->getFullName() : as<VSAggregateRef>(ref)->getFullName();
}

// Whether a bound field is replaced by a dropped one.
bool givesWay(const Ref<DataRef>& old, const Ref<DataRef>& dropped, bool isFromTree)
{
    if (fullNameOf(dropped).isFilled() && fullNameOf(old) == fullNameOf(dropped))
        return true;
    const bool isDimension = as<VSDimensionRef>(old);
    if (isDimension != bool(as<VSDimensionRef>(dropped)))
        return old->getName() == dropped->getName() || old->toView() == dropped->toView();
    const bool mayRepeat = isFromTree && (!isDimension || XSchema::isDateType(old->getDataType()));
    return !mayRepeat && old->toView() == dropped->toView();
}

}  // namespace

bool CrosstabDrop::accepts(const Ref<Transferable>& payload) const
{
    const auto* dragged = as<DataColumnTransferable>(payload);
    if (zone == Zone::none || !dragged || as<ExpressionTransferable>(payload) ||
        dragged->getDataColumns().empty())
        return false;
    const int type = typeOf(dragged->getDataColumns().front());
    if (dragged->getTable().view().contains(AbstractAssembly::CUBE_VS))
        return has(type, cubeKindFor(zone));
    return zone == Zone::measures || !(type & AbstractDataRef::AGG_CALC);
}

bool CrosstabDrop::apply(CrosstabVSAssemblyInfo& info, const Ref<Transferable>& payload,
                         bool isFromTree) const
{
    const auto fits = [&](const DataColumn& column) {
        return !(typeOf(column) & AbstractDataRef::CUBE) || has(typeOf(column), cubeKindFor(zone));
    };
    const DataColumns columns =
        accepts(payload) ? as<DataColumnTransferable>(payload)->getDataColumns() : DataColumns();
    if (columns.empty() || !std::ranges::all_of(columns, fits))
        return false;

    const Ref<VSCrosstabInfo> binding =
        info.getVSCrosstabInfo() ? info.getVSCrosstabInfo() : make<VSCrosstabInfo>();
    if (binding->isEmpty() || !info.getSourceInfo() || !info.getSourceInfo()->getSource().isFilled())
        info.setSourceInfo(make<SourceInfo>(SourceInfo::ASSET, u"", columns.front().getTable()));

    // The rows of the measures repeat down the table, so the index is taken modulo their number.
    Refs target = refsIn(*binding, zone);
    const int count = int(target.size());
    int at = count == 0 ? 0 : inserts && index % count == 0 ? std::min(index, count) : index % count;
    if (!inserts && count > 0) {
        target.erase(target.begin() + at);
        setRefs(*binding, zone, target);
    }

    const Refs dropped = droppedRefs(*binding, payload, info.getSourceInfo()->getSource(), zone, at);
    for (const Zone other : {Zone::measures, Zone::headerRows, Zone::headerColumns}) {
        Refs kept;
        const int before = at;
        int position = 0;
        for (const Ref<DataRef>& old : refsIn(*binding, other)) {
            if (std::ranges::none_of(dropped,
                                     [&](const Ref<DataRef>& ref) { return givesWay(old, ref, isFromTree); }))
                kept.push_back(old);
            else if (other == zone && position < before)
                --at;
            ++position;
        }
        if (other == zone)
            kept.insert(kept.begin() + at, dropped.begin(), dropped.end());
        setRefs(*binding, other, kept);
    }
    info.setVSCrosstabInfo(binding);
    return true;
}

bool CrosstabDrop::remove(VSCrosstabInfo& binding, const Ref<DataRef>& ref)
{
    if (const auto* dimension = as<VSDimensionRef>(ref))
        return bool(VSUtil::extractDimension(dimension->getFullName(), binding));
    const auto* measure = as<VSAggregateRef>(ref);
    if (!measure)
        return false;
    const Text column = measure->getDataRef() ? measure->getDataRef()->getAttribute() : measure->getName();
    return VSUtil::extractAggregate(measure->getFullName(), binding) ||
           VSUtil::extractAggregate(measure->toView(), binding) ||
           VSUtil::extractAggregate(measure->getFormulaRValue() + u"(" + column + u")", binding);
}

void CrosstabDrop::removeAll(VSCrosstabInfo& binding)
{
    binding.setAggregateInfo({});
    for (const Zone zone : {Zone::measures, Zone::headerRows, Zone::headerColumns})
        setRefs(binding, zone, {});
}

}  // namespace fl
