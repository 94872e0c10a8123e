#include "platform/control/input/InPlaceEditor.h"

#include "platform/display/FocusManager.h"
#include "platform/display/Stage.h"

namespace platform {

InPlaceEditor::InPlaceEditor()
{
    setTabStop(false);
    setTakesRoom(false);
    setVisible(false);
    listen(on::keyDown, Handler(this, &InPlaceEditor::keyHeard));
    listen(on::focusOut, Handler(this, u"leave", [this] { close(true); }));
    // Presses in the editor must not reach the row or cell below it.
    for (const Name type : {on::press, on::click, on::doubleTap})
        listen(type, Handler(this, u"own", [](Event& event) { event.stop(); }));
    // A list around it would take `change` for another selection.
    listen(on::change, Handler(this, u"typed", [](Event& event) { event.stop(); }));
    listen(on::enterKey, Handler(this, u"enter", [this](Event& event) {
               event.stop();
               close(true);
           }));
}

void InPlaceEditor::open()
{
    if (isOpen_ || !isOnStage())
        return;
    isOpen_ = true;
    setVisible(true);
    field().selectAll();
    setFocus();
    stage()->listen(on::wheel, Handler(this, u"wheel", [this] { close(true); }), {.capture = true});
}

bool InPlaceEditor::close(bool commit)
{
    Hold hold;
    if (!isOpen_)
        return true;
    if (commit && !send(make<Event>(on::changing, false, true)))
        return false;
    // A listener may have closed it.
    if (!std::exchange(isOpen_, false))
        return true;
    if (Stage* stage = Stage::current())
        stage->unlisten(on::wheel, Handler(this, u"wheel", [] {}), true);
    const Component* focused = FocusManager::focused();
    if (focused && focused->isInside(this)) {
        // The focus goes back to the list or table around it.
        Component* owner = parent();
        while (owner && !owner->canFocus())
            owner = owner->parent();
        if (owner)
            owner->setFocus();
        else
            FocusManager::clearFocus();
    }
    setVisible(false);
    send(on::close);
    return true;
}

// Windows and lists around it act on keys, too. Shortcuts are theirs: the one that saves ends the typing.
void InPlaceEditor::keyHeard(KeyEvent& event)
{
    if (!event.ctrl || event.character <= ' ')
        event.take(*this);
    if (event.code == key::escape)
        close(false);
}

}  // namespace platform
