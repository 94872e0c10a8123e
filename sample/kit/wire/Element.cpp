#include "sample/kit/wire/Element.h"

#include <QStringBuilder>
#include <QXmlStreamReader>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

const Element kNone;
constexpr int kDeepest = 100;

Element readElement(QXmlStreamReader& xml, int depth)
{
    if (depth > kDeepest)
        xml.raiseError();
    Element element;
    element.name = xml.name().toString();
    for (const QXmlStreamAttribute& attribute : xml.attributes())
        element.attributes.emplace_back(attribute.name().toString(), attribute.value().toString());
    while (!xml.atEnd() && xml.readNext() != QXmlStreamReader::EndElement) {
        if (xml.isStartElement())
            element.children.push_back(readElement(xml, depth + 1));
        else if (xml.isCharacters())
            element.text += xml.text();
    }
    return element;
}

void addTo(QString& xml, const Element& element)
{
    xml += u'<' % element.name;
    for (const auto& [key, value] : element.attributes)
        xml += u' ' % key % u"=\"" % value.toHtmlEscaped() % u'"';
    if (element.text.isEmpty() && element.children.empty()) {
        xml += u"/>";
        return;
    }
    xml += u'>' % element.text.toHtmlEscaped();
    for (const Element& child : element.children)
        addTo(xml, child);
    xml += u"</" % element.name % u'>';
}

}  // namespace

Element Element::parse(const QByteArray& document)
{
    QXmlStreamReader xml(document);
    if (!xml.readNextStartElement())
        return {};
    const Element element = readElement(xml, 0);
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

QStringList Element::texts() const
{
    QStringList texts;
    for (const Element& element : children)
        texts << element.text;
    return texts;
}

Element& Element::set(Words more)
{
    for (const auto& attribute : more) {
        std::erase_if(attributes, [&](const auto& old) { return old.first == attribute.first; });
        attributes.emplace_back(attribute);
    }
    return *this;
}

Element& Element::setDesigned(Words more)
{
    for (const auto& [key, value] : more)
        set({{key, value}, {key + u"Value"_s, value}});
    return *this;
}

Element& Element::add(Element child)
{
    if (!child.name.isEmpty())
        children.push_back(std::move(child));
    return *this;
}

Element& Element::addTexts(Words texts)
{
    for (const auto& [key, value] : texts)
        add(textElement(key, value));
    return *this;
}

Element& Element::addList(const Word& list, const Word& item, const QStringList& texts)
{
    Element members{list};
    for (const QString& member : texts)
        members.add(textElement(item, member));
    return add(std::move(members));
}

QString Element::toXml() const
{
    QString xml;
    addTo(xml, *this);
    return xml;
}

Element element(const Word& name, Words attributes)
{
    return {name, Pairs(attributes.begin(), attributes.end())};
}

Element textElement(const Word& name, const Word& text)
{
    return {name, {}, {}, text};
}

}  // namespace sample
