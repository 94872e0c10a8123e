/*
 * Lists the groups and then the aggregates of a freehand table, and adds dropped columns as
 * further groups. dropCell() settles the source first, then makes sure there is an aggregate info,
 * and only then adds to it. The changed info is the table's own, which send() passes on before
 * close() ends the editing.
 */
#include "sample/host/binding/FreehandPane.h"

#include "fl/data/vs/table/CalcTableVSAssemblyInfo.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/Transferable.h"

namespace host {

using namespace fl;

FreehandPane::FreehandPane()
    : BoundFieldsPane(u"The table's columns. Close this list, and drag others onto the table.")
{}

BoundFieldsPane::Fields FreehandPane::fieldsIn(const Ref<VSAssemblyInfo>& info) const
{
    Fields fields;
    const Ref<AggregateInfo> columns = as<CalcTableVSAssemblyInfo>(info)->getAggregateInfo();
    // Each function holds an index into its own list, groups or aggregates, and its copy of the
    // reference keeps the columns alive.
    for (int i = 0; columns && i < columns->getGroupCount(); ++i)
        fields.emplace_back(columns->getGroups()->at(i)->getName(), [=] { columns->removeGroup0(i); });
    for (int i = 0; columns && i < columns->getAggregates()->size(); ++i)
        fields.emplace_back(columns->getAggregates()->at(i)->getName(),
                            [=] { columns->removeAggregate0(i); });
    return fields;
}

void FreehandPane::dropCell(const Ref<Transferable>& payload, const Ref<TableDataPath>&)
{
    const auto* dropped = as<DataColumnTransferable>(payload);
    const auto bound = as<CalcTableVSAssemblyInfo>(info());
    if (!dropped || !bound)
        return;
    const Ref<SourceInfo> source = bound->getSourceInfo();
    // Columns of two sources aren't mixed: if the table shows fields of A and one of B is dropped,
    // those of A go and B becomes the source.
    if (!source || source->getSource() != dropped->getTable()) {
        bound->setSourceInfo(make<SourceInfo>(SourceInfo::ASSET, Text(u""), dropped->getTable()));
        bound->setAggregateInfo({});
    }
    // Missing after a change of source, and also when the table had none before.
    if (!bound->getAggregateInfo())
        bound->setAggregateInfo(make<AggregateInfo>());
    for (const DataColumn& column : dropped->getDataColumns())
        bound->getAggregateInfo()->addGroup(make<GroupRef>(column.getDataRef()));
    send();
    close();
}

}  // namespace host
