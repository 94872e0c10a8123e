#pragma once

#include "fl/Platform.h"

namespace fl {

class ColumnSelection;
class ConditionList;
class EVPane;
class RemoteWindow;
class SourceInfo;
class VSAssemblyInfo;

// A dialog for a viewsheet, with the key of its title and the properties that it gets.
struct DialogRequest
{
    Text name;
    Text title;
    Ref<VSAssemblyInfo> info;
    Ref<Record> properties;
    // These are only used when the dialog is opened for the first time.
    bool isModal = true;
    bool hasCloseButton = true;
    bool hasHelpButton = false;
    Text helpId;
    bool retitle = false;
    // The title also names the sheet, for a dialog that opens by itself when another one may be in front.
    bool namesSheet = false;
};

// A dialog that is updated when its object changes. Other dialogs are populated again.
class ObjectDialog
{
public:
    // The object in the dialog; null if it doesn't store one.
    virtual Ref<VSAssemblyInfo> shownInfo() const = 0;
    // Called when there is a new "__info__" in the window.
    virtual void populateAfterApplied() = 0;

protected:
    ~ObjectDialog() = default;
};

// The windows of all dialogs for viewsheets. There is one for each name, which is shared by all panes. A
// dialog gets the pane as the property "__context__" of its window, and a copy of the object's info as
// "__info__".
namespace SheetDialogs {

// The window for that name. It is created when it is first needed.
Ref<RemoteWindow> window(const DialogRequest& dialog);
Ref<RemoteWindow> show(const DialogRequest& dialog, EVPane& pane);
// Updates a dialog if it is open and belongs to this object.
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
