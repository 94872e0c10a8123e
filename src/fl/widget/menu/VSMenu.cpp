/*
 * Shows a menu made from `MenuEntry` values and runs the action of the chosen line. The lines are
 * made once, in `createChildren`, and keep their own copies of the entries. Pointer and arrow keys
 * move the same mark, and a tap, Enter and Space all end in `VSMenuItem::choose`. The menu hears
 * keys through a listener on the stage, which `popUp` adds and `close` removes.
 */
#include "fl/widget/menu/VSMenu.h"

#include "fl/widget/base/Box2.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Separator.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kPadding = 4;

}  // namespace

// An item with an icon starts out selected, because `show` makes the mark visible only for
// selected items. The icon then stands where the check would be.
VSMenuItem::VSMenuItem(const MenuEntry& entry, const Value& icon)
    : entry_(entry), icon_(icon), selected_(bool(icon)), executable_(entry.isExecutable)
{
    row().verticalAlign = platform::Align::middle;
    setHitWhole(true);
    setChildrenTakePointer(false);
    setMinHeight(styleNumber(u"minHeight"));
    if (entry.tip && entry.tip != entry.label) {
        setToolTip(entry.tip);
        ToolTip2::attach(*this);
    }
    listen(on::tap, Handler(this, &VSMenuItem::choose));
}

void VSMenuItem::createChildren()
{
    HGroup2::createChildren();
    mark_ = make<platform::Icon>(icon_ ? icon_ : style(u"checkIcon"));
    mark_->setStyleName(u"menuMark");
    text_ = make<platform::Label>(text());
    // Takes the width that is left over, which pushes the shortcut to the right edge.
    text_->setPercentWidth(100);
    // A label of "Open", a tab and "Ctrl+O" is split at the tab. Without a tab this part is empty,
    // and no shortcut is added below.
    shortcut_ = make<platform::Label>(Text(entry_.label.string().section(u'\t', 1)));
    shortcut_->setStyleName(u"menuShortcut");
    addElement(mark_);
    addElement(text_);
    if (shortcut_->text().isFilled())
        addElement(shortcut_);
    show();
}

Text VSMenuItem::text() const
{
    return Text(entry_.label.string().section(u'\t', 0, 0));
}

void VSMenuItem::setSelected(bool selected)
{
    selected_ = selected;
    show();
}

void VSMenuItem::setExecutable(bool executable)
{
    executable_ = executable;
    show();
}

void VSMenuItem::show()
{
    // The setters may be called before the children exist. Their values are kept, and
    // `createChildren` calls this again.
    if (!text_)
        return;
    mark_->setVisible(selected_);
    setStyle(u"color", executable_ ? Value() : style(u"disabledColor"));
    setStyle(u"backgroundColor", marked_ ? style(u"rollOverBGColor") : Value());
}

void VSMenuItem::setMarked(bool marked)
{
    if (marked_ == marked)
        return;
    marked_ = marked;
    show();
}

void VSMenuItem::choose()
{
    // A choice that does nothing also leaves the menu open.
    if (!executable_ || !entry_.action)
        return;
    // An editor that opens takes the keys at once.
    if (auto* menu = platform::findAncestor<VSMenu>(this); menu && menu->popped())
        menu->focusManager()->setYields(true);
    entry_.action(entry_.args);
    // Looked up again, since the action may have taken this line out of its menu.
    if (auto* menu = platform::findAncestor<VSMenu>(this))
        menu->popDown();
}

VSMenu::VSMenu()
{
    listen(OUT_MOUSE_DOWN, Handler(this, u"pressedOutside", [this] { popDown(); }));
}

void VSMenu::createChildren()
{
    const Ref<VBox2> box = make<VBox2>();
    box->setStyleName(u"menu");
    box->setGap(0);
    box->setPaddingTop(kPadding);
    box->setPaddingBottom(kPadding);
    box->setFilters({platform::paperShadow()});
    box->setHorizontalAlign(platform::Align::stretch);
    box->setHorizontalScrollPolicy(u"off");
    for (const MenuEntry& entry : customItems) {
        if (entry.hasSeparator)
            box->addElement(make<platform::Separator>());
        const Ref<VSMenuItem> item = createMenuItem(entry);
        // Holds a bare pointer, because a `Ref` to the item in its own listener would be a cycle
        // that keeps it alive.
        item->listen(on::enter, Handler(this, u"enter", [this, item = item.get()] { mark(item); }));
        item->listen(on::leave, Handler(this, u"leave", [this] { mark(nullptr); }));
        items_.push_back(item);
        box->addElement(item);
    }
    setComponent(box);
    PopUpable::createChildren();
}

Ref<VSMenuItem> VSMenu::createMenuItem(const MenuEntry& entry) const
{
    return make<VSMenuItem>(entry);
}

void VSMenu::popUp(platform::DisplayObject* parent, bool modal)
{
    setMaxHeight(roomOnStage().height);
    PopUpable::popUp(parent, modal);
    alignWith();
    focusManager()->setYields(false);
    // With `capture`, the menu hears a key before the control that has kept the focus.
    stage()->listen(on::keyDown, Handler(this, &VSMenu::keyHeard), {.capture = true});
}

void VSMenu::close(bool commit, const Value& data)
{
    // Must name the same handler and the capture phase again to match the listener from `popUp`,
    // and comes before the base class closes the menu, while the stage is still at hand.
    if (popped())
        stage()->unlisten(on::keyDown, Handler(this, &VSMenu::keyHeard), true);
    PopUpable::close(commit, data);
}

void VSMenu::keyHeard(platform::KeyEvent& event)
{
    // A question may have opened above it.
    if (!focusManager()->isActive())
        return;
    // Done before the key is looked at, so that keys without a meaning here don't get through to
    // the focused control either.
    event.take(*this);
    event.stopNow();
    event.cancel();
    if (event.code == key::escape)
        return popDown();
    if (event.code != key::enter && event.code != key::space)
        return moveMark(event.code);
    const auto marked = std::ranges::find_if(items_, &VSMenuItem::isMarked);
    // Repeats are left out, so a key that is held down doesn't choose. The temporary `Ref` keeps
    // the line alive while its action runs, even if that drops the menu.
    if (marked != items_.end() && !event.repeats)
        Ref(*marked)->choose();
}

// Goes round, and past the items that can't be chosen.
void VSMenu::moveMark(int code)
{
    // 1 for Down and Home, -1 for Up and End, 0 for other keys, which leave the mark alone.
    const int way = (code == key::down || code == key::home) - (code == key::up || code == key::end);
    const int count = int(items_.size());
    const auto marked = std::ranges::find_if(items_, &VSMenuItem::isMarked);
    const bool isFresh = code == key::home || code == key::end || marked == items_.end();
    int at = !isFresh ? int(marked - items_.begin()) : way > 0 ? -1 : count;
    for (int i = 0; way != 0 && i < count; ++i) {
        at = (at + way + count) % count;
        if (!items_[at]->getExecutable())
            continue;
        mark(items_[at].get());
        return items_[at]->bringIntoSight({0, 0, items_[at]->width(), items_[at]->height()});
    }
}

void VSMenu::mark(const VSMenuItem* marked)
{
    // At most one line stays marked; null clears them all.
    for (const Ref<VSMenuItem>& item : items_)
        item->setMarked(item == marked);
}

Ref<VSMenuItem> VSMenu::getMenuItem(const Text& text) const
{
    // Compares without the shortcut, so "Save" also finds a line whose label goes on after a tab.
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [&](const Ref<VSMenuItem>& item) { return item->text() == text; });
    return found == items_.end() ? Ref<VSMenuItem>() : *found;
}

Ref<VSMenuItem> VSIconMenu::createMenuItem(const MenuEntry& entry) const
{
    // An entry without an icon gets the usual check mark, hidden until the line is selected.
    return make<VSMenuItem>(entry, entry.iconRes);
}

}  // namespace fl
