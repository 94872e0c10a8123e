#pragma once

#include <utility>
#include <vector>

#include <QString>

namespace sample {

// An XML element, read and written by the server's own code.
struct Element
{
    QString name;
    std::vector<std::pair<QString, QString>> attributes = {};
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

    QString toXml() const;
};

}  // namespace sample
