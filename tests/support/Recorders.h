#pragma once

#include "platform/app/Application.h"
#include "platform/app/Browser.h"
#include "platform/store/Clipboard.h"
#include "platform/store/Files.h"

#include <algorithm>
#include <map>

// Stand-ins for services of the device. Each is in use as long as it lives, and records what it was given.
namespace platform {

class ClipboardRecorder : public Clipboard
{
public:
    ClipboardRecorder() { replace(this); }
    ~ClipboardRecorder() override { replace(nullptr); }

    Text text() const override { return kept; }
    void setText(const Text& text) override { kept = text; }

    Text kept;
};

// Folders and files in memory. Set `documents` to none for a device without a documents folder.
class FilesRecorder : public Files
{
public:
    FilesRecorder() { replace(this); }
    ~FilesRecorder() override { replace(nullptr); }

    Text documentsFolder() const override { return documents; }
    bool hasFolder(const Text& path) const override { return folders.contains(path); }
    bool createFolder(const Text& path) override
    {
        folders[path];
        return true;
    }
    std::vector<Text> namesIn(const Text& folder) const override
    {
        std::vector<Text> names;
        if (const auto found = folders.find(folder); found != folders.end())
            std::transform(found->second.begin(), found->second.end(), std::back_inserter(names),
                           [](const auto& file) { return file.first; });
        return names;
    }
    Text createFile(const Text& folder, const Text& name, const QByteArray& content) override
    {
        const Text safe = safeName(name);
        if (!safe || !hasFolder(folder) || !folders[folder].emplace(safe, content).second)
            return {};
        return pathOf(folder, safe);
    }
    bool extendFile(const Text& path, const QByteArray& content) override
    {
        QByteArray* file = at(path);
        if (file)
            *file += content;
        return file;
    }
    Text renameFile(const Text& path, const Text& name) override
    {
        const Text folder = folderOf(path);
        const QByteArray* file = at(path);
        const Text renamed = file ? createFile(folder, name, *file) : Text();
        if (renamed)
            removeFile(path);
        return renamed;
    }
    void removeFile(const Text& path) override { folders[folderOf(path)].erase(safeName(path)); }

    Text documents = u"/documents";
    std::map<Text, std::map<Text, QByteArray>> folders{{u"/documents", {}}};

private:
    static Text folderOf(const Text& path) { return Text(path.string().section(u'/', 0, -2)); }
    QByteArray* at(const Text& path)
    {
        auto& files = folders[folderOf(path)];
        const auto found = files.find(safeName(path));
        return found == files.end() ? nullptr : &found->second;
    }
};

class BrowserRecorder
{
public:
    BrowserRecorder()
    {
        setBrowser([this](const Text& address) { opened.push_back(address); });
    }
    ~BrowserRecorder() { setBrowser(nullptr); }

    std::vector<Text> opened;
};

// Counts how often the program was told to end.
class ExitRecorder
{
public:
    ExitRecorder()
    {
        Application::current().onExit([this] { ++count; });
    }
    ~ExitRecorder() { Application::current().onExit(nullptr); }

    int count = 0;
};

}  // namespace platform
