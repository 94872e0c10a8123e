/*
 * Pins down how the XML tree parses, writes, searches and edits documents, comparing exact bytes
 * after a round trip wherever it can. Parsing gives a whole tree or a handle that tests as false,
 * with limits on depth and size. Handles refer to shared nodes, so a change made through one
 * handle shows through the others, and a node that is appended elsewhere leaves its old place.
 */
#include "platform/data/Xml.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

QByteArray rewrite(const QByteArray& document)
{
    return Xml::parse(document).write();
}

QByteArray nested(int levels)
{
    // Counts the innermost element as a level: nested(1) is <a/> and nested(3) is
    // <a><a><a/></a></a>.
    return QByteArray("<a>").repeated(levels - 1) + "<a/>" + QByteArray("</a>").repeated(levels - 1);
}

}  // namespace

TEST(Xml, IsReadAndWritten)
{
    // Text that is blank as a whole is dropped, even when written as a reference or CDATA. Pieces
    // split by comments, CDATA or instructions join into one text first, so " x " keeps its
    // blanks. Broken UTF-8, lone surrogates and numbers beyond Unicode become U+FFFD, while
    // control characters and U+FFFE vanish.
    const std::pair<QByteArray, QByteArray> cases[] = {
        {"<a b=\"x&#10;y\"><c> </c></a>", "<a b=\"x&#10;y\"><c/></a>"},
        {"\xEF\xBB\xBF<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<a/>\n", "<a/>"},
        {"<a>\n  <b/>\n</a>", "<a><b/></a>"},
        {"<a>&#32;</a>", "<a/>"},
        {"<a><![CDATA[ ]]></a>", "<a/>"},
        {"<a>1<![CDATA[<2>]]> <!-- no --><![CDATA[3]]></a>", "<a>1&lt;2&gt; 3</a>"},
        {"<a> <![CDATA[x]]> <b/> </a>", "<a> x <b/></a>"},
        {"<a>x<?pi?>y</a>", "<a>xy</a>"},
        {"<a b='\"&apos;&gt;&#9;&#13;'>\"&gt;&#13;\t</a>", "<a b=\"&quot;'>&#9;&#13;\">\"&gt;&#13;\t</a>"},
        {"\xEF\xBB\xBF<a b='\xC3'>\xEF\xEF\xBF\xBF\xBF</a>",
         "<a b=\"\xEF\xBF\xBD\">\xEF\xBF\xBD\xEF\xBF\xBD</a>"},
        {"<a b='1\x01' c=''>\x02x\x1F</a>", "<a b=\"1\" c=\"\">x</a>"},
        {"<a>&#xD800;x&#xFFFE;&#2;\xF0\x9F\x98\x80</a>", "<a>\xEF\xBF\xBDx\xF0\x9F\x98\x80</a>"},
        {"<a b='&#5555555;'>&#4;</a>", "<a b=\"\xEF\xBF\xBD\"/>"},
        {"<\xC3\xA4 b='\xC3\xA4'/>", "<\xC3\xA4 b=\"\xC3\xA4\"/>"},
        {nested(200), nested(200)},
        {"<a><!-- -->" + nested(199) + "</a>", "<a>" + nested(199) + "</a>"},
    };
    for (const auto& [document, expected] : cases)
        EXPECT_EQ(rewrite(document), expected) << document.constData();
}

TEST(Xml, FailsAsAWhole)
{
    // A well-formed beginning is not enough: a second root, stray text or a doctype spoils the
    // document. The nested cases all go past 200 levels, one of them behind an attribute value
    // that holds "/>" and so must not count as a closed element.
    const QByteArray cases[] = {
        "",
        "  ",
        "x",
        "<a>",
        "<a></b>",
        "<a b=1/>",
        "<a/><b/>",
        "x<a/>",
        "<a/>x",
        "<?xml",
        "<?xml version='1.0'?>",
        "<!DOCTYPE a><a/>",
        "<!DOCTYPE a [<!ENTITY x 'y'>]><a>&x;</a>",
        nested(201),
        "<a><!-- -->" + nested(200) + "</a>",
        "<a>x" + nested(200) + "<b/></a>",
        "<a b='/>'>" + nested(200) + "</a>",
        QByteArray("<a>x").repeated(201) + QByteArray("</a>").repeated(201),
        nested(100000),
    };
    for (const QByteArray& document : cases)
        EXPECT_FALSE(Xml::parse(document)) << document.left(50).constData();

    // The deep element may have any place among its neighbours.
    for (int before = 0; before < 4; ++before) {
        for (int after = 0; after < 4; ++after) {
            // The wrapping element adds one level, so nested(199) makes exactly 200 and passes,
            // while nested(200) makes 201.
            const auto among = [&](const QByteArray& element) {
                return "<a>" + QByteArray("<b/>").repeated(before) + element +
                       QByteArray("<b/>").repeated(after) + "</a>";
            };
            EXPECT_TRUE(Xml::parse(among(nested(199))));
            EXPECT_FALSE(Xml::parse(among(nested(200)))) << before << " before, " << after << " after";
        }
    }
}

TEST(Xml, FindsWhatIsInside)
{
    // The children are t, b, text, c and b. In the middle text \r\n becomes \n whether written
    // directly or as references, and the last &#13; stays because no \n follows it.
    const Xml a =
        Xml::parse(u"<a k='' n='1.5'>t<b i='1'/>\r\nu&#13;&#10;&#13;<c><d>deep</d></c><b i='2'/></a>");
    EXPECT_EQ(a.attribute("k"), u"");
    EXPECT_TRUE(a.attribute("x").isNone());
    EXPECT_EQ(a.attributeBytes("n"), "1.5");
    EXPECT_EQ(a.text(), u"t");
    EXPECT_EQ(a.nthChild(3).text(), u"\nu\n\r");
    EXPECT_TRUE(a.nthChild(3).isText());
    // Children are counted from 1, so 0 and 6 both lie outside the five.
    EXPECT_FALSE(a.nthChild(0));
    EXPECT_FALSE(a.nthChild(6));
    EXPECT_EQ(a.firstElement().attribute("i"), u"1");
    EXPECT_EQ(a.firstElement().nextElement().name(), "c");
    // anyText goes down into the descendants, whereas text looks at the element's own children and
    // finds none in c.
    EXPECT_EQ(a.child("c").anyText(), u"deep");
    EXPECT_TRUE(a.child("c").text().isNone());
    EXPECT_FALSE(a.child("c").next().nextElement());
    EXPECT_EQ(a.childrenNamed("b").size(), 2u);
    EXPECT_EQ(a.child("b").parent(), a);
    EXPECT_FALSE(a.parent());
    EXPECT_FALSE(a.next());
    QString order;
    for (const Xml& element : elements(a))
        order += QString::fromLatin1(element.name());
    for (const Xml& b : named(a, "b"))
        order += b.attribute("i").string();
    EXPECT_EQ(order, u"bcb12");
}

TEST(Xml, NoneIsReadAsNoneAndNeverWritten)
{
    // Reading from an empty handle gives further empty results, so lookups can be chained without
    // a test at each step. Changing one throws Missing, but appending an empty handle to a real
    // element just returns an empty one.
    const Xml none;
    EXPECT_FALSE(none.child("a").firstElement().next().parent());
    EXPECT_TRUE(none.attribute("a").isNone());
    EXPECT_TRUE(none.text().isNone());
    EXPECT_TRUE(none.children().empty());
    EXPECT_TRUE(none.write().isEmpty());
    EXPECT_THROW(Xml().append("a"), Missing);
    EXPECT_THROW(Xml().setAttribute("a", 1), Missing);
    EXPECT_FALSE(Xml("a").append(Xml()));
}

TEST(Xml, IsBuilt)
{
    Xml a("a");
    a.setAttribute("text", u"\"<\u00e4");
    a.setAttribute("number", 0.5);
    a.setAttribute("count", 3);
    a.setAttribute("flag", true);
    a.setAttribute("gone", u"x");
    // Setting an attribute again replaces its value and keeps its place in the order; setting it
    // to an empty Text(), as done with "gone", removes it.
    a.setAttribute("text", u"again");
    a.setAttribute("gone", Text());
    a.append("b").appendText(u"");
    a.appendText(u"x ");
    a.appendText(Text());
    // U+0000 is dropped and the lone surrogate becomes U+FFFD. What is left joins the text "x "
    // before it.
    a.appendText(Text(QString(QChar(0)) + QChar(0xDC00) + u'y'));
    EXPECT_EQ(a.child("b").clone().text(), u"");
    EXPECT_EQ(a.write(),
              "<a text=\"again\" number=\"0.5\" count=\"3\" flag=\"true\"><b/>x \xEF\xBF\xBDy</a>");
    EXPECT_FALSE(a.child("b").clone().parent());

    a.removeChildren();
    EXPECT_EQ(a.write(), "<a text=\"again\" number=\"0.5\" count=\"3\" flag=\"true\"/>");
}

TEST(Xml, HandlesFollowNodesThatMove)
{
    Xml first = Xml::parse(u"<a><b><c/></b><d/></a>");
    const Xml b = first.child("b");
    Xml c = b.child("c");

    // Moves a node within one tree, then into another tree and into a third.
    first.append(b);
    EXPECT_EQ(first.write(), "<a><d/><b><c/></b></a>");
    Xml second("s");
    EXPECT_EQ(second.append(b), b);
    Xml third("t");
    third.append(second);
    // Dropping these handles must not free the nodes, since third now holds s and everything below
    // it.
    first = Xml();
    second = Xml();
    c.setAttribute("x", 1);
    EXPECT_EQ(third.write(), "<t><s><b><c x=\"1\"/></b></s></t>");
    EXPECT_EQ(c.parent().parent().parent(), third);

    Xml inner = c;
    // inner and c are the same node, so detaching one leaves c without a parent too.
    inner.detach();
    EXPECT_FALSE(inner.parent());
    EXPECT_FALSE(inner.next());
    EXPECT_EQ(third.write(), "<t><s><b/></s></t>");
    EXPECT_EQ(c.write(), "<c x=\"1\"/>");
    // An element cannot go below its own descendant, as the tree would become a ring.
    EXPECT_THROW(third.child("s").append(third), Missing);
}

TEST(Xml, TreesThatExchangeNodesLetEachOtherGo)
{
    // Leaks show at the end of the run.
    Xml a = Xml::parse(u"<a><x/><y/></a>");
    Xml b = Xml::parse(u"<b><u/><v/></b>");
    const Xml x = a.child("x");
    const Xml y = a.child("y");
    const Xml u = b.child("u");
    // Nodes cross in both directions before one tree swallows the other, so ownership that stayed
    // with the first tree would form a cycle. After these five moves b holds v, y and a, and a
    // holds u and x.
    b.append(x);
    a.append(u);
    a.append(x);
    b.append(y);
    b.append(a);
    EXPECT_EQ(b.write(), "<b><v/><y/><a><u/><x/></a></b>");
    Xml c("c");
    c.append(b);
    y.parent().append(x);
    c.append(u);
    EXPECT_EQ(c.write(), "<c><b><v/><y/><a/><x/></b><u/></c>");
    EXPECT_EQ(u.parent(), c);
}

TEST(XmlLimitsTest, ADocumentOfTooManyElementsIsRefused)
{
    EXPECT_FALSE(Xml::parse("<r>" + QByteArray("<a/>").repeated(3'000'000) + "</r>"));
    // There are as many child elements here as in the last document, which passes; the text in
    // each makes the difference.
    EXPECT_FALSE(Xml::parse("<r>" + QByteArray("<a>x</a>").repeated(1'000'000) + "</r>"));
    EXPECT_TRUE(Xml::parse("<r>" + QByteArray("<a/>").repeated(1'000'000) + "</r>"));
}

TEST(XmlLimitsTest, ALoneCarriageReturnStays)
{
    // Written directly, \r\n and \n\r each become one \n, while the \r between a and b stays. In
    // an attribute the line break becomes a blank.
    const Xml root = Xml::parse(QByteArray("<r k='a\r\nb'>a\rb\n\rc\r\nd</r>"));
    EXPECT_EQ(root.text(), u"a\rb\nc\nd");
    EXPECT_EQ(root.attribute("k"), u"a b");
}
