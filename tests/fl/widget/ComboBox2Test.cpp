#include "fl/widget/list/ChoiceCallout.h"
#include "fl/widget/list/ComboBox2.h"
#include "platform/app/Window.h"
#include "platform/control/Label.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/input/Wheel.h"
#include "platform/control/list/ListBox.h"
#include "platform/control/window/Callout.h"
#include "platform/display/Skin.h"
#include "tests/fl/widget/ControlWindow.h"

#include <QInputMethodEvent>

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

// A touch screen shows this in place of the list.
class WheelCallout : public platform::Callout, public IChoiceCallout
{
    CLASS_NAME(WheelCallout, platform::Callout, "quorvane.test.WheelCallout")
public:
    WheelCallout()
    {
        wheel->setWraps(false);
        wheel->listen(on::change, Handler(this, u"turned", [this] {
                          const Ref<Event> event = make<Event>(SPINNER_CHANGE);
                          event->data = recordOf({{u"selectedItem", wheel->selectedItem()}});
                          send(event);
                      }));
        addElement(wheel);
    }
    void setDataProvider(const Ref<ValueList>& items) override { wheel->setItems(items); }
    void setSelectedIndex(int index) override { wheel->setSelectedIndex(index); }
    Value selectedItem() const override { return wheel->selectedItem(); }

    const Ref<platform::Wheel> wheel = make<platform::Wheel>();
};

class TouchSkin : public platform::Skin
{
    CLASS_NAME(TouchSkin, platform::Skin, "quorvane.test.TouchSkin")
protected:
    void createChildren() override
    {
        const auto fill = [this](Name name, const Ref<platform::Component>& part) {
            part->setConstraints({.left = 0, .top = 0, .right = 0, .bottom = 0});
            addElement(part);
            setPart(name, part);
        };
        fill(u"openButton", make<platform::Button>());
        fill(u"textInput", make<platform::TextInput>());
        const Ref<platform::Label> label = make<platform::Label>();
        label->setTakesPointer(false);
        fill(u"labelDisplay", label);
        const Ref<WheelCallout> callout = make<WheelCallout>();
        setPart(u"callout", callout);
        setPart(u"dropDown", callout);
    }
};

class ComboBox2Test : public ControlTest
{
protected:
    Ref<ComboBox2> newCombo(const Ref<ValueList>& items, bool isTouch = false, bool isEditable = false)
    {
        const Ref<ComboBox2> combo = make<ComboBox2>();
        if (isTouch)
            combo->setStyle(u"skinClass", platform::ClassToken{&TouchSkin::kClass});
        combo->setEditable(isEditable);
        combo->setItems(items);
        note(*combo, on::change, u'c');
        return place(combo, 10, 10);
    }
    Text shown() { return harness.find<platform::Label>()->text(); }

    const Ref<ValueList> letters = listOf<Value>({u"Alpha", u"Beta", u"Bravo", u"Charlie"});
};

}  // namespace

TEST_F(ComboBox2Test, TurningTheWheelChoosesAtOnce)
{
    const Ref<ComboBox2> combo = newCombo(letters, true);
    const auto* callout = dynamic_cast<WheelCallout*>(combo->part(u"callout"));
    EXPECT_EQ(shown(), u"Alpha");
    EXPECT_TRUE(harness.find<platform::Label>()->format().bold.value_or(false));
    EXPECT_EQ(logged(), u"");

    harness.tap(*combo);
    harness.settle();
    ASSERT_TRUE(callout->isOpen());
    const platform::Rect wheel = platform::mapped(callout->wheel->toStage(),
                                                  {0, 0, callout->wheel->width(), callout->wheel->height()});
    const platform::Point middle{wheel.x + wheel.width / 2, wheel.y + wheel.height / 2};
    const double row = wheel.height / platform::Wheel::kRows;
    harness.tap(middle.x, middle.y + 2 * row);
    harness.step(1000);
    EXPECT_EQ(combo->selectedIndex(), 2);
    EXPECT_EQ(logged(), u"c");
    EXPECT_TRUE(combo->isOpen());

    // A tap on the selected item closes the wheel.
    harness.tap(middle.x, middle.y);
    EXPECT_FALSE(callout->isOpen());
    EXPECT_EQ(shown(), u"Bravo");
    EXPECT_EQ(logged(), u"");

    harness.tap(*combo);
    EXPECT_TRUE(callout->isOpen());
    combo->setEnabled(false);
    EXPECT_FALSE(callout->isOpen());
    EXPECT_EQ(harness.find<platform::Label>()->opacity(), 0.5);
}

TEST_F(ComboBox2Test, TypingTurnsTheWheelToWhatMayBeMeant)
{
    const Ref<ComboBox2> combo = newCombo(letters, true, true);
    combo->setSelectedIndex(-1);
    combo->setFocus();
    harness.type(QStringLiteral("br"));
    const auto* callout = dynamic_cast<WheelCallout*>(combo->part(u"callout"));
    EXPECT_TRUE(callout->isOpen());
    EXPECT_EQ(callout->selectedItem().text(), u"Bravo");
    EXPECT_EQ(combo->text(), u"br");
    EXPECT_EQ(combo->selectedIndex(), -1);
    EXPECT_FALSE(combo->isInputFireEvent());
    harness.key(key::enter);
    EXPECT_EQ(combo->selectedItem().text(), u"br");
    EXPECT_EQ(combo->typedText(), u"br");
    EXPECT_EQ(logged(), u"c");
    EXPECT_TRUE(combo->isInputFireEvent());
}

TEST_F(ComboBox2Test, ATapOnTheWheelTakesWhatItShowsAndNotWhatWasTyped)
{
    const Ref<ComboBox2> combo = newCombo(letters, true, true);
    combo->setFocus();
    combo->textField()->field().selectAll();
    harness.type(QStringLiteral("br"));
    harness.settle();
    const auto* callout = dynamic_cast<WheelCallout*>(combo->part(u"callout"));
    const platform::Rect wheel = platform::mapped(callout->wheel->toStage(),
                                                  {0, 0, callout->wheel->width(), callout->wheel->height()});
    harness.tap(wheel.x + wheel.width / 2, wheel.y + wheel.height / 2);
    EXPECT_FALSE(combo->isOpen());
    EXPECT_EQ(combo->selectedIndex(), 2);
    EXPECT_EQ(combo->text(), u"Bravo");
}

TEST_F(ComboBox2Test, TheWheelShowsAnItemThatWasTypedInFull)
{
    const Ref<ComboBox2> combo = newCombo(listOf<Value>({u"100", u"50", u"10"}), true, true);
    const auto* callout = dynamic_cast<WheelCallout*>(combo->part(u"callout"));
    combo->setFocus();
    combo->textField()->field().selectAll();
    harness.type(QStringLiteral("10"));
    EXPECT_EQ(callout->selectedItem().text(), u"10");
    combo->textField()->field().selectAll();
    platform::Window::compose(QInputMethodEvent(QStringLiteral("50"), {}));
    EXPECT_EQ(callout->selectedItem().text(), u"50");
}

// The press ends the word, and must not turn the wheel under the finger.
TEST_F(ComboBox2Test, ATapInTheMidstOfAWordTakesWhatTheWheelShows)
{
    const Ref<ComboBox2> combo = newCombo(letters, true, true);
    combo->setFocus();
    combo->textField()->field().selectAll();
    harness.type(QStringLiteral("B"));
    harness.settle();
    platform::Window::compose(QInputMethodEvent(QStringLiteral("ravo"), {}));
    const auto* callout = dynamic_cast<WheelCallout*>(combo->part(u"callout"));
    const platform::Rect wheel = platform::mapped(callout->wheel->toStage(),
                                                  {0, 0, callout->wheel->width(), callout->wheel->height()});
    harness.press(wheel.x + wheel.width / 2, wheel.y + wheel.height / 2);
    // The keyboard may take up the word anew, and change it.
    QInputMethodEvent taken(QStringLiteral("Beta"), {});
    taken.setCommitString({}, -5, 5);
    platform::Window::compose(taken);
    harness.release();
    EXPECT_EQ(combo->text(), u"Bravo");

    // A wheel that is still closed follows, so that the arrow opens it there.
    combo->setText(u"");
    combo->setFocus();
    platform::Window::compose(QInputMethodEvent(QStringLiteral("Ch"), {}));
    harness.tap(*combo);
    EXPECT_EQ(callout->selectedItem().text(), u"Charlie");

    // Another window, which ends the word, too, doesn't open it.
    combo->setText(u"");
    combo->setFocus();
    platform::Window::compose(QInputMethodEvent(QStringLiteral("Br"), {}));
    harness.stage().send(on::lostFocus);
    EXPECT_EQ(combo->text(), u"Br");
    EXPECT_FALSE(combo->isOpen());
}

TEST_F(ComboBox2Test, WhatIsTypedOutlastsOtherItemsAndNoChoice)
{
    const Ref<ComboBox2> combo = newCombo(letters, false, true);
    combo->setFocus();
    combo->textField()->field().selectAll();
    harness.type(QStringLiteral("br"));
    combo->setItems(listOf<Value>({u"Delta", u"bra"}));
    EXPECT_EQ(combo->text(), u"br");
    harness.type(QStringLiteral("a"));
    EXPECT_EQ(combo->text(), u"bra");
    harness.key(key::enter);
    EXPECT_EQ(combo->selectedIndex(), 1);
    combo->setSelectedIndex(-1);
    EXPECT_EQ(combo->text(), u"bra");

    // Enter closes the list, and opens it again.
    EXPECT_FALSE(combo->isOpen());
    harness.key(key::enter);
    EXPECT_TRUE(combo->isOpen());
}

TEST_F(ComboBox2Test, AWheelPutsTheListAwayAndMakesWhatWasTyped)
{
    const Ref<ComboBox2> combo = newCombo(letters, false, true);
    for (const platform::Point at : {platform::Point{20, 15}, {300, 300}}) {
        combo->setFocus();
        combo->open();
        combo->textField()->field().selectAll();
        harness.type(QStringLiteral("own"));
        harness.wheel(at.x, at.y, 3);
        harness.settle();
        EXPECT_FALSE(combo->isOpen());
        EXPECT_EQ(combo->selectedItem(), Value(u"own"));
        combo->setSelectedIndex(0);
    }
}

TEST_F(ComboBox2Test, OtherItemsKeepTheChoiceOrBeginWithTheFirst)
{
    const Ref<ComboBox2> combo = newCombo(letters);
    combo->setSelectedIndex(1);
    combo->setItems(listOf<Value>({u"x", recordOf({{u"label", u"y"}, {u"data", 1}})}));
    EXPECT_EQ(shown(), u"y");
    combo->setItems(listOf<Value>({u"z"}));
    EXPECT_EQ(shown(), u"z");
    // A text that was typed stays, whatever items come.
    combo->setTypedText(u"own");
    combo->setSelectedIndex(-1);
    combo->setItems(letters);
    EXPECT_EQ(combo->selectedIndex(), -1);
    combo->setText(u"another");
    EXPECT_EQ(combo->text(), u"another");
    EXPECT_EQ(logged(), u"");
}

TEST_F(ComboBox2Test, AChoiceThatDoesNotFitIsTheTip)
{
    const Text label = u"Longer than 60 pixels";
    for (const bool isEditable : {false, true}) {
        const Ref<ComboBox2> combo = make<ComboBox2>();
        combo->setEditable(isEditable);
        combo->setItems(listOf<Value>({label}));
        combo->setWidth(60);
        place(combo, 0, 0);
        EXPECT_EQ(combo->toolTip(), label);
        combo->setWidth(300);
        harness.settle();
        EXPECT_FALSE(combo->toolTip());
    }
}

TEST_F(ComboBox2Test, KeysThatOpenAndCloseTheListStayWithIt)
{
    const Ref<ComboBox2> combo = newCombo(letters);
    for (const Name type : {on::keyDown, on::keyUp})
        note(*window, type, type == on::keyDown ? u'd' : u'u');
    combo->setFocus();
    harness.key(key::down);
    EXPECT_TRUE(combo->isOpen());
    EXPECT_EQ(logged(), u"");
    harness.key('B');
    harness.key('B');
    EXPECT_EQ(combo->selectedIndex(), 0);
    logged();
    harness.key(key::enter);
    EXPECT_EQ(combo->selectedIndex(), 2);
    EXPECT_EQ(logged(), u"c");

    harness.key(key::f1 + 3);
    EXPECT_TRUE(combo->isOpen());
    logged();
    platform::Keyboard::press(key::escape, 27, {});
    EXPECT_FALSE(combo->isOpen());
    harness.step(300);
    platform::Keyboard::release(key::escape, 27, {});
    EXPECT_EQ(logged(), u"");
    harness.key(key::escape);
    EXPECT_EQ(logged(), u"du");
}

TEST_F(ComboBox2Test, ATextThatIsNoChangeIsTakenSilently)
{
    const Ref<ComboBox2> combo = newCombo(letters, false, true);
    combo->setTextChangeOn(false);
    Text told;
    combo->listen(on::textInput, Handler(combo.get(), u"told", [&](Event& event) {
                      told = dynamic_cast<platform::TextInputEvent&>(event).text;
                  }));
    combo->setFocus();
    combo->textField()->field().selectAll();
    for (const char* text : {"1", "3"})
        harness.type(QString::fromLatin1(text));
    EXPECT_EQ(told, u"13");
    harness.key(key::enter);
    window->setFocus();
    EXPECT_EQ(combo->text(), u"13");
    EXPECT_EQ(logged(), u"");
}
