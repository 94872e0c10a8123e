#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/widget/base/Box2.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/button/TitleButton.h"

namespace fl {

class AnalyzerContext;

// A component that has the application's context, for the toolbars inside it.
class ContextHolder
{
public:
    virtual Ref<AnalyzerContext> context() const = 0;

protected:
    ~ContextHolder() = default;
};

// The base of the toolbars of a designer and a composer: a row of buttons, each made by an action.
class ToolbarPane : public HBox2, public virtual IContainer2
{
    CLASS_NAME(ToolbarPane, HBox2, "quorvane.fl.gui.ToolbarPane")
public:
    // In the shared store: false hides the titles of the buttons.
    static constexpr char16_t TOOLBAR_TEXT[] = u"toolbarText";

    ToolbarPane();

    const Actions& getActions() const { return analyzerActions_; }
    // The context of the nearest holder around the toolbar.
    Ref<AnalyzerContext> getContext();
    // Follows the stored setting; buttons inside other containers stay as they are.
    void updateButtonText();
    // Forgets what was copied or cut.
    virtual void clearTransaction(bool keep = false) {}

    void setFocusIndex(double index) override { focusIndex_ = index; }
    double getFocusIndex() const override { return focusIndex_; }
    List<Text> getIDs() const override;
    void localize() override;
    bool mouseIn() const override { return own::isUnderPointer(*this); }

protected:
    virtual void addActions() {}
    // Adds a button for the action to the container, or without one to the toolbar itself.
    Ref<TitleButton> addAction(const Ref<AnalyzerAction>& action, platform::Container* container = nullptr,
                               int type = TitleButton::BIG_BUTTON);
    // Lists an action that has a control of its own in place of a button.
    void listAction(const Ref<AnalyzerAction>& action) { analyzerActions_.push_back(action); }
    void addSeparator(platform::Container* container = nullptr);
    virtual void createMenu();

    void createChildren() override;

private:
    void paneHidden() { clearTransaction(); }
    void addTimer();

    Actions analyzerActions_;
    Weak<AnalyzerContext> context_;
    double focusIndex_ = -1;
};

}  // namespace fl
