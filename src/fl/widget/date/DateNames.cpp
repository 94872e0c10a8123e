/*
 * Holds the name keys as shared lists, each built on its first use, and turns them into texts in
 * the same order, so that an index into the texts also fits the keys.
 */
#include "fl/widget/date/DateNames.h"

#include "fl/ContextManager.h"

namespace fl {

const List<Text>& DateNames::months()
{
    // The list is never deleted, so the reference that callers get stays valid until the program
    // ends.
    static const auto& keys =
        *new List<Text>(listOf<Text>({u"January", u"February", u"March", u"April", u"May", u"June", u"July",
                                      u"August", u"September", u"October", u"November", u"December"}));
    return keys;
}

const List<Text>& DateNames::days()
{
    static const auto& keys =
        *new List<Text>(listOf<Text>({u"Sun", u"Mon", u"Tue", u"Wed", u"Thu", u"Fri", u"Sat"}));
    return keys;
}

const List<Text>& DateNames::meridians()
{
    static const auto& keys = *new List<Text>(listOf<Text>({u"AM", u"PM"}));
    return keys;
}

std::vector<Text> DateNames::localized(const List<Text>& keys)
{
    std::vector<Text> texts;
    for (const Text& key : *keys)
        texts.push_back(ContextManager::getString(key));
    return texts;
}

List<Text> DateNames::joined(std::initializer_list<List<Text>> keys)
{
    // A new list, since adding to a shared one would change it for its other users.
    const List<Text> all = make<ListObject<Text>>();
    for (const List<Text>& some : keys) {
        for (const Text& key : *some)
            all->add(key);
    }
    return all;
}

}  // namespace fl
