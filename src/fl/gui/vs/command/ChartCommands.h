#pragma once

#include "fl/control/vs/ViewsheetCommand.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

class ChartArea;
class ChartHelper;
class ChartVSAssemblyInfo;
class VSObject;

// The editor of a chart's binding, as commands see it. It is the `getChartEditPane` of a designer's context.
class ChartEditPane
{
public:
    virtual void refreshTreePane() = 0;
    virtual void refreshAestheticPane() = 0;
    virtual void refreshDataPane() = 0;
    // The chart that is being edited.
    virtual Ref<VSObject> getVSObject() const = 0;
    virtual void setVSObject(const Ref<VSObject>& chart) = 0;
    virtual void updateHelper() = 0;
    virtual ChartHelper* getChartHelper() const = 0;
    virtual void setGrayedOutFields(const Ref<ValueList>& fields) = 0;

protected:
    ~ChartEditPane() = default;
};

// The areas of a chart, and its info. If no view has asked for them, and "refresh" is "false", they go to the
// view of that name.
//
// The data for an observer is a list without gaps. It contains the `ChartArea`, or false when the view
// already has it or when it is damaged; the sizes of the content and of the legends, each as a
// `Boxed<Dimension>`; and the info.
class SetChartAreaCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetChartAreaCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.SetChartAreaCommand",
               "quorvane.analytic.composition.command.SetChartAreaCommand")
public:
    void execute(VSContext& sheet) override;
    Value getData() const override;

    // Marks the command as the answer to a view's own request. The view may be a maximised copy, whose areas
    // don't fit the one on the sheet.
    void setAsked() { isAsked_ = true; }

protected:
    bool parseContents(const Xml& element) override;
    bool parseContents2(ByteReader& bytes) override;

private:
    Ref<ChartArea> readArea() const;

    // The areas as they were received. They are only parsed when they are needed.
    std::optional<QByteArray> area_;
    std::optional<Dimension> contentSize_;
    std::optional<Dimension> legendsSize_;
    Ref<ChartVSAssemblyInfo> info_;
    bool isAsked_ = false;
    bool isAreaSet_ = false;
};

// These refresh a part of the editor while a chart is being edited.
class RefreshChartTreeCommand : public ViewsheetCommand
{
    CLASS_NAME(RefreshChartTreeCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshChartTreeCommand",
               "quorvane.analytic.composition.command.RefreshChartTreeCommand")
public:
    void execute(VSContext& sheet) override;
};

class RefreshChartAestheticCommand : public ViewsheetCommand
{
    CLASS_NAME(RefreshChartAestheticCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshChartAestheticCommand",
               "quorvane.analytic.composition.command.RefreshChartAestheticCommand")
public:
    void execute(VSContext& sheet) override;
};

class RefreshChartDataCommand : public ViewsheetCommand
{
    CLASS_NAME(RefreshChartDataCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshChartDataCommand",
               "quorvane.analytic.composition.command.RefreshChartDataCommand")
public:
    void execute(VSContext& sheet) override;
};

// Greys out fields in the editor. If there is an "info" from before a change, the user can first undo that
// change.
class VSChartTrapCommand : public ViewsheetCommand
{
    CLASS_NAME(VSChartTrapCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.VSChartTrapCommand",
               "quorvane.analytic.composition.command.VSChartTrapCommand")
public:
    void execute(VSContext& sheet) override;
};

}  // namespace fl
