#pragma once

#include "fl/util/Comparable.h"

#include <vector>

#include <QHash>

namespace fl {

// More keys than any message has. Data with more of them is damaged.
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

    // Replaces the value of a matching key, which keeps its place. A value of none removes the key; a key of
    // none does nothing.
    void put(const Value& key, const Value& value);
    // Inserts a new entry before the one at `index`, even when the key is already in the map.
    void put(const Value& key, const Value& value, int index);
    void putAll(const SimpleMap& other);
    // Like `put`, but a key or value of none is stored like any other.
    void add(const Value& key, const Value& value);
    void add(const Value& key, const Value& value, int index);

    Value get(const Value& key) const;
    bool contains(const Value& key) const;
    void remove(const Value& key);
    void clear();

    // Gives an entry another key, unless that key is already in the map.
    void replace(const Value& from, const Value& to);
    // Swaps two entries, given by key or by position. Does nothing when one of them doesn't exist.
    void exchange(const Value& first, const Value& second);
    void exchange0(int first, int second);

    int size() const { return int(entries_.size()); }
    bool isEmpty() const { return entries_.empty(); }
    std::vector<Value> keys() const;
    // The keys, when all of them are texts.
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
    // The first index of each key among the first `indexed_` entries, whose keys are either all texts or all
    // named keys. It is made when a large map is searched, and forgotten when entries move.
    mutable QHash<QString, int> places_;
    mutable int indexed_ = 0;
};

}  // namespace fl
