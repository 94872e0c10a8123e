#include "fl/data/ws/AssetVariable.h"

#include "fl/ContextManager.h"
#include "fl/data/DataRef.h"
#include "fl/util/Fields.h"

namespace fl {

bool AssetVariable::equals(const Value& other) const
{
    const auto variable = other.object<AssetVariable>();
    return variable && UserVariable::equals(other) && style_ == variable->style_ &&
           table_ == variable->table_ && valueColumn_ == variable->valueColumn_ &&
           labelColumn_ == variable->labelColumn_;
}

Text AssetVariable::toText() const
{
    static const Text styles[] = {u"Text Input",    u"Combo Box",  u"List",
                                  u"Radio Buttons", u"Checkboxes", u"Date Combo Box"};
    const bool isKnown = style_ >= 0 && style_ < int(std::size(styles));
    return getName() + u"[" + (isKnown ? ContextManager::getString(styles[style_]) : Text()) + u"]";
}

void AssetVariable::describe(Fields& f)
{
    UserVariable::describe(f);
    f.kept().attribute("style", style_);
    f.child("tableAssembly", table_);
    f.kept().wrapped("valueAttribute", valueColumn_);
    f.kept().wrapped("labelAttribute", labelColumn_);
}

}  // namespace fl
