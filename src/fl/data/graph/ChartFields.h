#pragma once

#include "fl/data/AbstractDataRef.h"
#include "fl/util/Fields.h"

// Kinds of fields that only the models of charts have. A chart goes back to the server as a whole with every
// edit, so what is not written again is deleted there.

namespace fl {

// A ref of a class that this client doesn't know. It holds its place, since design and runtime refs belong
// together by position; it has no name, and goes back as it came.
class ForeignRef final : public AbstractDataRef
{
    CLASS_NAME(ForeignRef, AbstractDataRef, "quorvane.fl.data.graph.ForeignRef")
public:
    // The ref that the element describes, or a foreign one in its place. None without an element.
    static Ref<DataRef> read(const Xml& element);

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override { return parent.append(element_.clone()); }

private:
    Xml element_;
};

// Describes <dataRef ../>, or the same inside an element of that name. A missing one leaves the field as it
// is.
void describeRef(Fields& f, Ref<DataRef>& ref);
void describeRef(Fields& f, const char* name, Ref<DataRef>& ref);
// Describes any number of refs inside an element, which is left out for an empty list.
void describeRefs(Fields& f, const char* name, List<Ref<DataRef>>& refs);

// Describes an object that is never replaced: it reads its element on top of what it holds.
template <class T>
void describeInPlace(Fields& f, const char* name, Ref<T>& object)
{
    if (f.isWriting() && object)
        object->writeXML(f.xml());
    if (const Xml element = f.isReading() ? f.xml().child(name) : Xml()) {
        if (!object)
            object = make<T>();
        object->parseXML(element);
    }
}

// Describes list members that stand beside other fields. Those that are read come behind those already there.
template <class T>
void describeAppended(Fields& f, const char* item, List<Ref<T>>& list)
{
    List<Ref<T>> members = f.isWriting() ? list : List<Ref<T>>();
    f.items(item, members);
    if (!f.isReading() || !members)
        return;
    if (list)
        members->items().insert(members->begin(), list->begin(), list->end());
    list = members;
}

}  // namespace fl
