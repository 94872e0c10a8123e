/*
 * Turns a class's single `describe` into reading, writing and copying: a `Fields` is built in the
 * mode wanted, `describe` runs over it, and the `Fields` is then asked for the outcome.
 */
#include "fl/XMLCloneable.h"

#include "fl/util/Fields.h"

namespace fl {

Text XMLCloneable::serverName() const
{
    return Text::fromUtf8(classInfo().serverName());
}

bool XMLCloneable::parseXML(const Xml& element)
{
    Fields fields(Fields::Mode::read, element, classInfo());
    describe(fields);
    return !fields.hasFailed();
}

bool XMLCloneable::readData(ByteReader& bytes)
{
    Fields fields(bytes, classInfo());
    describe(fields);
    return !fields.hasFailed();
}

Xml XMLCloneable::writeXML(Xml parent) const
{
    Fields fields(Fields::Mode::write, parent, classInfo());
    // `describe` isn't const, since it also reads, but writing changes no field.
    const_cast<XMLCloneable*>(this)->describe(fields);
    return fields.xml() == parent ? Xml() : fields.xml();
}

Ref<Object> XMLCloneable::clone() const
{
    const Ref<Object> copy = newOfSameClass();
    // Both calls are virtual, so a class with its own XML form is copied through that form.
    static_cast<XMLCloneable&>(*copy).parseXML(writeXML(Xml("copy")));
    return copy;
}

}  // namespace fl
