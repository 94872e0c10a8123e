#pragma once

#include "fl/Platform.h"
#include "platform/control/window/TitleWindow.h"

namespace fl {

class EdgeResizer;
class MaxModeInfo;
class VSObject;

// The window in which a desktop shows a maximised object. Where the user moves it to, and how large they pull
// it, goes into the object's record. Its close box sends `close`.
class MaxModeView : public platform::TitleWindow
{
    CLASS_NAME(MaxModeView, platform::TitleWindow, "quorvane.fl.gui.vs.MaxModeView")
public:
    // Sent when the record has another place or size.
    inline static const Name PROPERTY_CHANGED = u"property changed";

    // The record's place counts from `origin`, the corner of the pane on the stage.
    MaxModeView(const Ref<MaxModeInfo>& record, platform::Point origin);

    // Shrinks and moves a record until its window, with the close box, lies on the stage.
    static void fitToStage(MaxModeInfo& record, platform::Point origin);

    const Ref<VSObject>& getVSObject() const { return view_; }
    void setVSObject(const Ref<VSObject>& view);
    // Whether the state of a chart is still to go to or from its view here.
    bool isPending() const { return isPending_; }
    void setPending(bool pending) { isPending_ = pending; }

    bool isPopped() const;
    void show(platform::DisplayObject* parent);
    void hide();
    void clear();

private:
    void place();
    void pressed();
    void released();
    void keyPressed(platform::KeyEvent& event);

    const Ref<MaxModeInfo> record_;
    const platform::Point origin_;
    const Ref<EdgeResizer> resizer_;
    Ref<VSObject> view_;
    Weak<platform::DisplayObject> parent_;
    platform::Rect atPress_;
    bool isPending_ = true;
};

}  // namespace fl
