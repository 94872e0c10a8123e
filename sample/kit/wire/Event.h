#pragma once

#include "sample/kit/wire/Element.h"

namespace sample {

// What a client asks for: texts and objects under keys. It looks at an element that somebody else holds.
class Event
{
public:
    explicit Event(const Element& element) : xml(element) {}

    // The last part of its class: "GetPortalListEvent".
    QString name() const { return xml.attribute(u"class").section(u'.', -1); }
    bool wantsBinary() const;

    // Empty, nameless or `otherwise` when missing.
    QString text(const Word& key) const { return value(key).text; }
    const Element& object(const Word& key) const { return value(key).firstChild(); }
    int number(const Word& key, int otherwise = 0) const;
    bool isOn(const Word& key) const { return text(key) == u"true"; }

    const Element& xml;

private:
    const Element& value(const QString& key) const;
};

// A number from the wire without its fraction, or `otherwise` for what is none or out of all proportion.
int wholeNumber(const QString& text, int otherwise = 0);

}  // namespace sample
