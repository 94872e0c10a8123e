#pragma once

#include "fl/widget/base/OwnControl.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/window/EdgeResizer.h"
#include "platform/control/window/PopUpContainer.h"

namespace fl {

// Marks something that asks the user a question while other things are open. A press in it closes no pop-up.
class IAlert
{
protected:
    ~IAlert() = default;
};

// Marks a sheet inside another sheet. A press on its empty parts closes no pop-up either.
class IEmbeddedSheet
{
protected:
    ~IEmbeddedSheet() = default;
};

// Shows one component above everything else. A press outside doesn't close it by itself: the opener hears
// `OUT_MOUSE_DOWN`, before the control that was pressed hears anything.
//
// This is the simple kind. It is placed by a simple rule, and every press outside its rectangle counts as
// outside.
class PopUpable2 : public OwnControl<platform::PopUpContainer>, public virtual IContainer2
{
    CLASS_NAME(PopUpable2, platform::PopUpContainer, "quorvane.fl.widget.PopUpable2")
public:
    inline static const Name OUT_MOUSE_DOWN = u"MouseDownOutSide";
    static constexpr const Name& POP_UP = platform::on::open;
    static constexpr const Name& POP_DOWN = platform::on::close;

    explicit PopUpable2(const Ref<platform::Component>& content = {});
    // To be set before it is shown for the first time.
    void setComponent(const Ref<platform::Component>& content) { content_ = content; }

    // Opens it over an object, at the scale at which the object is drawn. Does nothing when it is already
    // open.
    virtual void popUp(platform::DisplayObject* parent = nullptr, bool modal = false);
    void popDown() { close(); }
    bool popped() const { return isOpen(); }
    void close(bool commit = false, const Value& data = {}) override;

    // Places it below the owner, or above when there is no room below; with `overlay`, over the owner.
    // Without an owner it goes to the pointer.
    void alignWith(const platform::DisplayObject* owner, bool overlay = false, platform::Point offset = {});

    bool mouseIn() const override { return OwnControl::mouseIn(); }
    List<Text> getIDs() const override;
    void localize() override;
    void setFocusIndex(double index) override { focusIndex_ = index; }
    double getFocusIndex() const override { return focusIndex_; }

protected:
    // Whether a press somewhere on the stage counts as outside.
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

// The full kind, for panes. It holds the letters and the focus of its content, keeps away from the edges of
// the stage, and can be resized. Its opener also hears `ESCAPED`, when nothing in it has a use for that key.
// It knows its owner. These presses don't count as outside: on the owner,
// in something opened from the owner or from the pop-up, in an alert, and in the list of a combo box.
class PopUpable : public PopUpable2, public IMnemonicManager
{
    CLASS_NAME(PopUpable, PopUpable2, "quorvane.fl.widget.PopUpable")
public:
    inline static const Name ESCAPED = u"escaped";

    explicit PopUpable(const Ref<platform::Component>& content = {});
    ~PopUpable() override;

    // The same, but within an area: that of a component on the stage, without its scroll bars.
    void alignWith(const platform::DisplayObject* owner = nullptr, bool overlay = false,
                   const platform::Component* area = nullptr);

    platform::DisplayObject* downer() const { return downer_.get(); }
    void setDowner(platform::DisplayObject* owner) { downer_ = owner; }
    platform::DisplayObject* opener() const override { return downer_.get(); }
    MnemonicManagerImpl& mnemonics() override { return mnemonics_; }

    void setResizeAllowed(bool allowed);

protected:
    // The area in which it may lie.
    static platform::Rect roomOnStage();
    bool isOutside(platform::PointerEvent& press) const override;
    // It has the same size whatever the zoom of the sheet below.
    platform::Size scaleFor(const platform::DisplayObject&) const override { return {1, 1}; }
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void added();
    void opened();
    void keyHeard(platform::KeyEvent& event);
    platform::Size leastSize() const;

    MnemonicManagerImpl mnemonics_{*this};
    Ref<platform::FocusManager> focusManager_;
    Ref<platform::Picture> corner_;
    Ref<EdgeResizer> resizer_;
    Weak<platform::DisplayObject> downer_;
    bool resizeAllowed_ = false;
};

}  // namespace fl
