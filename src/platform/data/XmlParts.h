#pragma once

#include "platform/data/Xml.h"

#include <cstdint>
#include <cstring>

namespace platform {

// The names of an element's attributes or children, in their order. Elements of one kind come by the thousand
// and look alike, and their reader asks each for the same names. So where a name was found in one element, it
// is found in the next.
class XmlShape
{
public:
    // How many bytes of a name `with` may read when `mayPeek` is true. Elements with longer names have no
    // shape.
    static constexpr std::size_t kPeeked = 32;

    // Where a name stands, counted from 1, or 0 when it is missing; and the answer to what was asked after
    // it. The last answer in the chain is empty.
    struct Answer
    {
        const char* name = nullptr;
        unsigned place = 0;
        Answer* next = nullptr;
    };

    // The empty shape for a kind of element. Any address that lasts may stand for a kind.
    static XmlShape* of(const void* kind);
    // The empty shape for the children of elements that have these attributes.
    XmlShape* ofChildren();

    // The shape with one more name; null when too many shapes are known.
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
    // Whether the last name is this one, whose first `kPeeked` bytes must be readable. No branch depends on
    // the length.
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

    // Read from `kPeeked` minus a name's size on, it masks that many bytes (the name and its zero) and no
    // more.
    static const char kMask[2 * kPeeked];

    // What every element needs stands first, in one cache line: the last name, padded with zeros. `size_`
    // counts one of the zeros.
    alignas(64) char name_[kPeeked]{};
    // The shapes with one more name: the one met first, and its alternatives.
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
    // `kind` is different for elements that different readers read.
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

    // The first element inside the child of this name.
    Xml wrapped(XmlName name) const
    {
        pugi::xml_node_struct* child = findChild(name);
        return child ? firstInside(child) : Xml();
    }

    // Whether `XmlShape::kPeeked` bytes can be read from there on. For nearly everything that was parsed they
    // can.
    bool mayPeek(const char* text) const
    {
        return reinterpret_cast<std::uintptr_t>(text) - peekStart_ < peekSize_;
    }

    // `attribute` in its single steps, for readers in a hurry: `nextAttribute` gives the attribute that was
    // expected or looked for.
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
    // Null for an element whose shape isn't known. Then the element itself is asked.
    XmlShape* attributeShape_;
    XmlShape* childShape_;
    mutable const XmlShape::Answer* attributeAnswer_;
    mutable const XmlShape::Answer* childAnswer_;
    mutable XmlShape::Answer ownAnswer_;
    // The first entry stands for all that are missing, the last for what the element itself was asked.
    mutable const char* attributes_[kMost + 2];
    mutable pugi::xml_node_struct* children_[kMost + 2];
};

}  // namespace platform
