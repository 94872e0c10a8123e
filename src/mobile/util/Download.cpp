#include "mobile/util/Download.h"

#include "fl/ContextManager.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/components/Toast.h"
#include "platform/net/Http.h"
#include "platform/store/Files.h"

#include <algorithm>

#include <QRegularExpression>

namespace mobile {

using fl::ContextManager;
using platform::Files;

namespace {

const Text kSuccess = u"mobile.download.success";
const Text kNotFetched = u"The file could not be downloaded.";
const Text kNotSaved = u"The file could not be saved on this device.";
const Text kNoFolder = u"This device has no folder for documents.";

// Of a file that isn't complete. No other program uses this name.
const Text kUnfinished = u"Orvalux-export";

constexpr double kToastTime = 7'000;
// In milliseconds. The server may need minutes for a large export.
constexpr double kTimeLimit = 600'000;

// The first of them that exists is the folder for downloads. The last one can be made.
std::vector<Text> downloadFolders()
{
    const Text documents = Files::current().documentsFolder();
    if (!documents)
        return {};
    return {Files::pathOf(documents, u"Download"), Files::pathOf(documents, u"Orvalux")};
}

// None when there is no folder and none can be made.
Text downloadFolder()
{
    Files& files = Files::current();
    const std::vector<Text> folders = downloadFolders();
    for (const Text& folder : folders) {
        if (files.hasFolder(folder))
            return folder;
    }
    return !folders.empty() && files.createFolder(folders.back()) ? folders.back() : Text();
}

bool fail(const Text& key)
{
    fl::AlertManager::alert(ContextManager::getString(key));
    return false;
}

// By the standard, characters that aren't Latin are percent-encoded. A server may also write them as they
// are.
Text decoded(const QString& name)
{
    static const QRegularExpression byPercents(QStringLiteral("^(?:[^%]|%[0-9A-Fa-f]{2})*$"));
    if (!byPercents.match(name).hasMatch())
        return Text(name);
    const QByteArray bytes = QByteArray::fromPercentEncoding(name.toUtf8());
    return Text(bytes.isValidUtf8() ? QString::fromUtf8(bytes) : QString::fromLatin1(bytes));
}

// A file that is being written. It has a temporary name until it is complete, and is removed if it never is.
class IncomingFile : public Object
{
    CLASS_NAME(IncomingFile, Object, "quorvane.mobile.IncomingFile")
public:
    ~IncomingFile() override
    {
        if (path_)
            Files::current().removeFile(path_);
    }

    // Writes a part of the file. Gives what went wrong, or none.
    Text add(const platform::HttpLoad& load, const QByteArray& part)
    {
        Files& files = Files::current();
        if (path_)
            return files.extendFile(path_, part) ? Text() : kNotSaved;

        // An answer without a file name is a web page, such as a login form or an error message.
        const std::vector<QByteArray> dispositions = load.header("Content-disposition");
        name_ = dispositions.empty() ? Text() : attachmentName(Text(QString::fromUtf8(dispositions.back())));
        if (!name_)
            return kNotFetched;
        folder_ = downloadFolder();
        if (!folder_)
            return kNoFolder;
        path_ = files.createFile(folder_, freeName(kUnfinished + u".part"), part);
        return path_ ? Text() : kNotSaved;
    }

    bool finish()
    {
        if (!path_)
            return fail(kNotFetched);
        const Text path = Files::current().renameFile(path_, freeName(name_));
        if (!path)
            return fail(kNotSaved);
        path_ = {};
        Toast::makeText(name_ + u" " + ContextManager::getString(kSuccess) + u"\nSaved to " + path,
                        kToastTime)
            ->show();
        return true;
    }

private:
    Text freeName(const Text& name) const { return getFileName(Files::current().namesIn(folder_), name); }

    Text name_;
    Text folder_;
    Text path_;
};

}  // namespace

void download(const Text& address, const Callback<bool>& ended)
{
    const auto failure = [ended](const Text& kind) {
        return [ended, kind](const Text& error) {
            platform::trace(kind + error);
            ended(fail(kNotFetched));
        };
    };
    const auto load = make<platform::HttpLoad>();
    const auto file = make<IncomingFile>();
    load->part = [load = load.get(), file, ended](const QByteArray& part) {
        if (const Text problem = file->add(*load, part)) {
            load->abort();
            ended(fail(problem));
        }
    };
    load->complete = [file, ended] { ended(file->finish()); };
    load->ioFailure = failure(u"ioErrorHandler: ");
    load->securityFailure = failure(u"securityErrorHandler: ");

    platform::HttpRequest request;
    request.address = address;
    request.timeLimit = kTimeLimit;
    load->get(request);
}

void removeUnfinishedDownloads()
{
    Files& files = Files::current();
    for (const Text& folder : downloadFolders()) {
        for (const Text& name : files.namesIn(folder)) {
            if (name.view().startsWith(kUnfinished.view()) && name.view().endsWith(u".part"))
                files.removeFile(Files::pathOf(folder, name));
        }
    }
}

List<Text> downloadKeys()
{
    return listOf<Text>({kSuccess, kNotFetched, kNotSaved, kNoFolder});
}

Text attachmentName(const Text& disposition)
{
    // filename*="utf-8'en-us'NAME" as the server writes it, or filename="NAME"; the quotes may be missing.
    static const QString ending = QStringLiteral(R"re(([^"]*?)(?:"|;\s*\w+\*?=|$))re");
    static const QRegularExpression coded(QStringLiteral(R"re(filename\*="?[^']*'[^']*')re") + ending);
    static const QRegularExpression plain(QStringLiteral(R"re(filename="?)re") + ending);
    if (const QRegularExpressionMatch match = coded.match(disposition.string()); match.hasMatch())
        return Files::safeName(decoded(match.captured(1)));
    const QRegularExpressionMatch match = plain.match(disposition.string());
    return match.hasMatch() ? Files::safeName(Text(match.captured(1))) : Text();
}

Text getFileName(const std::vector<Text>& taken, const Text& name)
{
    const auto isTaken = [&](const Text& candidate) {
        return std::ranges::any_of(taken, [&](const Text& other) {
            return other.view().compare(candidate.view(), Qt::CaseInsensitive) == 0;
        });
    };
    const qsizetype dot = name.view().indexOf(u'.');
    Text free = name;
    for (int number = 1; isTaken(free); ++number)
        free = Text(
            QString(name.string()).insert(dot < 0 ? name.length() : dot, QStringLiteral("(%1)").arg(number)));
    return free;
}

}  // namespace mobile
