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

namespace {

void readColumn(const Xml& wrapper, Ref<DataRef>& column, const Text& complaint)
{
    const Xml element = wrapper.child("dataRef");
    if (!element)
        return;
    column = Ref<DataRef>(dynamic_cast<DataRef*>(Class2::newInstance(element.attributeBytes("class")).get()));
    if (!column || !column->parseXML(element))
        trace(complaint);
}

}  // namespace

void AssetVariable::describe(Fields& f)
{
    UserVariable::describe(f);
    f.kept().attribute("style", style_);
    f.child("tableAssembly", table_);
    f.sent().wrapped("valueAttribute", valueColumn_);
    f.sent().wrapped("labelAttribute", labelColumn_);
    if (f.isReading()) {
        readColumn(f.xml().child("valueAttribute"), valueColumn_, u"Failed to parse value attribute");
        readColumn(f.xml().child("labelAttribute"), labelColumn_, u"Failed to parse label attribute");
    }
}

}  // namespace fl
