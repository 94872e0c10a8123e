#include "platform/data/Xml.h"

#include "platform/base/Recurring.h"
#include "platform/data/Numbers.h"
#include "platform/data/XmlDocument.h"

#include <cstring>

namespace platform {

namespace {

pugi::xml_node textChild(pugi::xml_node node)
{
    if (isTextNode(node))
        return node;
    pugi::xml_node child = node.first_child();
    while (child && !isTextNode(child))
        child = child.next_sibling();
    return child;
}

pugi::xml_node elementFrom(pugi::xml_node node)
{
    while (node && node.type() != pugi::node_element)
        node = node.next_sibling();
    return node;
}

// The text as UTF-8 that a tree can hold. It can't hold U+0000, and half a surrogate pair becomes U+FFFD.
std::string_view bytesOf(QStringView text)
{
    static std::string& bytes = *new std::string;
    bytes.clear();
    for (qsizetype i = 0; i < text.size(); ++i) {
        char32_t c = text[i].unicode();
        if (c - 1 < 0x7F) {
            bytes += char(c);
            continue;
        }
        if (c == 0)
            continue;
        if (QChar::isSurrogate(c)) {
            const bool isPair =
                QChar::isHighSurrogate(c) && i + 1 < text.size() && text[i + 1].isLowSurrogate();
            c = isPair ? QChar::surrogateToUcs4(char16_t(c), text[++i].unicode()) : 0xFFFD;
        }
        if (c < 0x800) {
            bytes += char(0xC0 | c >> 6);
        } else {
            if (c < 0x10000) {
                bytes += char(0xE0 | c >> 12);
            } else {
                bytes += char(0xF0 | c >> 18);
                bytes += char(0x80 | (c >> 12 & 0x3F));
            }
            bytes += char(0x80 | (c >> 6 & 0x3F));
        }
        bytes += char(0x80 | (c & 0x3F));
    }
    return bytes;
}

}  // namespace

Xml::Xml(const char* name) : document_(make<XmlDocument>())
{
    node_ = document_->root().append_child(name).internal_object();
}

Xml::Xml(const Ref<XmlDocument>& document, pugi::xml_node node) : node_(node.internal_object())
{
    if (node_)
        document_ = document;
}

pugi::xml_node Xml::node() const
{
    if (node_)
        XmlDocument::follow(document_, node_);
    return pugi::xml_node(node_);
}

// The element, for writing.
pugi::xml_node Xml::element() const
{
    const pugi::xml_node element = node();
    if (element.type() != pugi::node_element)
        detail::throwMissing("no element to write to");
    document_->noteChange();
    return element;
}

bool operator==(const Xml& a, const Xml& b)
{
    return a.node() == b.node();
}

std::size_t Xml::hash() const
{
    return node().hash_value();
}

bool Xml::isElement() const
{
    return node().type() == pugi::node_element;
}

bool Xml::isText() const
{
    return isTextNode(node());
}

std::string_view Xml::name() const
{
    return node().name();
}

bool Xml::is(const char* name) const
{
    return node_ && std::strcmp(node().name(), name) == 0;
}

Text Xml::attribute(const char* name) const
{
    const pugi::xml_attribute attribute = node().attribute(name);
    return attribute ? Text::fromUtf8(attribute.value()) : Text();
}

bool Xml::hasAttribute(const char* name) const
{
    return bool(node().attribute(name));
}

std::string_view Xml::attributeBytes(const char* name) const
{
    return node().attribute(name).value();
}

void Xml::setAttribute(const char* name, const Text& value)
{
    if (value)
        setAttributeBytes(name, bytesOf(value.view()));
    else
        element().remove_attribute(name);
}

void Xml::setAttributeNumber(const char* name, double number)
{
    char buffer[32];
    setAttributeBytes(name, {buffer, std::size_t(writeNumber(number, buffer))});
}

void Xml::setAttributeBytes(const char* name, std::string_view value)
{
    pugi::xml_node owner = element();
    pugi::xml_attribute attribute = owner.attribute(name);
    if (!attribute)
        attribute = owner.append_attribute(name);
    attribute.set_value(value.data(), value.size());
}

std::vector<std::pair<std::string, Text>> Xml::attributes() const
{
    std::vector<std::pair<std::string, Text>> all;
    for (const pugi::xml_attribute attribute : node().attributes())
        all.emplace_back(attribute.name(), Text::fromUtf8(attribute.value()));
    return all;
}

Xml Xml::parent() const
{
    const pugi::xml_node own = node();
    return own && !XmlDocument::isRoot(own) ? Xml(document_, own.parent()) : Xml();
}

std::vector<Xml> Xml::children() const
{
    std::vector<Xml> all;
    for (const pugi::xml_node child : node().children())
        all.push_back(Xml(document_, child));
    return all;
}

Xml Xml::firstChild() const
{
    const pugi::xml_node child = node().first_child();
    return {document_, child};
}

Xml Xml::next() const
{
    const pugi::xml_node next = node().next_sibling();
    return {document_, next};
}

Xml Xml::firstElement() const
{
    const pugi::xml_node child = elementFrom(node().first_child());
    return {document_, child};
}

Xml Xml::nextElement() const
{
    const pugi::xml_node next = elementFrom(node().next_sibling());
    return {document_, next};
}

Xml Xml::child(const char* name) const
{
    const pugi::xml_node child = node().child(name);
    return {document_, child};
}

Xml Xml::nextNamed(const char* name) const
{
    const pugi::xml_node next = node().next_sibling(name);
    return {document_, next};
}

std::vector<Xml> Xml::childrenNamed(const char* name) const
{
    std::vector<Xml> all;
    for (const pugi::xml_node child : node().children(name))
        all.push_back(Xml(document_, child));
    return all;
}

Xml Xml::nthChild(int n) const
{
    if (n < 1)
        return {};
    pugi::xml_node child = node().first_child();
    while (child && --n > 0)
        child = child.next_sibling();
    return {document_, child};
}

Text Xml::text() const
{
    const pugi::xml_node text = textChild(node());
    return text ? plainText(text.value()) : Text();
}

// Each CR LF or LF CR, found from left to right, becomes one LF.
Text Xml::plainText(std::string_view bytes)
{
    if (bytes.find('\r') == bytes.npos)
        return sharedText(bytes);
    std::string plain;
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const char c = bytes[i];
        const char next = i + 1 < bytes.size() ? bytes[i + 1] : 0;
        const bool isPair = (c == '\r' && next == '\n') || (c == '\n' && next == '\r');
        plain += isPair ? '\n' : c;
        i += isPair;
    }
    return Text::fromUtf8(plain);
}

std::string_view Xml::textBytes() const
{
    return textChild(node()).value();
}

Text Xml::anyText() const
{
    const pugi::xml_node top = node();
    pugi::xml_node text = top;
    while (text && !isTextNode(text))
        text = nextInTree(text, top);
    return text ? plainText(text.value()) : Text();
}

// Runs from the element's name to that of the next element. It therefore includes the end tags around it,
// which does no harm.
std::string_view Xml::source() const
{
    const pugi::xml_node own = node();
    if (!own || document_->hasChanged())
        return {};
    const std::string_view bytes = document_->bytes();
    const char* start = own.name();
    const char* end = bytes.data() + bytes.size();
    pugi::xml_node around = own;
    while (around && !around.next_sibling())
        around = around.parent();
    if (around) {
        const pugi::xml_node next = around.next_sibling();
        end = isTextNode(next) ? next.value() : next.name();
    }
    const bool wasRead = start >= bytes.data() && start < end && end <= bytes.data() + bytes.size();
    return wasRead ? std::string_view(start, std::size_t(end - start)) : std::string_view();
}

Xml Xml::append(const char* name)
{
    const pugi::xml_node child = element().append_child(name);
    return {document_, child};
}

Xml Xml::append(Xml child)
{
    const pugi::xml_node parent = element();
    const pugi::xml_node moving = child.node();
    if (!moving)
        return {};
    for (pugi::xml_node around = parent; around; around = around.parent()) {
        if (around == moving)
            detail::throwMissing("a node can't hold itself");
    }
    child.document_->noteChange();
    return {document_, document_->adopt(parent, moving, *child.document_)};
}

void Xml::appendText(const Text& text)
{
    pugi::xml_node parent = element();
    if (!text)
        return;
    const std::string_view bytes = bytesOf(text.view());
    pugi::xml_node last = parent.last_child();
    if (isTextNode(last)) {
        const std::string joined = std::string(last.value()).append(bytes);
        last.set_value(joined.data(), joined.size());
    } else {
        parent.append_child(pugi::node_pcdata).set_value(bytes.data(), bytes.size());
    }
}

void Xml::detach()
{
    if (const pugi::xml_node own = node()) {
        document_->noteChange();
        XmlDocument::detach(own);
    }
}

void Xml::removeChildren()
{
    const pugi::xml_node parent = element();
    while (const pugi::xml_node child = parent.last_child())
        XmlDocument::detach(child);
}

Xml Xml::clone() const
{
    const pugi::xml_node own = node();
    if (!own)
        return {};
    const Ref<XmlDocument> document = make<XmlDocument>();
    return {document, document->root().append_copy(own)};
}

}  // namespace platform
