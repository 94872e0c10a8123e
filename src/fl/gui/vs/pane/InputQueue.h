#pragma once

#include "fl/Platform.h"

#include <unordered_map>
#include <vector>

namespace fl {

class InputVSAssemblyInfo;
class SetInputObjectValueEvent;
class VSObject;

// The values of inputs and the files that wait for a submit button. There is one for each object. A waiting
// value is shown instead of the server's.
class InputQueue : public Object
{
    CLASS_NAME(InputQueue, Object, "quorvane.fl.gui.vs.InputQueue")
public:
    using Events = List<Ref<SetInputObjectValueEvent>>;

    InputQueue();

    // The waiting values, of which the last one is the newest.
    const Events& events() const { return events_; }
    void add(const Ref<SetInputObjectValueEvent>& event);
    // Adds a value that was entered before the last click, and goes with it as long as that waits.
    void addLate(const Ref<SetInputObjectValueEvent>& event);
    Events take();
    // Called when the click that took these values has ended. Those that never reached the server wait again,
    // in front of all others, unless they have been replaced in the meantime.
    void clickEnded(const Events& events, bool gotThrough);

    // Whether the server has this value already.
    bool isConfirmed(const SetInputObjectValueEvent& event) const;
    // Whether the user would miss any of the waiting values. Defaults, and values that the server already
    // has, don't count.
    bool hasWork() const;

    // Called when the server has sent the info of an input. If a value is waiting, the info gets that.
    void infoReceived(InputVSAssemblyInfo& info);
    // Restores the server's last value in an info, unless another one waits.
    void takeBack(InputVSAssemblyInfo& info) const;

    // The list from which an object has had a choice, if only by default; none for a new object. Where there
    // was one, a choice that has left the data isn't replaced, even when the sheet gets new views.
    Text& chosenFrom(const Text& object) { return chosenFrom_[object]; }
    // A bookmark may leave a choice open, which gets its default then, as when the sheet was opened.
    void forgetChoices() { chosenFrom_.clear(); }

    std::vector<Ref<VSObject>> uploads() const;
    void addUpload(const Ref<VSObject>& view);
    void clearUploads() { uploads_.clear(); }

private:
    void put(const Ref<SetInputObjectValueEvent>& event, const Events& events);
    void showWaiting(InputVSAssemblyInfo& info) const;

    Events events_;
    // Those that the last click takes along, until it has ended.
    Weak<platform::ListObject<Ref<SetInputObjectValueEvent>>> taken_;
    std::vector<Weak<VSObject>> uploads_;
    // The value that was last entered for each object, whether it has been sent or not.
    MapObject<Weak<SetInputObjectValueEvent>> latest_;
    std::unordered_map<Text, Ref<ValueList>> confirmed_;
    std::unordered_map<Text, Text> chosenFrom_;
};

}  // namespace fl
