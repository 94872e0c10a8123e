#pragma once

#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "tests/support/Printers.h"

#include <functional>

#include <QImage>

namespace platform {

// Drives a stage in process, as a user would. Nothing moves by itself: `step` and `settle` do.
class Harness
{
public:
    explicit Harness(double width = 1000, double height = 800, int density = 160);
    ~Harness();

    Stage& stage() { return *stage_; }
    Component& application() { return stage_->application(); }
    // Puts a component into the application layer and lays it out.
    void show(const Ref<Component>& component, double x = 0, double y = 0);

    // Touches, through the road of hardware touches but without their small dead zone.
    void press(double x, double y);
    void moveTo(double x, double y);
    void release();
    void release(double x, double y);
    void cancel();
    void tap(double x, double y);
    void tap(const DisplayObject& object);  // its middle
    void tapText(const QString& text);      // the middle of the front-most object that shows the text
    // Moves of equal length, 16 ms apart, the finger still down at the end.
    void drag(Point from, Point to, int steps = 10);
    void secondFinger(double x, double y);
    void liftSecondFinger();
    // A mouse, and a real one: it hovers.
    void hover(double x, double y);
    void click(double x, double y);
    void wheel(double x, double y, double lines, ModifierKeys keys = {});

    void key(int code, ModifierKeys keys = {});
    // Committed text, as from a soft keyboard or an input method.
    void type(const QString& text);
    bool back();
    bool home();
    void rotate();

    // Moves the clock, fires due timers in order and runs the frames between.
    void step(double milliseconds);
    // Frames until nothing waits; fails after 100.
    void settle();

    // The front-most shown object of a class, name or id, or one that shows the text; none when there is
    // none.
    DisplayObject* find(const QString& nameOrText);
    template <class T>
    T* find()
    {
        return dynamic_cast<T*>(
            findWhere([](DisplayObject& object) { return dynamic_cast<T*>(&object) != nullptr; }));
    }
    DisplayObject* findWhere(const std::function<bool(DisplayObject&)>& test);
    // One line per object: class, name, text, place on the stage, and what is out of the ordinary.
    QString dump();

    QImage picture();
    QImage picture(DisplayObject& object) { return snapshotOf(object); }
    // For the eye: writes PNG files into the folder that PICTURES names, and nothing without it.
    void save(const QString& name);

    // What was sent to the server's log.
    const std::vector<Text>& traces() const;

private:
    static QImage snapshotOf(DisplayObject& object);

    Ref<Stage> stage_;
    bool secondFingerDown_ = false;
    Point secondFingerPlace_;
};

}  // namespace platform
