/*
 * Makes the view classes of lines, rectangles, ovals and annotations known to VSModule in two
 * calls.
 */
#include "fl/gui/vs/object/shape/ShapeViews.h"

#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/shape/VSAnnotationObj.h"

namespace fl {

void addShapeViews()
{
    VSModule::addViews<VSLineObj, VSRectangleObj, VSOvalObj>();
    VSModule::addViews<VSAnnotationObj, VSAnnotationLineObj, VSAnnotationRectangleObj>();
}

}  // namespace fl
