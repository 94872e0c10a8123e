#include "fl/gui/vs/object/base/ObjectMarks.h"

#include "fl/ContextManager.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/util/Marks.h"
#include "platform/control/Cursors.h"
#include "platform/control/Icon.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::StyleSheet;

namespace {

constexpr std::uint32_t kOverlapColour = 0x00FFFF;
constexpr std::uint32_t kGroupColour = 0x888888;
constexpr double kLockTime = 1000;
constexpr double kScriptSize = 13;

Ref<platform::Icon> addIcon(platform::Component& view, const Value& picture, double size)
{
    const Ref<platform::Icon> icon = make<platform::Icon>(picture);
    icon->setStyle(u"iconSize", size);
    icon->setTakesRoom(false);
    view.addChild(icon);
    return icon;
}

}  // namespace

// A view that is removed from under the pointer never hears it leave, so the hand cursor is taken off here.
ObjectMarks::~ObjectMarks()
{
    Cursors::remove(hand_);
}

void ObjectMarks::showHand()
{
    Cursors::remove(hand_);
    hand_ = Cursors::add(StyleSheet::declared(u".Cursors", u"HandMouse"));
}

void ObjectMarks::drawFrame(Ref<platform::Shape>& layer, const platform::Rect& box, std::uint32_t colour)
{
    if (!layer) {
        layer = make<platform::Shape>();
        layer->setTakesPointer(false);
        view_.addChild(layer);
    }
    GUITool::activate(*layer);
    platform::Surface& surface = layer->surface();
    surface.clear();
    surface.lineStyle({.width = 2, .colour = colour});
    surface.rect(box.x, box.y, box.width, box.height);
}

void ObjectMarks::drawDropFrame()
{
    drawFrame(frame_, {0, 0, view_.width(), view_.height()}, marks::kTarget);
}

void ObjectMarks::drawOverlapFrame()
{
    drawFrame(frame_, {0, 0, view_.width(), view_.height()}, kOverlapColour);
}

void ObjectMarks::clearFrame()
{
    if (frame_)
        frame_->surface().clear();
}

void ObjectMarks::showGroupFrame(bool shows)
{
    if (shows)
        drawFrame(groupFrame_, {1, 1, view_.width() - 1, view_.height() - 1}, kGroupColour);
    else if (groupFrame_)
        groupFrame_->surface().clear();
}

void ObjectMarks::showLockIcon(platform::Point pointer)
{
    lockRemover_.reset();
    if (!lockIcon_)
        lockIcon_ = addIcon(view_, StyleSheet::declared(u".Cursors", u"LockIcon"), kLockSize);
    GUITool::activate(*lockIcon_);
    lockIcon_->move(std::max(pointer.x - kLockSize, 0.0), std::max(pointer.y - kLockSize, 0.0));
    if (platform::Stage* stage = view_.stage())
        stage->pointer().whenLetGo(view_, {this, &ObjectMarks::lockReleased});
}

void ObjectMarks::lockReleased()
{
    lockRemover_ = make<Timer>(kLockTime, 1, Callback<>(this, &ObjectMarks::clearLockIcon));
    lockRemover_->start();
}

void ObjectMarks::clearLockIcon()
{
    GUITool::removeElement(&view_, lockIcon_.get());
    lockIcon_.reset();
}

void ObjectMarks::showScriptIcon(bool shows)
{
    if (shows && !scriptIcon_) {
        scriptIcon_ = addIcon(view_, view_.style(u"ScriptIcon"), kScriptSize);
        const Position place = view_.getScriptIconPosition();
        scriptIcon_->move(place.x, place.y);
        scriptIcon_->setHitWhole(true);
        scriptIcon_->setToolTip(ContextManager::getString(u"Script"));
        scriptIcon_->listen(on::tap, Handler(this, &ObjectMarks::openScript));
    }
    if (!scriptIcon_)
        return;
    scriptIcon_->setVisible(shows);
    GUITool::activate(*scriptIcon_);
}

void ObjectMarks::openScript()
{
    const Ref<AnalyzerAction> properties = view_.createPropertyAction();
    if (!properties || !view_.getVSContext())
        return;
    view_.getVSContext()->design().setScriptPane(true);
    properties->actionPerformed();
}

}  // namespace fl
