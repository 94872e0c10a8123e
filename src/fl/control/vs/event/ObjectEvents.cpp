#include "fl/control/vs/event/ObjectEvents.h"

#include "fl/ContextManager.h"
#include "fl/util/Codings.h"

namespace fl {

AddAnnotationEvent::AddAnnotationEvent(const std::optional<Position>& position,
                                       const std::optional<Position>& offset, double type,
                                       const Text& content, const Text& baseAssembly, double row, double col)
{
    putPosition(position);
    putPosition(offset, u"ox", u"oy");
    putNumber(u"type", type);
    putObject(u"content", Tool::byteEncode(content, true));
    putObject(u"baseAssembly", baseAssembly);
    putNumber(u"row", row);
    putNumber(u"col", col);
}

GetHyperLinkInfoEvent::GetHyperLinkInfoEvent(const Text& assembly, double row, double col, const Value& path,
                                             bool isHighlight)
{
    putObject(u"assembly", assembly);
    putNumber(u"row", row);
    putNumber(u"col", col);
    putObject(u"dpath", path);
    putFlag(u"SingleMode", ContextManager::isSingleMode());
    putFlag(u"isHighlight", isHighlight);
}

}  // namespace fl
