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
    // None or the value itself as the alias removes it. Missing values are "null", which may well be shown as
    // such.
    void set(const Text& value, const Text& alias);

    // Describes <title><key>a</key><value>b</value></title> for each alias, in an element that is always
    // there. Reading adds to what is here, and takes elements of any name. The key "null" is then read as
    // `null`.
    void describe(Fields& f, const char* list, const char* item, const Text& null = u"null");

    friend bool operator==(const LabelAliases& a, const LabelAliases& b);

private:
    Map<Text> aliases_ = make<MapObject<Text>>();
};

}  // namespace fl
