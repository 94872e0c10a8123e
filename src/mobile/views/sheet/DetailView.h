#pragma once

#include "mobile/components/StyleView.h"

namespace fl {
class WSObject;
class WSPane;
}  // namespace fl

namespace platform {
class Scroller;
}

namespace mobile {

class MiniToolbar;

// Shows the rows behind an object of a viewsheet. Its record has the pane that lists them ("wspane"), the
// viewsheet's pane ("vscontext"), the object's name ("title") and the scale to start with ("defaultScale").
//
// The pane always fills the height of the screen, so that its table scrolls the rows. The screen only scrolls
// sideways.
class DetailView : public StyleView
{
    CLASS_NAME(DetailView, StyleView, "quorvane.mobile.views.DetailView")
public:
    DetailView();
    ~DetailView() override;

    void setStatus(const Text& text);

protected:
    void createChildren() override;
    void populate() override;
    void applyHandler(platform::PointerEvent& event) override;
    void updateDisplayList(double width, double height) override;

private:
    fl::WSObject* table() const;
    double defaultScale() const;
    void sizeChanged();
    void zoom(platform::PointerEvent& event);
    void zoomTo(double scale);
    void scrolled();

    const Ref<platform::Scroller> scroller_;
    const Ref<MiniToolbar> statusBar_;
    Ref<fl::WSPane> pane_;
};

}  // namespace mobile
