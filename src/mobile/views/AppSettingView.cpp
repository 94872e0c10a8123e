/*
 * Lists rows that lead to the servers, the information about the program and the help, and a row
 * for logging out where that makes sense. Each row is wired to its own method when the children
 * are made: two push another view, the help opens in the browser, and logging out is left to the
 * application, which gets an event. The check for a new version stands apart from the rows and is
 * started from outside.
 */
#include "mobile/views/AppSettingView.h"

#include "fl/ContextManager.h"
#include "mobile/components/Form.h"
#include "mobile/components/MessageDialog.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/Setup.h"
#include "mobile/util/VersionCheck.h"
#include "mobile/views/AboutView.h"
#include "mobile/views/ServerSettingView.h"
#include "platform/app/Browser.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::ContextManager;
using platform::Transition;

// Includes the texts of the update dialog, which takes them from the catalogue when it opens and
// doesn't ask for them itself.
List<Text> AppSettingView::getIDs() const
{
    return keys({u"About", u"Auto Check Update", u"Help", u"Log Out", u"Settings", u"Server Setting",
                 u"Check New Version", u"New Version", u"Update Now", u"Update Later"},
                StyleView::getIDs());
}

void AppSettingView::createChildren()
{
    // Takes the method to call on a tap, so that the rows differ in nothing but their target and,
    // later, their label.
    const auto makeRow = [this](void (AppSettingView::*tapped)()) {
        const auto row = make<StyleLabel>();
        row->setDecorator(true);
        row->listen(on::tap, Handler(this, tapped));
        return row;
    };
    setting_ = makeRow(&AppSettingView::openServers);
    about_ = makeRow(&AppSettingView::openAbout);
    help_ = makeRow(&AppSettingView::openHelp);
    const auto form = make<Form>();
    form->addRows({setting_.get(), about_.get(), help_.get()});
    // A user who came with a handed-over session didn't log in here, and gets no row for logging
    // out. This is decided once, when the view is built, so `logout_` stays null otherwise and has
    // to be tested before use.
    if (ContextManager::get(u"hasSecurity").flag() && !MobileTool::sessionId()) {
        logout_ = make<StyleLabel>();
        logout_->setStyle(u"labelAlign", u"center");
        logout_->setLabelStyleName(u"formAction");
        logout_->listen(on::tap, Handler(this, &AppSettingView::logOut));
        form->addRows({logout_.get()});
    }
    addElement(form);
    StyleView::createChildren();
    // Shows the keys until the texts have come.
    localize();
}

void AppSettingView::localize()
{
    StyleView::localize();
    setTitle(ContextManager::getString(u"Settings"));
    setting_->setLabel(ContextManager::getString(u"Server Setting"));
    about_->setLabel(ContextManager::getString(u"About"));
    help_->setLabel(ContextManager::getString(u"Help"));
    if (logout_)
        logout_->setLabel(ContextManager::getString(u"Log Out"));
}

// Both buttons of the bar just close the view. The rows act at once, so there is nothing to apply
// or to undo.
void AppSettingView::applyHandler(platform::PointerEvent&)
{
    navigator()->popScreen(*this);
}

void AppSettingView::backwardHandler(platform::PointerEvent&)
{
    navigator()->popScreen(*this);
}

void AppSettingView::openServers()
{
    // The record tells the server view that it was opened from the settings and what its back
    // button says.
    navigator()->push({&ServerSettingView::kClass},
                      recordOf({{u"appSetting", true}, {u"backLabel", ContextManager::getString(u"OK")}}),
                      {Transition::Kind::zoomOut});
}

void AppSettingView::openAbout()
{
    navigator()->push({&AboutView::kClass});
}

void AppSettingView::openHelp()
{
    platform::openAddress(Setup::helpPage());
}

void AppSettingView::logOut()
{
    MobileTool::getApp()->send(make<MobileEvent>(MobileEvent::LOGOUT));
}

void AppSettingView::checkVersionHandler()
{
    // Without a newer version nothing appears, so the caller needs no test of its own.
    if (!MobileTool::hasNewVersion())
        return;
    const auto dialog = make<MessageDialog>(ContextManager::getString(u"New Version"));
    dialog->addButton(ContextManager::getString(u"Update Now"),
                      [] { platform::openAddress(Setup::homePage()); });
    // Has no action of its own, so that the update is simply put off.
    dialog->addButton(ContextManager::getString(u"Update Later"));
    dialog->open(MobileTool::getApp().get(), platform::PopUps::Mode::modal);
}

}  // namespace mobile
