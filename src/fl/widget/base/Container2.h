#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/display/Container.h"

namespace fl {

// A container with a context menu: the base of sheets and pop-ups.
class Container2 : public MnemonicControl<platform::Container>
{
    CLASS_NAME(Container2, platform::Container, "quorvane.fl.widget.Container2")
};

}  // namespace fl
