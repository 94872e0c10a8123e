// Turns a tree into a document's bytes.

#include "platform/data/Xml.h"
#include "platform/data/XmlDocument.h"

#include <array>

namespace platform {

namespace {

// What is written instead of each byte; null for a byte that stays as it is.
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

// The length of a character that no XML text may contain, or 0. A character reference can bring them in: half
// a surrogate pair, U+FFFE and U+FFFF, and numbers beyond the last character.
int lengthOfForbidden(std::string_view text)
{
    const auto byte = [&](std::size_t i) {
        return i < text.size() ? static_cast<unsigned char>(text[i]) : 0;
    };
    switch (byte(0)) {
        case 0xED:
            return byte(1) >= 0xA0 ? 3 : 0;
        case 0xEF:
            return byte(1) == 0xBF && byte(2) >= 0xBE ? 3 : 0;
        case 0xF0:
            return byte(1) < 0x90 ? 4 : 0;
        case 0xF4:
            return byte(1) >= 0x90 ? 4 : 0;
        default:
            return byte(0) > 0xF4 ? 4 : 0;
    }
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
        if (isTextNode(node))
            addText(node.value());
        else
            startElement(node);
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
        const bool wasTagOpen = isTagOpen_;
        closeTag();
        const qsizetype start = out_.size();
        addEscaped(text, kTextEscapes);
        // The text may have had only characters that are left out.
        if (wasTagOpen && out_.size() == start) {
            out_.chop(1);
            isTagOpen_ = true;
        }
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
            const char* escape = escapes[byte];
            int length = 1;
            if (byte >= 0xED && (length = lengthOfForbidden(text.substr(i))))
                escape = byte == 0xEF ? "" : "\xEF\xBF\xBD";
            if (!escape)
                continue;
            add(text.substr(written, i - written));
            add(escape);
            i += std::size_t(length) - 1;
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
