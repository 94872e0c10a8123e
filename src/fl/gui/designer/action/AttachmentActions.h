#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/action/AnalyzerAction.h"

// They edit what is attached to an object: its annotations, conditions, highlights and hyperlinks.
namespace fl {

class EVPane;
class DefaultArea;
struct SeenCell;
class TableDataPath;

// Opens the editor for the text of an annotation, a new one or one that is there.
class EditAnnotationAction : public ActionOn<EVPane>
{
    CLASS_NAME(EditAnnotationAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EditAnnotationAction")
public:
    // A type of `AnnotationVSAssemblyInfo`; the position is in pixels of the sheet.
    EditAnnotationAction(const Text& label, EVPane* pane, int type = 0,
                         const std::optional<Position>& position = {});

    void setVSObject(VSObject* view);
    // The cell, or the point of a chart, that the annotation is about.
    void setRow(double row) { row_ = row; }
    void setCol(double col) { col_ = col; }
    // The same cell, to find its record when others come before the editor opens.
    void setCell(const Ref<SeenCell>& cell);
    // The same for a point, with the plot that it stands in.
    void setPoint(const Ref<DefaultArea>& point, const Ref<DefaultArea>& plot);
    void setMeasureName(const Text& name) { measureName_ = name; }
    // What the editor starts with, unless the object shows a value of its own.
    void setPreContent(const Text& text) { preContent_ = text; }

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    void open();
    Text getPreContent(const Ref<VSAssemblyInfo>& info) const;

    const int type_;
    const std::optional<Position> pos_;
    Weak<VSObject> vsobject_;
    double row_ = -1;
    double col_ = -1;
    Ref<SeenCell> cell_;
    // How many rows the server counts above those of the table.
    double rowsAbove_ = 0;
    Ref<DefaultArea> point_;
    Ref<DefaultArea> plot_;
    Text measureName_;
    Text preContent_ = u"";
};

// Removes the annotation, and all others of which a part is selected.
class RemoveAnnotationAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(RemoveAnnotationAction, AnalyzerAction, "quorvane.fl.gui.vs.action.RemoveAnnotationAction")
public:
    explicit RemoveAnnotationAction(AnalyzerContext* context, const Text& name = u"");
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    const Text name_;
};

class FormatAnnotationAction : public ActionOn<EVPane>
{
    CLASS_NAME(FormatAnnotationAction, AnalyzerAction, "quorvane.fl.gui.vs.action.FormatAnnotationAction")
public:
    FormatAnnotationAction(EVPane* pane, const Ref<VSAssemblyInfo>& info);
    void actionPerformed(Event* event = nullptr) override;

private:
    const Ref<VSAssemblyInfo> info_;
};

// Asks the server which columns a condition may use, and opens the dialog on the sheet that was in front
// then.
class EditVSConditionAction : public ActionOn<AnalyzerContext>, public WSObserver
{
    CLASS_NAME(EditVSConditionAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EditVSConditionAction")
public:
    EditVSConditionAction(AnalyzerContext* context, const Ref<VSAssemblyInfo>& info);
    // False for an object that a cube feeds.
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
    void notify(const Text& name, const Value& body) override;

private:
    void open(const Ref<ColumnSelection>& columns);

    const Ref<VSAssemblyInfo> info_;
    Weak<EVPane> pane_;
};

// An action for a view as a whole, or for one cell of it.
class TargetAction : public ActionOn<VSObject>
{
    CLASS_NAME(TargetAction, AnalyzerAction, "quorvane.fl.gui.vs.action.TargetAction")
public:
    void setCell(double row, double col, const Ref<TableDataPath>& path);

protected:
    TargetAction(VSObject* view, const Text& label);
    EVPane* pane() const;

    double row_ = kNaN;
    double col_ = kNaN;
    Ref<TableDataPath> path_;
};

// The server's answer opens the dialog.
class HighlightAction : public TargetAction
{
    CLASS_NAME(HighlightAction, TargetAction, "quorvane.fl.gui.vs.action.HighlightAction")
public:
    explicit HighlightAction(VSObject* view) : TargetAction(view, u"Highlight") {}
    void actionPerformed(Event* event = nullptr) override;
};

class HyperlinkAction : public TargetAction
{
    CLASS_NAME(HyperlinkAction, TargetAction, "quorvane.fl.gui.vs.action.HyperlinkAction")
public:
    explicit HyperlinkAction(VSObject* view) : TargetAction(view, u"Hyperlink") {}
    void actionPerformed(Event* event = nullptr) override;
};

// Puts these into the `ActionCatalog`, with a view as their subject. Their arguments:
//
//     EditAnnotationAction    label, type[, x, y, row, column, measure, start text[, seen cell, or point
//                             and plot]]; at the pointer without a place; its subject may also be the pane
//     FormatAnnotationAction  the annotation's info
//     RemoveAnnotationAction  its name
//     HighlightAction, HyperlinkAction  [row, column, data path]
void addAttachmentActions();

}  // namespace fl
