#include "platform/base/Recurring.h"

namespace platform {

Text sharedText(std::string_view utf8)
{
    static auto& texts = *new Recurring<Text>;
    return texts.get(utf8, &Text::fromUtf8);
}

}  // namespace platform
