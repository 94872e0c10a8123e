/*
 * Carries a link to and from XML and compares links by content. One description serves both
 * directions: the plain attributes go through the field visitor, while the two parameter lists
 * need code of their own for each direction. Both lists share that code and are told apart only by
 * their element names.
 */
#include "fl/util/Hyperlink.h"

#include "fl/util/Fields.h"

namespace fl {

namespace {

using Parameters = std::vector<Hyperlink::Parameter>;

void writeParameters(Xml element, const char* name, const Parameters& parameters)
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
        // The order must match the members of Parameter: label, label2, data, type. The writer
        // above uses the same four attributes, so change both together.
        parameters.push_back({field.attribute("Name"), field.attribute("Label"), field.attribute("Field"),
                              field.attribute("Type")});
    }
    return parameters;
}

void describeParameters(Fields& f, const char* name, Parameters& parameters)
{
    // Reading replaces the list as a whole. A visitor that neither reads nor writes leaves it
    // alone.
    if (f.isReading()) {
        parameters = readParameters(f.xml(), name);
    } else if (f.isWriting()) {
        writeParameters(f.xml(), name, parameters);
    }
}

}  // namespace

void Hyperlink::describe(Fields& f)
{
    f.plainElement("Hyperlink");
    f.attribute("Link", link);
    f.attribute("TargetFrame", targetFrame);
    f.attribute("ToolTip", tooltip);
    f.attribute("BookmarkName", bookmarkName);
    f.attribute("BookmarkUser", bookmarkUser);
    f.attribute("SendReportParameters", sendParameters);
    f.attribute("SendSelectionParameters", sendSelectionParameters);
    f.attribute("DisablePrompting", disablePrompting);
    f.attribute("IsSnapshot", isSnapshot);
    f.filled().kept().attribute("LinkType", linkType);
    describeParameters(f, "ParameterField", paraArray);
    describeParameters(f, "ParameterField2", paraArray2);
}

bool Hyperlink::equals(const Value& other) const
{
    const auto content = [](const Hyperlink& link) {
        // The tuple holds references, so comparing copies no texts or lists.
        return std::tie(link.link, link.targetFrame, link.tooltip, link.bookmarkName, link.bookmarkUser,
                        link.sendParameters, link.sendSelectionParameters, link.disablePrompting,
                        link.isSnapshot, link.paraArray, link.paraArray2);
    };
    const auto link = other.object<Hyperlink>();
    // The link type is compared apart from the tuple because an unset one is NaN, and NaN doesn't
    // equal itself: two links without a type would differ.
    return link && content(*this) == content(*link) && platform::sameNumber(linkType, link->linkType);
}

}  // namespace fl
