/*
 * Declares the commands for boxes, in two kinds. Those built on the context look for the worksheet
 * in front when they are asked, while setting the primary box and updating a mirror stay with the
 * pane they were made for. Copy, cut and remove share one test of the selection.
 */
#pragma once

#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/ws/WSPane.h"

// What is done to the boxes of a worksheet, whatever they show.
namespace fl {

// Enabled while a box is selected.
class SelectedObjectsAction : public ComposerAction
{
    CLASS_NAME(SelectedObjectsAction, ComposerAction, "quorvane.fl.gui.ws.action.SelectedObjectsAction")
public:
    using ComposerAction::ComposerAction;

    // Worked out from the selection at each call and not stored, so there is no state to refresh
    // when the selection changes.
    bool isEnabled() const override;
};

// The pane does the copying; the action adds the label, the shortcut and the test of the
// selection.
class CopyWSObjectAction : public SelectedObjectsAction
{
    CLASS_NAME(CopyWSObjectAction, SelectedObjectsAction, "quorvane.fl.gui.ws.action.CopyWSObjectAction")
public:
    explicit CopyWSObjectAction(AnalyzerContext* context)
        : SelectedObjectsAction(context, u"Copy", u"Ctrl+C", u"fl.action.copyWSObjectDes")
    {}

    void actionPerformed(Event* event = nullptr) override;
};

class CutWSObjectAction : public SelectedObjectsAction
{
    CLASS_NAME(CutWSObjectAction, SelectedObjectsAction, "quorvane.fl.gui.ws.action.CutWSObjectAction")
public:
    explicit CutWSObjectAction(AnalyzerContext* context)
        : SelectedObjectsAction(context, u"Cut", u"Ctrl+X", u"fl.action.cutWSObjectDes")
    {}

    void actionPerformed(Event* event = nullptr) override;
};

// Asks first when the primary box is among them.
class DeleteObjectAction : public SelectedObjectsAction
{
    CLASS_NAME(DeleteObjectAction, SelectedObjectsAction, "quorvane.fl.gui.ws.action.DeleteObjectAction")
public:
    explicit DeleteObjectAction(AnalyzerContext* context)
        : SelectedObjectsAction(context, u"Remove", u"Delete", u"fl.action.deleteObjectDes")
    {}

    // Without a primary box the removal is asked for within this call, otherwise only once the
    // user has said yes.
    void actionPerformed(Event* event = nullptr) override;
};

// Doesn't derive from SelectedObjectsAction, because pasting must also work while no box is
// selected. Whether it can is the pane's decision.
class PasteWSObjectAction : public ComposerAction
{
    CLASS_NAME(PasteWSObjectAction, ComposerAction, "quorvane.fl.gui.ws.action.PasteWSObjectAction")
public:
    // The pane chooses the cell when none is given.
    explicit PasteWSObjectAction(AnalyzerContext* context, const std::optional<Position>& cell = {})
        : ComposerAction(context, u"Paste", u"Ctrl+V", u"fl.action.pasteDescription"), cell_(cell)
    {
        setHelp({});
    }

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    // Fixed when the action is made, so pasting at another cell takes a new action.
    std::optional<Position> cell_;
};

// Needs a single selected box, as the event carries one name.
class SetPrimaryAction : public ActionOn<WSPane>
{
    CLASS_NAME(SetPrimaryAction, AnalyzerAction, "quorvane.fl.gui.ws.action.SetPrimaryAction")
public:
    explicit SetPrimaryAction(WSPane* pane) : ActionOn(pane, u"Set As Primary", {}, false, u" ") {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// Enabled only while the single selected box is an outer mirror.
class UpdateMirrorAction : public ActionOn<WSPane>
{
    CLASS_NAME(UpdateMirrorAction, AnalyzerAction, "quorvane.fl.gui.ws.action.UpdateMirrorAction")
public:
    explicit UpdateMirrorAction(WSPane* pane) : ActionOn(pane, u"Update Mirror", {}, false, u" ") {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// Switches whether an outer mirror follows its source.
class SetUpdateModeAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(SetUpdateModeAction, AnalyzerAction, "quorvane.fl.gui.ws.action.SetUpdateModeAction")
public:
    // The action doesn't know the present mode: the caller picks the label and icon that suit it,
    // and the event carries only the name.
    SetUpdateModeAction(AnalyzerContext* context, const Text& name, const Text& label, const Text& iconStyle)
        : ActionOn(context, label, {}, false, {}, iconStyle), name_(name)
    {}

    void actionPerformed(Event* event = nullptr) override;

private:
    // Kept from construction; the selection plays no part when the action is performed.
    Text name_;
};

}  // namespace fl
