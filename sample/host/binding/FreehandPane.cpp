#include "sample/host/binding/FreehandPane.h"

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/table/CalcTableVSAssemblyInfo.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/Transferable.h"
#include "fl/gui/designer/binding/EditPaneActions.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/text/Label2.h"
#include "platform/display/Surface.h"

namespace host {

using namespace fl;

FreehandPane::FreehandPane() : columns_(make<List2>())
{
    constexpr double kGap = 10;
    setStyleName(u"hostPane");
    setGap(kGap);
    setPaddingLeft(kGap);
    setPaddingTop(kGap);
    setPaddingRight(kGap);
    setPaddingBottom(kGap);
    const auto title = make<Label2>();
    title->setText(u"The table's columns. Close this list, and drag others onto the table.");
    addElement(title);
    columns_->setPercentWidth(100);
    columns_->setPercentHeight(100);
    addElement(columns_);
    const auto buttons = make<HGroup2>();
    buttons->row().gap = kGap;
    for (const auto& [label, pressed] :
         {std::pair(Text(u"Remove"), &FreehandPane::removeChosen), {u"Close", &FreehandPane::close}}) {
        const auto button = make<Button2>();
        button->setLabel(label);
        button->listen(platform::on::tap, Handler(this, pressed));
        buttons->addElement(button);
    }
    addElement(buttons);
}

FreehandPane::~FreehandPane() = default;

VSObject* FreehandPane::getVSObject() const
{
    return table_.get();
}

void FreehandPane::setVSObject(VSObject* table)
{
    table_ = table;
}

void FreehandPane::updateDisplayList(double width, double height)
{
    VBox2::updateDisplayList(width, height);
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"borderColor")), .snapped = true});
    surface().rect(0, 0, width, height);
}

Ref<CalcTableVSAssemblyInfo> FreehandPane::info() const
{
    auto* info = table_ ? table_->infoAs<CalcTableVSAssemblyInfo>() : nullptr;
    const Ref<CalcTableVSAssemblyInfo> copy = info ? cloneOf(Ref(info)) : nullptr;
    if (copy && !copy->getAggregateInfo())
        copy->setAggregateInfo(make<AggregateInfo>());
    return copy;
}

void FreehandPane::populate()
{
    columns_->setItems(make<ValueList>());
    const Ref<CalcTableVSAssemblyInfo> shown = info();
    if (!shown)
        return;
    for (const Ref<GroupRef>& column : *shown->getAggregateInfo()->getGroups())
        columns_->addItem(column->getName());
    for (const Ref<AggregateRef>& measure : *shown->getAggregateInfo()->getAggregates())
        columns_->addItem(measure->getName());
}

void FreehandPane::dropCell(const Ref<Transferable>& payload, const Ref<TableDataPath>&)
{
    const auto* dropped = as<DataColumnTransferable>(payload);
    const Ref<CalcTableVSAssemblyInfo> changed = info();
    if (!dropped || !changed)
        return;
    const Ref<SourceInfo> source = changed->getSourceInfo();
    if (!source || source->getSource() != dropped->getTable()) {
        changed->setSourceInfo(make<SourceInfo>(SourceInfo::ASSET, Text(u""), dropped->getTable()));
        changed->setAggregateInfo(make<AggregateInfo>());
    }
    for (const DataColumn& column : dropped->getDataColumns())
        changed->getAggregateInfo()->addGroup(make<GroupRef>(column.getDataRef()));
    send(changed);
    close();
}

void FreehandPane::removeChosen()
{
    const Ref<CalcTableVSAssemblyInfo> changed = info();
    const int chosen = columns_->selectedIndex();
    if (!changed || chosen < 0)
        return;
    AggregateInfo& columns = *changed->getAggregateInfo();
    if (chosen < columns.getGroupCount())
        columns.removeGroup0(chosen);
    else
        columns.removeAggregate0(chosen - columns.getGroupCount());
    send(changed);
    columns_->removeItemAt(chosen);
}

void FreehandPane::send(const Ref<CalcTableVSAssemblyInfo>& info)
{
    if (EVPane* sheet = table_ ? table_->getVSContext() : nullptr)
        sheet->fireAssetEvent(make<ApplyVSAssemblyInfoEvent>(info, true));
}

void FreehandPane::close()
{
    const Ref<VSObject> table = table_.lock();
    if (!table || !table->getVSContext())
        return;
    leaveEditing(*table);
    table->getVSContext()->getAnalyzerContext()->setTableEditPaneVisible(false);
}

}  // namespace host
