#pragma once

#include "fl/Platform.h"
#include "platform/display/DisplayObject.h"

#include <vector>

namespace fl {

class AnalyzerAction;
class EVPane;
class MobileDeviceListener;
class VSObject;

// What only a desktop does with an open viewsheet, besides selecting, copying and moving its objects.
class SheetDesign
{
public:
    // The pane owns it.
    explicit SheetDesign(EVPane& pane);
    ~SheetDesign();

    // Lets go of what stands on the canvas, whose pane is being cleared.
    void clear();

    // The views whose binding is edited.
    Ref<VSObject> getEditingChart() const;
    Ref<VSObject> getEditingCrosstab() const;
    Ref<VSObject> getEditingPlainTable() const;
    bool isChartEditingMode() const { return bool(getEditingChart()); }

    // Whether the next property dialog opens on its script page. Despite its name this shows nothing.
    bool showScriptPane() const { return showsScript_; }
    void setScriptPane(bool shows) { showsScript_ = shows; }

    // Shapes among the views, to draw on while something is dragged or resized.
    platform::Shape& getDropIndicator() { return feedbackShape(dropIndicator_); }
    platform::Shape& getResizeLine() { return feedbackShape(resizeLine_); }

    // The shortcuts that zoom the canvas.
    void addZoomAction();
    void clearZoomAction();

    // The devices that layouts are made for; the dialogs that edit layouts ask for them.
    MobileDeviceListener& devices() const;

private:
    platform::Shape& feedbackShape(Ref<platform::Shape>& shape);

    EVPane& pane_;
    const Ref<MobileDeviceListener> devices_;
    std::vector<Ref<AnalyzerAction>> zoomActions_;
    Ref<platform::Shape> dropIndicator_;
    Ref<platform::Shape> resizeLine_;
    bool showsScript_ = false;
};

}  // namespace fl
