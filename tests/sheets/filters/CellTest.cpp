/*
 * Drives one VSCell through the platform harness and checks what it draws, which tool tip it
 * offers and what an edit reports. The fixture puts the cell into a holder that stands at 50, 50
 * on a stage of 400 by 300. Tests hand over a text through show, which settles the harness before
 * pixels, tool tips or recorded callbacks are read. The last test makes a title cell of its own
 * below that one.
 */
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/util/Texts.h"
#include "fl/widget/tip/ToolTip2.h"
#include "tests/support/Harness.h"
#include "tests/support/Recorders.h"

#include <gmock/gmock.h>

using namespace Qt::StringLiterals;

namespace fl {

namespace key = platform::key;

namespace {

class CellTest : public testing::Test
{
protected:
    CellTest()
    {
        cell->setFormat(format);
        cell->setActualSize(100, 20);
        harness.show(holder, 50, 50);
        holder->addChild(cell);
    }
    // Tests change the user defined format in place; show then hands the composite format to the
    // cell again.
    VSFormat& look() { return *format->getUserDefinedFormat(); }
    void show(const Text& text)
    {
        cell->setText(text);
        cell->setFormat(format);
        harness.settle();
    }
    // Takes coordinates relative to the cell, adds the holder's offset of 50 and masks off the
    // alpha byte, so that results compare with plain values such as 0xFF0000.
    QRgb pixel(int x, int y) { return harness.picture().pixel(50 + x, 50 + y) & 0xFFFFFF; }

    platform::Harness harness{400, 300};
    Ref<platform::Component> holder = make<platform::Component>();
    Ref<VSCompositeFormat> format = make<VSCompositeFormat>();
    Ref<VSCell> cell = make<VSCell>();
};

}  // namespace

TEST_F(CellTest, ShowsPlainAndRichTextsWithoutParts)
{
    // In the plain text the decimal reference is decoded, while the hexadecimal one and the tag
    // stay as typed. Of the two wrappers, the lower-case one makes a text rich, and its line feed
    // between a and b leaves nothing behind.
    for (const auto& [text, shown] : {std::pair<Text, Text>{u"caf&#233; &#xE9; <b>", u"caf\u00E9 &#xE9; <b>"},
                                      {u"<html><b>a\nb</b></html>", u"ab"},
                                      {u"<HTML>a</HTML>", u"<HTML>a</HTML>"}}) {
        show(text);
        EXPECT_EQ(cell->shownText(), shown);
    }
    EXPECT_EQ(cell->childCount(), 0);
    EXPECT_EQ(cell->listenerCount(), 0);
}

TEST_F(CellTest, PaintsItsGroundInsideTheBordersAround)
{
    look().setBackground(0xFF0000);
    look().setBorders(Insets(0, 0, ZandleConstants::THIN_LINE, 0));
    cell->setOuterBorders(Insets(0, ZandleConstants::MEDIUM_LINE, 0, 0));
    show(u"");
    // The outer line on the left still covers column 1 and the ground begins at column 2. The
    // bottom line is found at y 20, just past the cell's height of 20.
    EXPECT_NE(pixel(1, 10), 0xFF0000u);
    EXPECT_EQ(pixel(2, 10), 0xFF0000u);
    EXPECT_EQ(pixel(50, 20), 0x888888u);
    look().setBackground(0x0000FF);
    show(u"");
    EXPECT_EQ(pixel(2, 10), 0x0000FFu);
}

TEST_F(CellTest, ALongPressShowsWhatDoesNotFit)
{
    show(u"short");
    EXPECT_FALSE(cell->toolTip());
    const Text whole = u"a text that is far too long for its cell";
    show(whole);
    // Stage position 60, 60 is 10, 10 within the cell. The second that passes before the release
    // is what makes the press a long one.
    harness.press(60, 60);
    harness.step(1000);
    ASSERT_TRUE(harness.find<ToolTip2>());
    EXPECT_EQ(harness.find<ToolTip2>()->text(), whole);
    harness.release();

    cell->setOutsideToolTip(u"note");
    show(u"other");
    EXPECT_EQ(cell->toolTip(), u"note");
    // The outside tip is still set, so this also shows that the hyperlink's tip takes precedence
    // over it.
    cell->setHyperlinkTip(u"link");
    show(u"other");
    EXPECT_EQ(cell->toolTip(), u"link");
}

TEST_F(CellTest, ANarrowCellShowsTheBeginningOfATextInBothDirections)
{
    const Text hebrew = u"\u05E9\u05DC\u05D5\u05DD";
    // Whether each column of pixels holds ink.
    const auto columns = [&] {
        const QImage picture = harness.picture();
        std::vector<bool> inked;
        for (int x = 0; x < int(cell->width()); ++x) {
            inked.push_back(false);
            for (int y = 0; y < int(cell->height()); ++y)
                inked.back() = inked.back() || qGray(picture.pixel(50 + x, 50 + y)) < 200;
        }
        return inked;
    };
    for (const auto& [whole, beginning] : {std::pair<Text, Text>{hebrew + u" ABC world", hebrew + u" ABC..."},
                                           {u"ABC " + hebrew + u" " + hebrew, u"ABC " + hebrew + u"..."},
                                           {u"1\n" + hebrew + u" ABC world\r\n" + hebrew + u" ABC now",
                                            u"1\n" + hebrew + u" ABC...\r\n" + hebrew + u" ABC..."}}) {
        // The shortened text is measured in a wide cell first, and the cell then gets that width
        // plus one pixel. In this room the whole text must ink the same columns as the shortened
        // one that is written out here.
        cell->setActualSize(100, 60);
        show(beginning);
        const double room = cell->measuredText().width;
        cell->setActualSize(room + 1, 60);
        show(beginning);
        const std::vector<bool> expected = columns();
        EXPECT_FALSE(cell->toolTip());
        show(whole);
        harness.save(u"cell-%1"_s.arg(whole.length()));
        EXPECT_EQ(columns(), expected) << whole.utf8();
        EXPECT_EQ(cell->toolTip(), whole);
        // The width that a column needs for the whole text doesn't depend on what the cell shows now.
        EXPECT_GT(cell->measuredText().width, room);
        cell->setActualSize(200, 60);
        harness.settle();
        EXPECT_FALSE(cell->toolTip());
    }
}

TEST_F(CellTest, OfAHugeTextOnlyWhatCanShowIsLaidOut)
{
    look().setWrapping(true);
    // These are a million characters, which would wrap to far more than 10,000 pixels at this
    // width if all were laid out.
    show(Text(u"word "_s.repeated(200'000)));
    EXPECT_GT(cell->textHeight(), cell->height());
    EXPECT_LT(cell->textHeight(), 10'000);
}

TEST_F(CellTest, ATapFollowsTheOnlyLinkAndCopiesTheText)
{
    platform::BrowserRecorder browser;
    const Text link = u"<a href=\"https://example.com/a\">one</a>";
    // With two links in the text a tap opens neither, with one it opens that one.
    for (const Text& body : {link + u" " + link, link}) {
        show(u"<html>" + body + u"</html>");
        harness.tap(*cell);
        harness.step(1000);
    }
    cell->setPermittedEdit(true);
    harness.tap(*cell);
    EXPECT_THAT(browser.opened, testing::ElementsAre(Text(u"https://example.com/a")));
    EXPECT_EQ(Tool::getClipStr(), u"one");
}

TEST_F(CellTest, ReportsOnlyAChangedTextThatWasNotCancelled)
{
    std::vector<Text> reported;
    // The key in end finishes the edit. 0 means a tap at 300, 200 instead, which is outside the
    // cell and has to finish it as well.
    const auto edit = [&](const QString& typed, int end) {
        show(u"old");
        cell->startEditing({.valueChanged = [&](Text text) { reported.push_back(text); }});
        harness.type(typed);
        if (end)
            harness.key(end);
        else
            harness.tap(300, 200);
        harness.settle();
        EXPECT_FALSE(cell->isEditing());
    };
    edit(u"dropped"_s, key::escape);
    EXPECT_EQ(cell->shownText(), u"old");
    edit(u"old"_s, key::enter);
    edit(u"a"_s, key::enter);
    edit(u"b"_s, key::tab);
    edit(u"c"_s, 0);
    EXPECT_THAT(reported, testing::ElementsAre(Text(u"a"), Text(u"b"), Text(u"c")));
}

TEST_F(CellTest, ATitleIsEditedFromWhatItsAuthorWrote)
{
    const Ref<VSTitleCell> title = make<VSTitleCell>();
    title->setExplicitSize(200, 20);
    title->setText(u"Shown");
    title->resetCompPos(true, 1, 0, {u"a", u"b", u"c", u"d"}, 0.4);
    harness.show(title, 50, 100);
    EXPECT_EQ(platform::componentOf(harness.find(u"a, b, c, d"_s))->toolTip(), u"a, b, c, \nd");

    // The editor starts from what getText returns, not from the shown text, and escape brings the
    // shown text back.
    title->setEditListener({.getText = [] { return Text(u"=script"); }});
    harness.tap(60, 110);
    harness.tap(60, 110);
    EXPECT_TRUE(harness.find(u"=script"_s));
    harness.key(key::escape);
    harness.settle();
    EXPECT_TRUE(harness.find(u"Shown"_s));
}

}  // namespace fl
