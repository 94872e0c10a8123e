/*
 * Remembers the lines entered under an id, newest first, and offers those that start with a given
 * text. The list is loaded from the shared store on first use, and each added entry writes it back
 * whole.
 */
#include "fl/widget/InputHistory.h"

#include "fl/ContextManager.h"
#include "fl/util/Texts.h"
#include "platform/store/SharedStore.h"

namespace fl {

namespace {

constexpr char16_t kSeparator[] = u"\n";

Text firstLine(const Text& text)
{
    // The cut can leave blanks before the break, hence the second trim: "ab \ncd" gives "ab". An
    // entry without line breaks can't be split by kSeparator when it is loaded.
    const QString all = Tool::trimString(text).string();
    const auto isBreak = [](QChar c) { return c == u'\r' || c == u'\n'; };
    const auto end = std::find_if(all.cbegin(), all.cend(), isBreak);
    return Tool::trimString(Text(all.first(end - all.cbegin())));
}

}  // namespace

void InputHistory::setId(const Text& id)
{
    if (id_ == id)
        return;
    id_ = id;
    entries_.reset();
}

std::vector<Text>& InputHistory::entries()
{
    if (entries_)
        return *entries_;
    // Set before loading, so an empty or absent store isn't asked again until the id changes.
    entries_.emplace();
    const Ref<platform::SharedStore> store = ContextManager::getShared();
    const List<Text> stored = Tool::split(store ? store->get(id_).text() : Text(), kSeparator);
    if (stored)
        entries_ = stored->items();
    return *entries_;
}

void InputHistory::add(const Text& text)
{
    const Text entry = firstLine(text);
    if (!entry.isFilled())
        return;
    std::vector<Text>& entries = this->entries();
    // A repeated entry moves to the front: adding c to a, b, c gives c, a, b.
    std::erase(entries, entry);
    entries.insert(entries.begin(), entry);
    if (entries.size() > MAX_ITEM_COUNT)
        entries.resize(MAX_ITEM_COUNT);
    if (const Ref<platform::SharedStore> store = ContextManager::getShared())
        store->put(id_, Tool::arrayToString(make<ListObject<Text>>(entries), kSeparator));
}

std::vector<Text> InputHistory::startingWith(const Text& text)
{
    std::vector<Text> found;
    // Case counts, and an empty text finds every entry.
    for (const Text& entry : entries()) {
        if (entry.string().startsWith(text.string()))
            found.push_back(entry);
    }
    return found;
}

}  // namespace fl
