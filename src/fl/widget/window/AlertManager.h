#pragma once

#include "fl/control/Alerts.h"

namespace platform {
class DisplayObject;
}

namespace fl {

// Shows what `AlertManager` is asked to. The touch client puts its own dialogs here.
class MessageDialogs : public Installed<MessageDialogs>
{
public:
    virtual void alert(const Text& message, const Text& title, const Text& level,
                       platform::DisplayObject* parent, const Callback<int>& answered);
    virtual void confirm(const Text& message, bool cancelable, const Callback<int>& answered,
                         platform::DisplayObject* parent, double level);
    virtual void progress(const Text& message, const Callback<int>& answered, platform::DisplayObject* parent,
                          bool isViewer);

protected:
    ~MessageDialogs() = default;
};

// The one entry for messages and questions, and the rules for names that users give. Answers are codes of
// `Answer` and come later.
struct AlertManager
{
    // Kinds of names. None, and any other text, stands for assemblies, folders and the like.
    static constexpr char16_t SHEET_NAME[] = u"sheet_name";
    static constexpr char16_t TABLE_NAME[] = u"table_name";
    static constexpr char16_t COLUMN_NAME[] = u"column_name";

    // The catalogue keys of the messages about names: who checks names fetches them.
    static const List<Text>& ids();

    // The level is "error" or "info".
    static void alert(const Text& message, const Text& title = u"Error", const Text& level = u"error",
                      platform::DisplayObject* parent = nullptr, const Callback<int>& answered = {});
    // No and Yes, and Cancel when cancelable; for the message level OVERRIDE Cancel, Refresh and Override.
    // Cancel answers nothing.
    static void confirm(const Text& message, bool cancelable = false, const Callback<int>& answered = {},
                        platform::DisplayObject* parent = nullptr, double level = -1);
    static void progress(const Text& message, const Callback<int>& answered = {},
                         platform::DisplayObject* parent = nullptr, bool isViewer = true);

    // None of the characters that a name never has.
    static bool isValidName(const Text& name, bool colonForbidden, bool blankAllowed = false);
    // A refused name shows which rule it broke.
    static bool isValidIdentifier(const Text& name, bool strict, bool showAlert = true,
                                  bool blankAllowed = false, const Text& kind = {});

    // From now on the server's messages come here, too.
    static void serveMessages();
};

}  // namespace fl
