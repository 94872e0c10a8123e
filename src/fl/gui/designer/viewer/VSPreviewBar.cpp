#include "fl/gui/designer/viewer/VSPreviewBar.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/control/TimerContext.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/UserAction.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/designer/shell/CloseTabAction.h"
#include "fl/gui/designer/viewer/BookmarkActions.h"
#include "fl/gui/designer/viewer/ViewerActions.h"
#include "fl/gui/grid/PaneParts.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Texts.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/button/TitleButton.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kButtonSize = 28;

bool isFullScreen()
{
    return ContextManager::get(u"fullscreen") == u"true";
}

bool looksAlike(const Ref<AnalyzerAction>& a, const Ref<AnalyzerAction>& b)
{
    return a->equals(b) && a->isEnabled() == b->isEnabled() && a->getIconResource() == b->getIconResource();
}

}  // namespace

VSPreviewBar::VSPreviewBar() : leftBox_(make<HGroup2>()), rightBox_(make<HGroup2>())
{
    row().gap = 0;
    leftBox_->setPercentWidth(100);
    for (const Ref<HGroup2>& box : {leftBox_, rightBox_}) {
        box->row().gap = 4;
        box->row().verticalAlign = platform::Align::middle;
        addElement(box);
    }
}

VSPreviewBar* VSPreviewBar::of(const EVPane* pane)
{
    for (int i = 0; pane && i < pane->childCount(); ++i) {
        if (auto* bar = as<VSPreviewBar>(pane->childAt(i)))
            return bar;
    }
    return nullptr;
}

void VSPreviewBar::install()
{
    PaneParts::add(kClass);
    ActionCatalog::add(u"BookmarkPropertyAction", [](Object* pane, const ActionCatalog::Arguments& given) {
        const auto action = make<BookmarkPropertyAction>(as<EVPane>(pane));
        action->setCallback(given.at(0));
        return action;
    });
}

List<Text> VSPreviewBar::getIDs()
{
    return Tool::textsOf(
        u"Edit", u"Email", u"Bookmark", u"Export", u"Schedule", u"Close", u"Next", u"Previous", u"Print",
        u"common.pageOf.begin", u"Apply", u"common.pageOf.middle", u"common.pageOf.end", u"First Page",
        u"Last Page", u"Preview", u"New", u"Worksheet", u"Previous Page", u"Next Page", u"Undo", u"Close Tab",
        u"Show Details", u"Show Control Panel", u"Sort Selection", u"Reverse Selection", u"Redo",
        u"Clear Selection", u"Browse Bookmarks", u"Refresh", u"Home", u"Annotation", u"Add Bookmark",
        u"Full Screen", u"Refresh on change", u"Save As New Bookmark", u"Save Current Bookmark",
        u"Bookmark Properties", u"Remove", u"Properties", u"Zoom In", u"Zoom Out", u"Import", u"(Default)",
        u"fl.action.importXLSDes", u"Override", u"fl.action.snapshotDescription", u"fl.action.exportVSDes",
        u"fl.action.printVSDes", u"fl.action.closeTabDescription", u"Set As Default",
        u"fl.action.vsRedoDescription", u"fl.action.vsUndoDescription", u"(Home)",
        u"fl.action.vsAutoRefreshDes", u"Hide On Mouseout", u"Always On Top",
        u"viewer.viewsheet.bookmark.save.noPermission", u"Uploading file",
        u"Please check the xls file content", u"viewer.viewsheet.bookmark.modified",
        u"viewer.viewsheet.bookmark.deleteSelected");
}

void VSPreviewBar::createChildren()
{
    HGroup2::createChildren();
    const auto catalog = make<CatalogHandler>();
    catalog->putAll(getIDs());
    catalog->executeCommunication([](XMLWebHandler&) {});
}

void VSPreviewBar::updateDisplayList(double width, double height)
{
    HGroup2::updateDisplayList(width, height);
    surface().fill(platform::rgb24(styleNumber(u"borderColor", 0)));
    surface().rect(0, height - 1, width, 1);
    surface().endFill();
}

void VSPreviewBar::setVSContext(EVPane* pane)
{
    context_ = pane;
}

void VSPreviewBar::clear()
{
    releaseKeys();
    context_ = nullptr;
    analyzerActions_.clear();
    removeAllElements();
}

// ---- Its actions.

bool VSPreviewBar::forbids(QStringView word) const
{
    return context_->getPermission().view().contains(word);
}

bool VSPreviewBar::isEditable() const
{
    return context_->getMode() == ViewsheetConstants::VIEWSHEET_RUNTIME_MODE && context_->isEAEnabled() &&
           !context_->isSnapshot() &&
           !context_->getID().view().startsWith(QStringView(AssetConstants::PREVIEW_VIEWSHEET));
}

Actions VSPreviewBar::leftActions(const List<Ref<UserAction>>& userActions) const
{
    EVPane* pane = context_.get();
    AnalyzerContext* context = pane->getAnalyzerContext().get();
    Actions actions;
    if (!forbids(u"PageNavigation"))
        actions = {make<VSPreviousAction>(context), make<VSNextAction>(context)};
    if (isEditable() && context->isViewer() && !isFullScreen() && !forbids(u"Edit"))
        actions.push_back(make<EditVSAction>(pane));
    if (!forbids(u"Refresh"))
        actions.push_back(make<VSRefreshAction>(context));
    if (!forbids(u"Email"))
        actions.push_back(make<EmailAction>(pane));
    if (!ContextManager::isOstrel() && !forbids(u"Schedule"))
        actions.push_back(make<ScheduleAction>(pane));
    if (!ContextManager::isDesktopHost() && !forbids(u"PrintVS"))
        actions.push_back(make<PrintVSAction>(pane));
    if (pane->getVSExportTypes().isFilled() && !forbids(u"ExportVS"))
        actions.push_back(make<ExportVSAction>(context));
    if (!ContextManager::isOstrel() && !forbids(u"ImportXLS"))
        actions.push_back(make<ImportXLSAction>(context));
    if (context->isViewer() && TimerContext::isTurnOn())
        actions.push_back(ActionCatalog::make(u"TimerAction", context));
    for (int i = 0; userActions && i < userActions->size(); ++i)
        actions.push_back(make<VSCustomizedAction>(pane, *userActions->at(i)));
    return actions;
}

Actions VSPreviewBar::rightActions() const
{
    EVPane* pane = context_.get();
    AnalyzerContext* context = pane->getAnalyzerContext().get();
    Actions actions;
    if (!pane->isSnapshot()) {
        if (const Ref<AssetEntry> entry = pane->getEntry();
            entry && entry->getObjProperty(u"__annotated__") == u"true")
            actions.push_back(
                make<AnnotationAction>(pane, entry->getObjProperty(u"__annotation__") == u"true"));
        if (!forbids(u"AllBookmark"))
            actions.push_back(make<BookmarkAction>(pane));
    }
    if (isFullScreen())
        return actions;
    if (context->isViewer())
        actions.push_back(make<ShowVSAction>(pane));
    actions.push_back(make<CloseTabAction>(context));
    actions.back()->setLabel(u"Close");
    return actions;
}

void VSPreviewBar::refreshActions(const List<Ref<UserAction>>& userActions)
{
    const Ref<ViewsheetVSAssemblyInfo> info = context_ ? context_->getViewsheetVSAssemblyInfo() : nullptr;
    if (!info || !context_->getAnalyzerContext())
        return;
    const auto shown = [&](Actions actions) {
        std::erase_if(actions, [&](const auto& action) {
            return !action || !info->isActionVisible(action->getLabel());
        });
        return actions;
    };
    const Actions left = shown(leftActions(userActions)), right = shown(rightActions());
    Actions all = left;
    all.insert(all.end(), right.begin(), right.end());

    if (!std::equal(all.begin(), all.end(), analyzerActions_.begin(), analyzerActions_.end(), looksAlike)) {
        analyzerActions_ = all;
        addButtons(*leftBox_, left, 10);
        addButtons(*rightBox_, right, 30);
    }
    if (EVPane::current(*context_->getAnalyzerContext()) == context_.get())
        takeKeys();
    setPreviewState();
}

void VSPreviewBar::addButtons(HGroup2& box, const Actions& actions, int firstTabIndex)
{
    box.removeAllElements();
    for (const Ref<AnalyzerAction>& action : actions) {
        const Ref<TitleButton> button = action->createTitleButton();
        button->setType(TitleButton::SMALL_BUTTON);
        button->setName(action->getLabel());
        button->setImageSize(kButtonSize);
        button->setExplicitSize(kButtonSize, kButtonSize);
        button->setTabIndex(firstTabIndex + box.elementCount());
        box.addElement(button);
    }
}

void VSPreviewBar::setPreviewState()
{
    for (const Ref<AnalyzerAction>& action : analyzerActions_)
        action->checkEnabled();
}

// ---- Its shortcuts.

void VSPreviewBar::takeKeys()
{
    releaseKeys();
    auto* table = as<IApplication2>(ContextManager::getRoot());
    if (!table || !context_ || !context_->getAnalyzerContext())
        return;
    Actions offered = analyzerActions_;
    if (AnalyzerContext* context = context_->getAnalyzerContext().get(); context->isViewer())
        offered.push_back(ActionCatalog::make(u"CopyAction", context));
    for (const Ref<AnalyzerAction>& action : offered) {
        if (action && table->addMnemonicAction(action))
            shortcuts_.push_back(action);
    }
}

void VSPreviewBar::releaseKeys()
{
    auto* table = as<IApplication2>(ContextManager::getRoot());
    for (const Ref<AnalyzerAction>& action : std::exchange(shortcuts_, {})) {
        if (table)
            table->removeMnemonicAction(action);
    }
}

}  // namespace fl
