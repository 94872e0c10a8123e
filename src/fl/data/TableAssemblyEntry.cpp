/*
 * Moves a worksheet table's entry through XML and through a binary stream, and builds the text
 * that identifies it in a tree. The identifier is put together from the fields on first use and
 * then cached, so the fields have to be filled before anything asks for it.
 */
#include "fl/data/TableAssemblyEntry.h"

#include "fl/data/ToolTipContainer.h"
#include "fl/util/Fields.h"

namespace fl {

void TableAssemblyEntry::describe(Fields& f)
{
    f.element("TableAssemblyEntry");
    f.attribute("type", type_);
    f.pair("x", "y", position_);
    f.attribute("isAggregate", isAggregate_);
    f.attribute("isCondition", isCondition_);
    f.attribute("isSubquery", isSubquery_);
    f.child("name", name_);
    f.child("path", path_);
    f.kept().object("ToolTipContainer", container_);
}

bool TableAssemblyEntry::parseData(ByteReader& bytes)
{
    // A flag is true when what would follow it is absent.
    type_ = bytes.readInt32();
    // Nothing is reset here: a field marked absent keeps the value it had before.
    if (!bytes.readFlag()) {
        // Read in a statement of its own because C++ doesn't fix the order in which arguments are
        // evaluated; two reads inside the call could swap x and y.
        const double x = bytes.readInt32();
        position_ = Position(x, bytes.readInt32());
    }
    if (!bytes.readFlag())
        name_ = bytes.readText();
    if (!bytes.readFlag())
        path_ = bytes.readText();
    // These three flags are the values themselves and announce nothing that follows.
    isAggregate_ = bytes.readFlag();
    isCondition_ = bytes.readFlag();
    isSubquery_ = bytes.readFlag();
    if (!bytes.readFlag()) {
        container_ = make<ToolTipContainer>();
        container_->parseData(bytes);
    }
    return true;
}

const Text& TableAssemblyEntry::toIdentifier() const
{
    if (identifier_)
        return identifier_;

    const auto tip = [&](Text ToolTipContainer::*text) {
        return textOf(container_ ? (*container_).*text : Text());
    };
    // Name "T1", type 1 and path "p" give "T1^1^p"; an aggregate adds "^isAggregate^" and its tip.
    Text identifier = textOf(name_) + u"^" + platform::numberText(type_) + u"^" + textOf(path_);
    if (isAggregate_)
        identifier = identifier + u"^isAggregate^" + tip(&ToolTipContainer::aggregate);
    if (isCondition_)
        identifier = identifier + u"^isCondition^" + tip(&ToolTipContainer::condition);
    if (type_ == JOIN)
        identifier = identifier + u"^isJoin^" + tip(&ToolTipContainer::join);
    if (container_ && container_->isSourceDefined())
        identifier = identifier + u"^isSource^" + container_->source;
    return identifier_ = identifier;
}

bool TableAssemblyEntry::equals(const Value& other) const
{
    const auto entry = other.object<TableAssemblyEntry>();
    // The position counts here but isn't part of the identifier, so a table that was moved keeps
    // its identifier and yet differs from its earlier state.
    return entry && name_ == entry->name_ && looseEquals(container_, entry->container_) &&
           path_ == entry->path_ && position_ == entry->position_ && isAggregate_ == entry->isAggregate_ &&
           isCondition_ == entry->isCondition_ && platform::sameNumber(type_, entry->type_);
}

}  // namespace fl
