/*
 * Names, orders and loads a column made of an entity and an attribute. Its XML passes through
 * describe in both directions. The binary form is read by parseData, which clears the column, lets
 * the virtual parseAttributes take the leading values, and reads the view last. What a subclass
 * adds in parseAttributes therefore stands between the formula and the view.
 */
#include "fl/data/AttributeRef.h"

#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"

namespace fl {

Text AttributeRef::getName() const
{
    const Text entity = getEntity();
    return entity ? entity + u"." + getAttribute() : getAttribute();
}

Text AttributeRef::getDataType() const
{
    return XSchema::STRING;
}

Text AttributeRef::toView() const
{
    if (caption_)
        return caption_;
    // The call names the class, so a subclass that overrides getName still gets entity and
    // attribute here, such as "Orders.id".
    return hasView() ? view_ : AttributeRef::getName();
}

Text AttributeRef::toString() const
{
    if (caption_)
        return caption_;
    const Text column = u"[" + attribute_ + u"]";
    return entity_ ? u"[" + entity_ + u"]." + column : column;
}

double AttributeRef::compareTo(const Value& other) const
{
    const Ref<DataRef> ref = other.object<DataRef>();
    if (!ref)
        return 1;
    const auto order = [](const Text& a, const Text& b) { return a == b ? 0 : a < b ? -1 : 1; };
    const int byEntity = order(entity_, ref->getEntity());
    return byEntity ? byEntity : order(attribute_, ref->getAttribute());
}

void AttributeRef::clear()
{
    entity_ = attribute_ = {};
}

void AttributeRef::describe(Fields& f)
{
    f.required("attrref node is invalid: ").element("dataRef");
    f.attribute("attribute", attribute_);
    f.attribute("caption", caption_);
    f.attribute("entity", entity_);
    f.kept().attribute("refType", refType_);
    f.attribute("formula", formula_);
    AbstractDataRef::describe(f);
}

bool AttributeRef::parseData(ByteReader& bytes)
{
    clear();
    parseAttributes(bytes);
    view_ = bytes.readText();
    return true;
}

void AttributeRef::parseAttributes(ByteReader& bytes)
{
    // A flag is true when what would follow it is absent.
    if (!bytes.readFlag())
        entity_ = bytes.readText();
    // The attribute and refType have no flag before them and are read in every case. The order of
    // the reads is the format, so moving one would misread all that follows.
    attribute_ = bytes.readText();
    refType_ = bytes.readInt32();
    if (!bytes.readFlag())
        caption_ = bytes.readText();
    if (!bytes.readFlag())
        formula_ = bytes.readText();
}

}  // namespace fl
