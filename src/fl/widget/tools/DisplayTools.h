#pragma once

#include "fl/widget/base/DisplayNames.h"

#include <functional>
#include <vector>

namespace fl {

// An object whose order among its neighbours depends on a number of its own: the larger one lies in front.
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

// These blockers stop events that reach a disabled component, so that nobody there or further up hears them.
// Those that an `IUIComponent2` consumes go no further up either, except Enter and Escape.
void addMouseEventBlocker(platform::Component& component);
void removeMouseEventBlocker(platform::Component& component);
void addKeyEventBlocker(platform::Component& component);
void removeKeyEventBlocker(platform::Component& component);

// These work on the elements of a container, or on the children of any other component. If one of the two is
// null, they do nothing and give 0.
void addElement(platform::Component* container, const Ref<platform::DisplayObject>& child);
void removeElement(platform::Component* container, platform::DisplayObject* child);
void setElementIndex(platform::Component* container, platform::DisplayObject* child, int index);
int getElementIndex(const platform::Component* container, const platform::DisplayObject* child);
int getNumElements(const platform::Component* container);
void clearAll(platform::Component& container);
// The first object inside the container with this id, depth first. Despite the name, it isn't found by its
// name.
Ref<platform::DisplayObject> getChildByName(const platform::Component* container, const Text& id);

// Moves an object in front of all its neighbours, or behind them.
void activate(platform::DisplayObject& object);
void deactivate(platform::DisplayObject& object);

// The object that has opened the window or pop-up in which this one lies.
platform::DisplayObject* getOwner(platform::DisplayObject* object);
// Whether the target lies inside the owner, or in a window or pop-up that was opened from there.
bool isOwner(const platform::DisplayObject* owner, platform::DisplayObject* target);
// Whether the pointer lies on a scroll bar inside the component.
bool isOnScrollBar(const platform::Component* component);

// A tab index that orders components from top to bottom, then from left to right, then by their z-index.
int getTabIndex(const platform::Component& component);
// Whether the key is Enter or Escape. What lies around a control hears those two unless the control has taken
// them.
bool isDialogKey(const platform::KeyEvent& event);
// False for keys that only modify others or edit a text.
bool isActionableKeyEvent(const platform::KeyEvent& event);
bool isNavigateKey(const platform::KeyEvent& event);

// Makes a picture grey and also paler, since grey alone hardly changes icons of one dark colour.
void setDimmed(platform::DisplayObject& picture, bool isDimmed);

// Frames the component in the style `rollOverColor` while the pointer is over it.
void addArmEffect(platform::Component& component);
void removeArmEffect(platform::Component& component);

// Asks whatever surrounds the program to run a command: "export", "showHyperlink", "sheetHelp" ...
void runCommand(const Text& command, const Text& argument = {});

// The index of the first record whose field "data" is loosely equal to the value; -1 when there is none.
int dataIndexOf(const Value& value, const Ref<platform::ValueList>& items);
// The font sizes to choose from, as records with "label" and "data".
Ref<platform::ValueList> getFontSizes();

// Makes a row hook for a list or tree (`setRowHook`). Fields with the names in `greyed` become grey; bound
// ones become bold, with " *" after their label. A row's name is the field "expression" or "data" of its
// item. It also matches with "^" and ":" replaced by ".".
std::function<void(platform::ListRow&)> createItemRendererFunc(platform::Component& host,
                                                               const std::vector<Text>& greyed);

}  // namespace GUITool

}  // namespace fl
