#pragma once

#include "mobile/util/SecurityCheck.h"
#include "mobile/views/View2.h"

namespace fl {
class XMLWebHandler;
}
namespace platform {
class Picture;
}

namespace mobile {

class ButtonLabel;
class LastingSpinner;
class LocalesCallout;
class StyleLabel;

// Asks for the name, password and language, and opens the portal. While it shows, nobody is logged in.
class LoginView : public View2
{
    CLASS_NAME(LoginView, View2, "quorvane.mobile.views.LoginView")
public:
    LoginView();

    List<Text> getIDs() const override;

protected:
    void createChildren() override;
    void executeCommunication() override;
    void populate() override;
    void showBusyIndicator() override;
    void hideBusyIndicator() override;
    void updateDisplayList(double width, double height) override;

private:
    void makeRows();

    Text userName() const;
    void loadInfo();
    void loadPassword();
    void nameLeft();
    void storeInfo();
    void nameEntered();

    void loadLocaleList();
    void loadLocaleOver(const fl::XMLWebHandler& request);
    // Asks for the texts of this screen, in the chosen language.
    void refreshCatalog();
    void refreshCatalogOver(const fl::XMLWebHandler& request);
    void openLocales();
    void changeLocale(Event& event);
    void showLocale();

    void loginBtnClickHandler();
    void checkSecurityOver(MobileTool::SecurityResult result, const Text& message);
    void loginOver(const fl::XMLWebHandler& request);
    void endLogin();
    void refuseVersion(const Text& version);
    void serverSettingHandler();

    Ref<platform::Picture> logoImg_;
    Ref<StyleLabel> nameInput_;
    Ref<StyleLabel> passwordInput_;
    Ref<StyleLabel> localeInput_;
    Ref<StyleLabel> loginBtn_;
    Ref<LastingSpinner> busyIndicator_;
    // True from the tap until the server has answered the login.
    bool isLoggingIn_ = false;
    Ref<ButtonLabel> serverSettingBtn_;

    // The languages that the server offers, and the chosen one, as records with `label` and `value`.
    Ref<ValueList> locales_ = make<ValueList>();
    // The login name whose password was looked up last.
    Text passwordOf_;
    Ref<Record> locale_;
    Ref<LocalesCallout> callout_;
};

}  // namespace mobile
