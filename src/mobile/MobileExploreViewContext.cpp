#include "mobile/MobileExploreViewContext.h"

#include "fl/control/AssetEvent.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/RepositoryEntry.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/MobileTool.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::RepositoryEntry;

platform::Navigator* MobileExploreViewContext::getNavigator() const
{
    return navigator_.get();
}

platform::Screen* MobileExploreViewContext::getEvpaneView() const
{
    return evpaneView_.get();
}

void MobileExploreViewContext::fireEventOver(fl::AssetWebHandler& request)
{
    if (MobileTool::exploreViewContext() == this)
        ExploreViewContext::fireEventOver(request);
}

bool MobileExploreViewContext::popUpView()
{
    tell(MobileEvent::NAVIGATE, u"popUp");
    return bool(evpaneView_);
}

void MobileExploreViewContext::openLinkViewsheet(const Ref<fl::AssetEntry>& entry,
                                                 const Ref<fl::AssetEvent>& event)
{
    const Text user = entry->getUser();
    const Text path = user ? Text(RepositoryEntry::MY_REPORT) + u"/" + entry->getPath() : entry->getPath();
    const auto viewsheet = make<fl::ViewsheetEntry>(path, RepositoryEntry::VIEWSHEET, user);
    tell(MobileEvent::OPEN_VIEWSHEET, recordOf({{u"entry", viewsheet}, {u"event", event}}));
}

void MobileExploreViewContext::resetActions()
{
    tell(MobileEvent::ACTION_UPDATE);
}

Ref<platform::Component> MobileExploreViewContext::getRoot() const
{
    return MobileTool::getApp();
}

void MobileExploreViewContext::tell(Name type, const Value& data) const
{
    if (const Ref<platform::Screen> view = evpaneView_.lock(); view && view->navigator())
        view->navigator()->send(make<MobileEvent>(type, data));
}

}  // namespace mobile
