/*
 * Keeps an ordered list of shared column refs and a map of text properties. Adding, replacing and
 * finding a ref go through indexOfAttribute, which asks the held refs whether they equal the given
 * one. Lookup by name is separate and goes from exact to loose matches. Reading from XML empties
 * both containers first, so it replaces the selection and does not merge into it.
 */
#include "fl/data/ColumnSelection.h"

#include "fl/data/AttributeRef.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void ColumnSelection::addAttribute(const Ref<DataRef>& ref, int position)
{
    if (!containsAttribute(ref))
        addAttribute0(ref, position);
}

void ColumnSelection::addAttribute0(const Ref<DataRef>& ref, int position)
{
    if (!ref)
        return;
    // Any position outside the list means the end. With three columns, -1, 3 and 7 all append,
    // while 1 inserts and moves the columns at 1 and 2 up by one.
    const bool isInside = position >= 0 && position < getAttributeCount();
    attributes_->insert(isInside ? position : getAttributeCount(), ref);
}

void ColumnSelection::setAttribute(int position, const Ref<DataRef>& ref)
{
    // An equal ref at the position itself is replaced, and one behind it stays. With a, b, c,
    // setting c at 0 gives c, b, c, while setting a at 2 changes nothing.
    const int same = indexOfAttribute(ref);
    if (same >= 0 && same < position)
        return;
    if (position == getAttributeCount())
        attributes_->add(ref);
    else
        attributes_->at(position) = ref;
}

Ref<DataRef> ColumnSelection::getAttribute(int position) const
{
    // The lower bound matters to findAttribute, which passes on the -1 of a failed search and gets
    // none back.
    return position >= 0 && position < getAttributeCount() ? attributes_->at(position) : Ref<DataRef>();
}

int ColumnSelection::indexOfAttribute(const Ref<DataRef>& ref) const
{
    for (int i = 0; i < getAttributeCount(); ++i) {
        if (attributes_->at(i)->equals(ref))
            return i;
    }
    return -1;
}

int ColumnSelection::indexOfAttributeName(const Text& name, const Text& table) const
{
    if (!name)
        return -1;
    const auto find = [&](auto fits) {
        const auto found = std::find_if(attributes_->begin(), attributes_->end(), fits);
        return found == attributes_->end() ? -1 : int(found - attributes_->begin());
    };
    const auto qualifiedName = [](const Text& entity, const Ref<DataRef>& ref) {
        return entity.isFilled() ? entity + u"." + ref->getAttribute() : ref->getAttribute();
    };

    // Each pass runs over the whole list before a looser one starts, so a better match further
    // back wins over a weaker one in front. For "Orders.id" with table "Orders", a column "id"
    // without an entity is found first, then one whose entity is "Orders". Failing those, the
    // ref's own name is tried, then an attribute that itself reads "Orders.id", and last an
    // attribute "id" of any entity.
    int place = -1;
    if (table.isFilled())
        place = find([&](auto& ref) { return !ref->getEntity() && qualifiedName(table, ref) == name; });
    if (place < 0)
        place = find([&](auto& ref) { return qualifiedName(ref->getEntity(), ref) == name; });
    if (place < 0)
        place = find([&](auto& ref) { return ref->getName() == name; });
    if (place < 0)
        place = find([&](auto& ref) { return ref->getAttribute() == name; });
    const qsizetype dot = name.string().lastIndexOf(u'.');
    if (place < 0 && dot >= 0)
        place = find([&](auto& ref) { return ref->getAttribute() == name.view().mid(dot + 1); });
    return place;
}

void ColumnSelection::setProperty(const Text& name, const Text& value)
{
    Tool::putText(properties_, name, value);
}

void ColumnSelection::clear()
{
    attributes_->clear();
    properties_->clear();
}

bool ColumnSelection::equals(const Value& other) const
{
    const Ref<ColumnSelection> selection = other.object<ColumnSelection>();
    // Passing both ends makes lists of different length unequal and keeps the comparison from
    // running past the shorter one.
    return selection && std::equal(attributes_->begin(), attributes_->end(), selection->attributes_->begin(),
                                   selection->attributes_->end(),
                                   [](const Ref<DataRef>& a, const Ref<DataRef>& b) { return a->equals(b); });
}

Text ColumnSelection::toText() const
{
    QStringList names;
    for (const Ref<DataRef>& ref : *attributes_)
        names << ref->toString().string();
    return Text(names.join(u','));
}

bool ColumnSelection::parseXML(const Xml& element)
{
    clear();
    return XMLCloneable::parseXML(element);
}

void ColumnSelection::describe(Fields& f)
{
    f.plainElement("ColumnSelection");
    f.required().items("dataRef", attributes_, AttributeRef::kClass);
    f.entries("property", "name", "value", properties_);
}

}  // namespace fl
