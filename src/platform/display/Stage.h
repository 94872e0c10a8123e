#pragma once

#include "platform/base/Callback.h"
#include "platform/display/Container.h"

#include <functional>

#include <QImage>

namespace platform {

class Pointer;
class Renderer;

// The root of the display tree: one for the program's one window. Its layers, from back to front:
// application, pop-ups, tooltips and drag image, splash. Pop-ups are not inside the application object: a
// listener there hears no press in a pop-up, a stage listener hears all.
class Stage : public Component
{
    CLASS_NAME(Stage, Component, "quorvane.Stage")
public:
    Stage();
    ~Stage() override;

    // The stage of this program; none before the window exists.
    static Stage* current();

    Container& application() { return *application_; }
    Component& popUps() { return *popUps_; }
    Component& tips() { return *tips_; }
    Component& splash() { return *splash_; }

    // Pixels. Sends `resize` with the old size, then `orientation` when the shape flips.
    void resize(double width, double height);

    // Dots per inch of the screen, as measured.
    double dotsPerInch() const { return dotsPerInch_; }
    // The scale is how much larger than usual the user wants to see everything.
    void setScreen(double dotsPerInch, double scale);
    // The class: 160, 240, 320, 480 or 640; a setting overrides it (0: none).
    int density() const;
    void setDensity(int density);
    // Touch controls multiply their own sizes by it.
    double densityScale() const { return density() / 160.0; }

    Pointer& pointer() { return *pointer_; }
    Renderer& renderer() { return *renderer_; }
    FocusManager& focus();

    // BACK, HOME and the window's own button for closing do not travel the tree: newest handler first, the
    // first that answers true ends the press. A handler ends with its owner.
    enum class Button { back, home, close };
    void onButton(Button button, Object* owner, std::function<bool()> handler);
    // Takes away the newest handler of this owner.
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
