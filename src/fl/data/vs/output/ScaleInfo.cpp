#include "fl/data/vs/output/ScaleInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void ScaleInfo::describeScale(Fields& f)
{
    const auto describeMargins = [&](Insets& margins) {
        f.attribute("left", margins.left);
        f.attribute("right", margins.right);
        f.attribute("top", margins.top);
        f.attribute("bottom", margins.bottom);
    };

    f.within("scaleInfo", [&] {
        Text serverName = u"quorvane.uql.viewsheet.internal.ScaleInfo";
        f.sent().attribute("class", serverName);
        f.attribute("scaleImage", scaleImage_);
        f.attribute("aspect", aspect_);
        f.attribute("tile", tile_);
        f.received().within("scale9", [&] { describeMargins(scale9_); });
        f.within("scale9Value", scale9Value_, describeMargins);
    });
}

Text ScaleInfo::scaleText() const
{
    return Tool::arrayToString(
        listOf<Value>({isScaleImage(), isMaintainAspectRatio(), isTile(), scale9_.toString()}), u", ");
}

}  // namespace fl
