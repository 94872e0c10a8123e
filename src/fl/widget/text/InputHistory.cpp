#include "fl/widget/text/InputHistory.h"

#include "fl/ContextManager.h"
#include "fl/util/Texts.h"
#include "platform/store/SharedStore.h"

namespace fl {

namespace {

constexpr char16_t kSeparator[] = u"\n";

Text entryOf(const Text& text)
{
    return Tool::trimString(Text(Tool::trimString(text).string().section(u'\r', 0, 0)));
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
    entries_.emplace();
    const Ref<platform::SharedStore> store = ContextManager::getShared();
    const List<Text> stored = Tool::split(store ? store->get(id_).text() : Text(), kSeparator);
    if (stored)
        entries_ = stored->items();
    return *entries_;
}

void InputHistory::add(const Text& text)
{
    const Text entry = entryOf(text);
    if (!entry.isFilled())
        return;
    std::vector<Text>& entries = this->entries();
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
    for (const Text& entry : entries()) {
        if (entry.string().startsWith(text.string()))
            found.push_back(entry);
    }
    return found;
}

}  // namespace fl
