#pragma once

#include "fl/Platform.h"

#include <vector>

namespace platform {
class SharedStore;
}

namespace fl {

class SimpleMap;

// The one session of a running client: the server, the login, values under text keys, and the catalogue of
// localised texts. Every text that the user reads is a key that went through `getString`.
class ContextManager
{
public:
    // The address that all requests go to; none while no server is selected.
    static Text getUri();
    static void setUri(const Text& uri);
    static Text getSessionId();
    static void setSessionId(const Text& id);
    static Text getUploadUri();
    static Text getResourceUri(const Text& name);

    // Values of the session, such as "principal", "theme" and "fontFamily". A transient value is found only
    // while there is no other one under its key.
    static Value get(const Text& key);
    static void put(const Text& key, const Value& value, bool transient = false);
    static void remove(const Text& key);

    // The text of a key, with its numbered placeholders filled in. A key without a text stands for itself. An
    // argument may be a list of several; one of none is left out.
    static Text getString(const Text& key, const Value& a = {}, const Value& b = {}, const Value& c = {});
    // Fills the placeholders of a pattern, such as "It''s {0} of {1}". An invalid pattern comes back as it
    // is.
    static Text format(const Text& pattern, const std::vector<Value>& arguments);
    static bool hasString(const Text& key);
    // The text of a key. Anything that isn't a key, such as a name that a user chose, comes back unchanged
    // and isn't treated as a pattern.
    static Text getCaption(const Text& keyOrName);
    static void putString(const Text& key, const Text& text);
    static void putStrings(const SimpleMap& texts);
    // Whether the server has been asked for this key, even if it had no text for it.
    static bool isStringProcessed(const Text& key);
    static void setStringProcessed(const Text& key);
    // Forgets these keys and all texts.
    static void clearStringProcessed();

    // The client's own small store, or null when it can't be opened.
    static Ref<platform::SharedStore> getShared();

    static Ref<Object> getRoot();
    static void setRoot(const Ref<Object>& root);
    static List<Text> getFonts();
    static void setFonts(const List<Text>& fonts);
    static List<Text> getUserFormats();
    static void setUserFormats(const List<Text>& formats);

    // Only answers, in spite of its name: false when the server has switched off alerts about lost
    // connections.
    static bool showCommError();

    // The hosts that other editions of the client run in. On a touch screen all of these are false.
    static bool isIE();
    static bool isFirefox();
    static bool isChrome();
    static bool isOpera();
    static bool isSafari();
    static bool isDesktopHost();
    static bool isLayoutMode();
    static bool isSingleMode();
    static bool isOstrel();
};

}  // namespace fl
