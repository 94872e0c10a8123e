#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// What every event and command is: keys with values, in the order they were put. A value is a text or a wire
// object; numbers and flags travel as their text. Keys between double underscores are the system's own.
class AssetContainer : public XMLCloneable,
                       public AssetObject,
                       public DataSerializable,
                       public platform::HasText
{
    CLASS_NAME(AssetContainer, XMLCloneable, "quorvane.fl.control.AssetContainer",
               "quorvane.report.composition.AssetContainer")
public:
    // A key that is already here keeps its place. None as the value removes the key; none as the key does
    // nothing.
    void putObject(const Text& key, const Value& value);
    void putFlag(const Text& key, bool flag);
    void putNumber(const Text& key, double number);

    Value getObject(const Text& key) const { return map.get(key.view()); }
    Text getText(const Text& key) const { return getObject(key).text(); }
    // True for exactly "true".
    bool getFlag(const Text& key) const { return getText(key) == u"true"; }
    // NaN when there is none.
    double getNumber(const Text& key) const { return platform::readReal(getText(key)); }

    void remove(const Text& key) { map.remove(key.view()); }
    virtual void clear() { map.clear(); }

    // Writing throws at a value that is neither a text nor a wire object. Reading adds to the keys that are
    // here.
    Xml writeXML(Xml parent) const override;
    bool parseXML(const Xml& element) override;
    bool parseData(ByteReader& bytes) override;

    // The last part of the server's name for the class.
    Text toText() const override;

    platform::Record map;

protected:
    // What a subclass has besides its keys: elements after the pairs, bytes after the pairs. Each calls its
    // parent's first.
    virtual void writeContents(Xml element) const {}
    virtual bool parseContents(const Xml& element) { return true; }
    virtual bool parseContents2(ByteReader& bytes) { return true; }
};

}  // namespace fl
