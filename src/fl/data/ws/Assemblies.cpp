/*
 * Measures, copies, compares and stores the objects of a worksheet, whose name and size stand in a
 * separate info. `describe` opens the element and hands over to `describeContents`, where a
 * subclass calls its parent first and then adds its own children. Date ranges put one more step,
 * `describeRange`, between the info and the condition, so the order of the children is info,
 * range, condition.
 */
#include "fl/data/ws/Assemblies.h"

#include "fl/data/DataRef.h"
#include "fl/data/NamedGroupInfo.h"
#include "fl/data/ws/DateConditions.h"
#include "fl/data/ws/MirrorAssemblyInfos.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

Dimension larger(const Dimension& a, const Dimension& b)
{
    return {std::max(a.width, b.width), std::max(a.height, b.height)};
}

}  // namespace

AbstractAssembly::AbstractAssembly(const Ref<WSAssemblyInfo>& info, const Text& name) : info_(info)
{
    setName(name);
}

Dimension AbstractAssembly::getSize() const
{
    // The minimum is applied again here, as the info can also be sized directly or read from XML.
    // With a minimum of 1 x 2, a stored 1 x 1 gives 1 x 2. A stored 5 x 4 gives 2 x 1 when
    // collapsed, so the minimum height does not hold for a collapsed box.
    const Dimension size = larger(getMinimumSize(), info_->getSize());
    return info_->isIconized() ? Dimension(std::min(size.width, 2.0), 1) : size;
}

void AbstractAssembly::setSize(const Dimension& size)
{
    info_->setSize(larger(getMinimumSize(), size));
}

Ref<AbstractAssembly> AbstractAssembly::copyAssembly(const Text& name) const
{
    const Ref<AbstractAssembly> copy(static_cast<AbstractAssembly*>(clone().get()));
    copy->setName(name);
    copy->info_->setOuter(false);
    return copy;
}

bool AbstractAssembly::equals(const Value& other) const
{
    // Objects of different classes are equal here if their names are. A subclass that needs more
    // must override this, as `DefaultDateRangeAssembly` does.
    const auto assembly = other.object<AbstractAssembly>();
    return assembly && assembly->getName() == getName();
}

void AbstractAssembly::describe(Fields& f)
{
    f.element("assembly");
    describeContents(f);
}

void AbstractAssembly::describeContents(Fields& f)
{
    // The info is filled in place and not replaced, so a holder of it sees the values read.
    // Without the child element it stays as it was.
    if (f.isWriting())
        info_->writeXML(f.xml());
    else if (const Xml info = f.xml().child("assemblyInfo"))
        info_->parseXML(info);
}

Text DateRangeAssembly::toText() const
{
    return DateCondition::inRange(isNegated(), getName());
}

void DateRangeAssembly::describeContents(Fields& f)
{
    AbstractAssembly::describeContents(f);
    describeRange(f);
    // The getters and setters of the condition go straight to `condition_`, so it must not become
    // null.
    f.kept().wrapped("xConditionInfo", condition_);
}

DefaultDateRangeAssembly::DefaultDateRangeAssembly(const Text& name)
    : DateRangeAssembly(make<WSAssemblyInfo>(), name)
{}

bool DefaultDateRangeAssembly::isValid() const
{
    return range_ && range_->isValid();
}

bool DefaultDateRangeAssembly::equals(const Value& other) const
{
    const auto assembly = other.object<DefaultDateRangeAssembly>();
    return assembly && DateRangeAssembly::equals(other) && looseEquals(range_, assembly->range_);
}

void DefaultDateRangeAssembly::describeRange(Fields& f)
{
    f.kept().byClass().object("xCondition", range_);
}

MirrorDateRangeAssembly::MirrorDateRangeAssembly(const Text& name)
    : DateRangeAssembly(make<MirrorDateRangeAssemblyInfo>(), name)
{}

void AttachedAssembly::describe(Fields& f)
{
    f.plainElement("attachedAssembly");
    f.attribute("type", type_);
    f.kept().strict().wrapped("source", source_);
    f.kept().strict().object("dataRef", column_);
    f.kept().child("dataType", dataType_);
}

DefaultNamedGroupAssembly::DefaultNamedGroupAssembly(const Text& name)
    : AbstractAssembly(make<WSAssemblyInfo>(), name), groups_(make<NamedGroupInfo>())
{}

void DefaultNamedGroupAssembly::describeContents(Fields& f)
{
    AbstractAssembly::describeContents(f);
    f.kept().strict().object("namedGroupInfo", groups_);
    f.required().object("attachedAssembly", attached_);
}

bool AssemblyEntry::equals(const Value& other) const
{
    const auto entry = other.object<AssemblyEntry>();
    // The type does not count: two entries named "Sales" with types 1 and 2 are equal.
    return entry && entry->name_ == name_;
}

Text AssemblyEntry::toText() const
{
    return u"AssemblyEntry: [" + textOf(name_) + u"," + platform::numberText(type_) + u"]";
}

void AssemblyEntry::describe(Fields& f)
{
    f.plainElement("assetEntry");
    f.attribute("type", type_);
    f.emptyAsText().child("name", name_);
}

}  // namespace fl
