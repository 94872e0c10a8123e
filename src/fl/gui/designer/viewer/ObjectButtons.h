#pragma once

#include "fl/gui/ws/MiniToolbar.h"

namespace fl {

class VSObjectObj;

// What a touch screen offers at its bottom, a desktop offers here: the actions of the object under the
// pointer, or else of that with the focus, as small buttons at that object's upper right corner. A key that
// leads up and out of the object with the focus leads here, and Down leads back.
class ObjectButtons : public MiniToolbar
{
    CLASS_NAME(ObjectButtons, MiniToolbar, "quorvane.fl.gui.vs.ObjectButtons")
public:
    ObjectButtons();

    // Follows the pointer and the focus from now on, as long as this lives.
    void follow();

protected:
    void paint() override;

private:
    void moved(platform::PointerEvent& event);
    void focusMoved();
    void keyPressed(platform::KeyEvent& event);
    void keyLeftObject(platform::KeyEvent& event);
    void returnKeys();
    void offer(VSObjectObj* view);
    void pressed();
    void released();
    // With `anew` it makes new buttons even when they look the same: they hold what was selected when they
    // were made.
    void show(bool anew);
    void hide();

    Weak<VSObjectObj> view_;
    // Whether the keys act on the buttons. The object keeps the focus, and so its cursor and its open list.
    bool hasKeys_ = false;
    // Answers change what an object offers, and where it stands.
    const Ref<Timer> check_;
    // What gets the buttons next, unless the pointer reaches them first.
    Weak<VSObjectObj> next_;
    const Ref<Timer> leaving_;
};

}  // namespace fl
