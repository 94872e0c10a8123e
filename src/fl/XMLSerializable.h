#pragma once

#include "fl/Platform.h"

namespace fl {

class Cloneable
{
public:
    // A new object of the same class with the same content.
    virtual Ref<Object> clone() const = 0;

protected:
    ~Cloneable() = default;
};

class XMLSerializable : public virtual Cloneable
{
public:
    // Fills this object from its own element; false when the element isn't of its kind.
    virtual bool parseXML(const Xml& element) = 0;
    // Adds this object's element to `parent` and gives it; none when the object has no XML form.
    virtual Xml writeXML(Xml parent) const = 0;

protected:
    ~XMLSerializable() = default;
};

// An object that the server may send in a binary form. The client never writes one.
class DataSerializable
{
public:
    // Reads the object and leaves the reader just after it.
    virtual bool parseData(ByteReader& bytes) = 0;

protected:
    ~DataSerializable() = default;
};

// Marks what belongs to the model of assets and sheets: entries, infos, the values that data commands return.
class AssetObject : public virtual XMLSerializable
{
protected:
    ~AssetObject() = default;
};

}  // namespace fl
