#include "fl/data/vs/TitleInfo.h"

#include "fl/util/Fields.h"

namespace fl {

Text TitleInfo::toText() const
{
    return textOf(titleValue) + u", " + textOf(titleVisibleValue);
}

void TitleInfo::describe(Fields& f)
{
    f.element("titleInfo");
    f.unlessFalse().attribute("titleVisibleValue", titleVisibleValue);
    f.child("titleValue", titleValue);

    f.received().unlessFalse().attribute("titleVisible", titleVisible);
    f.received().child("title", title);
}

}  // namespace fl
