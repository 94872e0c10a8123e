/*
 * Compares identities, shows them as text and lists the XML fields of those that come from the
 * server. Equality goes through the Identity interface, so objects of different classes can be
 * equal.
 */
#include "fl/data/Identities.h"

#include "fl/util/Fields.h"

namespace fl {

bool AbstractIdentity::equals(const Value& other) const
{
    const auto* identity = as<Identity>(other.object());
    // A type can be NaN, which == would not match even with itself.
    return identity && identity->getName() == getName() &&
           platform::sameNumber(identity->getType(), getType());
}

Text AbstractIdentity::toText() const
{
    return u"Identity:[" + getName() + u"," + platform::numberText(getType()) + u"]";
}

bool DefaultIdentity::parseXML(const Xml& element)
{
    if (element.isElement())
        return AbstractIdentity::parseXML(element);
    trace(u"node is invalid");
    return false;
}

void DefaultIdentity::describe(Fields& f)
{
    f.plainElement("defaultIdentity");
    f.attribute("type", type_);
    f.always().child("name", name_);
}

void IdentityNode::describe(Fields& f)
{
    f.plainElement("node");
    f.escaped().child("name", name_);
    f.child("type", type_);
    f.child("editable", editable_);
}

}  // namespace fl
