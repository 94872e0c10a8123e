/*
 * Stores entries in one ordered list and finds keys in it by loose equality. Lookups by key go
 * through `find`, which scans a small list directly and, above 32 entries, first notes the places
 * of the leading keys in a hash. The hash holds positions, so code that moves entries or alters a
 * key must call `forgetPlaces`. Appending an entry or replacing a value leaves the positions valid
 * and needs no such call.
 */
#include "fl/util/SimpleMap.h"

#include "fl/util/NamedKey.h"

namespace fl {

namespace {

// A text and a named key can give the same name, so `find` also compares their kinds.
std::optional<QString> nameOf(const Value& key)
{
    if (key.isText())
        return key.text().string();
    const auto* named = as<NamedKey>(key.object());
    return named ? std::optional(named->keyName()) : std::nullopt;
}

}  // namespace

void SimpleMap::put(const Value& key, const Value& value)
{
    if (!key)
        return;
    if (value)
        add(key, value);
    else
        remove(key);
}

void SimpleMap::put(const Value& key, const Value& value, int index)
{
    if (!key)
        return;
    // A value of none removes the key wherever it stands, so `index` doesn't matter then.
    if (value)
        add(key, value, index);
    else
        remove(key);
}

void SimpleMap::putAll(const SimpleMap& other)
{
    // Iterates over a copy, because `put` can add or erase entries, which would invalidate the
    // loop when a map is given to itself.
    for (const Entry& entry : std::vector<Entry>(other.entries_))
        put(entry.key, entry.value);
}

void SimpleMap::add(const Value& key, const Value& value)
{
    const int place = find(key);
    if (place >= 0)
        entries_[std::size_t(place)].value = value;
    else
        entries_.push_back({key, value});
}

void SimpleMap::add(const Value& key, const Value& value, int index)
{
    // An index equal to the size is valid and appends.
    if (index < 0 || index > size())
        platform::detail::throwMissing("index out of range");
    entries_.insert(entries_.begin() + index, {key, value});
    forgetPlaces();
}

Value SimpleMap::get(const Value& key) const
{
    const int place = find(key);
    return place >= 0 ? entries_[std::size_t(place)].value : Value();
}

bool SimpleMap::contains(const Value& key) const
{
    return key && find(key) >= 0;
}

void SimpleMap::remove(const Value& key)
{
    const int place = find(key);
    if (place < 0)
        return;
    entries_.erase(entries_.begin() + place);
    forgetPlaces();
}

void SimpleMap::clear()
{
    entries_.clear();
    forgetPlaces();
}

void SimpleMap::replace(const Value& from, const Value& to)
{
    // When `to` is already present, even as a loose equal of `from` itself, nothing is renamed.
    const int place = from && to && find(to) < 0 ? find(from) : -1;
    if (place >= 0)
        entries_[std::size_t(place)].key = to;
    forgetPlaces();
}

void SimpleMap::exchange(const Value& first, const Value& second)
{
    exchange0(find(first), find(second));
}

void SimpleMap::exchange0(int first, int second)
{
    // A key that isn't found arrives from `exchange` as -1 and fails this check.
    const auto isPlace = [&](int place) { return place >= 0 && place < size(); };
    if (isPlace(first) && isPlace(second))
        std::swap(entries_.at(std::size_t(first)), entries_.at(std::size_t(second)));
    forgetPlaces();
}

std::vector<Value> SimpleMap::keys() const
{
    std::vector<Value> keys;
    for (const Entry& entry : entries_)
        keys.push_back(entry.key);
    return keys;
}

std::vector<Text> SimpleMap::names() const
{
    std::vector<Text> names;
    for (const Entry& entry : entries_)
        names.push_back(entry.key.text());
    return names;
}

std::vector<Value> SimpleMap::values() const
{
    std::vector<Value> values;
    for (const Entry& entry : entries_)
        values.push_back(entry.value);
    return values;
}

Text SimpleMap::toText() const
{
    QStringList texts;
    for (const Entry& entry : entries_)
        texts += textOf(entry.key).string() + u'=' + textOf(entry.value).string();
    return Text(QString(u'{' + texts.join(QStringView(u", ")) + u'}'));
}

int SimpleMap::find(const Value& key) const
{
    constexpr int kFew = 32;
    auto first = entries_.begin();
    const std::optional<QString> name = size() > kFew ? nameOf(key) : std::nullopt;
    // Places are noted for the keys at the beginning, as long as they are of the same kind as the first one:
    // texts or named keys.
    const bool areTexts = size() > 0 && first->key.isText();
    if (name && key.isText() == areTexts) {
        // Continues where the last search stopped: after an append to 40 noted text keys, only
        // entry 40 is looked at. A key of another kind ends the noted part.
        for (; indexed_ < size(); ++indexed_) {
            const Value& other = entries_[std::size_t(indexed_)].key;
            const std::optional<QString> otherName = nameOf(other);
            if (!otherName || other.isText() != areTexts)
                break;
            // A repeated name keeps its earlier index, so the hash agrees with a scan from the
            // front.
            places_.insert(*otherName, places_.value(*otherName, indexed_));
        }
        if (const int place = places_.value(*name, -1); place >= 0)
            return place;
        // The name isn't among the noted keys, so only the entries after them are left to compare.
        first += indexed_;
    }
    const auto found =
        std::find_if(first, entries_.end(), [&](const Entry& entry) { return looseEquals(key, entry.key); });
    return found == entries_.end() ? -1 : int(found - entries_.begin());
}

void SimpleMap::forgetPlaces()
{
    places_.clear();
    indexed_ = 0;
}

}  // namespace fl
