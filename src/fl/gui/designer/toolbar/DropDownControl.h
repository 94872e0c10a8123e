#pragma once

#include "fl/widget/base/Panes.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

class PopUpable;

// A small control from which a pane drops down. It may stand in a toolbar button, whose action then opens it.
class DropDownControl : public UIComponent2, public virtual IContainer2
{
    CLASS_NAME(DropDownControl, UIComponent2, "quorvane.fl.widget.DropDownControl")
public:
    bool isOpen() const;
    // Opens or closes it.
    void actionPerformed(Event* event = nullptr) override;
    void close();

    void setFocusIndex(double index) override { setTabIndex(platform::toInt32(index)); }
    double getFocusIndex() const override { return tabIndex(); }
    List<Text> getIDs() const override { return listOf<Text>({}); }
    void localize() override {}
    bool mouseIn() const override { return UIComponent2::mouseIn(); }
    void setEnabled(bool enabled) override;

protected:
    // Space opens it, and so does `otherKey`.
    explicit DropDownControl(int otherKey, bool mouseConsumed = false, bool keysConsumed = false,
                             bool transparent = false);

    // Called at the first opening, and at the first one after `forgetPane`.
    virtual Ref<platform::Component> createPane() = 0;
    void forgetPane();
    virtual bool canOpen() const { return isEnabled(); }
    virtual void opened() {}
    virtual void closed() {}
    virtual void pressedOutside() { close(); }

    // The button that it stands in, or else itself.
    platform::Component& holder();

private:
    void keyReleased(platform::KeyEvent& event);

    const int otherKey_;
    Ref<PopUpable> pop_;
};

}  // namespace fl
