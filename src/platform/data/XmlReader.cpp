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
    return (c < 0x20) & (c != '\t') & (c != '\n') & (c != '\r');
}

// What a single fast pass over all bytes finds out about a document.
class Findings
{
public:
    explicit Findings(std::string_view bytes)
    {
        // In a large document, counting the tags costs more than it saves.
        bytes.size() < 4 << 20 ? lookAt<true>(bytes) : lookAt<false>(bytes);
        hasControls = hasAny(lowest_ < 0x20);
        isAscii = !hasAny(all_ & 0x80);
    }

    bool isAscii = true;
    bool hasControls = false;
    // Whether a text may come in several pieces, parted by comments, CDATA and the like, or have white space
    // as character references.
    bool hasMarks = false;
    // The most "<" in any section of the document.
    int densestTags = int(kSection);
    static constexpr std::size_t kSection = 2048;

private:
    static constexpr std::size_t kWidth = 16;
    static constexpr std::size_t kBlock = 4 * kWidth;
    using Bytes = unsigned char __attribute__((vector_size(kWidth)));

    template <bool kCountsTags>
    void lookAt(std::string_view bytes)
    {
        int densest = 0;
        std::size_t i = 0;
        for (; i + kBlock <= bytes.size(); i += kBlock) {
            look<kCountsTags>(bytes.data() + i);
            if (kCountsTags && i % kSection == 0)
                densest = std::max(densest, takeTags());
        }
        char rest[kBlock];
        std::memset(rest, ' ', kBlock);
        std::memcpy(rest, bytes.data() + i, bytes.size() - i);
        look<kCountsTags>(rest);
        if (kCountsTags)
            densestTags = std::max(densest, takeTags());
    }

    template <bool kCountsTags>
    void look(const char* data)
    {
        Bytes signs{};
        for (std::size_t i = 0; i < kBlock; i += kWidth) {
            Bytes c;
            std::memcpy(&c, data + i, kWidth);
            lowest_ = c < lowest_ ? c : lowest_;
            all_ |= c;
            if (kCountsTags)
                tags_ -= Bytes(c == '<');
            // "!" and "#" differ in one bit.
            signs |= Bytes(((c | 2) == '#') | (c == '?'));
        }
        if (hasAny(signs))
            hasMarks |= hasMark(data);
    }

    // Whether there is a "<!", "<?" or "&#" here, even one that began in the block before.
    bool hasMark(const char* data) const
    {
        for (const char* c = data; c < data + kBlock; ++c) {
            if (*c == '!' || *c == '?' || *c == '#') {
                if (c == data || c[-1] == '<' || c[-1] == '&')
                    return true;
            }
        }
        return false;
    }

    int takeTags()
    {
        std::uint64_t halves[2];
        std::memcpy(halves, &tags_, kWidth);
        int tags = 0;
        for (const std::uint64_t half : halves) {
            constexpr std::uint64_t kEven = 0x00FF00FF00FF00FF;
            tags += int(((half & kEven) + (half >> 8 & kEven)) * 0x0001000100010001 >> 48);
        }
        tags_ = Bytes{};
        return tags;
    }

    template <class Vector>
    static bool hasAny(const Vector& found)
    {
        std::uint64_t halves[2];
        std::memcpy(halves, &found, kWidth);
        return halves[0] | halves[1];
    }

    Bytes lowest_ = Bytes{} + 0xFF;
    Bytes all_{};
    Bytes tags_{};
};

// Where the content starts, after a byte order mark and the XML declaration.
std::size_t startOf(std::string_view bytes)
{
    std::size_t start = bytes.starts_with("\xEF\xBB\xBF") ? 3 : 0;
    if (bytes.substr(start).starts_with("<?xml"))
        start = std::min(bytes.find("?>", start), bytes.size() - 2) + 2;
    while (start < bytes.size() && isBlank(bytes[start]))
        ++start;
    return start;
}

// Whether the document begins and ends with a tag. The parser ignores text around the root element.
bool isFramed(std::string_view bytes)
{
    bytes.remove_prefix(startOf(bytes));
    while (!bytes.empty() && isBlank(bytes.back()))
        bytes.remove_suffix(1);
    return bytes.starts_with('<') && bytes.ends_with('>');
}

// Joins consecutive texts into one, and drops it if it is only white space. Gives the node that follows.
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

// Joins and drops texts like that everywhere below a node. False when the tree is too deep.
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

// Finds out whether a tree is too deep while looking at little of it: an element of few bytes can't contain
// many levels. It uses the places at which the names were read.
class DepthCheck
{
public:
    DepthCheck(std::string_view bytes, int densestTags)
        : start_(bytes.data()), end_(start_ + bytes.size()), densestTags_(densestTags)
    {}

    bool isTooDeep(pugi::xml_node root) const { return isTooDeep(root, 1, end_); }

private:
    // Whether an element of that many bytes can reach below the last level: each level in it takes at least
    // "<a></a>", the last one "<a/>".
    bool mayReach(int level, std::ptrdiff_t bytes) const
    {
        const std::ptrdiff_t tags = (bytes / std::ptrdiff_t(Findings::kSection) + 2) * densestTags_;
        return level + std::min(bytes / 7, tags / 2) + 1 > kMostLevels;
    }

    bool isTooDeep(pugi::xml_node parent, int level, const char* end) const
    {
        if (level == kMostLevels)
            return parent.find_child([](pugi::xml_node child) { return !isTextNode(child); });
        const auto isDeep = [&](pugi::xml_node child, const char* childEnd) {
            const char* place = placeOf(child);
            return place && mayReach(level + 1, childEnd - place) && isTooDeep(child, level + 1, childEnd);
        };
        // Goes from both ends to the middle. The nodes lie far apart in memory, and waiting for two of them
        // takes no longer than for one.
        pugi::xml_node first = parent.first_child();
        pugi::xml_node last = parent.last_child();
        while (first != last) {
            const pugi::xml_node next = first.next_sibling();
            fetchAhead(first, next);
            const char* nextPlace = placeOf(next);
            if (isDeep(first, nextPlace ? nextPlace : end) || isDeep(last, end))
                return true;
            if (next == last)
                return false;
            if (const char* place = placeOf(last))
                end = place;
            first = next;
            const pugi::xml_node previous = last.previous_sibling();
            fetchAhead(last, previous);
            last = previous;
        }
        return isDeep(first, end);
    }

    // Neighbouring elements mostly lie equally far apart, so the memory of one that follows soon can be
    // fetched ahead.
    static void fetchAhead(pugi::xml_node from, pugi::xml_node to)
    {
        const auto place = reinterpret_cast<std::uintptr_t>(to.internal_object());
        const std::uintptr_t step = place - reinterpret_cast<std::uintptr_t>(from.internal_object());
        __builtin_prefetch(reinterpret_cast<const void*>(place + 4 * step));
    }

    // Where the element's name was read; null for a text.
    const char* placeOf(pugi::xml_node node) const
    {
        const char* name = node.name();
        return name >= start_ && name < end_ ? name : nullptr;
    }

    const char* start_;
    const char* end_;
    int densestTags_;
};

}  // namespace

Xml Xml::parse(QByteArray utf8)
{
    const auto view = [&] { return std::string_view(utf8.constData(), std::size_t(utf8.size())); };
    const Findings found(view().substr(startOf(view())));
    if (found.hasControls && std::any_of(utf8.cbegin(), utf8.cend(), isForbidden))
        utf8.removeIf(isForbidden);
    // Damaged characters are replaced by U+FFFD here, so that the tree is never written with them.
    if (!found.isAscii && !QUtf8StringView(utf8).isValidUtf8())
        utf8 = QString::fromUtf8(utf8).toUtf8();
    if (!isFramed(view()))
        return {};

    // Line ends are left as they are, since `Xml::text` has a rule of its own for them.
    const unsigned options = (pugi::parse_default & ~pugi::parse_eol) | pugi::parse_doctype |
                             (found.hasMarks ? pugi::parse_ws_pcdata : 0);
    const Ref<XmlDocument> document = make<XmlDocument>();
    if (!document->load(std::move(utf8), options))
        return {};
    const pugi::xml_node root = document->root().first_child();
    if (root.type() != pugi::node_element || root.next_sibling())
        return {};
    const bool isSound =
        found.hasMarks ? settle(root) : !DepthCheck(document->bytes(), found.densestTags).isTooDeep(root);
    return isSound ? Xml(document, root) : Xml();
}

Xml Xml::parse(const Text& text)
{
    return parse(text.string().toUtf8());
}

}  // namespace platform
