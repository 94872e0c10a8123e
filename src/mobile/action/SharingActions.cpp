#include "mobile/action/SharingActions.h"

#include "fl/gui/vs/pane/EVPane.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/views/callout/BookmarkCallout.h"
#include "mobile/views/sharing/EmailView.h"
#include "mobile/views/sharing/ExportVSView.h"
#include "mobile/views/sharing/ScheduleView.h"

namespace mobile {

MobileScreenAction::MobileScreenAction(const Text& label, const platform::ClassInfo& screen, fl::EVPane* pane)
    : MobileAnalyzerAction(label), screen_{&screen}, pane_(pane)
{}

void MobileScreenAction::actionPerformed(Event*)
{
    if (const Ref<fl::EVPane> pane = pane_.lock())
        pane->send(
            make<MobileEvent>(MobileEvent::NAVIGATE, recordOf({{u"cls", screen_}, {u"context", pane}})));
}

MobileExportVSAction::MobileExportVSAction(fl::EVPane* pane)
    : MobileScreenAction(u"Export", ExportVSView::kClass, pane)
{}

MobileEmailAction::MobileEmailAction(fl::EVPane* pane) : MobileScreenAction(u"Email", EmailView::kClass, pane)
{}

MobileScheduleAction::MobileScheduleAction(fl::EVPane* pane)
    : MobileScreenAction(u"Schedule", ScheduleView::kClass, pane)
{}

MobileBookmarkAction::MobileBookmarkAction(fl::EVPane* pane) : MobileAnalyzerAction(u"Bookmark"), pane_(pane)
{}

void MobileBookmarkAction::actionPerformed(Event*)
{
    if (!pane_)
        return;
    if (!callout_)
        callout_ = make<BookmarkCallout>(pane_.get());
    callout_->open(getComponent(), platform::PopUps::Mode::modal);
}

}  // namespace mobile
