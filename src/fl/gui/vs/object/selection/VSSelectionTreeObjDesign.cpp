// Columns that an author drops on a selection tree become its levels.

#include "fl/data/AbstractDataRef.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/selection/VSSelectionTreeObj.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

bool isCube(const DataRef& ref)
{
    return ref.getRefType() & AbstractDataRef::CUBE;
}

Text dimensionOf(const DataRef& ref)
{
    // The part before the first dot stands in for a missing entity: Geo.City gives Geo.
    return ref.getEntity().isFilled() ? ref.getEntity() : Text(ref.getName().string().section(u'.', 0, 0));
}

bool isSameLevel(const Ref<DataRef>& a, const Ref<DataRef>& b)
{
    // Two cube columns are the same level by name alone.
    return looseEquals(a, b) || (isCube(*a) && isCube(*b) && a->getName() == b->getName());
}

}  // namespace

void VSSelectionTreeObj::drop(const Ref<Transferable>& payload, bool replace)
{
    const DataColumns columns = columnsOf(payload);
    if (columns.empty() || dropOnContainer(*this, payload))
        return;
    const Text table = columns.front().getTable();
    // Works on a copy, so the info stays as it is until the binding is confirmed.
    const List<Ref<DataRef>> levels = Tool::orEmpty(treeInfo()->getDataRefs())->copy();
    const DataRef& first = *columns.front().getDataRef();
    const auto isOfDimension = [&](const DataRef& ref) {
        // Only a cube column sets a dimension for the others. If the first is none, all of them
        // match.
        return !isCube(first) || dimensionOf(ref) == dimensionOf(first);
    };
    if (replace || titleCell().mouseIn() || table != treeInfo()->getTableName() ||
        (!levels->isEmpty() && !isOfDimension(*levels->at(0))))
        levels->clear();

    // Counted after the clearing, so that dropping only columns that are already levels ends
    // without a request.
    const int kept = levels->size();
    bool hasDate = false;
    for (const DataColumn& column : columns) {
        const Ref<DataRef>& ref = column.getDataRef();
        if (column.getTable() != table || !isOfDimension(*ref) ||
            std::ranges::any_of(*levels, [&](const Ref<DataRef>& level) { return isSameLevel(level, ref); }))
            continue;
        levels->add(ref);
        hasDate = hasDate || XSchema::isDateType(ref->getDataType());
    }
    if (levels->size() == kept)
        return;

    const auto bind = [this, table, levels] {
        // Reads the info anew, as it may have been replaced before the binding was confirmed.
        SelectionTreeVSAssemblyInfo& info = *treeInfo();
        info.setTableName(table);
        info.setDataRefs(levels);
        // A tree of ids becomes one of columns, and its parent, id and label are unset.
        if (!isColumnMode()) {
            info.setMode(SelectionTreeVSAssemblyInfo::COLUMN);
            info.setParentIDValue({});
            info.setIDValue({});
            info.setLabelValue({});
        }
        sendInfo(true);
    };
    confirmBinding(hasDate, {this, bind});
}

}  // namespace fl
