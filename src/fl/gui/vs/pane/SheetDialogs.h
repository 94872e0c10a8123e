#pragma once

#include "fl/Platform.h"

namespace fl {

class ColumnSelection;
class ConditionList;
class EVPane;
class RemoteWindow;
class SourceInfo;
class VSAssemblyInfo;

// A dialog for a viewsheet: its name, the key of its title and what it is handed.
struct DialogRequest
{
    Text name;
    Text title;
    Ref<VSAssemblyInfo> info;
    Ref<Record> properties;
    // These count only when the dialog opens for the first time.
    bool isModal = true;
    bool hasCloseButton = true;
    bool hasHelpButton = false;
    Text helpId;
    bool retitle = false;
};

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
// Populates the dialog again if it is open, and shows this object.
void update(const Text& name, const Ref<VSAssemblyInfo>& info = {});

Ref<RemoteWindow> showVSConditionDialog(EVPane& pane, const Ref<VSAssemblyInfo>& info, const Text& table,
                                        const Ref<ColumnSelection>& columns, bool browsed,
                                        const Ref<ConditionList>& conditions, const Ref<SourceInfo>& source,
                                        const Text& type);
Ref<RemoteWindow> showVSSortingDialog(EVPane& pane, const Ref<VSAssemblyInfo>& info,
                                      const Ref<ColumnSelection>& columns);
Ref<RemoteWindow> showTextFormatDialog(EVPane& pane, const Ref<VSAssemblyInfo>& chart, const Value& helper,
                                       const Value& measure);

}  // namespace SheetDialogs

}  // namespace fl
