#pragma once

#include "fl/widget/base/UIComponent2.h"

#include <vector>

namespace fl {

class VSObject;

// The window of a data tip or a pop-up. It contains the views of an object and of the objects inside it.
class DataTipView : public UIComponent2
{
    CLASS_NAME(DataTipView, UIComponent2, "quorvane.fl.gui.vs.DataTipView")
public:
    // Sent when the pointer has left the window and any tip that was opened from it.
    inline static const Name DATATIP_OUT = u"data tip roll out";

    explicit DataTipView(const Text& name = {}, platform::DisplayObject* pane = nullptr);

    // The name of its main object.
    const Text& getName() const { return name_; }
    void addComponent(const Ref<VSObject>& view);
    const std::vector<Ref<VSObject>>& getComponents() const { return components_; }
    // Describes the data for which the tip is shown.
    const Text& getCondition() const { return condition_; }
    void setCondition(const Text& condition) { condition_ = condition; }
    // The opacity of the window's own background; -1 for an opaque one.
    double getAlpha() const { return alpha_; }
    void setAlpha(double alpha) { alpha_ = alpha; }
    // The tip that was opened by the main object of this one.
    DataTipView* getDataTipView() const { return linked_.get(); }
    void setDataTipView(const Ref<DataTipView>& linked);

    // Adds the window to the pop-ups, still hidden, so that its views are initialised.
    void init();
    // False when there are no views, or no pane.
    bool show();
    // Hides the window, unless the pointer is inside. With `force`, it is hidden in any case.
    void hide(bool atOnce, bool force = false);
    void cancelHide() { hideTimer_.reset(); }
    bool isPopped() const { return isPopped_; }
    bool isMouseIn() const;
    void layout();
    void clear();

    platform::DisplayObject* opener() const override { return pane_.get(); }

protected:
    void paint() override {}

private:
    VSObject* mainObject() const;
    void setPopped(bool popped);
    void pressedAnywhere();
    void pointerLeft();
    void linkedTipLeft();

    Text name_;
    Weak<platform::DisplayObject> pane_;
    std::vector<Ref<VSObject>> components_;
    Weak<DataTipView> linked_;
    Text condition_;
    double alpha_ = -1;
    bool isPopped_ = false;
    bool isLayingOut_ = false;
    Ref<Timer> hideTimer_;
};

}  // namespace fl
