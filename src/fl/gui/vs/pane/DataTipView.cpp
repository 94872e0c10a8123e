#include "fl/gui/vs/pane/DataTipView.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <QScopedValueRollback>

namespace fl {

using platform::PopUps;

namespace {

constexpr double kHideDelay = 350;

}  // namespace

DataTipView::DataTipView(const Text& name, platform::DisplayObject* pane) : name_(name), pane_(pane)
{
    setFilters({platform::DropShadow{.distance = 10, .angle = 45, .colour = 0xB5B5B5}});
    listen(platform::on::leave, Handler(this, &DataTipView::pointerLeft));
}

void DataTipView::addComponent(const Ref<VSObject>& view)
{
    if (view->parent() == this)
        return;
    components_.push_back(view);
    addChild(view);
}

void DataTipView::setDataTipView(const Ref<DataTipView>& linked)
{
    linked_ = linked;
    if (linked)
        linked->listen(DATATIP_OUT, Handler(this, &DataTipView::linkedTipLeft));
}

VSObject* DataTipView::mainObject() const
{
    const auto named = std::find_if(components_.begin(), components_.end(),
                                    [&](const Ref<VSObject>& view) { return view->getName() == name_; });
    return (named == components_.end() ? components_.front() : *named).get();
}

void DataTipView::init()
{
    if (PopUps::isOpen(*this))
        return;
    setPopped(false);
    PopUps::add(this);
}

bool DataTipView::show()
{
    if (components_.empty() || !pane_)
        return false;
    init();
    PopUps::bringToFront(*this);
    layout();
    setPopped(true);
    return true;
}

void DataTipView::hide(bool atOnce, bool force)
{
    if (isMouseIn() && !force)
        return;
    if (atOnce)
        return setPopped(false);
    hideTimer_ = make<Timer>(kHideDelay, 1, Callback<>(this, [this] { setPopped(false); }));
    hideTimer_->start();
}

void DataTipView::setPopped(bool popped)
{
    isPopped_ = popped;
    setVisible(popped);
    platform::Stage* stage = platform::Stage::current();
    const Handler pressed(this, &DataTipView::pressedAnywhere);
    if (stage && popped)
        stage->listen(platform::on::press, pressed, {.capture = true});
    else if (stage)
        stage->unlisten(platform::on::press, pressed, true);
}

// The pointer may have left by way of what the tip has opened.
void DataTipView::pressedAnywhere()
{
    if (!isMouseIn())
        setPopped(false);
}

void DataTipView::clear()
{
    cancelHide();
    setPopped(false);
    PopUps::remove(*this);
    removeAllChildren();
    for (const Ref<VSObject>& view : std::exchange(components_, {}))
        view->clear();
}

void DataTipView::layout()
{
    // Laying out a view makes it ask for this again.
    if (isLayingOut_)
        return;
    const QScopedValueRollback guard(isLayingOut_, true);
    for (const Ref<VSObject>& view : components_) {
        if (view->shouldInLayout())
            view->layoutVSObject();
    }
    const VSObject* main = components_.empty() ? nullptr : mainObject();
    const std::optional<Position> place = main ? main->getAssemblyInfo()->getPixelPosition() : std::nullopt;
    if (!place)
        return;
    const Dimension size = main->getPixelSize();
    move(place->x, place->y);
    setExplicitSize(size.width, size.height);
    surface().clear();
    surface().fill(0xFFFFFF, alpha_ < 0 ? 1 : alpha_);
    surface().rect(0, 0, size.width, size.height);
    surface().endFill();
}

bool DataTipView::isMouseIn() const
{
    if (!isPopped_ || components_.empty() || !stage())
        return false;
    platform::DisplayObject* over = stage()->pointer().over();
    // What the tip has opened, such as the wheel of a combo box, belongs to it.
    if (platform::mouseIn(*this) || GUITool::isOwner(this, over))
        return true;
    // So does the toolbar of an object in it, with the callout that shows the rest of the toolbar.
    const auto* toolbar = platform::findAncestor<ObjectToolbar>(over);
    if (!toolbar)
        toolbar = platform::findAncestor<ObjectToolbar>(GUITool::getOwner(over));
    return toolbar && toolbar->parentObj() && toolbar->parentObj()->isInside(this);
}

void DataTipView::pointerLeft()
{
    if (!linked_ || !linked_->isMouseIn())
        send(DATATIP_OUT);
}

void DataTipView::linkedTipLeft()
{
    if (!isMouseIn())
        send(DATATIP_OUT);
}

}  // namespace fl
