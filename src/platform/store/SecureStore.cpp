#include "platform/store/SecureStore.h"

#include "platform/base/Guard.h"
#include "platform/store/KeyStore.h"

#include <memory>
#include <sodium.h>

#include <QDataStream>
#include <QFile>
#include <QIODevice>

namespace platform {

namespace {

constexpr int kNonceSize = crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
constexpr int kSealSize = crypto_aead_xchacha20poly1305_ietf_ABYTES;
static_assert(SecureKey::kSize == crypto_aead_xchacha20poly1305_ietf_KEYBYTES);

// The beginning of every file. The encryption also protects it.
const char kMark[] = "store 1\n";
constexpr int kMarkSize = sizeof(kMark) - 1;

unsigned char* bytesOf(QByteArray& bytes)
{
    return reinterpret_cast<unsigned char*>(bytes.data());
}

const unsigned char* bytesOf(const QByteArray& bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.constData());
}

QByteArray randomBytes(int size)
{
    QByteArray bytes(size, Qt::Uninitialized);
    randombytes_buf(bytes.data(), std::size_t(size));
    return bytes;
}

// The content of the file: the mark, a nonce, and the encrypted values.
QByteArray seal(const QByteArray& plain, const QByteArray& key)
{
    const QByteArray mark(kMark, kMarkSize);
    const QByteArray nonce = randomBytes(kNonceSize);
    QByteArray sealed(plain.size() + kSealSize, Qt::Uninitialized);
    crypto_aead_xchacha20poly1305_ietf_encrypt(bytesOf(sealed), nullptr, bytesOf(plain),
                                               std::size_t(plain.size()), bytesOf(mark), kMarkSize, nullptr,
                                               bytesOf(nonce), bytesOf(key));
    return mark + nonce + sealed;
}

std::optional<QByteArray> unseal(const QByteArray& content, const QByteArray& key)
{
    const qsizetype size = content.size() - kMarkSize - kNonceSize - kSealSize;
    if (size < 0 || !content.startsWith(kMark))
        return std::nullopt;
    QByteArray plain(size, Qt::Uninitialized);
    const unsigned char* nonce = bytesOf(content) + kMarkSize;
    const int result = crypto_aead_xchacha20poly1305_ietf_decrypt(
        bytesOf(plain), nullptr, nullptr, nonce + kNonceSize, std::size_t(size + kSealSize), bytesOf(content),
        kMarkSize, nonce, bytesOf(key));
    return result == 0 ? std::optional(plain) : std::nullopt;
}

// Gives a secret to the key store, and tells whether it can be read back.
bool entrust(const Text& name, const QByteArray& secret)
{
    return KeyStore::current().write(name, secret) && KeyStore::current().read(name) == secret;
}

// The key of that name. "" when it is lost; nothing while the key store is locked or unavailable.
std::optional<QByteArray> entrusted(const Text& name)
{
    if (const QByteArray key = KeyStore::current().read(name); !key.isEmpty())
        return key;
    // A key store is only known to be open if it accepts something new.
    if (!entrust(u"check", randomBytes(1)))
        return std::nullopt;
    return KeyStore::current().read(name);
}

}  // namespace

QByteArray SecureKey::get()
{
    const StoreFile file(u"secure.key");
    // Holds the name under which the key store has the key, as soon as it has it.
    const StoreFile receipt(u"secure.receipt");
    const std::optional<QByteArray> kept = file.read();
    const std::optional<QByteArray> name = receipt.read();
    if (!kept || !name || sodium_init() < 0)
        return {};

    const bool isInFile = kept->size() == kSize;
    if (!isInFile && !name->isEmpty()) {
        const std::optional<QByteArray> key = entrusted(Text(QString::fromLatin1(*name)));
        if (!key || key->size() == kSize)
            return key.value_or(QByteArray());
    }
    if (!isInFile && !kept->isEmpty() && !file.keepAside())
        return {};

    const QByteArray key = isInFile ? *kept : randomBytes(kSize);
    // Each folder's key has a name of its own, so that none overwrites another.
    const QByteArray fresh = "store-" + randomBytes(8).toHex();
    if (entrust(Text(QString::fromLatin1(fresh)), key) && receipt.write(fresh)) {
        QFile::remove(file.path().string());
        return key;
    }
    return isInFile || file.write(key) ? key : QByteArray();
}

bool SecureKey::keep(const QByteArray& key)
{
    const StoreFile file(u"secure.key");
    return QFile::exists(StoreFile(u"secure.receipt").path().string()) ||
           QFile::exists(file.path().string()) || file.write(key);
}

SecureStore& SecureStore::own()
{
    // Another folder is another store.
    static std::unique_ptr<SecureStore> store;
    const StoreFile file(u"secure.store");
    if (!store || !(store->file_.path() == file.path()))
        store.reset(new SecureStore(file));
    return *store;
}

SecureStore::SecureStore(const StoreFile& file) : file_(file), key_(SecureKey::current().get())
{
    const std::optional<QByteArray> content = file_.read();
    canSave_ = content && key_.size() == SecureKey::kSize;
    if (!canSave_) {
        isReadable_ = content && content->isEmpty();
        trace(u"the secure store can't be opened");
        return;
    }
    if (content->isEmpty())
        return;
    if (const std::optional<QByteArray> plain = unseal(*content, key_)) {
        QDataStream in(*plain);
        in.setVersion(QDataStream::Qt_6_0);
        in >> values_;
        return;
    }
    trace(u"the secure store is damaged");
    canSave_ = file_.keepAside();
}

QByteArray SecureStore::get(const Text& key) const
{
    return values_.value(key.string());
}

bool SecureStore::put(const Text& key, const QByteArray& bytes, bool mayReplace)
{
    const QByteArray old = get(key);
    if (key.isNoneOrEmpty() || bytes == old || (!old.isEmpty() && !mayReplace))
        return true;
    if (bytes.isEmpty())
        values_.remove(key.string());
    else
        values_[key.string()] = bytes;
    const bool isSaved = save();
    hasFailed_ |= !isSaved;
    return isSaved;
}

bool SecureStore::save() const
{
    QByteArray plain;
    QDataStream out(&plain, QIODevice::WriteOnly);
    out.setVersion(QDataStream::Qt_6_0);
    out << values_;
    return canSave_ && SecureKey::current().keep(key_) && file_.write(seal(plain, key_));
}

}  // namespace platform
