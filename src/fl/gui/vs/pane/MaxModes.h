#pragma once

#include "fl/Platform.h"

#include <map>
#include <optional>
#include <set>
#include <vector>

namespace fl {

class EVPane;
class MaxModeInfo;
class MaxModeView;
class VSAssemblyInfo;
class VSObject;

// Which objects of one viewsheet are maximised: a record for each that ever was, which is kept from one run
// to the next, and on a desktop a window.
class MaxModes : public Object
{
    CLASS_NAME(MaxModes, Object, "quorvane.fl.gui.vs.MaxModes")
public:
    explicit MaxModes(EVPane& pane) : pane_(pane) {}
    ~MaxModes() override;

    // ---- Records.
    // The record of an object. A new one is kept only with `add`.
    Ref<MaxModeInfo> record(const Text& name, bool add = false);
    bool isMaximised(const Text& name) const;
    void store(bool flush);

    // The server may take an object off the sheet while it is maximised, and put it there again.
    void objectRemoved(const Text& name);
    void objectAdded(const Text& name) { removed_.erase(name); }
    void allRemoved();
    // Ends max mode, after which the view on the sheet shows the object again.
    void exit(VSObject& maximised);

    // ---- Windows.
    void showWindow(const Ref<VSAssemblyInfo>& info);
    void setPending(const Text& name);
    // The view of a window, whether it shows or not.
    Ref<VSObject> view(const Text& name) const;
    std::vector<Ref<VSObject>> views() const;
    // These two know only the windows that show.
    Ref<VSObject> shownView(const Text& name) const;
    std::vector<Ref<VSObject>> shownViews() const;
    void rename(const Text& from, const Text& to);
    // What the user did with a chart goes to that one of its two views that shows, once after each change.
    void handOver(const Text& name);
    void hideWindows();
    void showWindowsAgain();
    void clearWindows();

private:
    std::vector<Ref<MaxModeInfo>>& records();
    Text storeKey() const;
    Ref<MaxModeView> window(const Text& name) const;

    // The pane owns it.
    EVPane& pane_;
    // Read when one is first asked for.
    std::optional<std::vector<Ref<MaxModeInfo>>> records_;
    std::set<Text> removed_;
    std::map<Text, Ref<MaxModeView>> windows_;
};

}  // namespace fl
