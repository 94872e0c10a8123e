#pragma once

#include "fl/Platform.h"

#include <unordered_map>
#include <vector>

namespace fl {

class InputVSAssemblyInfo;
class SetInputObjectValueEvent;
class VSObject;

// What waits on a viewsheet for a submit button: values of inputs and files to upload, one for each object. A
// value that waits shows over whatever the server says of its input.
class InputQueue : public Object
{
    CLASS_NAME(InputQueue, Object, "quorvane.fl.gui.vs.InputQueue")
public:
    using Events = List<Ref<SetInputObjectValueEvent>>;

    InputQueue();

    // The values that wait, the newest last.
    const Events& events() const { return events_; }
    void add(const Ref<SetInputObjectValueEvent>& event);
    Events take();
    // Values that never reached the server wait again, before all others, but for those that have a
    // successor.
    void putBack(const Events& events);

    // Whether anything waits that its user would miss: no defaults, and no value that the server has, too.
    bool hasWork() const;

    // Called when the server has sent the info of an input. The info takes the value that waits for it.
    void infoReceived(InputVSAssemblyInfo& info);
    // Gives the info the value that the server has sent last.
    void takeBack(InputVSAssemblyInfo& info) const;

    std::vector<Ref<VSObject>> uploads() const;
    void addUpload(const Ref<VSObject>& view);
    void clearUploads() { uploads_.clear(); }

private:
    Events events_;
    std::vector<Weak<VSObject>> uploads_;
    // The last value that was entered for each object, sent or not.
    MapObject<Weak<SetInputObjectValueEvent>> latest_;
    std::unordered_map<Text, Ref<ValueList>> confirmed_;
};

}  // namespace fl
