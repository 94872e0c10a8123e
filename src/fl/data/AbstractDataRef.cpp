#include "fl/data/AbstractDataRef.h"

#include "fl/Class2.h"
#include "fl/util/Fields.h"

namespace fl {

Ref<DataRef> AbstractDataRef::createDataRef(const Xml& element)
{
    Ref<DataRef> ref;
    readDataRef(element, ref);
    return ref;
}

bool AbstractDataRef::readDataRef(const Xml& element, Ref<DataRef>& ref)
{
    ref = Ref<DataRef>(as<DataRef>(Class2::newInstance(element.attributeBytes("class"))));
    return !ref || ref->parseXML(element);
}

bool AbstractDataRef::hasView() const
{
    return std::any_of(view_.string().begin(), view_.string().end(), [](QChar c) { return c > u' '; });
}

Text AbstractDataRef::toView() const
{
    return hasView() ? view_ : toString();
}

bool AbstractDataRef::isSameColumn(const Value& other) const
{
    const Ref<DataRef> ref = other.object<DataRef>();
    return ref && ref->getEntity() == getEntity() && ref->getAttribute() == getAttribute();
}

void AbstractDataRef::describe(Fields& f)
{
    f.child("view", view_);
}

bool AbstractDataRef::parseXML(const Xml& element)
{
    clear();
    return DataRef::parseXML(element);
}

bool AbstractDataRef::parseData(ByteReader& bytes)
{
    clear();
    return readData(bytes);
}

}  // namespace fl
