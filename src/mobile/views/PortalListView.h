#pragma once

#include "mobile/views/PortalBaseView.h"

namespace platform {
class ListBox;
class PropertyEvent;
}  // namespace platform

namespace mobile {

class PullIndicator;

// Shows the folder as a list. When it is pulled down far enough and let go, the folder is read again. Its
// data also keeps how far it is `scrolled`.
class PortalListView : public PortalBaseView
{
    CLASS_NAME(PortalListView, PortalBaseView, "quorvane.mobile.views.PortalListView")
public:
    List<Text> getIDs() const override;

protected:
    void localize() override;
    void populate0(const Ref<fl::RepositoryEntry>& folder, const Ref<ValueList>& entries) override;

    void createChildren() override;

private:
    void chosen();
    void scrolled(platform::PropertyEvent& event);
    void released();
    void arm(bool armed);

    Ref<platform::ListBox> list_;
    // The newest ones, which the list shows once no finger is on it.
    Ref<ValueList> entries_;
    Ref<PullIndicator> pull_;
    // Whether letting go now reads the folder again.
    bool armed_ = false;
};

}  // namespace mobile
