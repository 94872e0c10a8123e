/*
 * Keeps the entries that were opened last as a list of XML texts in the stored settings, under a
 * key made of the setting's name, the user and the server. One list stays in memory beside the key
 * it was loaded for, and a read whose key differs loads the other list in its place. Adding an
 * entry takes that same list, changes it in place and writes it back whole.
 */
#include "mobile/util/RecentFiles.h"

#include "fl/ContextManager.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/util/Elements.h"
#include "mobile/util/MobileConstants.h"
#include "mobile/util/StoredSettings.h"

namespace mobile::MobileTool {

using fl::RepositoryEntry;

namespace {

// For each user.
constexpr int kMostFiles = 9;

struct Recent
{
    Text key;
    List<Ref<RepositoryEntry>> entries;
};

List<Ref<RepositoryEntry>> load(const Text& key)
{
    const auto entries = make<platform::ListObject<Ref<RepositoryEntry>>>();
    const Ref<ValueList> stored = loadObjectValue(key).list();
    for (int i = 0; stored && i < stored->size(); ++i) {
        const fl::Xml element = fl::Xml::parse(stored->at(i).text().string().toUtf8());
        // An entry that can't be parsed or made is left out, and the others still load.
        if (const auto entry = element ? fl::Tool::createObject<RepositoryEntry>(element) : nullptr)
            entries->add(entry);
    }
    return entries;
}

void save(const Recent& recent)
{
    const auto texts = make<ValueList>();
    for (const Ref<RepositoryEntry>& entry : *recent.entries)
        texts->add(Text::fromUtf8(entry->writeXML(fl::Xml("recent")).write().toStdString()));
    storeObjectValue(recent.key, texts);
}

}  // namespace

namespace {

// A path means something on its own server only.
Text recentKey()
{
    return getKeyWithPrincipal(MobileConstants::KEY_RECENTOPENFILE) + u" " + fl::ContextManager::getUri();
}

}  // namespace

Text getKeyWithPrincipal(const Text& key)
{
    const Value principal = fl::ContextManager::get(u"principal");
    return principal ? key + u"^" + textOf(principal) : key;
}

Text getPricipal()
{
    const Value principal = fl::ContextManager::get(u"principal");
    return principal ? textOf(principal) : Text(u"admin");
}

const List<Ref<RepositoryEntry>>& getRecentOpenFiles()
{
    static Recent recent;
    const Text key = recentKey();
    // Another user may have logged in since, or on another server.
    if (!(recent.key == key))
        recent = {key, load(key)};
    return recent.entries;
}

void addRecentOpenFile(const Ref<RepositoryEntry>& entry)
{
    // Shares the list that is held in memory, so the next read shows the change. A known entry is
    // taken out before it is inserted, so that it moves to the front instead of standing there
    // twice.
    const List<Ref<RepositoryEntry>> entries = getRecentOpenFiles();
    const auto known = std::find_if(entries->begin(), entries->end(),
                                    [&](const Ref<RepositoryEntry>& other) { return other->equals(entry); });
    if (known != entries->end())
        entries->items().erase(known);
    entries->insert(0, entry);
    // With nine entries, a tenth goes in at 0 and the oldest, now at index 9, is dropped.
    if (entries->size() > kMostFiles)
        entries->removeAt(kMostFiles);
    save({recentKey(), entries});
}

}  // namespace mobile::MobileTool
