#include "platform/app/SingleStart.h"
#include "platform/app/Window.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/InputEvents.h"
#include "platform/display/Pointer.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "platform/text/TextField.h"

#include <gtest/gtest.h>

#include <QAccessible>
#include <QGuiApplication>
#include <QInputMethod>
#include <QInputMethodEvent>
#include <QMouseEvent>
#include <QPointingDevice>
#include <QScreen>
#include <QTouchEvent>

using namespace Qt::StringLiterals;
using namespace platform;

namespace {

// Sends what the system would send to the window, and notes what reaches the stage.
class WindowTest : public testing::Test
{
protected:
    WindowTest()
    {
        stage->resize(400, 300);
        for (const Name type : {on::press, on::move, on::release, on::wheel, on::contextMenu, on::pinch})
            stage->listen(type, Handler(stage.get(), u"log", [this](Event& event) {
                              auto& pointer = dynamic_cast<PointerEvent&>(event);
                              if (!pointer.madeUp)
                                  log += event.type.text().string() +
                                         QString::asprintf(" %g,%g ", pointer.stage.x, pointer.stage.y);
                          }));
    }

    void touch(QEventPoint::State state, double x, double y, int id = 0)
    {
        const QEventPoint point(id, state, {x, y}, {x, y});
        QTouchEvent event(QEvent::TouchUpdate, &screen, {}, {point});
        QGuiApplication::sendEvent(&window, &event);
    }
    void mouse(QEvent::Type type, double x, double y, Qt::MouseButton button, const QPointingDevice* device)
    {
        QMouseEvent event(type, {x, y}, {x, y}, button, button, {}, device);
        QGuiApplication::sendEvent(&window, &event);
    }
    std::string taken() { return std::exchange(log, {}).toStdString(); }

    const Ref<Stage> stage = make<Stage>();
    Window window{*stage};
    QPointingDevice screen{u"glass"_s,
                           1,
                           QInputDevice::DeviceType::TouchScreen,
                           QPointingDevice::PointerType::Finger,
                           QInputDevice::Capability::Position,
                           5,
                           0};
    QString log;
};

}  // namespace

TEST_F(WindowTest, AFingerThatHardlyMovesStaysAtItsPress)
{
    using enum QEventPoint::State;
    touch(Pressed, 100, 100);
    touch(Updated, 109, 101);
    touch(Released, 102, 109);
    EXPECT_EQ(taken(), "press 100,100 release 100,100 ");

    touch(Pressed, 100, 100);
    touch(Updated, 110, 100);
    // Once the finger has moved, it also counts when it comes back to the press.
    touch(Updated, 101, 100);
    touch(Released, 101, 100);
    EXPECT_EQ(taken(), "press 100,100 move 110,100 move 101,100 release 101,100 ");
}

TEST_F(WindowTest, ASecondFingerPinchesAndAThirdDoesNothing)
{
    using enum QEventPoint::State;
    touch(Pressed, 100, 100, 4);
    touch(Pressed, 200, 100, 7);
    touch(Pressed, 10, 10, 9);
    touch(Updated, 250, 100, 7);
    touch(Released, 10, 10, 9);
    touch(Released, 250, 100, 7);
    touch(Released, 100, 100, 4);
    EXPECT_EQ(taken(), "press 100,100 pinch 175,100 pinch 175,100 release 100,100 ");

    // The finger that came first is lifted and comes back.
    touch(Pressed, 100, 100, 4);
    touch(Pressed, 200, 100, 7);
    touch(Updated, 250, 100, 7);
    touch(Released, 100, 100, 4);
    taken();
    touch(Pressed, 100, 100, 4);
    touch(Updated, 300, 100, 7);
    EXPECT_EQ(taken(), "press 250,100 move 300,100 pinch 200,100 ");
}

// Under X, the system takes a gesture of its own away as if each finger had been lifted.
TEST_F(WindowTest, ThreeFingersDontTap)
{
    using enum QEventPoint::State;
    int taps = 0;
    stage->listen(on::tap, Handler(stage.get(), u"count", [&](Event&) { ++taps; }));
    const auto lift = [&](std::initializer_list<int> fingers) {
        for (const int finger : fingers)
            touch(Pressed, 100, 100 * finger, finger);
        for (const int finger : fingers)
            touch(Released, 100, 100 * finger, finger);
    };
    lift({1, 2, 3});
    EXPECT_EQ(taps, 0);
    lift({1, 2});
    EXPECT_EQ(taps, 2);
}

TEST_F(WindowTest, ItLeavesRoomForItsTitleBar)
{
    const QSize room = window.screen()->availableSize();
    window.showFirst({room.width() * 2.0, room.height() * 2.0});
    for (int i = 0; i < 3; ++i)
        QGuiApplication::processEvents();
    ASSERT_GT(window.frameMargins().top(), 0);
    EXPECT_EQ(window.frameGeometry().size(), room);
}

TEST_F(WindowTest, ItStaysOpenWhileSomebodyTakesThePressOfItsButton)
{
    bool stays = true;
    stage->onButton(Stage::Button::close, stage.get(), [&] { return stays; });
    window.create();
    EXPECT_FALSE(window.close());
    stays = false;
    EXPECT_TRUE(window.close());
}

TEST_F(WindowTest, AnEnlargedStageIsHitWhereItShows)
{
    stage->renderer().setScale(2);
    window.resize(401, 300);
    window.showFirst({401, 300});
    EXPECT_EQ(stage->width(), 201);
    EXPECT_EQ(stage->renderer().picture().width(), 402);
    mouse(QEvent::MouseButtonPress, 100, 60, Qt::LeftButton, QPointingDevice::primaryPointingDevice());
    EXPECT_EQ(taken(), "press 50,30 ");
}

TEST_F(WindowTest, OnAFinerScreenAllStaysAsLargeAndIsHitWhereItShows)
{
    window.showFirst({400, 300});
    window.setScreen(QGuiApplication::screens().at(1));
    window.resize(800, 600);
    QGuiApplication::processEvents();
    Frames::run();
    EXPECT_EQ(stage->width(), 400);
    EXPECT_EQ(stage->renderer().picture().width(), 800);
    mouse(QEvent::MouseButtonPress, 200, 120, Qt::LeftButton, QPointingDevice::primaryPointingDevice());
    EXPECT_EQ(taken(), "press 100,60 ");
}

TEST_F(WindowTest, MouseEventsMadeFromTouchesDontCount)
{
    const QPointingDevice* mouseDevice = QPointingDevice::primaryPointingDevice();
    mouse(QEvent::MouseButtonPress, 5, 5, Qt::LeftButton, &screen);
    mouse(QEvent::MouseButtonRelease, 5, 5, Qt::LeftButton, &screen);
    EXPECT_EQ(taken(), "");

    // The second press of a double click is told twice.
    mouse(QEvent::MouseButtonPress, 5, 5, Qt::LeftButton, mouseDevice);
    mouse(QEvent::MouseButtonDblClick, 5, 5, Qt::LeftButton, mouseDevice);
    mouse(QEvent::MouseButtonRelease, 5, 5, Qt::LeftButton, mouseDevice);
    mouse(QEvent::MouseButtonPress, 6, 6, Qt::RightButton, mouseDevice);
    EXPECT_EQ(taken(), "press 5,5 release 5,5 contextMenu 6,6 ");
}

TEST_F(WindowTest, ALostWindowEndsTheTouch)
{
    touch(QEventPoint::State::Pressed, 100, 100);
    bool isCancelled = false;
    stage->listen(on::release, Handler(stage.get(), u"end", [&](Event& event) {
                      isCancelled = dynamic_cast<PointerEvent&>(event).cancelledTouch;
                  }));
    QFocusEvent event(QEvent::FocusOut);
    QGuiApplication::sendEvent(&window, &event);
    EXPECT_TRUE(isCancelled);
    touch(QEventPoint::State::Released, 100, 100);
    EXPECT_EQ(taken(), "press 100,100 release 100,100 ");
}

TEST_F(WindowTest, TheSoftKeyboardMovesThePictureUpUntilTheCaretShows)
{
    const auto field = make<TextField>();
    field->setEditable(true);
    field->setActualSize(100, 20);
    field->move(10, 270);
    stage->application().addChild(field);
    window.coverFrom(200);
    touch(QEventPoint::State::Pressed, 5, 5);
    touch(QEventPoint::State::Released, 5, 5);
    EXPECT_EQ(taken(), "press 5,5 release 5,5 ");

    field->setFocus();
    window.coverFrom(200);
    touch(QEventPoint::State::Pressed, 5, 5);
    const double lift = stage->pointer().place().y - 5;
    EXPECT_LE(field->localToStage({0, field->caretRect().bottom()}).y - lift, 200);
    EXPECT_LE(lift, 100);

    // While a finger is down, the picture doesn't move.
    window.coverFrom(kNaN);
    touch(QEventPoint::State::Released, 5, 5);
    EXPECT_EQ(stage->pointer().place(), (Point{5, 5 + lift}));
    touch(QEventPoint::State::Pressed, 5, 5);
    EXPECT_EQ(stage->pointer().place(), (Point{5, 5}));
}

// Dead keys and input methods depend on it.
TEST_F(WindowTest, TheSystemLearnsWhetherTheFocusTakesText)
{
    struct Learner : QObject
    {
        bool eventFilter(QObject*, QEvent* event) override
        {
            const auto* query = dynamic_cast<QInputMethodQueryEvent*>(event);
            if (query && query->queries() & Qt::ImEnabled)
                takesText = Keyboard::receiver() != nullptr;
            return false;
        }
        bool takesText = false;
    } system;
    window.showFirst({400, 300});
    window.requestActivate();
    for (int i = 0; i < 3; ++i)
        QGuiApplication::processEvents();
    ASSERT_EQ(QGuiApplication::focusObject(), &window);
    window.installEventFilter(&system);
    const auto field = make<TextField>();
    field->setEditable(true);
    stage->application().addElement(field);
    field->setFocus();
    EXPECT_TRUE(system.takesText);
    // An input method opens its list there.
    EXPECT_TRUE(QGuiApplication::inputMethod()->cursorRectangle().toRect().isValid());
    field->setEditable(false);
    EXPECT_FALSE(system.takesText);
}

TEST_F(WindowTest, AnInputMethodComposesReplacesAndErases)
{
    const auto field = make<TextField>();
    field->setEditable(true);
    field->setExplicitSize(200, 30);
    stage->application().addElement(field);
    field->setFocus();
    const auto send = [&](const QString& composed, const QString& committed, int from = 0, int length = 0,
                          const QList<QInputMethodEvent::Attribute>& attributes = {}) {
        QInputMethodEvent event(composed, attributes);
        event.setCommitString(committed, from, length);
        QGuiApplication::sendEvent(&window, &event);
        return field->text().utf8() + " " + std::to_string(field->caret());
    };
    EXPECT_EQ(send(u"\u1112\u1161"_s, {}), " 0");
    EXPECT_EQ(send({}, u"\uD558\uB298"_s), "\uD558\uB298 2");
    EXPECT_EQ(send({}, {}, -1, 1), "\uD558 1");
    EXPECT_EQ(send({}, u"\uD55C\uAD6D"_s, -1, 1), "\uD55C\uAD6D 2");
    // A word is composed anew, and erased.
    EXPECT_EQ(send(u"\uD55C"_s, {}, -2, 2), " 0");
    EXPECT_EQ(send({}, {}), " 0");

    EXPECT_EQ(send({}, u"teh end"_s), "teh end 7");
    EXPECT_EQ(send({}, u"the"_s, -7, 3), "the end 3");
    EXPECT_EQ(send({}, {}, 0, 1), "theend 3");

    // The caret is moved, and a selected word typed over.
    const auto selected = [](int start, int length) {
        return QList<QInputMethodEvent::Attribute>{{QInputMethodEvent::Selection, start, length}};
    };
    EXPECT_EQ(send({}, {}, 0, 0, selected(6, 0)), "theend 6");
    EXPECT_EQ(send({}, u"s"_s, 0, 0, selected(2, 0)), "theends 2");
    EXPECT_EQ(send({}, {}, 0, 0, selected(3, 4)), "theends 7");
    EXPECT_EQ(send(u"i"_s, {}), "the 3");
    EXPECT_EQ(send({}, {}), "the 3");

    // Keys move the caret through what was composed.
    EXPECT_EQ(send(u"ab"_s, {}), "the 3");
    Keyboard::press(key::left, u'\0', {});
    Keyboard::release(key::left, u'\0', {});
    EXPECT_EQ(send({}, u"r"_s), "thearb 5");

    // An input method isn't told where it is in a password, but that there is something to erase.
    field->setMasked(true);
    EXPECT_EQ(send({}, u"x"_s, 0, 0, selected(1, 0)), "thearxb 6");
    QInputMethodQueryEvent query(Qt::ImTextBeforeCursor | Qt::ImTextAfterCursor);
    QGuiApplication::sendEvent(&window, &query);
    EXPECT_EQ(query.value(Qt::ImTextBeforeCursor).toString(), u"******"_s);
    EXPECT_TRUE(query.value(Qt::ImTextAfterCursor).isValid());
    field->selectAll();
    EXPECT_EQ(send({}, {}, -1, 1), " 0");

    // Some input methods commit by themselves what they are told to forget.
    field->setMasked(false);
    field->setText({});
    field->listen(on::propertyChange, Handler(field.get(), u"forget", [&](Event&) {
                      if (field->isBlank())
                          send({}, u"fen"_s);
                  }));
    send(u"fen"_s, {});
    touch(QEventPoint::State::Pressed, 300, 200);
    EXPECT_EQ(field->text(), u"fen");
}

TEST_F(WindowTest, AScreenReaderHearsWhatIsSaid)
{
    Announcer announcer(window);
#if QT_VERSION >= QT_VERSION_CHECK(6, 8, 0)
    static QString said;
    QAccessible::installUpdateHandler([](QAccessibleEvent* event) {
        if (event->type() == QAccessible::Announcement)
            said += static_cast<QAccessibleAnnouncementEvent*>(event)->message();
    });
    announcer.read(u"Saved", u"To the server");
    QAccessible::installUpdateHandler(nullptr);
    EXPECT_EQ(said.toStdString(), "Saved. To the server");
#else
    announcer.read(u"Saved", u"To the server");
    QAccessibleInterface* seen = QAccessible::queryAccessibleInterface(&window);
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->role(), QAccessible::Notification);
    EXPECT_EQ(seen->text(QAccessible::Name).toStdString(), "Saved");
    EXPECT_EQ(seen->text(QAccessible::Description).toStdString(), "To the server");
#endif
    // No screen reader is active here.
    EXPECT_FALSE(ScreenReader::isOn());
}

#if QT_VERSION >= QT_VERSION_CHECK(6, 8, 0)
// It says each key that is pressed, unless a field for passwords has the focus.
TEST_F(WindowTest, AScreenReaderLearnsThatAPasswordIsTyped)
{
    const Ref<TextField> field = make<TextField>();
    stage->addChild(field);
    field->setEditable(true);
    field->setMasked(true);
    static std::string focus;
    QAccessible::installUpdateHandler([](QAccessibleEvent* event) {
        if (event->type() == QAccessible::Focus)
            focus += event->accessibleInterface()->state().passwordEdit ? "password " : "window ";
    });
    field->setFocus();
    FocusManager::clearFocus();
    QAccessible::installUpdateHandler(nullptr);
    EXPECT_EQ(focus, "password window ");
}
#endif

TEST(SingleStartTest, ASecondStartHandsItsAddressToTheFirst)
{
    const Text name = u"Start test";
    EXPECT_FALSE(SingleStart(name).handOver(u"x"));

    SingleStart first(name);
    std::vector<Text> received;
    // With what lets a window come to the front, where the system asks for that.
    const char* token = "XDG_ACTIVATION_TOKEN";
    first.listen(
        [&](const Text& address) { received.push_back(address + u" " + Text(qEnvironmentVariable(token))); });
    qputenv(token, "click");
    EXPECT_TRUE(SingleStart(name).handOver(u"scheme://?a=ü"));
    qunsetenv(token);
    EXPECT_TRUE(SingleStart(name).handOver({}));
    for (int i = 0; i < 100 && received.size() < 2; ++i)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 100);
    EXPECT_EQ(received, (std::vector<Text>{u"scheme://?a=ü click", u" "}));
}
