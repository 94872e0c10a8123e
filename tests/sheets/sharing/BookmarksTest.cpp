/*
 * Plays the list of bookmarks and the form behind it against a pane that keeps what is sent and
 * answers when the test says so. Opening the list sends a question, which open() answers; taps
 * then send events, and pane->finish() or answerLevel() gives their outcome, if need be late or in
 * another order. The rule under test is that the current bookmark, into which a save goes, follows
 * these outcomes and not just the taps. Indexes into pane->sent therefore count the questions for
 * the list as well.
 */
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "mobile/action/SharingActions.h"
#include "mobile/components/ImageButton.h"
#include "mobile/components/renderer/BookmarkItemRenderer.h"
#include "mobile/views/callout/BookmarkCallout.h"
#include "mobile/views/sharing/BookmarkView.h"
#include "tests/sheets/messages/Messages.h"
#include "tests/sheets/sharing/SharingScreens.h"

using namespace mobile;

namespace {

class BookmarksTest : public SharingScreens
{
protected:
    enum Icon { kDefault = 1, kEdit, kDelete };

    BookmarksTest() { harness.show(button, 320, 0); }

    void open()
    {
        button->setVisible(true);
        harness.tap(*button);
        harness.settle();
        // It would lie on the buttons of a form.
        button->setVisible(false);
        answerBookmarks();
    }

    // Icons are counted from the right.
    void tapIcon(const char* label, Icon icon)
    {
        // A slot is 40 wide and the tap goes to its middle. That is 20 from the right edge for
        // kDefault, 60 for kEdit and 100 for kDelete, which is why Icon begins at 1.
        const auto* row = platform::findAncestor<BookmarkItemRenderer>(find(label));
        const platform::Point at = row->localToStage({row->width() - 40 * icon + 20, 20});
        harness.tap(at.x, at.y);
        harness.settle();
    }

    bool isOpen() { return harness.find<BookmarkCallout>(); }
    Text current() const
    {
        return pane->currentBookmark().get()->name + u"/" + pane->currentBookmark().get()->owner;
    }

    const Ref<MobileBookmarkAction> action = make<MobileBookmarkAction>(pane.get());
    const Ref<ImageButton> button = action->createImageButton();
};

}  // namespace

TEST_F(BookmarksTest, ABookmarkThatDoesNotOpenIsNotCurrent)
{
    open();
    EXPECT_EQ(current(), u"Q1/ann");
    pane->setAnnotationChanged(true);
    tap("Q1(bob)");
    EXPECT_FALSE(isOpen());
    dialogs.answer(fl::Answer::NO);
    EXPECT_EQ(pane->sent.size(), 1);

    open();
    tap("Q1(bob)");
    dialogs.answer(fl::Answer::YES);
    EXPECT_TRUE(
        fl::keysOf(lastSent()).starts_with("action=goto name=Q1 owner=bob type=1 readOnly=true propWidth="));
    // Current as soon as the event is sent. The error then brings back the one before.
    EXPECT_EQ(current(), u"Q1/bob");
    pane->finish(fl::ZandleConstants::ERROR);
    EXPECT_EQ(current(), u"Q1/ann");
}

TEST_F(BookmarksTest, ATapOpensWhatItCameDownOn)
{
    open();
    const platform::Point at = find("Q1(bob)")->localToStage({5, 5});
    // The finger stays down while another list arrives and the rows change under it. The release
    // must open the bookmark that was pressed, whichever row lies there by then.
    harness.press(at.x, at.y);
    const auto others = make<fl::ItemList>();
    for (const Text& name : {Text(u"(Home)"), Text(u"New"), Text(u"Q1")})
        others->addItem(make<fl::VSBookmarkInfo>(name, 0, true, u"bob"));
    pane->last().observer->notify(fl::ZandleConstants::DATA_MESSAGE,
                                  listOf<Value>({others, make<fl::ItemList>(), u"getBookmarks", u"Task 1"}));
    harness.settle();
    harness.release();
    harness.settle();
    EXPECT_EQ(lastSent().getText(u"name"), u"Q1");
    button->setVisible(true);
    harness.tap(*button);
    EXPECT_TRUE(find("New(bob)"));
}

TEST_F(BookmarksTest, ASaveGoesIntoNoOtherBookmarkThanTheSheetShows)
{
    // Gives the index of the last event, so that it can be answered later and out of turn. Where
    // the tap sends nothing but shows a form, that is the question for the list.
    const auto choose = [&](const char* label) {
        open();
        tap(label);
        return pane->sent.size() - 1;
    };
    const auto mayBeSaved = [&] {
        open();
        const std::size_t before = pane->sent.size();
        tap("Save Current Bookmark");
        const bool isSaved = pane->sent.size() > before;
        if (isOpen())
            harness.back();
        return isSaved;
    };

    // Nobody has told yet which bookmark is the current one.
    harness.tap(*button);
    harness.settle();
    tap("Save Current Bookmark");
    EXPECT_TRUE(isOpen());
    EXPECT_EQ(pane->sent.size(), 1);
    harness.back();

    // An answer with a warning doesn't refuse the bookmark.
    choose("Q1(bob)");
    EXPECT_FALSE(mayBeSaved());
    // Index 2 is the event that opens Q1(bob): 0 and 1 are the questions of two openings of the
    // list, and 3 is that of mayBeSaved().
    pane->finish(fl::ZandleConstants::WARNING, 2);
    EXPECT_EQ(current(), u"Q1/bob");

    // Two bookmarks that don't open leave the current one.
    const std::size_t first = choose("(Home)"), second = choose("Q1");
    // By now Q1 of ann has taken the place of (Home), so the first failure changes nothing. The
    // second must go back to Q1/bob, the last that did open, and not to (Home).
    pane->finish({}, first);
    EXPECT_EQ(current(), u"Q1/ann");
    pane->finish({}, second);
    EXPECT_EQ(current(), u"Q1/bob");

    // The answer for a new bookmark comes late, when another has been opened.
    const std::size_t added = choose("Save As New Bookmark");
    tap("OK");
    tap("Cancel");
    EXPECT_FALSE(mayBeSaved());
    const std::size_t opened = choose("Q1");
    pane->finish(fl::ZandleConstants::OK, opened);
    // The form opened without an event, so added is the question for the list and OK sent added +
    // 1. Its late success must not displace Q1, which was opened after it.
    pane->finish(fl::ZandleConstants::OK, added + 1);
    EXPECT_EQ(current(), u"Q1/ann");
    EXPECT_TRUE(mayBeSaved());
    EXPECT_EQ(lastSent().getText(u"owner"), u"ann");
}

// A name may be taken. What is saved next would land in the bookmark that has it.
TEST_F(BookmarksTest, ABookmarkThatTheServerDidNotSaveIsNotCurrent)
{
    // A warning counts as success when a bookmark is opened, but as failure when one is saved. The
    // empty value is the case in which no outcome came.
    for (const std::optional<int> answer : {std::optional(fl::ZandleConstants::WARNING), {}}) {
        for (const bool isNew : {true, false}) {
            open();
            isNew ? tap("Save As New Bookmark") : tapIcon("Q1", kEdit);
            row("Name").setText(u"Taken");
            tap("OK");
            pane->finish(answer);
            EXPECT_EQ(current(), u"Q1/ann");
            // What was entered can be sent again.
            EXPECT_TRUE(isOnTop<BookmarkView>());
            tap("Cancel");
        }
    }
}

TEST_F(BookmarksTest, WhatMayNotBeWrittenIsNotSaved)
{
    pane->currentBookmark().set(make<fl::VSBookmarkInfo>(u"Q1", 1, true, u"bob"));
    open();
    tap("Save Current Bookmark");
    tapIcon("Q1(bob)", kDelete);
    EXPECT_TRUE(isOpen());
    EXPECT_TRUE(dialogs.said.empty());

    tap("(Home)");
    pane->finish(fl::ZandleConstants::OK);
    open();
    tap("Save Current Bookmark");
    EXPECT_EQ(dialogs.last(), u"viewer.viewsheet.bookmark.save.noPermission");
    dialogs.answer(fl::Answer::YES);
    EXPECT_TRUE(isOnTop<BookmarkView>());
    tap("Cancel");

    pane->setPermission(u"Viewsheet_Write");
    open();
    tap("Save Current Bookmark");
    EXPECT_EQ(fl::keysOf(lastSent()), "action=save name=(Home) owner=admin type=0 readOnly=true");
}

TEST_F(BookmarksTest, IconsActOnTheirRowWithoutSelectingIt)
{
    open();
    tap("Save Current Bookmark");
    // A note that is added before the answer isn't saved by this, nor by what comes next.
    pane->setAnnotationChanged(true);
    pane->finish(fl::ZandleConstants::OK);
    open();
    tapIcon("Q1", kDelete);
    dialogs.answer(fl::Answer::YES);
    EXPECT_EQ(fl::keysOf(lastSent()),
              "action=delete name=Q1 event=GetBookmarksEvent owner=ann type=0 readOnly=true");
    pane->answerLevel(fl::ZandleConstants::OK);

    tapIcon("(Home)", kDefault);
    EXPECT_EQ(lastSent().getText(u"action"), u"setDefault");
    pane->answerLevel(fl::ZandleConstants::OK);
    EXPECT_TRUE(pane->isAnnotationChanged());
    EXPECT_TRUE(isOpen());
    // The list is still open after the answer and closes by itself within this step.
    harness.step(500);
    EXPECT_FALSE(isOpen());
    // Nothing is opened anew, which would undo what was filtered.
    EXPECT_EQ(lastSent().getText(u"action"), u"setDefault");
}

TEST_F(BookmarksTest, AnEditCountsOnlyOnceTheServerHasTakenIt)
{
    open();
    tapIcon("Q1", kEdit);
    tap("OK");
    // OK on an unchanged form sends nothing; the one event is the question for the list.
    EXPECT_EQ(pane->sent.size(), 1);

    open();
    tapIcon("Q1", kEdit);
    row("Name").setText(u"Q1.final");
    tap("OK");
    EXPECT_TRUE(isOnTop<BookmarkView>());
    // The blanks are cut off before the name is sent as Q2, while oldName tells the server which
    // bookmark is meant.
    row("Name").setText(u" Q2 ");
    tap("Shared");
    tap("Same Groups");
    flip("Read Only");
    tap("Bookmark");
    EXPECT_EQ(row("Shared").value(), u"Same Groups");
    tap("OK");
    EXPECT_EQ(fl::keysOf(lastSent()), "action=edit name=Q2 oldName=Q1 owner=ann type=2 readOnly=false");

    pane->finish(fl::ZandleConstants::ERROR);
    EXPECT_EQ(current(), u"Q1/ann");
    button->setVisible(true);
    tap("OK");
    pane->finish(fl::ZandleConstants::INFO);
    EXPECT_EQ(current(), u"Q2/ann");
}
