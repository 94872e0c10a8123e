#include "platform/text/TextField.h"
#include "tests/support/Harness.h"
#include "tests/support/Recorders.h"

#include <gtest/gtest.h>
#include <malloc.h>
#include <random>

#include <QVariant>

// Only exists when the address sanitizer is on.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

using namespace platform;

namespace {

std::size_t allocatedBytes()
{
    return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes()
                                                   : mallinfo2().uordblks;
}

class TextFieldTest : public testing::Test
{
protected:
    void SetUp() override
    {
        field->setEditable(true);
        field->setWidth(200);
        field->setHeight(60);
        harness.show(field, 10, 10);
        field->listen(on::change, Handler(field.get(), u"count", [this] { ++changes; }));
        field->setFocus();
    }

    // The text with the selection in brackets, or the caret as "|"; a break shows as "/".
    std::string state() const
    {
        QString text = field->text().string();
        if (field->selectionBegin() == field->selectionEnd()) {
            text.insert(field->caret(), u'|');
        } else {
            text.insert(field->selectionEnd(), u']');
            text.insert(field->selectionBegin(), u'[');
        }
        return text.replace(u'\r', u'/').toStdString();
    }

    void press(std::initializer_list<int> codes, ModifierKeys keys = {})
    {
        for (const int code : codes)
            harness.key(code, keys);
    }

    Harness harness;
    Ref<TextField> field = make<TextField>();
    int changes = 0;
    const ModifierKeys ctrl{.ctrl = true};
    const ModifierKeys shift{.shift = true};
    const ModifierKeys ctrlShift{.ctrl = true, .shift = true};
};

}  // namespace

TEST_F(TextFieldTest, MeasuresItsTextAndCostsNothingWithoutOne)
{
    const auto label = make<TextField>();
    harness.show(label);
    EXPECT_EQ(label->measuredWidth(), 5);
    EXPECT_EQ(label->measuredHeight(), 4);
    label->setText(u"Name");
    harness.settle();
    const Size size = measureText(u"Name", label->format());
    EXPECT_DOUBLE_EQ(label->measuredWidth(), size.width + 5);
    EXPECT_DOUBLE_EQ(label->measuredHeight(), size.height + 4);
    EXPECT_EQ(label->characterAt({1, 5}), -1);
    EXPECT_EQ(label->characterAt({3, 5}), 0);

    constexpr std::size_t kFields = 100;
    std::vector<Ref<TextField>> fields(kFields);
    const std::size_t before = allocatedBytes();
    for (Ref<TextField>& one : fields)
        one = make<TextField>();
    EXPECT_LE((allocatedBytes() - before) / kFields, 700u);
}

TEST_F(TextFieldTest, TypesSelectsAndMoves)
{
    press({'H', 'I', key::space});
    harness.type(QStringLiteral("there you"));
    EXPECT_EQ(state(), "hi there you|");
    EXPECT_EQ(changes, 4);
    press({key::left}, ctrl);
    EXPECT_EQ(state(), "hi there |you");
    press({key::left, key::left}, shift);
    EXPECT_EQ(state(), "hi ther[e ]you");
    press({key::left});
    EXPECT_EQ(state(), "hi ther|e you");
    press({key::home}, shift);
    harness.type(QStringLiteral("H"));
    EXPECT_EQ(state(), "H|e you");
    press({key::del, key::backspace, key::backspace});
    EXPECT_EQ(state(), "| you");
    press({key::end});
    press({key::backspace}, ctrl);
    EXPECT_EQ(state(), " |");
    press({'A'}, ctrl);
    EXPECT_EQ(state(), "[ ]");
}

TEST_F(TextFieldTest, StepsAreTakenBackAndDoneAgain)
{
    press({'A', 'B'});
    press({key::left, 'C'});
    field->selectAll();
    Keyboard::commit(u"new");
    changes = 0;
    press({'Z'}, ctrl);
    EXPECT_EQ(state(), "acb|");
    press({'Z', 'Z'}, ctrl);
    EXPECT_EQ(state(), "|");
    press({'Z'}, ctrl);
    EXPECT_EQ(changes, 3);
    press({'Z'}, ctrlShift);
    press({'Y'}, ctrl);
    EXPECT_EQ(state(), "ac|b");
    press({'X'});
    press({'Y'}, ctrl);
    EXPECT_EQ(state(), "acx|b");
}

TEST_F(TextFieldTest, WhateverTheUserDidCanBeTakenBack)
{
    field->setMultiline(true);
    field->setText(u"from\r\nhere \xD83D\xDE00 on");
    const Text first = field->text();
    std::mt19937 random(11);
    const int keys[] = {key::left, key::right,     key::up,    key::down, key::home, key::end,
                        key::del,  key::backspace, key::enter, 'A',       'B',       key::space};
    for (int round = 0; round < 150; ++round) {
        const ModifierKeys modifiers{.ctrl = random() % 8 == 0, .shift = random() % 3 == 0};
        Keyboard::press(keys[random() % std::size(keys)], random() % 2 ? u'x' : u'\0', modifiers);
        ASSERT_LE(field->selectionEnd(), field->text().length());
        ASSERT_TRUE(field->text().view().isValidUtf16()) << "half a character is left";
    }
    const Text last = field->text();
    for (int i = 0; i < 150; ++i)
        press({'Z'}, ctrl);
    EXPECT_EQ(field->text(), first);
    for (int i = 0; i < 150; ++i)
        press({'Y'}, ctrl);
    EXPECT_EQ(field->text(), last);
}

TEST_F(TextFieldTest, CodeIsSilentAndEndsTheHistory)
{
    press({'A'});
    changes = 0;
    field->setText(u"set by\r\ncode");
    field->replaceText(0, 3, u"put");
    EXPECT_EQ(field->text(), u"put by\r\ncode");
    press({'Z'}, ctrl);
    EXPECT_EQ(changes, 0);
    EXPECT_EQ(field->text(), u"put by\r\ncode");
    field->setText({});
    EXPECT_EQ(field->text(), u"");
    EXPECT_EQ(field->caret(), 0);
}

TEST_F(TextFieldTest, EachInsertionIsAnnouncedAndCanBeRefused)
{
    std::string heard;
    field->parent()->listen(on::textInput, Handler(field.get(), u"input", [&](Event& event) {
                                const auto& input = dynamic_cast<TextInputEvent&>(event);
                                heard += input.text.utf8() + std::to_string(input.anchor) +
                                         std::to_string(input.active) + " ";
                                if (input.text == u"no")
                                    event.cancel();
                            }));
    harness.type(QStringLiteral("yes"));
    field->select(3, 1);
    Keyboard::commit(u"no");
    press({key::backspace});
    EXPECT_EQ(heard, "yes00 no31 ");
    EXPECT_EQ(state(), "y|");
    EXPECT_EQ(changes, 2);
}

TEST_F(TextFieldTest, HoldsWhatTheUserEntersToItsRules)
{
    field->setPermitted(u"0-9A-F-");
    field->setMaxLength(6);
    harness.type(QStringLiteral("x"));
    EXPECT_EQ(changes, 0);
    harness.type(QStringLiteral("12-AbG\n34567"));
    EXPECT_EQ(state(), "12-A34|");
    press({'9'});
    EXPECT_EQ(changes, 1);
    field->selectAll();
    press({'9'});
    EXPECT_EQ(state(), "9|");

    // Only what is taken from an input method replaces the selection.
    field->selectAll();
    Keyboard::compose(u"1", 1);
    // Some systems end the composing where something is selected.
    EXPECT_EQ(state(), "|9");
    Keyboard::compose(u"", 0);
    EXPECT_EQ(state(), "[9]");
    harness.type(QStringLiteral("\u3042"));
    EXPECT_EQ(state(), "[9]");
    harness.type(QStringLiteral("\uFF11\u30FC\uFF21"));
    EXPECT_EQ(state(), "1-A|");
    press({'Z'}, ctrl);
    EXPECT_EQ(state(), "9|");
    field->selectAll();
    Keyboard::compose(u"1", 1);
    field->setText(u"not held for code");
    EXPECT_EQ(field->text(), u"not held for code");
}

TEST_F(TextFieldTest, EnterEndsALineOrTheEntry)
{
    int entered = 0;
    field->parent()->listen(on::enterKey, Handler(field.get(), u"enter", [&] { ++entered; }));
    press({'A', key::enter});
    harness.type(QStringLiteral("b\nc\n"));
    EXPECT_EQ(state(), "ab c|");
    EXPECT_EQ(entered, 2);

    field->setMultiline(true);
    press({key::enter});
    harness.type(QStringLiteral("d\r\ne"));
    EXPECT_EQ(state(), "ab c/d/e|");
    EXPECT_EQ(entered, 2);
}

TEST_F(TextFieldTest, MovesStraightOverShortLinesAndScrollsToTheCaret)
{
    field->setMultiline(true);
    field->setText(u"first line\rx\rfirst line\r4\r5\r6");
    field->select(8, 8);
    press({key::down});
    EXPECT_EQ(field->caret(), 12);
    press({key::down});
    EXPECT_EQ(field->caret(), 21);
    EXPECT_EQ(field->scrollLine(), 0);
    press({key::end}, ctrl);
    EXPECT_EQ(field->scrollLine(), 3);
    EXPECT_EQ(field->scrollLine(), field->maxScrollLine());
    EXPECT_LE(field->caretRect().bottom(), field->height());
    press({key::pageUp, key::pageUp, key::pageUp, key::up});
    EXPECT_EQ(field->caret(), 0);
    EXPECT_EQ(field->scrollLine(), 0);

    field->setText(u"a line that is a good deal longer than the field");
    press({key::end});
    EXPECT_GT(field->scrollX(), 40);
    EXPECT_LE(field->caretRect().x, field->width() - 2);
    press({key::home});
    EXPECT_EQ(field->scrollX(), 0);
}

TEST_F(TextFieldTest, FingersPlaceTheCaretAndSelect)
{
    field->setText(u"pick these words");
    const double begin = 10 + 2 + measureText(u"pick ", field->format()).width;
    const double end = 10 + 2 + measureText(u"pick these", field->format()).width;
    harness.tap(begin + 1, 20);
    EXPECT_EQ(state(), "pick |these words");
    harness.tap(begin + 3, 20);
    EXPECT_EQ(state(), "pick [these] words");
    harness.step(1000);
    // The finger is lifted over a component that keeps the release to itself.
    const auto veil = make<Component>();
    veil->setExplicitSize(500, 100);
    veil->setHitWhole(true);
    veil->listen(on::release, Handler(veil.get(), u"stop", [](Event& event) { event.stopNow(); }));
    harness.show(veil, 0, 150);
    harness.drag({end, 20}, {begin, 200});
    EXPECT_EQ(state(), "pick [these] words");
    harness.release();
    harness.moveTo(500, 20);
    EXPECT_EQ(state(), "pick [these] words");

    // The field is taken away under a finger that scrolls.
    harness.press(begin, 20);
    harness.application().removeChild(field.get());
    harness.cancel();
    EXPECT_EQ(state(), "pick |these words");
    EXPECT_EQ(changes, 0);
}

TEST_F(TextFieldTest, ShowsWhatAnInputMethodComposesButKeepsItOut)
{
    field->setText(u"ab");
    field->select(1, 1);
    Keyboard::compose(u"xyz", 3);
    EXPECT_EQ(field->text(), u"ab");
    EXPECT_NEAR(field->textWidth(), measureText(u"axyzb", field->format()).width, 0.1);
    EXPECT_NEAR(field->caretRect().x, 2 + measureText(u"axyz", field->format()).width, 0.1);
    Keyboard::commit(u"Z");
    EXPECT_EQ(state(), "aZ|b");
    field->aimText(-1, 1);
    Keyboard::commit(u"corrected");
    EXPECT_EQ(state(), "acorrected|b");
    EXPECT_NEAR(field->textWidth(), measureText(u"acorrectedb", field->format()).width, 0.1);
    EXPECT_EQ(changes, 2);

    // A key takes what is composed. Some input methods commit it once more, a moment later.
    Keyboard::compose(u"k", 1);
    press({key::end});
    Keyboard::commit(u"k");
    EXPECT_EQ(state(), "acorrectedkb|");
    harness.step(300);
    Keyboard::commit(u"k");
    EXPECT_EQ(state(), "acorrectedkbk|");

    // By then, the next word may have begun.
    Keyboard::compose(u"x", 1);
    press({key::end});
    Keyboard::compose(u"y", 1);
    Keyboard::commit(u"x");
    EXPECT_EQ(state(), "acorrectedkbkx|");

    // A right click and the wheel, which may end the edit, take the word, too. So does another window, for
    // which some input methods drop it.
    Keyboard::compose(u"m", 1);
    harness.stage().pointer().contextMenu({400, 400});
    Keyboard::compose(u"w", 1);
    harness.wheel(400, 400, -1);
    Keyboard::compose(u"f", 1);
    harness.stage().send(on::lostFocus);
    EXPECT_EQ(state(), "acorrectedkbkxmwf|");

    // A phone's keyboard takes up the word at the caret anew, and then it commits that for good.
    Keyboard::compose(u"m", 1);
    press({key::end});
    press({key::backspace});
    Keyboard::compose(u"m", 1);
    Keyboard::commit(u"m");
    EXPECT_EQ(state(), "acorrectedkbkxmwfm|");
}

TEST_F(TextFieldTest, APasswordGoesByItsCharacters)
{
    const Text kept = u"a", emoji = u"\U0001F600", accented = u"e\u0301";
    field->setMasked(true);
    field->setText(kept);
    const double dot = field->textWidth();
    for (const Text& last : {emoji, accented}) {
        field->setText(kept + last);
        EXPECT_DOUBLE_EQ(field->textWidth(), 2 * dot) << last.utf8();
        press({key::end, key::backspace});
        EXPECT_EQ(field->text(), kept) << last.utf8();
    }
}

TEST_F(TextFieldTest, KeysFollowEachScript)
{
    const Text thumb = u"\U0001F44D\U0001F3FD", accented = u"e\u0301",
               hindi = u"\u0928\u092E\u0938\u094D\u0924\u0947", thai = u"\u0E17\u0E35\u0E48";
    // What Backspace leaves of a text, and Delete at its beginning. The last stroke is taken back, but what
    // is deleted from the front goes with its marks.
    const struct
    {
        Text text, erased, deleted;
    } cases[] = {
        {hindi + thumb, hindi, Text(hindi.view().sliced(1)) + thumb},
        {thai, u"\u0E17\u0E35", u""},
        {hindi, Text(hindi.view().chopped(1)), Text(hindi.view().sliced(1))},
        {accented + accented, accented + u"e", accented},
        {thumb + thumb, thumb, thumb},
    };
    for (const auto& example : cases) {
        field->setText(example.text);
        press({key::end, key::backspace});
        EXPECT_EQ(field->text(), example.erased) << example.text.utf8();
        field->setText(example.text);
        press({key::home, key::del});
        EXPECT_EQ(field->text(), example.deleted) << example.text.utf8();
    }

    // The arrows point along the screen.
    field->setText(u"\u05D0\u05D1 \u05D2\u05D3");
    press({key::home});
    const double right = field->caretRect().x;
    press({key::left});
    EXPECT_EQ(field->caret(), 1);
    EXPECT_LT(field->caretRect().x, right);
    press({key::left}, ctrl);
    EXPECT_EQ(field->caret(), 3);
    press({key::left}, shift);
    EXPECT_EQ(field->selectedText(), u"\u05D2");
    press({key::right});
    EXPECT_EQ(field->caret(), 3);
    field->setMultiline(true);
    field->setText(u"\u05D0\u05D1\rab");
    field->select(4, 4);
    press({key::left});
    EXPECT_EQ(field->caret(), 3);
    field->setMultiline(false);

    // No emoji is cut in two.
    field->setText({});
    field->setMaxLength(5);
    harness.type(thumb.string() + thumb.string());
    EXPECT_EQ(field->text(), thumb);
}

TEST_F(TextFieldTest, ALongTextIsEditedToItsEnd)
{
    field->setMultiline(true);
    field->setWraps(true);
    field->setText(Text(QStringLiteral("a few words ").repeated(8000)));
    const int length = int(field->text().length());
    press({key::end}, ctrl);
    EXPECT_EQ(field->caret(), length);
    EXPECT_LE(field->caretRect().bottom(), field->height());
    press({key::backspace, key::backspace});
    EXPECT_EQ(field->text().length(), length - 2);
    press({'A'}, ctrl);
    press({key::del});
    EXPECT_EQ(field->text(), u"");
}

TEST_F(TextFieldTest, AHebrewLineBeginsAtTheRightAndFollowsTheCaret)
{
    field->setWidth(60);
    field->setText(Text(QStringLiteral("\u05E9\u05DC\u05D5\u05DD ").repeated(10)));
    EXPECT_NEAR(field->caretRect().x, 58, 3);
    press({key::end});
    EXPECT_GE(field->caretRect().x, 0);
    EXPECT_LT(field->scrollX(), 0);
    press({key::home});
    EXPECT_NEAR(field->caretRect().x, 58, 3);
}

TEST_F(TextFieldTest, MaskedTextIsNowhereToBeRead)
{
    field->setText(u"secret word");
    field->setMasked(true);
    EXPECT_TRUE(field->shownText().isNone());
    EXPECT_EQ(field->text(), u"secret word");
    EXPECT_NEAR(field->textWidth(), measureText(Text(QString(11, QChar(0x2022))), field->format()).width,
                0.1);
    harness.tap(20, 20);
    harness.tap(20, 20);
    EXPECT_EQ(state(), "[secret word]");

    ClipboardRecorder clipboard;
    clipboard.setText(u"before");
    press({'C'}, ctrl);
    EXPECT_EQ(clipboard.text(), u"before");
    EXPECT_EQ(field->inputAnswer(Qt::ImSurroundingText).toString(), u"");
    EXPECT_TRUE(field->inputAnswer(Qt::ImHints).toInt() & Qt::ImhHiddenText);
}

TEST_F(TextFieldTest, CutsCopiesAndPastes)
{
    ClipboardRecorder clipboard;
    field->setText(u"one two");
    field->select(0, 4);
    press({'X'}, ctrl);
    EXPECT_EQ(clipboard.text(), u"one ");
    press({key::end, 'V', 'V'}, ctrl);
    EXPECT_EQ(state(), "twoone one |");
    press({'Z'}, ctrl);
    EXPECT_EQ(state(), "twoone |");
    press({'X'}, ctrl);
    EXPECT_EQ(clipboard.text(), u"one ");
    EXPECT_EQ(changes, 4);
}

TEST_F(TextFieldTest, ChangesBetweenDisplayAndInputInPlace)
{
    harness.type(QStringLiteral("kept"));
    EXPECT_TRUE(Keyboard::isSoftKeyboardShown());
    field->setEditable(false);
    EXPECT_FALSE(Keyboard::isSoftKeyboardShown());
    press({'X', key::backspace});
    harness.type(QStringLiteral("x"));
    EXPECT_EQ(field->text(), u"kept");
    field->setEditable(true);
    press({'X'});
    EXPECT_EQ(field->text(), u"keptx");
}

TEST_F(TextFieldTest, AFormatBeatsTheStylesForGood)
{
    field->setText(u"text");
    field->setStyle(u"fontSize", 20);
    EXPECT_EQ(field->format().size, 20);
    const double wide = field->textWidth();

    TextFormat format;
    format.size = 10;
    format.align = TextAlign::right;
    field->setFormat(format);
    EXPECT_NEAR(field->textWidth(), wide / 2, wide / 100);
    field->setStyle(u"fontSize", 30);
    field->setStyle(u"textAlign", u"center");
    field->setStyle(u"fontWeight", u"bold");
    EXPECT_EQ(field->format().size, 10);
    EXPECT_EQ(field->format().align, TextAlign::right);
    EXPECT_EQ(field->format().bold, true);
    EXPECT_DOUBLE_EQ(field->lines()[0].x + field->lines()[0].width, 196);

    format = {};
    format.underline = true;
    field->setFormat(format, 1, 3);
    EXPECT_EQ(field->formatAt(1).underline, true);
    EXPECT_EQ(field->formatAt(3).underline, false);
    field->setText(u"text still to come");
    EXPECT_EQ(field->formatAt(1).underline, false);
    EXPECT_EQ(field->formatAt(1).size, 10);
}

TEST_F(TextFieldTest, WrapsToTheWidthThatItGets)
{
    const auto label = make<TextField>();
    label->setWraps(true);
    label->setText(u"a text of several words that needs more than one line");
    label->setMaxWidth(100);
    const auto pane = make<Container>();
    pane->addElement(label);
    harness.show(pane);
    EXPECT_EQ(label->width(), 100);
    EXPECT_GT(label->lines().size(), 2u);
    EXPECT_DOUBLE_EQ(label->height(), label->textHeight() + 4);
    const double before = label->height();
    label->setMaxWidth(200);
    harness.settle();
    EXPECT_LT(label->height(), before);
}

TEST_F(TextFieldTest, ALineOfWhichOnlyTheHeadsWouldShowIsLeftOut)
{
    field->setText(u"HHH");
    field->setEditable(false);
    const double line = field->textHeight();
    const auto picture = [&](double height) {
        field->setHeight(height);
        harness.settle();
        return harness.picture().copy(10, 10, 200, int(height));
    };
    const QImage one = picture(std::floor(1.6 * line));
    field->setMultiline(true);
    field->setText(u"HHH\nHHH");
    EXPECT_EQ(picture(std::floor(1.6 * line)), one);
    EXPECT_NE(picture(std::floor(2 * line)), one);
    // A field that is too low for one line still shows it.
    const QImage low = picture(12);
    field->setText(u"");
    EXPECT_NE(low, picture(12));
}

TEST_F(TextFieldTest, ShortensFromTheFullTextEachTime)
{
    const auto label = make<TextField>();
    label->setShortens(true);
    label->setText(u"a rather long title");
    harness.show(label);
    const double full = label->measuredWidth();
    EXPECT_FALSE(label->isCut());
    label->setWidth(60);
    EXPECT_TRUE(label->isCut());
    EXPECT_LE(label->textWidth(), 56);
    label->setWidth(full);
    harness.settle();
    EXPECT_FALSE(label->isCut());
    EXPECT_EQ(label->text(), u"a rather long title");
    EXPECT_EQ(label->measuredWidth(), full);
}

TEST_F(TextFieldTest, FindsLinksByPoint)
{
    field->setMarkup(u"see <a href='http://x/'>there</a>");
    const double begin = 2 + measureText(u"see ", field->format()).width;
    EXPECT_EQ(field->text(), u"see there");
    EXPECT_TRUE(field->linkAt({begin - 3, 8}).isNone());
    EXPECT_EQ(field->linkAt({begin + 3, 8}), u"http://x/");
    EXPECT_TRUE(field->linkAt({190, 8}).isNone());
}
