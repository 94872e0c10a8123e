#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// A named list that travels as an object of its own. Texts go out coded; a copy holds texts only. In binary
// replies it comes inside a value as its element; `parseData` serves those that hold a list of their own.
class ItemList : public XMLCloneable
{
    CLASS_NAME(ItemList, XMLCloneable, "quorvane.fl.util.ItemList", "quorvane.util.ItemList")
public:
    explicit ItemList(const Text& name = u"list") : name_(name) {}

    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }

    // At the end when there is no such place.
    void addItem(const Value& item, int index = -1);
    // An empty list takes over the given one itself.
    void addAllItems(const Ref<ValueList>& items);
    Value getItem(int index) const;
    void setItem(int index, const Value& item);
    void removeItem(int index) { items_->removeAt(index); }
    void clear() { items_->clear(); }

    int size() const { return items_->size(); }
    int indexOfItem(const Value& item) const;
    bool containsItem(const Value& item) const { return indexOfItem(item) >= 0; }
    // The items themselves, shared.
    const Ref<ValueList>& toArray() const { return items_; }

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    bool parseData(ByteReader& bytes);

private:
    Text name_;
    Ref<ValueList> items_ = make<ValueList>();
};

}  // namespace fl
