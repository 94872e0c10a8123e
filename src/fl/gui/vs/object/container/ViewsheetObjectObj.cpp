/*
 * Stands for an embedded viewsheet whose objects have their own views in the pane, so bounds,
 * focus and removal are worked out from the views that members() finds. The pointer drives the
 * icon: rolling over the area calls showIcon(), which makes it on first use, and leaving the area
 * or the icon starts hideIconSoon(), which keeps looking at the pointer until the icon can go or
 * the pointer is back. The icon is a child of the parent rather than of this object, so it has to
 * be moved, hidden and removed separately.
 */
#include "fl/gui/vs/object/container/ViewsheetObjectObj.h"

#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/util/DeferredCalls.h"
#include "fl/widget/button/TitleButton.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kIcon = 16;
// How close to the icon the pointer may be before the icon disappears, since it may be on its way there.
constexpr double kNear = 25;

}  // namespace

// The list is empty without an info or a pane, so code that loops over it may use the pane without
// a check. A name is left out if it has no view yet or if its view belongs to another parent.
std::vector<Ref<VSObject>> ViewsheetObjectObj::members() const
{
    std::vector<Ref<VSObject>> views;
    const auto* info = infoAs<ViewsheetVSAssemblyInfo>();
    if (!info || !getVSContext())
        return views;
    for (const Text& name : *info->getChildAssemblies()) {
        if (const Ref<VSObject> view = getVSContext()->getObject(name); view && view->getParentVS() == this)
            views.push_back(view);
    }
    return views;
}

void ViewsheetObjectObj::removeChildren0()
{
    // The loop runs over a list of its own, which removing views from the pane doesn't change. The
    // children of a tab go before the tab itself.
    for (const Ref<VSObject>& member : members()) {
        std::vector<Ref<VSObject>> views = as<VSTab>(member) ? member->getChildren() : EVPane::Views();
        views.push_back(member);
        for (const Ref<VSObject>& view : views)
            getVSContext()->removeObject(view->getName());
    }
    if (icon_)
        icon_->setVisible(false);
}

platform::Rect ViewsheetObjectObj::getChildrenBound() const
{
    std::optional<platform::Rect> all;
    // The first view starts the union, so that no empty rectangle at the origin gets in. Bounds of
    // (10, 10, 10, 10) and (30, 15, 10, 10) give (10, 10, 30, 15). Without any views, the object's
    // own bounds are used.
    for (const Ref<VSObject>& view : members())
        all = all ? all->united(view->getPixelBounds()) : view->getPixelBounds();
    return all.value_or(getPixelBounds());
}

Dimension ViewsheetObjectObj::getPixelSize() const
{
    const auto* info = infoAs<ViewsheetVSAssemblyInfo>();
    // The size from the info counts only while no layout size is set.
    return info && info->getPixelSize() && !layoutSize() ? *info->getPixelSize()
                                                         : VSObjectObj::getPixelSize();
}

bool ViewsheetObjectObj::needSetFocus() const
{
    for (const Ref<VSObject>& view : members()) {
        // The first member under the pointer decides in place of this object, whose area lies
        // under its members.
        if (platform::mouseIn(*view))
            return as<VSObjectObj>(view)->needSetFocus();
    }
    return VSObjectObj::needSetFocus();
}

bool ViewsheetObjectObj::isInTabOrder() const
{
    return !VSUtil::isRuntime(getAssemblyInfo().get(), getVSContext());
}

void ViewsheetObjectObj::processInfoChanged()
{
    VSObjectObj::processInfoChanged();
    // The description, position or permissions may have changed. The next roll over decides again
    // whether to show the icon and places it anew.
    if (icon_)
        icon_->setVisible(false);
}

// The whole area takes the pointer. A frame is only drawn for authors, when nothing else shows where the
// object is.
void ViewsheetObjectObj::drawBackground(double)
{
    const auto* info = infoAs<ViewsheetVSAssemblyInfo>();
    const auto shows = [](const Ref<VSObject>& view) { return view->getAssemblyInfo()->isVisible(); };
    surface().noLine();
    // With a primary count of 0, an author sees the frame even if a member is visible. With any
    // higher count, it appears only while no member is.
    if (info && isPermitted(EDIT) && !(info->getPrimaryCount() > 0 && std::ranges::any_of(members(), shows)))
        surface().lineStyle({.colour = 0x555555, .snapped = true});
    // A fill with an alpha of 0 can't be seen but still gives the pointer something to hit.
    surface().fill(0xFFFFFF, 0);
    surface().rect(0, 0, width(), height());
    surface().endFill();
    surface().noLine();
}

void ViewsheetObjectObj::setVisible(bool visible)
{
    VSObjectObj::setVisible(visible);
    // Hiding this object doesn't hide an icon that belongs to the parent. Showing it again doesn't
    // bring the icon back, which waits for the next roll over.
    if (icon_ && !isVisible())
        icon_->setVisible(false);
}

void ViewsheetObjectObj::clear()
{
    // The icon must leave the parent before the reference is dropped, or it would stay there with
    // nothing here to remove it.
    if (icon_ && icon_->parent())
        icon_->parent()->removeChild(icon_.get());
    icon_.reset();
    VSObjectObj::clear();
}

// ---- The icon.

bool ViewsheetObjectObj::offersIcon() const
{
    const auto* info = infoAs<ViewsheetVSAssemblyInfo>();
    // showIcon() and makeIcon() use the info and the parent without a check and rely on this one.
    // For a viewer, 3 primary objects of 5 allow the icon if the action is visible, but 5 of 5
    // don't.
    if (!info || !parent() || !isEnabled() || isEmbedded())
        return false;
    // A viewer can only open the sheet by itself if it contains more than it shows here.
    return isPermitted(EDIT) ||
           (info->getPrimaryCount() < info->getAssemblyCount() && info->isActionVisible(u"Open"));
}

void ViewsheetObjectObj::thisRollOver(platform::PointerEvent& event)
{
    // During a drag, the base class doesn't hear of the roll over either.
    if (platform::DragManager::isDragging())
        return;
    VSObjectObj::thisRollOver(event);
    if (offersIcon())
        showIcon();
}

void ViewsheetObjectObj::thisRollOut(platform::PointerEvent& event)
{
    VSObjectObj::thisRollOut(event);
    hideIconSoon();
}

void ViewsheetObjectObj::makeIcon()
{
    icon_ = make<TitleButton>(TitleButton::SMALL_BUTTON);
    icon_->setStyleName(u"openEmbedded");
    icon_->setIcon(style(u"viewsheetIcon"));
    icon_->setImageSize(kIcon - 1);
    icon_->setExplicitSize(kIcon, kIcon);
    icon_->listen(on::tap, Handler(this, &ViewsheetObjectObj::openViewsheet));
    icon_->listen(on::enter, Handler(this, u"frame", [this] { showFrame(true); }));
    icon_->listen(on::leave, Handler(this, u"frame", [this] {
                      showFrame(false);
                      hideIconSoon();
                  }));
    frame_ = make<platform::Shape>();
    // The frame is drawn over this object and must not take the pointer away from it.
    frame_->setTakesPointer(false);
    addChild(frame_);
    parent()->addChild(icon_);
}

void ViewsheetObjectObj::showIcon()
{
    if (!icon_)
        makeIcon();
    const Ref<AssetEntry>& entry = infoAs<ViewsheetVSAssemblyInfo>()->getEntry();
    icon_->setToolTip(entry && entry->getDescription().isFilled() ? entry->getDescription() : Text());
    const double scale = markScaleOf(*this);
    icon_->setScale(scale);
    icon_->setVisible(true);
    // Views may have been added to the parent since the last time, so the icon is brought to the
    // front at each showing.
    icon_->parent()->setChildIndex(icon_.get(), icon_->parent()->childCount() - 1);
    // At scale 1, an object at (100, 50) below the first grid row gets its icon at (98, 36),
    // mostly above the member in the corner. In the first row the icon keeps the object's y.
    // Without an overlap it sits exactly in the corner.
    if (isOverlap())
        icon_->move(x() - 2, getGridPosition().y > 0 ? std::max(0.0, y() - 14 * scale) : y());
    else
        icon_->move(x(), y());
}

bool ViewsheetObjectObj::isOverlap() const
{
    // Without known bounds, no overlap is assumed. Otherwise the grid position of a member has to
    // equal the top left cell exactly.
    const std::optional<platform::Rect>& cells = infoAs<ViewsheetVSAssemblyInfo>()->getAssemblyBounds();
    return cells && std::ranges::any_of(members(), [&](const Ref<VSObject>& view) {
               return view->getGridPosition() == Position(cells->x, cells->y);
           });
}

void ViewsheetObjectObj::showFrame(bool shows)
{
    platform::Surface& surface = frame_->surface();
    surface.clear();
    if (!shows)
        return;
    surface.lineStyle({.width = 2, .colour = 0x276DFB});
    // The frame surrounds the object by 2 on each side: 200 by 100 becomes 204 by 104, starting at
    // (-2, -2).
    surface.rect(-2, -2, width() + 4, height() + 4);
}

void ViewsheetObjectObj::hideIconSoon()
{
    if (!icon_ || !icon_->isVisible())
        return;
    Tool::invokeLater({this, [this] {
                           // The checks end when the pointer is over the icon or this area,
                           // because leaving either one starts them again.
                           if (!icon_ || !icon_->isOnStage() || platform::mouseIn(*icon_) ||
                               platform::mouseIn(*this))
                               return;
                           const platform::Point place = icon_->stage()->pointer().placeIn(*icon_);
                           // The distance is taken from the centre of the icon at (8, 8). A
                           // pointer at (30, 8) is 22 away and keeps the icon, while one at (40,
                           // 8) is 32 away and hides it.
                           if (std::hypot(place.x - kIcon / 2, place.y - kIcon / 2) > kNear)
                               icon_->setVisible(false);
                           // The next check is scheduled even if the pointer rests. Once the icon
                           // is hidden, the test at the top ends the chain.
                           hideIconSoon();
                       }});
}

void ViewsheetObjectObj::openViewsheet(Event& event)
{
    event.stopNow();
    // Icon and frame go before the checks below, so they disappear even if there is nothing to
    // open.
    icon_->setVisible(false);
    showFrame(false);
    const Ref<AssetEntry> entry = infoAs<ViewsheetVSAssemblyInfo>()->getEntry();
    const Ref<AnalyzerContext> context = getVSContext()->getAnalyzerContext();
    if (!entry || !context)
        return;
    const auto open = make<OpenViewsheetEvent>(entry);
    open->putFlag(u"viewer", true);
    context->openLinkViewsheet(entry, open);
}

// ---- In a designer.

void ViewsheetObjectObj::createMenu(ObjectMenu& menu)
{
    menu.add(createPropertyAction());
    createEditMenu(menu);
}

}  // namespace fl
