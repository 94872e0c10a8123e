/*
 * Shows one row of a `List2` and turns gestures on it into events that the list sends. A new item
 * arrives through `itemChanged`, which renews the label, the icon and the tip and then asks for a
 * layout. A double tap on the label lays the editor over it, typed text goes out as `EDIT_END`,
 * and the end of the edit brings the label back. Icon and editor are made when first needed and
 * kept for later items.
 */
#include "fl/widget/list/ListItemRenderer2.h"

#include "fl/widget/list/ItemEditEvent.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/input/InPlaceEditor.h"

namespace fl {

namespace {

constexpr double kLeft = 3;
constexpr double kGap = 3;
constexpr double kAroundEditor = 1;

}  // namespace

void ListItemRenderer2::constructed()
{
    LabelRow::constructed();
    listen(on::tap, Handler(this, &ListItemRenderer2::tapped));
    listen(on::doubleTap, Handler(this, &ListItemRenderer2::beginEdit));
    ToolTip2::attach(*this);
}

List2* ListItemRenderer2::getList2() const
{
    return dynamic_cast<List2*>(list());
}

void ListItemRenderer2::tapped()
{
    List2* list = getList2();
    if (!list || !list->isEnabled())
        return;
    const Ref<ItemClickEvent> event = make<ItemClickEvent>();
    event->item = item();
    event->index = index();
    event->itemRenderer = this;
    list->send(event);
}

void ListItemRenderer2::itemChanged()
{
    // An open edit belongs to the former item, so the editor is closed before the base class
    // changes the label, and takes over the new label afterwards.
    if (editor_)
        editor_->close(false);
    LabelRow::itemChanged();
    if (editor_)
        editor_->setText(label().text());

    const List2* list = getList2();
    const List2::ItemFunction iconOf = list ? list->iconFunction() : nullptr;
    if (iconOf && !icon_) {
        icon_ = make<platform::Icon>();
        icon_->setTakesPointer(false);
        icon_->borrowStyles(*this, {u"iconSize"});
        addChild(icon_);
    }
    if (iconOf)
        icon_->setSource(iconOf(item()));

    showTip();
    requestLayout();
}

void ListItemRenderer2::showTip()
{
    const List2* list = getList2();
    if (!list || !list->showDataTips())
        return setToolTip({});
    // An empty result of the function falls back to the label. The label is escaped for HTML,
    // while the function's own text is passed on as it is.
    const Text tip = list->dataTipFunction() ? list->dataTipFunction()(item()).text() : Text();
    setToolTip(tip ? tip : Text(label().text().string().toHtmlEscaped()));
}

void ListItemRenderer2::updateDisplayList(double width, double height)
{
    LabelRow::updateDisplayList(width, height);
    double allowance = 0;
    if (icon_) {
        const platform::Size size = icon_->preferredSize();
        icon_->setActualSize(size.width, size.height);
        icon_->move(kLeft, platform::nearest((height - size.height) / 2));
        allowance = size.width + kGap;
    }
    // In a row 200 wide, an icon of 16 gives an allowance of 19, so the label starts at 22 and is
    // 175 wide. Without an icon it starts at 3 and is 194 wide.
    const double x = kLeft + allowance;
    label().move(x, 0);
    label().setActualSize(std::max(0.0, width - x - kLeft), height);
    if (!editor_)
        return;
    editor_->move(x, kAroundEditor);
    editor_->setActualSize(label().width(), height - 2 * kAroundEditor);
}

platform::InPlaceEditor& ListItemRenderer2::editor()
{
    if (!editor_) {
        editor_ = make<platform::InPlaceEditor>();
        editor_->listen(on::changing, Handler(this, &ListItemRenderer2::textTyped));
        editor_->listen(on::close, Handler(this, &ListItemRenderer2::editEnded));
        addChild(editor_);
        // `updateDisplayList` places the editor only once it exists, so a new one needs another
        // layout.
        requestLayout();
    }
    return *editor_;
}

void ListItemRenderer2::beginEdit(platform::PointerEvent& event)
{
    List2* list = getList2();
    if (!list || !list->isEnabled() || !list->isEditable() || !label().bounds().contains(event.local()))
        return;
    list->send(make<ItemEditEvent>(ItemEditEvent::EDIT_BEGIN, this));
    // A listener of `EDIT_BEGIN` may already have filled the editor; the label's text goes in only
    // if it is still empty.
    if (editor().text().isEmpty())
        editor().setText(label().text());
    label().setVisible(false);
    editor().open();
}

// The event goes out before the label takes the text, so the label still has the old one while
// listeners run. If `send` gives false, the change is cancelled and the label stays.
void ListItemRenderer2::textTyped(Event& event)
{
    if (editor().text() == label().text())
        return;
    if (!list()->send(make<ItemEditEvent>(ItemEditEvent::EDIT_END, this)))
        return event.cancel();
    // If the editor is closed, the row has got its item again and shows its label.
    if (!editor().isOpen())
        return;
    label().setText(editor().text());
    showTip();
}

void ListItemRenderer2::editEnded()
{
    // The label has the last accepted text, so text that was refused doesn't come back with the
    // next edit.
    editor().setText(label().text());
    label().setVisible(true);
}

}  // namespace fl
