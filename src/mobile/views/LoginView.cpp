/*
 * Logs a user in with a name, a password and a language, and then opens the portal. The form shows
 * at once, while requests follow one another: after the first texts, `populate` fills in the
 * stored login and asks for the languages, and their reply leads to the texts in the chosen one. A
 * tap on the login button starts a second chain: the security check, the login itself and the
 * comparison of versions. `isLoggingIn_` covers this chain, so that a second tap does nothing, and
 * the input is stored only when its last step has passed.
 */
#include "mobile/views/LoginView.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/util/ItemMap.h"
#include "fl/util/Texts.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/components/ButtonLabel.h"
#include "mobile/components/Form.h"
#include "mobile/components/LastingSpinner.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/data/ServerManager.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/LoginHandler.h"
#include "mobile/util/MobileConstants.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/Query.h"
#include "mobile/util/StoredSettings.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/ServerSettingView.h"
#include "mobile/views/callout/LocalesCallout.h"
#include "platform/control/Icon.h"
#include "platform/control/Look.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::AlertManager;
using fl::ContextManager;
using fl::XMLWebHandler;
using platform::LinearLayout;
using platform::Transition;

namespace {

// These sentences are their own catalogue keys, so `refuseVersion` uses them both to ask for the
// texts and to look them up.
const Text kThisVersion = u"The current mobile application version";
const Text kIncompatible = u"is incompatible with the detected Quorvane Server version";

// Whether this is the language of the device.
bool isDeviceLocale(const Ref<Record>& locale)
{
    return locale && locale->get(u"value") == Value(u"My Locale");
}

bool isSameLocale(const Ref<Record>& a, const Ref<Record>& b)
{
    if (!a || !b)
        return false;
    // The label of the device's language changes with the catalogue, so for that one the value
    // alone decides. Other languages must agree in both label and value.
    return (isDeviceLocale(a) && isDeviceLocale(b)) ||
           (a->get(u"label") == b->get(u"label") && a->get(u"value") == b->get(u"value"));
}

Ref<XMLWebHandler> textRequest(const Text& operation, const Text& parameters = {})
{
    const auto request = make<XMLWebHandler>();
    request->setHandler(u"mobile&action=initMobile" + parameters);
    request->setOperation(operation);
    return request;
}

// The texts in a reply, or null when there are none.
Ref<fl::ItemMap> mapOf(const XMLWebHandler& request)
{
    const auto map = make<fl::ItemMap>();
    // The state is tested first, so that the body of a failed request is never parsed.
    const bool isRead = request.getState() == XMLWebHandler::TRANSACTION_SUCCESSFUL &&
                        map->parseXML(request.getResBody().child("map"));
    return isRead ? map : nullptr;
}

}  // namespace

LoginView::LoginView()
{
    setShowsActionBar(false);
    // While the login shows, no portal is open.
    MobileTool::setExploreViewContext({});
}

List<Text> LoginView::getIDs() const
{
    return keys(
        {u"Please check the URL and version information.", u"viewer.userID.invalid", u"Log In", u"Language"},
        View2::getIDs());
}

// ---- Its parts.

void LoginView::createChildren()
{
    View2::createChildren();
    // Added before the form, so that it lies behind it.
    const auto ground = make<platform::Picture>();
    ground->setSource(style(u"backGroundIcon"));
    ground->setKeepsRatio(false);
    ground->setPercentWidth(100);
    ground->setPercentHeight(100);
    addElement(ground);
    // Has to come before the form is filled, which takes the rows made here.
    makeRows();

    logoImg_ = make<platform::Picture>();
    logoImg_->setSource(style(u"logoIcon"));
    logoImg_->setExplicitSize(styleNumber(u"logoSize"), styleNumber(u"logoSize"));
    busyIndicator_ = make<LastingSpinner>(25);
    const auto form = make<Form>();
    // The cast isn't checked, so it depends on `Form` using a LinearLayout.
    static_cast<LinearLayout*>(form->layout())->verticalAlign = platform::Align::middle;
    form->addElement(logoImg_);
    form->addRows({nameInput_.get(), passwordInput_.get(), localeInput_.get()});
    form->addRows({loginBtn_.get()});
    form->addElement(busyIndicator_);
    form->addElement(serverSettingBtn_);
    addElement(form);
}

// Makes the rows and connects them, but leaves it to `createChildren` to put them on the screen.
// The language and the login button are rows without an input, which react to a tap instead.
void LoginView::makeRows()
{
    const auto makeRow = [](StyleLabel::Part part) {
        const auto row = make<StyleLabel>();
        row->setComponent(part);
        return row;
    };
    nameInput_ = makeRow(StyleLabel::Part::textInput);
    passwordInput_ = makeRow(StyleLabel::Part::textInput);
    passwordInput_->setDisplayAsPassword(true);
    localeInput_ = makeRow(StyleLabel::Part::none);
    localeInput_->setDecorator(true);
    loginBtn_ = makeRow(StyleLabel::Part::none);
    loginBtn_->setStyleName(u"loginButton");
    loginBtn_->setLabelStyleName(u"loginButtonLabel");
    serverSettingBtn_ = make<ButtonLabel>();
    const double dp = platform::densityScale();
    // Widens the area that takes a tap beyond the small text, by the same amount on screens of
    // different density.
    serverSettingBtn_->setHitMargin(10 * dp, 30 * dp, 10 * dp, 30 * dp);

    nameInput_->textInput()->field().setStyle(u"spelling", false);
    nameInput_->listen(on::focusOut, Handler(this, &LoginView::nameLeft));
    nameInput_->listen(on::enterKey, Handler(this, &LoginView::nameEntered));
    // The enter key in the password does the same as the login button, as it is the last input of
    // the form.
    passwordInput_->listen(on::enterKey, Handler(this, &LoginView::loginBtnClickHandler));
    localeInput_->listen(on::tap, Handler(this, &LoginView::openLocales));
    loginBtn_->listen(on::tap, Handler(this, &LoginView::loginBtnClickHandler));
    serverSettingBtn_->listen(on::tap, Handler(this, &LoginView::serverSettingHandler));

    // Shown until the server sends its own texts, which mean the same.
    nameInput_->setTextPrompt(ContextManager::getString(u"Name"));
    passwordInput_->setTextPrompt(ContextManager::getString(u"Password"));
    loginBtn_->setLabel(ContextManager::getString(u"Log In"));
    serverSettingBtn_->setText(ContextManager::getString(u"Server Settings"));
    showLocale();
}

void LoginView::executeCommunication()
{
    fetchTexts(u"initMobile");
}

void LoginView::populate()
{
    locale_ = MobileTool::getLocale();
    showLocale();
    // Keeps what the user has typed while the texts were on their way.
    if (nameInput_->text().isEmpty() && passwordInput_->text().isEmpty())
        loadInfo();
    loadLocaleList();
}

// Phones add a blank to a word that they suggest.
Text LoginView::userName() const
{
    return fl::Tool::trimString(nameInput_->text());
}

void LoginView::loadInfo()
{
    // The name goes in first, because `loadPassword` reads it back from the input.
    nameInput_->setText(MobileTool::getUserName().orElse(u""));
    loadPassword();
}

// When the name is still the same, a password that was already typed stays.
void LoginView::nameLeft()
{
    if (userName() != passwordOf_)
        loadPassword();
}

void LoginView::loadPassword()
{
    // Remembers whose password is shown, so that `nameLeft` can tell a changed name from one that
    // was merely visited. A name without a stored password empties the input, so no other user's
    // password stays in it.
    passwordOf_ = userName();
    passwordInput_->setText(MobileTool::getPassword(passwordOf_).orElse(u""));
}

// Called after a login that has passed all checks, so a mistyped password doesn't replace a good
// one.
void LoginView::storeInfo()
{
    MobileTool::storeStringValue(MobileConstants::LOGIN_NAME, userName());
    MobileTool::storePassword(userName(), passwordInput_->text());
    MobileTool::storeObjectValue(MobileConstants::LOCALE, locale_);
}

void LoginView::nameEntered()
{
    platform::FocusManager::clearFocus();
    passwordInput_->textInput()->setFocus();
}

// ---- The language.

void LoginView::loadLocaleList()
{
    textRequest(u"loadLocaleList")->executeCommunication({this, [this](const XMLWebHandler& request) {
                                                              loadLocaleOver(request);
                                                          }});
}

void LoginView::loadLocaleOver(const XMLWebHandler& request)
{
    // Starts afresh, so that a failed request leaves an empty list, which hides the row.
    locales_ = make<ValueList>();
    if (const Ref<fl::ItemMap> map = mapOf(request)) {
        const List<Text> labels = fl::Tool::split(map->map.get(u"locales.list").text(), u",");
        const List<Text> values = fl::Tool::split(map->map.get(u"locales.list.values").text(), u",");
        // Labels and values belong together by position: "English,Deutsch" with "en,de" gives two
        // languages. When the counts differ, no pair can be relied on and none is offered.
        for (int i = 0; labels && values && labels->size() == values->size() && i < labels->size(); ++i)
            locales_->add(recordOf({{u"label", labels->at(i)}, {u"value", values->at(i)}}));
    }
    const bool isOffered = !locales_->isEmpty();
    platform::showPart(localeInput_.get(), isOffered);
    // Without the language row below it, the password is the last row of the block and gets the
    // rounded corners and no line.
    passwordInput_->setStyle(u"bottomRadius", isOffered ? 0 : 6);
    passwordInput_->setUnderlined(isOffered);

    const auto known = std::find_if(locales_->begin(), locales_->end(), [this](const Value& locale) {
        return isSameLocale(locale.record(), locale_);
    });
    // Takes the record from the new list instead of the stored one, so that a later change of its
    // label shows in the row as well. A stored language that the server doesn't offer is dropped.
    locale_ = known == locales_->end() ? Ref<Record>() : known->record();
    refreshCatalog();
}

void LoginView::refreshCatalog()
{
    // Without a language the parameter is left out of the address. "My Locale" becomes
    // "&refresh_locale=My%20Locale".
    const Text value = locale_ ? locale_->get(u"value").text() : Text();
    textRequest(u"refreshCatalog", queryParameter(u"refresh_locale", value))
        ->executeCommunication({this, [this](const XMLWebHandler& request) { refreshCatalogOver(request); }});
}

void LoginView::refreshCatalogOver(const XMLWebHandler& request)
{
    const Ref<fl::ItemMap> map = mapOf(request);
    const auto text = [&](const Text& key) { return map->map.get(key).text(); };
    // `text` reads through `map`, so the test for null has to stand first. A reply without the
    // login text leaves the present labels as they are.
    if (!map || !text(u"_LogIn").isFilled())
        return;
    loginBtn_->setLabel(text(u"_LogIn"));
    serverSettingBtn_->setText(text(u"_ServerSetting"));
    nameInput_->setTextPrompt(text(u"_User"));
    passwordInput_->setTextPrompt(text(u"_Password"));
    // Changes the record inside the list, which `locale_` may share. So the row and the callout
    // have to be refreshed afterwards.
    if (!locales_->isEmpty() && isDeviceLocale(locales_->at(0).record()))
        locales_->at(0).record()->put(u"label", text(u"_MY_LOCALE"));
    showLocale();
    if (callout_)
        callout_->setDataProvider(locales_);
}

void LoginView::showLocale()
{
    localeInput_->setLabel(locale_ ? locale_->get(u"label").text() : ContextManager::getString(u"Language"));
    localeInput_->setLabelStyleName(locale_ ? Name(u"styleLabelLabel") : Name(u"loginPrompt"));
}

void LoginView::openLocales()
{
    if (locales_->isEmpty())
        return;
    // Made at the first tap and then kept, so that the listener is added once.
    if (!callout_) {
        callout_ = make<LocalesCallout>(locales_);
        callout_->listen(MobileEvent::SPINNER_CHANGE, Handler(this, &LoginView::changeLocale));
    }
    callout_->open(localeInput_->getDecorator(), platform::PopUps::Mode::modal);
}

void LoginView::changeLocale(Event& event)
{
    locale_ = event.data.record();
    showLocale();
    // Once something has been typed, the new language is just noted and goes along with the login.
    // The same holds for the language of the device.
    const bool isEmpty = nameInput_->text().isEmpty() && passwordInput_->text().isEmpty();
    if (isEmpty && !isDeviceLocale(locale_))
        refreshCatalog();
}

// ---- The login.

void LoginView::serverSettingHandler()
{
    navigator()->push({&ServerSettingView::kClass},
                      recordOf({{u"backLabel", ContextManager::getString(u"Log In")}}));
}

void LoginView::loginBtnClickHandler()
{
    if (isLoggingIn_)
        return;
    // Comes before the flag is set. Otherwise the flag would stay set after the user returns from
    // the server settings, and the button would be dead.
    if (!ServerManager::getManager()->selectedServer())
        return serverSettingHandler();
    isLoggingIn_ = true;
    showBusyIndicator();
    MobileTool::checkHasSecurity({this, [this](MobileTool::SecurityResult result, const Text& message) {
                                      checkSecurityOver(result, message);
                                  }});
}

void LoginView::checkSecurityOver(MobileTool::SecurityResult result, const Text& message)
{
    // Read after the check, so what counts is the input at this moment, not at the tap.
    const Text name = userName(), password = passwordInput_->text();
    const bool isComplete = name.isFilled() && password.isFilled();
    // A server without security accepts an incomplete login, so "anna" without a password goes on
    // there. The check has just set `hasSecurity`, and to false after an error, so that an error
    // shows its own message and not the one about the name.
    const bool isRefused = !isComplete && ContextManager::get(u"hasSecurity").flag();
    if (isRefused || result == MobileTool::ERROR) {
        endLogin();
        return AlertManager::alert(isRefused ? ContextManager::getString(u"viewer.userID.invalid") : message);
    }
    make<LoginHandler>(name, password, locale_ ? locale_->get(u"value").text() : Text())
        ->executeCommunication({this, [this](const XMLWebHandler& request) { loginOver(request); }});
}

void LoginView::endLogin()
{
    // The flag has to fall first, because `hideBusyIndicator` does nothing while it is set.
    isLoggingIn_ = false;
    hideBusyIndicator();
}

void LoginView::loginOver(const XMLWebHandler& request)
{
    endLogin();
    switch (request.getState()) {
        case XMLWebHandler::COMMUNICATION_FAILED:
            return AlertManager::alert(ContextManager::getString(u"viewer.flash.common.communicateError"));
        case XMLWebHandler::TRANSACTION_FAILED:
            return AlertManager::alert(ContextManager::getString(u"viewer.userID.invalid"));
        case XMLWebHandler::TRANSACTION_SUCCESSFUL:
            break;
        // Other states end the login without a message, and the form can be used again.
        default:
            return;
    }
    const Text version = ContextManager::get(u"serverVersion").text();
    // The versions must match as texts, so "12.1" and "12.1.0" count as different. A refused login
    // stores nothing.
    if (!(version == MobileConstants::MOBILE_APPLICATION_VERSION))
        return refuseVersion(version);
    storeInfo();
    navigator()->replaceAll({&PortalView::kClass}, {}, {Transition::Kind::zoomOut});
}

void LoginView::refuseVersion(const Text& version)
{
    // Runs after this view has been replaced, so it holds a copy of the version and nothing of the
    // view.
    const auto tell = [version](XMLWebHandler&) {
        AlertManager::alert(ContextManager::getString(kThisVersion) + u": " +
                            MobileConstants::MOBILE_APPLICATION_VERSION + u" " +
                            ContextManager::getString(kIncompatible) + u": " + version);
    };
    // The login has emptied the catalogue.
    const auto texts = make<fl::CatalogHandler>();
    texts->putAll(listOf<Text>({kThisVersion, kIncompatible}));
    // Bound to the navigator, which outlasts this view, so that the message still appears over the
    // server settings.
    texts->executeCommunication({navigator(), tell});
    navigator()->replace({&ServerSettingView::kClass}, {}, {Transition::Kind::zoomOut});
}

void LoginView::showBusyIndicator()
{
    busyIndicator_->show();
}

void LoginView::hideBusyIndicator()
{
    // During a login, a call from elsewhere leaves the spinner on.
    if (!isLoggingIn_)
        busyIndicator_->hide();
}

void LoginView::updateDisplayList(double width, double height)
{
    // A phone that is held sideways has no room for the logo.
    platform::showPart(logoImg_.get(), height > styleNumber(u"logoFrom"));
    // Comes after the logo is shown or hidden, so that the form is laid out with the space that is
    // really left.
    View2::updateDisplayList(width, height);
}

}  // namespace mobile
