/*
 * Compares the building of model objects with the least work that their input needs. One bench
 * writes XML for 500 objects, then parses it and creates the objects, against pugixml parsing the
 * same text in place. The other packs 100,000 selection values into bytes and lets SelectionList
 * parse them, against readFields taking the same fields and dropping them. The input is made once
 * for each bench; the closures that are run hold their own copy or reader, and also the results,
 * so that freeing those isn't part of a call.
 */
#include "bench/Ratio.h"
#include "fl/data/DataClasses.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/data/vs/selection/SelectionList.h"
#include "fl/util/Elements.h"

#include <pugixml.hpp>
#include <random>

using namespace fl;

namespace {

// A sheet as the server sends it. Objects differ, or the bare parser would learn the one by heart.
class SheetWriter
{
public:
    QByteArray write(int objects)
    {
        QByteArray text = "<sheet>";
        for (int i = 0; i < objects; ++i)
            text += object(i);
        return text + "</sheet>";
    }

private:
    // Gives 0 to count - 1, so count must be above zero.
    int pick(int count) { return int(random_() % unsigned(count)); }
    QByteArray number(int count) { return QByteArray::number(pick(count)); }
    QByteArray flag() { return pick(2) ? "true" : "false"; }

    QByteArray object(int index)
    {
        // Keeps three to six letters and adds the index: a pick of 1 at index 12 gives "Obje12".
        // The index keeps names apart whatever the pick.
        const QByteArray name = QByteArray("Object").left(3 + pick(4)) + QByteArray::number(index);
        return R"(<assemblyInfo class="quorvane.uql.viewsheet.internal.VSAssemblyInfo" x=")" + number(50) +
               R"(" y=")" + number(99) + R"(" width=")" + number(9) +
               R"(" height="4" editable="true" visible="true" primary="false" pixelX=")" + number(2000) +
               R"(" pixelY=")" + number(2000) + R"(" zIndex=")" + QByteArray::number(index) +
               R"(" scriptEnabled="true"><name>)" + name + R"(</name><visible value="true">show</visible>)" +
               R"(<enabled value="true">true</enabled><absoluteName>)" + name +
               R"(</absoluteName><embedded embedded="false"/><formatInfo class="quorvane.uql.viewsheet.FormatInfo">)" +
               format("32768") + (pick(2) ? format("16384") : QByteArray()) + "</formatInfo></assemblyInfo>";
    }

    // Writes one format for the given part, with a layer for the defaults and another for the user
    // around a CSS format that is the same each time. As object() asks for one or two formats, an
    // object carries two or four random layers.
    QByteArray format(const char* part)
    {
        return QByteArray(
                   "<aFormat><tableDataPath><level>-1</level><index>0</index><col>false</col>"
                   "<row>true</row><type>") +
               part +
               R"(</type><dtype>string</dtype><path/></tableDataPath><VSCompositeFormat )"
               R"(class="quorvane.uql.viewsheet.VSCompositeFormat" runtime="false" rscaleFont="1"><defaultFormat>)" +
               layer() +
               R"(</defaultFormat><cssFormat><VSCSSFormat class="quorvane.uql.viewsheet.VSCSSFormat" cssID="" )"
               R"(cssidDefined="false" cssClass="" cssclassDefined="false" cssType="Table" wrap="false" )"
               R"(alignmentDefined="false" backgroundDefined="false" borderColorsDefined="false" )"
               R"(bordersDefined="false" fontDefined="false" foregroundDefined="false" wrappingDefined="false" )"
               R"(alphaDefined="false" foregroundValueDefined="false" backgroundValueDefined="false"/></cssFormat>)"
               "<userFormat>" +
               layer() + "</userFormat></VSCompositeFormat></aFormat>";
    }

    QByteArray layer()
    {
        static const char* const fonts[] = {"Arial-PLAIN-11", "Verdana-BOLD-9", "SansSerif-BOLDITALIC-10",
                                            "Times New Roman-PLAIN-14"};
        // The argument has to match the number of fonts in the array above.
        const QByteArray font = fonts[pick(4)];
        // Picked once and written twice, so that the attribute and the element agree. The two
        // foreground numbers are picked separately and can differ.
        const QByteArray background = number(0xFFFFFF);
        QByteArray text = R"(<VSFormat class="quorvane.uql.viewsheet.VSFormat" align=")" + number(99) +
                          R"(" alignValue=")" + number(99) + R"(" wrap=")" + flag() + R"(" wrapValue=")" +
                          flag() + R"(" font=")" + font + R"(" fontValue=")" + font + R"(" bgColor=")" +
                          background + R"(" fgColor=")" + number(0xFFFFFF) +
                          R"(" alpha="100" alphaValue="100" )" + R"(backgroundDefined="true" hint=")" +
                          number(0xFFFFF) + R"("><background>)" + background + "</background><foreground>" +
                          number(0xFFFFFF) + "</foreground>";
        // About half of the layers get borders, so the set of child elements varies too.
        if (pick(2)) {
            text += R"(<borderValue top="4097" bottom="4097" left="4097" right="4097"/><border top="4097" )"
                    R"(bottom="4097" left="4097" right="4097"/><borderColor>0,0,0,0</borderColor>)"
                    R"(<borderColorValue>0,0,0,0</borderColorValue>)";
        }
        return text + "</VSFormat>";
    }

    // The fixed seed gives a new writer the same text in each run of the program, while a second
    // write() on one writer goes on with other numbers.
    std::mt19937 random_{1};
};

// The parser works in the bytes that it is given.
QByteArray fresh(const QByteArray& bytes)
{
    // Copying a QByteArray merely shares its buffer, and the first write access would then copy
    // the bytes during the measured call. This constructor copies them at once.
    return QByteArray(bytes.constData(), bytes.size());
}

void append(QByteArray& bytes, int number)
{
    // The highest byte goes first: 100,000 becomes 00 01 86 A0.
    for (int shift = 24; shift >= 0; shift -= 8)
        bytes.append(char(number >> shift));
}

QByteArray selection(int values)
{
    // These sixteen bytes are the two doubles that readFields takes before the count.
    QByteArray bytes = QByteArray::fromHex("00000000000000004059000000000000");
    append(bytes, values);
    for (int i = 0; i < values; ++i) {
        const QByteArray label = "Value number " + QByteArray::number(i);
        // The fixed fields of a value, from its first text to the flag that readFields tests. That
        // flag is zero, which tells the reader that a label follows.
        bytes += QByteArray::fromHex("00017300000000000000000100000000000000") + QByteArray(2, '\0');
        append(bytes, int(label.size()));
        // The label's size goes out a second time, now in two bytes of which the upper is always
        // zero. A label must therefore stay below 256 bytes; "Value number 99999" has 18. The two
        // flags after it end the value.
        bytes += '\0' + QByteArray(1, char(label.size())) + label + "\1\1";
    }
    return bytes + QByteArray(12, '\0');
}

// Has to follow the layout that selection() writes, field by field, as one read too many or too
// few would shift everything after it. The twelve bytes at the end of the block stay unread.
void readFields(ByteReader& bytes)
{
    bytes.readFloat64();
    bytes.readFloat64();
    for (int left = bytes.readInt32(); left > 0; --left) {
        bytes.readText();
        bytes.readInt32();
        bytes.readInt32();
        bytes.readFlag();
        bytes.readFloat64();
        if (!bytes.readFlag())
            bytes.readLongText();
        bytes.readFlag();
        bytes.readFlag();
    }
}

}  // namespace

BENCH(modelReading)
{
    // Both registrations come before the first createObject, which has to find the classes that
    // the XML names.
    registerDataClasses();
    registerViewsheetClasses();
    const QByteArray bytes = SheetWriter().write(500);
    bench::compare(
        "reading 500 objects with formats / the bare parser", 30,
        [&] {
            // Parsing moves the copy away, so a closure is good for one call.
            return [copy = fresh(bytes), sheet = Xml(), objects = std::vector<Ref<Object>>()]() mutable {
                sheet = Xml::parse(std::move(copy));
                for (const Xml& element : elements(sheet))
                    objects.push_back(Tool::createObject(element));
            };
        },
        [&] {
            // The parsed tree points into the buffer, so the closure keeps both for as long as it
            // lives.
            return [copy = fresh(bytes), tree = std::make_unique<pugi::xml_document>()]() mutable {
                tree->load_buffer_inplace(copy.data(), std::size_t(copy.size()));
            };
        });
}

BENCH(selectionReading)
{
    const QByteArray bytes = selection(100'000);
    bench::compare(
        "reading 100,000 selection values / the byte reader alone", 5,
        [&] {
            // The reader is left at the end of its fields after a call, so this closure too serves
            // once.
            return [reader = ByteReader(bytes), list = make<SelectionList>()]() mutable {
                list->parseData(reader);
            };
        },
        [&] { return [reader = ByteReader(bytes)]() mutable { readFields(reader); }; });
}
