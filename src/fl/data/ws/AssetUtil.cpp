/*
 * Answers questions about columns: which formulas suit a type, which one a column starts with,
 * which ref of a summary bears a name, and which types go together. Two methods share the test in
 * `madeRange`: `getItems` leaves out the date ranges it recognises, and `getOriginalColumn` leads
 * from such a range back to the column it was made from.
 */
#include "fl/data/ws/AssetUtil.h"

#include "fl/data/graph/XAggregateRef.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

using Formulas = List<Ref<AggregateFormula>>;

const Formulas& formulasFor(const Text& type)
{
    // The three lists are built once and shared by later calls, so a caller must not change them.
    // `getAggregateModel` copies their entries into a new list.
    static const Formulas all = AggregateFormula::named(
        {u"SUM", u"AVG", u"MAX", u"MIN", u"COUNT ALL", u"COUNT DISTINCT", u"FIRST", u"LAST", u"CORRELATION",
         u"COVARIANCE", u"VARIANCE", u"MEDIAN", u"MODE", u"STANDARD DEVIATION", u"POPULATION VARIANCE",
         u"POPULATION STANDARD DEVIATION", u"WEIGHTED AVG"});
    static const Formulas ofDates =
        AggregateFormula::named({u"MAX", u"MIN", u"COUNT ALL", u"COUNT DISTINCT", u"FIRST", u"LAST"});
    static const Formulas ofFlags =
        AggregateFormula::named({u"COUNT ALL", u"COUNT DISTINCT", u"FIRST", u"LAST"});
    if (XSchema::isDateType(type))
        return ofDates;
    return type == XSchema::BOOLEAN ? ofFlags : all;
}

bool hasBits(const Ref<DataRef>& ref, int bits)
{
    // All the given bits must be set, not just one of them: for bits 6, a ref type of 7 passes and
    // 2 does not.
    return (ref->getRefType() & bits) == bits;
}

template <class T>
Ref<T> find(const List<Ref<T>>& refs, const Text& name)
{
    // The name compared is that of the wrapped column, not of the ref itself. Refs that wrap
    // nothing are skipped, and the first match wins.
    for (const Ref<T>& ref : *refs) {
        if (ref->getDataRef() && ref->getDataRef()->getName() == name)
            return ref;
    }
    return {};
}

// The ref as a date range whose name shows that the server made it, or none for any other ref.
DateRangeRef* madeRange(const Ref<DataRef>& ref)
{
    // The sign is a pair of parentheses in the name: "Year(Date)" counts, while a date range named
    // "Year" does not. The pointer does not own the range, so the ref must outlive it.
    auto* range = as<DateRangeRef>(ref);
    const bool isMade =
        range && range->getAttribute().view().contains(u'(') && range->getAttribute().view().contains(u')');
    return isMade ? range : nullptr;
}

}  // namespace

Ref<ValueList> AssetUtil::getAggregateModel(const Ref<DataRef>& ref)
{
    const auto model = make<ValueList>();
    for (const Ref<AggregateFormula>& formula : *formulasFor(ref ? ref->getDataType() : Text()))
        model->add(recordOf({{u"label", formula->getLabel()}, {u"data", formula}}));
    return model;
}

Ref<AggregateFormula> AssetUtil::getDefaultFormula(const Ref<DataRef>& ref)
{
    using R = AbstractDataRef;
    // The order of these tests decides for a ref that has several bits: a measure that is also a
    // dimension gets its own default formula before the count is considered.
    if (hasBits(ref, R::AGG_CALC) || hasBits(ref, R::CUBE_MEASURE))
        return AggregateFormula::none();
    if (hasBits(ref, R::MEASURE)) {
        const Text name = ref->getDefaultFormula();
        // "None" is compared by name first, so that a measure with this default gets it. A name
        // that gives no formula falls through to the tests below.
        const Ref<AggregateFormula> formula = name == AggregateFormula::none()->getName()
                                                  ? AggregateFormula::none()
                                                  : AggregateFormula::getFormula(name);
        if (formula)
            return formula;
    }
    if (hasBits(ref, R::DIMENSION))
        return AggregateFormula::getFormula(XConstants::COUNT_FORMULA);
    // For an `XAggregateRef` the original type chooses the formula, not the type that the ref now
    // reports.
    const auto* measure = as<XAggregateRef>(ref);
    return AggregateFormula::getDefaultFormula(measure ? measure->getOriginalDataType() : ref->getDataType());
}

bool AssetUtil::isStringAggCalcField(const Ref<DataRef>& aggregate)
{
    const auto* measure = as<XAggregateRef>(aggregate);
    // The type must be exactly AGG_CALC here; with any further bit set the answer is false, unlike
    // in `hasBits`.
    return measure && aggregate->getRefType() == AbstractDataRef::AGG_CALC &&
           measure->getOriginalDataType() == XSchema::STRING;
}

Ref<AggregateRef> AssetUtil::findAggregateRef(const Ref<AggregateInfo>& info, const Text& name)
{
    return info ? find(info->getAggregates(), name) : Ref<AggregateRef>();
}

Ref<GroupRef> AssetUtil::findGroupRef(const Ref<AggregateInfo>& info, const Text& name)
{
    return info ? find(info->getGroups(), name) : Ref<GroupRef>();
}

Ref<ValueList> AssetUtil::getItems(const Ref<ValueList>& items)
{
    const auto others = make<ValueList>();
    for (const Value& item : *items) {
        // Items that wrap no ref are kept. The list passed in stays unchanged.
        const auto* wrapper = as<DataRefWrapper>(item.object());
        if (!wrapper || !madeRange(wrapper->getDataRef()))
            others->add(item);
    }
    return others;
}

Ref<ColumnRef> AssetUtil::getOriginalColumn(const Ref<ColumnRef>& column, const Ref<ValueList>& columns)
{
    const DateRangeRef* range = madeRange(column->getDataRef());
    const Ref<DataRef> source = range ? range->getDataRef() : Ref<DataRef>();
    if (!source)
        return column;
    for (const Value& item : *columns) {
        const auto other = item.object<ColumnRef>();
        // The column itself is passed over in the search. If no other one equals the source, the
        // result is the given column.
        if (other && other != column && other->equals(source))
            return other;
    }
    return column;
}

bool AssetUtil::isMergeable(const Text& type, const Text& other)
{
    // Both types must be of the same kind, such as STRING with CHAR or DATE with TIME_INSTANT. The
    // `isDateType` used here is the one of this class, which knows just those two, and not that of
    // `XSchema`.
    const auto are = [&](auto isKind) { return isKind(type) && isKind(other); };
    return type == other || are(isStringType) || are(XSchema::isNumericType) || are(isDateType);
}

bool AssetUtil::isStringType(const Text& type)
{
    return type == XSchema::STRING || type == XSchema::CHAR;
}

bool AssetUtil::isDateType(const Text& type)
{
    return type == XSchema::DATE || type == XSchema::TIME_INSTANT;
}

}  // namespace fl
