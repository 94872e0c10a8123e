/*
 * Checks the stores, the object form and the file functions, for the most part against real files
 * in a temporary directory. The fixture points StoreFile at a numbered folder below it, and
 * `restart` moves the files to the next number, so the stores are opened anew from what was saved.
 * Tests write, restart and read again, and use `content` and `overwrite` to look at or damage the
 * files in between. The folder, the trace hook, the keys and the clock are shared by the process,
 * so whoever replaces one has to put it back.
 */
#include "platform/base/Guard.h"
#include "platform/base/StepClock.h"
#include "platform/store/Clipboard.h"
#include "platform/store/Files.h"
#include "platform/store/KeyStore.h"
#include "platform/store/ObjectForm.h"
#include "platform/store/SecureStore.h"
#include "platform/store/SharedStore.h"

#include <cmath>
#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <QDir>
#include <QTemporaryDir>

using namespace platform;

namespace {

int traces;

class Place : public Object, public Storable
{
    CLASS_NAME(Place, Object, "quorvane.test.Place")
public:
    explicit Place(const Text& name = {}) : name(name) {}
    Ref<Record> toRecord() const override { return recordOf({{u"name", name}}); }
    void readRecord(const Record& record) override { name = record.get(u"name").text(); }
    Text name;
};

class StoreTest : public testing::Test
{
protected:
    void SetUp() override
    {
        traces = 0;
        setTraceHook([](const Text&) { ++traces; });
        useFolder(QStringLiteral("0"));
    }
    void TearDown() override
    {
        StoreFile::setFolder({});
        setTraceHook(nullptr);
    }

    // Sets another folder. The stores are then opened again.
    void useFolder(const QString& name)
    {
        // Only the path is set; the folder itself need not exist until something is written to it.
        folder = folder_.filePath(name);
        StoreFile::setFolder(Text(folder));
    }
    // Moves the files to a new folder, which has the same effect as restarting the application.
    void restart()
    {
        // The stores open their files when they are next asked for, so the files can still be
        // moved after the path has changed. Nothing may open a store between the two steps.
        const QString old = folder;
        useFolder(QString::number(++restarts_));
        QDir().rename(old, folder);
    }
    QByteArray content(const QString& name)
    {
        QFile file(folder + u'/' + name);
        // A missing file and an empty one both give an empty array.
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }
    void overwrite(const QString& name, const QByteArray& content)
    {
        QFile file(folder + u'/' + name);
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(content);
    }

    QString folder;

private:
    QTemporaryDir folder_;
    int restarts_ = 0;
};

const QString kSecure = QStringLiteral("secure.store");
const QString kKey = QStringLiteral("secure.key");
const QString kShared = QStringLiteral("s.shared");

}  // namespace

TEST(ObjectForm, RestoresValues)
{
    registerStorable(Place::kClass);
    // Half of a surrogate pair, which is no valid text by itself but has to come back unchanged.
    const Text lone = Text(QString(QChar(0xD800)));
    const Value value = recordOf({{u"b", listOf<Value>({nullptr, true, false, -0.5, u"", lone})},
                                  {u"a", listOf<Text>({u"x", Text()})},
                                  {u"places", listOf<Ref<Place>>({make<Place>(u"home")})}});
    const Ref<Record> record = readObjectForm(objectForm(value))->record();
    EXPECT_EQ(record->begin()->key, u"b");
    EXPECT_EQ(record->get(u"b").list()->items(), (std::vector<Value>{nullptr, true, false, -0.5, u"", lone}));
    // A null text comes back as none, while the empty text above stays an empty text.
    EXPECT_EQ(record->get(u"a").list()->items(), (std::vector<Value>{u"x", nullptr}));
    EXPECT_EQ(record->get(u"places").list()->at(0).object<Place>()->name, u"home");
    // NaN is not equal to itself, so it can't be compared with EXPECT_EQ.
    EXPECT_TRUE(std::isnan(readObjectForm(objectForm(kNaN))->number()));

    // Even no value has a form of some bytes. Empty input is thus damage, as the next test shows
    // at size 0.
    EXPECT_FALSE(objectForm({}).isEmpty());
    EXPECT_EQ(readObjectForm(objectForm({})), Value());
}

TEST(ObjectForm, RefusesDamage)
{
    const QByteArray form = objectForm(listOf<Value>({u"abc", 1}));
    for (int size = 0; size < form.size(); ++size)
        EXPECT_FALSE(readObjectForm(form.left(size))) << size;
    EXPECT_FALSE(readObjectForm(form + 'x'));
    EXPECT_FALSE(
        readObjectForm(QByteArray::fromHex("01") + QByteArray::fromHex("0500000001").repeated(100000)));
    EXPECT_FALSE(readObjectForm(QByteArray::fromHex("0105FFFFFFFF")));

    // A list that contains itself must not be written for ever.
    const auto list = make<ValueList>();
    list->add(list);
    EXPECT_TRUE(readObjectForm(objectForm(list)));
    list->clear();
}

TEST_F(StoreTest, SecureStoreKeepsBytesSealedAndForItsOwnerOnly)
{
    SecureStore& store = SecureStore::own();
    EXPECT_EQ(store.get(u"a"), "");
    EXPECT_TRUE(store.put(u"a", "password"));
    EXPECT_TRUE(store.put(u"b", "2"));
    // With false as the last argument an existing value stays: `a` remains "password", while the
    // new name `c` is stored. Both calls count as success.
    EXPECT_TRUE(store.put(u"a", "other", false));
    EXPECT_TRUE(store.put(u"c", "new", false));
    EXPECT_TRUE(store.put(u"b", ""));
    EXPECT_TRUE(store.put(u"", "x"));

    for (const QString& name : {kSecure, kKey}) {
        const auto permissions = QFile::permissions(folder + u'/' + name);
        EXPECT_FALSE(permissions &
                     (QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther));
    }
    EXPECT_FALSE(content(kSecure).contains("password"));

    restart();
    EXPECT_EQ(SecureStore::own().get(u"a"), "password");
    EXPECT_EQ(SecureStore::own().get(u"b"), "");
    EXPECT_EQ(SecureStore::own().get(u"c"), "new");
}

TEST_F(StoreTest, DamagedSecureStoreReadsAsEmptyAndIsKeptAside)
{
    SecureStore::own().put(u"a", "1");
    QByteArray damaged = content(kSecure);
    damaged[damaged.size() / 2] = char(damaged[damaged.size() / 2] ^ 1);
    restart();
    // Written after the restart and before the first `own()`, so the store meets the damaged file
    // when it opens.
    overwrite(kSecure, damaged);
    EXPECT_EQ(SecureStore::own().get(u"a"), "");
    EXPECT_EQ(traces, 1);
    EXPECT_TRUE(SecureStore::own().put(u"a", "2"));
    EXPECT_EQ(content(QStringLiteral("secure.store.damaged")), damaged);

    // Without its key a store can't be read either.
    restart();
    QFile::remove(folder + u'/' + kKey);
    EXPECT_EQ(SecureStore::own().get(u"a"), "");
    EXPECT_TRUE(SecureStore::own().put(u"a", "3"));
    restart();
    EXPECT_EQ(SecureStore::own().get(u"a"), "3");
}

TEST_F(StoreTest, WhatAKilledSaveLeavesIsGoneAtTheNextStart)
{
    SecureStore::own().put(u"a", "1");
    overwrite(QStringLiteral("secure.store.damaged"), "for a rescuer");
    // These suffixes have six characters like that of the unfinished save below, so length alone
    // can't tell which files are to be removed.
    for (const char* own : {"backup", "Backup", "BACKUP", "261230", "copy-1"})
        overwrite(kSecure + u'.' + QLatin1String(own), "the user's own copy");
    const QStringList whole = QDir(folder).entryList(QDir::Files);
    const QString unfinished = kSecure + QStringLiteral(".aBcDeF");
    overwrite(unfinished, "sealed passwords");
    restart();
    EXPECT_EQ(SecureStore::own().get(u"a"), "1");
    EXPECT_EQ(QDir(folder).entryList(QDir::Files), whole);
}

TEST_F(StoreTest, SecureStoreDestroysNothingWhileItHasNoKey)
{
    SecureStore::own().put(u"a", "1");
    restart();
    struct NoKey : SecureKey
    {
        QByteArray get() override { return {}; }
    } noKey;
    // Set before the store is opened again, so what is on disk can't be read. The usual key has to
    // be back before `noKey` goes out of scope.
    SecureKey::replace(&noKey);
    EXPECT_EQ(SecureStore::own().get(u"a"), "");
    EXPECT_FALSE(SecureStore::own().put(u"b", "2"));
    // The value is kept in memory although it could not be saved.
    EXPECT_EQ(SecureStore::own().get(u"b"), "2");
    SecureKey::replace(nullptr);
    restart();
    EXPECT_EQ(SecureStore::own().get(u"a"), "1");
}

TEST_F(StoreTest, SharedStoreSavesItselfASecondAfterAChange)
{
    StepClock::begin();
    const Ref<SharedStore> store = SharedStore::open(u"s");
    EXPECT_EQ(SharedStore::open(u"s"), store);
    const auto list = listOf<Value>({1});
    store->put(u"list", list);
    store->put(u"gone", u"x");
    store->put(u"gone", {});
    StepClock::step(999);
    // Time only moves with `step`: at 999 nothing is on disk, and one more millisecond writes the
    // file.
    EXPECT_EQ(content(kShared), "");
    StepClock::step(1);
    EXPECT_NE(content(kShared), "");
    StepClock::end();

    // A list that has changed without `put` is saved with the next flush.
    list->add(2);
    EXPECT_TRUE(store->flush());
    restart();
    const Ref<SharedStore> again = SharedStore::open(u"s");
    EXPECT_NE(again, store);
    EXPECT_EQ(again->get(u"list").list()->size(), 2);
    EXPECT_TRUE(again->get(u"gone").isNone());
}

TEST_F(StoreTest, SharedStoreThatCannotBeOpenedFailsOnce)
{
    // A folder stands where the file belongs, so opening fails; the second try fails without
    // another trace.
    QDir().mkpath(folder + u'/' + kShared);
    EXPECT_FALSE(SharedStore::open(u"s"));
    EXPECT_FALSE(SharedStore::open(u"s"));
    EXPECT_EQ(traces, 1);
}

TEST_F(StoreTest, FilesAreNeverOverwritten)
{
    Files& files = Files::current();
    const Text place(folder);
    EXPECT_FALSE(files.hasFolder(place));
    EXPECT_TRUE(files.createFile(place, u"a.txt", "1").isNone());
    EXPECT_TRUE(files.createFolder(place));
    EXPECT_EQ(files.createFile(place, u"../a.txt", "1"), Files::pathOf(place, u"a.txt"));
    EXPECT_TRUE(files.createFile(place, u"a.txt", "2").isNone());
    EXPECT_EQ(content(QStringLiteral("a.txt")), "1");
    EXPECT_EQ(files.namesIn(place), std::vector<Text>{u"a.txt"});

    // A second file of a long name keeps the number that tells it from the first.
    const Text longest = Files::safeName(Text(QStringLiteral("a").repeated(300)));
    EXPECT_TRUE(files.createFile(place, longest, "1"));
    const Text second = longest + u"(1)", third = longest + u"(2)";
    // The longest name plus "(1)" is not cut again, so `safeName` leaves room for such an ending.
    EXPECT_EQ(files.createFile(place, second, "2"), Files::pathOf(place, second));
    EXPECT_EQ(files.renameFile(Files::pathOf(place, second), third), Files::pathOf(place, third));
}

TEST(Files, CutNamesFromOutside)
{
    // Both kinds of slash separate, control characters are dropped, and only the last part counts.
    // A name of which nothing or only dots are left gives a null text.
    const std::pair<Text, Text> cases[] = {
        {u"Sales.pdf", u"Sales.pdf"},
        {u"../../etc/passwd", u"passwd"},
        {u"C:\\x\\y.pdf", u"y.pdf"},
        {u"a\nb\u0085.txt", u"ab.txt"},
        {u"a/", Text()},
        {u"/.\u0001.", Text()},
        {u".", Text()},
        {u"", Text()},
        {Text(), Text()},
    };
    for (const auto& [outside, safe] : cases)
        EXPECT_EQ(Files::safeName(outside), safe) << outside.utf8();

    // A letter of four bytes with an accent, which must stay together.
    const QString letter = QStringLiteral("\U00010330\u0301"), ending = QStringLiteral(".xlsx");
    // A letter with its accent takes 4 + 2 bytes. 39 of them and the ending of 5 make 239 bytes; a
    // fortieth would make 245, which is too long.
    EXPECT_EQ(Files::safeName(Text(letter.repeated(60) + ending)), Text(letter.repeated(39) + ending));
}

TEST(Clipboard, HoldsOneText)
{
    Clipboard::current().setText(u"copied");
    EXPECT_EQ(Clipboard::current().text(), u"copied");
}

TEST_F(StoreTest, TheKeyMovesIntoAKeyStoreAndALockedOneLosesNothing)
{
    struct Keys : KeyStore
    {
        Keys() { replace(this); }
        ~Keys() override { replace(nullptr); }
        // `[]` adds an empty entry for an unknown name. The comparison of all kept values further
        // down thus also shows that one name was used throughout.
        QByteArray read(const Text& name) override { return isLocked ? QByteArray() : kept[name.string()]; }
        bool write(const Text& name, const QByteArray& secret) override
        {
            if (!isLocked)
                kept[name.string()] = secret;
            return !isLocked;
        }
        QMap<QString, QByteArray> kept;
        bool isLocked = true;
    } keys;
    const QString keyFile = QStringLiteral("secure.key");
    const auto has = [&](const QString& name) { return QDir(folder).exists(name); };

    EXPECT_TRUE(SecureStore::own().put(u"a", "1"));
    const QByteArray key = content(keyFile);
    ASSERT_EQ(key.size(), SecureKey::kSize);

    keys.isLocked = false;
    restart();
    EXPECT_EQ(SecureStore::own().get(u"a"), "1");
    EXPECT_FALSE(has(keyFile));
    EXPECT_EQ(keys.kept.values(), QList{key});

    keys.isLocked = true;
    restart();
    EXPECT_FALSE(SecureStore::own().isReadable());
    EXPECT_EQ(SecureStore::own().get(u"a"), "");
    // No key can be read or kept now. A new one would make the stored value unreadable, so the
    // write fails and no key file appears.
    EXPECT_FALSE(SecureStore::own().put(u"b", "2"));
    EXPECT_FALSE(has(keyFile));

    keys.isLocked = false;
    restart();
    EXPECT_EQ(SecureStore::own().get(u"a"), "1");

    // A new store begins only when the key store is open and has lost the key.
    keys.kept.clear();
    restart();
    EXPECT_TRUE(SecureStore::own().put(u"b", "2"));
    EXPECT_TRUE(has(QStringLiteral("secure.store.damaged")));
    EXPECT_FALSE(has(keyFile));
}

TEST_F(StoreTest, AFolderThatVanishesTakesNothingWithIt)
{
    SecureStore::own().put(u"a", "1");
    ASSERT_TRUE(QDir(folder).removeRecursively());
    // The store still has `a` in memory and writes everything again, with the key.
    EXPECT_TRUE(SecureStore::own().put(u"b", "2"));
    restart();
    EXPECT_EQ(SecureStore::own().get(u"a"), "1");
    EXPECT_EQ(SecureStore::own().get(u"b"), "2");
}

TEST_F(StoreTest, AFullDiskFailsTheWriteAndKeepsTheFile)
{
    const StoreFile file(u"full");
    ASSERT_TRUE(file.write("old"));

    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // The soft limit drops to 0 and the hard one stays, as a process without privileges can't
    // raise a hard limit again.
    const rlimit full{0, before.rlim_max};
    // Exceeding the limit raises SIGXFSZ, which ends the process by default. Ignored, it lets the
    // write fail with an error instead. This has to come before the limit is set.
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    const bool isWritten = file.write("new");
    // Restored before the checks, so that the limit can't stop their output when it goes to a
    // file.
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);

    EXPECT_FALSE(isWritten);
    EXPECT_EQ(file.read().value_or(""), "old");
}
