#pragma once

#include <concepts>
#include <utility>
#include <vector>

#include <QString>
#include <QStringList>

namespace sample {

using Pairs = std::vector<std::pair<QString, QString>>;

// Converts literals, numbers and flags to text.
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

// An XML element with its own reader and writer, so that the server shares no code with the client.
struct Element
{
    QString name;
    Pairs attributes = {};
    std::vector<Element> children = {};
    // The text comes before the children.
    QString text = {};

    // The result has no name when the document is damaged.
    static Element parse(const QByteArray& document);

    // Empty when it is missing.
    QString attribute(QStringView name) const;
    // These have no name when they are missing.
    const Element& child(QStringView name) const;
    const Element& firstChild() const;
    // The texts of the children.
    QStringList texts() const;

    // Replaces attributes that exist already.
    Element& set(Words attributes);
    // Sets values that are designed by an author and evaluated by the server. They are written twice, as
    // `name` and as `nameValue`.
    Element& setDesigned(Words attributes);
    // An element without a name is left out.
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
