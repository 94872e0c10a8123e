#include "fl/data/graph/AbstractAestheticRef.h"

#include "fl/data/graph/ChartFields.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/graph/VisualFrame.h"

namespace fl {

namespace {

// A frame of a class that this client doesn't know. It goes back as it came, or the role would lose its
// scale.
class ForeignFrame final : public VisualFrame
{
    CLASS_NAME(ForeignFrame, VisualFrame, "quorvane.fl.data.graph.ForeignFrame")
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

}  // namespace

AbstractAestheticRef::AbstractAestheticRef() : legend_(make<LegendDescriptor>()) {}

AbstractAestheticRef::~AbstractAestheticRef() = default;

Text AbstractAestheticRef::getFullName() const
{
    const auto* field = as<VSDataRef>(dataRef_);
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
    const auto* field = as<MixedEquals>(dataRef_);
    return field ? field->mixedEquals(ref->dataRef_) : looseEquals(dataRef_, ref->dataRef_);
}

void AbstractAestheticRef::describe(Fields& f)
{
    f.kept().byClass().object("legendFrame", legendFrame_);
    if (const Xml element = f.isReading() && !legendFrame_ ? f.xml().child("legendFrame") : Xml()) {
        legendFrame_ = make<ForeignFrame>();
        legendFrame_->parseXML(element);
    }
    f.kept().object("legendDescriptor", legend_);
    describeRef(f, dataRef_);
    f.received().child("fullName", fullName_);
}

}  // namespace fl
