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
    // The id of a session that is already open.
    Text sessionId;
    Text userName;
    Text password;
    Ref<fl::ViewsheetEntry> viewsheetEntry;
    // Parameters of the viewsheet. Several values of one parameter are written as ^[East,West]^.
    Ref<fl::ItemMap> params;

    // Nothing for an address of another kind.
    static std::optional<DeepLink> parse(const Text& address);

    // The steps of parsing. Escapes are decoded before the text is split, so an escaped "&" splits it as
    // well.
    static Text decodeURL(const Text& text);
    // From each name to the list of its values.
    static Ref<fl::SimpleMap> getParameterMap(const Text& text);
    // "/path" and "path" name a viewsheet for everybody, "user/path" a private one of that user.
    static Ref<fl::ViewsheetEntry> createViewsheetEntry(const Text& value);
};

}  // namespace mobile
