#include "fl/gui/designer/toolbar/ButtonMenu.h"

#include "fl/widget/base/Groups.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/Icon.h"
#include "platform/control/Look.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

constexpr int kMostRows = 8;
constexpr double kImageSize = 34;

// A panel with rows of buttons, which all have the same width.
class ButtonList : public VGroup2
{
    CLASS_NAME(ButtonList, VGroup2, "quorvane.fl.gui.ws.action.ButtonList")
public:
    explicit ButtonList(const Actions& actions = {}, double leastWidth = 0) : leastWidth_(leastWidth)
    {
        const std::size_t perRow = (actions.size() + kMostRows - 1) / kMostRows;
        Ref<HGroup2> line;
        row().gap = 0;
        setCanFocus(true);
        setFilters({platform::paperShadow()});

        for (const Ref<AnalyzerAction>& action : actions) {
            if (buttons_.size() % perRow == 0) {
                addElement(line = make<HGroup2>());
                line->row().gap = 0;
                line->row().verticalAlign = platform::Align::stretch;
            }

            const Ref<TitleButton> button = buttons_.emplace_back(action->createTitleButton());
            button->setType(TitleButton::BIG_BUTTON);
            button->setImageSize(kImageSize);
            button->needAlignWithContent = true;
            line->addElement(button);
        }
    }

protected:
    void commitProperties() override
    {
        VGroup2::commitProperties();
        double width = leastWidth_;

        for (const Ref<TitleButton>& button : buttons_) {
            platform::validateNow(*button);
            width = std::max(width, button->measuredWidth());
        }

        for (const Ref<TitleButton>& button : buttons_)
            button->setWidth(width);
    }

private:
    const double leastWidth_;
    std::vector<Ref<TitleButton>> buttons_;
};

platform::Rect placeOf(const platform::Component& component)
{
    return platform::mapped(component.toStage(), {0, 0, component.width(), component.height()});
}

}  // namespace

ButtonMenu::ButtonMenu()
    : DropDownControl(platform::key::enter), icon_(make<platform::Icon>()), arrow_(make<platform::Icon>())
{
    arrow_->setStyleName(u"dropDownMark");
}

void ButtonMenu::setActions(const Actions& actions)
{
    actions_ = actions;
    forgetPane();
}

void ButtonMenu::setIcon(const Value& icon)
{
    icon_->setSource(icon);
}

List<Text> ButtonMenu::getIDs() const
{
    const auto keys = listOf<Text>({});

    for (const Ref<AnalyzerAction>& action : actions_) {
        const List<Text> own = action->getIDs();
        keys->items().insert(keys->end(), own->begin(), own->end());
    }

    return keys;
}

void ButtonMenu::localize()
{
    for (const Ref<AnalyzerAction>& action : actions_)
        action->localize();
}

Ref<platform::Component> ButtonMenu::createPane()
{
    const auto list = make<ButtonList>(actions_, holder().width());
    list->listen(on::tap, Handler(this, &ButtonMenu::close));
    list_ = list;
    return list;
}

void ButtonMenu::opened()
{
    openedAt_ = placeOf(holder());
    list_->setFocus();
}

void ButtonMenu::closed()
{
    if (auto* button = as<TitleButton>(&holder()))
        button->setSelected(buttonSelected_);
}

void ButtonMenu::createChildren()
{
    DropDownControl::createChildren();
    icon_->setStyle(u"iconSize", holder().style(u"bigIconSize"));
    arrow_->setSource(style(u"downIcon"));
    addChild(icon_);
    addChild(arrow_);

    holder().listen(on::press, Handler(this, u"remember", [this] {
                        if (const auto* button = as<TitleButton>(&holder()); button && !isOpen())
                            buttonSelected_ = button->isSelected();
                    }));
    holder().listen(on::updateComplete, Handler(this, u"follow", [this] {
                        if (placeOf(holder()) != openedAt_)
                            close();
                    }));
}

void ButtonMenu::measure()
{
    setMeasured(std::max(kImageSize, icon_->preferredWidth() + arrow_->preferredWidth()),
                icon_->preferredHeight());
}

void ButtonMenu::updateDisplayList(double width, double height)
{
    DropDownControl::updateDisplayList(width, height);
    const platform::Size icon = icon_->preferredSize(), arrow = arrow_->preferredSize();
    icon_->setActualSize(icon.width, icon.height);
    arrow_->setActualSize(arrow.width, arrow.height);
    arrow_->move(width - arrow.width, std::trunc((height - arrow.height) / 2));
    GUITool::setDimmed(*this, !isEnabled());
}

ButtonMenuAction::ButtonMenuAction(const Text& label, const Text& description, const Text& iconStyle)
    : AnalyzerAction(label, {}, true, description, iconStyle)
{}

Ref<TitleButton> ButtonMenuAction::createTitleButton()
{
    const Ref<TitleButton> button = AnalyzerAction::createTitleButton();
    menu_->setIcon(getIconResource());
    button->setComponent(menu_);
    return button;
}

List<Text> ButtonMenuAction::getIDs() const
{
    const List<Text> keys = AnalyzerAction::getIDs(), more = menu_->getIDs();
    keys->items().insert(keys->end(), more->begin(), more->end());
    return keys;
}

void ButtonMenuAction::localize()
{
    AnalyzerAction::localize();
    menu_->localize();
}

}  // namespace fl
