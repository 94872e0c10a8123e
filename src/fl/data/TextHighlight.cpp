/*
 * Resets, reads and writes highlights of text and of table columns. The column kind extends the
 * base steps by calling them first, and the virtual getType() lets the shared parseXML() turn away
 * an element of the other kind.
 */
#include "fl/data/TextHighlight.h"

#include "fl/data/ConditionList.h"
#include "fl/util/Fields.h"

namespace fl {

TextHighlight::TextHighlight() : conditions(make<ConditionList>()) {}

bool TextHighlight::isNull() const
{
    const bool hasLook = font || !std::isnan(foreground) || !std::isnan(background);
    return !name || conditions->getSize() == 0 || !hasLook;
}

void TextHighlight::clear()
{
    name = {};
    font.reset();
    foreground = background = kNaN;
    conditions->clear();
}

bool TextHighlight::parseXML(const Xml& element)
{
    // Being virtual, this also resets the alignment and border of a column highlight, and it
    // happens even if the type is then refused.
    clear();
    if (element.attribute("type") == getType())
        return XMLCloneable::parseXML(element);
    platform::trace(u"node HighlightAttr is invalid");
    return false;
}

void TextHighlight::describe(Fields& f)
{
    f.plainElement("HighlightAttr");
    f.attribute("name", name);
    // On reading, the value lands in this local and is dropped, as parseXML() has already checked
    // it.
    Text type = getType();
    f.attribute("type", type);
    f.attribute("font", font);
    f.filled().attribute("foreground", foreground);
    f.filled().attribute("background", background);
    if (f.isWriting())
        conditions->writeXML(f.xml());
    else if (const Xml list = f.xml().child("conditions"); list && !conditions->parseXML(list))
        f.fail();
}

void ColumnHighlight::clear()
{
    TextHighlight::clear();
    alignment = border = kNaN;
}

void ColumnHighlight::describe(Fields& f)
{
    TextHighlight::describe(f);
    f.filled().attribute("alignment", alignment);
    f.filled().attribute("border", border);
}

}  // namespace fl
