#include "fl/gui/ws/StatusBar.h"

#include "fl/ContextManager.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/Label2.h"
#include "platform/control/Cursors.h"
#include "platform/control/list/ListBox.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr std::uint32_t BG_COLOR = 0xF1F2F8;
constexpr std::uint32_t LINE_COLOR = 0xC6C6C6;
constexpr std::uint32_t MIDDLE_LINE_COLOR = 0xCACBD6;
constexpr double REDCOLOR = 0xFF0000;
constexpr double DEFCOLOR = 0;
constexpr double COMBOBOX_DEFCOLOR = 0x494A57;
constexpr double LABEL_WIDTH = 60;
constexpr double LIST_WIDTH = 160;
constexpr double GAP = 8;
// The text is lifted so that capitals stand in the middle: few letters reach below the line.
constexpr double kLift = -2;

void setLink(Label2& label, const Handler& listener, bool isLink)
{
    const Handler hand(&label, u"hand", [](Event& event) {
        platform::Cursors::removeAll();
        if (event.type == on::enter)
            platform::Cursors::add(platform::StyleSheet::declared(u".Cursors", u"HandMouse"));
    });
    for (const auto& [type, handler] :
         {std::pair(on::tap, listener), std::pair(on::enter, hand), std::pair(on::leave, hand)}) {
        if (isLink)
            label.listen(type, handler);
        else
            label.unlisten(type, handler);
    }
    label.setStyle(u"textDecoration", isLink ? Value(u"underline") : Value());
}

void place(Label2& label, double x, double width, double height)
{
    label.move(x, kLift);
    label.setActualSize(std::max(0.0, width), height);
    label.setToolTip(label.isCut() ? label.text() : Text());
}

Text idOf(const Value& item)
{
    return item.record() ? item.record()->get(u"value").text() : Text();
}

}  // namespace

StatusBar::StatusBar() : first_(make<Label2>()), second_(make<Label2>())
{
    addChild(first_);
    addChild(second_);
}

void StatusBar::setStatusText(const Text& text)
{
    first_->setText(text);
    requestLayout();
}

void StatusBar::setStatus2Text(const Text& text)
{
    second_->setText(text);
    requestLayout();
}

void StatusBar::addStatusListener(const Handler& listener)
{
    setLink(*first_, listener, true);
    first_->setStyle(u"fontWeight", u"bold");
}

void StatusBar::removeStatusListener(const Handler& listener)
{
    setLink(*first_, listener, false);
    first_->setStyle(u"fontWeight", {});
}

void StatusBar::addStatus2Listener(const Handler& listener)
{
    setLink(*second_, listener, true);
}

void StatusBar::removeStatus2Listener(const Handler& listener)
{
    setLink(*second_, listener, false);
}

// ---- Layouts.

LayoutChoices* StatusBar::sheet() const
{
    return dynamic_cast<LayoutChoices*>(sheet_.get());
}

bool StatusBar::isInSync(const Value& item) const
{
    return !sheet() || !item || sheet()->checkSync(idOf(item));
}

void StatusBar::setVSContext(const IRef<LayoutChoices>& sheet)
{
    sheet_ = sheet.object();
    sheet_->listen(LayoutChoices::LAYOUT_STATUS_CHANGED, Handler(this, &StatusBar::resetLayoutValues));
    layoutLabel_ = make<Label2>();
    layoutLabel_->setText(ContextManager::getString(u"Layout") + u":");
    layouts_ = make<ComboBox2>();
    layouts_->setDropDownMaxWidth(500);
    layouts_->setRendererFunc([this](platform::ListRow& row) {
        row.setStyle(u"color", isInSync(row.item()) ? DEFCOLOR : REDCOLOR);
    });
    layouts_->listen(on::change, Handler(this, &StatusBar::layoutChosen));
    for (const Ref<platform::Component>& part :
         {Ref<platform::Component>(layoutLabel_), Ref<platform::Component>(layouts_)}) {
        part->setVisible(false);
        addChild(part);
    }
}

void StatusBar::resetLayoutValues()
{
    if (!sheet())
        return;
    const Text selected = idOf(layouts_->selectedItem());
    layouts_->setItems(sheet()->getLayoutNames());
    setSelectedLayout(selected);
    layouts_->setVisible(layouts_->items()->size() > 1);
    layoutLabel_->setVisible(layouts_->isVisible());
    refreshLayoutStatus();
    requestLayout();
}

void StatusBar::setSelectedLayout(const Text& id)
{
    const Ref<ValueList> items = layouts_ ? layouts_->items() : nullptr;
    for (int i = 0; items && i < items->size(); ++i) {
        if (idOf(items->at(i)) == id)
            return layouts_->setSelectedIndex(i);
    }
}

void StatusBar::refreshLayoutStatus()
{
    const Ref<ValueList> items = layouts_ ? layouts_->items() : nullptr;
    if (!items)
        return;
    const bool allInSync =
        std::all_of(items->begin(), items->end(), [&](const Value& item) { return isInSync(item); });
    layoutLabel_->setStyle(u"color", allInSync ? DEFCOLOR : REDCOLOR);
    layouts_->setStyle(u"color", isInSync(layouts_->selectedItem()) ? COMBOBOX_DEFCOLOR : REDCOLOR);
}

void StatusBar::layoutChosen()
{
    if (sheet())
        sheet()->chooseLayout(idOf(layouts_->selectedItem()));
}

void StatusBar::updateDisplayList(double width, double height)
{
    const bool hasChoice = layouts_ && layouts_->isVisible();
    place(*first_, 4, width / 2 - (hasChoice ? LABEL_WIDTH + LIST_WIDTH + 2 * GAP : 0), height);
    place(*second_, width / 2 + GAP, width / 2 - 2 * GAP, height);
    if (layouts_) {
        place(*layoutLabel_, first_->width() + GAP, layoutLabel_->preferredWidth(), height);
        layouts_->move(layoutLabel_->x() + layoutLabel_->width() + GAP, 1);
        layouts_->setActualSize(LIST_WIDTH, height - 2);
    }
    UIComponent2::updateDisplayList(width, height);
}

void StatusBar::paint()
{
    surface().clear();
    surface().fill(BG_COLOR);
    surface().rect(0, 0, width(), height());
    surface().endFill();
    for (const double x : {0.0, width() / 2, width()}) {
        surface().lineStyle({.colour = x == width() / 2 ? MIDDLE_LINE_COLOR : LINE_COLOR, .snapped = true});
        surface().moveTo(x, 0);
        surface().lineTo(x, height());
    }
}

}  // namespace fl
