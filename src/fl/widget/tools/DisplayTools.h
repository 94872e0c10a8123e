#pragma once

#include "fl/Platform.h"

#include <functional>
#include <vector>

namespace platform {
class Component;
class DisplayObject;
class KeyEvent;
class ListRow;
}  // namespace platform

namespace fl {

// What lies in front of its neighbours by a number of its own: larger is in front.
class HasZIndex
{
public:
    virtual double getZIndex() const = 0;

protected:
    ~HasZIndex() = default;
};

// A tree that knows which of its fields are bound.
class HasSelectedEntries
{
public:
    virtual std::vector<Text> selectedEntries() const = 0;

protected:
    ~HasSelectedEntries() = default;
};

namespace GUITool {

// Events that reach a disabled component end there, unheard. Those that an `IUIComponent2` consumes go no
// further up; Enter and Escape leave a text field, a combo box or a stepper all the same.
void addMouseEventBlocker(platform::Component& component);
void removeMouseEventBlocker(platform::Component& component);
void addKeyEventBlocker(platform::Component& component);
void removeKeyEventBlocker(platform::Component& component);

// The elements of a container, or the children of any other component. Nothing happens, and the answer is 0,
// when one of the two is missing.
void addElement(platform::Component* container, const Ref<platform::DisplayObject>& child);
void removeElement(platform::Component* container, platform::DisplayObject* child);
void setElementIndex(platform::Component* container, platform::DisplayObject* child, int index);
int getElementIndex(const platform::Component* container, const platform::DisplayObject* child);
int getNumElements(const platform::Component* container);
void clearAll(platform::Component& container);
// The first inside the container that has this id, depth first.
Ref<platform::DisplayObject> getChildByName(const platform::Component* container, const Text& id);

// To the front or to the back among its neighbours.
void activate(platform::DisplayObject& object);
void deactivate(platform::DisplayObject& object);

// Who opened the window or pop-up that the object stands in.
platform::DisplayObject* getOwner(platform::DisplayObject* object);
// Whether the target lies inside the owner, or in a window or pop-up that was opened from there.
bool isOwner(const platform::DisplayObject* owner, platform::DisplayObject* target);
// The pointer lies on a scroll bar inside the component.
bool isOnScrollBar(const platform::Component* component);

// From top to bottom, then from left to right, then by the z-index.
int getTabIndex(const platform::Component& component);
// Enter and Escape: what lies around a control listens for them, unless the control has taken them.
bool isDialogKey(const platform::KeyEvent& event);
// Not one of those that only change what others do, or edit a text.
bool isActionableKeyEvent(const platform::KeyEvent& event);
bool isNavigateKey(const platform::KeyEvent& event);

// Grey, and paler: icons of one dark colour are hardly changed by the grey alone.
void setDimmed(platform::DisplayObject& picture, bool isDimmed);

// A frame in the style `rollOverColor` around what the pointer is over.
void addArmEffect(platform::Component& component);
void removeArmEffect(platform::Component& component);

// Asks what surrounds the program: "export", "showHyperlink", "sheetHelp" ...
void runCommand(const Text& command, const Text& argument = {});

// The first record whose field "data" is loosely equal to the value; -1 for none.
int dataIndexOf(const Value& value, const Ref<platform::ValueList>& items);
// Records with "label" and "data".
Ref<platform::ValueList> getFontSizes();

// For the rows of a list or tree (`setRowHook`): fields with these names are grey, bound ones bold with " *"
// behind their label. Rows are known by the field "expression" or "data" of their item. A name also counts
// with "^" and ":" read as ".".
std::function<void(platform::ListRow&)> createItemRendererFunc(platform::Component& host,
                                                               const std::vector<Text>& greyed);

}  // namespace GUITool

}  // namespace fl
