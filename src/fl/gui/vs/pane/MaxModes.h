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

// The maximised objects of a viewsheet. There is a record for each object that has ever been maximised, which
// is kept when the program ends. On a desktop, there also is a window.
class MaxModes : public Object
{
    CLASS_NAME(MaxModes, Object, "quorvane.fl.gui.vs.MaxModes")
public:
    explicit MaxModes(EVPane& pane) : pane_(pane) {}
    ~MaxModes() override;

    // ---- Records.
    // The record of an object. If there is none, the result is a new one, which is only stored with `add`.
    Ref<MaxModeInfo> record(const Text& name, bool add = false);
    bool isMaximised(const Text& name) const;
    void store(bool flush);

    // Called when the server removes or adds an object, which it may also do while the object is maximised.
    void objectRemoved(const Text& name);
    void objectAdded(const Text& name) { removed_.erase(name); }
    void allRemoved();
    // Restores an object, which is then shown on the sheet again.
    void exit(VSObject& maximised);

    // ---- Windows.
    void showWindow(const Ref<VSAssemblyInfo>& info);
    void setPending(const Text& name);
    // The view in the window of an object, even if the window is hidden.
    Ref<VSObject> view(const Text& name) const;
    std::vector<Ref<VSObject>> views() const;
    // These only include visible windows.
    Ref<VSObject> shownView(const Text& name) const;
    std::vector<Ref<VSObject>> shownViews() const;
    void rename(const Text& from, const Text& to);
    // Passes the user's changes of a chart to the view that is visible now. This is done once after each
    // change.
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
    // Loaded when a record is first needed.
    std::optional<std::vector<Ref<MaxModeInfo>>> records_;
    std::set<Text> removed_;
    std::map<Text, Ref<MaxModeView>> windows_;
};

}  // namespace fl
