/*
 * Puts the pane of detail rows that comes in the screen's data into a scroller, with a status bar
 * below it. The pane's size follows from the width its columns need, the room on the screen and
 * the scale; sizeChanged() works it out anew after a layout, a change in the pane or the end of a
 * zoom. Status texts reach the bar through an event of the pane.
 */
#include "mobile/views/sheet/DetailView.h"

#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSTitlePane.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "mobile/components/MiniToolbar.h"
#include "mobile/util/MobileTool.h"
#include "platform/control/pane/Scroller.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using platform::Scroller;

namespace {

// Bounds for a pinch only; zoomTo() doesn't apply them to the scale that the record starts with.
constexpr double kLeastZoom = 0.5;
constexpr double kMostZoom = 3;

}  // namespace

DetailView::DetailView() : scroller_(make<Scroller>()), statusBar_(make<MiniToolbar>()) {}

DetailView::~DetailView() = default;

void DetailView::createChildren()
{
    pane_ = data()->get(u"wspane").object<fl::WSPane>();
    pane_->listen(fl::WSPane::SIZE_CHANGED, Handler(this, &DetailView::sizeChanged));
    pane_->listen(fl::WSDataTable::SCROLL_STATUS,
                  Handler(this, u"status", [this](Event& event) { setStatus(event.data.text()); }));

    scroller_->setAxes(Scroller::Axis::automatic, Scroller::Axis::off);
    scroller_->setContent(pane_);
    scroller_->listen(on::pinch, Handler(this, &DetailView::zoom), {.capture = true});
    scroller_->listen(on::doubleTap, Handler(this, u"restore", [this] { zoomTo(defaultScale()); }),
                      {.priority = -10});
    scroller_->listen(on::propertyChange, Handler(this, &DetailView::scrolled));
    scroller_->setTakesRoom(false);
    statusBar_->setTakesRoom(false);
    addElement(scroller_);
    addElement(statusBar_);

    StyleView::createChildren();
    hideBackward();
    statusBar_->setVisible(true);
    zoomTo(defaultScale());
    // Newer rows came before the screen was ever shown, and its own pane is closed.
    if (!pane_->isRegistered())
        navigator()->popScreen(*this);
}

void DetailView::populate()
{
    setTitle(data()->get(u"title").text());
}

void DetailView::setStatus(const Text& text)
{
    statusBar_->setStatus(text);
}

void DetailView::applyHandler(platform::PointerEvent&)
{
    if (const auto viewsheet = data()->get(u"vscontext").object<fl::EVPane>())
        viewsheet->removeDetailPane();
    navigator()->popScreen(*this);
}

fl::WSObject* DetailView::table() const
{
    // Null while the pane is empty, so callers have to test the result. Otherwise the first object
    // counts as the table.
    return pane_->getObjects().empty() ? nullptr : pane_->getObjects().front().get();
}

double DetailView::defaultScale() const
{
    const double scale = data()->get(u"defaultScale").number();
    // A scale of 0, below 0 or NaN becomes 1, since sizeChanged() divides by it.
    return scale > 0 ? scale : 1;
}

void DetailView::updateDisplayList(double width, double height)
{
    StyleView::updateDisplayList(width, height);
    const double top = getActionBarHeight();
    const double status = MobileTool::getMiniToolbarHeight();
    scroller_->move(0, top);
    scroller_->setActualSize(width, std::max(0.0, height - top - status));
    statusBar_->move(0, height - status);
    statusBar_->setActualSize(width, status);
    sizeChanged();
}

// Leaves room for the status bar below the table.
void DetailView::sizeChanged()
{
    // Sizes are set in the pane's own units, before scaling. On a screen 400 wide at scale 2, 200
    // units fill the width; columns that need 250 make the pane 500 wide on the screen, and the
    // scroller moves it sideways.
    const double scale = pane_->scaleX();
    // The width comes from the columns, since the table itself grows to that of the pane.
    const double needed = table() ? table()->getGridBounds().width + fl::WSPreviewTable::getBorderGap() : 0;
    pane_->setExplicitSize(std::max(needed, width() / scale),
                           std::max(0.0, height() - getActionBarHeight()) / scale);
    if (table())
        table()->getTitlePane().clearToolbar();
}

void DetailView::zoom(platform::PointerEvent& event)
{
    // While the fingers move, only the scale changes: 2 times a factor of 1.8 would be 3.6 and is
    // held at 3. The layout follows once, at the end.
    if (event.step == platform::PointerEvent::Step::update)
        pane_->setScale(std::clamp(pane_->scaleX() * event.factor, kLeastZoom, kMostZoom));
    else if (event.step == platform::PointerEvent::Step::end)
        zoomTo(pane_->scaleX());
}

void DetailView::zoomTo(double scale)
{
    pane_->setScale(scale);
    scroller_->requestLayout();
    sizeChanged();
}

void DetailView::scrolled()
{
    if (table())
        table()->layoutActions();
}

}  // namespace mobile
