#pragma once

#include "fl/gui/designer/action/DesignSheetActions.h"

namespace fl {

// Removes one object, or what is selected. Where others may depend on that, the server is asked first, and
// then the user.
class DeleteVSObjectAction : public DesignAction
{
    CLASS_NAME(DeleteVSObjectAction, AnalyzerAction, "quorvane.fl.gui.vs.action.DeleteVSObjectAction")
public:
    static constexpr char16_t IN_USE_MSG[] = u"fl.action.alertAssemblyInUse";

    explicit DeleteVSObjectAction(AnalyzerContext* context = nullptr, VSObject* vsobj = nullptr);

    bool isEnabled() const override;
    Text mnemonic() const override;
    List<Text> getIDs() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    const Weak<VSObject> vsobj_;
    const bool isForSelection_;
};

}  // namespace fl
