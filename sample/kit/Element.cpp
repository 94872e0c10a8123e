/*
 * Turns XML into a tree of elements and back. `parse` has a recursive reader build the tree from
 * the stream, `attribute` and `child` search one level by name and take the first match, and
 * `toXml` writes the tree out again. A search without a result gives an empty value, so calls can
 * be chained through a missing branch.
 */
#include "sample/kit/Element.h"

#include <QXmlStreamReader>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

const Element kNone;

Element readElement(QXmlStreamReader& xml)
{
    // The reader must stand on a start tag. Nested calls take the end tags of the children, so the
    // end tag that stops this loop is the element's own.
    Element element;
    element.name = xml.name().toString();
    for (const QXmlStreamAttribute& attribute : xml.attributes())
        element.attributes.emplace_back(attribute.name().toString(), attribute.value().toString());
    while (!xml.atEnd() && xml.readNext() != QXmlStreamReader::EndElement) {
        if (xml.isStartElement())
            element.children.push_back(readElement(xml));
        else if (xml.isCharacters())
            element.text += xml.text();
    }
    return element;
}

}  // namespace

Element Element::parse(const QByteArray& document)
{
    QXmlStreamReader xml(document);
    if (!xml.readNextStartElement())
        return {};
    const Element element = readElement(xml);
    return xml.hasError() ? Element() : element;
}

QString Element::attribute(QStringView wanted) const
{
    for (const auto& [key, value] : attributes) {
        if (key == wanted)
            return value;
    }
    return {};
}

const Element& Element::child(QStringView wanted) const
{
    for (const Element& element : children) {
        if (element.name == wanted)
            return element;
    }
    return kNone;
}

const Element& Element::firstChild() const
{
    return children.empty() ? kNone : children.front();
}

QString Element::toXml() const
{
    QString xml = u'<' + name;
    // Both places are filled in one pass, so a value with "%1" in it stays as it is.
    for (const auto& [key, value] : attributes)
        xml += u" %1=\"%2\""_s.arg(key, value.toHtmlEscaped());
    if (text.isEmpty() && children.empty())
        return xml + u"/>"_s;
    xml += u'>' + text.toHtmlEscaped();
    for (const Element& element : children)
        xml += element.toXml();
    return xml + u"</"_s + name + u'>';
}

}  // namespace sample
