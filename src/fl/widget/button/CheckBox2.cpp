/*
 * Focuses and toggles the box on its action, and supplies its skin.
 */
#include "fl/widget/button/CheckBox2.h"

#include "fl/skins/MarkSkins.h"

namespace fl {

void CheckBox2::actionPerformed(Event*)
{
    setFocus();
    toggle();
}

Ref<platform::Skin> CheckBox2::makeSkin() const
{
    return make<CheckBoxSkin>();
}

}  // namespace fl
