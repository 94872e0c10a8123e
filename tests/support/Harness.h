#pragma once

#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "tests/support/Printers.h"

#include <functional>

#include <QImage>

namespace platform {

// Drives a stage within the test's own process, as a user would. Time passes only in `step` and `settle`.
class Harness
{
public:
    explicit Harness(double width = 1000, double height = 800, int density = 160);
    ~Harness();

    Stage& stage() { return *stage_; }
    Component& application() { return stage_->application(); }
    // Puts a component into the application layer and lays it out.
    void show(const Ref<Component>& component, double x = 0, double y = 0);

    // Touches. They go the way of real touches, but without the small distance that those ignore.
    void press(double x, double y);
    void moveTo(double x, double y);
    void release();
    void release(double x, double y);
    void cancel();
    void tap(double x, double y);
    // Nobody answers the message that lies there before he has read it.
    void readMessage(Point at);
    void tap(const DisplayObject& object);  // its middle
    void tapText(const QString& text);      // the middle of the front-most object that shows the text
    // Moves in steps of equal length, 16 ms apart. The finger is still down at the end.
    void drag(Point from, Point to, int steps = 10);
    void secondFinger(double x, double y);
    void liftSecondFinger();
    // A mouse, which can also hover.
    void hover(double x, double y);
    void click(double x, double y);
    void wheel(double x, double y, double lines, ModifierKeys keys = {});

    void key(int code, ModifierKeys keys = {});
    // Types text as a soft keyboard or an input method does.
    void type(const QString& text);
    bool back();
    bool home();
    void rotate();

    // Moves the clock on, and runs the timers and frames that fall due, in order.
    void step(double milliseconds);
    // Runs frames until nothing waits. Fails after 100 frames.
    void settle();

    // The frontmost visible object with this class, name or id, or one that shows this text; null when there
    // is none.
    DisplayObject* find(const QString& nameOrText);
    template <class T>
    T* find()
    {
        return dynamic_cast<T*>(
            findWhere([](DisplayObject& object) { return dynamic_cast<T*>(&object) != nullptr; }));
    }
    DisplayObject* findWhere(const std::function<bool(DisplayObject&)>& test);
    // One line for each object: its class, name, text, place on the stage, and whatever is unusual about it.
    QString dump();

    QImage picture();
    QImage picture(DisplayObject& object) { return snapshotOf(object); }
    // Writes a PNG file into the folder that the variable PICTURES names, for looking at it; does nothing
    // when it isn't set.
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
