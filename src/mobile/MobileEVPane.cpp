/*
 * Sizes the viewsheet pane for a touch screen and turns what would be windows into screens. The
 * device, the bars, the measured objects and the server's view size meet in `resize`, which runs
 * again whenever one of them changes. Max mode, details and variable prompts leave through
 * `navigate`, as events that carry the class of the screen to show and its data.
 */
#include "mobile/MobileEVPane.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/sheet/DetailView.h"
#include "mobile/views/sheet/MobileMaxModeView.h"
#include "mobile/views/variables/VariableInputView.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"

namespace mobile {

using platform::Size;

namespace {

// Added to the size that the server says, and to that of the objects.
constexpr double kViewMargin = 20;
// Serves as a tolerance in `resize`: objects that reach up to 4 past the screen don't make the
// pane larger.
constexpr double kContentMargin = 4;
constexpr double kLargest = 1'000'000;

}  // namespace

MobileEVPane::MobileEVPane()
{
    // Nothing has been measured yet, so the pane begins with the size of the screen.
    resize(false);
}

// ---- Its size.

void MobileEVPane::setBarHeights(double above, double below)
{
    barAbove_ = above;
    barBelow_ = below;
    resize(!isScaleToScreen());
}

void MobileEVPane::setViewSize(const fl::Dimension& size)
{
    EVPane::setViewSize(size);
    platform::Stage::current()->listen(on::resize, Handler(this, &MobileEVPane::stageResized));
    // Counts the view size even when the sheet scales to the screen, which the other callers
    // don't.
    resize(true);
}

void MobileEVPane::contentMeasured(const Size& size)
{
    content_ = size;
    resize(!isScaleToScreen());
}

// With a screen of 400 by 800 and two bars of 50, the least size is 400 by 700. Objects of 403 by
// 900 give 400 by 900, as 3 is within the margin. A view of 500 by 600 then counts, because its
// width is over 400, and the result is 520 by 900.
void MobileEVPane::resize(bool honoursViewSize)
{
    const platform::Rect screen = MobileTool::getScreenSize();
    const Size least{screen.width, std::max(0.0, screen.height - barAbove_ - barBelow_)};

    // A margin alone is no reason to scroll.
    Size size{content_.width > least.width + kContentMargin ? content_.width : least.width,
              content_.height > least.height + kContentMargin ? content_.height : least.height};
    const fl::Dimension view = getViewSize();
    // One side larger than the screen is enough for the view size, with its margin, to count on
    // both sides.
    if (honoursViewSize && (view.width > least.width || view.height > least.height))
        size = {std::max(size.width, view.width + kViewMargin),
                std::max(size.height, view.height + kViewMargin)};
    setExplicitSize(std::min(size.width, kLargest), std::min(size.height, kLargest));
}

// The screens only have their new sizes after the next layout.
void MobileEVPane::stageResized()
{
    platform::nextFrame(Callback<>(this, &MobileEVPane::screenResized));
}

void MobileEVPane::screenResized()
{
    resize(!isScaleToScreen());
    // A sheet that isn't scaled to the screen keeps its zoom, and no new size is sent for it.
    if (!isScaleToScreen())
        return;
    resetZoom_();
    sendSize();
}

double MobileEVPane::getScaleWidth() const
{
    return MobileTool::getScreenSize().width;
}

double MobileEVPane::getScaleHeight() const
{
    // Takes off the mini toolbar and not the bars of `setBarHeights`, so this can differ from the
    // least height in `resize`.
    return MobileTool::getScreenSize().height - MobileTool::getMiniToolbarHeight();
}

platform::Rect MobileEVPane::getTipArea() const
{
    const platform::Rect screen = MobileTool::getScreenSize();
    return {0, barAbove_, screen.width, screen.height};
}

void MobileEVPane::setInfos(const Ref<fl::ViewsheetInfo>& info,
                            const Ref<fl::ViewsheetVSAssemblyInfo>& assembly)
{
    EVPane::setInfos(info, assembly);
    // The ground of the sheet also lies around it, where it is zoomed out or pulled past its end.
    if (auto* screen = platform::findAncestor<View2>(this); screen && getScrollPane())
        screen->setStyle(u"backgroundColor", getScrollPane()->getBackgroundColor());
    if (const Ref<Component> app = MobileTool::getApp())
        app->send(
            make<MobileEvent>(MobileEvent::ACTION_UPDATE, recordOf({{u"permission", getPermission()}})));
    resize(!isScaleToScreen());
}

// ---- Screens above it.

void MobileEVPane::navigate(const platform::ClassInfo* screen, const Ref<Record>& data)
{
    // The class goes into the caller's own record, so `data` must not be null, even for a screen
    // that needs nothing else.
    data->put(u"cls", platform::ClassToken{screen});
    send(make<MobileEvent>(MobileEvent::NAVIGATE, data));
}

void MobileEVPane::showMaxModeView(const Ref<fl::VSAssemblyInfo>& info)
{
    // New data for the object that is already maximised goes into its present view, and no second
    // screen opens. If that view is gone, has left max mode, belongs to another object or can't
    // show this info, a new one is made below.
    if (maximised_ && maximised_->isMaxMode() && maximised_->getName() == info->getAbsoluteName() &&
        maximised_->canShow(*info))
        return refreshVSObject(*maximised_.get(), info);

    // A chart asks for a picture of that size as soon as it is made.
    const Ref<fl::MaxModeInfo> record = maxModes().record(info->getAbsoluteName());
    const platform::Stage& screen = *platform::Stage::current();
    MobileMaxModeView::fitRecord(*record, screen.width(), screen.height());
    const Ref<fl::VSObject> view = createVSObject(info, false, true);
    if (!view)
        return;
    // Held weakly, so the screen that gets the record has to keep the view alive. It is set before
    // the event goes out, so that data arriving meanwhile finds this view.
    maximised_ = view;
    navigate(&MobileMaxModeView::kClass, recordOf({{u"mminfo", record}, {u"vsobject", view}}));
}

void MobileEVPane::addDetailPane(const Ref<fl::AbstractGridPane>& pane)
{
    attachDetailPane(pane);
    pane->setScrolledByHost(true);
    pane->setPercentWidth(100);
    navigate(&DetailView::kClass,
             recordOf({{u"wspane", pane},
                       {u"vscontext", Ref(this)},
                       {u"title", detailObject() ? detailObject()->getName() : Text(u"")},
                       {u"defaultScale", getRScaleFont()}}));
}

// Returns null in every case, as the input takes place on a screen and there is no window to hand
// back. The event, the disabled values and the wish to close the sheet aren't passed on.
Ref<fl::RemoteWindow> MobileEVPane::showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                                            bool recursive, const Ref<fl::AssetEvent>&,
                                                            const Ref<ValueList>&, bool)
{
    navigate(&VariableInputView::kClass, recordOf({{u"name", name},
                                                   {u"recursive", recursive},
                                                   {u"context", Ref(this)},
                                                   {u"variables", variables}}));
    return {};
}

}  // namespace mobile
