#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/designer/toolbar/DropDownControl.h"

namespace fl {

// The picture of a toolbar button that drops down further buttons: an icon with the style `downIcon` beside
// it.
class ButtonMenu : public DropDownControl
{
    CLASS_NAME(ButtonMenu, DropDownControl, "quorvane.fl.gui.ws.action.ButtonMenu")
public:
    ButtonMenu();

    const Actions& getActions() const { return actions_; }
    void setActions(const Actions& actions);
    void setIcon(const Value& icon);
    // What the toolbar button is when the list has closed. A press on the button remembers what it was.
    void setButtonSelected(bool selected) { buttonSelected_ = selected; }

    List<Text> getIDs() const override;
    void localize() override;

protected:
    Ref<platform::Component> createPane() override;
    void opened() override;
    void closed() override;

    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    const Ref<platform::Icon> icon_;
    const Ref<platform::Icon> arrow_;
    Actions actions_;
    Weak<platform::Component> list_;
    platform::Rect openedAt_;
    bool buttonSelected_ = false;
};

// An action whose button drops down others.
class ButtonMenuAction : public AnalyzerAction
{
    CLASS_NAME(ButtonMenuAction, AnalyzerAction, "quorvane.fl.gui.ws.action.ButtonMenuAction")
public:
    ButtonMenu& menu() const { return *menu_; }

    void actionPerformed(Event* event = nullptr) override { menu_->actionPerformed(event); }
    Ref<TitleButton> createTitleButton() override;
    List<Text> getIDs() const override;
    void localize() override;

protected:
    ButtonMenuAction(const Text& label, const Text& description, const Text& iconStyle = u"icon");

private:
    const Ref<ButtonMenu> menu_ = make<ButtonMenu>();
};

}  // namespace fl
