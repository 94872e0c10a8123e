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

// Shows one folder of the repository: `entry`, or the root, asked for through the viewer context `context`.
// Whoever holds the navigator hears which folder it is.
class PortalBaseView : public View2, public fl::WSObserver
{
    CLASS_NAME(PortalBaseView, View2, "quorvane.mobile.views.PortalBaseView")
public:
    PortalBaseView();

    const Ref<fl::RepositoryEntry>& getEntry() const { return entry_; }
    void setEntry(const Ref<fl::RepositoryEntry>& entry);

    // Asks for the folder again, or for another one.
    void refreshView(const Ref<fl::RepositoryEntry>& folder = {});
    // Shows another folder in a screen of its own.
    void navigate(const Ref<fl::RepositoryEntry>& folder, platform::Transition transition = {});
    void openViewsheet(const Ref<fl::RepositoryEntry>& entry);

    List<Text> getIDs() const override;
    void notify(const Text& name, const Value& body) override;

protected:
    void populate() override;
    // The folder was read: its entry, and those in it that are to be listed.
    virtual void populate0(const Ref<fl::RepositoryEntry>& folder, const Ref<ValueList>& entries) {}

    // A sign over the list, which stays. A quick answer brings none.
    void showBusyIndicator() override;
    // Not when the texts have come: the folder is asked for next.
    void hideBusyIndicator() override {}

    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void connectionTick();
    void stopConnectionTimer();

    Ref<fl::RepositoryEntry> entry_;
    Weak<fl::AnalyzerContext> analyzerContext_;
    // Runs while a request waits for its answer.
    Ref<Timer> connectionTimer_;
    // Fills an empty folder.
    Ref<platform::Picture> background_;
    Ref<platform::BusySpinner> busySign_;
    Ref<Timer> busyDelay_;
};

}  // namespace mobile
