/*
 * Turns the composer's file commands into asset events or dialogs. Saving and the options need a
 * sheet in front that is no preview; a new worksheet and closing only need the context. Direct
 * commands fire an event at the context, while the others open a window that is built on first use
 * and kept for later runs. Since one window may serve several contexts, it is given the present
 * one before each opening.
 */
#include "fl/gui/designer/file/FileActions.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/designer/shell/TabbedViewContext.h"
#include "fl/gui/designer/shell/WorksheetWizardContext.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

namespace {

// A window that is shared by all actions of a class. The application keeps it.
struct SharedDialog
{
    Text module;
    Text title;
    Text helpID;
    std::optional<Dimension> leastSize;
    // Weak, so that the static doesn't keep the window alive. Once it is gone, the next call of
    // window() builds another.
    Weak<RemoteWindow> made;

    // The window, which only has to be opened.
    Ref<RemoteWindow> window(AnalyzerContext& context)
    {
        Ref<RemoteWindow> window = made.lock();
        if (!window) {
            made = window =
                make<RemoteWindow>(ContextManager::getResourceUri(u"/quorvane/fl/gui/ws/dialog/" + module),
                                   ContextManager::getString(title));
            window->setShowHelpButton(true);
            window->setHelpId(helpID);
            if (leastSize)
                window->setMinWinSize(*leastSize);
            context.getRoot()->listen(on::removedFromStage, Handler(window.get(), &RemoteWindow::popDown),
                                      {.keep = true});
        }
        // What has been copied stays, since it may be meant for the new sheet.
        context.clearTransaction(true);
        // Set at each call, since the same window may have served another context before.
        window->setProperty(u"context", Ref(&context));
        return window;
    }
};

// Returns a description without a window. SaveAction and SaveAsAction keep a copy each, so their
// windows are separate.
SharedDialog saveDialog()
{
    return {u"SaveWorksheetDialog", u"Save Worksheet", u"SavingaWorksheet", Dimension(412, 522), {}};
}

// All properties go in before popUp, so that the dialog doesn't open with what the last run left
// in the shared window. The sheet must not be null.
void askForName(SharedDialog& dialog, const IRef<WSContext>& sheet, bool closes, bool opens, bool saveAs)
{
    AnalyzerContext& context = *sheet->getAnalyzerContext();
    const Ref<RemoteWindow> window = dialog.window(context);
    // Another one may be in front by the time that the dialog is filled in.
    window->setProperty(u"sheet", sheet.object());
    window->setProperty(u"closeWS", closes);
    window->setProperty(u"openWS", opens);
    window->setProperty(u"saveAs", saveAs);
    window->popUp(context.getRoot().get());
}

// Blank is the fallback: types 0 and 1 send events of their own kind, while 2, say, goes to the
// wizard if the context is one, and otherwise becomes an event without a kind.
void newWorksheet(AnalyzerContext& context, int type)
{
    if (type == WorksheetTypeChoice::SQL_QUERY)
        context.fireAssetEvent(make<NewWorkSheetEvent>(NewWorkSheetEvent::SQL_QUERY));
    else if (type == WorksheetTypeChoice::UPLOADED_FILE)
        context.fireAssetEvent(make<NewWorkSheetEvent>(NewWorkSheetEvent::UPLOADED_FILE));
    else if (auto* wizard = as<WorksheetWizardContext>(&context))
        wizard->showBlankWorksheet();
    else
        context.fireAssetEvent(make<NewWorkSheetEvent>());
}

}  // namespace

Ref<RefreshTreeEvent> refreshOfTree(const AnalyzerContext& context, const Ref<AssetEntry>& entry)
{
    // The context may have no list of open nodes. The loop then ends at once, and the event gets
    // an empty list, not null.
    const Ref<ValueList> open = context.getExpandedNodes(entry);
    const auto folders = make<ListObject<Ref<AssetEntry>>>();
    for (int i = 0; open && i < open->size(); ++i)
        folders->add(open->at(i).object<AssetEntry>());
    return make<RefreshTreeEvent>(folders);
}

ComposerAction::ComposerAction(AnalyzerContext* context, const Text& label, const Text& shortcut,
                               const Text& description, bool toggle)
    : ActionOn(context, label, shortcut, toggle, description)
{
    setHelp(HELP_DESC);
}

// No context, no sheet and a preview all give null, so callers have a single thing to test.
IRef<WSContext> ComposerAction::worksheet() const
{
    const IRef<WSContext> sheet = subject() ? subject()->getCurrentWSContext() : nullptr;
    return sheet && !sheet->isPreviewPane() ? sheet : nullptr;
}

List<Text> ComposerAction::idsWith(std::initializer_list<Text> more) const
{
    // Called by its qualified name, since overrides of getIDs() come here through idsWith(), and a
    // virtual call would lead back to them without end.
    const List<Text> keys = ActionOn::getIDs();
    keys->items().insert(keys->end(), more);
    return keys;
}

bool ComposerAction::isEnabled() const
{
    return bool(worksheet());
}

NewWorksheetAction::NewWorksheetAction(AnalyzerContext* context, bool showDialog)
    : ComposerAction(context, u"New Worksheet", u"Ctrl+N", u"fl.action.newWorksheetDes")
{
    setShowDialog(showDialog);
}

List<Text> NewWorksheetAction::getIDs() const
{
    return idsWith({u"New Data Set"});
}

void NewWorksheetAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    if (!isShowDialog())
        return subject()->fireAssetEvent(make<NewWorkSheetEvent>());

    static SharedDialog dialog{u"NewWorksheetDialog", u"New Data Set", u"CreatingaWorksheet", {}, {}};
    const Ref<RemoteWindow> window = dialog.window(*subject());
    // The controls in the dialog send the same event.
    const Handler chosen(window.get(), u"chosen",
                         [window = window.get(), context = Weak<AnalyzerContext>(subject())](Event& event) {
                             // The type is read when the event arrives, not when the window opens.
                             // If the context has ended by then, the choice has no effect.
                             const auto* choice = as<WorksheetTypeChoice>(window->application());
                             if (choice && context && event.target.get() == window)
                                 newWorksheet(*context.lock(), choice->getWorksheetType());
                         });
    // The window outlasts a run, so the handler of an earlier run comes off before the one with
    // the present context goes on.
    window->unlisten(on::change, chosen);
    window->listen(on::change, chosen);
    window->popUp(subject()->getRoot().get());
}

SaveAction::SaveAction(AnalyzerContext* context, bool closeWS, bool openWS)
    : ComposerAction(context, u"Save", u"Ctrl+S", u"fl.action.saveDescription"),
      closeWS_(closeWS),
      openWS_(openWS)
{}

bool SaveAction::isEnabled() const
{
    return worksheet() && !ContextManager::isLayoutMode();
}

List<Text> SaveAction::getIDs() const
{
    return idsWith({u"Save Worksheet", u"common.composition.LockBy"});
}

// A locked sheet ends with an alert, one that can't be edited gets a name through the dialog, and
// any other is saved in place by an event. The lock is tested first, so a locked sheet doesn't
// reach the dialog.
void SaveAction::actionPerformed(Event*)
{
    const IRef<WSContext> sheet = worksheet();
    if (!sheet)
        return;
    if (auto* tabs = as<TabbedViewContext>(subject()))
        tabs->finishWork();
    if (const Text owner = sheet->getLockOwner(); owner.isFilled())
        return AlertManager::alert(ContextManager::getString(u"common.composition.LockBy", owner));

    const Ref<AssetEntry> entry = sheet->getEntry();
    if (!sheet->isEditable()) {
        static SharedDialog dialog = saveDialog();
        // While buttonEvt_ has its default of true, the sheet is closed and opened whatever the
        // constructor was told. After setEvtFlag(false), closeWS_ and openWS_ decide.
        return askForName(dialog, sheet, buttonEvt_ || closeWS_, buttonEvt_ || openWS_,
                          entry->getScope() != AssetEntry::TEMPORARY_SCOPE);
    }
    // In place, the constructor's flags count alone, without buttonEvt_. The refresh carries the
    // folders that are open now.
    const auto save =
        make<SaveWorksheetEvent>(Text(), Value(), closeWS_, openWS_, false, refreshOfTree(*subject()));
    save->putObject(u"desc", entry->getObjProperty(u"description"));
    subject()->fireAssetEvent(save);
}

bool SaveAsAction::isEnabled() const
{
    return worksheet() && !ContextManager::isLayoutMode();
}

void SaveAsAction::actionPerformed(Event*)
{
    static SharedDialog dialog = saveDialog();
    const IRef<WSContext> sheet = worksheet();
    if (!sheet)
        return;
    if (auto* tabs = as<TabbedViewContext>(subject()))
        tabs->finishWork();
    askForName(dialog, sheet, true, true, true);
}

List<Text> ShowWSPropertyAction::getIDs() const
{
    return idsWith({u"Worksheet Options"});
}

void ShowWSPropertyAction::actionPerformed(Event*)
{
    static SharedDialog dialog{
        u"WorksheetPropertyDialog", u"Worksheet Options", u"SettingGlobalWorksheetOptions", {}, {}};
    // A sheet implies a context, as worksheet() gives null without one, so subject() needs no test
    // of its own.
    if (worksheet())
        dialog.window(*subject())->popUp(subject()->getRoot().get());
}

void CloseEAAction::actionPerformed(Event*)
{
    if (subject())
        subject()->closeEA();
}

}  // namespace fl
