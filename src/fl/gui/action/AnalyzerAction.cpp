/*
 * Connects an action with the components that show it. A tap on a title button leads to run(),
 * which ends any typing, asks whether the action is enabled, performs it and logs what it throws.
 * The components are held weakly, and enabling, translating and selecting go over those that still
 * live. The icons come from the style sheet in constructed(), before createTitleButton() hands
 * them to a button.
 */
#include "fl/gui/action/AnalyzerAction.h"

#include "fl/ContextManager.h"
#include "fl/data/DataRef.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Style.h"

namespace fl {

using platform::Component;

namespace {

Text addressOfIcon(const Text& name)
{
    // An action without a custom icon gets no address.
    return name ? ContextManager::getUri() + u"?op=resource&type=vstoolbar&name=" + name : Text();
}

// Text that is being typed becomes a change only when its field loses the focus, and the buttons of a toolbar
// don't take the focus.
void endTyping()
{
    const Component* field = platform::Keyboard::receiver() ? platform::FocusManager::focused() : nullptr;
    if (!field)
        return;
    Component* around = field->parent();
    // Looks for the nearest ancestor that takes the focus itself. One that passes it on to a part
    // is skipped, since the focus could end up in the field again.
    while (around && !(around->canFocus() && around->focusPart() == around))
        around = around->parent();
    if (around)
        around->setFocus();
    else
        platform::FocusManager::clearFocus();
}

IApplication2* shortcutTable()
{
    // Null when the root is another kind of application; registering and deregistering then do
    // nothing but leave the trace.
    auto* application = as<IApplication2>(ContextManager::getRoot());
    if (!application)
        trace(u"Application2 not found!");
    return application;
}

}  // namespace

AnalyzerAction::AnalyzerAction(const Text& label, const Text& mnemonic, bool toggle, const Text& description,
                               const Text& iconStyle, bool visible)
    : label_(label),
      mnemonic_(mnemonic),
      description_(description),
      iconStyle_(iconStyle),
      toggle_(toggle),
      visible_(visible)
{}

// Styles are looked up by the action's class, which is known only once the constructors have run. An icon
// that the constructor has set stays.
void AnalyzerAction::constructed()
{
    const QString style = iconStyle_.string();
    if (!icon_)
        icon_ = getStyle(iconStyle_);
    // The name follows from the style: "icon" becomes "customIcon".
    if (!customIcon_)
        customIcon_ = getStyle(u"custom" + Text(style.left(1).toUpper() + style.mid(1))).text();
    // A virtual call, which reaches the override of a subclass because the constructors are done.
    if (hasDisabledIcon()) {
        disabledIcon_ = getStyle(u"disabledIcon");
        customDisabledIcon_ = getStyle(u"customDisabledIcon").text();
    }
}

Value AnalyzerAction::getStyle(const Text& name) const
{
    // The declaration is chosen by toText(), the full name of the class, so overriding that
    // changes where the styles are found.
    return platform::StyleSheet::declared(toText(), Name(name));
}

void AnalyzerAction::run(Event* event)
{
    // Performing the action may remove the button that holds it; this reference lasts until the
    // end of the method.
    const Ref<AnalyzerAction> keep = this;
    // An action may have a field of its own on the toolbar, where typing goes on.
    const Component* focused = platform::FocusManager::focused();
    // Comes before the question whether the action is enabled, as the change that is completed
    // here may alter the answer.
    if (!focused || !getComponent() || !focused->isInside(getComponent()))
        endTyping();
    if (!isEnabled())
        return;
    try {
        // Only exceptions derived from std::exception are caught; others reach the caller.
        actionPerformed(event);
    } catch (const std::exception& error) {
        trace(u"Action error: " + Text::fromUtf8(error.what()));
    }
}

List<Text> AnalyzerAction::getIDs() const
{
    // The label is entered even when it is empty, the help and the description only when they are
    // there.
    const List<Text> ids = listOf<Text>({getLabel()});
    for (const Text& key : {help_, getDescription()}) {
        if (key)
            ids->add(key);
    }
    return ids;
}

Text AnalyzerAction::getDisplayLabel(const Text& fieldName, const VSObject* chart)
{
    // Every step may come to nothing: no chart, no chart info, no such field. Then, and when the
    // caption is empty or merely repeats the field's name, the given name is returned as it is.
    const auto* info = chart ? chart->infoAs<ChartVSAssemblyInfo>() : nullptr;
    const Ref<DataRef> field =
        info && info->getVSChartInfo() ? info->getVSChartInfo()->getFieldByName(fieldName) : Ref<DataRef>();
    const Text caption = field ? field->getCaption() : Text();
    return caption && caption != field->getName() ? caption : fieldName;
}

void AnalyzerAction::registerShortcut()
{
    if (IApplication2* table = shortcutTable())
        table->addMnemonicAction(this);
}

void AnalyzerAction::deregisterShortcut()
{
    if (IApplication2* table = shortcutTable())
        table->removeMnemonicAction(this);
}

// ---- Its components.

Ref<Component> AnalyzerAction::createDefaultComponent()
{
    return createTitleButton();
}

Ref<TitleButton> AnalyzerAction::createTitleButton()
{
    const Ref<TitleButton> button = make<TitleButton>();
    // The name is the untranslated id, so it stays the same in every language, unlike the title.
    button->setName(getID());
    button->setTitle(ContextManager::getCaption(getLabel()));
    button->setToggle(toggle_);
    // A custom icon takes the place of the one from the style, so only one of each pair is given.
    button->setPictures({.icon = customIcon_ ? Value() : getIconResource(),
                         .customIcon = addressOfIcon(customIcon_),
                         .disabledIcon = customDisabledIcon_ ? Value() : disabledIcon_,
                         .customDisabledIcon = addressOfIcon(customDisabledIcon_)});
    // Kept by the button, this handler holds the action. The way back, in components_, is weak, so
    // the two don't keep each other alive for ever.
    button->listen(on::tap, Handler(this, u"run", [this](Event& event) { run(&event); }), {.keep = true});
    addComponent(*button, true);
    return button;
}

Ref<Component> AnalyzerAction::createPlainComponent()
{
    const Ref<Button2> button = make<Button2>();
    addComponent(*button);
    return button;
}

void AnalyzerAction::addComponent(Component& component, bool withTip)
{
    // Drops the entries of components that are gone, so the list doesn't grow each time a toolbar
    // is built anew.
    std::erase_if(components_, [](const Weak<Component>& each) { return !each; });
    components_.emplace_back(&component);
    if (!withTip)
        return;
    component.setToolTip(ContextManager::getCaption(getLabel()));
    // The tip is put together when it is about to show, and so has the mnemonic and the language
    // of that moment.
    component.listen(on::tipCreate, Handler(this, &AnalyzerAction::toolTipCreate));
}

void AnalyzerAction::toolTipCreate(Event& event)
{
    Text name = ContextManager::getCaption(getLabel());
    // A single blank stands for no mnemonic. The label "Save" with the mnemonic "S" reads "Save
    // (S)".
    if (mnemonic_.isFilled() && mnemonic_ != Text(u" "))
        name = name + u" (" + mnemonic_ + u")";
    ToolTip2::createCustomTip(dynamic_cast<platform::TipEvent&>(event),
                              {.description = ContextManager::getCaption(getDescription()), .name = name});
    // Keeps later listeners from handling the event after the tip is made.
    event.stopNow();
}

std::vector<Ref<Component>> AnalyzerAction::getComponents() const
{
    // Strong references, so that no component disappears while a caller goes through them.
    std::vector<Ref<Component>> living;
    for (const Weak<Component>& component : components_) {
        if (component)
            living.push_back(component.lock());
    }
    return living;
}

Component* AnalyzerAction::getComponent() const
{
    const std::vector<Ref<Component>> components = getComponents();
    // The oldest one still living. The pointer doesn't own it, as the references end with this
    // method.
    return components.empty() ? nullptr : components.front().get();
}

void AnalyzerAction::checkEnabled()
{
    // Components don't follow isEnabled() by themselves; they show the state of the last call.
    for (const Ref<Component>& component : getComponents())
        component->setEnabled(isEnabled());
}

void AnalyzerAction::localize()
{
    for (const Ref<Component>& component : getComponents()) {
        if (auto* titled = as<TitleButton>(component)) {
            titled->setTitle(ContextManager::getCaption(getLabel()));
            titled->setToolTip(ContextManager::getCaption(getDescription()));
        } else if (auto* button = as<Button2>(component)) {
            button->setLabel(ContextManager::getCaption(getLabel()));
        }
    }
}

bool AnalyzerAction::isSelected() const
{
    for (const Ref<Component>& component : getComponents()) {
        // The first toggle button speaks for the action; without one it counts as not selected.
        if (const auto* button = as<TitleButton>(component); button && button->isToggle())
            return button->isSelected();
    }
    return false;
}

void AnalyzerAction::setSelected(bool selected)
{
    // Takes effect only at the next update, so isSelected() may give the old state until then.
    // Without a living component nothing is scheduled, and the state isn't remembered.
    if (Component* first = getComponent())
        platform::nextUpdate(*first, {this, [this, selected] { setSelected0(selected); }});
}

void AnalyzerAction::setSelected0(bool selected)
{
    for (const Ref<Component>& component : getComponents()) {
        if (auto* button = as<TitleButton>(component))
            button->setSelected(selected);
    }
}

void AnalyzerAction::clear()
{
    // The components stay on display and still run the action, but enabling, translating and
    // selecting no longer reach them.
    components_.clear();
}

bool AnalyzerAction::equals(const Value& other) const
{
    return other.isObject() && &other.object()->classInfo() == &classInfo();
}

Text AnalyzerAction::toText() const
{
    return Text::fromUtf8(classInfo().name);
}

bool looksSame(const Actions& a, const Actions& b)
{
    // With both ends given, lists of different lengths are unequal, and neither is read past its
    // end.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const auto& one, const auto& other) {
        return one->getID() == other->getID() && one->getIconResource() == other->getIconResource();
    });
}

}  // namespace fl
