#pragma once

#include "fl/control/vs/ViewsheetCommand.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

class ChartArea;
class ChartHelper;
class ChartVSAssemblyInfo;
class VSObject;

// What commands ask of the editor of a chart's binding: the `getChartEditPane` of a designer's context.
class ChartEditPane
{
public:
    virtual void refreshTreePane() = 0;
    virtual void refreshAestheticPane() = 0;
    virtual void refreshDataPane() = 0;
    // The chart that it edits.
    virtual Ref<VSObject> getVSObject() const = 0;
    virtual void setVSObject(const Ref<VSObject>& chart) = 0;
    virtual void updateHelper() = 0;
    virtual ChartHelper* getChartHelper() const = 0;
    virtual void setGrayedOutFields(const Ref<ValueList>& fields) = 0;

protected:
    ~ChartEditPane() = default;
};

// The areas of a chart and its info. Areas that nobody asked for go to the view of that name, where "refresh"
// is "false".
//
// Its data is a list without gaps: the `ChartArea`, or false where the view has it already or it is damaged;
// the sizes of the content and of the legends, each a `Boxed<Dimension>`; the info.
class SetChartAreaCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetChartAreaCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.SetChartAreaCommand",
               "quorvane.analytic.composition.command.SetChartAreaCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
    Value getData() const override;

    // Marks it as the answer to a view's own request. That view may be a maximised copy, whose areas don't
    // fit the view on the sheet.
    void setAsked() { isAsked_ = true; }

protected:
    bool parseContents(const Xml& element) override;
    bool parseContents2(ByteReader& bytes) override;

private:
    Ref<ChartArea> readArea() const;

    // The areas as they came. They are read only when somebody wants them.
    std::optional<QByteArray> area_;
    std::optional<Dimension> contentSize_;
    std::optional<Dimension> legendsSize_;
    Ref<ChartVSAssemblyInfo> info_;
    bool isAsked_ = false;
    bool isAreaSet_ = false;
};

// Each refreshes a part of the editor, while a chart is edited.
class RefreshChartTreeCommand : public ViewsheetCommand
{
    CLASS_NAME(RefreshChartTreeCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshChartTreeCommand",
               "quorvane.analytic.composition.command.RefreshChartTreeCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

class RefreshChartAestheticCommand : public ViewsheetCommand
{
    CLASS_NAME(RefreshChartAestheticCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshChartAestheticCommand",
               "quorvane.analytic.composition.command.RefreshChartAestheticCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

class RefreshChartDataCommand : public ViewsheetCommand
{
    CLASS_NAME(RefreshChartDataCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshChartDataCommand",
               "quorvane.analytic.composition.command.RefreshChartDataCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

// Greys fields out in the editor. With the "info" from before a change it first offers to undo that change.
class VSChartTrapCommand : public ViewsheetCommand
{
    CLASS_NAME(VSChartTrapCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.VSChartTrapCommand",
               "quorvane.analytic.composition.command.VSChartTrapCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

}  // namespace fl
