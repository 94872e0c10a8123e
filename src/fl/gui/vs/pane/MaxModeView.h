#pragma once

#include "fl/Platform.h"
#include "platform/control/window/TitleWindow.h"

namespace fl {

class EdgeResizer;
class MaxModeInfo;
class VSObject;

// The window for a maximised object on a desktop. When the user moves or resizes it, its new place is stored
// in the object's record. The close box sends `close`.
class MaxModeView : public platform::TitleWindow
{
    CLASS_NAME(MaxModeView, platform::TitleWindow, "quorvane.fl.gui.vs.MaxModeView")
public:
    // Sent when the place or the size in the record has changed.
    inline static const Name PROPERTY_CHANGED = u"property changed";

    // `origin` is the corner of the pane on the stage, from which the place in the record is measured.
    MaxModeView(const Ref<MaxModeInfo>& record, platform::Point origin);

    // Changes a record so that the whole window, including the close box, is on the stage.
    static void fitToStage(MaxModeInfo& record, platform::Point origin);

    const Ref<VSObject>& getVSObject() const { return view_; }
    void setVSObject(const Ref<VSObject>& view);
    // Whether the state of a chart still has to be exchanged with the view in this window.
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
