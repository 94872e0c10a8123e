#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

// Marks an action that would lose what is being typed into a form table.
class NeedsValidForm
{
protected:
    virtual ~NeedsValidForm() = default;
};

// A table that may be a form.
class FormHolder
{
public:
    // Commits what is being edited and closes its editor; false when that is not valid.
    virtual bool commitForm() = 0;

protected:
    ~FormHolder() = default;
};

// The row of small buttons at the right end of a title. It has the size of its buttons.
class MiniToolbar : public UIComponent2
{
    CLASS_NAME(MiniToolbar, UIComponent2, "quorvane.fl.gui.ws.MiniToolbar")

public:
    // Sent when its buttons were laid out.
    inline static const Name RESIZED = u"resized";
    static constexpr double GAP = 2;
    static constexpr double DEFAULT_HEIGHT = 17;
    static constexpr double FLYOUT = 7;

    MiniToolbar();

    // False when it shows the same already.
    bool setActions(const Actions& actions, bool force = false);
    const Actions& getActions() const { return actions_; }
    // The buttons stay until the next are set.
    void clearActions() { actions_.clear(); }
    // Adds a button that stands for no action, unless there is one like it.
    void addTitleButton(const Ref<TitleButton>& button);
    // Hides the first `count` buttons.
    void invisibleButtons(int count);
    // Runs the action even when it is disabled.
    void activateAction(int index, Event* event = nullptr);
    void clear();

    // NaN for none.
    double getFill() const { return fill_; }
    void setFill(double colour);
    void setRightGap(double gap);
    // Whether the buttons are folded away behind a mark in the corner.
    bool isFlyOut() const { return isFlyOut_; }
    void setFlyOut(bool is);
    bool isMouseOver() const { return isMouseOver_; }

    // Its owner hands it the keys.
    void processKeyboardEvent(platform::KeyEvent& event);
    void navigateToolbar(const platform::KeyEvent& event);
    int toolbarFocusIndex() const { return focusIndex_; }
    void drawButtonFocus(bool shows);

    struct AccessibilityDetails
    {
        Text name;
        Text description;
    };
    AccessibilityDetails getAccessibilityDetails() const;

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void paint() override;

private:
    void addButton(const Ref<platform::Component>& button);
    void buttonsChanged();

    Actions actions_;
    std::vector<Ref<platform::Component>> buttons_;
    double fill_ = 0xFFFFFF;
    double rightGap_ = 0;
    int focusIndex_ = -1;
    bool showsFocus_ = false;
    bool isFlyOut_ = false;
    bool isMouseOver_ = false;
    bool hasNewButtons_ = false;
};

}  // namespace fl
