#include "fl/data/ws/ColumnInfo.h"

#include "fl/data/ws/AggregateRef.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/GroupRef.h"
#include "fl/data/ws/SortInfo.h"
#include "fl/util/Fields.h"

namespace fl {

ColumnInfo::ColumnInfo(const Ref<ColumnRef>& column, const Ref<SortRef>& sort, const Ref<GroupRef>& group,
                       const Ref<AggregateRef>& aggregate, const Text& assembly, const Text& header,
                       bool crosstab)
    : assembly_(assembly),
      header_(header),
      crosstab_(crosstab),
      column_(column),
      sort_(sort),
      group_(group),
      aggregate_(aggregate)
{}

Text ColumnInfo::getName() const
{
    return column_->getName();
}

Text ColumnInfo::getAlias() const
{
    return column_->getAlias();
}

void ColumnInfo::setAlias(const Text& alias)
{
    column_->setAlias(alias);
}

bool ColumnInfo::isVisible() const
{
    return column_->isVisible();
}

void ColumnInfo::setVisible(bool visible)
{
    column_->setVisible(visible);
}

int ColumnInfo::getWidth() const
{
    return column_->getWidth();
}

void ColumnInfo::setWidth(int width)
{
    column_->setWidth(width);
}

int ColumnInfo::getSortType() const
{
    return sort_ ? sort_->getOrder() : XConstants::SORT_NONE;
}

void ColumnInfo::setSortType(int order)
{
    if (order == XConstants::SORT_NONE)
        return sort_.reset();
    if (!sort_)
        sort_ = make<SortRef>(column_);
    sort_->setOrder(order);
}

bool ColumnInfo::equals(const Value& other) const
{
    const auto info = other.object<ColumnInfo>();
    return info && looseEquals(info->column_, column_);
}

Text ColumnInfo::toText() const
{
    QStringList texts;
    for (const Value& part : {Value(assembly_), Value(header_), Value(column_), Value(sort_), Value(group_),
                              Value(format_), Value(aggregate_)})
        texts += textOf(part).string();
    return u"ColumnInfo[" + Text(texts.join(QStringView(u", "))) + u"]";
}

namespace {

// The refs share one element name; their class tells them apart.
template <class T>
void describeRef(Fields& f, Ref<T>& ref)
{
    if (f.isWriting() && ref)
        ref->writeXML(f.xml());
    if (!f.isReading())
        return;
    ref.reset();
    for (const Xml& element : named(f.xml(), "dataRef")) {
        if (element.attributeBytes("class") != T::kClass.serverName())
            continue;
        ref = make<T>();
        if (!ref->parseXML(element))
            return f.fail();
    }
}

// Reads a ref without a class name. The flag before it is true when there is none.
template <class T>
Ref<T> readRef(ByteReader& bytes)
{
    if (bytes.readFlag())
        return {};
    const auto ref = make<T>();
    ref->parseData(bytes);
    return ref;
}

}  // namespace

void ColumnInfo::describe(Fields& f)
{
    f.required("invalid column info found").element("columnInfo", "classname");
    f.attribute("assembly", assembly_);
    f.attribute("header", header_);
    f.attribute("crosstab", crosstab_);
    describeRef(f, column_);
    describeRef(f, sort_);
    describeRef(f, group_);
    describeRef(f, aggregate_);
    f.child("format", format_);
}

bool ColumnInfo::parseData(ByteReader& bytes)
{
    assembly_ = bytes.readText();
    header_ = bytes.readText();
    crosstab_ = bytes.readFlag();
    column_ = readRef<ColumnRef>(bytes);
    if (!column_)
        column_ = make<ColumnRef>();
    sort_ = readRef<SortRef>(bytes);
    group_ = readRef<GroupRef>(bytes);
    aggregate_ = readRef<AggregateRef>(bytes);
    format_ = bytes.readText();
    return true;
}

bool ColumnInfoItemList::parseXML(const Xml& element)
{
    clear();
    if (!element.isElement()) {
        trace(u"node is invalid");
        return false;
    }
    setName(Text::fromUtf8(element.name()));
    for (const Xml& item : named(element, "columnInfo")) {
        const auto info = make<ColumnInfo>();
        if (!info->parseXML(item))
            return false;
        addItem(info);
    }
    return true;
}

Xml ColumnInfoItemList::writeXML(Xml parent) const
{
    Xml element = parent.append(getName().utf8().c_str());
    for (const Value& info : *toArray())
        info.object<ColumnInfo>()->writeXML(element);
    return element;
}

bool ColumnInfoItemList::parseData(ByteReader& bytes)
{
    clear();
    setName(bytes.readText());
    for (int left = bytes.readCount(3); left > 0; --left) {
        // A text may stand between the infos, and says nothing.
        if (!bytes.readFlag()) {
            bytes.readText();
            continue;
        }
        const auto info = make<ColumnInfo>();
        info->parseData(bytes);
        addItem(info);
    }
    return true;
}

}  // namespace fl
