#include "platform/store/StoreFile.h"

#include "platform/store/Files.h"

#include <QDir>
#include <QRegularExpression>
#include <QSaveFile>
#include <QStandardPaths>

namespace platform {

namespace {

constexpr auto kOwnerOnly = QFile::ReadOwner | QFile::WriteOwner;

Text& chosenFolder()
{
    static Text folder;
    return folder;
}

Text folder()
{
    return chosenFolder().isFilled()
               ? chosenFolder()
               : Text(QStandardPaths::writableLocation(QStandardPaths::AppDataLocation));
}

}  // namespace

StoreFile::StoreFile(const Text& name) : path_(Files::pathOf(folder(), name)) {}

void StoreFile::setFolder(const Text& folder)
{
    chosenFolder() = folder;
}

// Removes what an interrupted `write` has left: files whose names begin with that of this file and end with
// six letters by chance. Words and numbers, such as "backup" or "261230", are the user's own.
void StoreFile::clearUp() const
{
    static const QRegularExpression byChance(QStringLiteral("\\.(?![A-Z]?[a-z]+$|[A-Z]+$)[A-Za-z]{6}$"));
    const QFileInfo own(path_.string());
    const QStringList unfinished =
        own.dir().entryList({own.fileName() + QStringLiteral(".??????")}, QDir::Files);
    for (const QString& name : unfinished.filter(byChance))
        QFile::remove(own.dir().filePath(name));
}

std::optional<QByteArray> StoreFile::read() const
{
    clearUp();
    QFile file(path_.string());
    if (!file.exists())
        return QByteArray();
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    const QByteArray content = file.readAll();
    return file.error() == QFile::NoError ? std::optional(content) : std::nullopt;
}

bool StoreFile::write(const QByteArray& content) const
{
    const QString parent = QFileInfo(path_.string()).path();
    if (!QDir(parent).exists()) {
        if (!QDir().mkpath(parent) || !QFile::setPermissions(parent, kOwnerOnly | QFile::ExeOwner))
            return false;
    }
    // The commit alone wouldn't notice that the buffer couldn't be written.
    QSaveFile file(path_.string());
    return file.open(QIODevice::WriteOnly) && file.setPermissions(kOwnerOnly) &&
           file.write(content) == content.size() && file.flush() && file.commit();
}

bool StoreFile::keepAside() const
{
    const QString aside = path_.string() + QStringLiteral(".damaged");
    QFile::remove(aside);
    return QFile::rename(path_.string(), aside);
}

}  // namespace platform
