/*
 * Shows the fields of a table by name and takes the chosen one out. Both the list and the removal
 * go through fieldsIn(), which a subclass supplies: populate() shows the names, and removeChosen()
 * runs the function paired with the chosen name. Those functions work on the info that the table
 * itself holds, so send() only has to pass that info on. The table is held weakly, and info(),
 * send() and close() cope with its being gone.
 */
#include "sample/host/binding/BoundFieldsPane.h"

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/VSAssemblyInfo.h"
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

BoundFieldsPane::BoundFieldsPane(const Text& hint) : fields_(make<List2>())
{
    constexpr double kGap = 10;
    setStyleName(u"hostPane");
    setGap(kGap);
    setPaddingLeft(kGap);
    setPaddingTop(kGap);
    setPaddingRight(kGap);
    setPaddingBottom(kGap);
    const auto title = make<Label2>();
    title->setText(hint);
    addElement(title);
    fields_->setPercentWidth(100);
    fields_->setPercentHeight(100);
    addElement(fields_);
    const auto buttons = make<HGroup2>();
    buttons->row().gap = kGap;
    for (const auto& [label, pressed] :
         {std::pair(Text(u"Remove"), &BoundFieldsPane::removeChosen), {u"Close", &BoundFieldsPane::close}}) {
        const auto button = make<Button2>();
        button->setLabel(label);
        button->listen(platform::on::tap, Handler(this, pressed));
        buttons->addElement(button);
    }
    addElement(buttons);
}

BoundFieldsPane::~BoundFieldsPane() = default;

VSObject* BoundFieldsPane::getVSObject() const
{
    return table_.get();
}

void BoundFieldsPane::setVSObject(VSObject* table)
{
    table_ = table;
}

void BoundFieldsPane::updateDisplayList(double width, double height)
{
    VBox2::updateDisplayList(width, height);
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"borderColor")), .snapped = true});
    surface().rect(0, 0, width, height);
}

Ref<VSAssemblyInfo> BoundFieldsPane::info() const
{
    return table_ ? table_->getAssemblyInfo() : nullptr;
}

void BoundFieldsPane::populate()
{
    // The old names go first, so without a table the list ends up empty.
    fields_->setItems(make<ValueList>());
    if (const Ref<VSAssemblyInfo> shown = info()) {
        for (const auto& [name, remove] : fieldsIn(shown))
            fields_->addItem(name);
    }
}

void BoundFieldsPane::removeChosen()
{
    const Ref<VSAssemblyInfo> changed = info();
    // Fetched anew for each tap, because the functions of the subclasses hold positions, which a
    // removal shifts.
    const Fields fields = changed ? fieldsIn(changed) : Fields();
    // The table may have got others since the list was filled.
    const auto chosen = std::ranges::find(fields, fields_->selectedItem().text(), &Fields::value_type::first);
    if (chosen == fields.end())
        return;
    // The order matters: the info is changed in place, then sent, and only then listed again.
    chosen->second();
    send();
    populate();
}

void BoundFieldsPane::send()
{
    if (EVPane* sheet = table_ ? table_->getVSContext() : nullptr)
        sheet->fireAssetEvent(make<ApplyVSAssemblyInfoEvent>(info(), true));
}

void BoundFieldsPane::close()
{
    // The strong reference keeps the table alive to the end, even if leaving the edit mode lets go
    // of it elsewhere.
    const Ref<VSObject> table = table_.lock();
    if (!table || !table->getVSContext())
        return;
    leaveEditing(*table);
    table->getVSContext()->getAnalyzerContext()->setTableEditPaneVisible(false);
}

}  // namespace host
