#pragma once

#include "fl/XMLSerializable.h"

// Reads wire objects out of binary replies.
namespace fl::XMLTool {

// Guards the reading of objects that can contain others of their kind. Data that nests them endlessly would
// fill the stack; this makes reading fail first.
class Nesting
{
public:
    explicit Nesting(ByteReader& bytes);
    ~Nesting() { --depth_; }
    Nesting(const Nesting&) = delete;
    Nesting& operator=(const Nesting&) = delete;

private:
    static inline int depth_ = 0;
};

// Reads an object from its element, as the server embeds it in binary data: a count, then that many pieces of
// the document's text.
void parseXMLSerializableData(ByteReader& bytes, XMLSerializable& target);

// Reads a server class name, then an object of that class, either in its own binary form or as an embedded
// element. Data doesn't say how long the object is, so a class that isn't registered ends the reading with a
// ReadError.
Ref<Object> readObject(ByteReader& bytes);
// The same, but an object that is no T ends the reading as well.
template <class T>
Ref<T> readObject(ByteReader& bytes)
{
    const Ref<T> object(dynamic_cast<T*>(readObject(bytes).get()));
    if (!object)
        bytes.fail("object of another kind");
    return object;
}

}  // namespace fl::XMLTool
