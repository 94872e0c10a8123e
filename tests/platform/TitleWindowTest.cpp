/*
 * Opens windows through PopUps and works them with the harness's pointer to see how they move,
 * close and pass on the focus. Each gets a button as its content, which can take the focus. The
 * Ref that open() returns keeps a window alive after PopUps::remove(), so its place can still be
 * read.
 */
#include "platform/control/button/Button.h"
#include "platform/control/window/PopUps.h"
#include "platform/control/window/TitleWindow.h"
#include "platform/display/FocusManager.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

class TitleWindowTest : public testing::Test
{
protected:
    Ref<TitleWindow> open(const Text& title)
    {
        const auto window = make<TitleWindow>();
        window->setTitle(title);
        const auto content = make<Button>(title);
        content->setExplicitSize(200, 100);
        window->addElement(content);
        PopUps::add(window);
        return window;
    }

    Harness h;
};

}  // namespace

TEST_F(TitleWindowTest, IsMovedByItsTitleAndStaysWithinReach)
{
    const auto window = open(u"Rename");
    // The window is at once as large as its content needs.
    EXPECT_GT(window->width(), 200);
    EXPECT_GT(window->height(), 140);
    PopUps::center(*window);
    const Point at = window->localToStage({20, 20});
    const double x = window->x();
    // The drag asks for 2000 pixels upwards, but the window stops at the top edge; sideways it
    // follows in full.
    h.drag(at, {at.x + 50, at.y - 2000});
    h.release();
    EXPECT_EQ(window->x(), x + 50);
    EXPECT_EQ(window->y(), 0);
    // Height 100 is below the title, in the content, so this drag moves nothing.
    h.drag({window->x() + 60, 100}, {0, 0});
    h.release();
    EXPECT_EQ(window->x(), x + 50);

    int closes = 0;
    window->listen(on::close, Handler(window.get(), u"close", [&] { ++closes; }));
    // The button only reports the wish to close. The window stays open until PopUps::remove() is
    // called.
    h.tap(*window->part(u"closeButton"));
    EXPECT_EQ(closes, 1);
    EXPECT_TRUE(PopUps::isOpen(*window));

    // The server closes the window while a finger is on it.
    h.press(window->x() + 60, 20);
    PopUps::remove(*window);
    h.moveTo(500, 500);
    h.release();
    EXPECT_EQ(window->x(), x + 50);
}

TEST_F(TitleWindowTest, TheOneInUseHasTheKeys)
{
    const auto field = make<Button>(u"Below");
    h.show(field, 0, 600);
    field->setFocus();
    const auto first = open(u"First"), second = open(u"Second");
    // Moved aside, it leaves (100, 100) to the first window.
    second->move(400, 0);
    Component* button = componentOf(second->elementAt(0));
    button->setFocus();
    EXPECT_TRUE(button->hasFocus());
    // Code can't take the focus from the window in use, though a tap on the field can, as shown
    // below.
    field->setFocus();
    EXPECT_TRUE(button->hasFocus());

    h.tap(100, 100);
    EXPECT_EQ(PopUps::all().back(), first);
    EXPECT_TRUE(componentOf(first->elementAt(0))->hasFocus());
    // While a window that isn't modal is open, the application can be used.
    h.tap(*field);
    EXPECT_TRUE(field->hasFocus());
    h.tap(100, 100);
    PopUps::remove(*first);
    PopUps::remove(*second);
    EXPECT_TRUE(field->hasFocus());
}
