#include "fl/ContextManager.h"
#include "fl/widget/text/HistoryPopupList.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/PopUpable.h"
#include "platform/app/Window.h"
#include "platform/control/button/Button.h"
#include "platform/control/list/ListBox.h"
#include "platform/control/pane/Scroller.h"
#include "platform/store/SharedStore.h"
#include "platform/text/Markup.h"
#include "tests/fl/widget/ControlWindow.h"

#include <QInputMethodEvent>

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

class TextInput2Test : public ControlTest
{
protected:
    Ref<TextInput2> newInput(double y = 100)
    {
        const Ref<TextInput2> input = make<TextInput2>(false, true, true, u"test");
        return place(input, 0, y);
    }
    void enter(TextInput2& input, const Text& text)
    {
        input.setText(text);
        input.commit();
    }
    // The rows of the open list, the highlighted one in brackets.
    QString offered()
    {
        harness.settle();
        const auto* list = harness.find<platform::ListBox>();
        QString shown;
        for (int i = 0; list && i < list->items()->size(); ++i) {
            const QString row = list->items()->at(i).text().string();
            shown += (i == list->selectedIndex() ? u'[' + row + u']' : row) + u' ';
        }
        return shown.trimmed();
    }
};

}  // namespace

TEST_F(TextInput2Test, RemembersTheLastNineEntriesAsOneOrderedList)
{
    const Ref<TextInput2> input = newInput();
    for (const char16_t* text :
         {u"ab", u"1", u"2", u"3", u"4", u"5", u"6", u"7", u"8", u" ab \rsecond line", u" "})
        enter(*input, Text(QString::fromUtf16(text)));
    EXPECT_EQ(ContextManager::getShared()->get(u"test").text(), u"ab\n8\n7\n6\n5\n4\n3\n2\n1");

    // The next input reads the stored entries, and offers those that begin as typed.
    const Ref<TextInput2> next = newInput(40);
    enter(*next, u"Abc");
    enter(*next, u"abc");
    next->setText(u"");
    next->setFocus();
    harness.type(QStringLiteral("a"));
    EXPECT_EQ(offered(), u"abc ab");
    harness.type(QStringLiteral("x"));
    EXPECT_EQ(offered(), u"");

    // A line feed separates entries.
    enter(*next, u"1st\n2nd");
    const Ref<TextInput2> last = newInput(80);
    last->setFocus();
    harness.type(QStringLiteral("2"));
    EXPECT_EQ(offered(), u"2nd");

    // Another history is left as it is.
    ContextManager::getShared()->put(u"other", u"kept");
    next->setHistoryID(u"other");
    enter(*next, u"new");
    EXPECT_EQ(ContextManager::getShared()->get(u"other").text(), u"new\nkept");
}

TEST_F(TextInput2Test, ATapTakesAnEntry)
{
    const Ref<TextInput2> input = newInput();
    enter(*input, u"North");
    enter(*input, u"Nowhere");
    input->setText(u"");
    note(*input, on::change, u'c');
    harness.tap(*input);
    harness.type(QStringLiteral("N"));
    harness.settle();
    EXPECT_EQ(logged(), u"c");
    harness.tapText(QStringLiteral("North"));
    EXPECT_EQ(input->text(), u"North");
    EXPECT_EQ(input->field().caret(), 0);
    EXPECT_TRUE(input->hasFocus());
    EXPECT_EQ(logged(), u"c");
    EXPECT_EQ(offered(), u"");

    // A press anywhere else closes the list, also one on the input.
    input->setText(u"");
    harness.type(QStringLiteral("N"));
    EXPECT_EQ(offered(), u"Nowhere North");
    harness.tap(*input);
    EXPECT_EQ(offered(), u"");
    harness.type(QStringLiteral("o"));
    EXPECT_TRUE(harness.back());
    EXPECT_EQ(offered(), u"");
}

TEST_F(TextInput2Test, WhoGoesOnToTheNextFieldOrToTheToolbarHitsNoEntry)
{
    const auto toolbar = place(make<platform::Button>(), 0, 0);
    const auto pane = place(make<platform::Scroller>(), 0, 48);
    const auto form = make<platform::Container>();
    pane->setExplicitSize(300, 300);
    pane->setContent(form);
    form->setExplicitSize(300, 900);
    const Ref<TextInput2> input = make<TextInput2>(false, true, true, u"test");
    const Ref<TextInput2> next = make<TextInput2>(false, true, true, u"test");
    for (const Ref<TextInput2>& field : {input, next}) {
        form->addElement(field);
        field->setExplicitSize(200, 30);
        field->move(0, field == input ? 60 : 94);
    }
    for (const Text& entry : {Text(u"50"), Text(u"51"), Text(u"52")})
        enter(*input, entry);
    note(*next, on::press, u'p');
    note(*toolbar, on::press, u'p');
    const auto press = [&](const platform::Component& object, bool isMouse) {
        const platform::Point at = object.localToStage({20, object.height() - 5});
        isMouse ? harness.click(at.x, at.y) : harness.tap(at.x, at.y);
    };
    // Half hidden, the input has no room above it.
    for (const double scrolled : {0, 69}) {
        pane->setPosition({0, scrolled});
        harness.settle();
        for (const bool isMouse : {false, true}) {
            for (const auto* object :
                 std::initializer_list<const platform::Component*>{next.get(), toolbar.get()}) {
                input->setText(u"");
                press(*input, isMouse);
                harness.type(QStringLiteral("5"));
                EXPECT_EQ(offered() == u"", scrolled > 0);
                press(*object, isMouse);
                EXPECT_EQ(logged(), u"p") << scrolled << isMouse;
            }
        }
    }
}

// The press ends the word. What lies under the finger must stay there.
TEST_F(TextInput2Test, APressInTheMidstOfAWordHitsWhatShows)
{
    const Ref<TextInput2> input = newInput();
    enter(*input, u"leave at the gate");
    enter(*input, u"leave now");
    const auto below = place(make<platform::Button>(), 0, 40);
    note(*below, on::click, u'b');
    const auto compose = [](const QString& word) { platform::Window::compose(QInputMethodEvent(word, {})); };
    input->setText(u"");
    harness.tap(*input);
    compose(QStringLiteral("leave"));
    harness.tap(*below);
    EXPECT_EQ(logged(), u"b");
    EXPECT_EQ(input->text(), u"leave");

    input->setText(u"");
    harness.tap(*input);
    harness.type(QStringLiteral("leave "));
    compose(QStringLiteral("at"));
    EXPECT_EQ(offered(), u"leave at the gate");
    harness.tapText(QStringLiteral("leave at the gate"));
    EXPECT_EQ(input->text(), u"leave at the gate");

    // A Korean syllable is composed letter by letter. Some keyboards compose the whole word.
    enter(*input, u"\uD55C\uAD6D\uC5B4");
    input->setText(u"");
    harness.type(QStringLiteral("\uD55C"));
    for (const QString& part : {QStringLiteral("\u3131"), QStringLiteral("\uAD6D\u3147")}) {
        compose(part);
        EXPECT_EQ(offered(), u"\uD55C\uAD6D\uC5B4");
    }
    harness.tapText(QStringLiteral("\uD55C\uAD6D\uC5B4"));
    EXPECT_EQ(input->text(), u"\uD55C\uAD6D\uC5B4");
    input->setText(u"");
    harness.type(QStringLiteral("\uD55C"));
    compose(QStringLiteral("\uAD6D\uC5B4"));
    EXPECT_EQ(offered(), u"");

    // A list that has nothing else to offer makes room for what it covers.
    for (const QString& end : {QStringLiteral("soon"), QStringLiteral("now")}) {
        input->setText(u"");
        harness.tap(*input);
        harness.type(QStringLiteral("leave "));
        compose(end);
        harness.settle();
        harness.tap(*below);
        EXPECT_EQ(logged(), u"b");
        EXPECT_EQ(input->text().string(), QStringLiteral("leave ") + end);
    }

    // The word may stand before what is there.
    input->setText(u"");
    harness.tap(*input);
    harness.type(QStringLiteral("leave "));
    input->field().select(0, 0);
    compose(QStringLiteral("at"));
    EXPECT_EQ(offered(), u"");
}

TEST_F(TextInput2Test, ItsListDoesntOpenForWhatElseEndsAWord)
{
    const Ref<TextInput2> input = newInput();
    enter(*input, u"leave now");
    for (const Name end : {on::wheel, on::contextMenu, on::lostFocus}) {
        input->setText(u"");
        input->setFocus();
        platform::Window::compose(QInputMethodEvent(QStringLiteral("leave"), {}));
        harness.stage().send(make<platform::PointerEvent>(end));
        EXPECT_EQ(input->text(), u"leave");
        EXPECT_EQ(offered(), u"");
    }
}

TEST_F(TextInput2Test, ItsListBelongsToThePopUpThatItStandsIn)
{
    const Ref<TextInput2> input = make<TextInput2>();
    const Ref<PopUpable> popUp = make<PopUpable>(input);
    popUp->popUp();
    popUp->move(50, 50);
    note(*popUp, PopUpable::OUT_MOUSE_DOWN, u'o');
    enter(*input, u"North");
    input->setText(u"");
    harness.tap(*input);
    harness.type(QStringLiteral("N"));
    harness.settle();
    harness.tapText(QStringLiteral("North"));
    EXPECT_EQ(input->text(), u"North");
    EXPECT_EQ(logged(), u"");
    harness.tap(390, 290);
    EXPECT_EQ(logged(), u"o");
}

TEST_F(TextInput2Test, TheKeysOfTheListStayInIt)
{
    const Ref<TextInput2> input = newInput();
    enter(*input, u"one");
    enter(*input, u"two");
    input->setText(u"");
    // An owner reads the text at these moments.
    input->listen(on::enterKey,
                  Handler(input.get(), u"enter", [&] { log += u'e' + input->text().string(); }));
    input->listen(UIComponent2::COMMIT,
                  Handler(input.get(), u"commit", [&] { log += u'c' + input->text().string(); }));
    for (const Name type : {on::keyDown, on::keyUp})
        note(*window, type, u'w');

    input->setFocus();
    harness.key(key::down);
    EXPECT_EQ(offered(), u"two one");
    harness.key(key::up);
    EXPECT_EQ(offered(), u"two [one]");
    harness.key(key::down);
    EXPECT_EQ(offered(), u"two one");
    harness.key(key::down);
    EXPECT_EQ(offered(), u"[two] one");
    EXPECT_EQ(logged(), u"");
    harness.key(key::enter);
    EXPECT_EQ(logged(), u"ctwoetwo");
    EXPECT_EQ(offered(), u"");
    harness.key(key::enter);
    EXPECT_EQ(logged(), u"wctwoetwow");

    input->setText(u"");
    harness.key(key::down);
    harness.key(key::escape);
    EXPECT_EQ(offered(), u"");
    EXPECT_EQ(logged(), u"");
    harness.key(key::escape);
    EXPECT_EQ(logged(), u"ww");
}

TEST_F(TextInput2Test, APasswordIsNeitherKeptNorShown)
{
    const Ref<TextInput2> input = newInput();
    enter(*input, u"secret");
    input->setText(u"");
    input->field().setMasked(true);
    input->setFocus();
    harness.key(key::down);
    harness.type(QStringLiteral("s"));
    EXPECT_EQ(offered(), u"");
    enter(*input, u"secret that is longer than the field by far");
    harness.key(key::enter);
    EXPECT_EQ(ContextManager::getShared()->get(u"test").text(), u"secret");
    harness.settle();
    EXPECT_EQ(input->toolTip(), Text());
    input->field().setMasked(false);
    input->setText(u"another text, from <low> to <high>, that is longer than the field");
    EXPECT_EQ(platform::readMarkup(input->toolTip()).text, input->text());
}

TEST_F(TextInput2Test, LeavingKeepsTheTextUnderItsPlace)
{
    const Ref<TextInput2> input = make<TextInput2>();
    input->setName(u"name");
    place(input, 0, 0);
    input->setFocus();
    harness.type(QStringLiteral("typed"));
    window->setFocus();
    EXPECT_EQ(input->historyID(), u"LetterHost.name");
    EXPECT_EQ(ContextManager::getShared()->get(u"LetterHost.name").text(), u"typed");
    input->setText(u"at the end");
    window->removeElement(input.get());
    EXPECT_EQ(ContextManager::getShared()->get(u"LetterHost.name").text(), u"at the end\ntyped");
}

TEST_F(TextInput2Test, NoKeyLeavesTheInputOfACell)
{
    const Ref<TextInput2> input = place(make<HistoryTextInput>(), 0, 0);
    note(*window, on::keyDown, u'w');
    input->setFocus();
    for (const int code : {key::enter, key::escape, int('A')})
        harness.key(code);
    EXPECT_EQ(logged(), u"");
}
