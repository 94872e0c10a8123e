#include "fl/Class2.h"
#include "fl/util/Elements.h"
#include "fl/util/EventDispatcher.h"
#include "fl/util/ItemList.h"
#include "fl/util/ItemMap.h"
#include "fl/util/XMLTool.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

// Equal to every box with the same number.
class Box : public Object, public Comparable
{
    CLASS_NAME(Box, Object, "quorvane.test.Box")
public:
    explicit Box(int number) : number(number) {}
    bool equals(const Value& other) const override
    {
        const Ref<Box> box = other.object<Box>();
        return box && box->number == number;
    }
    double compareTo(const Value& other) const override { return number - other.object<Box>()->number; }

    int number;
};

class Ear : public Object, public ChangeListener
{
    CLASS_NAME(Ear, Object, "quorvane.test.Ear")
public:
    void change(const Text& name, const Value&) override
    {
        heard.push_back(name);
        if (name == u"bad")
            throw std::runtime_error("deaf");
    }
    std::vector<Text> heard;
};

class Model : public EventDispatcher
{};

QByteArray write(const XMLSerializable& object)
{
    return object.writeXML(Xml("test")).write();
}

}  // namespace

TEST(SimpleMapTest, KeepsTheOrderAndFindsKeysByTheirOwnEquality)
{
    SimpleMap map;
    map.put(u"a", 1);
    map.put(u"b", 2);
    map.put(u"a", 3);
    EXPECT_EQ(map.toText(), u"{a=3, b=2}");
    map.replace(u"a", u"b");
    map.exchange(u"a", u"b");
    EXPECT_EQ(map.toText(), u"{b=2, a=3}");
    map.add(u"a", 4, 0);
    EXPECT_EQ(map.get(u"a"), Value(4));
    EXPECT_EQ(map.size(), 3);
    map.put(u"a", {});
    map.put(u"a", {});
    EXPECT_EQ(map.toText(), u"{b=2}");

    map.put(make<Box>(7), u"seven");
    EXPECT_EQ(map.get(make<Box>(7)), Value(u"seven"));
    EXPECT_FALSE(map.contains(make<Box>(8)));
}

TEST(SimpleMapTest, ALargeOneFindsItsKeysAfterEveryChange)
{
    SimpleMap map;
    for (int i = 0; i < 200'000; ++i)
        map.put(textOf(i), i);
    map.remove(u"0");
    EXPECT_EQ(map.get(u"7"), Value(7));
    map.exchange(u"7", u"8");
    EXPECT_EQ(map.get(u"7"), Value(7));
    map.replace(u"7", u"seven");
    EXPECT_FALSE(map.contains(u"7"));
    map.put(u"9", u"first", 0);
    EXPECT_EQ(map.get(u"9"), Value(u"first"));
    map.put(-1, u"number");
    map.put(u"last", 1);
    EXPECT_EQ(map.get(u"-1"), Value(u"number"));
    EXPECT_EQ(map.get(u"last"), Value(1));
}

TEST(ItemListTest, TravelsCodedAndReadsWhatTheServerWrites)
{
    const auto list = make<ItemList>();
    list->addItem(u"x/y");
    list->addItem({});
    EXPECT_EQ(write(*list),
              "<list classname=\"quorvane.util.ItemList\"><item>[78][2f][79]</item><item/></list>");

    Class2::addClass<ItemMap>();
    const Xml element = Xml::parse(
        u"<names>text<a>[41]b</a><b/><m classname=\"quorvane.util.ItemMap\">"
        u"<item><key>k</key><value>1</value></item><item><key>k</key><value>2</value>"
        u"</item></m><c class=\"quorvane.Unknown\"/></names>");
    ASSERT_TRUE(list->parseXML(element));
    EXPECT_EQ(list->getName(), u"names");
    ASSERT_EQ(list->size(), 3);
    EXPECT_EQ(list->getItem(0), Value(u"Ab"));
    EXPECT_EQ(list->getItem(1), Value(u""));
    EXPECT_EQ(list->getItem(2).object<ItemMap>()->map.toText(), u"{k=2}");
    EXPECT_FALSE(list->parseXML({}));
    EXPECT_EQ(list->size(), 0);

    const Ref<ValueList> shared = listOf<Value>({1});
    list->addAllItems(shared);
    shared->add(2);
    EXPECT_EQ(list->size(), 2);
}

TEST(XMLToolTest, JoinsThePiecesOfAnEmbeddedElement)
{
    // The border lies inside a surrogate pair, whose halves come in three bytes each.
    const QByteArray document = "<map><item><key>a</key><value>\xED\xA0\xBD\xED\xB8\x80</value></item></map>";
    const qsizetype border = document.indexOf('\xED') + 3;
    const auto piece = [](const QByteArray& text) { return QByteArray(1, '\0') + char(text.size()) + text; };
    ByteReader bytes(QByteArray("\0\0\0\2", 4) + piece(document.left(border)) + piece(document.mid(border)) +
                     "x");
    const auto map = make<ItemMap>();
    XMLTool::parseXMLSerializableData(bytes, *map);
    EXPECT_EQ(map->map.get(u"a"), Value(u"\U0001F600"));
    EXPECT_EQ(bytes.left(), 1);

    ByteReader lying(QByteArray("\x7f\xff\xff\xff<a/>", 8));
    EXPECT_THROW(XMLTool::parseXMLSerializableData(lying, *map), platform::ReadError);
}

TEST(EventDispatcherTest, CallsEachLivingListenerOnce)
{
    Model model;
    const auto first = make<Ear>();
    const auto second = make<Ear>();
    EXPECT_TRUE(model.addListener(first));
    EXPECT_FALSE(model.addListener(first));
    {
        const auto gone = make<Ear>();
        EXPECT_TRUE(model.addListener(gone));
    }
    EXPECT_TRUE(model.addListener(second));
    EXPECT_EQ(model.getListenerCount(), 2);
    model.fireEvent(u"bad");
    EXPECT_TRUE(model.removeListener(first));
    EXPECT_FALSE(model.removeListener(first));
    model.fireEvent(u"good");
    EXPECT_EQ(first->heard, (std::vector<Text>{u"bad"}));
    EXPECT_EQ(second->heard, (std::vector<Text>{u"bad", u"good"}));
}
