#pragma once

#include "fl/control/Contexts.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/gui/designer/file/FileActions.h"

// The buttons of the composer's toolbar that drop down a list, and the new objects that the first offers.
namespace fl {

// Asks for the dialog of an object that has no name yet.
template <class EditEvent>
class NewNamedAction : public ComposerAction
{
public:
    NewNamedAction(AnalyzerContext* context, const Text& label, const Text& description)
        : ComposerAction(context, label, {}, description)
    {}

    void actionPerformed(Event* = nullptr) override
    {
        if (isEnabled())
            subject()->fireAssetEvent(make<EditEvent>());
    }
};

class NewSQLQueryAction : public NewNamedAction<EditSQLQueryEvent>
{
    CLASS_NAME(NewSQLQueryAction, ComposerAction, "quorvane.fl.gui.ws.action.NewSQLQueryAction")
public:
    explicit NewSQLQueryAction(AnalyzerContext* context)
        : NewNamedAction(context, u"Database Query", u"fl.action.newSQLQueryDes")
    {}
};

class NewVariableAction : public NewNamedAction<EditVariableEvent>
{
    CLASS_NAME(NewVariableAction, ComposerAction, "quorvane.fl.gui.ws.action.NewVariableAction")
public:
    explicit NewVariableAction(AnalyzerContext* context)
        : NewNamedAction(context, u"Variable", u"fl.action.newVariableDes")
    {}
};

class NewGroupAction : public NewNamedAction<EditGroupingEvent>
{
    CLASS_NAME(NewGroupAction, ComposerAction, "quorvane.fl.gui.ws.action.NewGroupAction")
public:
    explicit NewGroupAction(AnalyzerContext* context)
        : NewNamedAction(context, u"Grouping", u"fl.action.newGroupDes")
    {}
};

}  // namespace fl
