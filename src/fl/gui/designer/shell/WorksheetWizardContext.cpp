#include "fl/gui/designer/shell/WorksheetWizardContext.h"

#include "fl/AppHost.h"
#include "fl/ContextManager.h"
#include "fl/control/ws/command/InitGridCommand.h"
#include "fl/control/ws/command/TableDataCommands.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/Initializers.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/designer/shell/HostPageCommands.h"
#include "fl/gui/designer/shell/Worksheets.h"
#include "fl/gui/designer/tree/AssetTree.h"
#include "fl/gui/grid/AbstractGridPane.h"
#include "platform/app/Browser.h"
#include "platform/app/Surroundings.h"
#include "platform/display/Frames.h"
#include "platform/store/SharedStore.h"

#include <QUrl>

namespace fl {

namespace {

constexpr int kUploadRows = 8;

// The root folder and all folders that lead to the path, as XML.
Ref<ValueList> foldersTo(const Text& path)
{
    const auto folders = make<ListObject<Value>>();
    const auto add = [&](const Text& folder) {
        const Xml written =
            make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::FOLDER, folder)->writeXML(Xml("entries"));
        folders->add(Text(QString::fromUtf8(written.write())));
    };
    add(u"/");
    const QStringList names = path.string().split(u'/', Qt::SkipEmptyParts);
    for (qsizetype depth = 1; depth <= names.size(); ++depth)
        add(Text(names.first(depth).join(u'/')));
    return folders;
}

}  // namespace

void WorksheetWizardContext::initClasses()
{
    TabbedViewContext::initClasses();
    EAInitializer::init();
}

void WorksheetWizardContext::editWorksheet(const SheetOpening& opening)
{
    SheetOpening sheet = opening;
    sheet.vsid = {};
    TabbedViewContext::editWorksheet(sheet);
    startWorksheet(*this, sheet, kUploadRows);
}

void WorksheetWizardContext::showWorksheet(const Ref<AbstractGridPane>& pane, const SheetOpening& sheet)
{
    sheetID_ = sheet.id;
    pane->setShowStatus(false);
    pane->setVisible(false);
    pane->setDetailPane(true);
    setCurrentContext(pane);
}

void WorksheetWizardContext::executeCommand(const Ref<AssetCommand>& command, const Observer& observer)
{
    if (as<LoadTableDataCommand>(command))
        return;
    // This command means that the worksheet has been saved.
    if (as<ResetSheetCommand>(command))
        closeWizard(true);
    TabbedViewContext::executeCommand(command, observer);
}

bool WorksheetWizardContext::isAssetTreeOpened(const Ref<AssetEntry>& entry) const
{
    return entry && AssetTree::isOpened(*entry, *this);
}

List<Text> WorksheetWizardContext::getFaceIDs(int type) const
{
    const auto faces = faces_.find(type);
    return faces == faces_.end() ? nullptr : faces->second;
}

void WorksheetWizardContext::showSaveWorksheetDialog()
{
    if (const Ref<platform::SharedStore> shared = ContextManager::getShared()) {
        shared->put(u"wsentries", foldersTo(AppHost::get().startParameter(u"urlPath")));
        shared->put(u"wssnode", {});
        shared->put(u"wsnodes", {});
    }
    const auto save = make<SaveAction>(this, true, true);
    save->setEvtFlag(false);
    save->actionPerformed();
}

void WorksheetWizardContext::saveDeclined(bool nameTaken)
{
    if (nameTaken)
        showSaveWorksheetDialog();
    else
        closeWizard(true);
}

void WorksheetWizardContext::showBlankWorksheet()
{
    const Text address = u"/ss?op=vs&edit=true&createWorksheetOnOpen=true&windowId=" +
                         Text::fromUtf8(QUrl::toPercentEncoding(page::windowId().string()).toStdString());
    if (!platform::HostPage::current().replace(address))
        platform::openAddress(address);
}

void WorksheetWizardContext::paneClosed(const IRef<GridContext>& sheet, const Ref<AssetEntry>&)
{
    setCurrentContext({});
    platform::nextFrame([pane = Ref(AbstractGridPane::of(sheet.get()))] { pane->clear(); });
}

void WorksheetWizardContext::closeWizard(bool created)
{
    closePane(sheetID_);
    report(created);
}

void WorksheetWizardContext::report(bool created)
{
    page::closeWindow(u"&wizard=true&created=" + platform::textOf(created));
}

}  // namespace fl
