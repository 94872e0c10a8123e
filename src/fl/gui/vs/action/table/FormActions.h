/*
 * Declares the buttons for cells and rows of tables, and those that apply or reset an embedded
 * table. Those for cells derive from CellAction and only fill in perform, while the other two bind
 * a method of the table through ViewAction.
 */
#pragma once

#include "fl/gui/vs/action/ViewAction.h"
#include "fl/gui/vs/object/table/CellPlace.h"

// Buttons of tables that take input. The work is done by the tables.

namespace fl {

struct SeenCell;
class VSEmbeddedTableObj;
class VSTableObj;

// Belongs to a cell of the data, wherever that is when the button is pressed.
class CellAction : public ActionOn<VSTableObj>
{
protected:
    CellAction(VSTableObj* table, CellPlace place, const Text& label, const Text& iconStyle);

    // Final, so that no subclass can skip the check for a missing table or place.
    void actionPerformed(Event* event = nullptr) final;
    // Called only with a table and a place that exist at the time of the press.
    virtual void perform(VSTableObj& table, CellPlace place) = 0;

private:
    // Shared with the table that returned it from see(). The place is read from it at each press
    // and not copied, so it may differ from the one given to the constructor.
    const Ref<SeenCell> cell_;
};

// Works only in form mode, and only after open editors could be committed.
class ChangeFormTableAction : public CellAction
{
    CLASS_NAME(ChangeFormTableAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ChangeFormTableAction")
public:
    // The values also serve as indexes, less INSERT, into the labels and icons in the source file.
    // A new type needs an entry in both, in the same order.
    enum Type { INSERT = 1, APPEND, DELETE };

    ChangeFormTableAction(Type type, VSTableObj* table, CellPlace place);
    void perform(VSTableObj& table, CellPlace place) override;

private:
    Type type_;
};

class EditCellAction : public CellAction
{
    CLASS_NAME(EditCellAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EditCellAction")
public:
    EditCellAction(VSTableObj* table, CellPlace place)
        : CellAction(table, place, u"Edit Cell", u"editCellIcon")
    {}
    void perform(VSTableObj& table, CellPlace place) override;
};

// Follows the first link of a header.
class ShowHyperlinkAction : public CellAction
{
    CLASS_NAME(ShowHyperlinkAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ShowHyperlinkAction")
public:
    ShowHyperlinkAction(VSTableObj* table, CellPlace place)
        : CellAction(table, place, u"Hyperlink", u"hyperlinkIcon")
    {
        setShowDialog(true);
    }
    // Uses only the column of the place, since the link belongs to the header.
    void perform(VSTableObj& table, CellPlace place) override;
};

class ResetTableAction : public ViewAction<VSEmbeddedTableObj>
{
    CLASS_NAME(ResetTableAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ResetTableAction")
public:
    explicit ResetTableAction(VSEmbeddedTableObj* table);
};

class ApplyTableAction : public ViewAction<VSEmbeddedTableObj>
{
    CLASS_NAME(ApplyTableAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ApplyTableAction")
public:
    explicit ApplyTableAction(VSEmbeddedTableObj* table);
};

}  // namespace fl
