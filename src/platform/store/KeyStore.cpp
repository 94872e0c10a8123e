#include "platform/store/KeyStore.h"

#include <algorithm>

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusMessage>
#include <QEventLoop>
#include <qt6keychain/keychain.h>

namespace platform {

namespace {

// In milliseconds. A key store that runs answers this at once, even if it has to ask the user for the rest.
constexpr int kLongestAnswer = 5'000;

// Whether a key store runs that doesn't answer. It would hold up the start for nearly a minute.
bool isStuck()
{
    const QDBusMessage questions[] = {
        QDBusMessage::createMethodCall(
            QStringLiteral("org.freedesktop.secrets"), QStringLiteral("/org/freedesktop/secrets"),
            QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("GetAll"))
            << QStringLiteral("org.freedesktop.Secret.Service"),
        QDBusMessage::createMethodCall(QStringLiteral("org.kde.kwalletd5"),
                                       QStringLiteral("/modules/kwalletd5"),
                                       QStringLiteral("org.kde.KWallet"), QStringLiteral("isEnabled")),
        QDBusMessage::createMethodCall(QStringLiteral("org.kde.kwalletd6"),
                                       QStringLiteral("/modules/kwalletd6"),
                                       QStringLiteral("org.kde.KWallet"), QStringLiteral("isEnabled"))};
    const QDBusConnection bus = QDBusConnection::sessionBus();
    return bus.isConnected() && std::ranges::any_of(questions, [&](const QDBusMessage& question) {
               return bus.interface()->isServiceRegistered(question.service()) &&
                      QDBusError(bus.call(question, QDBus::Block, kLongestAnswer)).type() ==
                          QDBusError::NoReply;
           });
}

bool succeeds(QKeychain::Job& job, const Text& name)
{
    static const bool isSilent = isStuck();
    if (isSilent)
        return false;
    job.setAutoDelete(false);
    job.setKey(name.string());
    QEventLoop waiting;
    QObject::connect(&job, &QKeychain::Job::finished, &waiting, &QEventLoop::quit);
    job.start();
    waiting.exec();
    return job.error() == QKeychain::NoError;
}

}  // namespace

// Secrets are stored as text, since not every key store keeps bytes.
QByteArray SystemKeyStore::read(const Text& name)
{
    QKeychain::ReadPasswordJob job(QCoreApplication::applicationName());
    return succeeds(job, name) ? QByteArray::fromHex(job.textData().toLatin1()) : QByteArray();
}

bool SystemKeyStore::write(const Text& name, const QByteArray& secret)
{
    QKeychain::WritePasswordJob job(QCoreApplication::applicationName());
    job.setTextData(QString::fromLatin1(secret.toHex()));
    return succeeds(job, name);
}

}  // namespace platform
