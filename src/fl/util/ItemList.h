#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// A named list that is sent as an object of its own. Its texts are sent encoded, and a copy holds only texts.
// In binary replies, a value that is a list holds it as an element; `parseData` is for replies that send the
// list by itself.
class ItemList : public XMLCloneable
{
    CLASS_NAME(ItemList, XMLCloneable, "quorvane.fl.util.ItemList", "quorvane.util.ItemList")
public:
    explicit ItemList(const Text& name = u"list") : name_(name) {}

    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }

    // Adds the item at the end when there is no such index.
    void addItem(const Value& item, int index = -1);
    // If this list is empty, it uses the given list itself, not a copy.
    void addAllItems(const Ref<ValueList>& items);
    Value getItem(int index) const;
    void setItem(int index, const Value& item);
    void removeItem(int index) { items_->removeAt(index); }
    void clear() { items_->clear(); }

    int size() const { return items_->size(); }
    int indexOfItem(const Value& item) const;
    bool containsItem(const Value& item) const { return indexOfItem(item) >= 0; }
    // The items themselves, not a copy.
    const Ref<ValueList>& toArray() const { return items_; }

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    bool parseData(ByteReader& bytes);

private:
    Text name_;
    Ref<ValueList> items_ = make<ValueList>();
};

}  // namespace fl
