#pragma once

#include "fl/widget/base/OwnControl.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/window/EdgeResizer.h"
#include "platform/control/window/PopUpContainer.h"

namespace platform {
class FocusManager;
class Picture;
}  // namespace platform

namespace fl {

// What asks the user something while other things are open: a press in it closes no pop-up.
class IAlert
{
protected:
    ~IAlert() = default;
};

// A sheet within a sheet: a press on its own ground closes no pop-up either.
class IEmbeddedSheet
{
protected:
    ~IEmbeddedSheet() = default;
};

// Shows one component above everything else. A press outside closes nothing: `OUT_MOUSE_DOWN` tells the
// opener, before the pressed control hears of it.
//
// The light kind. It is placed by a simple rule, and every press beside it is outside.
class PopUpable2 : public OwnControl<platform::PopUpContainer>, public virtual IContainer2
{
    CLASS_NAME(PopUpable2, platform::PopUpContainer, "quorvane.fl.widget.PopUpable2")
public:
    inline static const Name OUT_MOUSE_DOWN = u"MouseDownOutSide";
    static constexpr const Name& POP_UP = platform::on::open;
    static constexpr const Name& POP_DOWN = platform::on::close;

    explicit PopUpable2(const Ref<platform::Component>& content = {});
    // Before it is shown for the first time.
    void setComponent(const Ref<platform::Component>& content) { content_ = content; }

    // Over an object, whose drawn scale it takes. Nothing happens when it is open already.
    virtual void popUp(platform::DisplayObject* parent = nullptr, bool modal = false);
    void popDown() { close(); }
    bool popped() const { return isOpen(); }
    void close(bool commit = false, const Value& data = {}) override;

    // Below the owner, or above it where there is no room; with `overlay` over it. Without an owner at the
    // pointer. On the stage either way.
    void alignWith(const platform::DisplayObject* owner, bool overlay = false, platform::Point offset = {});

    bool mouseIn() const override { return OwnControl::mouseIn(); }
    List<Text> getIDs() const override;
    void localize() override;
    void setFocusIndex(double index) override { focusIndex_ = index; }
    double getFocusIndex() const override { return focusIndex_; }

protected:
    // Whether a press anywhere on the stage is one outside.
    virtual bool isOutside(platform::PointerEvent& press) const { return !mouseIn(); }

    platform::Component* content() const { return content_.get(); }
    platform::Size drawnSize() const { return {width() * scaleX(), height() * scaleY()}; }
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void stagePressed(platform::PointerEvent& press);

    Ref<platform::Component> content_;
    double focusIndex_ = kNaN;
};

// The full kind, for panes. It keeps the keys and the focus of what is inside, stays clear of the stage's
// edges, can be pulled larger, and knows its owner: a press there, in what was opened from there or from the
// pop-up itself, in an alert or in the list of a combo box is none outside.
class PopUpable : public PopUpable2, public IMnemonicManager
{
    CLASS_NAME(PopUpable, PopUpable2, "quorvane.fl.widget.PopUpable")
public:
    explicit PopUpable(const Ref<platform::Component>& content = {});
    ~PopUpable() override;

    // The same, within an area: a component in stage pixels, less its scroll bars.
    void alignWith(const platform::DisplayObject* owner = nullptr, bool overlay = false,
                   const platform::Component* area = nullptr);

    platform::DisplayObject* downer() const { return downer_.get(); }
    void setDowner(platform::DisplayObject* owner) { downer_ = owner; }
    platform::DisplayObject* opener() const override { return downer_.get(); }
    MnemonicManagerImpl& mnemonics() override { return mnemonics_; }

    bool isResizeAllowed() const { return resizeAllowed_; }
    void setResizeAllowed(bool allowed);

protected:
    // Where it may lie.
    static platform::Rect roomOnStage();
    bool isOutside(platform::PointerEvent& press) const override;
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void added();
    void opened();
    platform::Size leastSize() const;

    MnemonicManagerImpl mnemonics_{*this};
    Ref<platform::FocusManager> focusManager_;
    Ref<platform::Picture> corner_;
    Ref<EdgeResizer> resizer_;
    Weak<platform::DisplayObject> downer_;
    bool resizeAllowed_ = false;
};

}  // namespace fl
