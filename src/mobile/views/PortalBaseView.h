#pragma once

#include "fl/control/Contexts.h"
#include "mobile/views/View2.h"
#include "platform/navigation/Transition.h"

namespace fl {
class RepositoryEntry;
}
namespace platform {
class BusySpinner;
class Picture;
}  // namespace platform

namespace mobile {

// Shows one folder of the repository: `entry`, or the root. It asks for it through the viewer context
// `context`, and tells the navigator around it which folder it shows.
class PortalBaseView : public View2
{
    CLASS_NAME(PortalBaseView, View2, "quorvane.mobile.views.PortalBaseView")
public:
    PortalBaseView();

    const Ref<fl::RepositoryEntry>& getEntry() const { return entry_; }
    void setEntry(const Ref<fl::RepositoryEntry>& entry);

    // Asks for the folder again, or for another one.
    void refreshView(const Ref<fl::RepositoryEntry>& folder = {});
    // Shows another folder on a screen of its own.
    void navigate(const Ref<fl::RepositoryEntry>& folder, platform::Transition transition = {});
    void openViewsheet(const Ref<fl::RepositoryEntry>& entry);

    List<Text> getIDs() const override;

protected:
    void populate() override;
    // Called when the folder was read, with its entry and with those entries inside it that should be listed.
    virtual void populate0(const Ref<fl::RepositoryEntry>& folder, const Ref<ValueList>& entries) {}

    // Shows a sign over the list, which stays visible. It doesn't appear when the answer comes quickly.
    void showBusyIndicator() override;
    // Does nothing when the texts have come, since the folder is asked for next.
    void hideBusyIndicator() override {}

    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void answered(const Value& body);
    void connectionTick();
    void stopConnectionTimer();

    Ref<fl::RepositoryEntry> entry_;
    Weak<fl::AnalyzerContext> analyzerContext_;
    // Runs while a request waits for its answer.
    Ref<Timer> connectionTimer_;
    // Shows when the folder is empty.
    Ref<platform::Picture> background_;
    Ref<platform::BusySpinner> busySign_;
    Ref<Timer> busyDelay_;
};

}  // namespace mobile
