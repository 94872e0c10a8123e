#pragma once

#include "fl/Platform.h"

namespace platform {
class TextField;
}

namespace fl {

// The fixed tip of a control, or else the text of its field where that doesn't show whole: as markup, which
// all tips are. A password has none.
Text tipOf(const platform::TextField& field, const Text& fixed);

}  // namespace fl
