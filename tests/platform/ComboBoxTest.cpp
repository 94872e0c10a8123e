#include "platform/app/Window.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/list/ComboBox.h"
#include "platform/control/list/ListBox.h"
#include "platform/control/window/PopUps.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

#include <QInputMethodEvent>

using namespace platform;

namespace {

class ComboBoxTest : public testing::Test
{
protected:
    void SetUp() override
    {
        combo->setItems(
            listOf<Value>({u"Baltic", recordOf({{u"label", u"Bering"}, {u"data", 2}}), u"Caspian"}));
        combo->setSelectedIndex(0);
        h.show(combo, 100, 100);
        for (const Name type : {on::open, on::close, on::changing, on::change})
            combo->listen(type,
                          Handler(combo.get(), type, [this, type] { log += type.text().string() + u' '; }));
    }
    QString taken() { return std::exchange(log, {}).trimmed(); }
    void openList()
    {
        h.tap(*combo);
        ASSERT_TRUE(combo->isOpen());
        taken();
    }

    Harness h;
    Ref<ComboBox> combo = make<ComboBox>();
    QString log;
};

}  // namespace

TEST_F(ComboBoxTest, ATapInTheListChooses)
{
    h.tap(*combo);
    EXPECT_EQ(taken(), u"open");
    const auto* list = combo->part<ListBox>(u"dataGroup");
    ASSERT_TRUE(list && list->isOnStage());
    const DisplayObject* dropDown = combo->part(u"dropDown");
    EXPECT_GE(dropDown->width(), combo->width());
    EXPECT_EQ(dropDown->y(), combo->y() + combo->height());
    EXPECT_EQ(list->selectedIndex(), 0);

    h.tapText(QStringLiteral("Bering"));
    EXPECT_EQ(combo->selectedIndex(), 1);
    EXPECT_EQ(taken(), u"close changing change");
    EXPECT_TRUE(PopUps::all().empty());
    openList();
    h.tapText(QStringLiteral("Bering"));
    EXPECT_EQ(taken(), u"close");
}

TEST_F(ComboBoxTest, HowItIsClosedDecidesWhetherTheProposalCounts)
{
    struct Case
    {
        const char* name;
        std::function<void()> close;
        bool commits;
    };
    const auto other = make<Component>();
    other->setCanFocus(true);
    h.show(other);
    const Case cases[] = {{"Enter", [this] { h.key(key::enter); }, true},
                          {"a press elsewhere", [this] { h.tap(600, 600); }, true},
                          {"the focus leaves", [&] { other->setFocus(); }, true},
                          {"Escape", [this] { h.key(key::escape); }, false},
                          {"BACK", [this] { h.back(); }, false},
                          {"code", [this] { combo->close(); }, false},
                          {"disabling", [this] { combo->setEnabled(false); }, false}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        combo->setEnabled(true);
        combo->setSelectedIndex(0);
        combo->setFocus();
        openList();
        h.key(key::down);
        EXPECT_EQ(combo->selectedIndex(), 0);
        EXPECT_EQ(combo->text(), u"Bering");
        c.close();
        h.settle();
        EXPECT_FALSE(combo->isOpen());
        EXPECT_EQ(combo->selectedIndex(), c.commits ? 1 : 0);
        EXPECT_EQ(combo->text(), c.commits ? Text(u"Bering") : Text(u"Baltic"));
        EXPECT_EQ(taken(), c.commits ? u"close changing change" : u"close");
    }
}

TEST_F(ComboBoxTest, KeysChooseWithoutTheList)
{
    combo->setFocus();
    h.key('B');
    EXPECT_EQ(combo->selectedIndex(), 1);
    h.key('B');
    EXPECT_EQ(combo->selectedIndex(), 0);
    h.key(key::pageDown);
    EXPECT_EQ(combo->selectedIndex(), 2);
    EXPECT_EQ(taken(), u"changing change changing change changing change");

    combo->listen(on::changing, Handler(combo.get(), u"no", [](Event& event) { event.cancel(); }));
    h.key(key::up);
    EXPECT_EQ(combo->text(), u"Caspian");
    EXPECT_EQ(taken(), u"changing");
}

TEST_F(ComboBoxTest, LettersInARowAreTheBeginningOfOneLabel)
{
    combo->setItems(listOf<Value>({u"Falkner", u"Northquay", u"Fenwick", u"New Holm"}));
    combo->setFocus();
    const auto typed = [&](const char* letters) {
        h.step(2000);
        for (; *letters; ++letters)
            h.key(*letters);
        return combo->selectedIndex();
    };
    EXPECT_EQ(typed("FEN"), 2);
    EXPECT_EQ(typed("N"), 3);
    EXPECT_EQ(typed("NORTH"), 1);
    EXPECT_EQ(typed("NEWH"), 3);
    // The same letter again leads from one to the next.
    EXPECT_EQ(typed("FF"), 2);
}

TEST_F(ComboBoxTest, ATextOfTheUsersOwnIsAChoiceToo)
{
    combo->setEditable(true);
    h.settle();
    h.tap(110, 110);
    combo->part<TextInput>(u"textInput")->field().selectAll();
    h.type(QStringLiteral("ber"));
    EXPECT_TRUE(combo->isOpen());
    // The list marks the item that may be meant, while the text stays as it was typed.
    EXPECT_EQ(combo->part<ListBox>(u"dataGroup")->selectedIndex(), 1);
    EXPECT_EQ(combo->text(), u"ber");
    h.key(key::enter);
    EXPECT_EQ(combo->selectedIndex(), -1);
    EXPECT_EQ(combo->selectedItem(), Value(u"ber"));
    EXPECT_EQ(taken(), u"open close changing change");

    combo->setOpensOnInput(false);
    combo->part<TextInput>(u"textInput")->field().selectAll();
    h.type(QStringLiteral("Caspian"));
    EXPECT_FALSE(combo->isOpen());
    h.tap(600, 600);
    EXPECT_EQ(combo->selectedItem(), Value(u"ber"));
    h.key(key::tab);
    h.key(key::enter);
    EXPECT_EQ(combo->selectedIndex(), 2);

    combo->setItems(listOf<Value>({u"Red"}));
    EXPECT_EQ(combo->selectedItem(), Value());
    EXPECT_EQ(combo->text(), u"");
}

// The press ends the word. What lies under the finger must stay there.
TEST_F(ComboBoxTest, APressInTheMidstOfAWordHitsWhatShows)
{
    const auto compose = [](const QString& word) { Window::compose(QInputMethodEvent(word, {})); };
    const auto below = make<Component>();
    below->setHitWhole(true);
    below->setExplicitSize(100, 100);
    h.show(below, 100, 160);
    int taps = 0;
    below->listen(on::tap, Handler(below.get(), u"count", [&] { ++taps; }));
    combo->setEditable(true);
    combo->setSelectedIndex(-1);
    h.settle();
    h.tap(110, 110);
    compose(QStringLiteral("Be"));
    h.tap(*below);
    EXPECT_EQ(taps, 1);

    combo->setSelectedIndex(-1);
    combo->setRowCount(1);
    h.tap(110, 110);
    h.type(QStringLiteral("B"));
    h.settle();
    compose(QStringLiteral("e"));
    h.tapText(QStringLiteral("Baltic"));
    EXPECT_EQ(combo->selectedIndex(), 0);
}
