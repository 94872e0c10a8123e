#include "fl/data/vs/vslayout/PrintInfo.h"

#include "fl/util/Fields.h"

namespace fl {

PrintInfo::PrintInfo(const Text& paperType, const std::optional<Dimension>& size, double top, double left,
                     double bottom, double right, const Text& unit)
    : paperType_(paperType),
      size_(size),
      marginTop_(top),
      marginLeft_(left),
      marginBottom_(bottom),
      marginRight_(right),
      unit_(unit)
{}

std::optional<Dimension> PrintInfo::getSizeInPoints() const
{
    if (!size_)
        return {};
    double scale = 1;
    if (unit_ == INCHES)
        scale = INCH_POINT;
    else if (unit_ == MILLIMETRES)
        scale = INCH_POINT / INCH_MM;
    return Dimension(size_->width * scale, size_->height * scale);
}

void PrintInfo::describe(Fields& f)
{
    f.element("printInfo");
    f.real().pair("width", "height", size_);
    f.real().attribute("marginTop", marginTop_);
    f.real().attribute("marginLeft", marginLeft_);
    f.real().attribute("marginBottom", marginBottom_);
    f.real().attribute("marginRight", marginRight_);
    f.kept().real().attribute("headerFromEdge", headerFromEdge_);
    f.kept().real().attribute("footerFromEdge", footerFromEdge_);
    f.kept().attribute("pgStart", firstPage_);
    f.kept().child("paperType", paperType_);
    f.kept().child("unit", unit_);
}

}  // namespace fl
