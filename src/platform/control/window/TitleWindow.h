#pragma once

#include "platform/display/SkinnedComponent.h"

namespace platform {

class FocusManager;

// A window above the application: a title bar to move it by, a box that closes it, and its elements below. It
// is opened and removed through `PopUps`, and while it is open the keys go to it alone. The close box only
// sends `close`: whoever opened the window decides.
//
// Skin parts, all optional: "contentGroup", "titleDisplay", "moveArea", "closeButton", and "topGroup", which
// holds what stands in the title bar.
class TitleWindow : public SkinnedComponent
{
    CLASS_NAME(TitleWindow, SkinnedComponent, "quorvane.TitleWindow")
public:
    TitleWindow();

    const Text& title() const { return title_; }
    void setTitle(const Text& title);
    bool showsCloseButton() const { return showsCloseButton_; }
    void setShowsCloseButton(bool shows);

    bool isTitleWindow() const override { return true; }
    bool isPopUp() const override { return true; }

protected:
    virtual Ref<FocusManager> makeFocusManager();
    Ref<Skin> makeSkin() const override;
    void partAdded(Name name, DisplayObject& part) override;

private:
    void showTitle();
    void showCloseButton();
    void opened();
    void stageResized();
    void pressHeard(Event& event);
    void startMove(PointerEvent& event);
    void moved(PointerEvent& event);

    Text title_;
    bool showsCloseButton_ = true;
    Ref<FocusManager> focusManager_;
    // Where the finger holds the window, in the window's coordinates.
    Point grip_;
};

}  // namespace platform
