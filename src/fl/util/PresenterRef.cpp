/*
 * Stores a presenter's name and typed parameters as XML and also renders them as one text. The
 * parameters go out in the map's order, sorted by name.
 */
#include "fl/util/PresenterRef.h"

namespace fl {

bool PresenterRef::parseXML(const Xml& element)
{
    presenter = element.attribute("name");
    parameters.clear();
    for (const Xml& child : named(element, "presenterParameter")) {
        // A parameter that can't be read is skipped, and of two with the same name the later one
        // wins.
        if (const auto parameter = BeanUtil::readPropertyValue(child))
            parameters.insert_or_assign(parameter->name, *parameter);
    }
    return true;
}

Xml PresenterRef::writeXML(Xml parent) const
{
    Xml element = parent.append("presenter");
    element.setAttribute("name", presenter);
    // The name written is the map's key, not the name inside the parameter, so the two should
    // agree.
    for (const auto& [name, parameter] : parameters)
        BeanUtil::writePropertyValue(element, "presenterParameter", name, parameter.type, parameter.value);
    return element;
}

Text PresenterRef::toText() const
{
    Text text = presenter + u"[";
    for (const auto& [name, parameter] : parameters) {
        text = text + u"(name=" + name + u",type=" + parameter.type + u",value=" + textOf(parameter.value) +
               u")";
    }
    return text + u"]";
}

}  // namespace fl
