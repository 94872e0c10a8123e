#pragma once

#include "platform/base/Callback.h"
#include "platform/display/Container.h"

#include <functional>

#include <QImage>

namespace platform {

class Pointer;
class Renderer;

// The root of the display tree, one for the program's one window. Its layers, from back to front: the
// application, pop-ups, tooltips with the drag image, and the splash. Pop-ups aren't inside the application,
// so a listener there hears no press in a pop-up, while a listener on the stage hears them all.
class Stage : public Component
{
    CLASS_NAME(Stage, Component, "quorvane.Stage")
public:
    Stage();
    ~Stage() override;

    // The stage of this program; null before the window exists.
    static Stage* current();

    Container& application() { return *application_; }
    Component& popUps() { return *popUps_; }
    Component& tips() { return *tips_; }
    Component& splash() { return *splash_; }

    // In pixels. Sends `resize` with the old size, then `orientation` when it changes between upright and
    // wide.
    void resize(double width, double height);

    // Dots per inch of the screen, as measured.
    double dotsPerInch() const { return dotsPerInch_; }
    // `scale` is how much larger than usual the user wants to see everything.
    void setScreen(double dotsPerInch, double scale);
    // The density class: 160, 240, 320, 480 or 640. Setting one overrides that of the screen; 0 ends that.
    int density() const;
    void setDensity(int density);
    // The factor by which touch controls multiply their sizes.
    double densityScale() const { return density() / 160.0; }

    Pointer& pointer() { return *pointer_; }
    Renderer& renderer() { return *renderer_; }
    FocusManager& focus();

    // BACK, HOME and the window's close button don't travel through the tree. The newest handler is asked
    // first, and the first one to answer true ends the press. A handler ends with its owner.
    enum class Button { back, home, close };
    void onButton(Button button, Object* owner, std::function<bool()> handler);
    // Removes the newest handler of this owner.
    void offButton(Button button, Object* owner);
    bool pressButton(Button button);

protected:
    void constructed() override;
    void listenerAdded(Name type) override;

private:
    struct ButtonHandler;

    Ref<Container> application_;
    Ref<Component> popUps_;
    Ref<Component> tips_;
    Ref<Component> splash_;
    Ref<FocusManager> focus_;
    std::unique_ptr<Pointer> pointer_;
    std::unique_ptr<Renderer> renderer_;
    std::vector<ButtonHandler> buttonHandlers_;
    double dotsPerInch_ = kNaN;
    double scale_ = 1;
    int density_ = 0;
};

// The density scale of the current stage; 1 when unknown.
double densityScale();

}  // namespace platform
