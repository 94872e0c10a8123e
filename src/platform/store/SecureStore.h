#pragma once

#include "platform/base/Replaceable.h"
#include "platform/base/Text.h"
#include "platform/store/StoreFile.h"

#include <QByteArray>
#include <QMap>

namespace platform {

// Keeps the key that this installation's secure store is sealed with: a random one in the system's
// `KeyStore`, or in a file of its own until one answers.
class SecureKey : public Replaceable<SecureKey>
{
public:
    static constexpr int kSize = 32;

    virtual ~SecureKey() = default;
    // Makes the key at the first call; "" when there is none to be had.
    virtual QByteArray get();
};

// The application's encrypted store: keys with bytes, for passwords and settings. It can be read before there
// is any window.
class SecureStore
{
public:
    static SecureStore& own();

    // "" when the key holds nothing.
    QByteArray get(const Text& key) const;
    // Empty bytes remove the key, an empty key does nothing. Without `mayReplace` a value that is there
    // stays. False when it could not be saved.
    bool put(const Text& key, const QByteArray& bytes, bool mayReplace = true);
    // Something could not be saved since the store was opened.
    bool hasFailed() const { return hasFailed_; }

private:
    explicit SecureStore(const StoreFile& file);
    bool save() const;

    StoreFile file_;
    QByteArray key_;
    QMap<QString, QByteArray> values_;
    // Not when that would destroy what can't be read now.
    bool canSave_ = true;
    bool hasFailed_ = false;
};

}  // namespace platform
