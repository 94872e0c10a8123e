#pragma once

#include "fl/widget/base/Panes.h"
#include "fl/widget/keys/DialogKeys.h"
#include "fl/widget/window/EdgeResizer.h"
#include "platform/control/window/TitleWindow.h"

namespace fl {

// The base of the system's movable dialogs. It can be resized at its edges, has its own letters and
// shortcuts, and fetches its texts when it is created. Then these run in order: `localize`,
// `setFocusIndex(1)`, `initFocus`, `populate`, and `center`. Dialogs override them, and also `update`, which
// takes what was entered.
//
// Dialogs are opened and closed through `WinManager`.
class TitleWindow2 : public platform::TitleWindow,
                     public DialogKeys,
                     public IMnemonicManager,
                     public virtual IDesignPane
{
    CLASS_NAME(TitleWindow2, platform::TitleWindow, "quorvane.fl.widget.TitleWindow2")
public:
    TitleWindow2();

    void setVerticalGap(double gap);
    bool showHelpButton() const { return showHelpButton_; }
    void setShowHelpButton(bool shows);
    // The help button opens the help page of this topic. It also runs `helpCommand` with `helpId` in whatever
    // surrounds the program.
    const Text& helpId() const { return helpId_; }
    void setHelpId(const Text& id) { helpId_ = id; }
    void setHelpCommand(const Text& command);

    // The object that the window was opened over.
    platform::DisplayObject* openedOver() const { return openedOver_.get(); }
    void setOpenedOver(platform::DisplayObject* object) { openedOver_ = object; }
    // The object that owns the window. A press in the window doesn't count as one outside that object.
    platform::DisplayObject* downer() const { return downer_.get(); }
    void setDowner(platform::DisplayObject* owner) { downer_ = owner; }
    platform::DisplayObject* opener() const override { return downer_.get(); }

    bool moveCenter() const { return moveCenter_; }
    void setMoveCenter(bool moves) { moveCenter_ = moves; }
    // Moves the window over the middle of the object that it was opened over, and makes it visible. False
    // when it stays where it is.
    virtual bool center();

    MnemonicManagerImpl& mnemonics() override { return mnemonics_; }

    bool mouseIn() const override;
    List<Text> getIDs() const override;
    void localize() override {}
    void initFocus() override {}
    void populate() override {}
    bool update() override { return true; }
    void setFocusIndex(double index) override { focusIndex_ = index; }
    double getFocusIndex() const override { return focusIndex_; }

protected:
    // Called when the window and everything in it has been created. Fetches the texts.
    virtual void created();
    virtual platform::Size leastSize() const { return {120, 80}; }
    virtual void showHelp();

    Ref<platform::FocusManager> makeFocusManager() override;
    void partAdded(Name name, platform::DisplayObject& part) override;

private:
    void addHelpButton(platform::Container& titleBar);
    void textsArrived();

    MnemonicManagerImpl mnemonics_{*this};
    Ref<EdgeResizer> resizer_;
    Ref<platform::Button> helpButton_;
    Weak<platform::DisplayObject> openedOver_;
    Weak<platform::DisplayObject> downer_;
    Text helpId_;
    Text helpCommand_ = u"sheetHelp";
    double focusIndex_ = kNaN;
    bool showHelpButton_ = false;
    bool moveCenter_ = true;
};

// Centres a window over an object, whatever they lie in. False when one of them is off the stage.
bool centerOver(platform::Component& window, const platform::DisplayObject* object);

}  // namespace fl
