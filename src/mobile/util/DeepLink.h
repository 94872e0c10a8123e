#pragma once

#include "mobile/Platform.h"

#include <optional>

namespace fl {
class ItemMap;
class SimpleMap;
class ViewsheetEntry;
}  // namespace fl

namespace mobile {

// What another program or a page hands over when it opens this one: an address such as
//     quorvanemobile://viewsheet=/Sales/Overview&VSPARAM_region=East
struct DeepLink
{
    // Of a session that is open already.
    Text sessionId;
    Text userName;
    Text password;
    Ref<fl::ViewsheetEntry> viewsheetEntry;
    // Parameters of the viewsheet; one with several values reads ^[East,West]^.
    Ref<fl::ItemMap> params;

    // Nothing for an address of another kind.
    static std::optional<DeepLink> parse(const Text& address);

    // The steps of reading. Escapes are undone before the text is parted, so that an escaped "&" parts it
    // too.
    static Text decodeURL(const Text& text);
    // From each name to the list of its values.
    static Ref<fl::SimpleMap> getParameterMap(const Text& text);
    // "/path" and "path" name a viewsheet for all, "user/path" one of that user's own.
    static Ref<fl::ViewsheetEntry> createViewsheetEntry(const Text& value);
};

}  // namespace mobile
