#include "fl/data/AssetEntry.h"
#include "fl/data/RepositoryEntry.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(AssetEntryTest, ReadsWhatAnIdentifierNames)
{
    const auto worksheet = AssetEntry::createAssetEntry0(u"4^2^u1^a^b");
    EXPECT_TRUE(worksheet->isWorksheet() && worksheet->isValid());
    EXPECT_EQ(worksheet->path, u"a^b");
    EXPECT_EQ(worksheet->user, u"u1");

    // Only the user scope keeps the user.
    const auto shared = AssetEntry::createAssetEntry0(u"1^128^u1^Sales");
    EXPECT_EQ(shared->toIdentifier(), u"1^128^__NULL__^Sales");
    shared->path = u"Other";
    EXPECT_EQ(shared->toIdentifier(), u"1^128^__NULL__^Sales") << "found once";
    EXPECT_FALSE(AssetEntry(AssetEntry::USER_SCOPE).isValid());
    EXPECT_FALSE(AssetEntry(AssetEntry::REPORT_SCOPE).isValid());
}

TEST(AssetEntryTest, KnowsItsNameAndParent)
{
    struct Case
    {
        int type;
        Text path;
        Text key;
        Text value;
        Text parent;
        Text name;
    };
    const Case cases[] = {
        {AssetEntry::VIEWSHEET, u"/", {}, {}, {}, u""},
        {AssetEntry::VIEWSHEET, u"Sales", {}, {}, u"/", u"Sales"},
        {AssetEntry::VIEWSHEET, u"a/b^_^c", {}, {}, u"a", u"b/c"},
        {AssetEntry::VIEWSHEET, u"db/sales/2020/orders", u"entry.paths", u"db^_^sales/2020^_^orders",
         u"db/sales/2020", u"orders"},
        {AssetEntry::VIEWSHEET, u"sales/2020", u"entry.paths", u"sales/2020", u"/", u"sales/2020"},
        {AssetEntry::COLUMN, u"q^t^amount", u"attribute", u"amount", u"q^t", u"amount"},
        {AssetEntry::PHYSICAL_TABLE, u"db/a/b", u"entity", u"a/b", u"db", u"a/b"},
    };
    for (const Case& c : cases) {
        const auto entry = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, c.type, c.path);
        entry->setObjProperty(c.key, c.value);
        EXPECT_EQ(entry->getParentPath(), c.parent) << c.path.utf8();
        EXPECT_EQ(entry->getName(), c.name) << c.path.utf8();
    }
}

TEST(AssetEntryTest, ParentIsAFolderWithTheEntrysOtherProperties)
{
    const auto entry = make<AssetEntry>(AssetEntry::USER_SCOPE, AssetEntry::COLUMN, u"a/b/c", u"u1");
    entry->setObjProperty(u"entry.paths", u"a^_^b^_^c");
    entry->setObjProperty(u"preview", u"true");
    entry->setObjProperty(u"k", u"v");
    const auto parent = entry->getParent();
    EXPECT_EQ(parent->toIdentifier(), u"4^1^u1^a/b");
    EXPECT_EQ(parent->getObjProperty(u"entry.paths"), u"a^_^b");
    EXPECT_EQ(parent->getObjProperty(u"k"), u"v");
    EXPECT_FALSE(parent->getObjProperty(u"preview"));
}

TEST(AssetEntryTest, MeasuresBelongToCubesOfOneKindOfServer)
{
    EXPECT_FALSE(Tool::couldCreateCubeMeasure({}) || Tool::couldEditCubeMeasure({}));
    const auto entry = make<AssetEntry>();
    entry->setObjProperty(u"CUBE_TABLE", u"true");
    entry->setObjProperty(u"cube.column.type", u"1");
    entry->setObjProperty(u"expression", u"");
    EXPECT_FALSE(Tool::couldCreateCubeMeasure(entry) || Tool::couldEditCubeMeasure(entry));
    entry->setObjProperty(u"sqlServer", u"true");
    EXPECT_TRUE(Tool::couldCreateCubeMeasure(entry) && Tool::couldEditCubeMeasure(entry));
    entry->setObjProperty(u"expression", {});
    EXPECT_FALSE(Tool::couldEditCubeMeasure(entry));
}

TEST(AssetEntryTest, SortsSheetsBeforeFoldersAndTheUsersOwnFirst)
{
    const auto own = make<AssetEntry>(AssetEntry::USER_SCOPE, AssetEntry::WORKSHEET, u"b");
    const auto folder = make<AssetEntry>(AssetEntry::USER_SCOPE, AssetEntry::FOLDER, u"a");
    const auto shared = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, u"a");
    EXPECT_LT(own->compareTo(folder), 0);
    EXPECT_LT(folder->compareTo(shared), 0);

    const auto same = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, u"a");
    same->alias = u"other";
    EXPECT_TRUE(same->equals(shared));
    const auto unset = make<AssetEntry>(kNaN);
    EXPECT_FALSE(unset->equals(unset));
}

TEST(AssetEntryTest, NoScopeIsNotThatOfQueries)
{
    const auto unset = make<AssetEntry>(kNaN, AssetEntry::FOLDER, u"/");
    EXPECT_FALSE(unset->toString());
    EXPECT_FALSE(unset->getAssetDescription(false));
    EXPECT_GT(unset->compareTo(make<AssetEntry>(AssetEntry::QUERY_SCOPE, AssetEntry::FOLDER, u"/")), 0);
}

TEST(RepositoryEntryTest, TellsAUsersOwnFolder)
{
    const auto own = make<RepletFolderEntry>(u"My Reports/Sales", u"u1");
    EXPECT_TRUE(own->isMyReport());
    EXPECT_EQ(own->getName(), u"Sales");
    const auto parent = own->getParent();
    EXPECT_EQ(parent->getPath(), u"My Reports");
    EXPECT_EQ(parent->getParent()->toText(), u"Repository");
    EXPECT_EQ(parent->getOwner(), u"u1");

    // This is a shared folder whose name only begins like that of the user's own.
    EXPECT_FALSE(RepositoryEntry(u"My Reports 2011").isMyReport());
    EXPECT_TRUE(RepositoryEntry(u"My Reports").isMyReport());
}

TEST(RepositoryEntryTest, FoldersSupportWhatTheirPlaceAllows)
{
    struct Case
    {
        Text path;
        bool rename, move, remove;
    };
    for (const Case& c : {Case{u"/", false, false, false}, Case{u"My Reports", false, false, false},
                          Case{u"My Reports/x", true, false, true}, Case{u"Sales/x", true, true, true}}) {
        RepletFolderEntry folder(c.path);
        EXPECT_EQ(folder.supportsOperation(RepositoryEntry::RENAME_OPERATION), c.rename) << c.path.utf8();
        EXPECT_EQ(folder.supportsOperation(RepositoryEntry::CHANGE_FOLDER_OPERATION), c.move)
            << c.path.utf8();
        EXPECT_EQ(folder.supportsOperation(RepositoryEntry::REMOVE_OPERATION), c.remove) << c.path.utf8();
        folder.setFileFolder(true);
        EXPECT_FALSE(folder.supportsOperation(RepositoryEntry::REMOVE_OPERATION));
    }
}
