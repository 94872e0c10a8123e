// Turns a document's bytes into a tree.

#include "platform/data/Xml.h"
#include "platform/data/XmlDocument.h"

namespace platform {

namespace {

constexpr int kMostLevels = 200;

bool isBlank(char c)
{
    return c == ' ' || c == '\t' || c == '\n' || c == '\r';
}

bool isForbidden(unsigned char c)
{
    return (c < 0x20) & (c != '\t') & (c != '\n') & (c != '\r');
}

// One look at all bytes, simple enough for the compiler to take many at a time.
struct Findings
{
    bool hasForbidden;
    // Comments, CDATA and the like part one text into several pieces.
    bool hasSections;

    explicit Findings(std::string_view bytes)
    {
        unsigned char forbidden = 0;
        unsigned char sections = 0;
        const char* data = bytes.data();
        for (std::size_t i = 0; i + 1 < bytes.size(); ++i) {
            forbidden |= isForbidden(data[i]);
            sections |= (data[i] == '<') & ((data[i + 1] == '!') | (data[i + 1] == '?'));
        }
        hasForbidden = forbidden;
        hasSections = sections;
    }
};

// Where the content starts, behind a byte order mark and the XML declaration.
std::size_t startOf(std::string_view bytes)
{
    std::size_t start = bytes.starts_with("\xEF\xBB\xBF") ? 3 : 0;
    if (bytes.substr(start).starts_with("<?xml"))
        start = std::min(bytes.find("?>", start), bytes.size() - 2) + 2;
    while (start < bytes.size() && isBlank(bytes[start]))
        ++start;
    return start;
}

bool endsInTag(std::string_view bytes)
{
    while (!bytes.empty() && isBlank(bytes.back()))
        bytes.remove_suffix(1);
    return bytes.ends_with('>');
}

// Makes texts in a row one and drops it when it is white space only. Gives the node that follows.
pugi::xml_node settleText(pugi::xml_node text)
{
    pugi::xml_node next = text.next_sibling();
    if (isTextNode(next)) {
        std::string joined = text.value();
        while (isTextNode(next)) {
            joined += next.value();
            const pugi::xml_node rest = next.next_sibling();
            next.parent().remove_child(next);
            next = rest;
        }
        text.set_value(joined.data(), joined.size());
    }
    const std::string_view value = text.value();
    if (std::all_of(value.begin(), value.end(), isBlank))
        text.parent().remove_child(text);
    return next;
}

// False when the tree is too deep.
bool settle(pugi::xml_node root)
{
    pugi::xml_node parent = root;
    pugi::xml_node node = root.first_child();
    int level = 2;
    while (true) {
        while (!node) {
            if (parent == root)
                return true;
            node = parent.next_sibling();
            parent = parent.parent();
            --level;
        }
        if (level > kMostLevels && !isTextNode(node))
            return false;
        if (const pugi::xml_node child = node.first_child()) {
            parent = node;
            node = child;
            ++level;
        } else {
            node = isTextNode(node) ? settleText(node) : node.next_sibling();
        }
    }
}

}  // namespace

Xml Xml::parse(QByteArray utf8)
{
    const auto view = [&] { return std::string_view(utf8.constData(), std::size_t(utf8.size())); };
    const std::size_t start = startOf(view());
    const Findings found(view().substr(start));
    if (found.hasForbidden)
        utf8.removeIf(isForbidden);
    if (start >= view().size() || view()[start] != '<' || !endsInTag(view()))
        return {};

    const unsigned options =
        pugi::parse_default | pugi::parse_doctype | (found.hasSections ? pugi::parse_ws_pcdata : 0);
    const Ref<XmlDocument> document = make<XmlDocument>();
    if (!document->load(std::move(utf8), options))
        return {};
    const pugi::xml_node root = document->root().first_child();
    if (root.type() != pugi::node_element || root.next_sibling() || !settle(root))
        return {};
    return {document, root};
}

Xml Xml::parse(const Text& text)
{
    return parse(text.string().toUtf8());
}

}  // namespace platform
