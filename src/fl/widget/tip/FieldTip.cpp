#include "fl/widget/tip/FieldTip.h"

#include "platform/text/TextField.h"

namespace fl {

Text tipOf(const platform::TextField& field, const Text& fixed)
{
    if (fixed)
        return fixed;
    const bool isWhole = !field.isCut() && field.textWidth() <= field.width();
    return isWhole || field.isMasked() ? Text() : Text(field.text().string().toHtmlEscaped());
}

}  // namespace fl
