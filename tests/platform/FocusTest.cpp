#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Keyboard.h"
#include "platform/display/ScreenReader.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

#include <QKeyEvent>

using namespace platform;
using namespace Qt::StringLiterals;

namespace {

class Field : public Component, public TextReceiver
{
    CLASS_NAME(Field, Component, "quorvane.test.Field")
public:
    explicit Field(const Text& name = u"field")
    {
        setName(name);
        setCanFocus(true);
        setHitWhole(true);
    }

    bool isEditable() const override { return editable; }
    void receiveText(const Text& committed) override { text = text + committed; }
    void composeText(const Text&, int) override {}
    Rect caretRect() const override { return {}; }

    bool editable = true;
    Text text = u"";
};

class FocusTest : public testing::Test
{
protected:
    Ref<Field> add(const Text& name, const Ref<Component>& parent = {})
    {
        const auto field = make<Field>(name);
        field->setExplicitSize(100, 20);
        field->move(0, 20 * ++count_);
        for (const Name type : {on::focusIn, on::focusOut}) {
            field->listen(type, Handler(field.get(), type, [this, type, raw = field.get()](Event& event) {
                              const auto& focus = static_cast<FocusEvent&>(event);
                              log += (raw->name() + (type == on::focusIn ? u"+" : u"-")).string();
                              log += focus.other ? focus.other->name().string() : QStringLiteral("none");
                              log += focus.byKey ? u"* " : u" ";
                          }));
        }
        (parent ? parent : Ref<Component>(&harness.application()))->addChild(field);
        return field;
    }
    QString logged() { return std::exchange(log, {}).trimmed(); }
    Text focusedName() { return FocusManager::focused() ? FocusManager::focused()->name() : Text(); }

    Harness harness;
    QString log;

private:
    int count_ = 0;
};

}  // namespace

TEST_F(FocusTest, PressGivesTheFocusToTheNearestThatTakesIt)
{
    const auto input = add(u"input");
    const auto pane = make<Component>();
    const auto label = make<Component>();
    pane->setName(u"pane");
    label->setHitWhole(true);
    label->setExplicitSize(100, 100);
    pane->addChild(label);
    harness.show(pane, 500, 500);
    input->setFocus();
    EXPECT_TRUE(Keyboard::isSoftKeyboardShown());
    harness.press(510, 510);
    EXPECT_TRUE(input->hasFocus());
    harness.release();
    EXPECT_EQ(logged(), u"input+none");

    pane->setCanFocus(true);
    harness.press(510, 510);
    // The finger may still begin to scroll.
    EXPECT_TRUE(input->hasFocus());
    harness.release();
    EXPECT_EQ(logged(), u"input-pane");
    EXPECT_EQ(focusedName(), u"pane");
    EXPECT_FALSE(Keyboard::isSoftKeyboardShown());
}

// Whoever had the focus refuses what was typed, and says so.
TEST_F(FocusTest, APressThatBringsAMessageIsNoTap)
{
    const auto typed = add(u"typed"), next = add(u"next");
    const auto message = make<Component>();
    message->setExplicitSize(50, 50);
    typed->listen(on::focusOut,
                  Handler(typed.get(), u"refuse", [&] { PopUps::add(message, PopUps::Mode::modal); }));
    int taps = 0;
    next->listen(on::tap, Handler(next.get(), u"tap", [&] { ++taps; }));
    for (const auto tap : {&Harness::tap, &Harness::click}) {
        typed->setFocus();
        (harness.*tap)(50, 50);
        EXPECT_TRUE(PopUps::isOpen(*message));
        EXPECT_EQ(taps, 0);
        PopUps::remove(*message);
        FocusManager::clearFocus();
        PopUps::remove(*message);
        harness.step(1000);
    }
}

TEST_F(FocusTest, TabGoesByIndexThenByOrderAndCanBeStopped)
{
    const auto a = add(u"a");
    const auto b = add(u"b");
    add(u"hidden")->setVisible(false);
    add(u"disabled")->setEnabled(false);
    add(u"noStop")->setTabStop(false);
    const auto closed = make<Component>();
    closed->setChildrenCanFocus(false);
    harness.show(closed);
    add(u"inClosed", closed);
    const auto c = add(u"c");
    c->setTabIndex(1);

    QString order;
    for (int i = 0; i < 4; ++i) {
        harness.key(key::tab);
        order += focusedName().string();
    }
    EXPECT_EQ(order, u"cabc");
    harness.key(key::tab, {.shift = true});
    EXPECT_EQ(focusedName(), u"b");
    EXPECT_TRUE(logged().endsWith(u"c-b* b+c*"));

    b->listen(on::keyFocusChange, Handler(b.get(), u"stop", [](Event& event) {
                  EXPECT_FALSE(static_cast<FocusEvent&>(event).backwards);
                  event.cancel();
              }));
    harness.key(key::tab);
    EXPECT_EQ(focusedName(), u"b");
}

TEST_F(FocusTest, DisabledObjectPassesTheFocusOn)
{
    const auto pane = make<Component>();
    pane->setName(u"pane");
    harness.show(pane);
    const auto a = add(u"a", pane);
    const auto b = add(u"b", pane);
    a->setFocus();
    a->setEnabled(false);
    EXPECT_EQ(focusedName(), u"b");
    a->setFocus();
    EXPECT_EQ(focusedName(), u"b");
    b->setEnabled(false);
    EXPECT_EQ(focusedName(), u"pane");

    b->setEnabled(true);
    b->setFocus();
    harness.application().removeChild(pane.get());
    EXPECT_EQ(FocusManager::focused(), nullptr);
    EXPECT_TRUE(logged().endsWith(u"b-none"));
}

TEST_F(FocusTest, OnlyTheActiveWindowGivesFocusAndTheOneBeforeComesBack)
{
    const auto below = add(u"below");
    below->setFocus();
    const auto window = make<Component>();
    const auto manager = make<FocusManager>(*window);
    harness.stage().popUps().addChild(window);
    const auto inside = add(u"inside", window);
    inside->setFocus();
    EXPECT_TRUE(below->hasFocus());

    manager->activate();
    inside->setFocus();
    EXPECT_TRUE(inside->hasFocus());
    below->setFocus();
    EXPECT_TRUE(inside->hasFocus());
    harness.key(key::tab);
    EXPECT_TRUE(inside->hasFocus());

    harness.stage().popUps().removeChild(window.get());
    EXPECT_TRUE(below->hasFocus());
    EXPECT_TRUE(harness.stage().focus().isActive());
}

TEST_F(FocusTest, KeysComeWithTheirCodesAndCharacters)
{
    struct Case
    {
        int qtKey;
        Qt::KeyboardModifiers modifiers;
        const char16_t* text;
        int code;
        char16_t character;
    };
    const Case cases[] = {
        {Qt::Key_A, Qt::NoModifier, u"a", 65, u'a'},
        {Qt::Key_A, Qt::ShiftModifier, u"A", 65, u'A'},
        {Qt::Key_C, Qt::ControlModifier, u"\x03", 67, u'c'},
        {Qt::Key_7, Qt::NoModifier, u"7", 55, u'7'},
        {Qt::Key_Ampersand, Qt::ShiftModifier, u"&", 55, u'&'},
        {Qt::Key_Return, Qt::NoModifier, u"\r", 13, u'\r'},
        {Qt::Key_Space, Qt::NoModifier, u" ", 32, u' '},
        {Qt::Key_PageUp, Qt::NoModifier, u"", 33, 0},
        {Qt::Key_Down, Qt::NoModifier, u"", 40, 0},
        {Qt::Key_F12, Qt::NoModifier, u"", 123, 0},
        {Qt::Key_Semicolon, Qt::NoModifier, u";", 186, u';'},
        {Qt::Key_Question, Qt::ShiftModifier, u"?", 191, u'?'},
        {Qt::Key_BraceRight, Qt::ShiftModifier, u"}", 221, u'}'},
    };
    Stage& stage = harness.stage();
    int code = 0, ups = 0;
    char16_t character = 0;
    stage.listen(on::keyDown, Handler(&stage, u"down", [&](Event& event) {
                     code = static_cast<KeyEvent&>(event).code;
                     character = static_cast<KeyEvent&>(event).character;
                 }));
    stage.listen(on::keyUp, Handler(&stage, u"up", [&] { ++ups; }));
    for (const Case& c : cases) {
        Keyboard::handle(QKeyEvent(QEvent::KeyPress, c.qtKey, c.modifiers, QString::fromUtf16(c.text)));
        EXPECT_EQ(code, c.code) << c.qtKey;
        EXPECT_EQ(character, c.character) << c.qtKey;
    }
    Keyboard::handle(QKeyEvent(QEvent::KeyRelease, Qt::Key_A, Qt::NoModifier, QString(), true));
    EXPECT_EQ(ups, 0);
    Keyboard::handle(QKeyEvent(QEvent::KeyRelease, Qt::Key_A, Qt::NoModifier));
    EXPECT_EQ(ups, 1);
}

TEST_F(FocusTest, AKeyThatIsLetGoAndPressedAtOneMomentIsStillHeld)
{
    QString heard;
    Stage& stage = harness.stage();
    stage.listen(on::keyDown, Handler(&stage, u"down", [&](Event& event) {
                     heard += static_cast<KeyEvent&>(event).repeats ? u"repeats "_s : u"press "_s;
                 }));
    for (const auto& [type, time] : {std::pair(QEvent::KeyPress, 10),
                                     {QEvent::KeyRelease, 700},
                                     {QEvent::KeyPress, 700},
                                     {QEvent::KeyRelease, 740},
                                     {QEvent::KeyPress, 760}}) {
        QKeyEvent event(type, Qt::Key_Delete, Qt::NoModifier);
        event.setTimestamp(quint64(time));
        Keyboard::handle(event);
    }
    EXPECT_EQ(heard, u"press repeats press ");
}

TEST_F(FocusTest, WhatGetsTheFocusWhileAKeyIsHeldDoesntHearItsRelease)
{
    const auto field = add(u"field"), question = add(u"question");
    QString heard;
    question->listen(on::keyUp, Handler(question.get(), u"up", [&](Event& event) {
                         heard += QString::number(static_cast<KeyEvent&>(event).code);
                     }));
    for (const Qt::Key held : {Qt::Key_Return, Qt::Key_Control}) {
        field->setFocus();
        for (const auto& [type, time] : {std::pair(QEvent::KeyPress, 10),
                                         {QEvent::KeyRelease, 700},
                                         {QEvent::KeyPress, 700},
                                         {QEvent::KeyRelease, 740}}) {
            QKeyEvent event(type, held, Qt::NoModifier);
            event.setTimestamp(quint64(time));
            Keyboard::handle(event);
            question->setFocus();
        }
    }
    // Everybody hears those that modify others.
    EXPECT_EQ(heard, u"1717");
}

TEST_F(FocusTest, ControlIsHeldFromItsPressToItsRelease)
{
    QString heard;
    Stage& stage = harness.stage();
    for (const Name type : {on::keyDown, on::keyUp})
        stage.listen(type, Handler(&stage, type, [&](Event& event) {
                         heard += static_cast<KeyEvent&>(event).ctrl ? u'1' : u'0';
                     }));
    // Systems differ in what they say of the key itself.
    for (const Qt::KeyboardModifiers modifiers : {Qt::NoModifier, Qt::ControlModifier}) {
        Keyboard::handle(QKeyEvent(QEvent::KeyPress, Qt::Key_Control, modifiers));
        Keyboard::handle(QKeyEvent(QEvent::KeyRelease, Qt::Key_Control, modifiers));
    }
    EXPECT_EQ(heard, u"1010");
}

TEST_F(FocusTest, AReleaseGoesWhereItsPressWasHeard)
{
    const auto first = add(u"first"), second = add(u"second");
    QString heard;
    for (Component* each : std::initializer_list<Component*>{first.get(), second.get(), &harness.stage()}) {
        each->listen(on::keyUp,
                     Handler(each, u"up", [&heard, each] { heard += each->name().string() + u' '; }));
        each->listen(on::keyDown, Handler(each, u"down", [each](Event& event) {
                         auto& key = static_cast<KeyEvent&>(event);
                         if (key.code == key::enter || key.code == key::ctrl)
                             key.take(*each);
                     }));
    }
    const Text stage = harness.stage().name();
    const struct
    {
        int code;
        bool moves;
        QString heard;
    } cases[] = {
        {'A', false, u"first "_s + stage.string()},
        // A component that got the focus meanwhile knows nothing of the press, and doesn't hear the release.
        {'A', true, stage.string()},
        {key::enter, false, u"first"_s},
        {key::enter, true, u"first"_s},
        // Keys that modify others are heard by everybody.
        {key::ctrl, true, u"second "_s + stage.string()},
    };
    for (const auto& c : cases) {
        first->setFocus();
        Keyboard::press(c.code, 0, {});
        EXPECT_EQ(Keyboard::isHeldBy(*first), c.code == key::enter);
        if (c.moves)
            second->setFocus();
        Keyboard::release(c.code, 0, {});
        EXPECT_FALSE(Keyboard::isHeldBy(*first));
        EXPECT_EQ(std::exchange(heard, {}).trimmed(), c.heard) << c.code;
    }
    // The key was pressed in another program.
    Keyboard::release(key::escape, 0, {});
    EXPECT_EQ(heard, u"");
}

TEST_F(FocusTest, TextsReachTheEditableFieldWithTheFocusOnly)
{
    const auto field = add(u"field");
    harness.type(QStringLiteral("lost"));
    field->setFocus();
    harness.type(QStringLiteral("kept"));
    field->editable = false;
    Keyboard::updateSoftKeyboard();
    harness.type(QStringLiteral("lost"));
    EXPECT_EQ(field->text, u"kept");
    EXPECT_FALSE(Keyboard::isSoftKeyboardShown());
}

TEST_F(FocusTest, BackAsksTheNewestHandlerFirst)
{
    Stage& stage = harness.stage();
    QString asked;
    const auto screen = make<Object>();
    auto callout = make<Component>();
    const auto answer = [&](QChar name, bool takes) {
        return [&asked, name, takes] {
            asked += name;
            return takes;
        };
    };
    stage.onButton(Stage::Button::back, screen.get(), answer(u's', true));
    stage.onButton(Stage::Button::home, screen.get(), answer(u'h', true));
    stage.onButton(Stage::Button::back, callout.get(), answer(u'c', true));
    stage.onButton(Stage::Button::back, callout.get(), answer(u'i', false));
    EXPECT_TRUE(harness.back());
    EXPECT_EQ(asked, u"ic");
    stage.offButton(Stage::Button::back, callout.get());
    EXPECT_TRUE(harness.back());
    EXPECT_EQ(asked, u"icc");
    callout.reset();
    Keyboard::handle(QKeyEvent(QEvent::KeyPress, Qt::Key_Back, Qt::NoModifier));
    EXPECT_EQ(asked, u"iccs");
    stage.offButton(Stage::Button::back, screen.get());
    EXPECT_FALSE(harness.back());
}

TEST_F(FocusTest, ScreenReaderSpeaksEqualTextsAgain)
{
    class Recorder final : public ScreenReader
    {
    public:
        bool isActive() const override { return active; }
        void read(const Text& name, const Text& description) override
        {
            heard += name.string() + u'/' + description.string() + u' ';
        }
        bool active = false;
        QString heard;
    } recorder;
    ScreenReader::set(&recorder);
    announce(u"never");
    recorder.active = true;
    announce(u"a", u"x");
    announce(u"a", u"y");
    announce(u"b");
    ScreenReader::set(nullptr);
    EXPECT_EQ(recorder.heard, u"a/x a /y b/ ");
}
