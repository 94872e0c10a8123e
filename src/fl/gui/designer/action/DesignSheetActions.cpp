/*
 * Carries out what a designer does to a whole sheet: saving, creating, previewing and setting its
 * options. Each action looks up the pane in front at the moment it runs, through the shared
 * lookups of the base class, and opens or sends nothing if that pane is a preview; creating a
 * sheet needs only the context. The work is then handed on, either as an event sent through the
 * context or as a dialog.
 */
#include "fl/gui/designer/action/DesignSheetActions.h"

#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/designer/shell/TabbedViewContext.h"
#include "fl/gui/designer/shell/UndoWait.h"
#include "fl/gui/vs/command/PaneCommands.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

namespace {

void showSaveDialog(EVPane& pane, const Ref<Record>& properties)
{
    pane.showDialog({.name = u"SaveViewsheetDialog",
                     .title = u"Save Viewsheet",
                     .properties = properties,
                     .hasHelpButton = true,
                     .helpId = u"SavingaViewsheet"});
}

}  // namespace

DesignAction::DesignAction(AnalyzerContext* context, const Text& label, const Text& mnemonic,
                           const Text& description, bool toggle)
    : ActionOn(context, label, mnemonic, toggle, description)
{
    if (description)
        setHelp(HELP_DESC);
}

EVPane* DesignAction::pane() const
{
    // Looked up anew on each call, so a held action follows whichever pane is current.
    return subject() ? EVPane::current(*subject()) : nullptr;
}

EVPane* DesignAction::designPane() const
{
    return pane() && !pane()->isPreviewPane() ? pane() : nullptr;
}

EVPane* DesignAction::masterPane() const
{
    return designPane() && !pane()->getCurrentLayout() ? pane() : nullptr;
}

SaveVSAction::SaveVSAction(AnalyzerContext* context, bool closeVS, bool openVS)
    : DesignAction(context, u"Save", u"Ctrl+S", u"fl.action.saveVSDescription"),
      closeVS_(closeVS),
      openVS_(openVS)
{}

void SaveVSAction::actionPerformed(Event*)
{
    EVPane* sheet = designPane();

    if (!sheet)
        return;

    // Comes before the sheet's state is read, since finishing may still change it.
    if (auto* tabs = as<TabbedViewContext>(subject()))
        tabs->finishWork();

    if (!sheet->isEditable()) {
        // buttonEvt_ starts as true, so both flags are true unless setEvtFlag(false) was called;
        // only then do the constructor's values count. Built with false and true, the action sends
        // true and true before that call, and false and true after it.
        return showSaveDialog(
            *sheet, recordOf({{u"_closevs_", buttonEvt_ || closeVS_}, {u"_openvs_", buttonEvt_ || openVS_}}));
    }

    // An editable sheet is saved without a dialog. The flags go out as constructed here, whatever
    // buttonEvt_ says.
    const auto refresh = refreshOfTree(*subject(), sheet->getEntry());
    const auto save = make<SaveViewsheetEvent>(Text(), Value(), closeVS_, openVS_, nullptr, refresh);
    save->putObject(u"layoutInfo", sheet->getLayoutInfo());
    subject()->fireAssetEvent(save);
}

void SaveVSAsAction::actionPerformed(Event*)
{
    if (auto* tabs = as<TabbedViewContext>(subject()))
        tabs->finishWork();

    if (EVPane* sheet = designPane())
        showSaveDialog(*sheet, recordOf({{u"_openvs_", true}, {u"_closevs_", true}, {u"_saveAs_", true}}));
}

void NewViewsheetAction::actionPerformed(Event*)
{
    AnalyzerContext* context = subject();

    if (!context)
        return;

    // Without the dialog, a selected node that is no asset entry gives a null entry, and the event
    // is still sent.
    if (!showDlg_)
        return context->fireAssetEvent(
            make<NewViewsheetEvent>(Value(context->getSelectedNode()).object<AssetEntry>()));

    const Ref<RemoteWindow> window = SheetDialogs::window({.name = u"NewViewsheetDialog",
                                                           .title = u"New Viewsheet",
                                                           .hasHelpButton = true,
                                                           .helpId = u"CreatingaViewsheet"});
    const auto chosen = [context, window = window.get()](Event& event) {
        // The fields in the dialog send the same event.
        if (event.target != window)
            return;
        const auto* chooser = dynamic_cast<AssetEntryChooser*>(window->application());

        // No event is sent when the dialog has no chooser at its root or nothing is chosen in it.
        if (const Ref<AssetEntry> entry = chooser ? chooser->getAssetEntry() : nullptr)
            context->fireAssetEvent(make<NewViewsheetEvent>(entry));
    };

    // The context listens only once for all actions of this kind.
    window->listen(platform::on::change, Handler(context, u"newViewsheet", chosen));
    window->setProperty(u"context", Ref(context));
    window->popUp(context->getRoot().get());
}

void PreviewVSAction::actionPerformed(Event*)
{
    const EVPane* sheet = designPane();

    if (!sheet)
        return;

    const Ref<AbstractLayout> layout = sheet->getCurrentLayout();

    // A print layout goes out as a PDF export and never reaches the preview event below. The
    // layout travels with the event itself, while matching is turned off in the options.
    if (as<PrintLayout>(layout)) {
        const auto options = make<FileFormatInfo>();
        options->setFormat(FileFormatInfo::EXPORT_TYPE_PDF);
        options->setMatchLayout(false);
        options->setIncludingCurrent(true);

        const auto print = make<ExportVSEvent>(u"desktop", options);
        print->putFlag(u"previewPrintLayout", true);
        print->putObject(u"printlayout", layout);
        return subject()->fireAssetEvent(print, make<ExportedFile>(u"previewPrintLayout"));
    }

    // Here the layout may be of another kind, or null when no layout is being edited.
    const auto preview = make<PreviewViewsheetEvent>();
    preview->putNumber(u"propWidth", sheet->getScaleWidth());
    preview->putNumber(u"propHeight", sheet->getScaleHeight());
    preview->putObject(u"layout", layout);
    subject()->fireAssetEvent(preview);
}

void ShowVSPropertyAction::actionPerformed(Event*)
{
    // UndoWait is consulted only when there is a pane to design in; if it keeps the action, no
    // dialog is opened by this call.
    if (EVPane* sheet = designPane(); sheet && !UndoWait::keep(*this, subject())) {
        sheet->showDialog({.name = u"ViewsheetPropertyDialog",
                           .title = u"Viewsheet Options",
                           .hasHelpButton = true,
                           .helpId = u"SettingViewsheetProperties"});
    }
}

}  // namespace fl
