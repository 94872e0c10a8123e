#include "platform/app/Application.h"

#include "platform/app/SingleStart.h"
#include "platform/app/Window.h"
#include "platform/base/Clock.h"
#include "platform/base/Guard.h"
#include "platform/base/TimerQueue.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"
#include "platform/store/SecureStore.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>

#include <QGuiApplication>
#include <QScreen>
#include <QSysInfo>

namespace platform {

namespace {

// Without a display, Qt would end the program with a page of advice.
void tellMissingDisplay(QtMsgType type, const QMessageLogContext&, const QString&)
{
    if (type != QtFatalMsg)
        return;
    std::fputs("There is no display to show the program on.\n", stderr);
    std::fflush(stderr);
    std::_Exit(1);
}

std::unique_ptr<QGuiApplication> connectToDisplay(int& argc, char** argv, const Program& program)
{
    // The stores lie in a folder of this name, whatever the program's file is called.
    QCoreApplication::setApplicationName(program.name.string());
    QCoreApplication::setApplicationVersion(program.version.string());
    // One pixel of the stage is one pixel of the screen.
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    QCoreApplication::setAttribute(Qt::AA_SynthesizeMouseForUnhandledTouchEvents, false);
    const QtMessageHandler before = qInstallMessageHandler(tellMissingDisplay);
    auto application = std::make_unique<QGuiApplication>(argc, argv);
    qInstallMessageHandler(before);
    return application;
}

Readings readDevice(const Program& program)
{
    const QScreen* screen = QGuiApplication::primaryScreen();
    const QSizeF size = screen ? QSizeF(screen->size()) * screen->devicePixelRatio() : QSizeF();
    return {.version = program.version,
            .systemName = Text(QSysInfo::prettyProductName()),
            .isIOS = QSysInfo::productType() == u"ios",
            .screenSize = {size.width(), size.height()}};
}

}  // namespace

// What exists while the window is open.
class Application::Running
{
public:
    explicit Running(const Program& program) : program_(program), window_(*stage_)
    {
        window_.setTitle(program.name.string());
        if (program.growsWhole)
            window_.enlargeStage();
        if (program.splash) {
            showSplash(program.splash());
            window_.onFirstPicture([this] { makeRoot(); });
        } else {
            makeRoot();
        }
        window_.showFirst(program.size);
    }

    void bringToFront()
    {
        // One that is minimised can't be raised.
        window_.setWindowStates(window_.windowStates() & ~Qt::WindowMinimized);
        window_.raise();
        window_.requestActivate();
    }
    Stage& stage() { return *stage_; }

private:
    void showSplash(const Ref<Component>& splash)
    {
        stage_->application().setVisible(false);
        splash->listen(on::complete, Handler(stage_.get(), u"splash", [this, shown = splash.get()] {
                           stage_->splash().removeChild(shown);
                           stage_->application().setVisible(true);
                       }));
        stage_->splash().addChild(splash);
    }

    void makeRoot()
    {
        const Ref<Component> root = program_.root();
        root->setPercentWidth(100);
        root->setPercentHeight(100);
        stage_->application().addElement(root);
        Application::current().hasRoot_ = true;
        Application::current().invoke(std::exchange(Application::current().waitingAddress_, {}));
    }

    const Program& program_;
    Ref<Stage> stage_ = make<Stage>();
    Window window_;
};

Application& Application::current()
{
    static const Ref<Application>& instance = *new Ref<Application>(make<Application>());
    return *instance;
}

int Application::run(int& argc, char** argv, const Program& program)
{
    const auto qt = connectToDisplay(argc, argv, program);
    const Text address = argc > 1 ? Text(QString::fromLocal8Bit(argv[1])) : Text();
    // Whoever else works on this machine can read a program's arguments while it runs, and a link may hold a
    // session.
    if (argc > 1)
        std::memset(argv[1], 0, std::strlen(argv[1]));
    SingleStart start(program.name);
    if (start.handOver(address))
        return 0;

    readings_ = readDevice(program);
    waitingAddress_ = address;
    // A second start must find this one before it touches what is stored.
    std::optional<Running> running;
    start.listen([&](const Text& handedOver) {
        if (running)
            running->bringToFront();
        invoke(handedOver);
    });
    // The key store may first ask the user to unlock it. If there were a window already, others would want
    // the store meanwhile.
    SecureStore::own();
    running.emplace(program);
    QObject::connect(qt.get(), &QGuiApplication::applicationStateChanged, qt.get(),
                     [&](Qt::ApplicationState state) {
                         stateChanged(state == Qt::ApplicationHidden || state == Qt::ApplicationSuspended);
                     });
    QObject::connect(qt.get(), &QCoreApplication::aboutToQuit, qt.get(), [this] { send(on::aboutToExit); });
    const int code = QCoreApplication::exec();
    // The last objects, and their timers, end only after the event loop.
    TimerQueue::instance().useEventLoop(false);
    return code;
}

void Application::exit()
{
    if (exit_)
        exit_();
    else
        QMetaObject::invokeMethod(qApp, &QCoreApplication::quit, Qt::QueuedConnection);
}

void Application::invoke(const Text& address)
{
    if (!address.isFilled())
        return;
    if (!hasRoot_) {
        waitingAddress_ = address;
        return;
    }
    const Ref<Event> event = make<Event>(on::invoked);
    event->data = address;
    send(event);
}

void Application::stateChanged(bool isHidden)
{
    if (isHidden_ == isHidden)
        return;
    isHidden_ = isHidden;
    send(isHidden ? on::hidden : on::shown);
    // The system doesn't report the home button, only that the program is hidden.
    if (isHidden && Stage::current())
        Stage::current()->pressButton(Stage::Button::home);
}

}  // namespace platform
