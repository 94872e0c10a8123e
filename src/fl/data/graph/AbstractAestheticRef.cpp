/*
 * Ties a chart role to its field and visual frame, and handles naming, comparison and XML for the
 * pair. The legend is created with the object and stored with it.
 */
#include "fl/data/graph/AbstractAestheticRef.h"

#include "fl/data/graph/ChartFields.h"
#include "fl/data/graph/ForeignFrame.h"
#include "fl/data/graph/LegendDescriptors.h"

namespace fl {

AbstractAestheticRef::AbstractAestheticRef() : legend_(make<LegendDescriptor>()) {}

AbstractAestheticRef::~AbstractAestheticRef() = default;

Text AbstractAestheticRef::getFullName() const
{
    const auto* field = as<VSDataRef>(dataRef_);
    // A field that is not a `VSDataRef` gives no full name, so the result can be none.
    return fullName_ || !field ? fullName_ : field->getFullName();
}

bool AbstractAestheticRef::equals(const Value& other) const
{
    const auto ref = other.object<AbstractAestheticRef>();
    return ref && looseEquals(dataRef_, ref->dataRef_) && looseEquals(legendFrame_, ref->legendFrame_);
}

bool AbstractAestheticRef::mixedEquals(const Value& other) const
{
    const auto ref = other.object<AbstractAestheticRef>();
    if (!ref || !looseEquals(legendFrame_, ref->legendFrame_))
        return false;
    // Lets the field apply its own looser comparison if it has one; the frames must match either
    // way.
    const auto* field = as<MixedEquals>(dataRef_);
    return field ? field->mixedEquals(ref->dataRef_) : looseEquals(dataRef_, ref->dataRef_);
}

void AbstractAestheticRef::describe(Fields& f)
{
    if (f.isWriting())
        f.object("legendFrame", legendFrame_);
    else if (const Xml element = f.isReading() ? f.xml().child("legendFrame") : Xml())
        legendFrame_ = readFrame<VisualFrame>(element);
    f.kept().object("legendDescriptor", legend_);
    describeRef(f, dataRef_);
    f.received().child("fullName", fullName_);
}

}  // namespace fl
