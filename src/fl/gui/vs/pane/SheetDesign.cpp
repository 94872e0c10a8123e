#include "fl/gui/vs/pane/SheetDesign.h"

#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/pane/MobileDevices.h"

namespace fl {

namespace {

// Whether a container holds the view, or the embedded viewsheet that it lies in.
bool isInContainer(const VSObject& view)
{
    const VSObject* outer = &view;
    while (outer && outer->isEmbedded())
        outer = outer->getParentVS();
    return view.getContainer() || (outer && outer->getContainer());
}

template <class Kind>
Ref<VSObject> editedOf(const EVPane& pane)
{
    const auto isEdited = [](const Ref<VSObject>& view) {
        return as<Kind>(view) && as<Kind>(view)->isEditing();
    };
    for (const Ref<VSObject>& view : pane.getObjects()) {
        // An object that a container hides is edited all the same.
        if (isEdited(view) && (view->isVisible() || isInContainer(*view)))
            return view;
    }
    const EVPane::Views maximised = pane.maxModes().shownViews();
    const auto shown = std::ranges::find_if(maximised, isEdited);
    return shown == maximised.end() ? nullptr : *shown;
}

}  // namespace

SheetDesign::SheetDesign(EVPane& pane) : pane_(pane), devices_(make<MobileDeviceListener>()) {}

SheetDesign::~SheetDesign() = default;

MobileDeviceListener& SheetDesign::devices() const
{
    return *devices_;
}

void SheetDesign::clear()
{
    clearZoomAction();
    dropIndicator_.reset();
    resizeLine_.reset();
}

Ref<VSObject> SheetDesign::getEditingChart() const
{
    return editedOf<VSChart>(pane_);
}

Ref<VSObject> SheetDesign::getEditingCrosstab() const
{
    return editedOf<VSCrosstab>(pane_);
}

Ref<VSObject> SheetDesign::getEditingPlainTable() const
{
    return editedOf<VSTable>(pane_);
}

platform::Shape& SheetDesign::feedbackShape(Ref<platform::Shape>& shape)
{
    if (!shape) {
        shape = make<platform::Shape>();
        shape->setTakesPointer(false);
    }
    if (pane_.getGrid())
        pane_.getGrid()->componentsPane().addChild(shape);
    return *shape;
}

void SheetDesign::addZoomAction()
{
    clearZoomAction();
    pane_.createGrid();
    for (const bool zoomsIn : {true, false})
        zoomActions_.emplace_back(make<VSZoomAction>(pane_.getGrid(), zoomsIn))->registerShortcut();
}

void SheetDesign::clearZoomAction()
{
    for (const Ref<AnalyzerAction>& action : std::exchange(zoomActions_, {}))
        action->deregisterShortcut();
}

}  // namespace fl
