#include "fl/data/ws/ColumnRef.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

Text ColumnRef::toView() const
{
    if (view_)
        return view_;
    return alias_.isFilled() ? alias_ : WrapperRef::toView();
}

void ColumnRef::setAlias(const Text& alias)
{
    const Text trimmed = Tool::trimString(alias);
    alias_ = trimmed.isFilled() && !(trimmed == getAttribute()) ? trimmed : Text();
}

void ColumnRef::setWidth(int width)
{
    if (width >= 1)
        width_ = width;
}

void ColumnRef::clear()
{
    WrapperRef::clear();
    alias_ = {};
    width_ = 1;
    visible_ = sql_ = true;
    dtype_ = XSchema::STRING;
}

void ColumnRef::describe(Fields& f)
{
    f.required("invalid column ref found").element("dataRef");
    describeAttributes(f);
    f.strict().object("dataRef", ref_);
    f.child("alias", alias_);
    f.child("caption", caption_);
    f.child("view", view_);
}

void ColumnRef::describeAttributes(Fields& f)
{
    f.attribute("width", width_, 1);
    f.unlessFalse().attribute("visible", visible_);
    f.unlessFalse().attribute("valid", valid_);
    f.unlessFalse().attribute("sql", sql_);
    f.attribute("dataType", dtype_, XSchema::STRING);
}

}  // namespace fl
