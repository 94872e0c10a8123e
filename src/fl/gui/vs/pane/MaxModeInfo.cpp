/*
 * Writes the name, place and size to a plain record and reads them back under the same keys.
 */
#include "fl/gui/vs/pane/MaxModeInfo.h"

namespace fl {

Ref<Record> MaxModeInfo::getID() const
{
    // An unset place or size is written as the default one, so after parse() both are set.
    const Position pos = pos_.value_or(Position());
    const Dimension size = size_.value_or(Dimension());
    return recordOf(
        {{u"name", name_}, {u"x", pos.x}, {u"y", pos.y}, {u"width", size.width}, {u"height", size.height}});
}

void MaxModeInfo::parse(const Record& stored)
{
    name_ = stored.get(u"name").text().orElse(u"");
    pos_ = Position(stored.get(u"x").number(), stored.get(u"y").number());
    size_ = Dimension(stored.get(u"width").number(), stored.get(u"height").number());
}

}  // namespace fl
