/*
 * Taps and types in an order form while the sample server holds back, loses or reorders its
 * traffic, and compares what ends up on the server with what the user entered. A test first sets
 * the trouble on the server and then acts through the harness; where answers are held, awaitHeld()
 * waits until enough have gathered and release() lets one go by its place. The usual end is
 * saved(), which lifts the trouble, taps Save and reads one value back. Where that extra Save
 * could hide a failure, the server is queried directly. The order of taps, steps and releases is
 * what is being tested, so moving one changes the case.
 */
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/gui/vs/object/input/NumberInputObjs.h"
#include "platform/control/button/ToggleButton.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/tables/Tables.h"

using namespace tables;

namespace {

// Column numbers in the orders table. Column 0 also serves as the key column of the budgets, where
// it holds the supplier.
constexpr int kArticle = 0, kQuantity = 2, kUrgent = 5;

// The form of orders and the inputs beside it, while answers come late, in another order or not at all.
class LateAnswers : public testing::Test, public SampleClient
{
protected:
    LateAnswers() { open(u"Quenby Freight/Warehouse/Stock Orders"_s); }

    // The server gets what was sent, and its answers wait.
    void awaitHeld(int answers)
    {
        // The condition asks for at least that many answers, so earlier ones that are still held
        // count too. If too few come, the exception ends the test here, since the releases after
        // it would take the wrong answers; its text has the last eight entries of what was asked.
        harness.step(300);
        if (!test::runUntil([&] { return server.heldAnswers() >= answers; }, 5000))
            throw std::runtime_error("the server has had other requests: " +
                                     asked.mid(asked.size() - 8).join(u", ").toStdString());
    }
    void release(int place)
    {
        // The place counts from 0 among the answers that are held now, so after release(0) the
        // next one is at place 0 again.
        server.releaseAnswer(place);
        // Once no more requests are under way than answers are held, the released one has come
        // through. The short step after that gives the sheet time to act on it.
        test::runUntil([&] { return requestsUnderWay() <= server.heldAnswers(); });
        harness.step(20);
    }
    // Ends a test: trouble is lifted and waiting work finished before Save is tapped, so that the
    // Save has nothing held in front of it. It gives the first column of the first row as text,
    // and therefore the query has to find at least one row.
    std::string saved(const QString& sql)
    {
        server.calmDown();
        settle();
        harness.tap(view(u"Save"_s));
        settle();
        return server.query(sql)[0][0].toString().toStdString();
    }
};

}  // namespace

// "Tail lift" is ticked when the sheet opens, so the second tap clears it. Counted from the first
// tap, the list goes from Tail lift to Second driver and Tail lift, and then to Second driver
// alone. Counted from what the server had last confirmed, it would come out empty.
TEST_F(LateAnswers, EachTickCountsFromTheOneBefore)
{
    server.holdAnswers();
    harness.tapText(u"Second driver"_s);
    awaitHeld(1);
    harness.tapText(u"Tail lift"_s);
    EXPECT_EQ(saved(u"SELECT Extras FROM dispatch"_s), R"(["Second driver"])");
}

TEST_F(LateAnswers, NoRowIsTouchedWhileTheirOrderIsUnknown)
{
    const BaseTable& orders = gridOf(view(u"Orders"_s));
    const auto act = [&](CellPlace place, const QString& label) {
        harness.tap(cellAt(orders, place));
        harness.step(100);
        tables::tapAction(harness, label);
        harness.step(100);
    };
    server.holdAnswers();
    const auto refresh = make<fl::VSRefreshEvent>();
    refresh->putFlag(u"userRefresh", true);
    pane().fireAssetEvent(refresh);
    awaitHeld(1);
    // Row -1 is the header, above the first row of data at 0.
    act({-1, kArticle}, u"Sort Column"_s);
    awaitHeld(2);
    // The sort was asked for last and is answered first, so the refresh arrives with rows whose
    // order can't be told from the order of arrival.
    release(1);
    release(0);
    // Nobody knows which rows are newer, and so none is touched until a refresh has told.
    harness.tap(cellAt(orders, {0, kQuantity}));
    EXPECT_FALSE(cellAt(orders, {0, kQuantity}).isSelected());
    server.calmDown();
    settle();
    harness.step(500);
    // The article is read before the edit, from the row the user sees at the top. The server must
    // then have the 1234 in the record of that article and not in whichever row it counts as
    // first.
    const std::string seen = rowTexts(orders, 0).value(kArticle).toStdString();
    act({0, kQuantity}, u"Edit Cell"_s);
    replaceText(u"1234"_s);
    harness.key(platform::key::enter);
    EXPECT_EQ(saved(u"SELECT Article FROM orders WHERE Quantity = 1234"_s), seen);
}

// The edit of a row would else go out half typed, and in front of what has to come before it.
TEST_F(LateAnswers, AMessageEndsNoEdit)
{
    // The row is looked up anew for each action, because the deletion of one article moves those
    // below it. The article has to be in the table, as nothing else ends the search.
    const auto rowOf = [&](const QString& article) {
        for (int row = 0;; ++row) {
            if (rowTexts(gridOf(view(u"Orders"_s)), row).value(kArticle) == article)
                return row;
        }
    };
    const auto act = [&](const QString& table, CellPlace place, const QString& label) {
        harness.tap(cellAt(gridOf(view(table)), place));
        harness.step(100);
        tables::tapAction(harness, label);
        harness.step(100);
    };
    server.holdAnswers();
    act(u"Budgets"_s, {0, 1}, u"Edit Cell"_s);
    replaceText(u"200000"_s);
    harness.key(platform::key::enter);
    act(u"Orders"_s, {rowOf(u"Stretch film"_s), kArticle}, u"Delete Row"_s);
    act(u"Orders"_s, {rowOf(u"Labels"_s), kQuantity}, u"Edit Cell"_s);
    replaceText(u"7"_s);
    // How many answers come before the message about the budget isn't fixed, so they are let go
    // one by one until its OK button shows. Should the requests run dry before that, awaitHeld()
    // throws and the loop can't go on for ever.
    while (!harness.find(u"OK"_s)) {
        awaitHeld(1);
        release(0);
    }
    harness.tapText(u"OK"_s);
    harness.step(300);
    EXPECT_FALSE(pane().getBaseObject(u"Orders")->isPending()) << "each would wait for the other";
    // The editor must still be open with its first 7, so that this one makes 77. Had the message
    // ended the edit, a lone 7 would have been sent.
    harness.type(u"7"_s);
    harness.key(platform::key::enter);
    harness.step(100);
    // Enter sends the edit while answers are still held, so from here the table has to wait.
    EXPECT_TRUE(pane().getBaseObject(u"Orders")->isPending());
    EXPECT_EQ(saved(u"SELECT Article FROM orders WHERE Quantity = 77"_s), "Labels");
    EXPECT_TRUE(server.query(u"SELECT Article FROM orders WHERE Article = 'Stretch film'"_s).empty());
}

TEST_F(LateAnswers, AnEditThatWasLostGoesOnWithItsRecordWhenSomebodyElseHasMovedIt)
{
    const auto act = [&](const QString& article, int column, const QString& label) {
        const BaseTable& orders = gridOf(view(u"Orders"_s));
        for (int row = 0; row < orders.getModel()->getRowCount(); ++row) {
            if (rowTexts(orders, row).value(kArticle) == article)
                harness.tap(cellAt(orders, {row, column}));
        }
        harness.step(100);
        // The loss is set after the tap has had its time, so that it hits a request of the action
        // and not one that the tap itself may cause.
        server.dropNext();
        tables::tapAction(harness, label);
    };
    act(u"Labels"_s, kQuantity, u"Edit Cell"_s);
    replaceText(u"77"_s);
    harness.key(platform::key::enter);
    // The record goes straight from the server's table, unknown to the sheet. The edit that is
    // tried again must therefore find its row by the record and not by the row number it had when
    // it was typed.
    server.query(u"DELETE FROM orders WHERE Article = 'Pallets'"_s);
    EXPECT_EQ(saved(u"SELECT Article FROM orders WHERE Quantity = 77"_s), "Labels");

    // What can't be found again isn't done.
    act(u"Labels"_s, kArticle, u"Delete Row"_s);
    server.query(u"DELETE FROM orders WHERE Article = 'Stretch film'"_s);
    settle();
    EXPECT_TRUE(harness.find(u"The edited row is gone. Not stored: Delete Row"_s));
    harness.tapText(u"OK"_s);
    // Labels is still there, for its deletion was given up with the message. The two that are
    // missing were taken away by the queries above. The first article has a comma of its own, so
    // this text names three articles, not four.
    EXPECT_EQ(saved(u"SELECT group_concat(Article) FROM orders"_s), "Cartons, large,Labels,Straps");
}

// A budget is stored without an undo point, and then these don't tell whether the row is gone.
TEST_F(LateAnswers, WhatIsTypedGoesOnWithItsRecordWhenADeletionBeforeItIsLost)
{
    const auto act = [&](const QString& table, const QString& record, int column, const QString& label) {
        const BaseTable& rows = gridOf(view(table));
        for (int row = 0; row < rows.getModel()->getRowCount(); ++row) {
            if (rowTexts(rows, row).value(kArticle) == record)
                harness.tap(cellAt(rows, {row, column}));
        }
        harness.step(100);
        tables::tapAction(harness, label);
    };
    // The first pass lets answers come as usual and has a 7 half typed when the message shows. The
    // second holds the answers and has 88 typed in full. The budgets differ as well, so that each
    // pass really changes one.
    for (const bool areRowsLate : {false, true}) {
        act(u"Budgets"_s, u"Inkline"_s, 1, u"Edit Cell"_s);
        replaceText(areRowsLate ? u"1234"_s : u"2345"_s);
        harness.key(platform::key::enter);
        settle();
        server.dropNext();
        act(u"Orders"_s, u"Stretch film"_s, kArticle, u"Delete Row"_s);
        act(u"Orders"_s, u"Labels"_s, kQuantity, u"Edit Cell"_s);
        replaceText(areRowsLate ? u"88"_s : u"7"_s);
        if (areRowsLate)
            server.holdAnswers();
        while (!harness.find(u"OK"_s)) {
            // The flag serves as the number to wait for: false is 0, which is met at once after
            // the step, and true is 1.
            awaitHeld(areRowsLate);
            areRowsLate ? release(0) : settle();
        }
        harness.tapText(u"OK"_s);
        harness.step(100);
        if (!areRowsLate)
            harness.type(u"7"_s);
        // No Enter has ended the edit, so the text still stands in the open editor when saved()
        // goes to work and has to be stored from there. In the first pass the 7 before the message
        // and the 7 after it make 77.
        EXPECT_EQ(saved(u"SELECT Quantity FROM orders WHERE Article = 'Labels'"_s),
                  areRowsLate ? "88" : "77");
    }
}

TEST_F(LateAnswers, ASaveBehindALostEditWaitsForNobodyWhoTypesElsewhere)
{
    harness.tap(cellAt(gridOf(view(u"Orders"_s)), {0, kQuantity}));
    harness.step(100);
    tables::tapAction(harness, u"Edit Cell"_s);
    replaceText(u"77"_s);
    server.dropNext();
    harness.key(platform::key::enter);
    harness.tap(view(u"Save"_s));
    harness.tap(view(u"Remark"_s));
    harness.type(u"Ring"_s);
    settle();
    // The server is asked directly, because saved() would tap Save again and so hide that the
    // first Save was still waiting for the remark.
    EXPECT_FALSE(server.query(u"SELECT Article FROM orders WHERE Quantity = 77"_s).empty());
    // The field is still the user's.
    harness.type(u" twice"_s);
    // The typing goes on without another tap on the field. Had the repeated edit or the save taken
    // the focus away, " twice" would be lost.
    EXPECT_EQ(saved(u"SELECT Remark FROM dispatch"_s), "Ring twice");
}

TEST_F(LateAnswers, AChoiceIsTriedAgainWithTheRest)
{
    // Three requests in a row are lost. After the Yes the shift has to be stored without being
    // tapped a second time.
    server.dropNext(3);
    harness.tapText(u"Night"_s);
    tap(u"Yes"_s);
    EXPECT_EQ(saved(u"SELECT Shift FROM dispatch"_s), "Night");
}

TEST_F(LateAnswers, WhatIsEnteredJustBeforeSaveIsSavedWithIt)
{
    // A dropped request never reaches the server, while a cut one is carried out there and loses
    // just its answer. The sheet can't tell these two apart when it tries again.
    const std::pair<const char*, std::function<void()>> troubles[] = {
        {"the first attempt is lost", [this] { server.dropNext(); }},
        {"the answer is lost", [this] { server.cutNext(); }},
        {"the answer is late", [this] { server.overtakeNext(); }},
    };
    for (const auto& [trouble, begin] : troubles) {
        // The two shifts take turns through all the troubles, so each pass chooses another one
        // than the pass before it, and a value left over from there can't pass for a new one.
        for (const QString& shift : {u"Night"_s, u"Late"_s}) {
            begin();
            harness.tapText(shift);
            harness.tap(view(u"Save"_s));
            settle();
            EXPECT_EQ(server.query(u"SELECT Shift FROM dispatch"_s)[0][0].toString(), shift) << trouble;
        }
    }
}

// A slider waits a moment for the finger to go on.
TEST_F(LateAnswers, ASaveGoesAfterTheSliderThatWasMovedBeforeIt)
{
    harness.tap(view(u"Reserve"_s));
    // There is no step between the two taps, so the slider is still waiting when Save is tapped.
    // Its value has to be sent ahead of the save and not after the wait.
    harness.tap(view(u"Save"_s));
    settle();
    EXPECT_EQ(server.query(u"SELECT Reserve FROM dispatch"_s)[0][0].toInt(), 25);
}

TEST_F(LateAnswers, ASaveStoresWhatWasEnteredBeforeItAndNothingLater)
{
    // Taps the slider at a part of its width, 0.3 being three tenths from the left, and reads back
    // the value the sheet made of it. The test thus needs to know nothing of the scale or its
    // steps.
    const auto moveTo = [&](double part) {
        const fl::VSObject& slider = view(u"Reserve"_s);
        const platform::Point place = slider.localToStage({slider.width() * part, slider.height() / 2});
        harness.tap(place.x, place.y);
        harness.step(150);
        return textOf(view<fl::VSSliderObj>(u"Reserve"_s).getValue()).string().toStdString();
    };
    server.holdAnswers();
    const std::string first = moveTo(0.3);
    harness.tap(view(u"Save"_s));
    const std::string second = moveTo(0.7);
    server.calmDown();
    settle();
    // When the save is carried out the slider already stands at 0.7, yet the value from 0.3 must
    // be stored. The second value gets there with the Save inside saved().
    EXPECT_EQ(server.query(u"SELECT Reserve FROM dispatch"_s)[0][0].toString().toStdString(), first);
    EXPECT_EQ(saved(u"SELECT Reserve FROM dispatch"_s), second);
}

TEST_F(LateAnswers, AWheelTurnsOnWhenTheChoiceBeforeIsConfirmed)
{
    // The wait gives the wheel time to open. The depot has to be in sight then, because the result
    // of find() is used unchecked.
    const auto turnTo = [&](const QString& depot) {
        harness.tap(view(u"Depot"_s));
        harness.step(300);
        harness.tap(*harness.find(depot));
    };
    const auto close = [&] {
        harness.step(500);
        harness.tap(20, harness.stage().height() - 20);
    };
    server.holdAnswers();
    turnTo(u"Fenwick"_s);
    close();
    awaitHeld(1);
    // This answers the first request for Fenwick, and the next one is then held. The wheel is
    // opened and turned to Northquay before that second answer comes, so the answer meets an open
    // wheel and must not turn it back.
    release(0);
    awaitHeld(1);
    turnTo(u"Northquay"_s);
    release(0);
    close();
    EXPECT_EQ(saved(u"SELECT Depot FROM dispatch"_s), "Northquay");
}

TEST_F(LateAnswers, AChoiceStaysWhenTheOneBeforeIsApplied)
{
    const auto isChosen = [&](const QString& label) {
        return platform::findAncestor<platform::ToggleButton>(harness.find(label))->isSelected();
    };
    server.holdAnswers();
    harness.tapText(u"Late"_s);
    harness.tapText(u"Night"_s);
    awaitHeld(1);
    // The answer to Late arrives when Night is already tapped. Applying it as it stands would move
    // the mark back to Late.
    release(0);
    EXPECT_TRUE(isChosen(u"Night"_s));
    EXPECT_EQ(saved(u"SELECT Shift FROM dispatch"_s), "Night");
}

TEST_F(LateAnswers, AnInputThatMovesNoRowsHoldsUpNobody)
{
    server.holdAnswers();
    for (const QString& choice : {u"Night"_s, u"Cooling"_s}) {
        harness.tapText(choice);
        harness.step(800);
        BaseTable& orders = gridOf(view(u"Orders"_s));
        harness.tap(cellAt(orders, {1, kQuantity}));
        harness.step(100);
        tables::tapAction(harness, u"Edit Cell"_s);
        replaceText(u"1234"_s);
        harness.key(platform::key::enter);
        // No answer has been released up to here, so the figure must show on the strength of the
        // typing alone. An edit that waited for the choice would leave the old one.
        EXPECT_EQ(rowTexts(orders, 1).value(kQuantity).toStdString(), "1234") << qPrintable(choice);
    }
    // The two columns are joined without a space, hence Night directly before the list. Tail lift
    // is in it because it was ticked from the start.
    EXPECT_EQ(saved(u"SELECT Shift || Extras FROM dispatch"_s), R"(Night["Tail lift","Cooling"])");
}

TEST_F(LateAnswers, NoEditIsMadeThatABookmarkWouldDropUnasked)
{
    for (const QString& step : {u"More"_s, u"Bookmark"_s}) {
        harness.tapText(step);
        settle();
    }
    server.holdAnswers();
    harness.tapText(u"(Home)"_s);
    awaitHeld(1);
    // Tells whether a tap on the Urgent cell changed what the first row shows. The texts are
    // copied before the tap, since the table itself changes under the reference.
    const auto tick = [&] {
        const BaseTable& orders = gridOf(view(u"Orders"_s));
        const QStringList before = rowTexts(orders, 0);
        harness.tap(cellAt(orders, {0, kUrgent}));
        return rowTexts(orders, 0) != before;
    };
    // While the bookmark's answer is held the tap must do nothing, for the sheet that comes with
    // it would replace the edit without a question. Once it has come, the same tap works.
    EXPECT_FALSE(tick());
    server.calmDown();
    settle();
    harness.step(500);
    EXPECT_TRUE(tick());
}

TEST_F(LateAnswers, ATurnedSheetHasWhatWasChosenBeforeAndMeanwhile)
{
    // Gives the first value the input holds in the sheet, or an empty text when nothing is chosen.
    const auto entered = [&](const QString& input) {
        const Ref<fl::ValueList> values = view(input).infoAs<fl::InputVSAssemblyInfo>()->getEntered();
        return values->isEmpty() ? std::string() : textOf(values->at(0)).string().toStdString();
    };
    server.holdAnswers();
    harness.tapText(u"Night"_s);
    awaitHeld(1);
    harness.rotate();
    harness.step(300);
    // This clears the tick that was set at the start, while the turned sheet is still waiting for
    // its answer. Extras therefore has to end empty, and Shift has to keep the choice made before
    // the turn.
    harness.tapText(u"Tail lift"_s);
    server.calmDown();
    settle();
    EXPECT_EQ(entered(u"Shift"_s), "Night");
    EXPECT_EQ(entered(u"Extras"_s), "");
    EXPECT_EQ(saved(u"SELECT Shift FROM dispatch"_s), "Night");
}

TEST_F(LateAnswers, ATurnedSheetIsLaidOutThoughTheFirstAnswerIsLost)
{
    const auto rightEdge = [&] {
        const fl::VSObject& outermost = view(u"Budgets"_s);
        return outermost.localToStage({outermost.width(), 0}).x;
    };
    // Makes sure that the table reaches beyond 768 before the turn, as otherwise the old layout
    // would pass the check at the end.
    EXPECT_GT(rightEdge(), 768);
    server.cutNext();
    harness.rotate();
    settle();
    EXPECT_LT(rightEdge(), 768);
}

// A refresh that was asked for before the rows were deleted would show them again, and the next deletion
// would go by that.
TEST_F(LateAnswers, EachDeletedRowIsTheOneThatWasTapped)
{
    // The articles are joined with a bar because one of them has a comma in its name, and the text
    // is split again further down.
    const QString kArticles =
        u"SELECT group_concat(Article, '|') FROM (SELECT Article FROM orders ORDER BY Article)"_s;
    const BaseTable& orders = gridOf(view(u"Orders"_s));
    // Tries to delete the top row and gives its article, or an empty text if the row is still
    // there. The sheet may refuse by not offering the action, and the test accepts that as long as
    // nothing else is deleted.
    const auto deleteFirst = [&] {
        const QString article = rowTexts(orders, 0).value(kArticle);
        harness.tap(cellAt(orders, {0, kQuantity}));
        harness.step(100);
        if (harness.find(u"Delete Row"_s))
            harness.tapText(u"Delete Row"_s);
        harness.step(100);
        return rowTexts(orders, 0).value(kArticle) == article ? QString() : article;
    };
    const std::string all = server.query(kArticles)[0][0].toString().toStdString();
    server.holdAnswers();
    const auto refresh = make<fl::VSRefreshEvent>();
    refresh->putFlag(u"userRefresh", true);
    pane().fireAssetEvent(refresh);
    awaitHeld(1);
    // A braced list is evaluated from left to right, so the second call meets the row that moved
    // up after the first.
    QStringList deleted{deleteFirst(), deleteFirst()};
    awaitHeld(2);
    // The refresh is answered after two rows have already gone from the screen. The third deletion
    // follows at once, when old rows would do the most harm.
    release(0);
    deleted << deleteFirst();
    QStringList left = QString::fromStdString(all).split(u'|');
    for (const QString& article : deleted)
        left.removeAll(article);
    EXPECT_EQ(saved(kArticles), left.join(u'|').toStdString()) << qPrintable(deleted.join(u", "));
}

// The server still has the second one when it is asked for the rows that seem to be missing.
TEST_F(LateAnswers, DeletedRowsBringNoOtherTwice)
{
    const BaseTable& orders = gridOf(view(u"Orders"_s));
    const QString last = rowTexts(orders, 4).value(kArticle);
    server.holdAnswers();
    for (int i = 0; i < 2; ++i) {
        harness.tap(cellAt(orders, {0, kQuantity}));
        harness.step(100);
        tables::tapAction(harness, u"Delete Row"_s);
    }
    // Two deletions and the request for the rows that seem missing. The last is answered first,
    // and the answer at place 0 stays held while the rows are checked.
    awaitHeld(3);
    release(2);
    release(1);
    harness.settle();
    // Of five rows two are gone, so the last one moves from row 4 to row 2. If it had been brought
    // twice, row 3 would show it again instead of being empty.
    EXPECT_EQ(rowTexts(orders, 2).value(kArticle), last);
    EXPECT_EQ(rowTexts(orders, 3).value(kArticle), QString());
}

// What the lost answer would have brought has to show before the budget's answer brings the rows again.
TEST_F(LateAnswers, ARowIsDeletedBehindAnEditWhoseAnswerIsLost)
{
    const auto type = [&](const QString& table, CellPlace place, const QString& text) {
        harness.tap(cellAt(gridOf(view(table)), place));
        harness.step(100);
        tables::tapAction(harness, u"Edit Cell"_s);
        replaceText(text);
        harness.key(platform::key::enter);
    };
    server.cutNext();
    type(u"Orders"_s, {0, kQuantity}, u"1001"_s);
    type(u"Budgets"_s, {1, 1}, u"1234"_s);
    const BaseTable& orders = gridOf(view(u"Orders"_s));
    const QString deleted = rowTexts(orders, 2).value(kArticle);
    harness.tap(cellAt(orders, {2, kArticle}));
    harness.step(100);
    tables::tapAction(harness, u"Delete Row"_s);
    settle();
    // A count gives a row even for an article that is gone. Selecting the article itself would
    // leave saved() with no row to read.
    EXPECT_EQ(saved(u"SELECT COUNT(*) FROM orders WHERE Article = '%1'"_s.arg(deleted)), "0");
    EXPECT_EQ(saved(u"SELECT Budget FROM budgets WHERE Supplier = 'Inkline'"_s), "1234");
}

TEST_F(LateAnswers, ABudgetIsKeptThatIsTypedWhileTheDeviceTurns)
{
    harness.tap(cellAt(gridOf(view(u"Budgets"_s)), {1, 1}));
    harness.step(100);
    tables::tapAction(harness, u"Edit Cell"_s);
    server.holdAnswers();
    harness.rotate();
    // The editor was opened before the turn and the text is typed after it, with the answer to the
    // turn still held. The edit has to be carried over into the turned sheet.
    harness.step(100);
    replaceText(u"1234"_s);
    harness.key(platform::key::enter);
    // No time passes until the turn is answered.
    test::runUntil([&] { return server.heldAnswers() == 2; }, 500);
    // The last place goes first, so the answers arrive in reverse. The number is read anew each
    // time, as an answer may bring further requests that are held too.
    while (server.heldAnswers() > 0)
        release(server.heldAnswers() - 1);
    EXPECT_EQ(saved(u"SELECT Budget FROM budgets WHERE Supplier = 'Inkline'"_s), "1234");
}
