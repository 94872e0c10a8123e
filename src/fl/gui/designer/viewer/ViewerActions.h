#pragma once

#include "fl/gui/action/AnalyzerAction.h"

// What only the toolbar of the desktop viewer does with a sheet.
namespace fl {

class Alert2;
class AnalyzerContext;
class EVPane;
class UserAction;

class EmailAction : public ActionOn<EVPane>
{
    CLASS_NAME(EmailAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EmailAction")
public:
    explicit EmailAction(EVPane* pane);
    void actionPerformed(Event* event = nullptr) override;
};

class ScheduleAction : public ActionOn<EVPane>
{
    CLASS_NAME(ScheduleAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ScheduleAction")
public:
    explicit ScheduleAction(EVPane* pane);
    void actionPerformed(Event* event = nullptr) override;
};

class ExportVSAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(ExportVSAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ExportVSAction")
public:
    explicit ExportVSAction(AnalyzerContext* context);
    void actionPerformed(Event* event = nullptr) override;
};

// These three are left to the page that holds the program.
class PrintVSAction : public ActionOn<EVPane>
{
    CLASS_NAME(PrintVSAction, AnalyzerAction, "quorvane.fl.gui.vs.action.PrintVSAction")
public:
    explicit PrintVSAction(EVPane* pane);
    void actionPerformed(Event* event = nullptr) override;
};

class ShowVSAction : public ActionOn<EVPane>
{
    CLASS_NAME(ShowVSAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ShowVSAction")
public:
    explicit ShowVSAction(EVPane* pane);
    void actionPerformed(Event* event = nullptr) override;
};

class EditVSAction : public ActionOn<EVPane>
{
    CLASS_NAME(EditVSAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EditVSAction")
public:
    explicit EditVSAction(EVPane* pane);
    void actionPerformed(Event* event = nullptr) override;
};

// Sends up a workbook that the user chooses, for the sheet that was in front when they asked. It lives until
// that is done, also when the toolbar has other actions by then.
class ImportXLSAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(ImportXLSAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ImportXLSAction")
public:
    explicit ImportXLSAction(AnalyzerContext* context);
    void actionPerformed(Event* event = nullptr) override;

private:
    void upload(const Text& name, const QByteArray& content);
    void uploaded(const Text& name);
    void failed();
    void closeAlert();

    Weak<EVPane> pane_;
    Weak<Alert2> uploadingAlert_;
};

// An action that the author added. The server runs its script.
class VSCustomizedAction : public ActionOn<EVPane>
{
    CLASS_NAME(VSCustomizedAction, AnalyzerAction, "quorvane.fl.gui.vs.action.VSCustomizedAction")
public:
    VSCustomizedAction(EVPane* pane, const UserAction& action);
    void actionPerformed(Event* event = nullptr) override;

private:
    const Text script_;
};

}  // namespace fl
