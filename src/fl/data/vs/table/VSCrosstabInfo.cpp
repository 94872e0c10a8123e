/*
 * Works out how many columns and rows of a crosstab hold headers, and describes its binding as
 * text and XML. isEmpty goes by the design lists, while the header counts go mainly by the runtime
 * lists. These methods use the lists without a null test, so the setters must be given a list
 * object, an empty one if need be.
 */
#include "fl/data/vs/table/VSCrosstabInfo.h"

#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

template <class T>
Designed<List<Ref<T>>> emptyLists()
{
    // Two separate objects: with a shared one, a change to the design list would show in the
    // runtime list too.
    return {make<ListObject<Ref<T>>>(), make<ListObject<Ref<T>>>()};
}

template <class T>
Text namesOf(const List<Ref<T>>& refs)
{
    QStringList names;
    for (const Ref<T>& ref : *refs)
        names << textOf(ref).string();
    return u"[" + Text(names.join(QStringLiteral(", "))) + u"]";
}

}  // namespace

VSCrosstabInfo::VSCrosstabInfo()
    : measures_(emptyLists<VSAggregateRef>()),
      columns_(emptyLists<VSDimensionRef>()),
      rows_(emptyLists<VSDimensionRef>())
{}

bool VSCrosstabInfo::isEmpty() const
{
    return measures_.design->isEmpty() && columns_.design->isEmpty() && rows_.design->isEmpty();
}

int VSCrosstabInfo::getHeaderColCount() const
{
    const int headers = rows_.runtime->size();
    // Without row headers the number of measures plays no part. Designed column headers give one
    // column and a comparison of periods one more, so both together make 2.
    if (headers == 0)
        return (columns_.design->isEmpty() ? 0 : 1) + isPeriod;
    const bool namesMeasures = measures_.runtime->size() > 1 && !isSideBySide_.runtime;
    // Each flag adds 0 or 1. Two row headers and three stacked measures without periods give 2 + 1
    // + 0 = 3; side by side it is 2, as the measure names then take a header row.
    return headers + namesMeasures + isPeriod;
}

int VSCrosstabInfo::getHeaderRowCount() const
{
    const bool namesMeasures = measures_.runtime->size() > 1 && isSideBySide_.runtime;
    // Two column headers and three measures side by side give 2 + 1 = 3. No column headers and one
    // measure give max(1, 0) = 1, so there is always a header row.
    return std::max(1, columns_.runtime->size() + namesMeasures);
}

Text VSCrosstabInfo::toText() const
{
    return u"VSCrosstabInfo" +
           Tool::bracketed({columnTotals_.design, rowTotals_.design, fillsWithZero_.design,
                            isSideBySide_.design, namesOf(measures_.design), namesOf(rows_.design),
                            namesOf(columns_.design), namesOf(measures_.runtime), namesOf(rows_.runtime),
                            namesOf(columns_.runtime)});
}

void VSCrosstabInfo::describe(Fields& f)
{
    f.element("VSCrosstabInfo");
    f.attribute("fillWithZero", fillsWithZero_);
    f.attribute("sideBySide", isSideBySide_);
    f.received().attribute("period", isPeriod);

    f.sent().filled().wrapped("ainfo", aggregateInfo_);
    if (f.isReading())
        aggregateInfo_ = Tool::parseXNode<AggregateInfo>(f.xml(), "ainfo");
    // Both ref classes name their element "dataRef" in describe, so the names there and here must
    // agree.
    f.list("aggregates", "dataRef", measures_.design);
    f.list("colheaders", "dataRef", columns_.design);
    f.list("rowheaders", "dataRef", rows_.design);
    f.list("runtime_aggregates", "dataRef", measures_.runtime);
    f.list("runtime_colheaders", "dataRef", columns_.runtime);
    f.list("runtime_rowheaders", "dataRef", rows_.runtime);
    f.child("colTotalVisibleValue", columnTotals_.design);
    f.child("colTotalVisibleRValue", columnTotals_.runtime);
    f.child("rowTotalVisibleValue", rowTotals_.design);
    f.child("rowTotalVisibleRValue", rowTotals_.runtime);
    f.child("percentageByValue", percentageBy_.design);
    f.child("percentageByRValue", percentageBy_.runtime);
}

}  // namespace fl
