#pragma once

#include "mobile/components/StyleView.h"

namespace mobile {

class StyleLabel;

// Leads from the portal to the servers, the help and the information about the program, and logs out.
class AppSettingView : public StyleView
{
    CLASS_NAME(AppSettingView, StyleView, "quorvane.mobile.views.AppSettingView")
public:
    List<Text> getIDs() const override;

    // Offers an update when there is one.
    void checkVersionHandler();

protected:
    void createChildren() override;
    void localize() override;
    void applyHandler(platform::PointerEvent& event) override;
    void backwardHandler(platform::PointerEvent& event) override;

private:
    void openServers();
    void openAbout();
    void openHelp();
    void logOut();

    Ref<StyleLabel> setting_;
    Ref<StyleLabel> about_;
    Ref<StyleLabel> help_;
    // Null when there was no login.
    Ref<StyleLabel> logout_;
};

}  // namespace mobile
