#pragma once

#include "platform/app/Announcer.h"
#include "platform/base/Value.h"
#include "platform/control/Cursors.h"
#include "platform/display/Geometry.h"

#include <functional>

#include <QRasterWindow>

class QEventPoint;
class QInputMethodEvent;
class QInputMethodQueryEvent;

namespace platform {

class Component;
class Stage;

// The system's window: shows the picture of the stage and hands it what the user does. The only place that
// knows of window pixels, where the system has any that are not the screen's.
class Window : public QRasterWindow
{
public:
    explicit Window(Stage& stage);
    ~Window() override;

    // Shows all of the stage larger by the system's scale. To be called before `showFirst`.
    void enlargeStage();
    // Full screen on a phone or tablet. The first picture is ready before the window is.
    void showFirst(Size size);
    // Runs once, after the user has something to look at.
    void onFirstPicture(std::function<void()> run) { firstPicture_ = std::move(run); }

    // Says that the soft keyboard covers the window from this height down; NaN when it is closed.
    void coverFrom(double top);

    // Hands what an input method sends to the field with the focus.
    static void compose(const QInputMethodEvent& event);

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void touchEvent(QTouchEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private:
    void followScale();
    Point toStage(QPointF place) const;
    QRect toWindow(const QRect& pixels) const;
    Size stageSize(QSize window) const;
    void show(const QRegion& changed);
    void showCursor();
    void liftPicture();
    void answer(QInputMethodQueryEvent& query) const;
    void finger(const QEventPoint& point, double time);
    void fingerDown(int id, Point at, double time);
    // The first finger has lifted; the second acts from now on.
    void secondTakesOver(double time);

    Stage& stage_;
    double userScale_;
    Announcer announcer_{*this};
    std::function<void()> firstPicture_;
    Cursors::Look cursor_;
    // The fingers that count, by the system's ids; -1 for none.
    int first_ = -1;
    int second_ = -1;
    double firstDown_ = 0;
    // Where the second finger came down and is now, and what lay there.
    Point secondPress_;
    Point secondPlace_;
    Weak<Component> secondTarget_;
    double coveredFrom_ = kNaN;
    // Where the caret was last, in its field.
    Rect caret_;
    // Pixels that the picture is moved up, so that the soft keyboard leaves the caret free.
    int lift_ = 0;
};

}  // namespace platform
