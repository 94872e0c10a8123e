#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;
class RemoteWindow;
class VSAssemblyInfo;
struct DialogRequest;

// A dialog of a viewsheet that follows its object while it is open. A dialog that isn't one of these is
// populated anew.
class ObjectDialog
{
public:
    // The object that it shows, if it keeps one.
    virtual Ref<VSAssemblyInfo> shownInfo() const = 0;
    // Called when its window has a newer "__info__".
    virtual void populateAfterApplied() = 0;

protected:
    ~ObjectDialog() = default;
};

// The windows of the viewsheets' dialogs: one for each name, whichever pane opens it. A dialog finds the pane
// as its window's "__context__", and a copy of its object's info as "__info__".
namespace SheetDialogs {

// The one window of that name, made at first need.
Ref<RemoteWindow> window(const DialogRequest& dialog);
Ref<RemoteWindow> show(const DialogRequest& dialog, EVPane& pane);
void update(const Text& name, const Ref<VSAssemblyInfo>& info);

}  // namespace SheetDialogs

}  // namespace fl
