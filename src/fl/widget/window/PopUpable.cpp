/*
 * Opens a component above the rest, places it and tells the opener about presses outside. While a
 * pop-up is open it listens on the stage in the capture phase, asks the virtual `isOutside` about
 * each press and sends `OUT_MOUSE_DOWN`; closing is left to the opener. `alignWith` works only
 * after `popUp`, since it needs an open pop-up with a size. The full kind adds a focus manager, a
 * corner for resizing and placement within an area, and its `isOutside` spares presses that belong
 * to the pop-up in a wider sense.
 */
#include "fl/widget/window/PopUpable.h"

#include "fl/widget/keys/FocusManager2.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/control/list/ComboBox.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/Picture.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::Component;
using platform::DisplayObject;
using platform::Size;
using platform::Stage;

namespace {

// How much room the full kind leaves at the right and bottom edges of the stage, and to its own right.
constexpr Size kStageEdge{38, 33};
constexpr double kRightOfPopUp = 33;
constexpr double kRightInArea = 15;

constexpr double kLeastWidth = 120;
constexpr double kLeastHeight = 80;
constexpr double kCornerSize = 12;

// The object's rectangle in stage coordinates, so that objects with different parents and scales
// can be compared.
Rect onStage(const DisplayObject& object)
{
    return platform::mapped(object.toStage(), {0, 0, object.width(), object.height()});
}

}  // namespace

PopUpable2::PopUpable2(const Ref<Component>& content) : content_(content)
{
    setHitWhole(true);
}

void PopUpable2::createChildren()
{
    OwnControl::createChildren();
    if (content_)
        addElement(content_);
}

void PopUpable2::updateDisplayList(double width, double height)
{
    OwnControl::updateDisplayList(width, height);
    if (!content_)
        return;
    content_->move(0, 0);
    content_->setActualSize(width, height);
}

void PopUpable2::popUp(DisplayObject* parent, bool modal)
{
    if (popped())
        return;
    // In the capture phase the stage hears a press before its target does. The context menu event
    // is heard as well, so that a right click counts.
    for (const Name type : {on::press, on::contextMenu})
        Stage::current()->listen(type, Handler(this, &PopUpable2::stagePressed), {.capture = true});
    open(parent, modal ? platform::PopUps::Mode::modal : platform::PopUps::Mode::plain);
}

void PopUpable2::close(bool commit, const Value& data)
{
    for (const Name type : {on::press, on::contextMenu}) {
        // Must come before the base closes the pop-up, because `popped()` is false afterwards and
        // the handlers would stay on the stage. The arguments must match those of `listen` in
        // `popUp`.
        if (popped())
            Stage::current()->unlisten(type, Handler(this, &PopUpable2::stagePressed), true);
    }
    OwnControl::close(commit, data);
}

void PopUpable2::stagePressed(platform::PointerEvent& press)
{
    if (popped() && isOutside(press))
        send(OUT_MOUSE_DOWN);
}

void PopUpable2::alignWith(const DisplayObject* owner, bool overlay, Point offset)
{
    if (!popped() || (owner && !owner->isOnStage()))
        return;
    const Stage& stage = *Stage::current();
    const Size size = drawnSize();
    const Point pointer = Stage::current()->pointer().place();
    // The pointer counts as an owner without a size, so the rules below put the pop-up to its left
    // or above it near the edges.
    Rect around = owner ? onStage(*owner) : Rect{pointer.x, pointer.y, 0, 0};

    Point place{around.x, overlay ? around.y : around.bottom()};
    // Aligns the right edges instead. On a stage 800 wide, an owner at 700 that is 60 wide and a
    // pop-up of 200 give 760 - 200 = 560.
    if (place.x + size.width > stage.width())
        place.x = around.right() - size.width;
    if (place.y + size.height > stage.height())
        place.y = (overlay ? around.bottom() : around.y) - size.height;
    // The offset comes on top of the chosen place and plays no part in the choice of side.
    move(place.x + offset.x, place.y + offset.y);
}

List<Text> PopUpable2::getIDs() const
{
    const auto* pane = as<IContainer2>(content_);
    return pane ? pane->getIDs() : listOf<Text>({});
}

void PopUpable2::localize()
{
    if (auto* pane = as<IContainer2>(content_))
        pane->localize();
}

PopUpable::PopUpable(const Ref<Component>& content) : PopUpable2(content)
{
    listen(on::addedToStage, Handler(this, &PopUpable::added));
    listen(POP_UP, Handler(this, &PopUpable::opened));
    listen(on::keyDown, Handler(this, &PopUpable::keyHeard));
}

PopUpable::~PopUpable() = default;

void PopUpable::added()
{
    // Each opening comes through here, but the focus manager is made once and only activated
    // again.
    if (!focusManager_)
        focusManager_ = make<FocusManager2>(*this);
    focusManager_->activate();
}

void PopUpable::createChildren()
{
    PopUpable2::createChildren();
    if (auto* pane = as<IContainer2>(content()))
        pane->setFocusIndex(0);
    corner_ = make<platform::Picture>();
    corner_->setSource(style(u"resizeIcon"));
    corner_->setTakesRoom(false);
    // `setResizeAllowed` may have been called before the corner existed; its stored choice takes
    // effect here and in the resizer below.
    corner_->setVisible(resizeAllowed_);
    addChild(corner_);
    // The hover area is the corner alone, so the cursor shows only there. The minimum is a
    // function, so it can follow the content's present limits.
    resizer_ =
        make<EdgeResizer>(*this, *corner_, EdgeResizer::AtLimit::snaps, [this] { return leastSize(); });
    resizer_->setEnabled(resizeAllowed_);
}

void PopUpable::setResizeAllowed(bool allowed)
{
    resizeAllowed_ = allowed;
    if (!corner_)
        return;
    corner_->setVisible(allowed);
    resizer_->setEnabled(allowed);
}

Size PopUpable::leastSize() const
{
    // The constants stand in for a missing minimum and are no floor: a content minimum of 0 gives
    // a width of 120, but one of 50 gives 50.
    const auto orElse = [](double least, double fallback) { return least > 0 ? least : fallback; };
    return {orElse(content() ? content()->minWidth() : 0, kLeastWidth),
            orElse(content() ? content()->minHeight() : 0, kLeastHeight)};
}

void PopUpable::updateDisplayList(double width, double height)
{
    PopUpable2::updateDisplayList(width, height);
    if (content()) {
        // The base has just given the content the whole size. This holds it within its own limits,
        // so it may differ from the size of the pop-up.
        const Size size = content()->withinLimits({width, height});
        content()->setActualSize(size.width, size.height);
    }
    corner_->setActualSize(kCornerSize, kCornerSize);
    // Leaves one pixel free at the right and the bottom: in a width of 200 the corner starts at
    // 187.
    corner_->move(width - kCornerSize - 1, height - kCornerSize - 1);
}

// Runs before the opener hears of it, since the opener may want the focus elsewhere.
void PopUpable::opened()
{
    if (auto* pane = as<IStylePane>(content()))
        pane->initFocus();
    // This is the pop-up's own index; the content keeps the 0 that it got in `createChildren`.
    setFocusIndex(1);
}

void PopUpable::keyHeard(platform::KeyEvent& event)
{
    // When nobody listens for `ESCAPED`, the key isn't taken and others can still use it.
    if (event.code != platform::key::escape || !hasListener(ESCAPED))
        return;
    event.take(*this);
    send(ESCAPED);
}

namespace {

// The area in which a pop-up may lie.
Rect roomIn(const Component& area)
{
    Rect room = onStage(area);
    if (const auto* scroller = dynamic_cast<const platform::Scroller*>(&area)) {
        // The bars lie inside the scroller's rectangle, so their thickness comes off to keep the
        // pop-up from covering them.
        room.width -= scroller->showsVerticalBar() ? platform::ScrollBar::kThickness : 0;
        room.height -= scroller->showsHorizontalBar() ? platform::ScrollBar::kThickness : 0;
    }
    return room;
}

// The top of a pop-up that lies below its owner, or above. When it fits neither way, it lies on the side with
// more room.
double besideOwner(double top, double ownerHeight, double height, const Rect& room)
{
    const double below = top + ownerHeight, above = top - height;
    if (below + height <= room.bottom())
        return below;
    // With room from 0 to 567, an owner at 300 that is 20 high and a pop-up of 400, neither side
    // fits. There are 300 above and 247 below, so the result is -100, which `alignWith` then
    // raises to 0.
    return above >= room.y || top - room.y > room.bottom() - below ? above : below;
}

}  // namespace

Rect PopUpable::roomOnStage()
{
    const Stage& stage = *Stage::current();
    return {0, 0, stage.width() - kStageEdge.width, stage.height() - kStageEdge.height};
}

void PopUpable::alignWith(const DisplayObject* owner, bool overlay, const Component* area)
{
    if (!popped() || (owner && !owner->isOnStage()))
        return;
    const Rect room = area ? roomIn(*area) : roomOnStage();
    const Size size = drawnSize();
    const Rect around = owner ? onStage(*owner) : Rect();
    Point place = owner ? Point{around.x, around.y} : Stage::current()->pointer().place();
    // The right edge is applied last and wins: a pop-up wider than the room starts to the left of
    // it.
    place.x = std::min(std::max(place.x, room.x), room.right() - size.width);
    place.y = std::max(place.y, room.y);
    // Beside an owner the height is settled later by `besideOwner`, which needs the owner's true
    // top.
    if (!owner || overlay)
        place.y = std::min(place.y, room.bottom() - size.height);
    if (owner) {
        const double free = area ? kRightInArea : kRightOfPopUp;
        // Keeps a strip free at the right. In a room that ends at 962, a pop-up of 300 was moved
        // to 662; 662 + 300 + 33 passes the edge, so it goes on to 629.
        if (place.x + size.width + free >= room.right())
            place.x -= free;
        if (!overlay)
            place.y = besideOwner(place.y, around.height, size.height, room);
        // The steps above can end left of the stage or above it; the top left corner matters more
        // than the far edges.
        place = {std::max(place.x, 0.0), std::max(place.y, 0.0)};
    }
    move(place.x, place.y);
}

bool PopUpable::isOutside(platform::PointerEvent& press) const
{
    auto* target = dynamic_cast<DisplayObject*>(press.target.get());
    // The list of a combo box is owned by the combo box.
    const bool isInCombo = platform::findAncestor<platform::ComboBox>(GUITool::getOwner(target));
    // Each test can spare the press. An alert is looked for among the target's ancestors, but an
    // embedded sheet must be the target itself, so a press on a control inside such a sheet still
    // counts as outside.
    return !mouseIn() && !isInCombo && !platform::findAncestor<IAlert>(target) &&
           !GUITool::isOwner(downer(), target) && !GUITool::isOwner(this, target) &&
           !dynamic_cast<IEmbeddedSheet*>(target);
}

}  // namespace fl
