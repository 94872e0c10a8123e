#include "fl/data/ws/SortInfo.h"

#include "fl/util/Elements.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void SortRef::clear()
{
    WrapperRef::clear();
    order_ = XConstants::SORT_NONE;
}

void SortRef::describe(Fields& f)
{
    f.required("invalid sort type found").element("dataRef");
    f.attribute("order", order_);
    describeRef(f, "invalid dataRef found", "null sort ref found");
}

int SortInfo::getSortPosition(const Ref<DataRef>& ref) const
{
    return Tool::indexOf(sorts_, ref);
}

Ref<SortRef> SortInfo::getSort0(int index) const
{
    return index >= 0 && index < getSortCount() ? sorts_->at(index) : Ref<SortRef>();
}

void SortInfo::addSort(int position, const Ref<SortRef>& sort)
{
    removeSort(sort);
    const bool isInside = position >= 0 && position < getSortCount();
    sorts_->insert(isInside ? position : getSortCount(), sort);
}

void SortInfo::removeSort(const Ref<DataRef>& ref)
{
    if (const int position = getSortPosition(ref); position >= 0)
        sorts_->removeAt(position);
}

bool SortInfo::parseXML(const Xml& element)
{
    clear();
    return XMLCloneable::parseXML(element);
}

void SortInfo::describe(Fields& f)
{
    f.required("invalid sort info found").plainElement("sortInfo");
    if (f.isWriting())
        f.items("dataRef", sorts_);
    else if (f.isReading() && !Tool::parseChildren(f.xml(), sorts_))
        f.fail();
}

}  // namespace fl
