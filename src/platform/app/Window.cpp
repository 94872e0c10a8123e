#include "platform/app/Window.h"

#include "platform/control/pane/Scroller.h"
#include "platform/display/Component.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"

#include <QCursor>
#include <QGuiApplication>
#include <QInputDevice>
#include <QInputMethod>
#include <QInputMethodEvent>
#include <QPainter>
#include <QScreen>

namespace platform {

namespace {

constexpr double kLinesPerNotch = 3;
constexpr int kUnitsPerNotch = 120;
// In dp. The frame of a field ends there.
constexpr double kRoomBelowCaret = 12;
constexpr double kHoldTime = 500;  // ms

ModifierKeys modifiers(const QInputEvent& event)
{
    return {bool(event.modifiers() & Qt::ControlModifier), bool(event.modifiers() & Qt::ShiftModifier),
            bool(event.modifiers() & Qt::AltModifier)};
}

// Whether the system made this mouse event from a touch. The touch itself came before it.
bool isFromTouch(const QMouseEvent& event)
{
    return event.device() && event.device()->type() == QInputDevice::DeviceType::TouchScreen;
}

// How much larger than usual the user wants to see everything: some systems enlarge each window's pixels,
// others ask for larger texts.
double userScale(const QWindow& window)
{
    constexpr double kUsual = 96;
    return window.devicePixelRatio() * std::max(1.0, window.screen()->logicalDotsPerInch() / kUsual);
}

// The caret of the field with the focus, on the stage.
Rect caretOnStage()
{
    const TextReceiver* receiver = Keyboard::receiver();
    const Component* field = FocusManager::focused();
    return receiver && field ? mapped(field->toStage(), receiver->caretRect()) : Rect{};
}

// Places are counted from the beginning of the text. Of a masked one, no input method knows them.
void selectText(int start, int length)
{
    TextReceiver* receiver = Keyboard::receiver();
    const auto ask = [&](Qt::InputMethodQuery query) { return receiver->inputAnswer(query).toInt(); };
    if (receiver && !(ask(Qt::ImHints) & Qt::ImhHiddenText))
        receiver->aimText(start - ask(Qt::ImCursorPosition), length);
}

void scrollToCaret()
{
    if (const TextReceiver* receiver = Keyboard::receiver())
        scrollIntoSight(*FocusManager::focused(), receiver->caretRect());
}

}  // namespace

Window::Window(Stage& stage) : stage_(stage), userScale_(userScale(*this))
{
    // Both values are given in the window's own pixels.
    stage_.setScreen(screen()->physicalDotsPerInch() * devicePixelRatio(), userScale_);
    // This waits until the window's own pixels are those of the other screen.
    connect(this, &QWindow::screenChanged, this, &Window::followScale, Qt::QueuedConnection);
    stage_.renderer().onPainted([this](const QRegion& changed) { show(changed); });
    // Done later, since a cursor is often removed only to be set again.
    Cursors::onChange([this] { QMetaObject::invokeMethod(this, &Window::showCursor, Qt::QueuedConnection); });
    connect(QGuiApplication::inputMethod(), &QInputMethod::keyboardRectangleChanged, this, [this] {
        const QRectF keyboard = QGuiApplication::inputMethod()->keyboardRectangle();
        coverFrom(keyboard.isEmpty() ? kNaN : keyboard.top());
    });
}

Window::~Window()
{
    stage_.renderer().onPainted(nullptr);
    Cursors::onChange(nullptr);
}

// On another screen, or at another scale of the same one, everything stays as large to the eye.
void Window::followScale()
{
    if (!screen())
        return;
    const double now = userScale(*this);
    stage_.renderer().setScale(stage_.renderer().scale() * now / std::exchange(userScale_, now));
    Renderer::damage(stage_);
    Frames::wake();
    const Size stage = stageSize(size());
    stage_.resize(stage.width, stage.height);
}

void Window::enlargeStage()
{
    const double scale = userScale(*this);
    stage_.renderer().setScale(scale);
    stage_.setScreen(screen()->physicalDotsPerInch() * devicePixelRatio() / scale, 1);
}

void Window::showFirst(Size size)
{
    // With a larger scale the window must be larger, as far as the screen has room.
    const double ratio = devicePixelRatio();
    const QSizeF wanted = QSizeF(size.width, size.height) * (userScale(*this) / ratio);
    resize(wanted.toSize().boundedTo(screen()->availableSize()));
    const Size stage = stageSize(QWindow::size());
    stage_.resize(stage.width, stage.height);
    Frames::run();
    firstPicture_ = [this, run = std::exchange(firstPicture_, nullptr)] {
        // Only now does the system know how much room the title bar takes. On a phone there is none.
        if (const QMargins frame = frameMargins(); frame.top() > 0)
            resize(this->size().boundedTo(screen()->availableSize().shrunkBy(frame)));
        if (run)
            run();
    };
    QRasterWindow::show();
}

Point Window::toStage(QPointF place) const
{
    const double ratio = devicePixelRatio();
    const double scale = stage_.renderer().scale();
    return {place.x() * ratio / scale, (place.y() * ratio + lift_) / scale};
}

// Pixels that are cut at the end are better than a gap.
Size Window::stageSize(QSize window) const
{
    const double ratio = devicePixelRatio(), scale = stage_.renderer().scale();
    return {std::ceil(std::round(window.width() * ratio) / scale),
            std::ceil(std::round(window.height() * ratio) / scale)};
}

QRect Window::toWindow(const QRect& pixels) const
{
    const double ratio = devicePixelRatio();
    const QRectF rect = pixels.translated(0, -lift_);
    return QRectF(rect.topLeft() / ratio, rect.size() / ratio).toAlignedRect();
}

void Window::show(const QRegion& changed)
{
    for (const QRect& rect : changed)
        update(toWindow(rect));
    // The painting may have moved the caret.
    if (Keyboard::isSoftKeyboardShown() || lift_ != 0)
        liftPicture();
    if (!Keyboard::isSoftKeyboardShown())
        return;
    QGuiApplication::inputMethod()->update(Qt::ImQueryInput);
    // Whoever types sees it, but may also scroll elsewhere.
    const TextReceiver* receiver = Keyboard::receiver();
    const Rect caret = receiver ? receiver->caretRect() : Rect();
    if (std::exchange(caret_, caret) != caret && !stage_.pointer().isDown())
        nextFrame({&stage_, &scrollToCaret});
}

void Window::showCursor()
{
    if (std::exchange(cursor_, Cursors::look()) == Cursors::look())
        return;
    // In the window's own pixels. Those of the stage are finer on a dense screen, unless it is enlarged.
    const double scale = std::max(1.0, stage_.renderer().scale() / devicePixelRatio());
    QImage image = cursor_.image(devicePixelRatio() * scale);
    if (image.isNull())
        return unsetCursor();
    image.setDevicePixelRatio(devicePixelRatio());
    setCursor(
        QCursor(QPixmap::fromImage(image), int(-cursor_.offset.x * scale), int(-cursor_.offset.y * scale)));
}

void Window::coverFrom(double top)
{
    coveredFrom_ = top;
    liftPicture();
}

void Window::liftPicture()
{
    // While a finger is down, what lies under it must not move.
    if (stage_.pointer().isDown())
        return;
    int lift = 0;
    if (!std::isnan(coveredFrom_) && Keyboard::receiver()) {
        const double free = coveredFrom_ * devicePixelRatio();
        const double scale = stage_.renderer().scale();
        const double room = kRoomBelowCaret * stage_.densityScale();
        const double covered = (caretOnStage().bottom() + room) * scale - free;
        lift = int(std::ceil(std::clamp(covered, 0.0, std::max(0.0, stage_.height() * scale - free))));
    }
    if (lift == lift_)
        return;
    lift_ = lift;
    update();
}

void Window::paintEvent(QPaintEvent* event)
{
    QPainter painter(this);
    painter.setClipRegion(event->region());
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    const double ratio = devicePixelRatio();
    painter.scale(1 / ratio, 1 / ratio);
    const QImage& picture = stage_.renderer().picture();
    painter.drawImage(0, -lift_, picture);
    const int end = picture.height() - lift_;
    if (const int height = int(std::ceil(this->height() * ratio)); end < height)
        painter.fillRect(0, end, int(std::ceil(width() * ratio)), height - end, Qt::white);
    if (firstPicture_)
        QMetaObject::invokeMethod(this, std::exchange(firstPicture_, nullptr), Qt::QueuedConnection);
}

void Window::resizeEvent(QResizeEvent* event)
{
    const Size stage = stageSize(event->size());
    stage_.resize(stage.width, stage.height);
    // The system may have resized the window to make room for its keyboard.
    nextFrame({&stage_, &scrollToCaret});
}

bool Window::event(QEvent* event)
{
    switch (event->type()) {
        case QEvent::Leave:
            stage_.pointer().leftWindow();
            break;
        case QEvent::Close:
            if (!stage_.pressButton(Stage::Button::close))
                break;
            event->ignore();
            return true;
        case QEvent::InputMethod:
            compose(static_cast<QInputMethodEvent&>(*event));
            return true;
        case QEvent::InputMethodQuery:
            answer(static_cast<QInputMethodQueryEvent&>(*event));
            return true;
#if QT_VERSION >= QT_VERSION_CHECK(6, 6, 0)
        // Wayland tells a scale such as 125 % only once there is a window.
        case QEvent::DevicePixelRatioChange:
            followScale();
            break;
#endif
        default:
            break;
    }
    return QRasterWindow::event(event);
}

void Window::mousePressEvent(QMouseEvent* event)
{
    if (isFromTouch(*event))
        return;
    if (event->button() == Qt::LeftButton)
        stage_.pointer().press(toStage(event->position()), Pointer::Source::mouse, modifiers(*event),
                               double(event->timestamp()));
    else if (event->button() == Qt::RightButton)
        stage_.pointer().contextMenu(toStage(event->position()), modifiers(*event));
}

void Window::mouseMoveEvent(QMouseEvent* event)
{
    if (!isFromTouch(*event))
        stage_.pointer().moveTo(toStage(event->position()), Pointer::Source::mouse, modifiers(*event),
                                double(event->timestamp()));
}

void Window::mouseReleaseEvent(QMouseEvent* event)
{
    if (!isFromTouch(*event) && event->button() == Qt::LeftButton)
        stage_.pointer().release(toStage(event->position()), Pointer::Source::mouse, modifiers(*event),
                                 double(event->timestamp()));
}

void Window::wheelEvent(QWheelEvent* event)
{
    const double lines = event->angleDelta().y() * kLinesPerNotch / kUnitsPerNotch;
    if (lines != 0)
        stage_.pointer().wheel(toStage(event->position()), lines, modifiers(*event));
}

void Window::touchEvent(QTouchEvent* event)
{
    event->accept();
    if (event->type() == QEvent::TouchCancel) {
        first_ = second_ = -1;
        stage_.pointer().cancel();
        return;
    }
    for (const QEventPoint& point : event->points())
        finger(point, double(event->timestamp()));
    stage_.pointer().fingersMoved();
    liftPicture();
}

// The first finger is the pointer, and a second one makes a pinch. A third one only ends the tap.
void Window::finger(const QEventPoint& point, double time)
{
    Pointer& pointer = stage_.pointer();
    const Point at = toStage(mapFromGlobal(point.globalPosition()));
    const bool isDown = point.state() != QEventPoint::State::Released;
    if (point.state() == QEventPoint::State::Pressed) {
        fingerDown(point.id(), at, time);
    } else if (point.id() == first_) {
        if (isDown)
            return pointer.moveTo(at, Pointer::Source::touch, {}, time);
        first_ = -1;
        pointer.release(at, Pointer::Source::touch, {}, time);
        secondTakesOver(time);
    } else if (point.id() == second_) {
        secondPlace_ = at;
        if (isDown)
            return pointer.secondFingerMove(at);
        second_ = -1;
        pointer.secondFingerUp(at);
    }
}

void Window::fingerDown(int id, Point at, double time)
{
    Pointer& pointer = stage_.pointer();
    // A thumb that has rested this long only holds the device.
    if (first_ >= 0 && second_ < 0 && pointer.isResting() && time - firstDown_ >= kHoldTime) {
        first_ = -1;
        pointer.cancel();
    }
    // One finger has stayed after a pinch, and another one comes back.
    if (first_ < 0 && second_ >= 0) {
        first_ = std::exchange(second_, -1);
        firstDown_ = time;
        pointer.press(secondPlace_, Pointer::Source::touch, {}, time);
        pointer.dropTap();
    }
    if (first_ < 0) {
        first_ = id;
        firstDown_ = time;
        pointer.press(at, Pointer::Source::touch, {}, time);
    } else if (second_ < 0) {
        second_ = id;
        secondPress_ = secondPlace_ = at;
        secondTarget_ = pointer.target(at);
        pointer.secondFingerDown(at);
    } else {
        // Nobody taps with three fingers. It is a gesture of the system, which X ends as if they were lifted.
        pointer.dropTap();
        secondTarget_ = nullptr;
    }
}

// When two thumbs tap in quick succession, the second one makes a tap of its own, unless something else lies
// under it by now.
void Window::secondTakesOver(double time)
{
    Pointer& pointer = stage_.pointer();
    const Point way = secondPlace_ - secondPress_;
    if (second_ < 0 || pointer.hasPinched() || std::hypot(way.x, way.y) >= pointer.slipLimit() ||
        secondTarget_ != pointer.target(secondPress_))
        return;
    first_ = std::exchange(second_, -1);
    firstDown_ = time;
    pointer.press(secondPress_, Pointer::Source::touch, {}, time);
}

void Window::keyPressEvent(QKeyEvent* event)
{
    Keyboard::handle(*event);
}

void Window::keyReleaseEvent(QKeyEvent* event)
{
    Keyboard::handle(*event);
}

void Window::focusOutEvent(QFocusEvent*)
{
    first_ = second_ = -1;
    stage_.pointer().cancel();
    Keyboard::forgetHeldKeys();
    stage_.send(on::lostFocus);
}

void Window::compose(const QInputMethodEvent& event)
{
    TextReceiver* receiver = Keyboard::receiver();
    const int start = event.replacementStart();
    const bool replaces = receiver && event.replacementLength() > 0;
    if (replaces)
        receiver->aimText(start, event.replacementLength());
    if (!event.commitString().isEmpty()) {
        Keyboard::commit(Text(event.commitString()));
    } else if (replaces) {
        // Soft keyboards erase in this way, and take up words to compose them anew.
        const int code = start < 0 ? key::backspace : key::del;
        Keyboard::press(code, u'\0', {});
        Keyboard::release(code, u'\0', {});
    }
    int caret = int(event.preeditString().size());
    for (const QInputMethodEvent::Attribute& attribute : event.attributes()) {
        if (attribute.type == QInputMethodEvent::Cursor)
            caret = attribute.start;
        else if (attribute.type == QInputMethodEvent::Selection)
            selectText(attribute.start, attribute.length);
    }
    Keyboard::compose(Text(event.preeditString()), caret);
}

void Window::answer(QInputMethodQueryEvent& query) const
{
    const TextReceiver* receiver = Keyboard::receiver();
    if (query.queries() & Qt::ImEnabled)
        query.setValue(Qt::ImEnabled, receiver != nullptr);
    for (const Qt::InputMethodQuery one :
         {Qt::ImHints, Qt::ImEnterKeyType, Qt::ImSurroundingText, Qt::ImCursorPosition, Qt::ImAnchorPosition,
          Qt::ImCurrentSelection, Qt::ImTextBeforeCursor, Qt::ImTextAfterCursor}) {
        if (receiver && query.queries() & one)
            query.setValue(one, receiver->inputAnswer(one));
    }
    if (query.queries() & Qt::ImCursorRectangle) {
        const double scale = stage_.renderer().scale();
        const Rect caret = mapped(Matrix::fromScale(scale, scale), caretOnStage());
        // Input methods ignore a caret without a width, and open their lists elsewhere.
        query.setValue(Qt::ImCursorRectangle,
                       toWindow(QRectF(caret.x, caret.y, 1, caret.height).toAlignedRect()));
    }
    query.accept();
}

}  // namespace platform
