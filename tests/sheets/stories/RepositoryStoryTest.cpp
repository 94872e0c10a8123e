/*
 * Plays an author at the repository tree with mouse and keyboard, then reads the result from the
 * rows of the tree, the tab titles and the errors that the sample server noted. The fixture gives
 * each test its own server with an author bound to it, and its two helpers make saved worksheets
 * and folders for the tests to move about. Within a test the steps build on each other: a row
 * made, moved or renamed early is the one that is searched, opened or deleted later. Three of the
 * tests expect no server errors at all, the other two expect exactly one refusal.
 */
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "tests/sheets/stories/Author.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace host {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
namespace key = platform::key;

struct RepositoryStory : testing::Test
{
    // Leaves just a saved, closed worksheet behind. The name is written without clicking a field
    // first, so it goes wherever the dialog has put the focus. Without a folder the dialog keeps
    // its own choice.
    void saveAs(const QString& name, const QString& folder = {})
    {
        author.click(u"New Worksheet"_s);
        author.click(u"Save"_s);
        author.write(name);
        if (!folder.isEmpty())
            author.choose(u"Folder"_s, folder);
        author.click(u"OK"_s);
        author.closeTab();
    }
    void addFolder(const QString& above, const QString& name)
    {
        author.chooseAt(author.onRow(above), u"New Folder"_s);
        author.write(name);
        author.key(key::enter);
    }

    // The author holds on to the server, so the server is declared first: it is built before the
    // author and destroyed after it.
    Sample server;
    Author author{server};
};

TEST_F(RepositoryStory, FoldersAreMadeFilledRenamedSearchedAndRemoved)
{
    addFolder(u"Global Worksheet"_s, u"Plans"_s);
    saveAs(u"Purchases"_s);
    saveAs(u"Routes"_s, u"Plans"_s);
    author.unfold({u"Global Worksheet"_s, u"Plans"_s});
    ASSERT_TRUE(author.hasRow(u"Routes"_s));
    author.drag(author.onRow(u"Purchases"_s), author.onRow(u"Plans"_s));
    author.harness.save(u"repository-1-moved"_s);

    author.click(author.onRow(u"Plans"_s));
    // The codes of the function keys follow each other, so f1 + 1 is F2, which opens the name in
    // the row for editing.
    author.key(key::f1 + 1);
    author.write(u"Planning"_s);
    author.key(key::enter);
    author.harness.save(u"repository-2-renamed"_s);
    EXPECT_FALSE(author.hasRow(u"Plans"_s));
    author.unfold({u"Planning"_s});

    author.click(u"searchTF"_s);
    // The start of "Routes" in lower case: the search has to find the sheet by a part of its name,
    // whatever the case.
    author.write(u"rout"_s);
    author.key(key::enter);
    author.harness.save(u"repository-3-found"_s);
    author.doubleClick(author.onRow(u"Routes"_s));
    EXPECT_THAT(author.tabTitles(), ElementsAre(u"Routes"));
    author.closeTab();

    // A change among the results of a search leaves the repository as open as it was.
    author.click(author.onRow(u"Routes"_s));
    author.key(key::del);
    author.answerAlert(u"Yes"_s);
    // The search is emptied and sent again, so that the checks below look at the repository and
    // not at a list of results.
    author.click(u"searchTF"_s);
    author.write({});
    author.key(key::del);
    author.key(key::enter);
    author.harness.save(u"repository-4-removed"_s);
    EXPECT_THAT(server.errors, IsEmpty());
    EXPECT_FALSE(author.hasRow(u"Routes"_s));
    // "Purchases" doesn't contain "rout", and it was dragged into the folder. Its row is therefore
    // there only if the search has ended and the folder is still unfolded.
    EXPECT_TRUE(author.hasRow(u"Purchases"_s));
}

TEST_F(RepositoryStory, ViewsheetsAreMovedAndGoWithTheirFolder)
{
    addFolder(u"Global Viewsheet"_s, u"Drafts"_s);
    author.click(u"New Viewsheet"_s);
    author.choose(u"Data"_s, u"Samples/orders"_s);
    author.click(u"OK"_s);
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    author.click(u"Save"_s);
    author.write(u"Sketch"_s);
    author.choose(u"Folder"_s, u"Global Viewsheet"_s);
    author.click(u"OK"_s);
    author.closeTab();

    author.unfold({u"Global Viewsheet"_s});
    author.drag(author.onRow(u"Sketch"_s), author.onRow(u"Drafts"_s));
    author.unfold({u"Drafts"_s});
    author.harness.save(u"repository-5-viewsheets"_s);
    // The server refuses this move. The sheet has to stay outside of Drafts, which the end of the
    // test relies on.
    author.drag(author.onRow(u"Company Overview"_s), author.onRow(u"Drafts"_s));
    EXPECT_THAT(server.errors,
                ElementsAre(u"error: Company Overview lies on the server's disk, and can't be changed."));
    author.answerAlert(u"OK"_s);

    author.doubleClick(author.onRow(u"Sketch"_s));
    EXPECT_THAT(author.tabTitles(), ElementsAre(u"Sketch"));
    author.closeTab();
    // Only the folder is selected and deleted. Sketch must vanish with it, while Company Overview
    // would be gone too if the refused move had been shown or made after all.
    author.click(author.onRow(u"Drafts"_s));
    author.key(key::del);
    author.answerAlert(u"Yes"_s);
    EXPECT_FALSE(author.hasRow(u"Sketch"_s));
    EXPECT_TRUE(author.hasRow(u"Company Overview"_s));
}

TEST_F(RepositoryStory, ASheetThatIsOpenIsNotReplaced)
{
    for (const bool isViewsheet : {false, true}) {
        // The tabs of the first round stay open for the second, so each round compares with what
        // was there before: first nothing, then Lists and Lists 2.
        const QStringList before = author.tabTitles();
        const QString name = isViewsheet ? u"Sketch"_s : u"Lists"_s;
        // The first sheet takes the name and stays open, so the second one, saved under the same
        // name, is the one that is turned down.
        for (int i = 0; i < 2; ++i) {
            author.click(isViewsheet ? u"New Viewsheet"_s : u"New Worksheet"_s);
            if (isViewsheet) {
                author.choose(u"Data"_s, u"Samples/orders"_s);
                author.click(u"OK"_s);
            }
            author.click(u"Save As"_s);
            author.write(name);
            author.click(u"OK"_s);
        }
        author.harness.save(u"repository-open-"_s + name);
        EXPECT_TRUE(author.shows(u"A sheet that is open can't be replaced."_s));
        author.answerAlert(u"OK"_s);
        // The dialog outlives the refusal, so another name can be given without starting over.
        author.click(u"Name"_s);
        author.write(name + u" 2"_s);
        author.click(u"OK"_s);
        // Its own name it may keep.
        author.click(u"Save As"_s);
        author.click(u"OK"_s);
        EXPECT_EQ(author.tabTitles(), before + QStringList({name, name + u" 2"_s}));
    }
    // The refusal of an open sheet is not among the errors that the server notes.
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(RepositoryStory, WhatLiesOnTheServersDiskStays)
{
    author.unfold({u"Global Viewsheet"_s});
    author.click(author.onRow(u"Company Overview"_s));
    author.key(key::del);
    author.answerAlert(u"Yes"_s);
    author.harness.save(u"repository-refused"_s);
    EXPECT_THAT(server.errors,
                ElementsAre(u"error: Company Overview lies on the server's disk, and can't be changed."));
    EXPECT_TRUE(author.hasRow(u"Company Overview"_s));
}

// The server would refuse each of them a second time.
TEST_F(RepositoryStory, AChangeWhoseAnswerIsLostIsMadeOnce)
{
    saveAs(u"Purchases"_s);
    saveAs(u"Routes"_s);
    author.unfold({u"Global Worksheet"_s});
    // The last gesture of each sends the change.
    struct Change
    {
        // Begin leads up to the change while the connection still works, end is the one gesture
        // whose answer gets lost. Shown and gone are the rows that must and must not be in the
        // tree afterwards.
        const char* what;
        std::function<void()> begin, end;
        QStringList shown, gone;
    };
    const auto pressEnter = [&] { author.key(key::enter); };
    // This sheet stays open throughout, because the fourth change drags its table into the
    // repository.
    author.click(u"New Worksheet"_s);
    author.unfold({u"Data Source"_s, u"Samples"_s});
    author.drag(author.onRow(u"orders"_s), author.inCell(0, 1));
    // The order matters, as the changes form a chain: Plans is made, receives Purchases, becomes
    // Planning and is removed together with Routes. Ordered is made from the table and removed
    // last.
    const Change changes[] = {
        {"a folder is made",
         [&] {
             author.chooseAt(author.onRow(u"Global Worksheet"_s), u"New Folder"_s);
             author.write(u"Plans"_s);
         },
         pressEnter,
         {u"Plans"_s},
         {}},
        {"a sheet is moved",
         [] {},
         [&] { author.drag(author.onRow(u"Purchases"_s), author.onRow(u"Plans"_s)); },
         {u"Purchases"_s},
         {}},
        {"a folder gets another name",
         [&] {
             author.click(author.onRow(u"Plans"_s));
             author.key(key::f1 + 1);
             author.write(u"Planning"_s);
         },
         pressEnter,
         {u"Planning"_s},
         {u"Plans"_s}},
        {"a table becomes a sheet",
         [&] {
             author.drag(author.worksheet().getTable(u"orders")->localToStage({8, 11}),
                         author.onRow(u"Global Worksheet"_s));
             author.write(u"Ordered"_s);
         },
         pressEnter,
         {u"Ordered"_s},
         {}},
        {"two are removed",
         [&] {
             author.click(author.onRow(u"Planning"_s));
             author.click(author.onRow(u"Routes"_s), {.ctrl = true});
             author.key(key::del);
         },
         [&] { author.answerAlert(u"Yes"_s); },
         {},
         {u"Planning"_s, u"Routes"_s}},
        {"one that was searched is removed",
         [&] {
             author.click(u"searchTF"_s);
             author.write(u"order"_s);
             author.key(key::enter);
             author.click(author.onRow(u"Ordered"_s));
             author.key(key::del);
         },
         [&] { author.answerAlert(u"Yes"_s); },
         {},
         {u"Ordered"_s}},
    };
    for (const Change& change : changes) {
        SCOPED_TRACE(change.what);
        change.begin();
        // Removing two rows loses two answers, the other changes lose one. The rename has one row
        // in gone and so counts as one, too.
        server.cutNext(change.gone.size() > 1 ? 2 : 1);
        change.end();
        author.rest();
        // Since a repeated change would be refused, an empty list here means that none was sent to
        // be made twice.
        EXPECT_THAT(server.errors, IsEmpty());
        // Nobody knows whether it was done, so the user is told, and the tree shows what is so.
        author.answerAlert(u"OK"_s);
        author.key(key::escape);
        for (const QString& row : change.shown)
            EXPECT_TRUE(author.hasRow(row)) << qPrintable(row);
        for (const QString& row : change.gone)
            EXPECT_FALSE(author.hasRow(row)) << qPrintable(row);
    }
}

}  // namespace
}  // namespace host
