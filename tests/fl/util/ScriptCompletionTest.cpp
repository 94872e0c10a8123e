#include "fl/util/ScriptCompletion.h"
#include "platform/text/TextField.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

class ScriptCompletionTest : public testing::Test, private ScriptNames
{
protected:
    ScriptCompletionTest()
    {
        ScriptNames::install(this);
        map->put(u"graph", 1);
        map->put(u"graph.", listOf<Text>({u"width", u"title"}));
        map->put(u"graph.xaxis.", listOf<Text>({u"label", u"line"}));
        map->put(u"Sum(Sales)", 1);
        map->put(u"chart.", listOf<Text>({u"graph2"}));
    }
    ~ScriptCompletionTest() { ScriptNames::install(nullptr); }

    QString matches(const Text& word) const
    {
        QStringList names;
        for (const Text& name : GUITool::getMatchProvider(word, u"chart", map))
            names << name.string();
        return names.join(u' ');
    }

    const Ref<SimpleMap> map = make<SimpleMap>();

private:
    List<Text> getChartAPIs(const Text& key) const override
    {
        return key == u"ChartAPIs" ? listOf<Text>({u"EGraph", u"Legend"}) : List<Text>();
    }
    List<Text> getGlobalAPIs(const Text& key) const override
    {
        return key == u"GLOBAL" ? listOf<Text>({u"parseInt", u"Graph"}) : List<Text>();
    }
};

}  // namespace

TEST_F(ScriptCompletionTest, TheWordBeforeTheCaret)
{
    const std::pair<Text, Text> cases[] = {
        {u"", u""},     {u"a = new EGr", u"new EGr"}, {u"var x=graph.ti_1", u"graph.ti_1"},
        {u"x=", u"="},  {u"return wid", u"wid"},      {u"f(field[\"a b\"].le", u"field[].le"},
        {u"x = ", u""},
    };
    for (const auto& [script, word] : cases)
        EXPECT_EQ(GUITool::findLastRegExp(script), word) << script.utf8();
}

TEST_F(ScriptCompletionTest, NamesThatCompleteIt)
{
    const std::pair<Text, QString> cases[] = {
        {u"gr", QStringLiteral("Graph graph graph2")},
        {u"graph", QStringLiteral("Graph graph2")},
        {u"graph.", QStringLiteral("width title")},
        {u"graph.T", QStringLiteral("title")},
        {u"graph.xaxis[", QStringLiteral("label line")},
        {u"graph.xaxis[li", QStringLiteral("line")},
        {u"field[su", QStringLiteral("Sum(Sales)")},
        {u"new eg", QStringLiteral("EGraph")},
        {u"confirmEvent.", QStringLiteral("confirmed")},
        {u"=", QStringLiteral("Graph Sum(Sales) graph graph2 parseInt worksheet")},
    };
    for (const auto& [word, names] : cases)
        EXPECT_EQ(matches(word), names) << word.utf8();
    EXPECT_TRUE(GUITool::getMatchProvider(u"a", u"b", {}).empty());
}
