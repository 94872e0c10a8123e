#include "fl/data/ConditionList.h"
#include "fl/data/DataClasses.h"
#include "fl/data/HighlightGroup.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/TableHighlightAttr.h"
#include "fl/data/TextHighlight.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

Ref<TextHighlight> highlight(const Text& name)
{
    const auto highlight = make<TextHighlight>();
    highlight->name = name;
    return highlight;
}

Ref<HighlightGroup> group(std::initializer_list<Text> names)
{
    const auto group = make<HighlightGroup>();
    for (const Text& name : names)
        group->addHighlight(name, highlight(name));
    return group;
}

}  // namespace

TEST(HighlightGroupTest, EditsKeepTheOrder)
{
    const auto edited = group({u"highlight1", u"b", u"highlight3"});
    EXPECT_EQ(edited->getNextName(), u"highlight2");
    edited->addHighlight(u"b", highlight(u"b"));
    edited->addHighlight(u"a", highlight(u"a"), 0);
    edited->moveHighlight(0, 1);
    edited->moveHighlight(0, -1);
    edited->renameHighlight(u"b", u"highlight3");
    edited->renameHighlight(u"b", u"c");
    edited->removeHighlight(u"highlight3");
    EXPECT_EQ(edited->names(), (std::vector<Text>{u"highlight1", u"a", u"c"}));
    EXPECT_EQ(edited->getHighlight(u"c")->name, u"b");

    edited->addHighlight0(u"x", u"a", highlight(u"a"));
    edited->removeHighlight0(u"y", u"a");
    EXPECT_EQ(edited->getLevels(), (std::vector<Text>{HighlightGroup::DEFAULT_LEVEL, u"x"}));
    EXPECT_EQ(edited->toView0(u"x")->size(), 1);
    EXPECT_TRUE(edited->toView0(u"y")->isEmpty());
}

TEST(HighlightGroupTest, FailsOnWhatIsNoHighlight)
{
    for (const char* bad : {"<HighlightGroup><HighlightAttr type='other'/></HighlightGroup>",
                            "<HighlightGroup><level><HighlightAttr/></level></HighlightGroup>"})
        EXPECT_FALSE(make<HighlightGroup>()->parseXML(Xml::parse(QByteArray(bad)))) << bad;
    EXPECT_FALSE(make<ColumnHighlight>()->parseXML(Xml::parse(QByteArray("<HighlightAttr type='text'/>"))));

    const auto held = group({u"a"});
    EXPECT_FALSE(held->parseXML({}));
    EXPECT_TRUE(held->isEmpty());
    const auto table = make<TableHighlightAttr>();
    table->setHighlight(make<TableDataPath>(), group({u"a"}));
    EXPECT_FALSE(table->parseXML({}));
    EXPECT_FALSE(table->containsHighlight(u"a"));
}

TEST(TextHighlightTest, DoesNothingWithoutALook)
{
    const auto text = highlight(u"a");
    text->conditions->append(make<ConditionItem>());
    EXPECT_TRUE(text->isNull());
    text->background = 0;
    EXPECT_FALSE(text->isNull());
}

TEST(TableHighlightAttrTest, FindsGroupsByTheirPart)
{
    const auto table = make<TableHighlightAttr>();
    table->setHighlight(make<TableDataPath>(), group({u"highlight1"}));
    table->setHighlight(make<TableDataPath>(-1, TableDataPath::HEADER), group({u"highlight2"}));
    EXPECT_EQ(table->getNextName(), u"highlight3");
    EXPECT_TRUE(table->getHighlight(make<TableDataPath>())->containsHighlight(u"highlight1"));
    table->removeHighlight(u"highlight2");
    EXPECT_FALSE(table->containsHighlight(u"highlight2"));
    table->setHighlight(make<TableDataPath>(), {});
    EXPECT_FALSE(table->getHighlight(make<TableDataPath>()));
}

TEST(TableHighlightAttrTest, ListsOfTheServerGoBackAsTheyCame)
{
    registerDataClasses();
    const auto table = make<TableHighlightAttr>();
    const QByteArray path = make<TableDataPath>()->writeXML(Xml("p")).write();
    EXPECT_TRUE(table->parseAvailablePaths(Xml::parse("<paths>" + path + "</paths>")));
    EXPECT_TRUE(table->apaths->contains(make<TableDataPath>()));
    table->apaths->values->clear();
    EXPECT_EQ(table->apaths->writeXML(Xml("p")).write(), "<paths>" + path + "</paths>");
    EXPECT_FALSE(table->parseAvailablePaths(Xml::parse("<paths>" + path + "<other/></paths>")));
    EXPECT_EQ(table->apaths->values->size(), 1);

    EXPECT_TRUE(table->parseAvailableFonts(Xml::parse("<fonts><f>Arial</f></fonts>")));
    EXPECT_EQ(table->afonts->values->at(0).record()->get(u"label").text(), u"Arial");

    EXPECT_TRUE(table->parseAvailableHLFields(Xml::parse("<x><aPathFields>" + path + "</aPathFields></x>")));
    EXPECT_FALSE(table->parseAvailableHLFields(Xml::parse("<x><aPathFields/></x>")));
    EXPECT_FALSE(table->parseAvailableHLFields(Xml::parse(
        "<x><aPathFields>" + path + "<dataRef class='quorvane.uql.asset.GroupRef'/></aPathFields></x>")));
    table->setHighlight(make<TableDataPath>(), group({u"a"}));
    table->parseAvailableHLFields(Xml::parse("<x><aPathFields>" + path + "</aPathFields></x>"));
    ASSERT_EQ(table->toView()->size(), 1);
    EXPECT_EQ(table->toView()->at(0).record()->get(u"data").object<TextHighlight>()->name, u"a");
}

TEST(TableHighlightAttrTest, PartsOfTheTableAreATree)
{
    const auto table = make<TableHighlightAttr>();
    const auto offer = [&](int type, bool row, const Text& name) {
        const auto path = make<TableDataPath>(-1, type);
        path->row = row;
        path->path = listOf<Text>({name});
        table->ahlflds->map.put(path, make<ValueList>());
    };
    offer(TableDataPath::DETAIL, false, u"a");
    offer(TableDataPath::DETAIL, false, u"b");
    offer(TableDataPath::HEADER, true, u"c");

    std::string drawn;
    const std::function<void(const Ref<ValueList>&)> draw = [&](const Ref<ValueList>& nodes) {
        for (const Value& node : *nodes) {
            drawn += node.record()->get(u"label").text().utf8() + (node.record()->get(u"data") ? "* " : "( ");
            draw(node.record()->get(u"children").list());
            drawn += node.record()->get(u"data") ? "" : ") ";
        }
    };
    draw(table->toDataPathView());
    EXPECT_EQ(drawn, "Row( Header( c* ) ) Cell( Detail( a* b* ) ) ");
}
