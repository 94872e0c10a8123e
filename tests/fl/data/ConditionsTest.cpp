#include "fl/Class2.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ConditionList.h"
#include "fl/data/NamedGroupInfo.h"
#include "fl/data/UserVariable.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

// Conditions on the columns c0, c1 ... with junctions of the given levels between them.
class ConditionsTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Class2::addClass<Condition>();
        Class2::addClass<AttributeRef>();
    }

    static Ref<ConditionItem> item(const QString& column)
    {
        const auto item = make<ConditionItem>();
        item->attr = make<AttributeRef>(Text(), Text(column));
        return item;
    }
    static Ref<ConditionList> list(std::initializer_list<int> levels)
    {
        const auto list = make<ConditionList>();
        list->append(item(QStringLiteral("c0")));
        for (const int level : levels) {
            const auto junction = make<JunctionOperator>(JunctionOperator::AND);
            junction->level = level;
            list->append(junction);
            list->append(item(u'c' + QString::number(list->getSize() / 2)));
        }
        return list;
    }
    // Each row with its level, such as "c0:1 & c1:1".
    static std::string rows(const ConditionList& list)
    {
        std::string rows;
        for (int i = 0; i < list.getSize(); ++i) {
            const Ref<DataRef> column = list.getAttribute(i);
            rows += (i ? " " : "") + (column ? column->getName().utf8() : "&") + ":" +
                    std::to_string(list.getLevel(i));
        }
        return rows;
    }
};

class Listener : public Object, public ChangeListener
{
    CLASS_NAME(Listener, Object, "quorvane.test.Listener")
public:
    void change(const Text& name, const Value&) override { heard += name.utf8() + " "; }
    std::string heard;
};

}  // namespace

TEST_F(ConditionsTest, TextsInBracketsAreVariables)
{
    const auto condition = make<Condition>(u"date");
    condition->setOperation(Condition::ONE_OF);
    condition->addValue(u"$(region)");
    condition->addValue(make<UserVariable>(u"region"));
    condition->addValue(u"5");
    condition->addValue(5);
    EXPECT_EQ(condition->getValueCount(), 2);
    const auto variables = condition->getAllVariables();
    ASSERT_EQ(variables.size(), 1u);
    EXPECT_EQ(variables[0]->getTypeNode(), u"date");
    EXPECT_TRUE(variables[0]->isMultipleSelection());

    EXPECT_TRUE(condition->removeValue(u"$(region)"));
    EXPECT_FALSE(condition->removeValue(u"$(region)"));
    EXPECT_EQ(condition->getValueCount(), 1);
    EXPECT_TRUE(condition->isValid());
    condition->addValue(u"$()");
    EXPECT_FALSE(condition->isValid());

    EXPECT_TRUE(Condition::isSessionVariable(u"$(_USER_)", false));
    EXPECT_FALSE(Condition::isSessionVariable(u"_USER_", true));
    EXPECT_TRUE(Condition::isSessionVariable(make<UserVariable>(u"_ROLES_"), true));
}

TEST_F(ConditionsTest, ReadsAsASentence)
{
    const auto condition = make<Condition>(u"string");
    condition->setNegated(true);
    condition->setOperation(Condition::ONE_OF);
    condition->addValue(u"a");
    condition->addValue(u"$(v)");
    EXPECT_EQ(condition->toText(), u"[is not][one of][a,$(v)]");
    condition->setOperation(Condition::NULL_);
    condition->setNegated(false);
    EXPECT_EQ(condition->toText(), u"[is][null]");
    condition->setOperation(Condition::GREATER_THAN);
    condition->setEqual(true);
    condition->removeAllValues();
    condition->addValue(5);
    EXPECT_EQ(condition->toText(), u"[is][greater than or equal to][5]");
    condition->removeAllValues();
    condition->addValue(u"");
    condition->addValue(u"a");
    EXPECT_EQ(condition->toText(), u"[is][greater than or equal to][,a]");

    const auto row = item(QStringLiteral("Region"));
    row->level = 1;
    EXPECT_EQ(row->toView(), u"....[Region][is][equal to][]");
}

TEST_F(ConditionsTest, JunctionsNestTheConditionsBesideThem)
{
    const auto conditions = list({0, 0});
    conditions->indent(1);
    EXPECT_EQ(rows(*conditions), "c0:1 &:1 c1:1 &:0 c2:0");
    EXPECT_FALSE(conditions->canIndent(3));
    conditions->remove(0);
    EXPECT_EQ(rows(*conditions), "c1:0 &:0 c2:0");
    EXPECT_FALSE(conditions->canIndent(1));
    EXPECT_FALSE(conditions->canUnindent(1));

    // Deeper conditions move along, up to the next junction that isn't deeper.
    const auto deep = list({1, 2, 1, 0});
    deep->unindent(1);
    EXPECT_EQ(rows(*deep), "c0:0 &:0 c1:1 &:1 c2:1 &:1 c3:1 &:0 c4:0");
}

TEST_F(ConditionsTest, EditsKeepRowsAndJunctionsInTurn)
{
    const auto listener = make<Listener>();
    const auto conditions = make<ConditionList>();
    conditions->addListener(listener);
    const auto junction = [] { return make<JunctionOperator>(); };

    EXPECT_TRUE(conditions->insert(item(QStringLiteral("a")), junction(), -1));
    EXPECT_TRUE(conditions->insert(item(QStringLiteral("b")), junction(), -1));
    EXPECT_TRUE(conditions->insert(item(QStringLiteral("c")), junction(), 0));
    EXPECT_TRUE(conditions->insert(item(QStringLiteral("d")), junction(), 1));
    EXPECT_FALSE(conditions->insert(item(QStringLiteral("e")), junction(), 7));
    EXPECT_EQ(rows(*conditions), "c:0 &:0 d:0 &:0 a:0 &:0 b:0");

    conditions->moveup(0);
    conditions->movedown(6);
    conditions->moveup(2);
    conditions->remove(6);
    conditions->remove(1);
    EXPECT_EQ(rows(*conditions), "d:0 &:0 c:0 &:0 a:0");
    EXPECT_FALSE(conditions->setCondition(item(QStringLiteral("x")), 1));
    EXPECT_TRUE(conditions->setCondition(item(QStringLiteral("x")), 4));
    conditions->remove(0, false);
    conditions->clear();
    EXPECT_EQ(listener->heard,
              "insertCondition insertCondition insertCondition insertCondition MoveupCondition "
              "removeCondition ModifyCondition removeAllCondition ");
}

TEST_F(ConditionsTest, NamedGroupsKeepTheirOrder)
{
    const auto info = make<NamedGroupInfo>();
    info->setGroupCondition(u"A", list({0}));
    info->setGroupCondition(u"B", list({}));
    EXPECT_TRUE(info->equals(info->clone()));
    const auto copy = cloneOf(info);
    copy->getGroupCondition(u"B")->append(item(QStringLiteral("a")));
    EXPECT_FALSE(info->equals(copy));

    info->exchange(0, 1);
    info->exchange(0, 2);
    EXPECT_EQ(info->toText(), u"B\nA");
    info->setGroupCondition(u"B", {});
    EXPECT_EQ(info->getGroups(), std::vector<Text>{u"A"});
}
