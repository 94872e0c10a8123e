#pragma once

#include "platform/base/Ref.h"
#include "platform/base/Text.h"
#include "platform/base/Value.h"

#include <string>
#include <string_view>
#include <vector>

#include <QByteArray>

namespace pugi {
struct xml_node_struct;
class xml_node;
}  // namespace pugi

namespace platform {

class XmlDocument;

// A node of an XML tree, or none. It is a light handle: copies name the same node, and keep its tree alive.
// Reading from none gives none; writing to none throws Missing. Names are ASCII literals.
//
// A node has one parent. Appending it elsewhere moves it, also into another tree: every handle to it or to
// what it holds stays good. Building from the top down is the cheap way.
class Xml
{
public:
    Xml() = default;
    // A new element without a parent.
    explicit Xml(const char* name);

    // None when the document is not well-formed, has a DOCTYPE or is deeper than 200 levels. Text of white
    // space only is dropped, character references and CDATA are text.
    static Xml parse(QByteArray utf8);
    static Xml parse(const Text& text);

    explicit operator bool() const { return node_ != nullptr; }
    bool isElement() const;
    bool isText() const;
    std::string_view name() const;
    bool is(const char* name) const;

    // None when missing, "" when empty.
    Text attribute(const char* name) const;
    bool hasAttribute(const char* name) const;
    // The UTF-8 bytes, "" when missing; good until the tree changes. For readers of numbers and flags.
    std::string_view attributeBytes(const char* name) const;
    // Setting an attribute again keeps its place; none removes it. Numbers and flags are written as their
    // texts.
    void setAttribute(const char* name, const Text& value);
    template <class T>
    requires std::is_arithmetic_v<T>
    void setAttribute(const char* name, T value) { setAttribute(name, textOf(value)); }
    // Names with values, in order.
    std::vector<std::pair<std::string, Text>> attributes() const;

    Xml parent() const;
    // Nodes of any kind, in order.
    std::vector<Xml> children() const;
    Xml firstChild() const;
    Xml next() const;
    // Elements only: text between them is skipped.
    Xml firstElement() const;
    Xml nextElement() const;
    // By exact name.
    Xml child(const char* name) const;
    Xml nextNamed(const char* name) const;
    std::vector<Xml> childrenNamed(const char* name) const;
    // Counted from 1 among children of any kind.
    Xml nthChild(int n) const;

    // The first text child, each CR LF or LF CR made one LF; none without a text child. A text node gives its
    // own.
    Text text() const;
    // The bytes of `text` as the tree has them, in UTF-8; "" when missing. Good until the tree changes.
    std::string_view textBytes() const;
    // The first text anywhere inside.
    Text anyText() const;

    // Adds a new element and gives it.
    Xml append(const char* name);
    // Moves a node here as the last child and gives it. None adds nothing.
    Xml append(Xml child);
    // A text after another text becomes one with it. "" is kept while the tree is in memory; none adds
    // nothing.
    void appendText(const Text& text);
    // Takes this node out of its parent; it lives on as a tree of its own.
    void detach();
    void removeChildren();
    // A deep copy without a parent.
    Xml clone() const;

    // No indentation; the same tree always gives the same text.
    QByteArray write() const;

    friend bool operator==(const Xml& a, const Xml& b);
    // Changes when the node moves into another tree.
    std::size_t hash() const;

private:
    friend class XmlDocument;
    Xml(const Ref<XmlDocument>& document, pugi::xml_node node);

    pugi::xml_node node() const;
    pugi::xml_node element() const;

    // Both change when the node has moved into another tree, which a handle learns when it is next used.
    mutable Ref<XmlDocument> document_;
    mutable pugi::xml_node_struct* node_ = nullptr;
};

// Elements by name: for (Xml c : named(parent, "column"))
class XmlRange
{
public:
    struct Iterator
    {
        Xml node;
        const char* name;
        const Xml& operator*() const { return node; }
        Iterator& operator++()
        {
            node = name ? node.nextNamed(name) : node.nextElement();
            return *this;
        }
        bool operator!=(const Iterator& other) const { return bool(node) != bool(other.node); }
    };
    XmlRange(Xml first, const char* name) : first_(std::move(first)), name_(name) {}
    Iterator begin() const { return {first_, name_}; }
    Iterator end() const { return {Xml(), name_}; }

private:
    Xml first_;
    const char* name_;
};
inline XmlRange named(const Xml& parent, const char* name)
{
    return {parent.child(name), name};
}
inline XmlRange elements(const Xml& parent)
{
    return {parent.firstElement(), nullptr};
}

}  // namespace platform

template <>
struct std::hash<platform::Xml>
{
    std::size_t operator()(const platform::Xml& node) const noexcept { return node.hash(); }
};
