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
    // The address that every request goes to; none while no server is selected.
    static Text getUri();
    static void setUri(const Text& uri);
    static Text getSessionId();
    static void setSessionId(const Text& id);
    static Text getUploadUri();
    static Text getResourceUri(const Text& name);

    // Values of the session: "principal", "theme", "fontFamily" ... A transient value shows only while there
    // is no other under its key.
    static Value get(const Text& key);
    static void put(const Text& key, const Value& value, bool transient = false);
    static void remove(const Text& key);

    // The text of a key, its numbered placeholders filled; a key without a text stands for itself. Arguments
    // may be lists, none counts as no argument.
    static Text getString(const Text& key, const Value& a = {}, const Value& b = {}, const Value& c = {});
    // "It''s {0} of {1}". A pattern that is not valid comes back as it is.
    static Text format(const Text& pattern, const std::vector<Value>& arguments);
    static bool hasString(const Text& key);
    // The text of a key. What is none, such as a name that a user gave, is no pattern and stays as it is.
    static Text getCaption(const Text& keyOrName);
    static void putString(const Text& key, const Text& text);
    static void putStrings(const SimpleMap& texts);
    // Keys that the server was asked for, whether it had a text or not.
    static bool isStringProcessed(const Text& key);
    static void setStringProcessed(const Text& key);
    // Forgets them and every text.
    static void clearStringProcessed();

    // The client's own small store, or none when it can't be opened.
    static Ref<platform::SharedStore> getShared();

    static Ref<Object> getRoot();
    static void setRoot(const Ref<Object>& root);
    static List<Text> getFonts();
    static void setFonts(const List<Text>& fonts);
    static List<Text> getUserFormats();
    static void setUserFormats(const List<Text>& formats);

    // False when the server switched alerts about lost connections off.
    static bool showCommError();

    // Hosts of other editions; a touch client runs in none of them.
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
