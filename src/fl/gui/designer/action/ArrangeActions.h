#pragma once

#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/util/Geometry.h"

// The clipboard, groups, locks and layers of the objects on a viewsheet.
namespace fl {

class CutAction : public DesignAction
{
    CLASS_NAME(CutAction, AnalyzerAction, "quorvane.fl.gui.vs.action.CutAction")
public:
    explicit CutAction(AnalyzerContext* context = nullptr)
        : DesignAction(context, u"Cut", u"Ctrl+X", u"fl.action.cutDescription")
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// In a preview its key copies the text that was clicked last.
class CopyAction : public DesignAction
{
    CLASS_NAME(CopyAction, AnalyzerAction, "quorvane.fl.gui.vs.action.CopyAction")
public:
    explicit CopyAction(AnalyzerContext* context = nullptr)
        : DesignAction(context, u"Copy", u"Ctrl+C", u"fl.action.copyDescription")
    {}

    bool isEnabled() const override;
    bool isPreviewPane() const override { return pane() && !designPane(); }
    void actionPerformed(Event* event = nullptr) override;
};

class PasteAction : public DesignAction
{
    CLASS_NAME(PasteAction, AnalyzerAction, "quorvane.fl.gui.vs.action.PasteAction")
public:
    // The pane finds a cell when none is given.
    explicit PasteAction(AnalyzerContext* context = nullptr, const std::optional<Position>& pos = {})
        : DesignAction(context, u"Paste", u"Ctrl+V", u"fl.action.pasteDescription"), pos_(pos)
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    const std::optional<Position> pos_;
};

class GroupComponentAction : public DesignAction
{
    CLASS_NAME(GroupComponentAction, AnalyzerAction, "quorvane.fl.gui.vs.action.GroupComponentAction")
public:
    // The object is the one whose menu offers it.
    explicit GroupComponentAction(AnalyzerContext* context = nullptr, VSObject* vsobject = nullptr);

    static bool isGroupEnabled(const VSObject* object, const EVPane& pane);
    static bool supportGroup(const VSObject& object);

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    const Weak<VSObject> vsobject_;
};

class UngroupAction : public DesignAction
{
    CLASS_NAME(UngroupAction, AnalyzerAction, "quorvane.fl.gui.vs.action.UngroupAction")
public:
    explicit UngroupAction(AnalyzerContext* context = nullptr)
        : DesignAction(context, u"Ungroup", u"Ctrl+Shift+G")
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    // The group that is selected, or that everything selected lies in.
    VSObject* currentGroup() const;
};

class LockAction : public ActionOn<VSObject>
{
    CLASS_NAME(LockAction, AnalyzerAction, "quorvane.fl.gui.vs.action.LockAction")
public:
    explicit LockAction(VSObject* object = nullptr);

    static bool isLockEnabled(const VSObject& object);
    void actionPerformed(Event* event = nullptr) override;
};

class ChangeLayerAction : public ActionOn<VSObject>
{
    CLASS_NAME(ChangeLayerAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ChangeLayerAction")
public:
    static constexpr int UP = 0;
    static constexpr int DOWN = 1;

    explicit ChangeLayerAction(VSObject* object = nullptr, int type = UP);

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    // The z-index of the sibling that lies farthest in that direction.
    double bound() const;

    const int type_;
};

// Puts these, the actions on the sheet and those on its grid into the `ActionCatalog`.
void addDesignActions();

}  // namespace fl
