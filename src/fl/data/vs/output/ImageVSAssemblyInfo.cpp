#include "fl/data/vs/output/ImageVSAssemblyInfo.h"

#include "fl/util/Boxed.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void ImageVSAssemblyInfo::describe(Fields& f)
{
    ClickableOutputVSAssemblyInfo::describe(f);
    f.child("image", image_);
    describePop(f);
    f.attribute("dynamic", isDynamic_);
    f.attribute("animateGIF", isAnimated_);
    f.attribute("islocked", isLocked_);
    describePixels(f);
    describeScale(f);
}

Text ImageVSAssemblyInfo::toText() const
{
    return ClickableOutputVSAssemblyInfo::toText() +
           Tool::bracketed(
               {getImageValue(), isDynamic_, boxed(getPixelOffset()), boxed(getPixelSize()), scaleText()});
}

}  // namespace fl
