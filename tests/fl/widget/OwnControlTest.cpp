#include "fl/widget/keys/MnemonicManagerImpl.h"
#include "fl/widget/window/GlassPane.h"
#include "platform/control/button/Button.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Surface.h"
#include "platform/text/TextField.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

class Window : public platform::Container, public IMnemonicManager
{
    CLASS_NAME(Window, platform::Container, "quorvane.test.Window")
public:
    MnemonicManagerImpl& mnemonics() override { return mnemonics_; }

private:
    MnemonicManagerImpl mnemonics_{*this};
};

// A control that tells when it was activated.
class Control : public UIComponent2
{
    CLASS_NAME(Control, UIComponent2, "quorvane.test.Control")
public:
    explicit Control(QString& log, const Text& name = u"a") : log_(log)
    {
        setName(name);
        setCanFocus(true);
    }
    void actionPerformed(Event*) override { log_ += name().string(); }

private:
    QString& log_;
};

// The name is that of a class which lets Enter and Escape pass.
class ComboBox2 : public UIComponent2
{
    CLASS_NAME(ComboBox2, UIComponent2, "quorvane.test.ComboBox2")
};

class Action : public Object, public IMnemonicAction
{
    CLASS_NAME(Action, Object, "quorvane.test.Action")
public:
    explicit Action(const Text& shortcut) : shortcut_(shortcut) {}

    Text mnemonic() const override { return shortcut_; }
    void actionPerformed(Event*) override { ++runs; }
    bool isEnabled() const override { return enabled; }
    bool isPreviewPane() const override { return preview; }
    bool equals(const Value& other) const override { return bool(other.object<Action>()); }
    double compareTo(const Value&) const override { return 0; }

    int runs = 0;
    bool enabled = true;
    bool preview = false;

private:
    Text shortcut_;
};

class OwnControlTest : public testing::Test
{
protected:
    OwnControlTest()
    {
        window->setExplicitSize(400, 300);
        harness.show(window);
    }

    template <class T>
    Ref<T> place(const Ref<T>& control, double y = 0)
    {
        control->setExplicitSize(100, 20);
        control->move(0, y);
        window->addElement(control);
        harness.settle();
        return control;
    }
    QString logged() { return std::exchange(log, {}); }

    platform::Harness harness;
    const Ref<Window> window = make<Window>();
    QString log;
};

}  // namespace

TEST_F(OwnControlTest, AnEmptyControlTakesThePressUnlessItIsTransparent)
{
    const Ref<platform::Button> below = place(make<platform::Button>(u"Below"));
    const Ref<UIComponent2> cover = place(make<UIComponent2>());
    const auto note = [&](const Ref<platform::Component>& control, QChar letter) {
        control->listen(on::tap, Handler(control.get(), u"tap", [this, letter] { log += letter; }));
    };
    note(below, u'b');
    note(cover, u'c');
    harness.tap(50, 10);
    EXPECT_EQ(logged(), u"c");
    EXPECT_TRUE(cover->mouseIn());

    cover->setTransparent(true);
    harness.step(500);
    harness.tap(50, 10);
    EXPECT_EQ(logged(), u"b");
}

TEST_F(OwnControlTest, ConsumedEventsStayAtTheControl)
{
    const Ref<UIComponent2> control = place(make<UIComponent2>());
    for (const Name type : {on::press, on::keyDown}) {
        window->listen(type, Handler(window.get(), u"outer", [this] { log += u'o'; }));
        control->listen(type, Handler(control.get(), u"own", [this] { log += u'i'; }));
    }
    control->setFocus();
    harness.tap(50, 10);
    harness.key('A');
    EXPECT_EQ(logged(), u"ioio");

    control->setMouseEventConsumed(true);
    control->setMouseEventConsumed(true);
    control->setKeyboardEventConsumed(true);
    harness.tap(50, 10);
    harness.key('A');
    EXPECT_EQ(logged(), u"ii");

    control->setMouseEventConsumed(false);
    control->setKeyboardEventConsumed(false);
    harness.tap(50, 10);
    harness.key('A');
    EXPECT_EQ(logged(), u"ioio");
}

TEST_F(OwnControlTest, FieldsThatConsumeKeysStillConfirmAndClose)
{
    const Ref<ComboBox2> combo = place(make<ComboBox2>());
    combo->setKeyboardEventConsumed(true);
    window->listen(on::keyDown, Handler(window.get(), u"outer", [this](Event& event) {
                       log += QString::number(dynamic_cast<platform::KeyEvent&>(event).code) + u' ';
                   }));
    combo->setFocus();
    for (const int code : {key::enter, key::escape, key::left, int('A')})
        harness.key(code);
    EXPECT_EQ(logged(), u"13 27 ");
}

TEST_F(OwnControlTest, TheGlassPaneHidesWhatItCoversFromTheFinger)
{
    const Ref<platform::Container> busy = place(make<platform::Container>());
    busy->surface().fill(0);
    busy->surface().rect(0, 0, 100, 20);
    busy->listen(on::tap, Handler(busy.get(), u"tap", [this] { log += u't'; }));
    const Ref<GlassPane> pane = make<GlassPane>();
    pane->setExplicitSize(100, 20);
    busy->addElement(pane);
    harness.settle();

    harness.tap(50, 10);
    EXPECT_EQ(logged(), u"");
    EXPECT_EQ(harness.picture().pixel(50, 10) & 0xFFFFFF, 0x999999u);

    pane->setMouseEventConsumed(false);
    harness.tap(50, 10);
    EXPECT_EQ(logged(), u"t");
}

TEST_F(OwnControlTest, ALetterActivatesTheNextControlThatHasIt)
{
    const Ref<Control> a = place(make<Control>(log, u"a"), 20), b = place(make<Control>(log, u"b"), 40);
    a->setMnemonic(u"x");
    b->setMnemonic(u"X");
    window->setCanFocus(true);
    window->setFocus();
    harness.key('X');
    EXPECT_EQ(logged(), u"a");
    EXPECT_EQ(harness.traces().back(), u"Duplicated mnemonic char found: 120|Control,Control");

    a->setFocus();
    harness.key('X');
    EXPECT_EQ(logged(), u"b");
    b->setVisible(false);
    harness.key('X');
    EXPECT_EQ(logged(), u"a");

    a->setMnemonic(u"y");
    harness.key('X');
    EXPECT_EQ(logged(), u"");
    harness.key('Y');
    EXPECT_EQ(logged(), u"a");
    window->setFocus();
    window->removeElement(a.get());
    harness.key('Y');
    EXPECT_EQ(logged(), u"");
}

TEST_F(OwnControlTest, AShortcutRunsOneActionAndItsLetterNoControl)
{
    const Ref<Control> control = place(make<Control>(log));
    control->setMnemonic(u"t");
    window->setCanFocus(true);
    window->setFocus();
    const Ref<Action> action = make<Action>(u"ctrl+shift+t");
    EXPECT_TRUE(window->addMnemonicAction(action));
    EXPECT_FALSE(window->addMnemonicAction(make<Action>(u"Ctrl+Shift+T")));

    platform::Keyboard::press('T', u'T', {.ctrl = true, .shift = true});
    EXPECT_EQ(action->runs, 1);
    platform::Keyboard::release('T', u't', {});
    EXPECT_EQ(logged(), u"");
    harness.step(300);
    harness.key('T');
    EXPECT_EQ(logged(), u"a");

    action->enabled = false;
    platform::Keyboard::press('T', u'T', {.ctrl = true, .shift = true});
    platform::Keyboard::release('T', u't', {});
    EXPECT_EQ(logged(), u"");
    EXPECT_EQ(action->runs, 1);
    action->preview = true;
    harness.key('T', {.ctrl = true, .shift = true});
    EXPECT_EQ(action->runs, 2);
    EXPECT_TRUE(window->removeMnemonicAction(make<Action>(u"Ctrl+Shift+T")));
    harness.key('T', {.ctrl = true, .shift = true});
    EXPECT_EQ(action->runs, 2);
}

TEST_F(OwnControlTest, LabelsShowTheirLetter)
{
    const Ref<platform::TextField> field = make<platform::TextField>();
    const auto shown = [&](const Text& label, const Text& letter, bool mayUnderline = true) {
        UIComponent2::showLabel(*field, label, letter, mayUnderline);
        EXPECT_EQ(field->text(), UIComponent2::getLabelText(label, letter, mayUnderline));
        QString text = field->text().string();
        for (qsizetype i = text.size(); i-- > 0;) {
            if (field->content().formatAt(int(i)).underline.value_or(false))
                text.insert(i, u'_');
        }
        return text;
    };
    EXPECT_EQ(shown(u"Open", u"o"), u"_Open");
    EXPECT_EQ(shown(u"Text X", u"x"), u"Text _X");
    EXPECT_EQ(shown(u"Cancel", u"n"), u"Ca_ncel");
    EXPECT_EQ(shown(u"Save", u"x"), u"Save(_X)");
    EXPECT_EQ(shown(u"Name", u"a", false), u"Name(_A)");
    EXPECT_EQ(shown(u"Save", u" "), u"Save");
    EXPECT_EQ(shown(u"", u"x"), u"");
    // A label is no markup.
    EXPECT_EQ(shown(u"a<b & c", u"b"), u"a<_b & c");
    EXPECT_EQ(UIComponent2::getLabelHTML(u"Save", u"a", true, true),
              u"S</span><span textDecoration='underline'>a</span><span>ve");
}

TEST_F(OwnControlTest, ControlsAreReachedFromTopToBottomByTab)
{
    const Ref<Control> lower = place(make<Control>(log, u"lower"), 60);
    const Ref<Control> upper = place(make<Control>(log, u"upper"), 20);
    EXPECT_EQ(upper->tabIndex(), 100 + 20 * 100);
    upper->setFocus();
    harness.key(key::tab);
    EXPECT_TRUE(lower->hasFocus());
    lower->setTabIndex(0);
    EXPECT_EQ(lower->tabIndex(), 0);

    // A control that is disabled hands the focus on.
    lower->setEnabled(false);
    EXPECT_TRUE(upper->hasFocus());
}
