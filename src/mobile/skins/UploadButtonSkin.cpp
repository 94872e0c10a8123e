#include "mobile/skins/UploadButtonSkin.h"

#include "platform/display/SkinnedComponent.h"

namespace mobile {

void UploadButtonSkin::createChildren()
{
    ButtonSkin::createChildren();
    setMinWidth(21);
    setMinHeight(21);
    host()->setStyle(u"cornerRadius", 6);
    host()->setStyle(u"leftRadius", 0);
}

}  // namespace mobile
