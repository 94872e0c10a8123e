#include "platform/store/KeyStore.h"

#include <QCoreApplication>
#include <QEventLoop>
#include <qt6keychain/keychain.h>

namespace platform {

namespace {

bool succeeds(QKeychain::Job& job, const Text& name)
{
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
