#include "fl/widget/menu/VSMenu.h"

#include "fl/widget/base/Box2.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/Separator.h"

namespace fl {

namespace on = platform::on;

namespace {

constexpr double kPadding = 4;

}  // namespace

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
    listen(on::tap, Handler(this, &VSMenuItem::tapped));
    listen(on::enter, Handler(this, u"enter", [this] { isOver_ = true, show(); }));
    listen(on::leave, Handler(this, u"leave", [this] { isOver_ = false, show(); }));
}

void VSMenuItem::createChildren()
{
    HGroup2::createChildren();
    mark_ = make<platform::Icon>(icon_ ? icon_ : style(u"checkIcon"));
    mark_->setStyleName(u"menuMark");
    text_ = make<platform::Label>(text());
    text_->setPercentWidth(100);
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
    if (!text_)
        return;
    mark_->setVisible(selected_);
    setStyle(u"color", executable_ ? Value() : style(u"disabledColor"));
    setStyle(u"backgroundColor", isOver_ ? style(u"rollOverBGColor") : Value());
}

void VSMenuItem::tapped()
{
    if (!executable_ || !entry_.action)
        return;
    entry_.action(entry_.args);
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
        items_.push_back(createMenuItem(entry));
        box->addElement(items_.back());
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
}

Ref<VSMenuItem> VSMenu::getMenuItem(const Text& text) const
{
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [&](const Ref<VSMenuItem>& item) { return item->text() == text; });
    return found == items_.end() ? Ref<VSMenuItem>() : *found;
}

Ref<VSMenuItem> VSIconMenu::createMenuItem(const MenuEntry& entry) const
{
    return make<VSMenuItem>(entry, entry.iconRes);
}

}  // namespace fl
