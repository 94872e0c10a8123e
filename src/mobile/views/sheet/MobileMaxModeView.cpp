/*
 * Puts one object's view between a bar and a mini toolbar, and hands its marks and the zoom back
 * to the pane afterwards. createChildren takes the view and its record from the data and sets the
 * pane's zoom to 1. Each layout pass fits the record to the screen and has the pane refresh the
 * object if the size changed. The button merely pops the screen; the restoring is done in leaving,
 * which skips it when another screen is pushed above.
 */
#include "mobile/views/sheet/MobileMaxModeView.h"

#include "fl/ContextManager.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "mobile/components/ButtonLabel.h"
#include "mobile/components/MiniToolbar.h"
#include "mobile/components/StyleView.h"
#include "mobile/util/MobileTool.h"
#include "platform/control/window/ActionBar.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

namespace {

// The part of the screen's height that the bar and the mini toolbar need, at the lowest density.
constexpr double kBarRoom = 100;

}  // namespace

MobileMaxModeView::MobileMaxModeView()
    : bar_(make<platform::ActionBar>()),
      return_(make<ButtonLabel>()),
      content_(make<platform::Component>()),
      minitoolbar_(make<MiniToolbar>())
{
    setShowsActionBar(false);
    // This screen is kept, since the details of the object open above it.
    setKept(true);
    setHitWhole(true);
}

List<Text> MobileMaxModeView::getIDs() const
{
    return listOf<Text>({u"OK"});
}

void MobileMaxModeView::localize()
{
    return_->setText(fl::ContextManager::getString(u"OK"));
}

void MobileMaxModeView::createChildren()
{
    View2::createChildren();
    mminfo_ = data()->get(u"mminfo").object<fl::MaxModeInfo>();
    vsobject_ = data()->get(u"vsobject").object<fl::VSObject>();
    // leaving puts the old zoom back, so it has to be read before the 1 is set.
    if (fl::EVPane* pane = vsobject_->getVSContext()) {
        oldZoomScale_ = pane->zoomScale();
        pane->setZoomScale(1);
    }

    localize();
    const double gap = StyleView::LEFT_GAP();
    static_cast<platform::LinearLayout*>(bar_->left().layout())->padding = {gap, 0, gap, 0};
    return_->setHitMargin(gap, gap, gap, gap);
    return_->listen(on::tap, Handler(this, &MobileMaxModeView::leave));
    bar_->left().addElement(return_);
    bar_->setTitle(mminfo_->getName());

    content_->setClips(true);
    content_->addChild(vsobject_);
    addElement(content_);
    addElement(bar_);
    addElement(minitoolbar_);
    vsobject_->listen(fl::ObjectToolbar::SHOW_MAXMODE_MINITOOLBAR,
                      Handler(this, &MobileMaxModeView::showActions));
    listen(on::tap, Handler(this, &MobileMaxModeView::tapped));
}

bool MobileMaxModeView::fitRecord(fl::MaxModeInfo& record, double width, double height)
{
    // At density scale 2, a screen of 800 by 1200 leaves 800 by 1000 for the object. A screen
    // lower than the reserved room gives height 0 instead of a negative one.
    const fl::Dimension size(width, std::max(0.0, height - kBarRoom * platform::densityScale()));
    const bool differs = record.getSize() != size;
    record.setSize(size);
    return differs;
}

void MobileMaxModeView::updateDisplayList(double width, double height)
{
    View2::updateDisplayList(width, height);
    // fitRecord stands first so that the record gets its size even if the other conditions fail.
    // An unchanged size ends the test, so repeated layout passes ask for no further refresh.
    if (fitRecord(*mminfo_, width, height) && mminfo_->isMaxMode() && vsobject_->getVSContext())
        vsobject_->getVSContext()->refreshObject(vsobject_->getAssemblyInfo());

    bar_->setActualSize(width, bar_->preferredHeight());
    const fl::Position pos = mminfo_->getPos().value_or(fl::Position());
    content_->move(pos.x, bar_->height() + pos.y);
    content_->setActualSize(width, height - bar_->height());

    // The toolbar lies over the lower part of the content, so showing or hiding it doesn't change
    // the object's room.
    const double toolbar = MobileTool::getMiniToolbarHeight();
    minitoolbar_->move(0, height - toolbar);
    minitoolbar_->setExplicitSize(width, toolbar);
}

void MobileMaxModeView::showActions(Event& event)
{
    const auto actions =
        event.data.record()->get(u"mactions").object<platform::ListObject<Ref<fl::AnalyzerAction>>>();
    // An event without actions leaves the toolbar as it is, shown or hidden.
    if (!actions || actions->isEmpty())
        return;
    minitoolbar_->setActions(actions->items());
    minitoolbar_->show();
}

void MobileMaxModeView::tapped(Event& event)
{
    const auto* target = as<platform::DisplayObject>(event.target);
    if (!target->isInside(vsobject_.get()) && !target->isInside(minitoolbar_.get()))
        minitoolbar_->hide();
}

void MobileMaxModeView::leave()
{
    navigator()->popScreen(*this);
}

void MobileMaxModeView::leaving(Leaving kind)
{
    if (fl::EVPane* pane = vsobject_->getVSContext())
        pane->tips().hideAll();
    // Under a pushed screen the object stays in max mode with its zoom, so just the tips go.
    if (kind == Leaving::push)
        return;
    minitoolbar_->hide();
    vsobject_->setMaxMode(false);
    if (fl::EVPane* pane = vsobject_->getVSContext(); pane && pane->getGrid()) {
        pane->setZoomScale(oldZoomScale_);
        // What follows the chart has followed what was marked here.
        const Ref<fl::VSObject> own = pane->getBaseObject(vsobject_->getName());
        const auto* chart = as<fl::VSChartObj>(vsobject_);
        // Without a selected area, the sheet's own view keeps the marks it has.
        if (own && chart && !chart->getPlot().getSelectedAreas().empty())
            own->restoreMarked(vsobject_->marked());
        pane->maxModes().exit(*vsobject_);
    }
    // Clearing comes last, because the name and the marks are read from this view above.
    vsobject_->clear();
}

}  // namespace mobile
