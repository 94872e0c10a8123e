#include "mobile/skins/GlassyCalloutSkin.h"

#include "platform/display/Stage.h"

namespace mobile {

platform::Size GlassyCalloutSkin::arrowSize() const
{
    switch (platform::Stage::current()->density()) {
        case 480:
            return {104, 52};
        case 320:
            return {76, 38};
        case 240:
            return {52, 26};
        default:
            return {36, 18};
    }
}

}  // namespace mobile
