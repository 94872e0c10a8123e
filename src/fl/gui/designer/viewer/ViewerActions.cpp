/*
 * Carries out what the toolbar of the desktop viewer offers: dialogs of the pane, calls to
 * functions of the host page, the import of a workbook, and scripts that the server runs. An
 * action holds either one pane or the context; with the context, the pane in front is looked up
 * when the action is performed. Import is the only one that runs in stages: a file is chosen,
 * upload() posts it, and then either uploaded() or failed() closes the alert and reports on.
 */
#include "fl/gui/designer/viewer/ViewerActions.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/UserAction.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/gui/designer/viewer/FileChooser.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/util/Codings.h"
#include "fl/widget/window/Alert2.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/app/Surroundings.h"
#include "platform/net/Upload.h"

namespace fl {

namespace {

// Calls a function of the page. If the page doesn't have it, the user is told.
Text callPage(const Text& function, const std::vector<Value>& arguments)
{
    const std::optional<Text> answer = platform::HostPage::current().ask(function, arguments);
    if (!answer)
        AlertManager::alert(function + u" is not defined");
    // A missing function and an empty answer look the same to the caller, so PrintVSAction adds no
    // second alert to the one shown here.
    return answer.value_or(Text());
}

// Only a sheet in user scope has an owner here. Others give an empty text, so that the arguments
// after it keep their places in the call to the page.
Text ownerOf(const AssetEntry& entry)
{
    return entry.getScope() == AssetEntry::USER_SCOPE ? entry.getUser() : Text();
}

}  // namespace

// ---- Dialogs.

EmailAction::EmailAction(EVPane* pane) : ActionOn(pane, u"Email", u"Ctrl+M") {}

void EmailAction::actionPerformed(Event*)
{
    if (subject())
        subject()->showDialog({.name = u"EmailDialog", .title = u"Email"});
}

ScheduleAction::ScheduleAction(EVPane* pane) : ActionOn(pane, u"Schedule", u"Ctrl+U") {}

void ScheduleAction::actionPerformed(Event*)
{
    if (subject())
        subject()->showDialog({.name = u"ScheduleDialog", .title = u"Schedule Viewsheet"});
}

ExportVSAction::ExportVSAction(AnalyzerContext* context)
    : ActionOn(context, u"Export", u"Ctrl+E", false, u"fl.action.exportVSDes")
{}

void ExportVSAction::actionPerformed(Event*)
{
    // Without a pane in front, or with one that is no preview, nothing opens.
    if (EVPane* pane = subject() ? EVPane::current(*subject()) : nullptr; pane && pane->isPreviewPane())
        pane->showDialog({.name = u"ExportDialog", .title = u"Export"});
}

// ---- The page.

PrintVSAction::PrintVSAction(EVPane* pane)
    : ActionOn(pane, u"Print", u"Ctrl+P", false, u"fl.action.printVSDes")
{}

void PrintVSAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    // The ID is taken now, so the callback needs nothing from the pane when it runs.
    const auto print = [id = subject()->getID()](bool allGotThrough) {
        // If something didn't get through, the page isn't asked to print and the message stays
        // empty. Otherwise a text that the page returns is shown to the user as it is, and an
        // empty one means that there is nothing to tell.
        const Text message =
            allGotThrough ? callPage(u"printViewsheet", {ContextManager::getUri(), id}) : Text();
        if (message)
            AlertManager::alert(message);
    };
    VSUtil::whenServerHasAll(*subject(), {subject(), print});
}

ShowVSAction::ShowVSAction(EVPane* pane) : ActionOn(pane, u"Full Screen") {}

void ShowVSAction::actionPerformed(Event*)
{
    if (const Ref<AssetEntry> entry = subject() ? subject()->getEntry() : nullptr) {
        // The page receives these by position, so their order is part of the agreement with its
        // function. The answer isn't used.
        callPage(u"popViewsheet",
                 {entry->getPath(), ownerOf(*entry), ContextManager::getUri(), entry->toIdentifier(),
                  entry->getObjProperty(u"bookmarkIndex"), subject()->getID()});
    }
}

EditVSAction::EditVSAction(EVPane* pane) : ActionOn(pane, u"Edit") {}

void EditVSAction::actionPerformed(Event*)
{
    if (const Ref<AssetEntry> entry = subject() ? subject()->getEntry() : nullptr) {
        const Ref<ViewsheetInfo> info = subject()->getViewsheetInfo();
        // Without an info the fourth argument is false, as for a sheet that is no composed
        // dashboard.
        callPage(u"editViewsheet",
                 {entry->getPath(), ownerOf(*entry), ContextManager::getUri(),
                  info && info->isComposedDashboard(), subject()->getID(), ContextManager::isSingleMode()});
    }
}

// ---- Workbooks.

ImportXLSAction::ImportXLSAction(AnalyzerContext* context)
    : ActionOn(context, u"Import", u"Ctrl+I", false, u"fl.action.importXLSDes")
{}

void ImportXLSAction::actionPerformed(Event*)
{
    // The pane is settled before the chooser opens, so changing to another sheet meanwhile doesn't
    // redirect the workbook.
    pane_ = subject() ? EVPane::current(*subject()) : nullptr;
    if (pane_)
        FileChooser::choose(
            u"XLS files", u"*.xls;*.xlsx",
            [self = Ref(this)](const Text& name, const QByteArray& content) { self->upload(name, content); });
}

void ImportXLSAction::upload(const Text& name, const QByteArray& content)
{
    // The reference is weak: the pane may have gone while the user was choosing, and then nothing
    // is sent.
    if (!pane_)
        return;
    uploadingAlert_ = Alert2::show({.text = ContextManager::getString(u"Uploading file"),
                                    .title = ContextManager::getString(u"Message"),
                                    .icon = getStyle(u"infoIcon")});
    const Text principal = ContextManager::get(u"principal").text();
    platform::HttpRequest request = platform::formWith(name, content);
    // The ID and the principal are encoded because they stand in a query string. Without a
    // principal its parameter is left out altogether.
    request.address = ContextManager::getUploadUri() + u"?op=viewsheetweb&operation=uploadXLS&vid=" +
                      Tool::byteEncode(pane_->getID()) +
                      (principal ? u"&__principal__=" + Tool::byteEncode(principal) : Text(u""));
    const auto load = make<platform::HttpLoad>();
    load->complete = [self = Ref(this), name] { self->uploaded(name); };
    // Both kinds of failure end in the same message; the text that they bring is ignored.
    load->ioFailure = load->securityFailure = [self = Ref(this)](const Text&) { self->failed(); };
    load->post(request);
}

void ImportXLSAction::uploaded(const Text& name)
{
    // Comes before the test of the pane, so that the alert also goes when the pane no longer
    // exists.
    closeAlert();
    // The event takes the ending of the name in lower case: "Q1.Sales.XLSX" gives "xlsx". A name
    // without a dot would give the whole name.
    if (pane_)
        pane_->fireAssetEvent(
            make<ImportXLSOverEvent>(pane_->getID(), Text(name.string().section(u'.', -1).toLower())));
}

void ImportXLSAction::failed()
{
    closeAlert();
    AlertManager::alert(ContextManager::getString(u"Please check the xls file content"));
}

void ImportXLSAction::closeAlert()
{
    // The exchange empties the field, so a second call finds nothing to close. An alert that the
    // user has already dismissed is no longer on the stage and is left alone.
    if (const Ref<Alert2> alert = std::exchange(uploadingAlert_, {}).lock(); alert && alert->isOnStage())
        alert->removeAlert(u"OK");
}

// ---- The author's.

VSCustomizedAction::VSCustomizedAction(EVPane* pane, const UserAction& action)
    : ActionOn(pane, action.getLabel()), script_(action.getScript())
{
    // An action without an icon of its own keeps the one it has by default.
    if (action.getIcon().isFilled())
        setCustomIconResource(action.getIcon());
}

void VSCustomizedAction::actionPerformed(Event*)
{
    if (subject())
        subject()->fireAssetEvent(make<RunScriptEvent>(script_));
}

}  // namespace fl
