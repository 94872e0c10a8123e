#include "fl/control/ws/event/JoinEvents.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/window/AlertManager.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;
using platform::Weak;

namespace {

constexpr int kOperations[] = {Operator::INNER_JOIN, Operator::LEFT_JOIN, Operator::RIGHT_JOIN,
                               Operator::FULL_JOIN};

// Joins two tables by one column of each, or changes such a join.
class JoinDialog : public Form
{
    CLASS_NAME(JoinDialog, Form, "quorvane.sample.JoinDialog")

    struct Side
    {
        Text table;
        std::vector<Ref<DataRef>> columns;
        std::vector<Text> names;
        Weak<ComboBox2> choice;
    };

    void fill() override
    {
        const Ref<ValueList> names = property(u"names").list();
        if (!names || names->size() != 2) {
            closed();
            return AlertManager::alert(u"This dialog joins two tables.", u"", u"info");
        }

        const auto sheet = property(u"context").object<WSPane>();
        for (int i = 0; i < names->size(); ++i) {
            Side& side = sides_[std::size_t(i)] = {names->at(i).text(), {}, {}, {}};
            side.columns =
                sheet->getTable(side.table)->tableInfo().getPublicColumnSelection()->getAttributes()->items();
            for (const Ref<DataRef>& column : side.columns)
                side.names.push_back(as<ColumnRef>(column)->getAlias().orElse(column->getAttribute()));
            side.choice = addChoice(side.table, side.names);
        }
        const auto& [left, right] = sides_;
        rowsToKeep_ = addChoice(u"Rows", {u"Those that match", u"All of " + left.table,
                                          u"All of " + right.table, u"All of both"});

        // Columns of the same name usually belong together.
        if (const auto shared = std::ranges::find_first_of(left.names, right.names);
            shared != left.names.end()) {
            for (const Side& side : sides_)
                side.choice->setSelectedItem(*shared);
        }
        if (const Ref<Operator> joined = presentCondition()) {
            const auto choose = [](const Side& side, const Ref<DataRef>& column) {
                const auto place =
                    std::ranges::find_if(side.columns, [&](const auto& own) { return own->equals(column); });
                side.choice->setSelectedIndex(int(place - side.columns.begin()));
            };
            choose(left, joined->getLeftAttribute());
            choose(right, joined->getRightAttribute());
            rowsToKeep_->setSelectedIndex(
                int(std::ranges::find(kOperations, joined->getOperation()) - kOperations));
        }
    }
    void accept() override
    {
        if (!rowsToKeep_)
            return;
        const auto chosen = [](const Side& side) {
            return side.columns.at(std::size_t(side.choice->selectedIndex()));
        };
        const auto& [left, right] = sides_;
        const auto condition = make<Operator>();
        condition->setOperation(kOperations[std::max(rowsToKeep_->selectedIndex(), 0)]);
        condition->setLeftTable(left.table);
        condition->setLeftAttribute(chosen(left));
        condition->setRightTable(right.table);
        condition->setRightAttribute(chosen(right));
        if (const Ref<Operator> before = presentCondition()) {
            const auto only = [](const Value& item) {
                const auto list = make<ItemList>();
                list->addItem(item);
                return list;
            };
            return post(make<EditJoinTypeOverEvent>(only(left.table), only(right.table),
                                                    property(u"tname").text(), true, only(condition),
                                                    only(before)));
        }
        const auto conditions = make<TableAssemblyOperator>();
        conditions->addOperator(condition);
        post(make<EditInnerJoinOverEvent>(left.table, right.table, conditions));
    }

    // The condition of the join that is being changed; none for a new join.
    Ref<Operator> presentCondition() const
    {
        const Ref<ValueList> joins = property(u"operators").list();
        if (!property(u"tname").text() || !joins || joins->isEmpty())
            return {};
        // When the dialog is opened from the tree, each join comes as a list.
        const auto conditions = joins->at(0).object<platform::AnyList>();
        return (conditions ? conditions->valueAt(0) : joins->at(0)).object<Operator>();
    }

    std::array<Side, 2> sides_;
    Weak<ComboBox2> rowsToKeep_;
};

}  // namespace

void addJoinDialog()
{
    DialogModules::add(kComposerDialogs + u"InnerJoinDialog", JoinDialog::kClass);
}

}  // namespace host
