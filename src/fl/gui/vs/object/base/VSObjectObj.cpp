// The life of a view and its look. What touches do is in VSObjectObjInput.cpp, what a designer does in the
// folder `design`.
#include "fl/gui/vs/object/base/VSObjectObj.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/OutputVSAssemblyInfo.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/ObjectMarks.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/design/ObjectMover.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/util/Tool.h"
#include "fl/widget/tools/LineStyles.h"
#include "fl/widget/window/GlassPane.h"
#include "platform/control/FocusRing.h"
#include "platform/display/Frames.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kDisabledOpacity = 0.5;
constexpr double kHiddenOpacity = 0.65;
constexpr double kTipOpacity = 0.8;
constexpr std::uint32_t kTipGround = 0xEEEEEE;
// In milliseconds: how long the sheet's own loading sign stays away after the object's.
constexpr double kLoadingPause = 500;

// The buttons of a toolbar that stayed would do nothing, or something that nobody sees.
void hideToolbarOf(const VSObject& view)
{
    ObjectToolbar* toolbar = view.getVSContext() ? view.getVSContext()->getMiniToolbar() : nullptr;
    if (toolbar && toolbar->parentObj() == &view)
        toolbar->hide();
}

}  // namespace

VSObjectObj::VSObjectObj()
{
    setCanFocus(true);
}

VSObjectObj::~VSObjectObj() = default;

ObjectVeil& VSObjectObj::veil()
{
    if (!veil_)
        veil_ = std::make_unique<ObjectVeil>(*this);
    return *veil_;
}

ObjectMarks& VSObjectObj::marks()
{
    if (!marks_)
        marks_ = make<ObjectMarks>(*this);
    return *marks_;
}

ObjectMover& VSObjectObj::mover()
{
    if (!mover_)
        mover_ = make<ObjectMover>(*this);
    return *mover_;
}

// ---- Setting up and clearing.

void VSObjectObj::setVSContext(EVPane* pane)
{
    VSObject::setVSContext(pane);
    refreshTabStop();
    if (AbstractResizeBox* box = getResizeBox())
        box->setContext(pane);
}

void VSObjectObj::createChildren()
{
    VSObject::createChildren();
    listen(on::press, Handler(this, &VSObjectObj::thisMouseDown));
    listen(on::tap, Handler(this, &VSObjectObj::followOnlyLink));
    listen(on::tap, Handler(this, &VSObjectObj::thisClicked));
    listen(on::tap, Handler(this, &VSObjectObj::showMobileMinibarClick));
    listen(on::enter, Handler(this, &VSObjectObj::thisRollOver));
    listen(on::leave, Handler(this, &VSObjectObj::thisRollOut));
    listen(on::focusIn, Handler(this, &VSObjectObj::focusHeard));
    listen(on::keyDown, Handler(this, &VSObjectObj::keyHeard));
    listen(on::keyUp, Handler(this, &VSObjectObj::keyLetGo));
    if (!getMiniToolbar())
        listen(on::contextMenu, Handler(this, &VSObjectObj::openMenu));
    platform::FocusRing::showOnKeyFocus(*this);
    isReady_ = true;
}

void VSObjectObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    VSObject::setAssemblyInfo(info);
    if (isReady_)
        platform::nextFrame({this, &VSObjectObj::applyInfo});
    else
        processInfoOnUpdate();
}

void VSObjectObj::processInfoOnUpdate()
{
    needsProcessInfo_ = true;
    requestProperties();
}

void VSObjectObj::commitProperties()
{
    VSObject::commitProperties();
    if (std::exchange(needsProcessInfo_, false))
        platform::guarded([this] { applyInfo(); });
}

void VSObjectObj::applyInfo()
{
    if (!getAssemblyInfo() || !getVSContext())
        return;
    SheetChanges* account = getVSContext()->changes();
    // The user may have begun to type since the info came. It is asked for again when he has done. A table
    // looks after its open editors itself.
    if (account && isTyping() && !as<VSTableData>(this))
        account->acceptInfo(getName(), true);
    else
        processInfoChanged();
}

void VSObjectObj::processInfoChanged()
{
    if (!getAssemblyInfo())
        return;
    if (isSelected() && formatTarget())
        addObjectFormatProvider();
    // A view inside another one is placed by that.
    if (!as<VSObject>(parent()))
        layoutVSObject();
    setVisible(isObjectVisible());
    paintObject();
    // While the object waits, its mask stays as it is.
    if (!isPending_ || !isEnabled())
        setMaskVisible(!isEnabled());
    refreshTabStop();
    updateDndListener();
    layoutActions();

    const bool showsScript = getAssemblyInfo()->getScript() && isPermitted(LAYOUT);
    if (showsScript || marks_)
        marks().showScriptIcon(showsScript);
}

void VSObjectObj::layoutVSObject()
{
    VSObject::layoutVSObject();
    if (veil_)
        veil_->fit();
}

void VSObjectObj::setVisible(bool visible)
{
    VSObject::setVisible(visible);
    refreshResizeBoxVisible();
    if (!visible)
        hideToolbarOf(*this);
}

void VSObjectObj::clear()
{
    hideToolbarOf(*this);
    VSObject::clear();
    setTakesPointer(false);
    setChildrenTakePointer(false);
    veil_.reset();
    marks_.reset();
    mover_.reset();
}

// ---- Its look.

Rect VSObjectObj::getContentBounds() const
{
    const Ref<VSCompositeFormat> format = getFormat();
    const Insets styles = (format ? format->getBorders() : std::nullopt).value_or(Insets());
    const double left = GUITool::getLineWidth(styles.left), top = GUITool::getLineWidth(styles.top);
    return {left, top, width() - left - GUITool::getLineWidth(styles.right),
            height() - top - GUITool::getLineWidth(styles.bottom)};
}

void VSObjectObj::paintObject()
{
    surface().clear();
    drawBackground();
    drawBorders();
    if (marks_)
        marks_->clearFrame();
    paintIndicator();
    if (marks_ && marks_->isOverlapped && marks_->highlightsOverlap)
        marks_->drawOverlapFrame();
    drawSelectBorders();
    showLook();
    if (const auto* output = infoAs<OutputVSAssemblyInfo>(); output && isPermitted(VIEW) && isEnabled())
        setToolTip(getTooltip(output->getHyperlinks()));
}

void VSObjectObj::drawBackground(double colour)
{
    const Ref<VSCompositeFormat> format = getFormat();
    if (format && std::isnan(colour))
        colour = format->getBackground();

    // This paints nothing visible, but makes the content react to touches.
    const Rect content = getContentBounds();
    surface().noLine();
    surface().fill(0xFFFFFF, 0);
    surface().rect(content.x, content.y, content.width, content.height);
    surface().endFill();

    if (isFloating() && std::isnan(colour) && isParentNoBG() && !(as<VSText>(this) && getContainer()))
        drawTipBackground(surface());
    else
        drawBackground0(colour, format ? format->getAlpha() / 100 : kNaN);
}

void VSObjectObj::drawBackground0(double colour, double alpha)
{
    alpha = std::min(std::isnan(alpha) ? 1 : alpha, isFloating() ? kTipOpacity : 1);
    const Rect content = getContentBounds();
    GUITool::drawBackground(surface(), content.x, content.y, content.width, content.height, colour, alpha);
}

void VSObjectObj::fillTipBackground(platform::Surface& surface, const Rect& box) const
{
    GUITool::drawBackground(surface, box.x, box.y, box.width, box.height, kTipGround, kTipOpacity);
}

bool VSObjectObj::isParentNoBG() const
{
    const auto* group = as<VSGroupContainer>(getContainer());
    if (!group)
        return true;
    const Ref<VSCompositeFormat> format = group->view().getFormat();
    return (!format || std::isnan(format->getBackground())) && !group->hasImage();
}

void VSObjectObj::drawBorders()
{
    if (const Ref<VSCompositeFormat> format = getFormat())
        VSUtil::drawBorders(surface(), 0, 0, width(), height(), format->getBorders(),
                            format->getBorderColors());
}

void VSObjectObj::drawSelectBorders()
{
    const bool shows =
        as<VSGroupContainer>(this) && !isSelected() && !isMaxMode() && isContainerChildSelected();
    if (shows || marks_)
        marks().showGroupFrame(shows);
}

void VSObjectObj::showLook()
{
    const Ref<VSAssemblyInfo>& info = getAssemblyInfo();
    if (info && !info->isVisible2() && !isFloating() && !isInMaxMode() && !isAnnotationObj() &&
        fadesWhenHidden()) {
        setFilters({platform::Blur{1, 1, 3}});
        return setOpacity(kHiddenOpacity);
    }
    if (!filters().empty())
        setFilters({});
    if (isTipViewMode() && !std::isnan(getTipViewAlpha()))
        setOpacity(getTipViewAlpha());
    else if (isPopComponentMode() && !std::isnan(getPopComponentAlpha()))
        setOpacity(getPopComponentAlpha());
    else
        setOpacity(isInfoEnabled() ? 1 : kDisabledOpacity);
}

Text VSObjectObj::getTooltip(const List<Ref<HyperlinkEntry>>& links)
{
    Text joined;
    for (int i = 0; links && i < links->size(); ++i) {
        const Text& tip = links->at(i)->tooltip;
        if (Tool::trimString(tip).isFilled())
            joined = joined ? joined + u"/" + tip : tip;
    }
    return joined;
}

// ---- While it is disabled, or waits.

Ref<platform::Component> VSObjectObj::createMask()
{
    return make<GlassPane>();
}

void VSObjectObj::setMaskVisible(bool visible)
{
    if (visible || veil_)
        veil().setMasked(visible);
}

bool VSObjectObj::isMaskVisible() const
{
    return veil_ && veil_->isMasked();
}

void VSObjectObj::setPending(bool pending)
{
    isPending_ = pending;
    refreshTabStop();
    changeLoading();
}

void VSObjectObj::changeLoading()
{
    if (!getVSContext() || (!isPending_ && !(veil_ && veil_->wasBusy())))
        return;
    if (isEnabled())
        setMaskVisible(isPending_);
    veil().setBusy(isPending_);

    // Only one loading sign shows at a time: that of the object replaces that of the sheet.
    const Ref<AnalyzerContext> context = getVSContext()->getAnalyzerContext();
    if (context && isPending_)
        context->stopLoading();
    else if (context)
        Tool::invokeLater({context.get(), &AnalyzerContext::showLoadingFunc}, kLoadingPause);
}

}  // namespace fl
