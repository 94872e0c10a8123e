/*
 * Builds small trees of asset entries, shows them in a CubeTree on a test stage and checks its
 * rows, context menus, icons and open items. The tests hang their nodes under the fixture's root
 * first and then call show(), which wraps that root in a model and hands it to the tree. Menu
 * actions come from an installed factory that spells its arguments out in the captions, so
 * comparing captions also checks what the tree passed. Asset events end in a list in the context
 * and get no answer.
 */
#include "fl/control/AssetEvent.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/widget/list/CalculationActions.h"
#include "fl/widget/list/CubeTree.h"
#include "tests/fl/ClientDouble.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

using Properties = std::vector<std::pair<Text, Text>>;

class Context : public ContextDouble
{
    CLASS_NAME(Context, ContextDouble, "quorvane.test.Context")
public:
    // The observer is dropped, so the tree never hears back. A test can see what was asked for,
    // but not what the tree would do with a reply.
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer&) override { events.push_back(event); }
    std::vector<Ref<AssetEvent>> events;
};

// Carries a caption and does nothing when performed. equals() denies every match and compareTo()
// gives 0 for every pair, so neither can tell two of these actions apart.
class CalculationAction : public Object, public IMenuAction
{
    CLASS_NAME(CalculationAction, Object, "quorvane.test.CalculationAction")
public:
    explicit CalculationAction(const Text& label = {}) : label_(label) {}

    Text getLabel() const override { return label_; }
    Text mnemonic() const override { return {}; }
    void actionPerformed(Event*) override {}
    bool isEnabled() const override { return true; }
    bool equals(const Value&) const override { return false; }
    double compareTo(const Value&) const override { return 0; }

private:
    Text label_;
};

// Names each action after what it was made for.
class ActionNames : public CalculationActions
{
public:
    // Installed for as long as this object lives. The destructor installs null again, so that no
    // pointer to a destroyed factory stays behind for the next test.
    ActionNames() { install(this); }
    ~ActionNames() { install(nullptr); }

    IRef<IMenuAction> newField(const CalculatedField& field) override { return name(u"new ", field); }
    IRef<IMenuAction> editField(const CalculatedField& field) override { return name(u"edit ", field); }
    IRef<IMenuAction> removeField(const CalculatedField& field) override { return name(u"remove ", field); }

private:
    static Ref<CalculationAction> name(const Text& what, const CalculatedField& field)
    {
        Text label = what + field.entry->getName();
        // The test is whether the flag is set, not whether it is true: a flag of "false" still
        // gives "new Sales false", while an unset one adds nothing.
        if (field.isDimension)
            label = label + u" " + field.isDimension;
        // The number of measures shows that the tree collected the whole group: two of them give
        // "new Shop of 2".
        if (field.cubeMeasures)
            label = label + u" of " + platform::numberText(field.cubeMeasures->size());
        return make<CalculationAction>(label);
    }
};

class CubeTreeTest : public testing::Test
{
protected:
    CubeTreeTest()
    {
        root = add({}, AssetEntry::FOLDER, u"/");
        tree->setExplicitSize(300, 400);
        tree->setContext(context);
        tree->setConvertEnabled(true);
        // Code and label go into one text so that a single comparison checks both, as in "1
        // Price".
        tree->setConvertFunc([this](int code, const Xml& item) {
            converted = platform::numberText(code) + u" " + item.attribute("label");
        });
        harness.show(tree);
    }
    // Makes an entry with its properties and hangs its node under the parent. A null parent leaves
    // the node on its own, which is how the constructor makes the root. The node is returned so
    // that it can be the parent of the next level.
    Ref<AssetTreeNode> add(const Ref<AssetTreeNode>& parent, int type, const Text& path,
                           const Properties& properties = {})
    {
        const Ref<AssetEntry> entry = make<AssetEntry>(AssetEntry::QUERY_SCOPE, type, path);
        for (const auto& [key, value] : properties)
            entry->setObjProperty(key, value);
        const Ref<AssetTreeNode> node = make<AssetTreeNode>(entry);
        if (parent)
            parent->addNode(node);
        return node;
    }
    void show()
    {
        tree->setModel(make<AssetTreeModel>(root));
        harness.settle();
    }
    // Walks the items in row order up to the first empty one, and gives the first row with that
    // label or -1. The root has no row of its own, so the first node under it is row 0.
    int rowOf(const Text& label)
    {
        for (int i = 0; tree->itemAt(i); ++i) {
            if (tree->itemAt(i).attribute("label") == label)
                return i;
        }
        return -1;
    }
    // Opens the menu on a row.
    std::vector<Text> menuOf(const Text& label)
    {
        const platform::ListRow* row = tree->rowAt(rowOf(label));
        // The event sent below names no row, so the pointer has to rest on the wanted one first.
        // The point is given within the row and turned into stage coordinates, which keeps it
        // right wherever the row lies.
        const platform::Point place = row->localToStage({60, 10});
        harness.hover(place.x, place.y);
        tree->getContextMenu()->send(ContextMenu::MENU_SELECT);
        std::vector<Text> captions;
        for (const Ref<ContextMenuItem>& item : tree->getContextMenu()->customItems)
            captions.push_back(item->caption);
        return captions;
    }
    bool hasIcon(const Text& label, Name icon)
    {
        // Asks the tree's own icon function and compares its answer with the style of that name.
        // An empty answer counts as no icon; otherwise an icon unset on both sides would pass as
        // equal.
        const Value shown = tree->iconFunction()(tree->itemAt(rowOf(label)));
        return shown && shown == tree->style(icon);
    }

    platform::Harness harness;
    // Stands before the tree because members are built in this order and destroyed in reverse: the
    // factory is in place before the tree is made, and outlasts the fixture's reference to it.
    const ActionNames actions;
    const Ref<Context> context = make<Context>();
    const Ref<CubeTree> tree = make<CubeTree>();
    Ref<AssetTreeNode> root;
    Text converted;
};

constexpr int TABLE = AssetEntry::TABLE;
constexpr int COLUMN = AssetEntry::COLUMN;
constexpr int FOLDER = AssetEntry::FOLDER;

}  // namespace

TEST_F(CubeTreeTest, TheMenuConvertsColumnsAndWorksOnCalculatedFields)
{
    const Ref<AssetTreeNode> sales = add(root, TABLE, u"/Sales");
    add(sales, FOLDER, u"/Sales/Measures");
    add(sales, COLUMN, u"/Sales/Price");
    // A column type of "1" makes a measure. Year is therefore offered as a dimension, and Price,
    // which has no such property, as a measure.
    add(sales, COLUMN, u"/Sales/Year", {{u"cube.column.type", u"1"}});
    // Same column type as Year, but basedOnDetail of "false" turns it into a calculated field: the
    // menu edits or removes it and offers no conversion.
    add(sales, COLUMN, u"/Sales/Sum", {{u"cube.column.type", u"1"}, {u"basedOnDetail", u"false"}});
    add(sales, COLUMN, u"/Sales/Early", {{u"query.type", u"pre_aggregate"}});
    add(sales, COLUMN, u"/Sales/Level", {{u"refType", u"5"}});
    show();
    // The only source is open from the start.
    ASSERT_EQ(rowOf(u"Level"), 6);
    EXPECT_EQ(menuOf(u"Sales"), (std::vector<Text>{u"new Sales"}));
    // The folder of measures offers a new field for its source, not for itself: the caption names
    // Sales, and the added "false" is the dimension flag.
    EXPECT_EQ(menuOf(u"Measures"), (std::vector<Text>{u"new Sales false"}));
    EXPECT_EQ(menuOf(u"Price"), (std::vector<Text>{u"Convert To Measure"}));
    EXPECT_EQ(menuOf(u"Year"), (std::vector<Text>{u"Convert To Dimension"}));
    EXPECT_EQ(menuOf(u"Sum"), (std::vector<Text>{u"edit Sum", u"remove Sum"}));
    EXPECT_TRUE(hasIcon(u"Sum", u"CalcAggrIcon"));
    EXPECT_EQ(menuOf(u"Early"), std::vector<Text>());
    EXPECT_EQ(menuOf(u"Level"), std::vector<Text>());

    // The menu opened last was empty, so the one for Price is opened again before its first item
    // can be selected.
    menuOf(u"Price");
    tree->getContextMenu()->customItems.front()->select();
    EXPECT_EQ(converted, u"1 Price");
    tree->setConvertEnabled(false);
    EXPECT_EQ(menuOf(u"Sales"), std::vector<Text>());
}

TEST_F(CubeTreeTest, CubesHaveMeasuresOfTheirOwn)
{
    const Ref<AssetTreeNode> cubes = add(root, FOLDER, u"/Cubes");
    const Ref<AssetTreeNode> cube =
        add(cubes, TABLE, u"/Cubes/Shop", {{u"CUBE_TABLE", u"true"}, {u"sqlServer", u"true"}});
    add(add(cube, FOLDER, u"/Cubes/Shop/Dimension"), FOLDER, u"/Cubes/Shop/Dimension/Time");
    const Ref<AssetTreeNode> measures = add(cube, FOLDER, u"/Cubes/Shop/Facts");
    for (const char16_t* name : {u"/Cubes/Shop/Facts/Profit", u"/Cubes/Shop/Facts/Loss"})
        add(measures, COLUMN, Text(QStringView(name)),
            {{u"refType", u"6"},
             {u"cube.column.type", u"1"},
             {u"sqlServer", u"true"},
             {u"expression", u"x"}});
    show();
    // Children of closed items have no rows, and rowOf() would not find them.
    tree->setAllOpen(tree->root(), true);
    harness.settle();
    // Both Profit and Loss are passed along, whether the menu is opened on the cube or on one of
    // its measures.
    EXPECT_EQ(menuOf(u"Shop"), (std::vector<Text>{u"new Shop of 2"}));
    EXPECT_EQ(menuOf(u"Loss"), (std::vector<Text>{u"edit Loss of 2", u"remove Loss of 2"}));
    EXPECT_TRUE(hasIcon(u"Shop", u"CubeIcon"));
    EXPECT_TRUE(hasIcon(u"Time", u"DimensionIcon"));
    EXPECT_TRUE(hasIcon(u"Loss", u"MeasureIcon"));
}

TEST_F(CubeTreeTest, AWorksheetAsksOnceForTheParametersOfItsSource)
{
    add(add(root, AssetEntry::WORKSHEET | FOLDER, u"/Orders"), TABLE, u"/Orders/Query1");
    add(root, FOLDER, u"/Other");
    show();
    EXPECT_TRUE(context->events.empty());
    // Three taps open, close and reopen the first item. It ends up open, and the second opening
    // must not ask for the parameters again.
    for (int i = 0; i < 3; ++i) {
        harness.step(1000);
        harness.tap(8, 10);
    }
    EXPECT_TRUE(tree->isOpen(tree->itemAt(0)));
    ASSERT_EQ(context->events.size(), 1u);
    EXPECT_EQ(context->events[0]->serverName(),
              u"quorvane.analytic.composition.event.CollectConnectionParamsEvent");
    EXPECT_EQ(context->events[0]->getObject(u"isShowParamDialog"), Value(u"false"));
}

TEST_F(CubeTreeTest, TheSourceOfAnObjectIsOpenedAndShown)
{
    for (int i = 0; i < 30; ++i) {
        const Text name = u"/Table" + platform::numberText(i);
        // Each table has a source name that differs from its own name, so that the two ways to
        // find it can be tested apart: source7 finds Table7 by the property, Table25 is found by
        // its name.
        add(add(root, TABLE, name, {{u"sourceName", u"source" + platform::numberText(i)}}), COLUMN,
            name + u"/Price");
    }
    show();
    tree->expandCurrent(make<SourceInfo>(SourceInfo::ASSET, u"", u"source7"));
    EXPECT_EQ(tree->openItems(), std::vector{tree->itemAt(7)});
    // Row 7 is in view already, so nothing scrolls.
    EXPECT_EQ(tree->scroller().position().y, 0);
    tree->expandCurrent(make<SourceInfo>(SourceInfo::ASSET, u"", u"Table25"));
    // Table7 is still open and its column takes a row, which moves Table25 from row 25 to 26.
    EXPECT_TRUE(tree->isOpen(tree->itemAt(26)));
    // The tree has scrolled as far as it can.
    EXPECT_EQ(tree->topIndex(), 32 - 20);
}

TEST_F(CubeTreeTest, AColumnOfACubeIsOpenedWithAllAroundIt)
{
    const Text name = u"___quorvane_cube_Shop";
    const Ref<AssetTreeNode> cubes = add(root, FOLDER, u"/Cubes");
    add(root, FOLDER, u"/Other");
    const Ref<AssetTreeNode> cube = add(cubes, TABLE, u"/Cubes/Shop", {{u"table", name}});
    const Ref<AssetTreeNode> facts = add(cube, FOLDER, u"/Cubes/Shop/Facts");
    const Ref<AssetTreeNode> profit =
        add(facts, COLUMN, u"/Cubes/Shop/Facts/Profit", {{u"entity", u"Facts"}, {u"attribute", u"Profit"}});
    show();
    // The source matches the cube's "table" property, not its label. The column's entry, passed as
    // well, makes the tree open the levels down to it: Cubes is row 0, Shop 1, Facts 2 and Profit
    // 3.
    tree->expandCurrent(make<SourceInfo>(SourceInfo::CUBE, u"", name), {profit->getEntry()});
    EXPECT_EQ(rowOf(u"Profit"), 3);
}

TEST_F(CubeTreeTest, ThePaneAroundItHandsItKeys)
{
    for (const char16_t* name : {u"/Orders", u"/Sales"})
        add(root, TABLE, Text(QStringView(name)));
    show();
    int handed = 0;
    harness.stage().listen(platform::on::keyDown, Handler(tree.get(), u"pane", [&](Event& event) {
                               // The tree may send events of its own while it handles a key. If
                               // one came back to the stage it would be handed in again, and the
                               // limit of ten keeps that from going on without end.
                               if (++handed < 10)
                                   tree->processKeyDown(dynamic_cast<platform::KeyEvent&>(event));
                           }));
    harness.key('S');
    harness.key('X');
    // S selects Sales, the second row. X fits no label and leaves the selection alone, and the
    // count of 2 shows that neither key came round twice.
    EXPECT_EQ(tree->selectedIndex(), 1);
    EXPECT_EQ(handed, 2);
}

TEST_F(CubeTreeTest, AnItemKnowsItsTable)
{
    const Ref<AssetTreeNode> sales = add(root, TABLE, u"/Sales");
    add(sales, COLUMN, u"/Sales/Price", {{u"level_number", u"3"}});
    add(sales, COLUMN, u"/Sales/Year", {{u"table", u" Years "}});
    add(root, COLUMN, u"/Alone");
    show();
    tree->setAllOpen(tree->root(), true);
    const Ref<AssetTreeModel> model = make<AssetTreeModel>(root);
    model->toDataProvider();
    const auto tableOf = [&](const Text& label, bool ignores = false) {
        return CubeTree::getTableName(tree->itemAt(rowOf(label)), *model, ignores);
    };
    // Price has no table property and takes the name of its parent. Year has one, which is trimmed
    // and wins unless the last argument says to ignore it. Alone falls back to the root.
    EXPECT_EQ(tableOf(u"Price"), u"Sales");
    EXPECT_EQ(tableOf(u"Year"), u"Years");
    EXPECT_EQ(tableOf(u"Year", true), u"Sales");
    EXPECT_EQ(tableOf(u"Alone"), root->getEntry()->getName());
    EXPECT_EQ(tree->getLevelNo(tree->itemAt(rowOf(u"Price")).attribute("data")), 3);
    // -1 stands for a column without a level number.
    EXPECT_EQ(tree->getLevelNo(tree->itemAt(rowOf(u"Year")).attribute("data")), -1);
}
