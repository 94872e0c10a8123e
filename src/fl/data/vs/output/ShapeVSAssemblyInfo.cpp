#include "fl/data/vs/output/ShapeVSAssemblyInfo.h"

#include "fl/util/Boxed.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

void describeAnchor(Fields& f, const char* idName, Text& id, const char* sidesName, std::int32_t& sides)
{
    f.attribute(idName, id);
    if (f.isReading() || id)
        f.attribute(sidesName, sides);
}

}  // namespace

void ShapeVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    f.attribute("lineStyle", lineStyle_);
    f.attribute("shadow", hasShadow_);
    f.attribute("islocked", isLocked_);
    describePixels(f);
}

Text ShapeVSAssemblyInfo::toText() const
{
    return VSAssemblyInfo::toText() +
           Tool::bracketed({getLineStyle(), boxed(getPixelOffset()), boxed(getPixelSize())});
}

void LineVSAssemblyInfo::describe(Fields& f)
{
    ShapeVSAssemblyInfo::describe(f);
    f.attribute("beginStyle", beginStyle_);
    f.attribute("endStyle", endStyle_);
    f.pair("startPosX", "startPosY", startPos_);
    f.pair("endPosX", "endPosY", endPos_);
    describeAnchor(f, "startID", startID_, "startAnchor", startAnchor_);
    describeAnchor(f, "endID", endID_, "endAnchor", endAnchor_);
}

Text LineVSAssemblyInfo::toText() const
{
    return ShapeVSAssemblyInfo::toText() +
           Tool::bracketed({getBeginArrowStyle(), getEndArrowStyle(), boxed(startPos_), boxed(endPos_),
                            startID_, startAnchor_, endID_, endAnchor_});
}

double RectangleVSAssemblyInfo::getRoundCorner() const
{
    return std::isnan(roundCorner_.runtime) ? roundCorner_.design : roundCorner_.runtime;
}

void RectangleVSAssemblyInfo::describe(Fields& f)
{
    ShapeVSAssemblyInfo::describe(f);
    f.attribute("roundCorner", roundCorner_);
}

}  // namespace fl
