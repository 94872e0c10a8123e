#pragma once

#include "fl/widget/base/UIComponent2.h"

#include <vector>

namespace fl {

class VSObject;

// The floating window of a data tip or a pop component: views of one object and of those that it contains.
class DataTipView : public UIComponent2
{
    CLASS_NAME(DataTipView, UIComponent2, "quorvane.fl.gui.vs.DataTipView")
public:
    // Sent when the pointer has left it, and the tip that it opened.
    inline static const Name DATATIP_OUT = u"data tip roll out";

    explicit DataTipView(const Text& name = {}, platform::DisplayObject* pane = nullptr);

    // The name of its main object.
    const Text& getName() const { return name_; }
    void addComponent(const Ref<VSObject>& view);
    const std::vector<Ref<VSObject>>& getComponents() const { return components_; }
    // Names the data that it shows.
    const Text& getCondition() const { return condition_; }
    void setCondition(const Text& condition) { condition_ = condition; }
    // The opacity of its own background; -1 is opaque.
    double getAlpha() const { return alpha_; }
    void setAlpha(double alpha) { alpha_ = alpha; }
    // The tip that its main object asked for.
    DataTipView* getDataTipView() const { return linked_.get(); }
    void setDataTipView(const Ref<DataTipView>& linked);

    // Puts it among the pop-ups, hidden, so that its views come to life.
    void init();
    // False without views or without a pane.
    bool show();
    // It stays while the pointer is inside, unless forced.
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
