#pragma once

#include "fl/control/Contexts.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/designer/toolbar/ButtonMenu.h"

// The buttons of the composer's toolbar that drop down a list, and the new objects that the first offers.
namespace fl {

class WSPane;

// ---- These ask for the dialog of an object that has no name yet.

class NewSQLQueryAction : public ComposerEventAction<EditSQLQueryEvent>
{
    CLASS_NAME(NewSQLQueryAction, ComposerAction, "quorvane.fl.gui.ws.action.NewSQLQueryAction")
public:
    explicit NewSQLQueryAction(AnalyzerContext* context)
        : ComposerEventAction(context, u"Database Query", {}, u"fl.action.newSQLQueryDes")
    {}
};

class NewVariableAction : public ComposerEventAction<EditVariableEvent>
{
    CLASS_NAME(NewVariableAction, ComposerAction, "quorvane.fl.gui.ws.action.NewVariableAction")
public:
    explicit NewVariableAction(AnalyzerContext* context)
        : ComposerEventAction(context, u"Variable", {}, u"fl.action.newVariableDes")
    {}
};

class NewGroupAction : public ComposerEventAction<EditGroupingEvent>
{
    CLASS_NAME(NewGroupAction, ComposerAction, "quorvane.fl.gui.ws.action.NewGroupAction")
public:
    explicit NewGroupAction(AnalyzerContext* context)
        : ComposerEventAction(context, u"Grouping", {}, u"fl.action.newGroupDes")
    {}
};

// While it is on, the user drags out the cells of a new table, and the owner's button stays pressed.
// Escape ends it.
class NewEmbeddedTableAction : public ComposerAction
{
    CLASS_NAME(NewEmbeddedTableAction, ComposerAction, "quorvane.fl.gui.ws.action.NewEmbeddedTableAction")
public:
    NewEmbeddedTableAction(AnalyzerContext* context, ButtonMenuAction* owner);

    bool isSelected() const override { return isOn_; }
    void setSelected(bool selected) override;
    Ref<TitleButton> createTitleButton() override;
    void actionPerformed(Event* event = nullptr) override;

private:
    void keyHeard(platform::KeyEvent& event);

    Weak<ButtonMenuAction> owner_;
    bool isOn_ = false;
};

// A list of what can be done on the worksheet in front.
class WorksheetMenuAction : public ButtonMenuAction
{
protected:
    WorksheetMenuAction(AnalyzerContext* context, const Text& label, const Text& description,
                        const Text& iconStyle);

    AnalyzerContext* context() const { return context_.get(); }
    // None when something else is in front.
    WSPane* worksheet() const;

private:
    Weak<AnalyzerContext> context_;
};

class NewObjectAction : public WorksheetMenuAction
{
    CLASS_NAME(NewObjectAction, ButtonMenuAction, "quorvane.fl.gui.ws.action.NewObjectAction")
public:
    explicit NewObjectAction(AnalyzerContext* context);

    bool isEnabled() const override;
    // The permission of a worksheet, which may forbid queries.
    void setPermission(const Text& permission);
    bool isEmbeddedTableSelected() const { return embedded_->isSelected(); }
    void setEmbeddedTableSelected(bool selected) { embedded_->setSelected(selected); }

protected:
    void constructed() override;

private:
    Ref<NewEmbeddedTableAction> embedded_;
    Actions entries_;
};

class ConcatenateAction : public WorksheetMenuAction
{
    CLASS_NAME(ConcatenateAction, ButtonMenuAction, "quorvane.fl.gui.ws.action.ConcatenateAction")
public:
    explicit ConcatenateAction(AnalyzerContext* context);
    bool isEnabled() const override;
};

class JoinAction : public WorksheetMenuAction
{
    CLASS_NAME(JoinAction, ButtonMenuAction, "quorvane.fl.gui.ws.action.JoinAction")
public:
    explicit JoinAction(AnalyzerContext* context);
    bool isEnabled() const override;
};

}  // namespace fl
