/*
 * Supplies what all visual frames share: equality by comparing their written XML, a short text
 * form, and a parse that starts from the defaults.
 */
#include "fl/data/graph/VisualFrame.h"

#include "fl/util/Fields.h"

namespace fl {

bool VisualFrame::equals(const Value& other) const
{
    const auto frame = other.object<VisualFrame>();
    return frame && writeXML(Xml("frame")).write() == frame->writeXML(Xml("frame")).write();
}

Text VisualFrame::toText() const
{
    return u"VisualFrame[" + serverName() + u"]";
}

bool VisualFrame::parseXML(const Xml& element)
{
    // Without this, a setting from before could survive when the element lacks it. The call is
    // virtual, so the defaults of the derived class are restored too.
    clear();
    return XMLCloneable::parseXML(element);
}

void VisualFrame::describe(Fields& f)
{
    f.element("legendFrame", "classname");
    f.attribute("changed", changed_);
    f.attribute("global", global_);
}

}  // namespace fl
