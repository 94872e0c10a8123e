#pragma once

#include "fl/widget/base/Box2.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/keys/DialogKeys.h"

namespace fl {

class RemoteWindow;

// The root of a desktop application, or of a dialog in a remote window. It holds the letters and shortcuts of
// everything inside it and keeps the focus from getting lost. When it is created, it fetches its texts; then
// it is filled and sends `INIT_COMPLETE`, and again each time its window is shown.
class Application2 : public Box2, public DialogKeys, public virtual IApplication2
{
    CLASS_NAME(Application2, Box2, "quorvane.fl.widget.Application2")
public:
    // Both bubble.
    inline static const Name INIT_COMPLETE = u"InitComplete";
    inline static const Name CLOSED = u"Closed";

    Application2();
    ~Application2() override;

    void setDirection(const Text& direction);

    MnemonicManagerImpl& mnemonics() override { return mnemonics_; }
    ContextMenu* getContextMenu() const override;
    bool mouseFocusIndicator() const override { return mouseFocusIndicator_; }
    void setMouseFocusIndicator(bool shows) override { mouseFocusIndicator_ = shows; }
    platform::Component* activedWindow() const override { return activedWindow_.get(); }
    void setActivedWindow(platform::Component* window) override;
    void catalogOver() override;
    bool mouseIn() const override;
    bool hasFocus() const override;
    platform::DisplayObject* window() const override;
    void hideFocus(bool hides) override { hidesFocus_ = hides; }

    void setFocusIndex(double index) override { focusIndex_ = index; }
    double getFocusIndex() const override { return focusIndex_; }
    List<Text> getIDs() const override;
    void localize() override {}
    void initFocus() override {}
    void populate() override {}
    bool update() override { return true; }

protected:
    void escaped(platform::KeyEvent& event) override { closed(); }
    virtual void closed();
    void executeCommunication();
    void updateDisplayList(double width, double height) override;

private:
    RemoteWindow* remoteWindow() const;
    void created();
    void added();
    void keepFocus();
    void pressed();
    void showFocus();

    MnemonicManagerImpl mnemonics_{*this};
    Ref<Timer> focusCheck_;
    Weak<platform::Component> activedWindow_;
    double focusIndex_ = kNaN;
    bool mouseFocusIndicator_ = false;
    bool hidesFocus_ = false;
    bool isSized_ = false;
};

}  // namespace fl
