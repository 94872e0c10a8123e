#pragma once

#include "platform/base/Object.h"
#include "platform/base/Text.h"

#include <functional>
#include <limits>
#include <variant>
#include <vector>

namespace platform {

class Value;

inline constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();

// A list that can be read without knowing the type of its members.
class AnyList : public Object
{
    CLASS_NAME(AnyList, Object, "quorvane.AnyList")
public:
    virtual int size() const = 0;
    // A member as a value; none for a member that no value can hold.
    virtual Value valueAt(int index) const = 0;
};

// A list that is shared by reference, as all lists of the system are; only `copy` copies.
template <class T>
class ListObject final : public AnyList
{
    CLASS_NAME(ListObject, AnyList, "quorvane.List")
public:
    ListObject() = default;
    ListObject(std::initializer_list<T> items) : items_(items) {}
    explicit ListObject(std::vector<T> items) : items_(std::move(items)) {}

    bool isEmpty() const { return items_.empty(); }
    int size() const override { return int(items_.size()); }
    Value valueAt(int index) const override;
    T& at(int index) { return items_[checked(index)]; }
    const T& at(int index) const { return items_[checked(index)]; }
    void add(T item) { items_.push_back(std::move(item)); }
    void insert(int index, T item) { items_.insert(items_.begin() + place(index), std::move(item)); }
    T removeAt(int index)
    {
        T item = std::move(items_[checked(index)]);
        items_.erase(items_.begin() + index);
        return item;
    }
    void clear() { items_.clear(); }
    int indexOf(const T& item) const
    {
        for (std::size_t i = 0; i < items_.size(); ++i) {
            if (items_[i] == item)
                return int(i);
        }
        return -1;
    }
    bool contains(const T& item) const { return indexOf(item) >= 0; }
    Ref<ListObject> copy() const { return make<ListObject>(items_); }

    std::vector<T>& items() { return items_; }
    const std::vector<T>& items() const { return items_; }
    auto begin() { return items_.begin(); }
    auto end() { return items_.end(); }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

private:
    std::size_t checked(int index) const
    {
        if (index < 0 || std::size_t(index) >= items_.size()) [[unlikely]]
            detail::throwMissing("index out of range");
        return std::size_t(index);
    }
    std::ptrdiff_t place(int index) const
    {
        if (index < 0 || std::size_t(index) > items_.size()) [[unlikely]]
            detail::throwMissing("index out of range");
        return index;
    }

    std::vector<T> items_;
};

template <class T>
using List = Ref<ListObject<T>>;

template <class T>
List<T> listOf(std::initializer_list<T> items)
{
    return make<ListObject<T>>(items);
}

// Texts to values in the order they were put. Replacing a value keeps its place; remove and put moves it
// last.
template <class T>
class MapObject final : public Object
{
    CLASS_NAME(MapObject, Object, "quorvane.Map")
public:
    struct Entry
    {
        Text key;
        T value;
    };

    MapObject() = default;
    MapObject(std::initializer_list<Entry> entries) : entries_(entries) {}

    bool isEmpty() const { return entries_.empty(); }
    int size() const { return int(entries_.size()); }
    bool has(QStringView key) const { return find(key) != nullptr; }
    T* find(QStringView key)
    {
        for (Entry& entry : entries_) {
            if (entry.key == key)
                return &entry.value;
        }
        return nullptr;
    }
    const T* find(QStringView key) const { return const_cast<MapObject*>(this)->find(key); }
    // The value, or an empty one.
    T get(QStringView key) const
    {
        const T* value = find(key);
        return value ? *value : T();
    }
    void put(const Text& key, T value)
    {
        if (T* old = find(key.view()))
            *old = std::move(value);
        else
            entries_.push_back({key, std::move(value)});
    }
    bool remove(QStringView key)
    {
        return std::erase_if(entries_, [&](const Entry& entry) { return entry.key == key; }) > 0;
    }
    void clear() { entries_.clear(); }
    Ref<MapObject> copy() const
    {
        Ref<MapObject> copy = make<MapObject>();
        copy->entries_ = entries_;
        return copy;
    }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    std::vector<Entry> entries_;
};

template <class T>
using Map = Ref<MapObject<T>>;

using ValueList = ListObject<Value>;
// A record with named fields, held by reference.
using Record = MapObject<Value>;

// A class as a value: makes objects of it.
struct ClassToken
{
    const ClassInfo* info = nullptr;
    friend bool operator==(ClassToken, ClassToken) = default;
};

// A function as a value; equal only to itself.
class Call final : public Object
{
    CLASS_NAME(Call, Object, "quorvane.Call")
public:
    explicit Call(std::function<Value(const Value&)> function) : function_(std::move(function)) {}
    Value operator()(const Value& argument) const;

private:
    std::function<Value(const Value&)> function_;
};

// Anything the wire or an event can hold. None, false, 0, "" and NaN are five different values.
class Value
{
public:
    Value() = default;
    Value(std::nullptr_t) {}
    template <class T>
    requires std::is_same_v<T, bool> Value(T flag) : data_(flag) {}
    template <class T>
    requires(std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) Value(T number) : data_(double(number)) {}
    Value(const Text& text)
    {
        if (text)
            data_ = text;
    }
    template <std::size_t N>
    Value(const char16_t (&literal)[N]) : data_(Text(literal))
    {}
    Value(ClassToken token) : data_(token) {}
    template <class T>
    requires std::is_base_of_v<Object, T> Value(const Ref<T>& object)
    {
        if (object)
            data_ = Ref<Object>(object);
    }

    bool isNone() const { return data_.index() == 0; }
    bool isFlag() const { return std::holds_alternative<bool>(data_); }
    bool isNumber() const { return std::holds_alternative<double>(data_); }
    bool isText() const { return std::holds_alternative<Text>(data_); }
    bool isObject() const { return std::holds_alternative<Ref<Object>>(data_); }
    explicit operator bool() const { return !isNone(); }

    // Each gives its own kind only: false, NaN, none or an empty reference for any other.
    bool flag() const { return isFlag() && std::get<bool>(data_); }
    double number() const { return isNumber() ? std::get<double>(data_) : kNaN; }
    Text text() const { return isText() ? std::get<Text>(data_) : Text(); }
    Ref<Object> object() const { return isObject() ? std::get<Ref<Object>>(data_) : Ref<Object>(); }
    ClassToken token() const
    {
        return std::holds_alternative<ClassToken>(data_) ? std::get<ClassToken>(data_) : ClassToken();
    }
    template <class T>
    Ref<T> object() const
    {
        return Ref<T>(dynamic_cast<T*>(object().get()));
    }
    Ref<ValueList> list() const { return object<ValueList>(); }
    Ref<Record> record() const { return object<Record>(); }

    // The same kind and content; NaN differs from NaN, objects are equal when they are the same object.
    friend bool operator==(const Value& a, const Value& b) { return a.data_ == b.data_; }

private:
    std::variant<std::monostate, bool, double, Text, Ref<Object>, ClassToken> data_;
};

inline Ref<Record> recordOf(std::initializer_list<Record::Entry> entries)
{
    return make<Record>(entries);
}

template <class T>
Value ListObject<T>::valueAt(int index) const
{
    if constexpr (std::is_constructible_v<Value, const T&>)
        return Value(T(items_[checked(index)]));
    else
        return {};
}

inline Value Call::operator()(const Value& argument) const
{
    return function_(argument);
}

// "null" for none, "true"/"false", the number's text, list members joined by ",", an object its own text.
// Only for code that joins texts: a getter never gives "null".
Text textOf(const Value& value);

// What an object says of itself when it is joined into a text.
class HasText
{
public:
    virtual Text toText() const = 0;

protected:
    ~HasText() = default;
};

}  // namespace platform
