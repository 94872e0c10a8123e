/*
 * Lists the recently opened files except the newest, and opens the one that is tapped. Each press
 * first records the path of the row under the finger; a long press then shows that path in a tip
 * above the finger. The tip is a popup of its own, apart from the callout, so close and the next
 * press on the stage both take it away.
 */
#include "mobile/views/callout/RecentOpenFileCallout.h"

#include "fl/data/RepositoryEntry.h"
#include "fl/widget/tip/ToolTip2.h"
#include "mobile/components/renderer/RecentOpenFileItemRenderer.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/RecentFiles.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace mobile {

using platform::densityScale;
using platform::PopUps;
using platform::Stage;

namespace {

// In pixels at the lowest density.
constexpr double kWidth = 200;
constexpr double kRowHeight = 40;
constexpr double kAboveFinger = 50;

}  // namespace

RecentOpenFileCallout::RecentOpenFileCallout() : list_(make<platform::ListBox>())
{
    setPositions(Position::end, Position::after);
    const auto& files = MobileTool::getRecentOpenFiles()->items();
    // The newest file comes first and is skipped. With no files the offset is 0, so the range
    // stays empty instead of starting past its end.
    const auto earlier = make<ValueList>(std::vector<Value>(files.begin() + !files.empty(), files.end()));
    list_->setRowFactory([] { return make<RecentOpenFileItemRenderer>(); });
    list_->setItems(earlier);
    list_->setRowHeight(kRowHeight * densityScale());
    list_->setExplicitSize(kWidth * densityScale(), RECENT_FILE_COUNT * kRowHeight * densityScale());
    list_->setTapsByKeys(true);
    list_->listen(on::change, Handler(this, &RecentOpenFileCallout::chosen));
    // Listens in the capture phase, so path_ is set before the list's own rows handle the press
    // and before a long press can ask for it.
    list_->listen(on::press, Handler(this, &RecentOpenFileCallout::pressed), {.capture = true});
    fl::Tool::addLongPressListener(*list_, {this, &RecentOpenFileCallout::showTip});
}

void RecentOpenFileCallout::createChildren()
{
    GlassyCallout::createChildren();
    addElement(list_);
}

void RecentOpenFileCallout::close(bool commit, const Value& data)
{
    hideTip();
    GlassyCallout::close(commit, data);
}

void RecentOpenFileCallout::chosen()
{
    // The entry is taken while the list still has its selection, since the callout closes before
    // the event goes out.
    const Value entry = list_->selectedItem();
    close();
    send(make<MobileEvent>(MobileEvent::OPEN_VIEWSHEET, recordOf({{u"entry", entry}})));
}

void RecentOpenFileCallout::pressed(platform::PointerEvent& event)
{
    const auto* row = as<RecentOpenFileItemRenderer>(list_->rowOf(event.target));
    // A press beside the rows empties the path, so showTip doesn't show that of an earlier row.
    path_ = row ? row->path() : Text();
}

void RecentOpenFileCallout::showTip()
{
    if (!path_ || !stage())
        return;
    hideTip();
    const auto tip = make<fl::ToolTip2>();
    tip->setTip(path_);
    tip->setNeedMove(false);
    tip->setMaxTipWidth(stage()->width());
    tip_ = tip;
    PopUps::add(tip_);
    // This press has served to show the tip. Without this, lifting the finger could also count as
    // a tap and open the file.
    stage()->pointer().dropTap();
    const platform::Point finger = stage()->pointer().place();
    // Keeps the tip on the stage. With a stage 400 wide, a tip of 150 and the finger at 300, the
    // tip goes to 250; near the top edge, y stops at 0.
    tip->move(std::max(0.0, std::min(finger.x, stage()->width() - tip->width())),
              std::max(0.0, finger.y - kAboveFinger * densityScale()));
    stage()->listen(on::press, Handler(this, &RecentOpenFileCallout::hideTip), {.capture = true});
}

void RecentOpenFileCallout::hideTip()
{
    // Empties tip_ before the removal, so a further call finds nothing to do.
    if (tip_)
        PopUps::remove(*std::exchange(tip_, {}));
}

}  // namespace mobile
