#pragma once

#include "fl/gui/ws/MiniToolbar.h"

namespace fl {

class VSObjectObj;

// What a touch screen offers at its bottom, a desktop offers here: the actions of the object under the
// pointer, as small buttons at that object's upper right corner.
class ObjectButtons : public MiniToolbar
{
    CLASS_NAME(ObjectButtons, MiniToolbar, "quorvane.fl.gui.vs.ObjectButtons")

public:
    ObjectButtons();

    // Follows the pointer from now on, as long as this lives.
    void followPointer();

protected:
    void paint() override;

private:
    void moved(platform::PointerEvent& event);
    void pressed();
    void released();
    // With `anew` it makes new buttons even when they look the same: they hold what was selected when they
    // were made.
    void show(bool anew);
    void hide();

    Weak<VSObjectObj> view_;
    // Answers change what an object offers, and where it stands.
    const Ref<Timer> check_;
};

}  // namespace fl
