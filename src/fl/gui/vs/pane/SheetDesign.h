#pragma once

#include "fl/Platform.h"
#include "platform/display/DisplayObject.h"

#include <vector>

namespace fl {

class AnalyzerAction;
class EVPane;
class MobileDeviceListener;
class VSObject;

// Everything that is only done with an open viewsheet on a desktop, except for selecting, copying and moving
// objects.
class SheetDesign
{
public:
    // The pane owns it.
    explicit SheetDesign(EVPane& pane);
    ~SheetDesign();

    // Called when the pane is cleared, before its canvas is removed.
    void clear();

    // The views whose bindings are being edited; null for none.
    Ref<VSObject> getEditingChart() const;
    Ref<VSObject> getEditingCrosstab() const;
    Ref<VSObject> getEditingPlainTable() const;
    bool isChartEditingMode() const { return bool(getEditingChart()); }

    // Whether the next property dialog opens on its script page. Despite its name, the first function doesn't
    // show anything.
    bool showScriptPane() const { return showsScript_; }
    void setScriptPane(bool shows) { showsScript_ = shows; }

    // Shapes in front of the views, on which feedback for drags and resizes is drawn.
    platform::Shape& getDropIndicator() { return feedbackShape(dropIndicator_); }
    platform::Shape& getResizeLine() { return feedbackShape(resizeLine_); }

    // The keyboard shortcuts for zooming.
    void addZoomAction();
    void clearZoomAction();

    // The devices for which layouts can be made. The dialogs for layouts need them.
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
