/*
 * Reads and changes XML trees with pugixml, through handles that pair a node with the document
 * that owns its memory. Before a handle touches its node, `node` leads it to where that node
 * stands now, which may be in another document after a move. Reading relies on pugixml giving null
 * nodes and empty strings for a null node; adding content goes through `element`, which throws
 * instead. Nodes that are taken out stay in their document's memory, as other handles may still
 * name them.
 */
#include "platform/data/Xml.h"

#include "platform/data/XmlDocument.h"

#include <cstring>

#include <QRegularExpression>
#include <QStringEncoder>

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

// None without a node. Each CR LF or LF CR, found from left to right, becomes one LF.
Text plainText(pugi::xml_node text)
{
    static const QRegularExpression lineEnd(QStringLiteral("\r\n|\n\r"));
    if (!text)
        return {};
    QString plain = QString::fromUtf8(text.value());
    // Both pairs hold a CR, so a text without one skips the search. In LF CR LF the first two
    // match, which leaves two LF.
    return Text(plain.contains(u'\r') ? plain.replace(lineEnd, QStringLiteral("\n")) : plain);
}

// The text as UTF-8 that a tree can hold. It can't hold U+0000, and half a surrogate pair becomes U+FFFD.
QByteArray bytesOf(const Text& text)
{
    // Without `Stateless`, the first half of a pair at the very end would be kept back for a next
    // call.
    QByteArray bytes = QStringEncoder(QStringEncoder::Utf8, QStringEncoder::Flag::Stateless)(text.view());
    // `set_value` reads up to the first zero byte, so one inside would cut off the rest.
    return bytes.replace('\0', "");
}

}  // namespace

Xml::Xml(const char* name) : document_(make<XmlDocument>())
{
    node_ = document_->root().append_child(name).internal_object();
}

Xml::Xml(const Ref<XmlDocument>& document, pugi::xml_node node) : node_(node.internal_object())
{
    // A search without a result thus keeps no tree alive. Where `node_` is set, `document_` is
    // too.
    if (node_)
        document_ = document;
}

pugi::xml_node Xml::node() const
{
    // This may replace both members, so it has to run before `document_` is passed on to another
    // handle.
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
    return element;
}

bool operator==(const Xml& a, const Xml& b)
{
    // Both sides are followed first, so a handle from before a move equals one from after it.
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
    // None reads as the name "", so without the first test it would match an empty name.
    return node_ && std::strcmp(node().name(), name) == 0;
}

Text Xml::attribute(const char* name) const
{
    const pugi::xml_attribute attribute = node().attribute(name);
    // The value is "" for a missing and for an empty attribute; only the attribute itself tells
    // them apart.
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
    pugi::xml_node owner = element();
    if (!value)
        return void(owner.remove_attribute(name));
    pugi::xml_attribute attribute = owner.attribute(name);
    if (!attribute)
        attribute = owner.append_attribute(name);
    attribute.set_value(bytesOf(value).constData());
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
    // A root stands below the document node or a nameless holder, which must not show up as its
    // parent.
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
    // For n = 3 this steps at 2 and at 1 and ends at 0, on the third child. Too few children end
    // in a null node.
    while (child && --n > 0)
        child = child.next_sibling();
    return {document_, child};
}

Text Xml::text() const
{
    return plainText(textChild(node()));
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
    return plainText(text);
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
    // Looks at the new parent and all that is above it: with a inside b inside c, appending a, b
    // or c to a throws.
    for (pugi::xml_node around = parent; around; around = around.parent()) {
        if (around == moving)
            detail::throwMissing("a node can't hold itself");
    }
    return {document_, document_->adopt(parent, moving, *child.document_)};
}

void Xml::appendText(const Text& text)
{
    pugi::xml_node parent = element();
    if (!text)
        return;
    const QByteArray bytes = bytesOf(text);
    pugi::xml_node last = parent.last_child();
    // `text` reads only the first text child, so a second one beside it would go unseen. After
    // "a", appending "b" leaves one node "ab"; a CDATA node grows in the same way.
    if (isTextNode(last))
        last.set_value((last.value() + bytes).constData());
    else
        parent.append_child(pugi::node_pcdata).set_value(bytes.constData());
}

void Xml::detach()
{
    // None passes here without a throw, and a root stays as it is.
    if (const pugi::xml_node own = node()) {
        XmlDocument::detach(own);
    }
}

void Xml::removeChildren()
{
    const pugi::xml_node parent = element();
    // Each child becomes a root of its own in the same document, so handles to it stay good.
    while (const pugi::xml_node child = parent.last_child())
        XmlDocument::detach(child);
}

Xml Xml::clone() const
{
    const pugi::xml_node own = node();
    if (!own)
        return {};
    // With a document of its own, the copy doesn't hold the memory of the source.
    const Ref<XmlDocument> document = make<XmlDocument>();
    return {document, document->root().append_copy(own)};
}

}  // namespace platform
