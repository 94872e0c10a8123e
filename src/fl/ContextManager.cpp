/*
 * Holds the state of the one running session: addresses, values, texts, fonts and the root object.
 * Static methods read and change a single shared Session, so a change is seen by all callers at
 * once. Texts are looked up in the catalogue from the server, then among a few built-in ones, and
 * their placeholders are filled by Formatter. Questions about the browser are answered from
 * session values, those about modes from the program's start parameters.
 */
#include "fl/ContextManager.h"

#include "fl/AppHost.h"
#include "fl/util/SimpleMap.h"
#include "fl/util/Texts.h"
#include "platform/store/SharedStore.h"

#include <unordered_map>
#include <unordered_set>

namespace fl {

namespace {

struct Session
{
    Text uri;
    Text sessionId;
    platform::Record values;
    platform::Record transients;
    std::unordered_map<Text, Text> catalogue;
    std::unordered_set<Text> processed;
    Ref<Object> root;
    List<Text> fonts;
    List<Text> userFormats;
};

// What may have to be said before a server has sent its texts. Other keys are plain words.
Text ownText(const Text& key)
{
    // Apostrophes are doubled because getString sends these texts through format, where a single
    // one would begin a quotation.
    static const std::unordered_map<Text, Text> texts{
        {u"mobile.exit.confirm", u"Leave the app?"},
        {u"mobile.serverSetting.edit", u"Enter a whole address, such as http://example.com/."},
        {u"mobile.serverSetting.repository", u"Choose a server first."},
        {u"viewer.flash.common.communicateError",
         u"The server can''t be reached. Check your connection and try again."},
        {u"viewer.flash.common.communicateErrorRetry", u"The server can''t be reached. Try again?"},
        {u"viewer.flash.common.retry", u"Try Again"},
        {u"viewer.flash.common.waitingOnServer", u"Waiting for the server ..."},
        {u"viewer.flash.invalidMapNode", u"The server gave an answer that this app doesn''t know."},
    };
    const auto found = texts.find(key);
    return found == texts.end() ? key : found->second;
}

Session& session()
{
    // Made on first use and kept until the program ends.
    static Session instance;
    return instance;
}

bool isBrowser(const Text& name)
{
    return ContextManager::get(u"browserType") == Value(name);
}

bool isStartedWith(const Text& parameter)
{
    return AppHost::get().startParameter(parameter) == u"true";
}

// Fills the placeholders of one pattern.
class Formatter
{
public:
    Formatter(const Text& pattern, const std::vector<Value>& arguments)
        : pattern_(pattern), arguments_(arguments)
    {}

    // Goes through the pattern once, with two states: inside quotes and inside a placeholder. "{0}
    // of {1}" with 3 and 7 gives "3 of 7", and "can''t" gives "can't". An invalid pattern is
    // returned whole and unfilled, with a trace.
    Text run()
    {
        const QStringView view = pattern_.view();
        for (qsizetype i = 0; i < view.size(); ++i) {
            // Pairs must be tested before take, which would see two quotation marks and drop both.
            if (view[i] == u'\'' && i + 1 < view.size() && view[i + 1] == u'\'') {
                (isInside_ ? placeholder_ : output_) += u'\'';
                ++i;
            } else if (!take(view[i])) {
                return invalid();
            }
        }
        if (isInside_)
            return invalid();
        // An open quotation is only traced; the text produced so far is still used.
        if (isQuoted_)
            report();
        return Text(output_);
    }

private:
    // The result is false when the pattern is not valid.
    bool take(QChar unit)
    {
        // The mark itself isn't output. Between two marks braces are plain text, so "'{0}'" gives
        // "{0}". A mark inside a placeholder makes the pattern invalid.
        if (unit == u'\'') {
            isQuoted_ = !isQuoted_;
            return !isInside_;
        }
        if (isInside_ && unit == u'}') {
            isInside_ = false;
            return fill();
        }
        if (!isQuoted_ && !isInside_ && unit == u'{') {
            isInside_ = true;
            placeholder_.clear();
        } else {
            (isInside_ ? placeholder_ : output_) += unit;
        }
        return true;
    }

    bool fill()
    {
        const Text number = Tool::trimString(Text(placeholder_));
        const double index = platform::readInt(number);
        // Writing the number back rejects other spellings: "{01}" is invalid because 1 is written
        // "1", while "{ 1 }" passes since it was trimmed.
        if (std::isnan(index) || platform::numberText(index) != number)
            return false;
        // An index without an argument doesn't make the pattern invalid. With two arguments, "{2}"
        // is traced, the text of an empty Value takes its place, and the rest is filled as usual.
        const bool isGiven = index >= 0 && index < double(arguments_.size());
        if (!isGiven)
            report();
        output_ += textOf(isGiven ? arguments_[std::size_t(index)] : Value()).string();
        return true;
    }

    Text invalid() const
    {
        report();
        return pattern_;
    }
    void report() const { trace(u"invalid string to be formatted found: " + pattern_); }

    Text pattern_;
    // Only a reference, so the arguments must live until run has returned.
    const std::vector<Value>& arguments_;
    QString output_;
    QString placeholder_;
    bool isQuoted_ = false;
    bool isInside_ = false;
};

}  // namespace

Text ContextManager::getUri()
{
    return session().uri;
}

void ContextManager::setUri(const Text& uri)
{
    session().uri = uri;
}

Text ContextManager::getSessionId()
{
    return session().sessionId;
}

void ContextManager::setSessionId(const Text& id)
{
    // Separate from the value under "sessionID", which getUploadUri appends; setting one leaves
    // the other as it was.
    session().sessionId = id;
}

Text ContextManager::getUploadUri()
{
    return isIE() ? getUri() : getUri() + get(u"sessionID").text();
}

Text ContextManager::getResourceUri(const Text& name)
{
    // A new vstimestamp changes the address, so a cache that goes by address won't answer with the
    // older resource.
    return getUri() + u"?op=Resource&name=" + name + u"&timestamp=" + textOf(get(u"vstimestamp"));
}

Value ContextManager::get(const Text& key)
{
    // A lasting value hides a transient one under the same key.
    const Value value = session().values.get(key.view());
    return value ? value : session().transients.get(key.view());
}

void ContextManager::put(const Text& key, const Value& value, bool transient)
{
    if (!key)
        return;
    // The font goes to the application as well as into the session, whether or not the value is
    // transient.
    if (key == u"fontFamily")
        AppHost::get().setFontFamily(value.text());
    (transient ? session().transients : session().values).put(key, value);
}

void ContextManager::remove(const Text& key)
{
    session().values.remove(key.view());
}

Text ContextManager::getString(const Text& key, const Value& a, const Value& b, const Value& c)
{
    if (!key)
        return {};
    std::vector<Value> arguments;
    // Lists are spread out and empty values are skipped, so later arguments move up: an empty a
    // and a b of 5 make 5 the argument {0}. A list of two in a fills {0} and {1}, and b then
    // becomes {2}.
    for (const Value* group : {&a, &b, &c}) {
        if (const Ref<ValueList> list = group->list())
            arguments.insert(arguments.end(), list->begin(), list->end());
        else if (*group)
            arguments.push_back(*group);
    }
    const auto found = session().catalogue.find(key);
    // A catalogue entry without a text counts as unknown, as it does in hasString. The built-in
    // text is used then, or the key itself if there is none.
    const bool isKnown = found != session().catalogue.end() && found->second;
    return format(isKnown ? found->second : ownText(key), arguments);
}

Text ContextManager::format(const Text& pattern, const std::vector<Value>& arguments)
{
    return Formatter(pattern, arguments).run();
}

bool ContextManager::hasString(const Text& key)
{
    const auto found = session().catalogue.find(key);
    return found != session().catalogue.end() && found->second;
}

Text ContextManager::getCaption(const Text& keyOrName)
{
    // A name that isn't in the catalogue is returned untouched. Through getString it would be
    // treated as a pattern, and its apostrophes or braces could be lost.
    return hasString(keyOrName) ? getString(keyOrName) : keyOrName;
}

void ContextManager::putString(const Text& key, const Text& text)
{
    session().catalogue.insert_or_assign(key, text);
}

void ContextManager::putStrings(const SimpleMap& texts)
{
    for (const SimpleMap::Entry& entry : texts)
        putString(entry.key.text(), entry.value.text());
}

bool ContextManager::isStringProcessed(const Text& key)
{
    return session().processed.contains(key);
}

void ContextManager::setStringProcessed(const Text& key)
{
    session().processed.insert(key);
}

void ContextManager::clearStringProcessed()
{
    // The marks and the texts go together, so no key remains marked as processed after its text is
    // gone. Until new texts are put, getString falls back to the built-in ones.
    session().processed.clear();
    session().catalogue.clear();
}

Ref<platform::SharedStore> ContextManager::getShared()
{
    return platform::SharedStore::open(u"__quorvane__");
}

Ref<Object> ContextManager::getRoot()
{
    return session().root;
}

void ContextManager::setRoot(const Ref<Object>& root)
{
    session().root = root;
}

List<Text> ContextManager::getFonts()
{
    return session().fonts;
}

void ContextManager::setFonts(const List<Text>& fonts)
{
    session().fonts = fonts;
}

List<Text> ContextManager::getUserFormats()
{
    return session().userFormats;
}

void ContextManager::setUserFormats(const List<Text>& formats)
{
    session().userFormats = formats;
}

bool ContextManager::showCommError()
{
    // Errors are shown unless the value is the text "false"; a missing value leaves them on.
    return !(get(u"composer.comm.error") == Value(u"false"));
}

bool ContextManager::isIE()
{
    return isBrowser(u"IE");
}

bool ContextManager::isFirefox()
{
    return isBrowser(u"Firefox");
}

bool ContextManager::isChrome()
{
    return isBrowser(u"Chrome");
}

bool ContextManager::isOpera()
{
    return isBrowser(u"Opera");
}

bool ContextManager::isSafari()
{
    return isBrowser(u"Safari");
}

bool ContextManager::isDesktopHost()
{
    return get(u"desktopHost") == Value(u"true");
}

bool ContextManager::isLayoutMode()
{
    // The start parameter must be exactly "true"; a missing one or another spelling means no.
    return isStartedWith(u"LayoutMode");
}

bool ContextManager::isSingleMode()
{
    return isStartedWith(u"SingleMode");
}

bool ContextManager::isOstrel()
{
    return isStartedWith(u"ostrel");
}

}  // namespace fl
