/*
 * Tests windows, pop-ups and menus on a stage of 800 by 600: where they stand, how they are
 * resized, which presses and keys they take and when they close. Plain blocks made by place serve
 * as owners and openers, and Dialog records the calls it gets in a log that all its instances
 * share. Most expected bounds follow from the sizes given in the test. Layout happens in settle,
 * so places are read and tapped after it.
 */
#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/menu/ContextMenu.h"
#include "fl/widget/menu/VSMenu.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/TitleWindow2.h"
#include "fl/widget/window/WinManager.h"
#include "platform/display/FocusManager.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;
using platform::Rect;

namespace {

Ref<platform::Component> block(double width, double height)
{
    const Ref<platform::Component> block = make<platform::Component>();
    block->setExplicitSize(width, height);
    // The component has no content of its own, so it is made to take the pointer over its whole
    // area.
    block->setHitWhole(true);
    return block;
}

// A dialog that writes down its own life.
class Dialog : public TitleWindow2
{
    CLASS_NAME(Dialog, TitleWindow2, "quorvane.test.Dialog")
public:
    // Static, because showWindow makes the dialog from its class and the test has no instance to
    // prepare. The fixture clears it, or entries of an earlier test in the same process would be
    // compared too.
    static inline QStringList log;

    void localize() override { log << QStringLiteral("localize"); }
    void setFocusIndex(double index) override { log << QStringLiteral("index %1").arg(index); }
    void initFocus() override { log << QStringLiteral("focus"); }
    void populate() override { log << QStringLiteral("populate"); }

protected:
    void createChildren() override
    {
        // The base class builds its own parts first; the block then gives the dialog a size and
        // something inside it to refer to.
        TitleWindow2::createChildren();
        addElement(block(300, 100));
    }
    void entered(platform::KeyEvent&) override { log << QStringLiteral("entered"); }
};

class WindowsTest : public testing::Test
{
protected:
    WindowsTest() { Dialog::log.clear(); }

    Ref<platform::Component> place(double x, double y, double width, double height)
    {
        const Ref<platform::Component> object = block(width, height);
        harness.show(object, x, y);
        return object;
    }

    platform::Harness harness{800, 600};
};

}  // namespace

TEST_F(WindowsTest, ADialogFetchesItsTextsAndStandsOverWhatOpenedIt)
{
    const Ref<platform::Component> opener = place(200, 100, 400, 400);
    const Ref<TitleWindow2> window = WinManager::showWindow(opener.get(), true, Dialog::kClass, u"Name");
    harness.settle();
    // The order matters: texts are fetched before the focus is set, and populate comes last, when
    // the dialog is ready to be filled.
    EXPECT_EQ(Dialog::log.join(u' '), u"localize index 1 focus populate");
    // The opener reaches from 200 to 600, so its middle is 400. Half of an odd width is rounded
    // down, as the window stands on whole pixels.
    EXPECT_EQ(window->x() + std::floor(window->width() / 2), 400);
    EXPECT_EQ(window->title(), u"Name");

    harness.key(key::enter);
    EXPECT_EQ(Dialog::log.back(), u"entered");
    // Any element inside a window will do to name it; destroyWindow finds the window around it.
    WinManager::destroyWindow(window->elementAt(0));
    EXPECT_FALSE(window->isOnStage());

    // A class that isn't a window gives an empty Ref and a trace with the title, not an exception.
    EXPECT_FALSE(WinManager::showWindow(opener.get(), true, UIComponent2::kClass, u"None"));
    EXPECT_EQ(harness.traces().back(), u"can not show window: None");
    WinManager::destroyWindow(opener.get());
    EXPECT_EQ(harness.traces().back(), u"Window not found!");
}

TEST_F(WindowsTest, ZonesOfABorder)
{
    const Ref<platform::Component> object = place(0, 0, 300, 200);
    // An edge is still gripped 5 pixels inside, and near the top left a corner takes 15 pixels
    // along it: (5, 15) is TL_RESIZE, (5, 16) already L_RESIZE. The corners aren't alike: (10, 10)
    // is in no zone, while (290, 190), as far from the opposite corner, is BR_RESIZE.
    const std::tuple<double, double, int> places[] = {
        {3, 10, ResizeZone::TL_RESIZE},    {10, 3, ResizeZone::TL_RESIZE},   {10, 10, ResizeZone::NONE},
        {290, 190, ResizeZone::BR_RESIZE}, {296, 100, ResizeZone::R_RESIZE}, {150, 198, ResizeZone::B_RESIZE},
        {5, 15, ResizeZone::TL_RESIZE},    {5, 16, ResizeZone::L_RESIZE},    {3, 190, ResizeZone::BL_RESIZE},
        {299, 3, ResizeZone::TR_RESIZE},   {150, 5, ResizeZone::T_RESIZE},   {301, 100, ResizeZone::NONE},
    };
    for (const auto& [x, y, zone] : places) {
        // getCursorState is given no place and goes by where the pointer is, so the hover has to
        // come first.
        harness.hover(x, y);
        EXPECT_EQ(ResizeZone::getCursorState(*object), zone) << x << "," << y;
    }
}

TEST_F(WindowsTest, AWindowIsPulledByItsEdgesButNeverTooSmall)
{
    const Ref<TitleWindow2> window = make<TitleWindow2>();
    window->setMoveCenter(false);
    platform::PopUps::add(window);
    window->setExplicitSize(130, 100);
    window->move(100, 100);
    harness.settle();
    harness.drag({101, 150}, {121, 150}, 1);
    harness.release();
    // Pulling the left edge 20 to the right would leave a width of 110, which is refused as a
    // whole: neither edge nor width moves.
    EXPECT_EQ(window->bounds(), (Rect{100, 100, 130, 100}));

    harness.drag({101, 150}, {81, 150});
    harness.release();
    // Outwards the left edge follows to 80 and the width grows to 150, so the right edge stays at
    // 230.
    EXPECT_EQ(window->bounds(), (Rect{80, 100, 150, 100}));
    // The window would get too narrow, but not too low, so only its height follows.
    harness.drag({81, 101}, {161, 91}, 1);
    harness.release();
    // A width of 70 is refused, but the 10 pixels upwards are taken: the top goes from 100 to 90
    // and the height from 100 to 110, with the lower edge still at 200.
    EXPECT_EQ(window->bounds(), (Rect{80, 90, 150, 110}));

    // A pop-up stops at its limit instead.
    const Ref<PopUpable> popUp = make<PopUpable>(block(130, 100));
    popUp->setResizeAllowed(true);
    popUp->popUp();
    popUp->move(400, 100);
    harness.settle();
    harness.drag({401, 150}, {421, 150}, 1);
    harness.release();
    // The pull asks for a width of 110 and gets 120. The left edge stops at 410, so that the right
    // one stays at 530.
    EXPECT_EQ(popUp->bounds(), (Rect{410, 100, 120, 100}));
}

TEST_F(WindowsTest, APopUpStandsBesideItsOwner)
{
    const Ref<platform::Component> owner = place(500, 300, 20, 20);
    const Ref<PopUpable> popUp = make<PopUpable>(block(250, 100));
    popUp->popUp();
    popUp->alignWith(owner.get());
    // Below the owner, whose lower edge is at 300 + 20.
    EXPECT_EQ(popUp->bounds(), (Rect{467, 320, 250, 100}));
    owner->move(100, 500);
    popUp->alignWith(owner.get());
    // Below the owner it would reach from 520 to 620, past the stage's 600, so it stands above:
    // 500 - 100 = 400.
    EXPECT_EQ(popUp->bounds(), (Rect{100, 400, 250, 100}));
    popUp->alignWith(owner.get(), true);
    EXPECT_EQ(popUp->y(), 467);
    harness.hover(790, 590);
    // Without an owner the pointer's place counts, here close to the lower right corner, and the
    // pop-up is still kept whole on the stage.
    popUp->alignWith();
    EXPECT_EQ(popUp->bounds(), (Rect{512, 467, 250, 100}));

    const Ref<PopUpable2> light = make<PopUpable2>(block(200, 100));
    light->popUp();
    owner->move(750, 560);
    light->alignWith(owner.get());
    // No room to the right or below, so the right edges meet at 770, which gives 770 - 200 = 570,
    // and the pop-up ends where the owner begins, at 560.
    EXPECT_EQ(light->bounds(), (Rect{570, 460, 200, 100}));
    light->alignWith(nullptr, false, {0, 2});
    // The pointer at (790, 590) stands in for the owner. The offset is added after the choice of
    // the side: 590 - 100 + 2 = 492.
    EXPECT_EQ(light->bounds(), (Rect{590, 492, 200, 100}));
}

TEST_F(WindowsTest, APressOutsideIsToldToWhoOpenedIt)
{
    const Ref<platform::Component> owner = place(0, 0, 50, 50);
    const Ref<PopUpable> popUp = make<PopUpable>(block(100, 100));
    popUp->setDowner(owner.get());
    int outside = 0, opened = 0, closed = 0;
    const auto count = [&](Name type, int& counter) {
        popUp->listen(type, Handler(popUp.get(), u"count", [&counter] { ++counter; }));
    };
    count(PopUpable::OUT_MOUSE_DOWN, outside);
    count(PopUpable::POP_UP, opened);
    count(PopUpable::POP_DOWN, closed);
    // Captures a plain pointer: a Ref held by the pop-up's own listener would keep the pop-up
    // alive for good. The focus index must already be set when POP_UP is sent.
    popUp->listen(PopUpable::POP_UP, Handler(popUp.get(), u"ready", [popUp = popUp.get()] {
                      EXPECT_EQ(popUp->getFocusIndex(), 1);
                  }));
    popUp->popUp();
    // A second call on an open pop-up sends no further POP_UP, as the count of 1 at the end shows;
    // popDown behaves alike.
    popUp->popUp();
    popUp->move(200, 200);

    // The first tap is inside the pop-up, the second on its owner. Neither is outside.
    harness.tap(250, 250);
    harness.tap(25, 25);
    EXPECT_EQ(outside, 0);
    // A press in a dialog that was opened from the owner isn't outside either.
    const Ref<TitleWindow2> window = WinManager::showWindow(owner.get(), false, Dialog::kClass);
    // Ties the dialog to the same owner, which is how a press in it is known to belong to the
    // pop-up.
    window->setDowner(owner.get());
    harness.step(500);
    harness.tap(*window);
    EXPECT_EQ(outside, 0);
    harness.tap(700, 500);
    EXPECT_EQ(outside, 1);
    // The pop-up only reports the press; closing is left to the listener.
    EXPECT_TRUE(popUp->popped());

    popUp->popDown();
    popUp->popDown();
    harness.tap(700, 500);
    EXPECT_EQ(outside, 1);
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(closed, 1);
}

TEST_F(WindowsTest, AMenuRunsWhatIsChosenAndCloses)
{
    const Ref<VSMenu> menu = make<VSMenu>();
    QString chosen;
    const auto choose = [&](const Value& argument) {
        chosen += argument.text().string();
        // The action runs while the menu is still open, so it can still ask the menu for things.
        EXPECT_TRUE(menu->popped());
    };
    menu->customItems = {{.label = u"First", .action = choose, .args = u"1"},
                         {.label = u"Second", .action = choose, .args = u"2", .isExecutable = false}};
    // Items exist only once the menu has been opened; before that the answer is empty.
    EXPECT_FALSE(menu->getMenuItem(u"First"));
    harness.hover(100, 100);
    menu->popUp();
    harness.settle();
    EXPECT_EQ(menu->x(), 100);

    const Ref<VSMenuItem> second = menu->getMenuItem(u"Second");
    const platform::Point place = second->localToStage({5, 5});
    harness.hover(place.x, place.y);
    EXPECT_EQ(second->style(u"backgroundColor"), second->style(u"rollOverBGColor"));
    harness.tapText(QStringLiteral("Second"));
    // An item that isn't executable lights up under the pointer, but a tap on it neither runs its
    // action nor closes the menu.
    EXPECT_TRUE(menu->popped());
    harness.tapText(QStringLiteral("First"));
    EXPECT_FALSE(menu->popped());
    EXPECT_EQ(chosen, u"1");
    menu->popUp();
    harness.tap(700, 500);
    EXPECT_FALSE(menu->popped());
    EXPECT_EQ(chosen, u"1");
}

TEST_F(WindowsTest, AnOpenMenuHasAllKeysAndLeavesTheFocusWhereItWas)
{
    const Ref<TextInput2> field = make<TextInput2>();
    harness.show(field);
    field->setFocus();
    QString chosen;
    const auto choose = [&](const Value& argument) { chosen += argument.text().string(); };
    const auto open = [&] {
        const Ref<VSMenu> menu = make<VSMenu>();
        menu->customItems = {{.label = u"First", .action = choose, .args = u"1"},
                             {.label = u"Second", .action = choose, .args = u"2", .isExecutable = false},
                             {.label = u"Third", .action = choose, .args = u"3"}};
        menu->popUp(field.get());
        harness.settle();
        return menu;
    };
    // Second can't be executed, so the arrows pass over it: down twice ends on Third. From no
    // choice at all, up goes to Third and up again to First. In the last case enter has no item to
    // run, and the menu stays open until escape.
    const std::pair<std::vector<int>, QString> cases[] = {
        {{key::down, key::enter}, QStringLiteral("1")},
        {{key::down, key::down, key::space}, QStringLiteral("3")},
        {{key::up, key::up, key::enter}, QStringLiteral("1")},
        {{key::down, key::end, key::enter}, QStringLiteral("3")},
        {{key::down, key::escape}, {}},
        {{key::del, key::tab, 'X', key::enter, key::escape}, {}},
    };
    for (const auto& [keys, expected] : cases) {
        // A new menu for each case, so that no chosen item is left over from the case before.
        const Ref<VSMenu> menu = open();
        for (const int code : keys)
            harness.key(code);
        EXPECT_FALSE(menu->popped());
        // Empties the text as it is compared, so that the next case starts from nothing.
        EXPECT_EQ(std::exchange(chosen, {}), expected);
    }
    EXPECT_TRUE(field->hasFocus());
    harness.type(QStringLiteral("a"));
    // Only the a arrives: the X and the other keys typed before went to the menus, and tab didn't
    // move the focus.
    EXPECT_EQ(field->text(), u"a");
}

TEST_F(WindowsTest, EscapeIsToldToTheOpenerUnlessSomethingInsideHasAUseForIt)
{
    const Ref<ComboBox2> combo = make<ComboBox2>();
    combo->setItems(listOf<Value>({u"a", u"b"}));
    const Ref<PopUpable> popUp = make<PopUpable>(combo);
    popUp->popUp();
    combo->setFocus();
    int told = 0;
    popUp->listen(PopUpable::ESCAPED, Handler(popUp.get(), u"count", [&] { ++told; }));
    combo->open();
    harness.key(key::escape);
    // The open list of the combo box uses up the first escape to close itself. The second finds
    // nothing open inside and reaches the pop-up.
    EXPECT_EQ(told, 0);
    harness.key(key::escape);
    EXPECT_EQ(told, 1);
}

TEST_F(WindowsTest, ALongMenuStartsAtTheTopAndScrollsWhateverTheZoom)
{
    const Ref<UIComponent2> sheet = make<UIComponent2>();
    sheet->setExplicitSize(100, 100);
    sheet->setScale(2);
    harness.show(sheet);
    const Ref<VSMenu> menu = make<VSMenu>();
    for (int i = 0; i < 60; ++i)
        menu->customItems.push_back({.label = u"Item " + textOf(i)});
    menu->popUp(sheet.get());
    harness.settle();
    harness.save(QStringLiteral("long-menu"));
    // The sheet is zoomed by 2, but its menu isn't.
    EXPECT_EQ(menu->scaleX(), 1);
    EXPECT_EQ(menu->y(), 0);
    EXPECT_LE(menu->height(), harness.stage().height());
    const Ref<VSMenuItem> last = menu->getMenuItem(u"Item 59");
    // The last item is there even while it lies below the stage; the wheel then has to bring its
    // lower edge into view.
    EXPECT_GT(last->localToStage({0, 0}).y, harness.stage().height());
    harness.wheel(menu->x() + 20, 100, -200);
    harness.settle();
    EXPECT_LT(last->localToStage({0, last->height()}).y, harness.stage().height());
}

TEST_F(WindowsTest, TheSecondMouseButtonOpensAMenuMadeForTheMoment)
{
    const Ref<UIComponent2> object = make<UIComponent2>();
    object->setExplicitSize(100, 100);
    harness.show(object);
    const Ref<ContextMenu> menu = make<ContextMenu>();
    object->setContextMenu(menu);
    int runs = 0;
    menu->listen(ContextMenu::MENU_SELECT, Handler(menu.get(), u"fill", [&, menu = menu.get()] {
                     const Ref<ContextMenuItem> item = make<ContextMenuItem>();
                     item->caption = GUITool::layoutMenu(u"Copy", u"Ctrl+C");
                     item->select = [&] { ++runs; };
                     // Replaces the items instead of adding to them, since the handler runs at
                     // every opening and Copy would otherwise pile up.
                     menu->customItems = {item};
                 }));
    harness.stage().pointer().contextMenu({50, 50});
    harness.settle();
    EXPECT_TRUE(harness.find(QStringLiteral("Ctrl+C")));
    harness.tapText(QStringLiteral("Copy"));
    EXPECT_EQ(runs, 1);
    EXPECT_FALSE(harness.find(QStringLiteral("Copy")));

    harness.stage().pointer().contextMenu({50, 50});
    harness.settle();
    harness.key(platform::key::escape);
    harness.settle();
    // Escape closes the menu without running the item, so the count stays at 1.
    EXPECT_FALSE(harness.find(QStringLiteral("Copy")));
    EXPECT_EQ(runs, 1);
}
