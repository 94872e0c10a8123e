/*
 * Keeps the role bindings of a chart or measure next to its static frames. Clearing the styles
 * clears the roles first, and describing handles the four roles alike through one lambda.
 */
#include "fl/data/graph/ChartBindable.h"

#include "fl/data/graph/AbstractAestheticRef.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/util/Fields.h"

namespace fl {

ChartBindable::ChartBindable() = default;

ChartBindable::~ChartBindable() = default;

std::vector<Ref<AbstractAestheticRef>> ChartBindable::getAestheticFields() const
{
    std::vector<Ref<AbstractAestheticRef>> fields{colorField_, shapeField_, sizeField_, textField_};
    // Drops the unbound roles and keeps the order: with shape and text bound, the result is shape,
    // then text.
    std::erase(fields, Ref<AbstractAestheticRef>());
    return fields;
}

void ChartBindable::clearRoles()
{
    for (auto* field : {&colorField_, &shapeField_, &sizeField_, &textField_})
        field->reset();
}

void ChartBindable::clearStyles()
{
    clearRoles();
    // With 0, getEffectiveChartType falls back to rtype_, which is not reset here.
    chartType_ = 0;
    colorFrame_ = make<StaticColorFrame>();
    shapeFrame_ = make<StaticShapeFrame>();
    lineFrame_ = make<StaticLineFrame>();
    textureFrame_ = make<StaticTextureFrame>();
    sizeFrame_ = make<StaticSizeFrame>();
}

void ChartBindable::describeRoles(Fields& f)
{
    const auto describeRole = [&](const char* role, Ref<AbstractAestheticRef>& field) {
        // A role element that is missing or has no child creates no ref, so a field that is
        // already bound stays.
        if (f.isReading() && f.xml().child(role).firstElement())
            field = createAestheticRef();
        if (field)
            f.wrapped(role, *field);
    };
    describeRole("color", colorField_);
    describeRole("shape", shapeField_);
    describeRole("size", sizeField_);
    describeRole("text", textField_);
}

}  // namespace fl
