#pragma once

#include "platform/base/Replaceable.h"
#include "platform/base/Text.h"
#include "platform/store/StoreFile.h"

#include <QByteArray>
#include <QMap>

namespace platform {

// The random key that encrypts this installation's secure store. It is kept in the system's `KeyStore`, or in
// a file of its own as long as no key store is available.
class SecureKey : public Replaceable<SecureKey>
{
public:
    static constexpr int kSize = 32;

    virtual ~SecureKey() = default;
    // Makes the key on the first call. "" when there is no way to get it.
    virtual QByteArray get();
    // Writes the key again if its folder vanished meanwhile. False when that fails.
    virtual bool keep(const QByteArray& key);
};

// The application's encrypted store for passwords and settings: bytes under text keys. It can be read before
// there is a window.
class SecureStore
{
public:
    static SecureStore& own();

    // "" when the key holds nothing.
    QByteArray get(const Text& key) const;
    // Empty bytes remove the key, and an empty key does nothing. Without `mayReplace`, an existing value is
    // left as it is. False when the change could not be saved.
    bool put(const Text& key, const QByteArray& bytes, bool mayReplace = true);
    // False while it holds what can't be read, such as behind a locked key store. It is empty then.
    bool isReadable() const { return isReadable_; }
    // Whether anything could not be saved since the store was opened.
    bool hasFailed() const { return hasFailed_; }

private:
    explicit SecureStore(const StoreFile& file);
    bool save() const;

    StoreFile file_;
    QByteArray key_;
    QMap<QString, QByteArray> values_;
    // False when saving would destroy what can't be read now.
    bool canSave_ = true;
    bool isReadable_ = true;
    bool hasFailed_ = false;
};

}  // namespace platform
