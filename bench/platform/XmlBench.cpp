/*
 * Compares Xml::parse() with pugixml alone on the same message of 20 MB. Each side gets its own
 * copy of the bytes before the returned lambda parses it, so the copying stays apart from the
 * reading.
 */
#include "bench/Ratio.h"
#include "platform/data/Xml.h"

#include <pugixml.hpp>

#include <QByteArray>

using namespace platform;

namespace {

// A reply as the server sends them: many small objects with keys, attributes and some text.
QByteArray message(int size)
{
    const QByteArray object =
        "<assetContainer class=\"server.command.AddObjectCommand\"><pairEntry><key>name</key><value "
        "string=\"true\" class=\"text\">Sales by region &amp; "
        "year</value></pairEntry><pairEntry><key>info</key>"
        "<value string=\"false\" class=\"server.TextInfo\"><assemblyInfo class=\"server.TextInfo\" "
        "enabled=\"true\" visible=\"true\" x=\"120\" y=\"48\" width=\"240\" height=\"18\"><name>Text12</name>"
        "<description/><format align=\"17\" wrap=\"false\"><font>Sans-PLAIN-11</font></format></assemblyInfo>"
        "</value></pairEntry></assetContainer>";
    // The division rounds down, so whole objects fill at most size bytes and the wrapper comes on
    // top.
    return "<?xml version=\"1.0\" encoding=\"utf-8\"?><commands>" +
           object.repeated(size / int(object.size())) + "</commands>";
}

// The parser works in the bytes that it is given.
QByteArray fresh(const QByteArray& bytes)
{
    // Copies the bytes themselves; a plain QByteArray copy would share them until one side writes.
    return QByteArray(bytes.constData(), bytes.size());
}

}  // namespace

BENCH(xmlReading)
{
    const QByteArray bytes = message(20'000'000);
    bench::compare(
        "reading 20 MB into the XML tree / the bare parser", 4,
        [&] { return [copy = fresh(bytes), tree = Xml()]() mutable { tree = Xml::parse(std::move(copy)); }; },
        [&] {
            // load_buffer_inplace() leaves the tree pointing into copy, so both are kept in the
            // same lambda.
            return [copy = fresh(bytes), tree = std::make_unique<pugi::xml_document>()]() mutable {
                tree->load_buffer_inplace(copy.data(), std::size_t(copy.size()));
            };
        });
}
