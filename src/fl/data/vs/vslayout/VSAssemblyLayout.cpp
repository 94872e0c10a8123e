#include "fl/data/vs/vslayout/VSAssemblyLayout.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/util/Fields.h"

namespace fl {

void VSAssemblyLayout::scale(double factor)
{
    for (double* length : {&position_.x, &position_.y, &size_.width, &size_.height})
        *length *= factor;
}

void VSAssemblyLayout::describe(Fields& f)
{
    f.element("vsAssemblyLayout");
    f.attribute("x", position_.x, 0);
    f.attribute("y", position_.y, 0);
    f.attribute("width", size_.width, 0);
    f.attribute("height", size_.height, 0);
    f.attribute("doubleCalendar", isDoubleCalendar_);
    f.child("name", name_);
}

VSEditableAssemblyLayout::VSEditableAssemblyLayout(const Ref<VSAssemblyInfo>& info, const Text& name,
                                                   const Position& position, const Dimension& size)
    : VSAssemblyLayout(name, position, size), info_(info)
{}

void VSEditableAssemblyLayout::describe(Fields& f)
{
    VSAssemblyLayout::describe(f);
    f.byClass().object("assemblyInfo", info_);
}

}  // namespace fl
