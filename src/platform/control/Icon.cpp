#include "platform/control/Icon.h"

#include "platform/display/Drawing.h"

namespace platform {

Icon::Icon(const Value& source)
{
    setTakesPointer(false);
    setSmooth(true);
    setSource(source);
}

void Icon::measure()
{
    Picture::measure();
    const double size = styleNumber(u"iconSize");
    if (dynamic_cast<const DrawingView*>(content()) && !std::isnan(size))
        setMeasured(size, size);
}

void Icon::updateDisplayList(double width, double height)
{
    Picture::updateDisplayList(width, height);
    if (auto* drawing = dynamic_cast<DrawingView*>(content()))
        drawing->setTint(styleNumber(u"color"));
}

}  // namespace platform
