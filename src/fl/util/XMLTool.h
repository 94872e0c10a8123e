#pragma once

#include "fl/XMLSerializable.h"

// Reads wire objects out of binary replies.
namespace fl::XMLTool {

// Stands in each read of what may hold its like. Data that nests it without end would fill the stack; this
// ends the reading first.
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

// The element of an object, as the server embeds it: a count, then that many pieces of the document's text.
void parseXMLSerializableData(ByteReader& bytes, XMLSerializable& target);

// A server class name, then an object of that class in its own binary form, or as its embedded element when
// it has none. Its length stands nowhere, so a class that nobody registered ends the reading with a
// ReadError.
Ref<Object> readObject(ByteReader& bytes);
// The same; another kind of object ends the reading too.
template <class T>
Ref<T> readObject(ByteReader& bytes)
{
    const Ref<T> object(dynamic_cast<T*>(readObject(bytes).get()));
    if (!object)
        bytes.fail("object of another kind");
    return object;
}

}  // namespace fl::XMLTool
