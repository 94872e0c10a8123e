/*
 * Holds the sorting and the top-N choice of a column's groups and moves both to and from XML. Each
 * parseXML() resets the object before describe() reads the element, so defaults stand in for what
 * is absent. Both refer to an aggregate by its position in a list kept elsewhere.
 */
#include "fl/data/adhoc/GroupOrder.h"

#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/adhoc/AggregateField.h"
#include "fl/util/Fields.h"

namespace fl {

using platform::sameNumber;

void OrderInfo::clear()
{
    type = XConstants::SORT_ASC;
    sortByCol = -1;
    interval = 1;
    option = XConstants::YEAR_DATE_GROUP;
    others = XConstants::GROUP_OTHERS;
    otherLabel = u"Others";
    orderValue = {};
    info.reset();
}

// The order may carry SORT_SPECIFIC as an extra bit. Only that bit is set or removed, so the
// direction stays, and repeating the call changes nothing. The number is a double and must become
// an integer for this.
void OrderInfo::setSpecific(bool specific)
{
    const std::int32_t bits = platform::toInt32(type);
    type = specific ? bits | XConstants::SORT_SPECIFIC : bits & ~XConstants::SORT_SPECIFIC;
}

// Only expert groups have conditions on columns; with other groups, or none, the answer is false.
bool OrderInfo::containsField(const Ref<DataRef>& field) const
{
    const auto* groups = as<ExpertNamedGroupInfo>(info);
    return groups && groups->containsField(field);
}

bool OrderInfo::equals(const Value& other) const
{
    const auto order = other.object<OrderInfo>();
    return order && sameNumber(type, order->type) && sameNumber(sortByCol, order->sortByCol) &&
           sameNumber(interval, order->interval) && sameNumber(option, order->option) &&
           sameNumber(others, order->others) && otherLabel == order->otherLabel &&
           orderValue == order->orderValue;
}

bool OrderInfo::parseXML(const Xml& element)
{
    // Named groups left from before must go, since describe() replaces them only when the element
    // has some.
    clear();
    return XMLCloneable::parseXML(element);
}

void OrderInfo::describe(Fields& f)
{
    f.required("invalid groupSort found").plainElement("groupSort");
    f.attribute("sort", type);
    f.attribute("sortByCol", sortByCol);
    f.real().attribute("interval", interval);
    f.attribute("option", option);
    f.attribute("others", others);
    f.attribute("orderValue", orderValue);
    // An empty label is written, too: without its element the groups could not be read again.
    f.required("invalid otherLabel found").within("otherLabel", [&] { f.text(otherLabel); });

    if (f.isWriting() && info)
        info->writeXML(f.xml());
    // While writing this stays empty and the method ends below. An element without named groups is
    // valid, but groups that can't be parsed fail the whole order.
    const Xml groups = f.isReading() ? f.xml().child("namedgroups") : Xml();
    if (!groups)
        return;
    info = XNamedGroupInfo::create(groups);
    if (!info->parseXML(groups))
        f.fail();
}

void TopNInfo::clear()
{
    index = -1;
    fld.reset();
    topN = 0;
    reverse = others = false;
}

Text TopNInfo::toText() const
{
    if (topN <= 0)
        return u"TopN(none)";
    return (reverse ? Text(u"Bottom ") : Text(u"Top ")) + platform::numberText(topN) + u" of " + textOf(fld);
}

// The aggregate isn't part of the XML, so the members are copied one by one. It is cloned as well,
// so the two objects don't share it.
Ref<Object> TopNInfo::clone() const
{
    const auto copy = make<TopNInfo>();
    copy->index = index;
    copy->fld = cloneOf(fld);
    copy->topN = topN;
    copy->reverse = reverse;
    copy->others = others;
    return copy;
}

bool TopNInfo::parseXML(const Xml& element)
{
    clear();
    return XMLCloneable::parseXML(element);
}

void TopNInfo::describe(Fields& f)
{
    f.required("invalid topn node found").plainElement("topn");
    // A variable, because attribute() is given something to bind to and no member holds this name.
    Text shortName = u"TopNInfo";
    f.sent().attribute("class", shortName);
    f.kept().filled().attribute("topN", topN);
    f.kept().attribute("topNReverse", reverse);
    f.kept().attribute("others", others);
    // After reading, this position alone tells the ranking aggregate; `fld` stays empty until
    // someone sets it.
    f.kept().filled().attribute("summaryColumn", index);
}

}  // namespace fl
