/*
 * Reads and writes the refs of chart models so that refs of unknown classes survive the round
 * trip. Whatever is read, alone or in a list, passes through ForeignRef::read, which falls back to
 * a copy of the element.
 */
#include "fl/data/graph/ChartFields.h"

namespace fl {

Ref<DataRef> ForeignRef::read(const Xml& element)
{
    if (!element)
        return {};
    Ref<DataRef> ref;
    if (readDataRef(element, ref) && ref)
        return ref;
    ref = make<ForeignRef>();
    ref->parseXML(element);
    return ref;
}

bool ForeignRef::parseXML(const Xml& element)
{
    element_ = element.clone();
    return true;
}

void describeRef(Fields& f, Ref<DataRef>& ref)
{
    if (f.isWriting() && ref)
        ref->writeXML(f.xml());
    if (const Xml element = f.isReading() ? f.xml().child("dataRef") : Xml())
        ref = ForeignRef::read(element);
}

void describeRef(Fields& f, const char* name, Ref<DataRef>& ref)
{
    if (ref || f.isReading())
        f.within(name, [&] { describeRef(f, ref); });
}

void describeRefs(Fields& f, const char* name, List<Ref<DataRef>>& refs)
{
    if (!f.isReading())
        return f.list(name, "dataRef", refs);
    const Xml list = f.xml().child(name);
    if (!list)
        return;
    // The refs that are read replace the former list, even when the element holds none.
    refs = make<ListObject<Ref<DataRef>>>();
    for (const Xml& element : named(list, "dataRef"))
        refs->add(ForeignRef::read(element));
}

}  // namespace fl
