/*
 * Stores passwords, plain settings and recent files through MobileTool and reads them back, partly
 * after the stores were reopened. Passwords depend on the URI of the context and on the login
 * name, recent files on the URI and the "principal" entry. A test therefore sets these before each
 * group of calls, and changing one of them is how it looks from another server or user.
 */
#include "fl/Class2.h"
#include "fl/data/RepositoryEntry.h"
#include "mobile/util/RecentFiles.h"
#include "mobile/util/StoredSettings.h"
#include "tests/mobile/Device.h"

#include <gtest/gtest.h>

#include <QDirIterator>

namespace mobile {

namespace {

class StoredSettingsTest : public testing::Test
{
protected:
    Device device;
};

// Lists the paths in the order they are stored, the file opened last coming first.
std::vector<Text> recentPaths()
{
    std::vector<Text> paths;
    for (const Ref<fl::RepositoryEntry>& entry : *MobileTool::getRecentOpenFiles())
        paths.push_back(entry->getPath());
    return paths;
}

void open(const Text& path)
{
    MobileTool::addRecentOpenFile(make<fl::ViewsheetEntry>(path, fl::RepositoryEntry::VIEWSHEET));
}

}  // namespace

TEST_F(StoredSettingsTest, PasswordsStayWithTheirServerAndNeverInTheClear)
{
    fl::ContextManager::setUri(u"http://one/");
    EXPECT_TRUE(MobileTool::storePassword(u"admin", u"harbour"));
    fl::ContextManager::setUri(u"http://two/");
    // The same login name at another server has no password yet.
    EXPECT_FALSE(MobileTool::getPassword(u"admin"));
    MobileTool::storePassword(u"admin", u"lantern");

    // From here on the values have to come out of the files and not out of memory.
    device.reopenStores();
    EXPECT_EQ(MobileTool::getPassword(u"admin"), u"lantern");
    fl::ContextManager::setUri(u"http://one/");
    EXPECT_EQ(MobileTool::getPassword(u"admin"), u"harbour");
    EXPECT_FALSE(MobileTool::getPassword(u""));

    // Reads the raw bytes of the files directly in the device's folder, where neither password may
    // appear as plain text.
    for (QDirIterator files(device.folder(), QDir::Files); files.hasNext();) {
        QFile file(files.next());
        ASSERT_TRUE(file.open(QIODevice::ReadOnly));
        const QByteArray content = file.readAll();
        EXPECT_FALSE(content.contains("harbour") || content.contains("lantern"))
            << qPrintable(file.fileName());
    }

    // Storing an empty password removes the one that was there.
    MobileTool::storePassword(u"admin", u"");
    EXPECT_FALSE(MobileTool::getPassword(u"admin"));
}

TEST_F(StoredSettingsTest, NoLoginNameOverwritesASetting)
{
    fl::ContextManager::setUri(u"http://one/");
    // Each of these is the key of a setting and also tried as a login name. The extra name
    // "password:servers" checks that a name which looks like a key with a prefix does not collide
    // either.
    const Text keys[] = {u"servers", u"LoginName", u"locale", u"recentOpenFileKey^anna"};
    const Text names[] = {u"servers", u"LoginName", u"locale", u"recentOpenFileKey^anna",
                          u"password:servers"};
    for (const Text& key : keys)
        MobileTool::storeStringValue(key, u"kept");
    for (const Text& name : names)
        MobileTool::storePassword(name, u"of " + name);
    for (const Text& key : keys)
        EXPECT_EQ(MobileTool::loadStringValue(key), u"kept") << key.utf8();
    for (const Text& name : names)
        EXPECT_EQ(MobileTool::getPassword(name), u"of " + name);
}

TEST_F(StoredSettingsTest, PasswordsOfAnOlderVersionMoveToAKeyOfTheirOwn)
{
    fl::ContextManager::setUri(u"http://one/");
    const auto language = recordOf({{u"label", Text(u"Deutsch")}, {u"value", Text(u"de")}});
    MobileTool::storeObjectValue(u"locale", language);
    // The old form: a record under the bare login name, with the server's address as key and the
    // password as value.
    MobileTool::storeObjectValue(u"anna", recordOf({{u"http://one/", Text(u"harbour")}}));

    EXPECT_EQ(MobileTool::getPassword(u"anna"), u"harbour");
    // The first read has moved the password, so the old key is empty and the second read finds it
    // at its new place.
    EXPECT_EQ(MobileTool::loadValue(u"anna"), "");
    EXPECT_EQ(MobileTool::getPassword(u"anna"), u"harbour");
    // "locale" also holds a record, but none with a password for this server. Asking for it as a
    // login name must leave the language setting intact.
    EXPECT_FALSE(MobileTool::getPassword(u"locale"));
    EXPECT_EQ(MobileTool::getLocale()->get(u"value").text(), u"de");
}

TEST_F(StoredSettingsTest, EachUserHasRecentFilesOfTheirOwn)
{
    fl::Class2::addClass<fl::ViewsheetEntry>();
    fl::ContextManager::put(u"principal", u"anna");
    // Eleven openings of ten paths. Nine are kept: "j" pushes out "a", and the second "b" moves to
    // the front instead of appearing twice.
    for (const Text& path : {Text(u"a"), Text(u"b"), Text(u"c"), Text(u"d"), Text(u"e"), Text(u"f"),
                             Text(u"g"), Text(u"h"), Text(u"i"), Text(u"j"), Text(u"b")})
        open(path);
    fl::ContextManager::put(u"principal", u"bruno");
    EXPECT_TRUE(recentPaths().empty());
    open(u"z");

    device.reopenStores();
    fl::ContextManager::put(u"principal", u"anna");
    EXPECT_EQ(recentPaths(), (std::vector<Text>{u"b", u"j", u"i", u"h", u"g", u"f", u"e", u"d", u"c"}));

    // Another server has other files.
    fl::ContextManager::setUri(u"http://two/");
    EXPECT_TRUE(recentPaths().empty());
}

}  // namespace mobile
