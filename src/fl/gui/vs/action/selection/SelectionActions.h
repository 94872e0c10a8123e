#pragma once

#include "fl/gui/vs/action/ViewAction.h"

// Actions of lists, trees, range sliders and their container.
namespace fl {

class VSCurrentSelectionObj;
class VSSelectionListObj;
class VSSelectionTreeObj;

class SearchSelectionAction : public ViewAction<VSSelectionListObj>
{
    CLASS_NAME(SearchSelectionAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SearchSelectionAction")
public:
    explicit SearchSelectionAction(VSSelectionListObj* list, bool searching = false);
};

// Switches to the next sort order. The icon shows the present one.
class SortSelectionAction : public ViewAction<VSSelectionListObj>
{
    CLASS_NAME(SortSelectionAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SortSelectionAction")
public:
    explicit SortSelectionAction(VSSelectionListObj* list);
    Text getFullLabel() const override { return u"Sort Selection"; }
};

class ReverseSelectionAction : public ViewAction<VSSelectionListObj>
{
    CLASS_NAME(ReverseSelectionAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ReverseSelectionAction")
public:
    explicit ReverseSelectionAction(VSSelectionListObj* list);
    Text getFullLabel() const override { return u"Reverse Selection"; }
};

// Clears a filter, or the filter that is shown by a row of a current-selection container.
class ClearSelectionAction : public ActionOn<VSObject>
{
    CLASS_NAME(ClearSelectionAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ClearSelectionAction")
public:
    explicit ClearSelectionAction(VSObject* view, int childIndex = -1);
    Text getFullLabel() const override { return u"Clear Selection"; }
    void actionPerformed(Event* event = nullptr) override;

    // Clears a filter of any kind. Other views stay as they are.
    static void clearFilter(VSObject& view);

private:
    int childIndex_;
};

class ApplySelectionListAction : public ViewAction<VSSelectionListObj>
{
    CLASS_NAME(ApplySelectionListAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ApplySelectionListAction")
public:
    explicit ApplySelectionListAction(VSSelectionListObj* list);
};

// Selects or clears a node with everything below it. The node is given by a path of labels.
class SetSubtreeAction : public ActionOn<VSSelectionTreeObj>
{
    CLASS_NAME(SetSubtreeAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SetSubtreeAction")
public:
    SetSubtreeAction(bool select, VSSelectionTreeObj* tree, const Text& ppath);
    void actionPerformed(Event* event = nullptr) override;

private:
    bool select_;
    Text ppath_;
};

class ClearCurrentSelectionAction : public ActionOn<VSCurrentSelectionObj>
{
    CLASS_NAME(ClearCurrentSelectionAction, AnalyzerAction,
               "quorvane.fl.gui.vs.action.ClearCurrentSelectionAction")
public:
    explicit ClearCurrentSelectionAction(VSCurrentSelectionObj* container);
    void actionPerformed(Event* event = nullptr) override;
};

// Opens or closes a drop-down. `show` only determines the label and the icon.
class DropDownAction : public ActionOn<VSObject>
{
    CLASS_NAME(DropDownAction, AnalyzerAction, "quorvane.fl.gui.vs.action.DropDownAction")
public:
    explicit DropDownAction(VSObject* view, bool show = true);
    void actionPerformed(Event* event = nullptr) override;
};

// Turns a list in a current-selection container into a range slider, or back.
class ConvertCSComponentAction : public ActionOn<VSObject>
{
    CLASS_NAME(ConvertCSComponentAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ConvertCSComponentAction")
public:
    explicit ConvertCSComponentAction(VSObject* view);
    static bool isConvertSupport(const VSObject& view);
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
