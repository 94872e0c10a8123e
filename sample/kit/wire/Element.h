#pragma once

#include <concepts>
#include <utility>
#include <vector>

#include <QString>
#include <QStringList>

namespace sample {

using Pairs = std::vector<std::pair<QString, QString>>;

// Whatever travels as a text: a literal, a number, a flag.
struct Word : QString
{
    Word() = default;
    Word(const QString& text) : QString(text) {}
    Word(const char* text) : QString(fromUtf8(text)) {}
    Word(bool flag) : Word(flag ? "true" : "false") {}
    Word(double real) : QString(number(real, 'g', 15)) {}
    template <std::integral Whole>
    Word(Whole whole) : QString(number(whole))
    {}
};
using Words = std::initializer_list<std::pair<Word, Word>>;

// An XML element, read and written by the server's own code.
struct Element
{
    QString name;
    Pairs attributes = {};
    std::vector<Element> children = {};
    // Stands before the children.
    QString text = {};

    // Nameless when the document is damaged.
    static Element parse(const QByteArray& document);

    // Empty when missing.
    QString attribute(QStringView name) const;
    // Nameless when missing.
    const Element& child(QStringView name) const;
    const Element& firstChild() const;
    // The texts of the children.
    QStringList texts() const;

    // An attribute that is there already takes the new value.
    Element& set(Words attributes);
    // What an author sets and the server evaluates stands twice: as `name` and as `nameValue`.
    Element& setDesigned(Words attributes);
    // A nameless one is left out.
    Element& add(Element child);
    Element& addTexts(Words children);
    // `<name><item>text</item>...</name>`
    Element& addList(const Word& name, const Word& item, const QStringList& texts);

    QString toXml() const;
};

Element element(const Word& name, Words attributes = {});
// `<name>text</name>`
Element textElement(const Word& name, const Word& text);

}  // namespace sample
