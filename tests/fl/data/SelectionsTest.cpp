#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "fl/graph/region/DefaultArea.h"

#include <gtest/gtest.h>

#include <QtEndian>

using namespace fl;

namespace {

Ref<SelectionList> listWith(std::initializer_list<Ref<SelectionValue>> values)
{
    const auto list = make<SelectionList>();
    for (const auto& value : values)
        list->addSelectionValue(value);
    return list;
}

Ref<CompositeSelectionValue> node(const Text& label, std::initializer_list<Ref<SelectionValue>> children)
{
    const auto node = make<CompositeSelectionValue>(label, label);
    node->setSelectionList(listWith(children));
    return node;
}

}  // namespace

TEST(SelectionListTest, ValuesOfOneIndexShareTheirFormat)
{
    registerViewsheetClasses();
    const auto list = make<SelectionList>();
    EXPECT_TRUE(list->parseXML(Xml::parse(QByteArray(R"(<SelectionList mmin="1" mmax="2"><selectionValues>
        <VSValue class="quorvane.uql.viewsheet.SelectionValue" format="3"><label2>a</label2></VSValue>
        <VSValue class="quorvane.uql.viewsheet.SelectionValue" format="3"><label2>b</label2></VSValue>
        <VSValue class="quorvane.uql.viewsheet.SelectionValue" format="4"><label2>c</label2></VSValue>
        </selectionValues><cellFormat index="3"><VSCompositeFormat
        class="quorvane.uql.viewsheet.VSCompositeFormat"/></cellFormat><omitted>5</omitted></SelectionList>)"))));
    EXPECT_TRUE(list->getSelectionValue(0)->getFormat());
    EXPECT_EQ(list->getSelectionValue(0)->getFormat(), list->getSelectionValue(1)->getFormat());
    EXPECT_FALSE(list->getSelectionValue(2)->getFormat()) << "the table has none of that index";
    EXPECT_EQ(list->getOmitted(), 5);
    EXPECT_EQ(list->getMeasureMax(), 2);

    EXPECT_FALSE(list->parseXML(Xml("SelectionList"))) << "no values";
    EXPECT_EQ(list->getSelectionValueCount(), 3);
}

TEST(SelectionListTest, PageGoesToTheEndOfANewSequence)
{
    const auto list = listWith({make<SelectionValue>(u"a")});
    const auto before = list->getSelectionValues();
    EXPECT_FALSE(list->getSelectionValue(u"b"));
    list->append(*listWith({make<SelectionValue>(u"b"), make<SelectionValue>(u"a", u"2")}));
    EXPECT_EQ(before->size(), 1);
    EXPECT_EQ(list->getSelectionValue(u"b"), list->getSelectionValue(1));
    EXPECT_EQ(list->getSelectionValue(u"a"), list->getSelectionValue(0)) << "the first of a label";
    EXPECT_FALSE(list->getSelectionValue(3));
}

TEST(SelectionValueTest, NodesAreFoundByIndexesAndByLabels)
{
    const auto boston = make<SelectionValue>(u"Boston");
    const auto west = make<SelectionValue>(u"West");
    const auto root = node(u"", {node(u"East", {boston}), west});
    EXPECT_EQ(root->getNode(u"0.0"), boston);
    EXPECT_EQ(root->getNode(u"1.7"), west) << "a value without children ends the way";
    EXPECT_FALSE(root->getNode(u"7"));
    EXPECT_FALSE(root->getNode(u"x"));
    EXPECT_EQ(root->getNodePPath(u"East^_^Boston"), boston);
    EXPECT_FALSE(root->getNodePPath(u"East^_^Paris"));
}

TEST(SelectionValueTest, EqualityAsksMoreInASubclass)
{
    const auto plain = make<VSValue>(u"a", u"1");
    const auto value = make<SelectionValue>(u"a", u"1");
    EXPECT_TRUE(plain->equals(value));
    EXPECT_FALSE(value->equals(plain));
    EXPECT_FALSE(value->equals(value)) << "without a measure nothing is equal";
}

TEST(SelectionListTest, RefusesDataThatLies)
{
    // The data names a count of values that its bytes can't hold, or a tree without an end.
    const QByteArray bounds = QByteArray::fromHex("00000000000000004059000000000000");
    ByteReader tooMany(bounds + QByteArray::fromHex("7fffffff") + QByteArray(100, '\0'));
    EXPECT_THROW(make<SelectionList>()->parseData(tooMany), platform::ReadError);

    const QByteArray nested =
        bounds + QByteArray::fromHex("00000001 000163 00000000 00000000 01 0000000000000000 01 01 01 01");
    ByteReader endless(nested.repeated(100000));
    EXPECT_THROW(make<SelectionList>()->parseData(endless), platform::ReadError);
}

TEST(BinaryPartsTest, MoreItemsThanADeviceHasRoomForAreRefusedAtTheirCount)
{
    const auto refusal = [](fl::DataSerializable& part, std::initializer_list<qint32> head, qsizetype rest) {
        QByteArray data;
        for (const qint32 number : head) {
            char bytes[4];
            qToBigEndian(number, bytes);
            data.append(bytes, 4);
        }
        platform::ByteReader bytes(data + QByteArray(rest, '\0'));
        try {
            part.parseData(bytes);
        } catch (const platform::ReadError& error) {
            return std::string(error.what());
        }
        return std::string();
    };
    constexpr int kMany = 1'000'001;
    EXPECT_EQ(refusal(*make<SelectionList>(), {0, 0, 0, 0, kMany}, 22 * kMany),
              "a selection has too many values");
    EXPECT_EQ(refusal(*make<VSTableLens>(), {kMany, 1, 100, 0, kMany}, 20 * kMany),
              "a block of rows has too many cells");
    EXPECT_EQ(refusal(*make<StringSet>(), {kMany}, 2 * kMany), "a chart has too many texts");
}
