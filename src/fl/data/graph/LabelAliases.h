#pragma once

#include "fl/Platform.h"

namespace fl {

class Fields;

// What the labels of an axis or a legend are shown as, by value.
class LabelAliases
{
public:
    // None when the value is shown as it is.
    Text get(const Text& value) const { return aliases_->get(value.view()); }
    // None, and the value itself, take the alias away. Missing values are "null", which may well be shown.
    void set(const Text& value, const Text& alias);

    // <title><key>a</key><value>b</value></title> for each, in an element that is always there. What is read
    // comes on top, whatever its elements are called; `null` is then the value of missing values.
    void describe(Fields& f, XmlName list, const char* item, const Text& null = u"null");

    friend bool operator==(const LabelAliases& a, const LabelAliases& b);

private:
    Map<Text> aliases_ = make<MapObject<Text>>();
};

}  // namespace fl
