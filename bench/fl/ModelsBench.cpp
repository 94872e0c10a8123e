#include "bench/Ratio.h"
#include "fl/data/DataClasses.h"
#include "fl/data/vs/SelectionList.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/util/Elements.h"

#include <pugixml.hpp>

using namespace fl;

namespace {

QByteArray format(const char* part)
{
    const QByteArray layer =
        R"(<VSFormat class="quorvane.uql.viewsheet.VSFormat" align="9" alignValue="9" wrap="false" wrapValue="false" )"
        R"(font="Arial-PLAIN-11" fontValue="Arial-PLAIN-11" bgColor="16777215" fgColor="0" alpha="100" )"
        R"(alphaValue="100" backgroundDefined="true" hint="2056"><background>16777215</background>)"
        R"(<foreground>0</foreground><borderValue top="4097" bottom="4097" left="4097" right="4097"/>)"
        R"(<border top="4097" bottom="4097" left="4097" right="4097"/><borderColor>0,0,0,0</borderColor>)"
        R"(<borderColorValue>0,0,0,0</borderColorValue></VSFormat>)";
    return QByteArray(
               "<aFormat><tableDataPath><level>-1</level><index>0</index><col>false</col><row>true</"
               "row><type>") +
           part +
           R"(</type><dtype>string</dtype><path/></tableDataPath><VSCompositeFormat )"
           R"(class="quorvane.uql.viewsheet.VSCompositeFormat" runtime="false" rscaleFont="1"><defaultFormat>)" +
           layer +
           R"(</defaultFormat><cssFormat><VSCSSFormat class="quorvane.uql.viewsheet.VSCSSFormat" cssID="" )"
           R"(cssidDefined="false" cssClass="" cssclassDefined="false" cssType="Table" wrap="false" )"
           R"(alignmentDefined="false" backgroundDefined="false" borderColorsDefined="false" bordersDefined="false" )"
           R"(fontDefined="false" foregroundDefined="false" wrappingDefined="false" alphaDefined="false" )"
           R"(foregroundValueDefined="false" backgroundValueDefined="false"/></cssFormat><userFormat>)" +
           layer + "</userFormat></VSCompositeFormat></aFormat>";
}

// A sheet as the server sends it: each object with the formats of itself and of its title.
QByteArray sheet(int objects)
{
    QByteArray text = "<sheet>";
    for (int i = 0; i < objects; ++i) {
        const QByteArray name = "Object" + QByteArray::number(i);
        text +=
            R"(<assemblyInfo class="quorvane.uql.viewsheet.internal.VSAssemblyInfo" x="1" y=")" +
            QByteArray::number(i) +
            R"(" width="3" height="4" editable="true" visible="true" primary="false" pixelX="10" pixelY="20" )"
            R"(zIndex="7" scriptEnabled="true"><name>)" +
            name + R"(</name><visible value="true">show</visible><enabled value="true">true</enabled>)" +
            "<absoluteName>" + name +
            R"(</absoluteName><embedded embedded="false"/><formatInfo class="quorvane.uql.viewsheet.FormatInfo">)" +
            format("32768") + format("16384") + "</formatInfo></assemblyInfo>";
    }
    return text + "</sheet>";
}

// The parser works in the bytes that it is given.
QByteArray fresh(const QByteArray& bytes)
{
    return QByteArray(bytes.constData(), bytes.size());
}

void append(QByteArray& bytes, int number)
{
    for (int shift = 24; shift >= 0; shift -= 8)
        bytes.append(char(number >> shift));
}

QByteArray selection(int values)
{
    QByteArray bytes = QByteArray::fromHex("00000000000000004059000000000000");
    append(bytes, values);
    for (int i = 0; i < values; ++i) {
        const QByteArray label = "Value number " + QByteArray::number(i);
        bytes += QByteArray::fromHex("00017300000000000000000100000000000000") + QByteArray(2, '\0');
        append(bytes, int(label.size()));
        bytes += '\0' + QByteArray(1, char(label.size())) + label + "\1\1";
    }
    return bytes + QByteArray(12, '\0');
}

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
    registerDataClasses();
    registerViewsheetClasses();
    const QByteArray bytes = sheet(500);
    bench::compare(
        "reading 500 objects with formats / the bare parser", 3,
        [&] {
            return [copy = fresh(bytes), objects = std::vector<Ref<Object>>()]() mutable {
                for (const Xml& element : elements(Xml::parse(std::move(copy))))
                    objects.push_back(Tool::createObject(element));
            };
        },
        [&] {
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
            return [reader = ByteReader(bytes), list = make<SelectionList>()]() mutable {
                list->parseData(reader);
            };
        },
        [&] { return [reader = ByteReader(bytes)]() mutable { readFields(reader); }; });
}
