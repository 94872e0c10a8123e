/*
 * Reads a class name from a binary reply, creates an object of that class and lets it fill itself
 * from the bytes that follow. An object that has both a binary and an XML form is read as binary.
 * XML arrives in counted pieces, which are joined before they are parsed.
 */
#include "fl/util/XMLTool.h"

#include "fl/Class2.h"

namespace fl::XMLTool {

namespace {

// False for the server's variant of UTF-8, which no XML reader accepts: U+0000 in two bytes, and halves of
// surrogate pairs in three each.
bool isPlainUtf8(const QByteArray& bytes)
{
    if (bytes.contains('\xC0'))
        return false;
    for (qsizetype at = bytes.indexOf('\xED'); at >= 0; at = bytes.indexOf('\xED', at + 1)) {
        // After 0xED, a second byte from 0xA0 up encodes half of a surrogate pair, while 0xED 0x9F
        // still begins an ordinary character.
        if (at + 1 < bytes.size() && uchar(bytes[at + 1]) >= 0xA0)
            return false;
    }
    return true;
}

Xml readDocument(ByteReader& bytes)
{
    const int count = bytes.readCount(2);
    const int start = bytes.position();
    QByteArray document;
    for (int i = 0; i < count; ++i)
        document += bytes.readBytes(bytes.readUInt16());
    if (isPlainUtf8(document))
        return Xml::parse(document);

    // Goes back to the first piece and reads the same pieces again, this time decoded by
    // `readText`.
    bytes.setPosition(start);
    QString text;
    for (int i = 0; i < count; ++i)
        text += bytes.readText().string();
    return Xml::parse(Text(text));
}

}  // namespace

Nesting::Nesting(ByteReader& bytes)
{
    // The check comes before the increment: when `fail` throws, the destructor doesn't run, and a
    // count already raised would stay raised.
    if (depth_ >= 200)
        bytes.fail("nested too deeply");
    ++depth_;
}

void parseXMLSerializableData(ByteReader& bytes, XMLSerializable& target)
{
    const Xml document = readDocument(bytes);
    if (!document)
        bytes.fail("damaged document");
    target.parseXML(document);
}

Ref<Object> readObject(ByteReader& bytes)
{
    const Nesting nesting(bytes);
    const QByteArray name = bytes.readBytes(bytes.readUInt16());
    const Ref<Object> object = Class2::newInstance({name.constData(), std::size_t(name.size())});
    if (auto* binary = as<DataSerializable>(object))
        binary->parseData(bytes);
    else if (auto* target = as<XMLSerializable>(object))
        parseXMLSerializableData(bytes, *target);
    else
        bytes.fail("unknown class");
    return object;
}

}  // namespace fl::XMLTool
