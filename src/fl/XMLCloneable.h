#pragma once

#include "fl/XMLSerializable.h"

namespace fl {

class Fields;

// The base of all wire classes. A class says its fields once, in `describe`, and reading, writing, copying
// and comparing follow from that. Only a class with an odd form overrides `parseXML` and `writeXML`.
class XMLCloneable : public Object, public virtual XMLSerializable
{
    CLASS_NAME(XMLCloneable, Object, "quorvane.fl.XMLCloneable")
public:
    // The server's name for this class, which its element carries.
    Text serverName() const;

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    // The copy has everything that the XML form carries; the rest is as in a new object.
    Ref<Object> clone() const override;

protected:
    virtual void describe(Fields&) {}
    // Fills this object from binary data that holds its fields in the same order.
    bool readData(ByteReader& bytes);
};

// A copy of the same type: Ref<AssetEntry> copy = cloneOf(entry);
template <class T>
Ref<T> cloneOf(const Ref<T>& source)
{
    return source ? Ref<T>(dynamic_cast<T*>(source->clone().get())) : Ref<T>();
}

}  // namespace fl
