/*
 * Keeps settings as bytes in the device's secure store, in two layers: `loadValue` and
 * `storeValue` move raw bytes, and the functions for texts, objects and passwords put their own
 * form on top. Writes pass through `storeValue`, which also tells the registered callback about a
 * failure. Passwords sit in one record for each login name, with the server's address as the key
 * inside, so that reading one depends on the server that is selected at that moment.
 */
#include "mobile/util/StoredSettings.h"

#include "fl/ContextManager.h"
#include "mobile/util/MobileConstants.h"
#include "platform/store/ObjectForm.h"
#include "platform/store/SecureStore.h"

namespace mobile::MobileTool {

namespace {

Callback<>& failureHeard()
{
    // Never destroyed, so that a write can still reach it while the program's other statics are
    // being torn down.
    static Callback<>& call = *new Callback<>;
    return call;
}

}  // namespace

QByteArray loadValue(const Text& key)
{
    return platform::SecureStore::own().get(key);
}

bool storeValue(const Text& key, const QByteArray& bytes, bool mayReplace)
{
    const bool isSaved = platform::SecureStore::own().put(key, bytes, mayReplace);
    // The callback is taken out before it runs. So it is called once, and may register a new one
    // itself.
    if (!isSaved)
        std::exchange(failureHeard(), {})();
    return isSaved;
}

bool canLoad()
{
    return platform::SecureStore::own().isReadable();
}

void whenStoringFails(Callback<> call)
{
    if (platform::SecureStore::own().hasFailed())
        call();
    else
        failureHeard() = std::move(call);
}

QByteArray getByteArray(const Text& text)
{
    const QByteArray utf8 = text.string().toUtf8().left(0xFFFF);
    if (utf8.isEmpty())
        return {};
    // High byte first: a text of 300 bytes begins with 1 and 44. The cut to 0xFFFF above keeps the
    // length within these two bytes.
    const char length[] = {char(utf8.size() >> 8), char(utf8.size())};
    return QByteArray(length, 2) + utf8;
}

Text loadStringValue(const Text& key)
{
    const QByteArray bytes = loadValue(key);
    Text text;
    if (!bytes.isEmpty())
        platform::guarded([&] { text = platform::ByteReader(bytes).readText(); });
    return text;
}

bool storeStringValue(const Text& key, const Text& text, bool mayReplace)
{
    return storeValue(key, getByteArray(text), mayReplace);
}

Value loadObjectValue(const Text& key)
{
    // Bytes that hold no readable object give an empty value, just like a missing key.
    return platform::readObjectForm(loadValue(key)).value_or(Value());
}

bool storeObjectValue(const Text& key, const Value& object, bool mayReplace)
{
    return storeValue(key, platform::objectForm(object), mayReplace);
}

Text getUserName()
{
    return loadStringValue(MobileConstants::LOGIN_NAME);
}

namespace {

constexpr QStringView kPasswords = u"password:";

Text passwordKey(const Text& name)
{
    return Text(kPasswords) + name;
}

// The passwords of a login name, keyed by server.
Ref<Record> passwordsOf(const Text& name)
{
    if (const Ref<Record> passwords = loadObjectValue(passwordKey(name)).record())
        return passwords;
    // Older versions stored them under the name alone. That key may also hold something else, such as a
    // setting, so only a record that is keyed by addresses counts.
    const Ref<Record> former = name.view().startsWith(kPasswords) ? nullptr : loadObjectValue(name).record();
    const bool isByServer = former && std::ranges::all_of(*former, [](const Record::Entry& entry) {
                                return entry.key.view().contains(u"://");
                            });
    if (!isByServer)
        return {};
    // The old key is emptied only after the new one has been saved. The other way round, a failed
    // write would lose the passwords.
    if (storeObjectValue(passwordKey(name), former))
        storeValue(name, {});
    return former;
}

}  // namespace

Text getPassword(const Text& name)
{
    if (name.isNoneOrEmpty())
        return {};
    const Ref<Record> passwords = passwordsOf(name);
    return passwords ? passwords->get(fl::ContextManager::getUri().view()).text() : Text();
}

bool storePassword(const Text& name, const Text& password)
{
    const Text server = fl::ContextManager::getUri();
    // Without a name or a server there is nothing to store, which doesn't count as a failed write.
    if (name.isNoneOrEmpty() || server.isNoneOrEmpty())
        return true;
    Ref<Record> passwords = passwordsOf(name);
    if (!passwords)
        passwords = make<Record>();
    if (password.isNoneOrEmpty())
        passwords->remove(server.view());
    else
        passwords->put(server, password);
    // When the last server is gone, the key goes too, instead of keeping an empty record.
    if (passwords->isEmpty())
        return storeValue(passwordKey(name), {});
    return storeObjectValue(passwordKey(name), passwords);
}

Ref<Record> getLocale()
{
    return loadObjectValue(MobileConstants::LOCALE).record();
}

bool isAutoUpdate()
{
    // Updates count as wanted until something other than "true" is stored.
    const Text update = loadStringValue(MobileConstants::KEY_AUTOUPDATE);
    return !update || update == u"true";
}

}  // namespace mobile::MobileTool
