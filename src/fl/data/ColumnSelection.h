#pragma once

#include "fl/data/DataRef.h"

namespace fl {

// The ordered columns that a table shows or offers, with a few named properties.
class ColumnSelection : public XMLCloneable, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(ColumnSelection, XMLCloneable, "quorvane.fl.data.ColumnSelection",
               "quorvane.uql.ColumnSelection")
public:
    // Adds the ref at the end when there is no such position. It ignores a ref that equals one already here.
    void addAttribute(const Ref<DataRef>& ref, int position = -1);
    // Adds the ref even when it equals one already here.
    void addAttribute0(const Ref<DataRef>& ref, int position = -1);
    // Does nothing when one of the refs before the position is equal.
    void setAttribute(int position, const Ref<DataRef>& ref);
    void removeAttribute(int position) { attributes_->removeAt(position); }
    void removeAllAttributes() { attributes_->clear(); }

    // The refs themselves, shared.
    const List<Ref<DataRef>>& getAttributes() const { return attributes_; }
    Ref<DataRef> getAttribute(int position) const;
    int getAttributeCount() const { return attributes_->size(); }
    bool isEmpty() const { return attributes_->isEmpty(); }

    bool containsAttribute(const Ref<DataRef>& ref) const { return indexOfAttribute(ref) >= 0; }
    int indexOfAttribute(const Ref<DataRef>& ref) const;
    Ref<DataRef> findAttribute(const Ref<DataRef>& ref) const { return getAttribute(indexOfAttribute(ref)); }
    // Tries the most exact kind of name first. Columns without an entity belong to `table`.
    int indexOfAttributeName(const Text& name, const Text& table = {}) const;

    Text getProperty(const Text& name) const { return properties_->get(name.view()); }
    // None as the value removes the property.
    void setProperty(const Text& name, const Text& value);
    void copyPropertiesTo(ColumnSelection& other) const { other.properties_ = properties_->copy(); }

    void clear();
    bool parseXML(const Xml& element) override;
    // True for the same columns in the same order, whatever the properties.
    bool equals(const Value& other) const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    List<Ref<DataRef>> attributes_ = make<ListObject<Ref<DataRef>>>();
    Map<Text> properties_ = make<MapObject<Text>>();
};

}  // namespace fl
