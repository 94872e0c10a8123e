/*
 * Keeps the texts that label values are shown as, and carries them as XML.
 */
#include "fl/data/graph/LabelAliases.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void LabelAliases::set(const Text& value, const Text& alias)
{
    Tool::putText(aliases_, value, alias == value && !(value == u"null") ? Text() : alias);
}

void LabelAliases::describe(Fields& f, const char* list, const char* item, const Text& null)
{
    f.within(list, [&] {
        if (f.isWriting())
            return f.entries(item, "key", "value", aliases_);
        // Goes by position: the first child is the key and the next its alias. This bypasses set,
        // so an alias equal to its value is stored as it came.
        for (const Xml& element : elements(f.xml())) {
            const Xml key = element.firstElement();
            const Text value = key.text().orElse(u"");
            Tool::putText(aliases_, value == u"null" ? null : value, key.nextElement().text());
        }
    });
}

bool operator==(const LabelAliases& a, const LabelAliases& b)
{
    return Tool::mapToString(a.aliases_) == Tool::mapToString(b.aliases_);
}

}  // namespace fl
