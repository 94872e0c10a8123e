#pragma once

#include "mobile/components/StyleView.h"

namespace mobile {

class StyleLabel;

// Describes the server that the user is logged in to, and whose program this is.
class AboutView : public StyleView
{
    CLASS_NAME(AboutView, StyleView, "quorvane.mobile.views.AboutView")
public:
    List<Text> getIDs() const override;

protected:
    void createChildren() override;
    void localize() override;
    void populate() override;
    void applyHandler(platform::PointerEvent& event) override;

private:
    Ref<StyleLabel> versionLabel_;
    Ref<StyleLabel> buildLabel_;
    Ref<StyleLabel> copyrightLabel_;
};

}  // namespace mobile
