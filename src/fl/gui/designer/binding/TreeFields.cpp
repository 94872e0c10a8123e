/*
 * Turns the column entries of a data tree into the references a crosstab binds to, and sorts them
 * by role. The role tests and the builders read the entry's text properties; TreeFields applies
 * them to all columns of one tree. CalcChange then compares the calculated fields of two such
 * trees by name, to find one that was added or renamed.
 */
#include "fl/gui/designer/binding/TreeFields.h"

#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/gui/vs/util/Bindings.h"

namespace fl {

namespace {

int numberOf(const AssetEntry& entry, const Text& property)
{
    return platform::toInt32(platform::readInt(entry.getObjProperty(property)));
}

// A column without a caption of its own shows its name.
Text captionOf(const AssetEntry& column)
{
    return column.getObjProperty(u"caption").orElse(columnOf(column)->getName());
}

}  // namespace

// A measure must pass both tests: no DIMENSION bit in refType, and a MEASURES bit in the cube
// column type. Whatever fails one of them is a dimension.
bool isDimensionColumn(const AssetEntry& column)
{
    return (numberOf(column, u"refType") & AbstractDataRef::DIMENSION) ||
           !(numberOf(column, AssetEntry::CUBE_COL_TYPE) & AssetEntry::MEASURES);
}

// Only the text "false" counts, so a column without the property is not an aggregate calculation.
bool isAggregateCalc(const AssetEntry& column)
{
    return column.getObjProperty(u"basedOnDetail") == u"false";
}

bool isOfLogicalModel(const AssetEntry& column)
{
    return numberOf(column, u"sourceType") == AssetEntry::LOGIC_MODEL;
}

Ref<ColumnRef> columnOf(const AssetEntry& column)
{
    const auto attribute =
        make<AttributeRef>(column.getObjProperty(u"entity"), column.getObjProperty(u"attribute"));
    attribute->setRefType(numberOf(column, u"refType"));
    attribute->setCaption(column.getObjProperty(u"caption"));
    const auto ref = make<ColumnRef>(attribute);
    ref->setDataType(column.getObjProperty(u"dtype"));
    return ref;
}

Ref<VSDimensionRef> dimensionOf(const AssetEntry& column)
{
    const auto dimension = make<VSDimensionRef>();
    // The name comes from columnOf(), as it does in aggregateOf(), so a column has the same name
    // in either role.
    dimension->setColumnValue(columnOf(column)->getName());
    dimension->setDataType(column.getObjProperty(u"dtype"));
    dimension->setRefType(numberOf(column, u"refType"));
    dimension->setCaption(captionOf(column));
    return dimension;
}

// The data type, the kind and the default formula are set first, because getDefaultFormula() is
// handed the aggregate itself.
Ref<VSAggregateRef> aggregateOf(const AssetEntry& column)
{
    const auto aggregate = make<VSAggregateRef>();
    aggregate->setOriginalDataType(column.getObjProperty(u"dtype"));
    aggregate->setRefType(numberOf(column, u"refType"));
    aggregate->setDefaultFormula(column.getObjProperty(u"formula"));
    // The measures of a cube are already aggregated.
    aggregate->setFormulaValue(
        VSUtil::getDefaultFormula(aggregate, aggregate->getRefType() & AbstractDataRef::CUBE));
    aggregate->setColumnValue(columnOf(column)->getName());
    aggregate->setCaption(captionOf(column));
    return aggregate;
}

TreeFields::TreeFields(const Entries& columns)
{
    for (const Ref<AssetEntry>& entry : columns) {
        const Ref<ColumnRef> column = columnOf(*entry);
        const bool isDimension = isDimensionColumn(*entry);
        (isDimension ? dimensions : measures).push_back(column);
        // The same reference goes into both lists, so a change made through one shows in the
        // other.
        if (!isDimension && !isAggregateCalc(*entry))
            detailMeasures.push_back(column);
        if (entry->getObjProperty(u"isCalc") == u"true")
            calcs.push_back(entry);
    }
}

CalcChange::CalcChange(Entries before, const Entries& after)
{
    // Worked out before the loop, which removes each matched field from before and so changes its
    // size.
    const bool isOneMore = after.size() == before.size() + 1;
    for (const Ref<AssetEntry>& field : after) {
        const auto known = std::find_if(before.begin(), before.end(),
                                        [&](const auto& old) { return old->getName() == field->getName(); });
        if (known != before.end()) {
            // A match is used up, so what is left at the end are the fields that are gone.
            before.erase(known);
        } else if (!before.empty()) {
            // With {a, b} before and {a, c} after, a is matched and b is left when c comes, so c
            // is the new name and, below, b the removed one.
            newName = field->getName();
            added.push_back(field);
        }
    }
    if (newName && before.size() == 1)
        removedName = before.front()->getName();
    // From {a} to {a, b}, nothing is left to match when b comes, so the loop passes over it. The
    // count has grown by one, and the last field, b, is added here.
    if (added.empty() && isOneMore)
        added.push_back(after.back());
    if (!added.empty())
        table = added.back()->getObjProperty(u"table");
}

}  // namespace fl
