/*
 * Resets, reads, writes and compares the model of a placed object. One list of fields in
 * `describe` serves both directions, and `clear` gives the same defaults as that list. `equals`
 * builds on it too, so a field added there also counts in comparisons.
 */
#include "fl/data/ws/AssemblyInfo.h"

#include "fl/ContextManager.h"
#include "fl/util/Fields.h"
#include "fl/util/XMLTool.h"

namespace fl {

void AssemblyInfo::clear()
{
    name_ = {};
    position_ = {1, 1};
    size_ = {1, 1};
    isVisible_ = isEditable_ = true;
    isPrimary_ = false;
}

void AssemblyInfo::describe(Fields& f)
{
    f.element("assemblyInfo");
    f.attribute("x", position_.x, 1);
    f.attribute("y", position_.y, 1);
    f.attribute("width", size_.width, 1);
    f.attribute("height", size_.height, 1);
    f.attribute("editable", isEditable_, true);
    f.attribute("visible", isVisible_, true);
    f.attribute("primary", isPrimary_);
    describeText(f, "name", name_);
}

void AssemblyInfo::describeText(Fields& f, const char* name, Text& text)
{
    f.emptyAsText().child(name, text);
    // A text with a line break is read again from the raw bytes, which keeps its line ends as
    // written.
    if (f.isReading() && text.view().contains(u'\n'))
        text = Text::fromUtf8(f.xml().child(name).textBytes());
}

bool AssemblyInfo::parseXML(const Xml& element)
{
    // Otherwise values of an earlier read could survive.
    clear();
    return XMLCloneable::parseXML(element);
}

bool AssemblyInfo::parseData(ByteReader& bytes)
{
    XMLTool::parseXMLSerializableData(bytes, *this);
    return true;
}

bool AssemblyInfo::equals(const Value& other) const
{
    const Ref<AssemblyInfo> info = other.object<AssemblyInfo>();
    return info && writeXML(Xml("a")).write() == info->writeXML(Xml("b")).write();
}

Text AssemblyInfo::toText() const
{
    // An unnamed info gives just its empty name, even when it cannot be edited.
    return name_ && !isEditable() ? name_ + u"-" + ContextManager::getString(u"Not Editable") : name_;
}

}  // namespace fl
