#pragma once

#include "sample/kit/wire/Element.h"

namespace sample {

// A request of the client, with texts and objects under keys. The element must outlive it.
class Event
{
public:
    explicit Event(const Element& element) : xml(element) {}

    // The last part of its class, such as "GetPortalListEvent".
    QString name() const { return xml.attribute(u"class").section(u'.', -1); }
    // The same without the ending "Event".
    QString kind() const { return name().remove(QStringLiteral("Event")); }
    bool wantsBinary() const;
    // The events that a message of several ones holds.
    std::vector<Element> nested() const;

    // When a key is missing, these return an empty text, an element without a name, or `otherwise`.
    QString text(const Word& key) const { return value(key).text; }
    const Element& object(const Word& key) const { return value(key).firstChild(); }
    int number(const Word& key, int otherwise = 0) const;
    bool isOn(const Word& key) const { return text(key) == u"true"; }

    const Element& xml;

private:
    const Element& value(const QString& key) const;
};

// A number without its fraction. If the text isn't a number, or if that is far too large, the result is
// `otherwise`.
int wholeNumber(const QString& text, int otherwise = 0);

}  // namespace sample
