#pragma once

#include "mobile/views/View2.h"

namespace platform {
class ActionBar;
class Icon;
class PointerEvent;
}  // namespace platform

namespace mobile {

class ButtonLabel;

// The base of screens that are forms. Instead of the navigator's bar they have their own: at the left what
// confirms the form or leads back, then the title, and at the right what leaves it. The first element is the
// form, which lies below the bar:
//
//     void AboutView::createChildren()
//     {
//         addElement(rows_);
//         StyleView::createChildren();
//         setDecorated(true);
//         hideBackward();
//     }
class StyleView : public View2
{
    CLASS_NAME(StyleView, View2, "quorvane.mobile.components.StyleView")
public:
    // Distances of the bar, and the height of a label in a form.
    static int LEFT_GAP() { return scaled(15); }
    static int BUTTON_GAP() { return scaled(15); }
    static int RIGHT_GAP() { return scaled(15); }
    static int LABEL_HEIGHT() { return scaled(35); }

    StyleView();

    const Text& apply() const { return apply_; }
    void setApply(const Text& text);
    const Text& backward() const { return backward_; }
    void setBackward(const Text& text);
    // Whether the left button has a sign before it, which shows that it leads back.
    bool isDecorated() const { return decorated_; }
    void setDecorated(bool decorated);
    void setTitle(const Text& title);
    double getActionBarHeight() const;

    List<Text> getIDs() const override;
    // Sets the texts of both buttons. A screen with texts of its own sets them after this.
    void localize() override;

protected:
    // These are called when a button is pressed and let go.
    virtual void applyHandler(platform::PointerEvent& event) {}
    virtual void backwardHandler(platform::PointerEvent& event) {}

    ButtonLabel& applyDis();
    ButtonLabel& backwardDis();
    // Hides the right button, for screens with only one way out.
    void hideBackward();
    platform::Container& navigationContainer();
    platform::Container& titleContainer();
    platform::Container& actionContainer();

    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    static int scaled(double size);
    void applyReleased(platform::PointerEvent& event);
    void backwardReleased(platform::PointerEvent& event);

    Ref<platform::ActionBar> bar_;
    Ref<platform::Icon> decoratorDisplay_;
    Ref<ButtonLabel> applyDis_;
    Ref<ButtonLabel> backwardDis_;
    Text apply_;
    Text backward_;
    bool decorated_ = false;
};

}  // namespace mobile
