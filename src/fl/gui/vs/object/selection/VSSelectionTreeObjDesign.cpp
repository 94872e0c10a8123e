// Columns that an author drops on a selection tree become its levels.

#include "fl/ZandleConstants.h"
#include "fl/data/AbstractDataRef.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/selection/VSSelectionTreeObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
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
    return ref.getEntity().isFilled() ? ref.getEntity() : Text(ref.getName().string().section(u'.', 0, 0));
}

bool isSameLevel(const Ref<DataRef>& a, const Ref<DataRef>& b)
{
    return looseEquals(a, b) || (isCube(*a) && isCube(*b) && a->getName() == b->getName());
}

}  // namespace

Ref<AnalyzerAction> VSSelectionTreeObj::createPropertyAction()
{
    return ActionCatalog::make(u"SelectionTreePropertyAction", this);
}

void VSSelectionTreeObj::drop(const Ref<Transferable>& payload, bool replace)
{
    const DataColumns columns = columnsOf(payload);
    if (columns.empty() || dropOnContainer(*this, payload))
        return;
    const Ref<SelectionTreeVSAssemblyInfo> changed = as<SelectionTreeVSAssemblyInfo>(treeInfo()->clone());
    const List<Ref<DataRef>> levels = Tool::orEmpty(changed->getDataRefs());
    const DataRef& first = *columns.front().getDataRef();
    const auto isOfDimension = [&](const DataRef& ref) {
        return !isCube(first) || dimensionOf(ref) == dimensionOf(first);
    };
    if (replace || titleCell().mouseIn() || columns.front().getTable() != changed->getTableName() ||
        (!levels->isEmpty() && !isOfDimension(*levels->at(0))))
        levels->clear();

    const int kept = levels->size();
    bool hasDate = false;
    for (const DataColumn& column : columns) {
        const Ref<DataRef>& ref = column.getDataRef();
        if (column.getTable() != columns.front().getTable() || !isOfDimension(*ref) ||
            std::ranges::any_of(*levels, [&](const Ref<DataRef>& level) { return isSameLevel(level, ref); }))
            continue;
        levels->add(ref);
        hasDate = hasDate || XSchema::isDateType(ref->getDataType());
    }
    if (levels->size() == kept)
        return;

    changed->setTableName(columns.front().getTable());
    changed->setDataRefs(levels);
    if (!isColumnMode()) {
        changed->setMode(SelectionTreeVSAssemblyInfo::COLUMN);
        changed->setParentIDValue({});
        changed->setIDValue({});
        changed->setLabelValue({});
    }
    confirmBinding(hasDate, {this, [this, changed] { bind(changed); }});
}

// The info only takes the new levels when the server has accepted them.
void VSSelectionTreeObj::bind(const Ref<SelectionTreeVSAssemblyInfo>& changed)
{
    const auto answered = [this, changed](const Value& level) {
        if (level.number() != ZandleConstants::OK || !treeInfo())
            return;
        treeInfo()->setTableName(changed->getTableName());
        treeInfo()->setDataRefs(changed->getDataRefs());
    };
    fireAssetEvent(make<EditPropertyOverEvent>(changed, getVSContext(), true),
                   make<AnswerObserver>(u"level", Callback<const Value&>(this, answered)));
}

}  // namespace fl
