#pragma once

#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "mobile/Platform.h"
#include "platform/display/Container.h"

namespace platform {
class Label;
}

namespace mobile {

class ActionButton;
class ActionCallout;
class ImageButton;

// The dark bar at the bottom of a sheet. It shows what can be done with the object that was tapped last, and
// a word about its state. It hides at a press outside all objects, and when it is swiped down. Its screen
// gives it its width and place.
class MiniToolbar : public platform::Container, public fl::ObjectToolbar
{
    CLASS_NAME(MiniToolbar, platform::Container, "quorvane.mobile.components.MiniToolbar")

public:
    // How many actions stand in the row when not all of them fit.
    static constexpr int VISIBLE_ACTION_COUNT = 4;

    MiniToolbar();

    fl::VSObject* parentObj() const override;
    void setParentObj(fl::VSObject* view) override;

    bool setActions(const fl::Actions& actions, bool force = false) override;
    const std::optional<fl::Actions>& getActions() const override { return actions_; }
    Text getStatus() const override;
    void setStatus(const Text& text) override;
    void clear();

    bool isShowing() const override { return isVisible(); }
    void show() override;
    void hide() override;
    // Opens a callout with the actions that didn't fit.
    void showAllActions();

protected:
    void updateDisplayList(double width, double height) override;

private:
    void fillRow();
    void emptyRow();
    void watchPresses();
    void pressedAnywhere(platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);

    Weak<fl::VSObject> view_;
    std::optional<fl::Actions> actions_;
    Ref<platform::Label> status_;
    Ref<platform::Container> row_;
    std::vector<Ref<ActionButton>> buttons_;
    Ref<ImageButton> more_;
    // The last callout with the actions that didn't fit.
    Weak<ActionCallout> rest_;
    // Where the last press was, in its own coordinates.
    double downY_ = kNaN;
};

}  // namespace mobile
