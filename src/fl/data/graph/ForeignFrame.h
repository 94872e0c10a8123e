#pragma once

#include "fl/data/graph/VisualFrame.h"
#include "fl/util/Fields.h"

namespace fl {

// A frame of a class that this client doesn't know, in the place of one of that kind. It goes back as it
// came, or the marks would lose their scale.
template <class Kind>
class ForeignFrame final : public Kind
{
    CLASS_NAME(ForeignFrame, Kind, "quorvane.fl.data.graph.ForeignFrame")
public:
    bool parseXML(const Xml& element) override
    {
        element_ = element.clone();
        return true;
    }
    Xml writeXML(Xml parent) const override { return parent.append(element_.clone()); }

private:
    Xml element_;
};

// The frame of that element, or a foreign one in its place. None for a frame of another kind.
template <class Kind>
Ref<Kind> readFrame(const Xml& element)
{
    const Ref<Object> made = Class2::newInstance(element.attributeBytes("classname"));
    const Ref<Kind> frame = made ? Ref<Kind>(as<Kind>(made)) : Ref<Kind>(make<ForeignFrame<Kind>>());
    if (frame)
        frame->parseXML(element);
    return frame;
}

// <sizeVisualFrame><legendFrame classname=".."/></sizeVisualFrame>. A missing one leaves the field as it is.
template <class Kind>
void describeFrame(Fields& f, const char* name, Ref<Kind>& frame)
{
    if (f.isWriting())
        f.wrapped(name, frame);
    else if (const Xml element = f.isReading() ? f.xml().child(name).firstElement() : Xml())
        frame = readFrame<Kind>(element);
}

}  // namespace fl
