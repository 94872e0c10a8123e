#pragma once

#include "fl/control/Alerts.h"
#include "fl/widget/base/DisplayNames.h"

namespace fl {

// Shows what `AlertManager` is asked to show. The touch client installs its own dialogs here.
class MessageDialogs : public Installed<MessageDialogs>
{
public:
    virtual void alert(const Text& message, const Text& title, const Text& level,
                       platform::DisplayObject* parent, const Callback<int>& answered);
    virtual void confirm(const Text& message, bool cancelable, const Callback<int>& answered,
                         platform::DisplayObject* parent, double level);
    virtual void progress(const Text& message, const Callback<int>& answered, platform::DisplayObject* parent,
                          bool isViewer);
    // Closes an alert that nobody has read, since there is nothing to do about it any more.
    virtual void withdraw(const Text& message);

protected:
    ~MessageDialogs() = default;
};

// All messages and questions go through here, and here are the rules for names that users choose. Answers are
// codes of `Answer` and come later.
struct AlertManager
{
    // Kinds of names. None, or any other text, stands for assemblies, folders and the like.
    static constexpr char16_t SHEET_NAME[] = u"sheet_name";
    static constexpr char16_t TABLE_NAME[] = u"table_name";
    static constexpr char16_t COLUMN_NAME[] = u"column_name";

    // The catalogue keys of the messages about names, for panes that check names.
    static const List<Text>& ids();

    // The level is "error" or "info".
    static void alert(const Text& message, const Text& title = u"Error", const Text& level = u"error",
                      platform::DisplayObject* parent = nullptr, const Callback<int>& answered = {});
    // Asks a question, with No and Yes and, if `cancelable`, Cancel. For the message level OVERRIDE, the
    // answers are Cancel, Refresh and Override.
    static void confirm(const Text& message, bool cancelable = false, const Callback<int>& answered = {},
                        platform::DisplayObject* parent = nullptr, double level = -1);
    static void progress(const Text& message, const Callback<int>& answered = {},
                         platform::DisplayObject* parent = nullptr, bool isViewer = true);

    // Whether a name is free of the characters that no name may have.
    static bool isValidName(const Text& name, bool colonForbidden, bool blankAllowed = false);
    // Whether a name follows the rules of its kind. If not, an alert can say which rule it broke.
    static bool isValidIdentifier(const Text& name, bool strict, bool showAlert = true,
                                  bool blankAllowed = false, const Text& kind = {});

    // Installs these dialogs for the server's messages, too.
    static void listenForServerMessages();
};

}  // namespace fl
