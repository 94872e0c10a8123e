/*
 * Finds attributes and children by name, and remembers where they stood for elements with the same
 * sequence of names. The constructor walks an element's names along a tree of shapes, where each
 * shape adds one name to a shorter one, and stores values and child pointers by their place in
 * that sequence. A shape also keeps answers, which lead from a name to its place. Without a shape,
 * the lookups search the XML tree itself. Shapes are shared, never freed and changed without a
 * lock, so calls from several threads must not overlap.
 */
#include "platform/data/XmlParts.h"

#include "platform/data/XmlDocument.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

namespace platform {

static XmlShape::Answer noAnswer;

#define EIGHT "\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF"
constexpr char XmlShape::kMask[2 * kPeeked] = EIGHT EIGHT EIGHT EIGHT;
#undef EIGHT

XmlShape* XmlShape::make()
{
    // The server's messages have a few thousand shapes. More come only from damaged or hostile data.
    constexpr std::size_t kMostShapes = 20'000;
    // A deque that grows at its end leaves its elements in place, so pointers to shapes stay good.
    static auto& all = *new std::deque<XmlShape>;
    return all.size() < kMostShapes ? &all.emplace_back() : nullptr;
}

XmlShape* XmlShape::of(const void* kind)
{
    struct Recent
    {
        const void* kind;
        XmlShape* shape;
    };
    static Recent recent[256];
    const auto address = reinterpret_cast<std::uintptr_t>(kind);
    // A small table in front of the map. For address 0x1230 the place is (0x123 ^ 0x1) % 256 = 34.
    // Kinds that share a place displace each other, and the map finds them again.
    Recent& place = recent[(address >> 4 ^ address >> 12) % 256];
    if (place.kind != kind) [[unlikely]] {
        static auto& kinds = *new std::unordered_map<const void*, XmlShape*>;
        XmlShape*& shape = kinds[kind];
        if (!shape)
            shape = make();
        place = {kind, shape};
    }
    return place.shape;
}

XmlShape* XmlShape::ofChildren()
{
    if (!children_)
        children_ = make();
    return children_;
}

XmlShape* XmlShape::findWith(const char* name)
{
    // The name is compared with each alternative, so there must be few.
    constexpr unsigned kMostAlternatives = 64;
    unsigned alternatives = 0;
    // This is the link last followed, so at the end of the chain it is where the new shape is
    // hung.
    XmlShape** place = &likely_;
    for (; *place; place = &(*place)->other_, ++alternatives) {
        if (std::strcmp((*place)->name_, name) == 0)
            return *place;
    }
    const std::size_t size = std::strlen(name);
    XmlShape* shape = size < kPeeked && alternatives < kMostAlternatives ? make() : nullptr;
    if (!shape)
        return nullptr;
    std::memcpy(shape->name_, name, size);
    shape->size_ = std::uint32_t(size + 1);
    shape->shorter_ = this;
    shape->count_ = count_ + 1;
    return *place = shape;
}

const XmlShape::Answer* XmlShape::answer(XmlName name, const Answer* expected)
{
    // An answer that was found out of order is also noted after the last one, so that the answers follow the
    // order of the questions.
    constexpr unsigned kMostAnswers = 200;
    unsigned count = 0;
    Answer* answer = &answers_;
    // The last entry is empty and marks the end. With a and b noted and that empty entry expected,
    // asking for a again passes the first a and makes the list a, b, a. If a noted entry was
    // expected instead, the first a is found.
    while (answer->next && (answer->name != name || (!expected->next && count < kMostAnswers))) {
        answer = answer->next;
        ++count;
    }
    if (!answer->next)
        *answer = {name, placeOf(name), new Answer};
    return answer;
}

unsigned XmlShape::placeOf(const char* name) const
{
    // If there are several of that name, the first one counts.
    unsigned found = 0;
    // Goes from the last name to the first, so of equal names at 1 and 2 the 1 is kept. A name
    // that isn't there gives 0.
    for (const XmlShape* shape = this; shape->count_; shape = shape->shorter_) {
        if (std::strcmp(shape->name_, name) == 0)
            found = shape->count_;
    }
    return found;
}

XmlParts::XmlParts(const Xml& element, const void* kind) : element_(element)
{
    // Place 0 is what `placeOf` gives for a missing name, so it must read as null.
    attributes_[0] = nullptr;
    children_[0] = nullptr;
    const pugi::xml_node node = element.node();
    if (element) {
        const std::string_view bytes = element.document_->bytes();
        peekStart_ = reinterpret_cast<std::uintptr_t>(bytes.data());
        // The `max` keeps the difference from wrapping round when there are fewer bytes than
        // `kPeeked`.
        peekSize_ = std::max(bytes.size(), XmlShape::kPeeked) - XmlShape::kPeeked;
    }

    XmlShape* shape = XmlShape::of(kind);
    const char** value = attributes_;
    pugi::xml_attribute attribute = node.first_attribute();
    // The name is empty only when there are no more attributes.
    for (const char* name; shape && *(name = attribute.name()); attribute = attribute.next_attribute()) {
        // Once `kMost` values are stored the shape turns null, yet one more value is written at
        // `kMost + 1` before the loop ends, so the array needs that place too.
        shape = value < attributes_ + kMost ? shape->with(name, mayPeek(name)) : nullptr;
        *++value = attribute.value();
    }
    attributeShape_ = shape;
    attributeAnswer_ = shape ? shape->firstAnswer() : &noAnswer;

    // Child shapes hang from the shape of the attributes, so without the one there is none of the
    // other.
    if (shape)
        shape = shape->ofChildren();
    pugi::xml_node_struct** place = children_;
    pugi::xml_node child = node.first_child();
    for (pugi::xml_node_struct* own; shape && (own = child.internal_object()); child = child.next_sibling()) {
        const char* name = child.name();
        // A text has no name.
        if (!*name)
            continue;
        shape = place < children_ + kMost ? shape->with(name, mayPeek(name)) : nullptr;
        *++place = own;
    }
    childShape_ = shape;
    childAnswer_ = shape ? shape->firstAnswer() : &noAnswer;
}

void XmlParts::lookForAttribute(XmlName name) const
{
    if (attributeShape_) {
        attributeAnswer_ = attributeShape_->answer(name, attributeAnswer_);
        return;
    }
    // The place behind the others holds only the latest result of such a search. Null marks a
    // missing attribute, since its value would read as "".
    const pugi::xml_attribute attribute = element_.node().attribute(name);
    attributes_[kMost + 1] = attribute ? attribute.value() : nullptr;
    ownAnswer_ = {name, kMost + 1, &noAnswer};
    attributeAnswer_ = &ownAnswer_;
}

void XmlParts::lookForChild(XmlName name) const
{
    if (childShape_) {
        childAnswer_ = childShape_->answer(name, childAnswer_);
        return;
    }
    children_[kMost + 1] = element_.node().child(name).internal_object();
    ownAnswer_ = {name, kMost + 1, &noAnswer};
    childAnswer_ = &ownAnswer_;
}

const char* XmlParts::textOf(pugi::xml_node_struct* child)
{
    // Gives "" without a text; unlike in `Xml::text`, line ends stay as the tree has them.
    return pugi::xml_node(child).child_value();
}

Xml XmlParts::handleOf(pugi::xml_node_struct* child) const
{
    return {element_.document_, pugi::xml_node(child)};
}

Xml XmlParts::firstInside(pugi::xml_node_struct* child) const
{
    pugi::xml_node inside = pugi::xml_node(child).first_child();
    // A null node is no text, so this ends after the last sibling and then gives none.
    while (isTextNode(inside))
        inside = inside.next_sibling();
    return {element_.document_, inside};
}

}  // namespace platform
