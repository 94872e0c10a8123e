#include "platform/store/Files.h"

#include <algorithm>

#include <QDir>
#include <QStandardPaths>
#include <QTextBoundaryFinder>

namespace platform {

namespace {

// The bytes that disks allow in a name, and a limit that leaves room for a number to be inserted.
constexpr int kLongestOnDisk = 255;
constexpr int kLongestName = 240;
constexpr int kLongestEnding = 12;

// The beginning and the ending of a name that is too long.
QString shortened(const QString& name, int longest)
{
    if (name.toUtf8().size() <= longest)
        return name;
    const qsizetype dot = name.lastIndexOf(u'.');
    const QString ending = dot > 0 && name.size() - dot <= kLongestEnding ? name.mid(dot) : QString();
    QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, name);
    letters.setPosition(std::min<qsizetype>(name.size() - ending.size(), longest));
    QString start;
    do
        start = name.left(letters.toPreviousBoundary());
    while ((start + ending).toUtf8().size() > longest);
    return start + ending;
}

Text cutName(const Text& outside, int longest)
{
    QString name = outside.string();
    name.removeIf([](QChar c) { return c.category() == QChar::Other_Control; });
    const auto isSeparator = [](QChar c) { return c == u'/' || c == u'\\'; };
    const auto lastPart = std::find_if(name.crbegin(), name.crend(), isSeparator).base();
    name.remove(0, lastPart - name.cbegin());
    return name.isEmpty() || name == u"." || name == u".." ? Text() : Text(shortened(name, longest));
}

}  // namespace

Text Files::documentsFolder() const
{
    const QString path = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
    return !path.isEmpty() && QDir(path).exists() ? Text(path) : Text();
}

bool Files::hasFolder(const Text& path) const
{
    return path.isFilled() && QDir(path.string()).exists();
}

bool Files::createFolder(const Text& path)
{
    return path.isFilled() && QDir().mkpath(path.string());
}

std::vector<Text> Files::namesIn(const Text& folder) const
{
    std::vector<Text> names;
    const auto filter = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
    for (const QString& name : QDir(folder.string()).entryList(filter, QDir::Name))
        names.emplace_back(name);
    return names;
}

Text Files::createFile(const Text& folder, const Text& name, const QByteArray& content)
{
    const Text safe = cutName(name, kLongestOnDisk);
    if (!safe || !hasFolder(folder))
        return {};

    QFile file(pathOf(folder, safe).string());
    if (!file.open(QIODevice::WriteOnly | QIODevice::NewOnly))
        return {};
    if (file.write(content) == content.size() && file.flush())
        return Text(file.fileName());
    file.remove();
    return {};
}

bool Files::extendFile(const Text& path, const QByteArray& content)
{
    QFile file(path.string());
    return file.open(QIODevice::Append | QIODevice::ExistingOnly) && file.write(content) == content.size() &&
           file.flush();
}

Text Files::renameFile(const Text& path, const Text& name)
{
    const Text safe = cutName(name, kLongestOnDisk);
    const Text renamed = pathOf(Text(QFileInfo(path.string()).path()), safe);
    return safe && QFile::rename(path.string(), renamed.string()) ? renamed : Text();
}

void Files::removeFile(const Text& path)
{
    QFile::remove(path.string());
}

Text Files::pathOf(const Text& folder, const Text& name)
{
    return Text(QDir(folder.string()).absoluteFilePath(name.string()));
}

Text Files::safeName(const Text& outside)
{
    return cutName(outside, kLongestName);
}

}  // namespace platform
