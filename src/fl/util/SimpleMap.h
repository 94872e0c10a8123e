#pragma once

#include "fl/util/Comparable.h"

#include <vector>

#include <QHash>

namespace fl {

// More keys than any message has. One with more is damaged.
inline constexpr int kMostKeys = 10'000;

// A map that keeps the order in which keys were added. Keys are mostly texts, but may be any value: a stored
// key matches when the given one is loosely equal to it.
class SimpleMap : public Object, public platform::HasText
{
    CLASS_NAME(SimpleMap, Object, "quorvane.fl.util.SimpleMap")
public:
    struct Entry
    {
        Value key;
        Value value;
    };

    // A matching key keeps its place and gets the new value; none removes it. A none key does nothing.
    void put(const Value& key, const Value& value);
    // Before the entry at `index`, even when the key is here already.
    void put(const Value& key, const Value& value, int index);
    void putAll(const SimpleMap& other);
    // Like `put`, but takes a none key and a none value as they are.
    void add(const Value& key, const Value& value);
    void add(const Value& key, const Value& value, int index);

    Value get(const Value& key) const;
    bool contains(const Value& key) const;
    void remove(const Value& key);
    void clear();

    // Gives an entry another key, unless that one is taken.
    void replace(const Value& from, const Value& to);
    // Swaps the places of two entries, by key or by position. Nothing when one of them isn't there.
    void exchange(const Value& first, const Value& second);
    void exchange0(int first, int second);

    int size() const { return int(entries_.size()); }
    bool isEmpty() const { return entries_.empty(); }
    std::vector<Value> keys() const;
    // The same for keys that are texts.
    std::vector<Text> names() const;
    std::vector<Value> values() const;
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

    // "{a=1, b=2}"
    Text toText() const override;

private:
    int find(const Value& key) const;
    void forgetPlaces();

    std::vector<Entry> entries_;
    // The first place of each key among the first `indexed_` entries, whose keys are all texts. Made when a
    // large map is searched, and forgotten when entries move.
    mutable QHash<QString, int> places_;
    mutable int indexed_ = 0;
};

}  // namespace fl
