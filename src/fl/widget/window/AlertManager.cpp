/*
 * Passes messages and questions on to the installed dialogs, and checks names that users choose.
 * `AlertManager` calls `MessageDialogs::get()`, whose own methods hand over to
 * `NativeAlertManager` unless a derived class overrides them. A name check looks for the first
 * broken rule, gets a catalogue key for it and can show that text through the same `alert`.
 * `ServerMessages` lets messages from the server take this path too, once
 * `listenForServerMessages` has installed it.
 */
#include "fl/widget/window/AlertManager.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/widget/window/Alert2.h"
#include "fl/widget/window/NativeAlertManager.h"

namespace fl {

void MessageDialogs::alert(const Text& message, const Text& title, const Text& level,
                           platform::DisplayObject* parent, const Callback<int>& answered)
{
    NativeAlertManager::alert(message, title, level, parent, answered);
}

void MessageDialogs::confirm(const Text& message, bool cancelable, const Callback<int>& answered,
                             platform::DisplayObject* parent, double level)
{
    NativeAlertManager::confirm(message, cancelable, answered, parent, level);
}

void MessageDialogs::progress(const Text& message, const Callback<int>& answered,
                              platform::DisplayObject* parent, bool isViewer)
{
    NativeAlertManager::progress(message, answered, parent, isViewer);
}

void MessageDialogs::withdraw(const Text& message)
{
    NativeAlertManager::withdraw(message);
}

void AlertManager::alert(const Text& message, const Text& title, const Text& level,
                         platform::DisplayObject* parent, const Callback<int>& answered)
{
    MessageDialogs::get().alert(message, title, level, parent, answered);
}

void AlertManager::confirm(const Text& message, bool cancelable, const Callback<int>& answered,
                           platform::DisplayObject* parent, double level)
{
    MessageDialogs::get().confirm(message, cancelable, answered, parent, level);
}

void AlertManager::progress(const Text& message, const Callback<int>& answered,
                            platform::DisplayObject* parent, bool isViewer)
{
    MessageDialogs::get().progress(message, answered, parent, isViewer);
}

// ---- Names.

namespace {

// Colon and blank are missing here because both name checks treat them separately. The other three
// lists matter just for names that aren't strict.
constexpr QStringView kForbidden = u"\\/*?\"<>|.'&%,`~!@#=-+(){}[]^;";
constexpr QStringView kForbiddenInSheets = u"%^\\\"'/<";
constexpr QStringView kMoreInColumns = u"%$# ";
constexpr QStringView kMoreElsewhere = u" $-&@+";

struct NameRules
{
    bool strict;
    bool blankAllowed;
    Text kind;

    bool isSheet() const { return kind == AlertManager::SHEET_NAME; }
    bool isColumn() const { return kind == AlertManager::COLUMN_NAME || kind == AlertManager::TABLE_NAME; }

    // Goes from the general rule to the exceptions. Plain characters pass, except a digit at the
    // start; a blank passes anywhere if allowed; a strict name gets nothing more. So "1a" fails
    // when strict and passes otherwise.
    bool accepts(QChar c, bool isFirst) const
    {
        const bool isDigit = c >= u'0' && c <= u'9';
        const bool isPlain = c != u':' && c != u' ' && !kForbidden.contains(c);
        if (isPlain && !(isFirst && isDigit))
            return true;
        if (c == u' ' && blankAllowed)
            return true;
        if (strict)
            return false;
        if (isDigit)
            return true;
        // Comes before the test for the first character, so a column that isn't strict may begin
        // with one of these: "#x" passes.
        if (isColumn())
            return kMoreInColumns.contains(c);
        // A sheet name, or one of another named kind, has to begin with a plain character or a
        // digit: the sheet "a-b" passes, "-b" doesn't. Without a kind, "-b" passes as well.
        if (isFirst && kind)
            return false;
        return isSheet() ? !kForbiddenInSheets.contains(c) : kMoreElsewhere.contains(c);
    }

    // The key of the message about a character, and the text that fills its placeholder.
    std::pair<Text, Text> complaint(const Text& name, int at) const
    {
        // Past the start, the message for sheets and columns names just the character, "/" for
        // "a/b"; other kinds show the whole name.
        if (at > 0) {
            if (isSheet() || isColumn())
                return {u"designer.property.invalidNameChar", Text(name.view().mid(at, 1))};
            return {u"designer.property.anyCharError", name};
        }
        // At the start, the message depends on `strict`, because a digit is allowed there just
        // when the name isn't strict.
        if (isColumn())
            return {strict ? Text(u"designer.property.colTabStartCharError")
                           : Text(u"designer.property.colTabStartCharDigitError"),
                    name};
        return {strict ? Text(u"designer.property.startCharError")
                       : Text(u"designer.property.startCharDigitError"),
                name};
    }
};

// The message about what is wrong with a name; none when nothing is.
std::pair<Text, Text> complaintAbout(const Text& name, const NameRules& rules)
{
    if (!name.isFilled())
        return {u"designer.property.emptyNullError", {}};
    // In a sheet name that isn't strict, these characters pass one by one after the start, but
    // together they end a CDATA section in XML.
    if (name.view().contains(u"]]>"))
        return {u"designer.property.charSequenceError", {}};
    for (int i = 0; i < name.length(); ++i) {
        if (!rules.accepts(name.at(i), i == 0))
            return rules.complaint(name, i);
    }
    return {};
}

}  // namespace

const List<Text>& AlertManager::ids()
{
    // Holds the keys that `complaintAbout` can return and the title of its alert. A new complaint
    // needs its key here, or panes that rely on this list miss its text.
    static const List<Text>& ids = *new List<Text>(listOf<Text>(
        {u"Error", u"designer.property.emptyNullError", u"designer.property.charSequenceError",
         u"designer.property.colTabStartCharDigitError", u"designer.property.colTabStartCharError",
         u"designer.property.startCharDigitError", u"designer.property.startCharError",
         u"designer.property.anyCharError", u"designer.property.invalidNameChar"}));
    return ids;
}

// Looks at single characters, not at their position or the length: an empty name passes, and so
// does one that begins with a digit. `isValidIdentifier` is the stricter check.
bool AlertManager::isValidName(const Text& name, bool colonForbidden, bool blankAllowed)
{
    return std::none_of(name.string().begin(), name.string().end(), [&](QChar c) {
        return kForbidden.contains(c) || (colonForbidden && c == u':') || (!blankAllowed && c == u' ');
    });
}

bool AlertManager::isValidIdentifier(const Text& name, bool strict, bool showAlert, bool blankAllowed,
                                     const Text& kind)
{
    // An empty key means that there is nothing to complain about. Otherwise the result is returned
    // without waiting for the alert to be closed.
    const auto [key, filling] = complaintAbout(name, {strict, blankAllowed, kind});
    if (!key)
        return true;
    if (showAlert)
        alert(ContextManager::getString(key, filling), ContextManager::getString(u"Error"));
    return false;
}

// ---- What the server says.

namespace {

// Translates the server's interface into calls of `AlertManager`. There is no parent to stand
// over, questions have no Cancel, and names are checked without a kind.
class ServerMessages : public Alerts
{
public:
    void alert(const Text& message, const Text& title, const Text& icon,
               const Callback<int>& answered) override
    {
        AlertManager::alert(message, title, icon, nullptr, answered);
    }
    void confirm(const Text& message, const Callback<int>& answered, double level) override
    {
        AlertManager::confirm(message, false, answered, nullptr, level);
    }
    void progress(const Text& message, const Callback<int>& answered, bool isViewer) override
    {
        AlertManager::progress(message, answered, nullptr, isViewer);
    }
    void trap(const Text& message, const Callback<int>& answered) override
    {
        // Not undoable, so the user gets Yes and No, and the message appears as the detail under
        // the question.
        TrapAlert::show(answered, false, message);
    }
    bool isValidIdentifier(const Text& name, bool strict, bool alert, bool blank) override
    {
        return AlertManager::isValidIdentifier(name, strict, alert, blank);
    }
};

}  // namespace

void AlertManager::listenForServerMessages()
{
    // Static, because `Alerts` is given a pointer that has to stay valid after this call. Calling
    // it again installs the same object.
    static ServerMessages messages;
    Alerts::install(&messages);
}

}  // namespace fl
