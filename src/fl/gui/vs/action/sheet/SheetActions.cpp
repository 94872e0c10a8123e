/*
 * Runs the commands for a whole sheet: undo and redo, refresh, annotations and zooming. The
 * history actions find the current pane anew at each use and ask its RedoUndoManager what is
 * possible, so they hold no state of the sheet. Undo, redo, refresh and annotations send an event
 * through their subject, while zooming changes the grid directly and then tells the pane and the
 * scroll pane about it.
 */
#include "fl/gui/vs/action/sheet/SheetActions.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"

namespace fl {

VSHistoryAction::VSHistoryAction(AnalyzerContext* context, Way way)
    : ActionOn(context, way == Way::back ? Text(u"Undo") : Text(u"Redo"),
               way == Way::back ? Text(u"Ctrl+Z") : Text(u"Ctrl+Y")),
      way_(way)
{
    setDescription(plainDescription());
    setHelp(HELP_DESC);
}

// Has to run after the constructor above, whose label, description and help it replaces.
void VSHistoryAction::serveViewer(const Text& label)
{
    servesViewer_ = true;
    setLabel(label);
    setDescription({});
    setHelp({});
}

Text VSHistoryAction::plainDescription() const
{
    return way_ == Way::back ? Text(u"fl.action.vsUndoDescription") : Text(u"fl.action.vsRedoDescription");
}

// Null if there is no context or no pane in front, so callers have to check it.
EVPane* VSHistoryAction::pane() const
{
    return subject() ? EVPane::current(*subject()) : nullptr;
}

bool VSHistoryAction::isEnabled() const
{
    // A preview pane has a history, but only the viewer's actions may use it there.
    if (!pane() || (pane()->isPreviewPane() && !servesViewer_))
        return false;
    const Ref<RedoUndoManager> points = pane()->getRedoUndoManager();
    return way_ == Way::back ? points->isUndoable() : points->isRedoable();
}

void VSHistoryAction::checkEnabled()
{
    ActionOn::checkEnabled();
    if (!pane())
        return;
    const Ref<RedoUndoManager> points = pane()->getRedoUndoManager();
    const Text name = way_ == Way::back ? points->getUndoName() : points->getRedoName();
    const Text verb = ContextManager::getString(way_ == Way::back ? Text(u"Undo") : Text(u"Redo"));
    // A step named "Move" gives "Undo Move", with the verb translated. Without a name the general
    // description returns, so that the name of an earlier step doesn't stay.
    setDescription(name.isFilled() ? verb + u" " + name : plainDescription());
}

void VSHistoryAction::actionPerformed(Event*)
{
    const Ref<EVPane> sheet = pane();
    if (!sheet)
        return;
    // Editing of a chart ends before the event goes out, since the step may change or remove that
    // chart.
    if (subject()->isChartEditPaneVisible()) {
        if (auto* chart = as<VSChart>(sheet->design().getEditingChart()))
            chart->setEditing(false);
        subject()->setChartEditPaneVisible(false);
    }
    // The cast gives both branches a common type, as the two events are of different classes.
    subject()->fireAssetEvent(way_ == Way::back ? Ref<AssetEvent>(make<VSUndoEvent>()) : make<VSRedoEvent>());
    sheet->refreshStatus();
}

VSRefreshAction::VSRefreshAction(AnalyzerContext* context) : ActionOn(context, u"Refresh", u"F5") {}

void VSRefreshAction::actionPerformed(Event*)
{
    if (subject() && subject()->getCurrentVSContext())
        subject()->fireAssetEvent(VSRefreshEvent::ofUser());
}

AnnotationAction::AnnotationAction(EVPane* pane, bool status)
    : ActionOn(pane, u"Annotation", {}, false, {}, status ? Text(u"icon") : Text(u"icon2")), status_(status)
{}

void AnnotationAction::actionPerformed(Event*)
{
    // Flipped first, so that the event carries the new state.
    status_ = !status_;
    if (subject())
        subject()->fireAssetEvent(make<SaveAnnotationStatusEvent>(status_));
}

VSZoomAction::VSZoomAction(SGrid* grid, bool zoomsIn)
    : ActionOn(grid, zoomsIn ? Text(u"Zoom In") : Text(u"Zoom Out"),
               zoomsIn ? Text(u"Ctrl+L") : Text(u"Ctrl+O"), false, {},
               zoomsIn ? Text(u"icon") : Text(u"icon2")),
      zoomsIn_(zoomsIn)
{}

// Scales are counted in fifths, so that no rounding error adds a step.
double VSZoomAction::nextScale() const
{
    // A scale of 1 is 5 fifths, so zooming in gives 6 / 5 = 1.2. A scale of 0.75 rounds to 4
    // fifths and zooms out to 0.6. At 2 the eleventh fifth is cut back to 10. The subject must not
    // be null.
    return std::clamp(std::round(subject()->scaleX() * 5) + (zoomsIn_ ? 1 : -1), 1.0, 10.0) / 5;
}

bool VSZoomAction::isEnabled() const
{
    // At either end the clamp returns the present scale, which disables the action.
    return subject() && nextScale() != subject()->scaleX();
}

void VSZoomAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    // The scale must be set before the pane is told, because the pane gets the value read back
    // from the grid.
    subject()->setScale(nextScale());
    // Pictures come from the server in the size in which they show.
    if (auto* pane = platform::findAncestor<EVPane>(subject()))
        pane->setZoomScale(subject()->scaleX());
    if (GridScrollpane* view = subject()->scrollPane()) {
        view->requestLayout();
        view->updateGridLabels();
    }
}

}  // namespace fl
