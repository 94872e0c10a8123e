#pragma once

#include "fl/ContextManager.h"
#include "platform/store/StoreFile.h"
#include "tests/support/Harness.h"
#include "tests/support/Recorders.h"

#include <QDir>
#include <QTemporaryDir>

namespace mobile {

// A device with nothing on it yet, and nobody logged in.
class Device
{
public:
    Device()
    {
        useFolder(QStringLiteral("0"));
        fl::ContextManager::setUri({});
        fl::ContextManager::setSessionId({});
        fl::ContextManager::clearStringProcessed();
        for (const char16_t* key : {u"principal", u"serverVersion", u"serverBuild", u"theme", u"hasSecurity"})
            fl::ContextManager::remove(platform::Text(QStringView(key)));
    }
    ~Device() { platform::StoreFile::setFolder({}); }

    // Reads again what is stored, as a new start does.
    void reopenStores()
    {
        const QString old = folder_;
        useFolder(QString::number(++starts_));
        QDir().rename(old, folder_);
    }
    const QString& folder() const { return folder_; }

private:
    void useFolder(const QString& name)
    {
        folder_ = files_.filePath(name);
        platform::StoreFile::setFolder(platform::Text(folder_));
    }

    QTemporaryDir files_;
    QString folder_;
    int starts_ = 0;
};

}  // namespace mobile
