#include "fl/util/Hyperlink.h"

namespace fl {

namespace {

using Parameters = std::vector<Hyperlink::Parameter>;

void writeParameters(Xml& element, const char* name, const Parameters& parameters)
{
    for (const Hyperlink::Parameter& parameter : parameters) {
        Xml field = element.append(name);
        field.setAttribute("Name", parameter.label);
        field.setAttribute("Label", parameter.label2);
        field.setAttribute("Field", parameter.data);
        field.setAttribute("Type", parameter.type);
    }
}

Parameters readParameters(const Xml& element, const char* name)
{
    Parameters parameters;
    for (const Xml& field : named(element, name)) {
        parameters.push_back({field.attribute("Name"), field.attribute("Label"), field.attribute("Field"),
                              field.attribute("Type")});
    }
    return parameters;
}

bool flag(const Xml& element, const char* name)
{
    return element.attributeBytes(name) == "true";
}

}  // namespace

bool Hyperlink::parseXML(const Xml& element)
{
    if (!element)
        return false;
    link = element.attribute("Link");
    targetFrame = element.attribute("TargetFrame");
    tooltip = element.attribute("ToolTip");
    bookmarkName = element.attribute("BookmarkName");
    bookmarkUser = element.attribute("BookmarkUser");
    sendParameters = flag(element, "SendReportParameters");
    sendSelectionParameters = flag(element, "SendSelectionParameters");
    disablePrompting = flag(element, "DisablePrompting");
    isSnapshot = flag(element, "IsSnapshot");
    if (element.hasAttribute("LinkType"))
        linkType = platform::readInt(element.attributeBytes("LinkType"));
    paraArray = readParameters(element, "ParameterField");
    paraArray2 = readParameters(element, "ParameterField2");
    return true;
}

Xml Hyperlink::writeXML(Xml parent) const
{
    Xml element = parent.append("Hyperlink");
    element.setAttribute("Link", link);
    element.setAttribute("TargetFrame", targetFrame);
    element.setAttribute("ToolTip", tooltip);
    element.setAttribute("BookmarkName", bookmarkName);
    element.setAttribute("BookmarkUser", bookmarkUser);
    element.setAttribute("SendReportParameters", sendParameters);
    element.setAttribute("SendSelectionParameters", sendSelectionParameters);
    element.setAttribute("DisablePrompting", disablePrompting);
    element.setAttribute("IsSnapshot", isSnapshot);
    if (!std::isnan(linkType))
        element.setAttribute("LinkType", linkType);
    writeParameters(element, "ParameterField", paraArray);
    writeParameters(element, "ParameterField2", paraArray2);
    return element;
}

bool Hyperlink::equals(const Value& other) const
{
    const auto content = [](const Hyperlink& link) {
        return std::tie(link.link, link.targetFrame, link.tooltip, link.bookmarkName, link.bookmarkUser,
                        link.sendParameters, link.sendSelectionParameters, link.disablePrompting,
                        link.isSnapshot, link.paraArray, link.paraArray2);
    };
    const auto link = other.object<Hyperlink>();
    return link && content(*this) == content(*link) && platform::sameNumber(linkType, link->linkType);
}

}  // namespace fl
