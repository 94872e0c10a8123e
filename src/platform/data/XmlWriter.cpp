// Turns a tree into a document's bytes.

#include "platform/data/Xml.h"
#include "platform/data/XmlDocument.h"

#include <array>

namespace platform {

namespace {

// What stands in place of a byte; none for a byte that stands for itself.
using Escapes = std::array<const char*, 256>;

constexpr Escapes escapesFor(bool isAttribute)
{
    Escapes escapes{};
    for (int c = 0; c < 0x20; ++c)
        escapes[std::size_t(c)] = "";
    escapes['&'] = "&amp;";
    escapes['<'] = "&lt;";
    escapes['\r'] = "&#13;";
    escapes['\t'] = isAttribute ? "&#9;" : nullptr;
    escapes['\n'] = isAttribute ? "&#10;" : nullptr;
    escapes['"'] = isAttribute ? "&quot;" : nullptr;
    escapes['>'] = isAttribute ? nullptr : "&gt;";
    return escapes;
}

// The same for a character of three bytes that XML forbids: half a surrogate pair, U+FFFE and U+FFFF.
const char* escapeOfWide(std::string_view text)
{
    const auto byte = [&](std::size_t i) {
        return i < text.size() ? static_cast<unsigned char>(text[i]) : 0;
    };
    if (byte(0) == 0xED && byte(1) >= 0xA0 && byte(2) >= 0x80)
        return "\xEF\xBF\xBD";
    return byte(0) == 0xEF && byte(1) == 0xBF && byte(2) >= 0xBE ? "" : nullptr;
}

constexpr Escapes kTextEscapes = escapesFor(false);
constexpr Escapes kAttributeEscapes = escapesFor(true);

class Writer
{
public:
    QByteArray write(pugi::xml_node top)
    {
        if (isTextNode(top)) {
            addEscaped(top.value(), kTextEscapes);
            return std::move(out_);
        }
        startElement(top);
        for (pugi::xml_node node = top; node;) {
            if (const pugi::xml_node child = node.first_child()) {
                node = child;
            } else {
                while (node != top && !node.next_sibling()) {
                    leave(node);
                    node = node.parent();
                }
                leave(node);
                node = node == top ? pugi::xml_node() : node.next_sibling();
            }
            if (node)
                enter(node);
        }
        return std::move(out_);
    }

private:
    void enter(pugi::xml_node node)
    {
        if (!isTextNode(node))
            startElement(node);
        else if (*node.value())
            addText(node.value());
    }

    void leave(pugi::xml_node node)
    {
        if (!isTextNode(node))
            endElement(node);
    }

    void startElement(pugi::xml_node element)
    {
        closeTag();
        add("<");
        add(element.name());
        for (const pugi::xml_attribute attribute : element.attributes()) {
            add(" ");
            add(attribute.name());
            add("=\"");
            addEscaped(attribute.value(), kAttributeEscapes);
            add("\"");
        }
        isTagOpen_ = true;
    }

    void endElement(pugi::xml_node element)
    {
        if (isTagOpen_) {
            add("/>");
            isTagOpen_ = false;
            return;
        }
        add("</");
        add(element.name());
        add(">");
    }

    void addText(std::string_view text)
    {
        closeTag();
        addEscaped(text, kTextEscapes);
    }

    void closeTag()
    {
        if (isTagOpen_)
            add(">");
        isTagOpen_ = false;
    }

    void add(std::string_view text) { out_.append(text.data(), qsizetype(text.size())); }

    void addEscaped(std::string_view text, const Escapes& escapes)
    {
        std::size_t written = 0;
        for (std::size_t i = 0; i < text.size(); ++i) {
            const auto byte = static_cast<unsigned char>(text[i]);
            const bool isWide = byte == 0xED || byte == 0xEF;
            const char* escape = isWide ? escapeOfWide(text.substr(i)) : escapes[byte];
            if (!escape)
                continue;
            add(text.substr(written, i - written));
            add(escape);
            i += isWide ? 2 : 0;
            written = i + 1;
        }
        add(text.substr(written));
    }

    QByteArray out_;
    bool isTagOpen_ = false;
};

}  // namespace

QByteArray Xml::write() const
{
    const pugi::xml_node top = node();
    return top ? Writer().write(top) : QByteArray();
}

}  // namespace platform
