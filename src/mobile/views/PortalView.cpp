/*
 * Builds the home screen from a bar and an inner navigator whose screens are folder lists. It
 * first sets up the viewer context, which the lists and an opened viewsheet share, and then pushes
 * the first list. The lists report back through events on the inner navigator, from which the
 * title, the back button and the stored folder follow. The folder and scroll position are kept in
 * this screen's data, so that a portal built again from it starts where the user was.
 */
#include "mobile/views/PortalView.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SessionEvents.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/gui/vs/LoadingButton.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/MobileInitalizer.h"
#include "mobile/QuorvaneMobile.h"
#include "mobile/components/ImageButton.h"
#include "mobile/components/StyleView.h"
#include "mobile/components/Toast.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/DeviceMeasure.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/OpenViewsheet.h"
#include "mobile/util/StoredSettings.h"
#include "mobile/util/VersionCheck.h"
#include "mobile/views/AppSettingView.h"
#include "mobile/views/PortalListView.h"
#include "platform/control/window/ActionBar.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::ContextManager;
using platform::Transition;

// The inner navigator exists from the start, so createChildren can add listeners to it before
// anything is pushed. The built-in action bar is turned off because makeBar adds one.
PortalView::PortalView() : folders_(make<platform::Navigator>())
{
    setShowsActionBar(false);
}

List<Text> PortalView::getIDs() const
{
    // The login has also emptied the catalogue of what the application had asked for.
    const List<Text> all = View2::getIDs();
    for (const Text& key : *QuorvaneMobile::getIDs())
        all->add(key);
    return all;
}

void PortalView::createChildren()
{
    View2::createChildren();
    // Has to come first, since both the deep link and the first list are given context_.
    startSession();
    makeBar();

    if (const Value viewsheet = data()->get(u"viewsheetEntry")) {
        // Removed before it is opened, so that a portal built again from the same data doesn't
        // follow the link a second time.
        data()->remove(u"viewsheetEntry");
        openViewsheet(recordOf(
            {{u"entry", viewsheet}, {u"parameters", data()->get(u"parameters")}, {u"context", context_}}));
    }
    // showTitle and the first list read this entry, and showTitle uses it without a null check.
    if (!data()->get(u"entry"))
        data()->put(u"entry", make<fl::DefaultFolderEntry>(u"/"));
    showTitle();
    // The listeners have to be in place before the push, because the list sends DATA_UPDATE as
    // soon as it is populated.
    folders_->listen(MobileEvent::DATA_UPDATE, Handler(this, &PortalView::dataUpdated));
    folders_->listen(MobileEvent::CHANGE_ICON_STATE, Handler(this, &PortalView::iconStateChanged));
    folders_->listen(MobileEvent::OPEN_VIEWSHEET, Handler(this, &PortalView::viewsheetChosen));
    addElement(folders_);
    folders_->push({&PortalListView::kClass}, recordOf({{u"entry", data()->get(u"entry")},
                                                        {u"context", context_},
                                                        {u"scrolled", data()->get(u"scrolled")}}));
    // At the root folder, the application handles BACK.
    stage()->onButton(platform::Stage::Button::back, this, [this] {
        if (previous_)
            goBack();
        return bool(previous_);
    });
}

// The context gets its navigator and loading button before it is handed to MobileTool and before
// the first requests go through it.
void PortalView::startSession()
{
    MobileInitalizer::init();
    context_ = make<MobileExploreViewContext>();
    context_->setNavigator(navigator());
    context_->setLoading(make<fl::LoadingButton>());
    MobileTool::setExploreViewContext(context_);
    context_->fireAssetEvent(make<fl::LoadFaceIDsEvent>(ContextManager::get(u"theme")));
    context_->fireAssetEvent(make<fl::RefreshEmailEvent>());
    context_->fireAssetEvent(make<fl::GetBuildInCalcsEvent>());
    DeviceMeasure::start(context_);
}

void PortalView::makeBar()
{
    bar_ = make<platform::ActionBar>();
    for (platform::Container* side : {&bar_->left(), &bar_->right()}) {
        // The cast is unchecked and relies on both sides of the bar being laid out by a
        // LinearLayout.
        auto* row = static_cast<platform::LinearLayout*>(side->layout());
        row->gap = StyleView::BUTTON_GAP();
        row->padding.left = row->padding.right = StyleView::LEFT_GAP();
    }
    bar_->right().addElement(makeButton(u"refreshIcon", &PortalView::refresh));
    bar_->right().addElement(makeButton(u"settingIcon", &PortalView::openSettings));
    addElement(bar_);
}

Ref<ImageButton> PortalView::makeButton(Name icon, void (PortalView::*tapped)())
{
    const auto button = make<ImageButton>(style(icon));
    button->setPercentHeight(100);
    button->listen(on::tap, Handler(this, tapped));
    return button;
}

// The bar takes its preferred height and the folders get the rest. With a height of 800 and a bar
// of 80, they start at 80 and are 720 high.
void PortalView::updateDisplayList(double width, double height)
{
    View2::updateDisplayList(width, height);
    const double top = bar_->preferredHeight();
    bar_->setActualSize(width, top);
    folders_->move(0, top);
    folders_->setActualSize(width, height - top);
}

// Also says, once, that there is a newer version of the program.
void PortalView::populate()
{
    // The stored flag is read before it is overwritten below. With a new version and no flag, the
    // toast shows and "true" is stored, so the next start is silent. Once no newer version is
    // found, "false" is stored, and a later one is announced again.
    const bool isNew = MobileTool::hasNewVersion();
    if (isNew && !(MobileTool::loadStringValue(u"VersionChecked") == u"true"))
        Toast::makeText(u"There is a new version!", 3000)->show();
    MobileTool::storeStringValue(u"VersionChecked", isNew ? Text(u"true") : Text(u"false"));
}

void PortalView::leaving(Leaving)
{
    // The position lives in the data of the inner list, so it is copied to this screen's data,
    // from which createChildren passes it on. The folder needs no copy here, as dataUpdated has
    // already stored it.
    if (list())
        data()->put(u"scrolled", list()->data()->get(u"scrolled"));
}

// ---- The folder shown.

PortalListView* PortalView::list() const
{
    // Null when no list is active, which leaving and refresh check for.
    return dynamic_cast<PortalListView*>(folders_->active());
}

void PortalView::dataUpdated(Event& event)
{
    // Stored before showTitle, which reads the folder from the data.
    data()->put(u"entry", event.data.record()->get(u"entry"));
    showTitle();
    // A folder can be left even if its list never comes.
    iconStateChanged();
}

void PortalView::showTitle()
{
    const Ref<fl::RepositoryEntry> folder = data()->get(u"entry").object<fl::RepositoryEntry>();
    // The name of the root is a key of the catalogue and gets translated; other folders show their
    // own label.
    bar_->setTitle(folder->isRoot() ? ContextManager::getString(folder->toText()) : folder->getLabel());
}

void PortalView::iconStateChanged()
{
    // previous_ is set exactly while the button is in the bar. Both branches act on a change only,
    // so the two events that lead here can come in any number.
    const bool isRoot = list()->getEntry()->isRoot();
    if (isRoot && previous_) {
        // The exchange empties the field, yet the temporary it returns keeps the button alive
        // until removeElement is done.
        bar_->left().removeElement(std::exchange(previous_, {}).get());
    } else if (!isRoot && !previous_) {
        previous_ = makeButton(u"returnIcon", &PortalView::goBack);
        bar_->left().addElement(previous_);
    }
}

void PortalView::goBack()
{
    // A list that still waits for its texts has no folder yet, and the root has none above it.
    const Ref<fl::RepositoryEntry> folder = list()->getEntry();
    // The parent is pushed as a new screen like any other folder; the slide to the right makes it
    // look like a way back.
    if (const Ref<fl::RepositoryEntry> parent = folder ? folder->getParent() : nullptr)
        list()->navigate(parent, {Transition::Kind::slide, Transition::Way::right});
}

void PortalView::refresh()
{
    if (list())
        list()->refreshView();
}

void PortalView::openSettings()
{
    // Uses the outer navigator, so the settings replace the whole portal and not just the folder
    // under the bar.
    navigator()->push({&AppSettingView::kClass});
}

void PortalView::viewsheetChosen(Event& event)
{
    openViewsheet(event.data.record());
}

}  // namespace mobile
