#include "fl/gui/designer/shell/UndoWait.h"

#include "fl/control/ws/RedoUndoManager.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/gui/grid/AbstractGridPane.h"
#include "fl/gui/vs/SheetChanges.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::Component;

namespace {

bool awaitsUndo(const AbstractGridPane* sheet)
{
    const SheetChanges* changes = sheet && !sheet->isPreviewPane() ? sheet->changes() : nullptr;
    return changes && changes->awaitsState();
}

bool isOpenedFrom(const Component& popUp, const AbstractGridPane& sheet)
{
    return popUp.opener() && popUp.opener()->isInside(&sheet);
}

// The sheet, and all in which an object of it can be edited.
std::vector<Component*> editorsOf(AbstractGridPane& sheet, const DefaultAnalyzerContext& designer)
{
    std::vector<Component*> all = {&sheet, as<Component>(designer.getChartEditPane()),
                                   as<Component>(designer.getTableEditPane()),
                                   as<Component>(designer.getPlainTableEditPane())};
    for (const Ref<Component>& popUp : platform::PopUps::all()) {
        if (isOpenedFrom(*popUp, sheet))
            all.push_back(popUp.get());
    }
    std::erase_if(all, [](const Component* editor) {
        return !editor || !editor->takesPointer() || !editor->childrenTakePointer();
    });
    return all;
}

void setTakesPointer(Component& editor, bool takes)
{
    editor.setTakesPointer(takes);
    editor.setChildrenTakePointer(takes);
}

}  // namespace

AbstractGridPane* UndoWait::front() const
{
    return AbstractGridPane::of(designer_.getCurrentContext().get());
}

void UndoWait::update()
{
    if (isOn_ && sheet_ != front())
        letGo();
    const bool awaitsMore = awaitsUndo(front()) || (isOn_ && awaitsColumns());
    if (isOn_ == awaitsMore)
        return;
    if (!isOn_)
        return hold();
    // The objects show the answer in the next frame.
    platform::nextFrame({this, [this] {
                             if (isOn_ && !awaitsUndo(sheet_.get()) && !awaitsColumns())
                                 letGo();
                         }});
}

// The tables of a worksheet get their columns with their rows, which they ask for then.
bool UndoWait::awaitsColumns() const
{
    const Ref<AbstractGridPane> sheet = sheet_.lock();
    return sheet && sheet->getType() == AbstractGridPane::WSMODE &&
           std::ranges::any_of(designer_.inFlight().ofSheet(sheet->getID()), &AssetEvent::isLoadingEvent);
}

void UndoWait::hold()
{
    isOn_ = true;
    sheet_ = front();
    for (Component* editor : editorsOf(*front(), designer_)) {
        setTakesPointer(*editor, false);
        held_.emplace_back(editor);
    }
    platform::Stage::current()->listen(on::keyDown, Handler(this, &UndoWait::keyHeard), {.capture = true});
    platform::Stage::current()->listen(on::press, Handler(this, &UndoWait::pressed), {.capture = true});
}

void UndoWait::letGo()
{
    isOn_ = false;
    const Ref<AbstractGridPane> sheet = std::exchange(sheet_, {}).lock();
    for (const Weak<Component>& editor : std::exchange(held_, {})) {
        if (editor)
            setTakesPointer(*editor.lock(), true);
    }
    platform::Stage::current()->unlisten(on::keyDown, Handler(this, &UndoWait::keyHeard), true);
    platform::Stage::current()->unlisten(on::press, Handler(this, &UndoWait::pressed), true);
    // One of them may be an undo, for which the others wait again.
    for (const Callback<>& each : std::exchange(waiting_, {})) {
        if (sheet && sheet == front())
            each();
    }
}

// What is typed into a field is no edit yet, and a question has to be answered.
void UndoWait::keyHeard(Event& event)
{
    auto& pressed = dynamic_cast<platform::KeyEvent&>(event);
    const platform::FocusManager* active = platform::FocusManager::active();
    const Component* window = active ? active->owner() : nullptr;
    const Ref<AbstractGridPane> sheet = sheet_.lock();
    const bool isElsewhere =
        window && platform::PopUps::isOpen(*window) && !(sheet && isOpenedFrom(*window, *sheet));
    const bool isModifier =
        pressed.code == key::ctrl || pressed.code == key::shift || pressed.code == key::alt;
    // The account keeps the next undo behind the first, also when another tab comes to the front.
    // What one of them takes back, the other can only bring back once that is known.
    const Ref<RedoUndoManager> points = sheet ? sheet->getRedoUndoManager() : nullptr;
    const bool isPossible = points && ((pressed.code == 'Z' && points->isUndoable()) ||
                                       (pressed.code == 'Y' && points->isRedoable()));
    const bool isNextUndo = pressed.ctrl && isPossible && waiting_.empty();
    // The account keeps a save behind it, too. Here, a field that gets the focus meanwhile would stop it.
    const bool isSave = pressed.ctrl && pressed.code == 'S' && waiting_.empty();
    if (isElsewhere || isModifier || isNextUndo || isSave || platform::Keyboard::receiver())
        return;
    pressed.take(*this);
    pressed.stopNow();
    pressed.cancel();
    // Somebody types into a field that hasn't opened.
    if (pressed.character && !pressed.ctrl)
        return;
    waiting_.push_back([code = pressed.code, character = pressed.character,
                        keys = platform::ModifierKeys{pressed.ctrl, pressed.shift, pressed.alt}] {
        // A field that has got the focus meanwhile would undo what is typed there.
        if (keys.ctrl && platform::Keyboard::receiver())
            return;
        platform::Keyboard::press(code, character, keys);
        platform::Keyboard::release(code, character, keys);
    });
    tryAgain();
}

// What is pressed on the sheet can't be selected yet, and what was selected is no longer meant.
void UndoWait::pressed(Event& event)
{
    const auto* reached = as<platform::DisplayObject>(event.target);
    const bool isAbove = std::ranges::any_of(platform::PopUps::all(), [&](const Ref<Component>& popUp) {
        return reached && reached->isInside(popUp.get());
    });
    if (const Ref<AbstractGridPane> sheet = sheet_.lock(); sheet && platform::mouseIn(*sheet) && !isAbove)
        sheet->clearSelectedObjects();
    tryAgain();
}

// No event of the sheet goes out meanwhile that would take a lost undo along.
void UndoWait::tryAgain()
{
    const Ref<AbstractGridPane> sheet = sheet_.lock();
    if (SheetChanges* changes = sheet ? sheet->changes() : nullptr)
        changes->tryLostAgain();
}

bool UndoWait::keep(AnalyzerAction& edit, const AnalyzerContext* context)
{
    const auto* designer = as<const DefaultAnalyzerContext>(context);
    if (!designer || !designer->undoWait().isOn_)
        return false;
    designer->undoWait().waiting_.emplace_back(&edit, [&edit] { edit.run(); });
    return true;
}

}  // namespace fl
