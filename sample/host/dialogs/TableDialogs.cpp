/*
 * Edits a table's name and distinct flag, the way two tables are stacked, and the type of a
 * column. Each dialog takes the present state from properties set by its opener, shows it in fill,
 * and in accept posts an event with the new state. Infos and operators are cloned before they are
 * changed, so the opener's objects stay as they were if the dialog is cancelled or the change is
 * refused.
 */
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/JoinEvents.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"
#include "fl/widget/button/CheckBox2.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;
using platform::Weak;

namespace {

// One item of the choice in StackDialog. An operation alone does not tell the items apart: both
// unions use UNION and differ in isDistinct.
struct Stacking
{
    const char16_t* label;
    int operation;
    bool isDistinct;
};
// The order here is the order of the choice, and an index selects from this array.
constexpr Stacking kStackings[] = {{u"Union", Operator::UNION, true},
                                   {u"Union, with repeated rows", Operator::UNION, false},
                                   {u"Intersect", Operator::INTERSECT, true},
                                   {u"Minus", Operator::MINUS, true}};

// In the order of the labels in ColumnTypeDialog. The index is clamped, so -1 for no selection
// gives STRING. The texts are static, which keeps the returned reference valid.
const Text& typeAt(int index)
{
    static const Text types[] = {XSchema::STRING, XSchema::DOUBLE, XSchema::DATE};
    return types[std::clamp(index, 0, 2)];
}

class TableDialog : public Form
{
    CLASS_NAME(TableDialog, Form, "quorvane.sample.TableDialog")

    void fill() override
    {
        const auto info = property(u"tableInfo").object<TableAssemblyInfo>();
        name_ = addRow<TextInput2>(u"Name");
        name_->setText(info->getName());
        isDistinct_ = addRow<CheckBox2>(u"Equal rows");
        isDistinct_->setLabel(u"Show them once");
        isDistinct_->setSelected(info->isDistinct());
    }
    void accept() override
    {
        if (!name_ || !AlertManager::isValidIdentifier(name_->text(), false))
            return;
        // The clone keeps the old name. The new one travels beside it in the event, so the server
        // can tell which table is meant.
        const auto info = cloneOf(property(u"tableInfo").object<TableAssemblyInfo>());
        info->setDistinct(isDistinct_->isSelected());
        post(make<EditTablePropertyOverEvent>(Tool::trimString(name_->text()), info));
    }

    Weak<TextInput2> name_;
    Weak<CheckBox2> isDistinct_;
};

// Sets how two tables of a stack are combined.
class StackDialog : public Form
{
    CLASS_NAME(StackDialog, Form, "quorvane.sample.StackDialog")

    void fill() override
    {
        const auto link = property(u"operator").object<Operator>();
        std::vector<Text> labels;
        // Both loops go over kStackings from the start, which keeps labels and indices in step.
        for (const Stacking& stacking : kStackings)
            labels.emplace_back(QStringView(stacking.label));
        operation_ = addChoice(u"Rows", labels);
        for (const Stacking& stacking : kStackings) {
            // Both parts must match. The loop variable is a reference, so subtracting the array
            // gives the index: INTERSECT is at 2. If nothing matches, the selection stays as
            // addChoice left it.
            if (link->getOperation() == stacking.operation && link->isDistinct() == stacking.isDistinct)
                operation_->setSelectedIndex(int(&stacking - kStackings));
        }
    }
    void accept() override
    {
        if (!operation_)
            return;
        // An index of -1 is raised to 0, the plain union.
        const Stacking& chosen = kStackings[std::max(operation_->selectedIndex(), 0)];
        const auto link = cloneOf(property(u"operator").object<Operator>());
        link->setOperation(chosen.operation);
        link->setDistinct(chosen.isDistinct);
        // The table names are passed on from the opener unread; this dialog changes nothing but
        // the operator.
        post(make<EditConcatenationTypeOverEvent>(property(u"tname").text(), property(u"lname").text(),
                                                  property(u"rname").text(), link));
    }

    Weak<ComboBox2> operation_;
};

// Sets the type of data in a column of an embedded table.
class ColumnTypeDialog : public Form
{
    CLASS_NAME(ColumnTypeDialog, Form, "quorvane.sample.ColumnTypeDialog")

    void fill() override
    {
        const Text type = property(u"columnInfo").object<ColumnInfo>()->getColumnRef()->getDataType();
        type_ = addChoice(u"Holds", {u"Texts", u"Numbers", u"Dates"});
        // A column of some other type matches none of the three and leaves the selection as
        // addChoice made it.
        for (int i = 0; i < 3; ++i) {
            if (type == typeAt(i))
                type_->setSelectedIndex(i);
        }
    }
    void accept() override
    {
        // The column goes along as it was given, and the new type is a separate argument.
        if (type_)
            post(make<EditColumnTypeOverEvent>(property(u"tableName").text(), property(u"columnInfo"),
                                               typeAt(type_->selectedIndex())));
    }

    Weak<ComboBox2> type_;
};

}  // namespace

void addTableDialogs()
{
    // These keys differ from the class names, and callers use the keys: StackDialog is found as
    // "ConcatenationTypeDialog".
    DialogModules::add(kComposerDialogs + u"TablePropertyDialog", TableDialog::kClass);
    DialogModules::add(kComposerDialogs + u"ConcatenationTypeDialog", StackDialog::kClass);
    DialogModules::add(kComposerDialogs + u"ColumnTypeDialog", ColumnTypeDialog::kClass);
}

}  // namespace host
