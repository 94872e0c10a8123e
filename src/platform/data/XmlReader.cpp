// Turns a document's bytes into a tree.

#include "platform/data/Xml.h"
#include "platform/data/XmlDocument.h"

#include <algorithm>
#include <cstring>

namespace platform {

namespace {

constexpr int kMostLevels = 200;

bool isBlank(char c)
{
    return c == ' ' || c == '\t' || c == '\n' || c == '\r';
}

bool isForbidden(unsigned char c)
{
    return c < 0x20 && !isBlank(char(c));
}

// Whether the document begins and ends with a tag. The parser ignores text around the root element.
bool isFramed(QByteArrayView bytes)
{
    if (bytes.startsWith("\xEF\xBB\xBF"))
        bytes = bytes.sliced(3);
    if (bytes.startsWith("<?xml"))
        bytes = bytes.sliced(bytes.indexOf("?>") + 2);
    bytes = bytes.trimmed();
    return bytes.startsWith('<') && bytes.endsWith('>');
}

// Joins the pieces of a text that comments or CDATA part, and drops it if it is only white space. Gives the
// node that follows.
pugi::xml_node settleText(pugi::xml_node text)
{
    std::string joined = text.value();
    pugi::xml_node parent = text.parent();
    while (isTextNode(text.next_sibling())) {
        joined += text.next_sibling().value();
        parent.remove_child(text.next_sibling());
    }
    const pugi::xml_node next = text.next_sibling();
    if (std::all_of(joined.begin(), joined.end(), isBlank))
        parent.remove_child(text);
    else if (joined.size() > std::strlen(text.value()))
        text.set_value(joined.data(), joined.size());
    return next;
}

// Settles all texts in an element. False when it is too deep.
bool settle(pugi::xml_node element, int level)
{
    if (level > kMostLevels)
        return false;
    for (pugi::xml_node child = element.first_child(); child;) {
        if (isTextNode(child))
            child = settleText(child);
        else if (settle(child, level + 1))
            child = child.next_sibling();
        else
            return false;
    }
    return true;
}

}  // namespace

Xml Xml::parse(QByteArray utf8)
{
    utf8.removeIf(isForbidden);
    // Damaged characters are replaced by U+FFFD here, so that the tree is never written with them.
    if (!QUtf8StringView(utf8).isValidUtf8())
        utf8 = QString::fromUtf8(utf8).toUtf8();
    if (!isFramed(utf8))
        return {};

    // Line ends are left as they are, since `Xml::text` has a rule of its own for them.
    constexpr unsigned kOptions =
        (pugi::parse_default & ~pugi::parse_eol) | pugi::parse_doctype | pugi::parse_ws_pcdata;
    const Ref<XmlDocument> document = make<XmlDocument>();
    if (!document->load(std::move(utf8), kOptions))
        return {};
    const pugi::xml_node root = document->root().first_child();
    const bool isAlone = root.type() == pugi::node_element && !root.next_sibling();
    return isAlone && settle(root, 1) ? Xml(document, root) : Xml();
}

Xml Xml::parse(const Text& text)
{
    return parse(text.string().toUtf8());
}

}  // namespace platform
