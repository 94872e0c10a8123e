#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"

#include "fl/util/Fields.h"

namespace fl {

void AnnotationCellValue::describe(Fields& f)
{
    f.plainElement("cellValue");
    f.sent().attribute("type", type);
    // The type is read as a whole number: "" is 0, and "2x" isn't a number.
    if (f.isReading())
        type = f.xml().hasAttribute("type") ? platform::readWhole(f.xml().attributeBytes("type")) : kNaN;
    f.within("AnnotationCellValue", [&] {
        f.list("values", "value", values_);
        f.child("repRowIdx", repRowIdx_);
        f.child("splitIdx", splitIdx_, -1);
        f.child("isRowHeader", isRowHeader_);
        f.child("isColHeader", isColHeader_);
        f.always().child("colHeader", colHeader_);
        f.always().child("measureName", measureName_);
    });
}

void AnnotationVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    f.attribute("line", line_);
    f.attribute("rectangle", rectangle_);
    f.attribute("type", type_);
    f.attribute("row", row_);
    f.attribute("col", col_);
    f.attribute("lastDisplay", lastDisplay_);
    f.attribute("available", isAvailable_);
    f.whole().pair("relativeOffX", "relativeOffY", relativeOffset_);
    f.real().pair("scaleX", "scaleY", scalingRatio_);
    describePixels(f);
    f.object("cellValue", value_);
    bool isShown = isVisible();
    f.sent().child("ovisible", isShown);
}

void AnnotationRectangleVSAssemblyInfo::describe(Fields& f)
{
    RectangleVSAssemblyInfo::describe(f);
    f.attribute("content", content_);
}

}  // namespace fl
