#include "fl/data/vs/output/RangeOutputVSAssemblyInfo.h"

#include "fl/util/Boxed.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void RangeOutputVSAssemblyInfo::describe(Fields& f)
{
    OutputVSAssemblyInfo::describe(f);
    f.attribute("face", face_);
    f.attribute("gradient", isGradient_);
    f.filled().real().attribute("value", value_);
    f.filled().real().attribute("max", max_);
    f.filled().real().attribute("min", min_);
    f.filled().real().attribute("majorInc", majorInc_);
    f.filled().real().attribute("minorInc", minorInc_);
    describePixels(f);
    f.filled().child("maxValue", maxValue_);
    f.filled().child("minValue", minValue_);
    f.filled().child("majorIncValue", majorIncValue_);
    f.filled().child("minorIncValue", minorIncValue_);
    f.list("rangeValues", "rangeValue", rangeValues_);
    f.list("rangeColorsValue", "rangeColor", colorsValue_);

    f.received().real().list("ranges", "rangeValue", ranges_);
    f.received().list("rangeColors", "rangeColor", colors_);
}

Text RangeOutputVSAssemblyInfo::toText() const
{
    return OutputVSAssemblyInfo::toText() +
           Tool::bracketed({maxValue_, minValue_, majorIncValue_, minorIncValue_, face_, rangeValues_, max_,
                            min_, majorInc_, minorInc_, ranges_, colorsValue_, boxed(getPixelOffset()),
                            boxed(getPixelSize())});
}

void GaugeVSAssemblyInfo::describe(Fields& f)
{
    RangeOutputVSAssemblyInfo::describe(f);
    f.attribute("labelVisible", hasLabels_);
}

Text GaugeVSAssemblyInfo::toText() const
{
    return RangeOutputVSAssemblyInfo::toText() + Tool::bracketed({isLabelVisible()});
}

void StyledRangeOutput::describe(Fields& f)
{
    RangeOutputVSAssemblyInfo::describe(f);
    f.attribute("style", style_);
}

Text StyledRangeOutput::toText() const
{
    return RangeOutputVSAssemblyInfo::toText() + Tool::bracketed({style_});
}

}  // namespace fl
