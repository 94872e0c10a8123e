#pragma once

#include "fl/control/Contexts.h"
#include "platform/display/Geometry.h"

#include <map>
#include <optional>
#include <unordered_set>
#include <vector>

namespace fl {

class AssetEvent;
class DataTipView;
class EVPane;
class VSAssemblyInfo;
class VSObject;

// The data tips and pop-ups of a viewsheet. There is a window for each object that is shown like this, which
// is created when it is first needed. Names are absolute.
class DataTips : public Object
{
    CLASS_NAME(DataTips, Object, "quorvane.fl.gui.vs.DataTips")
public:
    explicit DataTips(EVPane& pane) : pane_(pane) {}
    ~DataTips() override;

    // Asks the server for the content of a tip, unless the tip already shows it.
    void request(VSObject& asker, const Text& name, const Text& condition,
                 const std::optional<platform::Point>& point = {});
    // Waits for what was asked last of its kind, or for the last flyover of this object. With the next one it
    // expires, unless it goes in turn: the server only tells what has changed since the answer before.
    enum class Kind { tip, popComponent, flyover, flyoverInTurn };
    Observer latest(Kind kind, const VSObject& asker, const Text& condition);
    // Whether the answer to a flyover is missing that would expire with the next one.
    bool awaitsFlyover() const { return bool(flyover_); }
    // Called when a tip or a flyover is requested. From then on, commands for the object of a tip apply to
    // its window.
    void noteRequest(const AssetEvent& request, const VSObject& asker);
    bool isRequested(const Text& name) const { return requested_.contains(name); }
    bool isAnyRequested() const { return !requested_.empty(); }

    void show(const Ref<VSAssemblyInfo>& info, const Ref<ValueList>& childInfos, const Text& condition);
    void hide(const Text& name, bool atOnce);
    void hideAll();
    void clear();

    Ref<DataTipView> window(const Text& name) const;
    Ref<VSObject> view(const Text& name) const;
    std::vector<Ref<VSObject>> views() const;
    std::vector<Ref<VSObject>> visibleViews() const;
    // Keeps the place of an object inside a tip when it gets a new info.
    void keepPlace(VSAssemblyInfo& info) const;

private:
    class Request;
    void createWindow(const Text& name, const Text& asker);
    Ref<VSAssemblyInfo> childInfo(const Text& name) const;

    // The pane owns its tips.
    EVPane& pane_;
    std::vector<Ref<DataTipView>> windows_;
    std::unordered_set<Text> requested_;
    // The object and the condition that were asked about last. Flyovers are told apart by their object, too.
    using Subject = std::pair<Kind, Text>;
    std::map<Subject, std::pair<Text, Text>> asked_;
    Weak<Request> flyover_;
    // Called when a request got no answer.
    void failed(const Subject& subject);
    // The view that asked last. An answer that comes after it has left the screen shows nothing.
    Weak<VSObject> asker_;
    // The infos of the objects inside the last tip.
    Ref<ValueList> childInfos_;
};

}  // namespace fl
