#include "fl/widget/tools/DisplayTools.h"

#include "fl/ContextManager.h"
#include "fl/util/DesktopHostUtil.h"
#include "fl/widget/base/HitMargin.h"
#include "fl/widget/base/IUIComponent2.h"
#include "fl/widget/keys/TypingKeys.h"
#include "platform/app/Browser.h"
#include "platform/app/Surroundings.h"
#include "platform/control/list/Tree.h"
#include "platform/display/Container.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "platform/text/TextField.h"

namespace fl {

using platform::Component;
using platform::Container;
using platform::DisplayObject;

namespace {

// Pointers, since the names are made at start-up, and some compilers would copy them before that.
constexpr const Name* kMouseEvents[] = {&on::press,   &on::move,  &on::out,  &on::over,
                                        &on::release, &on::wheel, &on::click};
constexpr const Name* kKeyEvents[] = {&on::keyDown, &on::keyUp};

void consumeEvent(Event& event)
{
    const auto* component = dynamic_cast<const Component*>(event.current.get());
    if (component && !component->isEnabled())
        return event.stopNow();
    const auto* control = as<IUIComponent2>(event.current);
    if (!control)
        return;
    const auto* key = dynamic_cast<const platform::KeyEvent*>(&event);
    const bool isConsumed =
        key ? control->isKeyboardEventConsumed() && !GUITool::isDialogKey(*key) && !endsTyping(*key)
            : control->isMouseEventConsumed();
    if (isConsumed)
        event.stop();
}

Handler blocker(Component& component)
{
    return Handler(&component, u"consumeEvent", &consumeEvent);
}

const Container* containerOf(const Component* component)
{
    return dynamic_cast<const Container*>(component);
}

Container* containerOf(Component* component)
{
    return dynamic_cast<Container*>(component);
}

}  // namespace

void GUITool::addMouseEventBlocker(Component& component)
{
    for (const Name* type : kMouseEvents)
        component.listen(*type, blocker(component));
}

void GUITool::removeMouseEventBlocker(Component& component)
{
    for (const Name* type : kMouseEvents)
        component.unlisten(*type, blocker(component));
}

void GUITool::addKeyEventBlocker(Component& component)
{
    for (const Name* type : kKeyEvents)
        component.listen(*type, blocker(component));
}

void GUITool::removeKeyEventBlocker(Component& component)
{
    for (const Name* type : kKeyEvents)
        component.unlisten(*type, blocker(component));
}

void GUITool::addElement(Component* component, const Ref<DisplayObject>& child)
{
    if (!component || !child)
        return;
    if (Container* container = containerOf(component))
        container->addElement(child);
    else
        component->addChild(child);
}

void GUITool::removeElement(Component* component, DisplayObject* child)
{
    if (!component || !child)
        return;
    if (Container* container = containerOf(component))
        container->removeElement(child);
    else
        component->removeChild(child);
}

void GUITool::setElementIndex(Component* component, DisplayObject* child, int index)
{
    if (!component || !child)
        return;
    if (Container* container = containerOf(component))
        container->setElementIndex(child, index);
    else
        component->setChildIndex(child, index);
}

int GUITool::getElementIndex(const Component* component, const DisplayObject* child)
{
    if (!component || !child)
        return 0;
    const Container* container = containerOf(component);
    return container ? container->elementIndex(child) : component->childIndex(child);
}

int GUITool::getNumElements(const Component* component)
{
    if (!component)
        return 0;
    const Container* container = containerOf(component);
    return container ? container->elementCount() : component->childCount();
}

void GUITool::clearAll(Component& component)
{
    if (Container* container = containerOf(&component))
        container->removeAllElements();
    else
        component.removeAllChildren();
}

Ref<DisplayObject> GUITool::getChildByName(const Component* component, const Text& id)
{
    if (!component || !id)
        return {};
    const Container* container = containerOf(component);
    for (int i = 0; i < getNumElements(component); ++i) {
        DisplayObject* child = container ? container->elementAt(i) : component->childAt(i);
        if (child->id() == id)
            return child;
        if (const Ref<DisplayObject> found = getChildByName(platform::componentOf(child), id))
            return found;
    }
    return {};
}

namespace {

// Moves an object among its neighbours. Elements are only reordered among themselves, so that whatever the
// container lays over them stays in front.
void reorder(DisplayObject& object, bool toFront)
{
    Component* parent = object.parent();
    if (!parent)
        return;
    Container* container = containerOf(parent);
    if (container && container->elementIndex(&object) >= 0)
        container->setElementIndex(&object, toFront ? container->elementCount() - 1 : 0);
    else
        parent->setChildIndex(&object, toFront ? parent->childCount() - 1 : 0);
}

}  // namespace

void GUITool::activate(DisplayObject& object)
{
    reorder(object, true);
}

void GUITool::deactivate(DisplayObject& object)
{
    reorder(object, false);
}

namespace {

DisplayObject* windowOf(DisplayObject* object)
{
    while (object && !object->isTitleWindow() && !object->isPopUp() && !object->isRemoteWindow() &&
           !object->opener())
        object = object->parent();
    return object;
}

}  // namespace

DisplayObject* GUITool::getOwner(DisplayObject* object)
{
    const DisplayObject* window = windowOf(object);
    return window ? window->opener() : nullptr;
}

bool GUITool::isOwner(const DisplayObject* owner, DisplayObject* target)
{
    if (!owner || !target)
        return false;
    if (target->isInside(owner))
        return true;
    DisplayObject* opener = getOwner(target);
    // The dialog was opened from another dialog.
    if (opener && opener->isTitleWindow())
        opener = getOwner(opener);
    return opener && opener->isInside(owner);
}

bool GUITool::isOnScrollBar(const Component* component)
{
    if (!component || !component->stage())
        return false;
    platform::Pointer& pointer = component->stage()->pointer();
    const std::vector<DisplayObject*> hit = pointer.objectsUnder(pointer.place());
    return std::any_of(hit.begin(), hit.end(), [&](DisplayObject* object) {
        const auto* bar = platform::findAncestor<platform::ScrollBar>(object);
        return bar && bar->isInside(component);
    });
}

int GUITool::getTabIndex(const Component& component)
{
    const platform::Point place = component.localToStage({});
    const auto* layered = dynamic_cast<const HasZIndex*>(&component);
    const double z = layered ? layered->getZIndex() : 0;
    return platform::toInt32(100 + std::max(place.y, 0.0) * 100 + std::max(place.x, 0.0) * 5 +
                             std::max(z, 0.0));
}

bool GUITool::isDialogKey(const platform::KeyEvent& event)
{
    return event.code == key::enter || event.code == key::escape;
}

bool GUITool::isActionableKeyEvent(const platform::KeyEvent& event)
{
    // No object keeps these from the program.
    const bool isShortcut = event.ctrl && event.code >= 'A' && event.code <= 'Z';
    return event.code == key::enter || (event.code >= key::escape && !isShortcut);
}

bool GUITool::isNavigateKey(const platform::KeyEvent& event)
{
    return event.code >= key::pageUp && event.code <= key::down;
}

void GUITool::runCommand(const Text& command, const Text& argument)
{
    if (ContextManager::isDesktopHost())
        return DesktopHostUtil::runCommand(command, argument);
    std::vector<Text> arguments = {command};
    if (argument)
        arguments.push_back(argument);
    if (platform::HostPage::current().call(u"runCommand", arguments))
        return;
    // When it isn't embedded in a web page, the program opens addresses itself.
    if (argument && (command == u"export" || command == u"showHyperlink" || command == u"previewPrintLayout"))
        platform::openAddress(argument);
}

int GUITool::dataIndexOf(const Value& value, const Ref<ValueList>& items)
{
    for (int i = 0; items && i < items->size(); ++i) {
        const Ref<Record> item = items->at(i).record();
        if (item && looseEquals(item->get(u"data"), value))
            return i;
    }
    return -1;
}

Ref<ValueList> GUITool::getFontSizes()
{
    const Ref<ValueList> sizes = make<ValueList>();
    for (const int size : {6, 7, 8, 9, 10, 11, 12, 14, 16, 18, 20, 22, 24, 26, 28, 36, 48, 72})
        sizes->add(recordOf({{u"label", platform::numberText(size)}, {u"data", size}}));
    return sizes;
}

namespace {

void clearFrame(Component& component)
{
    if (auto* wide = as<IHitMargin>(&component))
        wide->paintHitMargin();
    else
        component.surface().clear();
}

}  // namespace

void GUITool::setDimmed(platform::DisplayObject& picture, bool isDimmed)
{
    using Filters = std::vector<platform::Filter>;
    picture.setFilters(isDimmed ? Filters{platform::ColourMatrix::grey()} : Filters());
    picture.setOpacity(isDimmed ? 0.5 : 1);
}

void GUITool::addArmEffect(Component& component)
{
    component.listen(on::enter, Handler(&component, u"armEffect", [&component] {
                         const double colour = component.styleNumber(u"rollOverColor", 0);
                         clearFrame(component);
                         component.surface().lineStyle({.width = 2, .colour = platform::rgb24(colour)});
                         component.surface().rect(-1, -1, component.width() + 2, component.height() + 2);
                     }));
    component.listen(on::leave, Handler(&component, u"armEffect", [&component] { clearFrame(component); }));
}

void GUITool::removeArmEffect(Component& component)
{
    for (const Name type : {on::enter, on::leave})
        component.unlisten(type, Handler(&component, u"armEffect", [] {}));
}

namespace {

platform::TextField* labelOf(const Component& row)
{
    for (const Ref<DisplayObject>& child : row.children()) {
        Component* component = platform::componentOf(child.get());
        if (auto* label = dynamic_cast<platform::TextField*>(component))
            return label;
        if (platform::TextField* label = component ? labelOf(*component) : nullptr)
            return label;
    }
    return nullptr;
}

Text keyOf(const Value& item)
{
    if (const auto branch = item.object<platform::TreeItem>())
        return branch->node.attribute("data").orElse(u"");
    const Ref<Record> record = item.record();
    if (!record)
        return u"";
    return textOf(record->has(u"expression") ? record->get(u"expression") : record->get(u"data"));
}

bool contains(const std::vector<Text>& names, const Text& name)
{
    return std::find(names.begin(), names.end(), name) != names.end();
}

}  // namespace

std::function<void(platform::ListRow&)> GUITool::createItemRendererFunc(Component& host,
                                                                        const std::vector<Text>& greyed)
{
    return [host = Weak<Component>(&host), greyed](platform::ListRow& row) {
        constexpr int kGrey = 0x888888, kPlain = 0;
        const Text key = keyOf(row.item());
        const Text dotted(QString(key.string()).replace(u'^', u'.').replace(u':', u'.'));
        const bool isGrey = contains(greyed, key) || contains(greyed, dotted);
        const auto* entries = as<HasSelectedEntries>(host.get());
        const bool isMarked = entries && contains(entries->selectedEntries(), key);
        row.setStyle(u"color", isGrey ? kGrey : kPlain);
        row.setStyle(u"selectedTextColor", isGrey ? Value(kGrey) : Value());
        row.setStyle(u"fontWeight", isMarked ? Text(u"bold") : Text(u"normal"));
        // The mark is only added to the row's label, not to the item, since a field's own name may end in a
        // star.
        platform::TextField* label = isMarked ? labelOf(row) : nullptr;
        if (label)
            label->setText(label->text() + u" *");
    };
}

}  // namespace fl
