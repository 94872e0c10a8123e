/*
 * Checks the tree models behind worksheets, query plans and the asset list. Each reads or is given
 * its nodes and turns them into a simpler tree of items for display, in which every node carries
 * an identifier. That step also fills the lookup, so getNode() answers for the items built last.
 * The tests compare the XML of models and items as a whole, which makes attribute order and
 * defaults part of what is checked. Incomplete or endless input has to be refused.
 */
#include "fl/control/ws/AssemblyTreeModel.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/QueryNode.h"
#include "fl/data/ToolTipContainer.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

std::string written(const XMLSerializable& object)
{
    return object.writeXML(Xml("p")).write().toStdString();
}

// The path is the same for all entries, which is why each identifier below has t1 in third place.
Ref<TableAssemblyEntry> table(const Text& name, int type)
{
    const auto entry = make<TableAssemblyEntry>();
    entry->setName(name);
    entry->setPath(u"t1");
    entry->setType(type);
    return entry;
}

}  // namespace

TEST(TableAssemblyEntryTest, IdentifierTellsWhatIsDefined)
{
    // Name, type and path, joined by ^. A missing name becomes the word null; a join, type 1024,
    // adds its mark and whatever it has to tell, here null again.
    EXPECT_EQ(table(u"orders", TableAssemblyEntry::PLAIN)->toIdentifier(), u"orders^1^t1");
    EXPECT_EQ(table({}, TableAssemblyEntry::JOIN)->toIdentifier(), u"null^1024^t1^isJoin^null");

    const auto entry = table(u"orders", TableAssemblyEntry::PLAIN);
    const auto tip = make<ToolTipContainer>();
    tip->aggregate = u"sum(x)";
    tip->source = u"s";
    entry->setTipContainer(tip);
    // The flag brings the aggregate of the tip into the identifier, followed by its source.
    entry->setAggregate(true);
    EXPECT_EQ(entry->toIdentifier(), u"orders^1^t1^isAggregate^sum(x)^isSource^s");
}

TEST(AssemblyTreeModelTest, MakesItemsAndFindsTheirNodes)
{
    const auto root = make<AssemblyTreeNode>(table(u"root", 1));
    const auto child = make<AssemblyTreeNode>(table(u"a", 1));
    root->addNode(child);
    // A node without an entry has nothing to identify it and is left out of the items.
    root->addNode(make<AssemblyTreeNode>());
    const auto tree = make<AssemblyTreeModel>(root);

    // Nothing is found before toDataProvider() has run, although the child is already in the tree.
    EXPECT_FALSE(tree->getNode(u"a^1^t1"));
    EXPECT_EQ(tree->toDataProvider().write().toStdString(),
              R"(<node label=" " data="root^1^t1"><node label="a" data="a^1^t1"/></node>)");
    EXPECT_EQ(tree->getNode(u"a^1^t1"), child);
    EXPECT_EQ(tree->getEntry(u"a^1^t1"), child->getEntry());
    EXPECT_FALSE(tree->getEntry(u"other"));
    EXPECT_TRUE(AssemblyTreeModel::isLeaf({}));
    // The position among the children of the first node, or -1 for a node that isn't one of them,
    // such as the root itself.
    EXPECT_EQ(AssemblyTreeModel::getIndexOfChild(root, child), 0);
    EXPECT_EQ(AssemblyTreeModel::getIndexOfChild(root, root), -1);
}

TEST(AssemblyTreeModelTest, ReadsWholeTreesOnly)
{
    const auto model = make<AssemblyTreeModel>();
    const std::string node = R"(<node class="quorvane.report.composition.AssemblyTreeModel.Node">)";
    const std::string entry =
        R"(<entry><TableAssemblyEntry class="quorvane.report.composition.TableAssemblyEntry" type="1" )"
        R"(isAggregate="false" isCondition="false" isSubquery="false"/></entry>)";
    const std::string start =
        R"(<AssemblyTreeModel class="quorvane.report.composition.AssemblyTreeModel"><rootNode>)";
    // A root and one child, each with its entry; written again, the model gives the same text.
    const std::string whole = start + node + entry + "<nodes>" + node + entry +
                              "<nodes/></node></nodes></node></rootNode></AssemblyTreeModel>";
    EXPECT_TRUE(model->parseXML(Xml::parse(QByteArray::fromStdString(whole))));
    EXPECT_EQ(written(*model), whole);

    // Here the inner node lacks its entry. The whole tree is refused, not just that node, and so
    // is a model without any root.
    const std::string cut = start + node + entry + "<nodes>" + node +
                            "<nodes/></node></nodes></node></rootNode></AssemblyTreeModel>";
    EXPECT_FALSE(make<AssemblyTreeModel>()->parseXML(Xml::parse(QByteArray::fromStdString(cut))));
    EXPECT_FALSE(make<AssemblyTreeModel>()->parseXML(Xml("AssemblyTreeModel")));

    EXPECT_TRUE(cloneOf(model->getRoot())->equals(model->getRoot()));
    // Cloning meets the same rule: a child without an entry costs the copy of the whole tree, and
    // the result is null.
    model->getRoot()->addNode(make<AssemblyTreeNode>());
    EXPECT_FALSE(cloneOf(model->getRoot()));
}

TEST(AssemblyTreeModelTest, BinaryTreeWithoutEndIsRefused)
{
    const QByteArray node = QByteArray::fromHex(
        "0000000101010100000001"
        "00000001");
    // The same node bytes 100,000 times over. The reader has to give up with an error instead of
    // following them to the end.
    ByteReader bytes(QByteArray(1, '\0') + node.repeated(100'000));
    EXPECT_THROW(make<AssemblyTreeModel>()->parseData(bytes), ReadError);

    // With 1 as the first byte the model has no root. That counts as read successfully, and no
    // further bytes are needed.
    ByteReader none(QByteArray(1, '\1'));
    const auto model = make<AssemblyTreeModel>();
    EXPECT_TRUE(model->parseData(none));
    EXPECT_FALSE(model->getRoot());
}

TEST(QueryNodeTest, NumbersItsStepsInOrder)
{
    const std::string start = R"(<node class="quorvane.report.composition.QueryTreeModel$QueryNode" name=)";
    // The slash of the description is written as [2f]: it is decoded when read and encoded again
    // when written.
    const std::string element = start + R"("join" relation="r" description="a[2f]b" sql="true"><nodes>)" +
                                start + R"("x" sql="false"><nodes/></node>)" + start +
                                R"("y" sql="false"><nodes/></node></nodes></node>)";
    const auto plan = make<QueryNode>();
    plan->parseXML(Xml::parse(QByteArray::fromStdString(element)));
    EXPECT_EQ(written(*plan), element);
    EXPECT_EQ(plan->getDescription(), u"a/b");

    // Numbers are given from the root down, children in their order: join is node0, x is node1, y
    // is node2. The relation appears in brackets only where there is one.
    const std::string items = R"(<node label="join: [r]" data="node0" isBranch="true" isSQLType="true">)"
                              R"(<node label="x" data="node1" isBranch="false" isSQLType="false"/>)"
                              R"(<node label="y" data="node2" isBranch="false" isSQLType="false"/></node>)";
    EXPECT_EQ(plan->toDataProvider().write().toStdString(), items);
    // Building the items again starts from node0 anew instead of counting on.
    EXPECT_EQ(plan->toDataProvider().write().toStdString(), items);
    EXPECT_EQ(plan->getNode(u"node2")->getName(), u"y");
    EXPECT_FALSE(plan->getNode(u"node3"));
}

TEST(AssetTreeModelTest, ItemsLeaveOutWhatTheRootHides)
{
    const auto node = [](double type, const Text& path,
                         std::initializer_list<Ref<AssetTreeNode>> below = {}) {
        const auto made = make<AssetTreeNode>(make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, type, path));
        made->setNodes(listOf(below));
        return made;
    };
    // The column sits below the table, and the folder x below Cubes, so that hiding something can
    // be seen at both levels.
    const auto column = node(AssetEntry::COLUMN, u"c");
    const auto table = node(AssetEntry::TABLE, u"t", {column});
    const auto cubes = node(AssetEntry::FOLDER, u"Cubes", {node(AssetEntry::FOLDER, u"x")});
    const auto root = node(AssetEntry::FOLDER, u"/", {table, cubes});
    const auto tree = make<AssetTreeModel>(root);
    table->setLabel(u"Table");
    // Labels come from three places here: the node itself for the table, the property localStr for
    // the column, and the path for the folders. The argument All labels the root.
    column->getEntry()->setObjProperty(u"localStr", u"Column");
    // Identifiers hold scope, type, a mark for the missing part and path: 1^12^__NULL__^c is the
    // column c. A folder is a branch even when empty, like x; a table only if it has something to
    // show.
    EXPECT_EQ(
        tree->toDataProvider(u"All").write().toStdString(),
        R"(<node label="All" data="1^1^__NULL__^/"><node label="Table" data="1^21^__NULL__^t" isBranch="true">)"
        R"(<node label="Column" data="1^12^__NULL__^c" isBranch="false"/></node>)"
        R"(<node label="Cubes" data="1^1^__NULL__^Cubes" isBranch="true">)"
        R"(<node label="x" data="1^1^__NULL__^x" isBranch="true"/></node></node>)");
    EXPECT_EQ(tree->getNode(u"1^12^__NULL__^c"), column);

    // The root decides for the whole tree. Cubes goes with all that is below it, and the table,
    // its column hidden, is no longer a branch.
    root->getEntry()->setObjProperty(u"showCube", u"false");
    root->getEntry()->setObjProperty(u"showColumn", u"false");
    EXPECT_EQ(
        tree->toDataProvider().write().toStdString(),
        R"(<node data="1^1^__NULL__^/"><node label="Table" data="1^21^__NULL__^t" isBranch="false"/></node>)");
    // The lookup was rebuilt with the items, so a hidden node can't be found either.
    EXPECT_FALSE(tree->getNode(u"1^12^__NULL__^c"));
    // Now the root has nothing but the hidden folder, and there are no items at all.
    root->setNodes(listOf<Ref<AssetTreeNode>>({cubes}));
    EXPECT_FALSE(tree->toDataProvider());

    // Clearing takes the root from the tree, but a shared node keeps its entry.
    cubes->setShared(true);
    tree->clear();
    EXPECT_TRUE(cubes->getEntry());
    EXPECT_FALSE(tree->getRoot());
}
