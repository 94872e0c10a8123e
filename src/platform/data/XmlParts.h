#pragma once

#include "platform/data/Xml.h"

#include <cstdint>
#include <cstring>

namespace platform {

// The names that an element has, in their order. Elements of one kind come by the thousand and look alike,
// and their reader asks the same of each: where it found a name in one, it finds it in the next.
class XmlShape
{
public:
    // Of a name `with` may look at so many bytes when it is told so. Longer ones have no shape.
    static constexpr std::size_t kPeeked = 32;

    // Where a name stands, counted from 1, or 0 when it is missing; and what was asked after it. The last one
    // is empty.
    struct Answer
    {
        const char* name = nullptr;
        unsigned place = 0;
        Answer* next = nullptr;
    };

    // The shape without names of a kind, which any lasting address may stand for.
    static XmlShape* of(const void* kind);
    // The shape without names for the children of elements with these attributes.
    XmlShape* ofChildren();

    // The shape with one name more; none when too many are known.
    XmlShape* with(const char* name, bool mayPeek)
    {
        if (likely_ && (mayPeek ? likely_->endsWith(name) : std::strcmp(name, likely_->name_) == 0))
            [[likely]]
            return likely_;
        return findWith(name);
    }

    const Answer* firstAnswer() const { return &answers_; }
    // The answer for a name that isn't the one expected.
    const Answer* answer(XmlName name, const Answer* expected);

private:
    static std::uint64_t wordAt(const char* text)
    {
        std::uint64_t word;
        std::memcpy(&word, text, sizeof word);
        return word;
    }
    // Whether the last name is this one, of which `kPeeked` bytes can be read. No branch depends on the
    // length.
    bool endsWith(const char* name) const
    {
        const char* mask = kMask + kPeeked - size_;
        std::uint64_t difference = 0;
        for (std::size_t i = 0; i < kPeeked; i += 8)
            difference |= (wordAt(name + i) ^ wordAt(name_ + i)) & wordAt(mask + i);
        return difference == 0;
    }
    static XmlShape* make();
    XmlShape* findWith(const char* name);
    unsigned placeOf(const char* name) const;

    // As many bytes that count as a name has with its zero, from `kPeeked` less on.
    static const char kMask[2 * kPeeked];

    // What every element needs stands first, in one line of the cache.
    // The last name, with zeros behind it; its size counts one of them.
    alignas(64) char name_[kPeeked]{};
    // Those with one name more: the first one and its alternatives.
    XmlShape* likely_ = nullptr;
    XmlShape* other_ = nullptr;
    std::uint32_t size_ = 0;
    std::uint32_t count_ = 0;
    XmlShape* shorter_ = nullptr;
    Answer answers_;
    XmlShape* children_ = nullptr;
};

// The attributes and children of one element, for a reader that asks for many of them. Good until the element
// changes.
class XmlParts
{
public:
    // The kind tells elements apart that different readers read.
    XmlParts(const Xml& element, const void* kind);

    // In UTF-8; null when there is no such attribute or child. A child without a text has "".
    const char* attribute(XmlName name) const
    {
        if (!expectsAttribute(name)) [[unlikely]]
            lookForAttribute(name);
        return nextAttribute();
    }
    const char* childText(XmlName name) const
    {
        pugi::xml_node_struct* child = findChild(name);
        return child ? textOf(child) : nullptr;
    }
    Xml child(XmlName name) const
    {
        pugi::xml_node_struct* child = findChild(name);
        return child ? handleOf(child) : Xml();
    }

    // The first element inside that child.
    Xml wrapped(XmlName name) const
    {
        pugi::xml_node_struct* child = findChild(name);
        return child ? firstInside(child) : Xml();
    }

    // Whether `XmlShape::kPeeked` bytes can be read from that text on. It is so for nearly all that was
    // parsed.
    bool mayPeek(const char* text) const
    {
        return reinterpret_cast<std::uintptr_t>(text) - peekStart_ < peekSize_;
    }

    // The same in steps, for those who are in a hurry: the next attribute is the one that is expected, or was
    // looked for.
    bool expectsAttribute(XmlName name) const { return attributeAnswer_->name == name; }
    void lookForAttribute(XmlName name) const;
    const char* nextAttribute() const
    {
        const unsigned place = attributeAnswer_->place;
        attributeAnswer_ = attributeAnswer_->next;
        return attributes_[place];
    }

private:
    static constexpr unsigned kMost = 48;

    pugi::xml_node_struct* findChild(XmlName name) const
    {
        if (childAnswer_->name != name) [[unlikely]]
            lookForChild(name);
        const unsigned place = childAnswer_->place;
        childAnswer_ = childAnswer_->next;
        return children_[place];
    }
    void lookForChild(XmlName name) const;
    static const char* textOf(pugi::xml_node_struct* child);
    Xml handleOf(pugi::xml_node_struct* child) const;
    Xml firstInside(pugi::xml_node_struct* child) const;

    const Xml& element_;
    std::uintptr_t peekStart_ = 0;
    std::uintptr_t peekSize_ = 0;
    // None for an element whose shape isn't known: it is asked itself.
    XmlShape* attributeShape_;
    XmlShape* childShape_;
    mutable const XmlShape::Answer* attributeAnswer_;
    mutable const XmlShape::Answer* childAnswer_;
    mutable XmlShape::Answer ownAnswer_;
    // The first one stands for all that are missing, the last one for what the element itself was asked.
    mutable const char* attributes_[kMost + 2];
    mutable pugi::xml_node_struct* children_[kMost + 2];
};

}  // namespace platform
