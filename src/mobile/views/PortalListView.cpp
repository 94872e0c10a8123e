/*
 * Shows the entries of a folder as rows and turns a pull on the list into a new request. The base
 * class delivers the entries to populate0, which waits until the list is let go before it swaps
 * them in. Scrolling updates the pull indicator and armed_, and the release of the finger reads
 * armed_ to decide whether to refresh. The scroll position is kept in the screen's data, from
 * where PortalView takes it when it is left.
 */
#include "mobile/views/PortalListView.h"

#include "fl/ContextManager.h"
#include "fl/data/RepositoryEntry.h"
#include "mobile/components/PullIndicator.h"
#include "mobile/components/renderer/PortalListItemRenderer.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/CatalogKeys.h"
#include "platform/control/list/ListBox.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::ContextManager;

List<Text> PortalListView::getIDs() const
{
    return keys({u"My Reports", u"Down to refresh", u"Release to refresh"}, PortalBaseView::getIDs());
}

void PortalListView::createChildren()
{
    PortalBaseView::createChildren();
    pull_ = make<PullIndicator>();
    addChild(pull_);

    list_ = make<platform::ListBox>();
    list_->setTapsByKeys(true);
    list_->setPercentWidth(100);
    list_->setPercentHeight(100);
    list_->setRowHeight(styleNumber(u"rowHeight"));
    list_->setRowFactory([] { return make<PortalListItemRenderer>(); });
    list_->listen(on::change, Handler(this, &PortalListView::chosen));
    list_->listen(on::release, Handler(this, &PortalListView::released));
    addElement(list_);
    // Even a short list can be pulled.
    list_->scroller().setVerticalAxis(platform::Scroller::Axis::on);
    list_->scroller().listen(on::propertyChange, Handler(this, &PortalListView::scrolled));
}

void PortalListView::localize()
{
    PortalBaseView::localize();
    pull_->setText(ContextManager::getString(u"Down to refresh"));
}

void PortalListView::populate0(const Ref<fl::RepositoryEntry>&, const Ref<ValueList>& entries)
{
    entries_ = entries;
    // The callback reads entries_ when it runs, not when it is made, so if two answers arrive
    // during one touch, the newer one is shown.
    list_->whenLetGo({this, [this] {
                          // Has to be asked before setItems. Only the first filling restores the
                          // stored position; a refresh must not throw the user back to it.
                          const bool isFirst = !list_->items();
                          list_->setItems(entries_);
                          if (const Value place = data()->get(u"scrolled"); place && isFirst) {
                              // The new rows have to be laid out before the list can be scrolled
                              // to a place among them.
                              platform::validateNow(*list_);
                              list_->scroller().setPosition({0, place.number()});
                          }
                      }});
    navigator()->send(make<MobileEvent>(MobileEvent::CHANGE_ICON_STATE));
}

void PortalListView::chosen()
{
    // Read before the selection is cleared below, which would lose it.
    const Ref<fl::RepositoryEntry> entry = list_->selectedItem().object<fl::RepositoryEntry>();
    // The entry can then be chosen again when the user comes back, or when it didn't open.
    list_->setSelectedIndex(-1);
    if (entry->isFolder())
        navigate(entry);
    else
        openViewsheet(entry);
}

void PortalListView::scrolled(platform::PropertyEvent& event)
{
    // The list may still spring back after the screen has left.
    if (event.property != platform::Name(u"verticalScrollPosition") || !isOnStage())
        return;
    const double padding = 12 * platform::densityScale();
    // How far the list has to be pulled to show the word, and to refresh when it is let go.
    const double shows = -3 * padding;
    // Pulling down makes the position negative. At a density scale of 2, padding is 24, so the
    // word shows beyond -72 and the refresh is armed beyond -144.
    const double arms = -6 * padding;
    const double before = event.oldValue.number();
    const double now = event.newValue.number();
    data()->put(u"scrolled", now);
    pull_->follow(now);

    // Old and new position are compared so that a branch runs on crossing a limit, not on each
    // step. With the limits -72 and -144, going from -70 to -75 shows the word, -140 to -150 arms,
    // -150 to -140 disarms, and -75 to -70 hides it.
    if (now < shows && before >= shows)
        pull_->appear(ContextManager::getString(u"Down to refresh"));
    else if ((now < arms) != (before < arms))
        arm(now < arms);
    else if (now >= shows && before < shows)
        pull_->setVisible(false);
}

void PortalListView::arm(bool armed)
{
    armed_ = armed;
    pull_->turn(armed,
                ContextManager::getString(armed ? Text(u"Release to refresh") : Text(u"Down to refresh")));
}

void PortalListView::released()
{
    // Without an argument, refreshView reads the current folder again. armed_ isn't cleared here;
    // that happens in scrolled, when the list springs back over the limit.
    if (armed_)
        refreshView();
}

}  // namespace mobile
