// What an author does with a range slider, and its menus.

#include "fl/data/AbstractDataRef.h"
#include "fl/data/vs/selection/TimeInfo.h"
#include "fl/data/vs/selection/TimeSliderVSAssemblyInfo.h"
#include "fl/gui/vs/action/selection/RangeValueInputAction.h"
#include "fl/gui/vs/action/selection/SelectionActions.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

// The type of the ranges for a column. There is none when its values have no distances; then each tick is a
// value.
std::optional<int> rangeTypeOf(const DataRef& column)
{
    const Text type = column.getDataType();
    if ((column.getRefType() & AbstractDataRef::CUBE_DIMENSION) == AbstractDataRef::CUBE_DIMENSION)
        return XSchema::isDateType(type) ? TimeInfo::MONTH : TimeInfo::MEMBER;
    if (XSchema::isNumericType(type))
        return TimeInfo::NUMBER;
    if (XSchema::isDateType(type))
        return type == XSchema::TIME ? TimeInfo::MINUTE_OF_DAY : TimeInfo::MONTH;
    return {};
}

Ref<TimeInfo> timeInfoFor(const Ref<DataRef>& column)
{
    if (const std::optional<int> type = rangeTypeOf(*column)) {
        const Ref<SingleTimeInfo> single = make<SingleTimeInfo>();
        single->setDataRef(column);
        single->setRangeTypeValue(*type);
        single->setRangeSizeValue(0);
        return single;
    }
    const Ref<CompositeTimeInfo> composite = make<CompositeTimeInfo>();
    composite->setDataRefs(listOf({column}));
    return composite;
}

}  // namespace

bool VSTimeSliderObj::isTitleSelected() const
{
    return titleCell_ && titleCell_->isSelected() && isTitled();
}

bool VSTimeSliderObj::setSelected(bool selected, bool part, bool withContainer)
{
    if (!selected && titleCell_)
        titleCell_->setSelected(false);
    return VSFloatableObj::setSelected(selected, part, withContainer);
}

bool VSTimeSliderObj::isDragAccepted(const Ref<Transferable>& payload)
{
    return VSFloatableObj::isDragAccepted(payload) && !columnsOf(payload).empty();
}

void VSTimeSliderObj::drop(const Ref<Transferable>& payload, bool)
{
    const DataColumns columns = columnsOf(payload);
    if (columns.empty() || dropOnContainer(*this, payload))
        return;
    TimeSliderVSAssemblyInfo& info = getInfo();
    const Ref<TimeInfo> range = timeInfoFor(columns.front().getDataRef());
    if (info.getTimeInfo())
        range->setLengthValue(info.getTimeInfo()->getLengthValue());
    info.setComposite(as<CompositeTimeInfo>(range));
    info.setTimeInfo(range);
    info.setTitleValue(titleOf(columns.front().getDataRef()));
    getVSContext()->inputs().chosenFrom(getName()) = {};
    info.setTableName(columns.front().getTable());
    fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext(), true));
}

void VSTimeSliderObj::addRangeInput(ObjectMenu& menu)
{
    const auto* single = as<SingleTimeInfo>(getInfo().getTimeInfo());
    if (single && single->getRangeType() == TimeInfo::NUMBER)
        menu.add(make<RangeValueInputAction>(this));
}

void VSTimeSliderObj::createEditMenu(ObjectMenu& menu)
{
    if (isTitled() && isEmbedded())
        menu.add(createPropertyAction());
    addRangeInput(menu);
    if (!isTitled())
        return VSFloatableObj::createEditMenu(menu);
    if (ConvertCSComponentAction::isConvertSupport(*this))
        menu.add(make<ConvertCSComponentAction>(this));
    menu.addSeparator();
    menu.add(u"DeleteVSObjectAction");
}

void VSTimeSliderObj::createRuntimeMenu(ObjectMenu& menu)
{
    const VSCurrentSelection* container = currentSelectionOf(*this);
    if (!container || !container->supportRemoveChild())
        return addRangeInput(menu);
    menu.add(createPropertyAction());
    addRangeInput(menu);
    menu.addSeparator();
    menu.add(u"DeleteVSObjectAction");
}

}  // namespace fl
