#include "fl/gui/designer/shell/CloseTabAction.h"

#include "fl/ContextManager.h"
#include "fl/gui/designer/shell/TabbedViewContext.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/tab/TabBar2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

constexpr double kButtonSize = 16;

// The sheet in front, if this is a viewer. Its user may have made changes there, such as edits in a form.
EVPane* viewedSheet(const AnalyzerContext& context)
{
    EVPane* pane = context.isViewer() ? EVPane::current(context) : nullptr;
    return pane && pane->isPreviewPane() ? pane : nullptr;
}

// The sheet that is closed may no longer be in front.
void close(EVPane& viewed)
{
    if (const Ref<AnalyzerContext> context = viewed.getAnalyzerContext())
        context->closePane(viewed.getID());
}

void closeUnlessWorkWaits(EVPane& viewed)
{
    const Callback<> goOn(&viewed, [&viewed] { close(viewed); });
    const Callback<bool> checked = [goOn](bool wouldLose) { wouldLose ? VSUtil::confirmLoss(goOn) : goOn(); };
    const bool isWaiting = VSUtil::hasUnappliedWork(&viewed);
    if (isWaiting || viewed.getVSTableObjNames()->isEmpty())
        checked(isWaiting);
    else
        VSUtil::checkForms(viewed, checked);
}

// Waits until the user's last changes have been sent. If that fails, the user is told, and the sheet stays
// open.
void closeWhenSettled(EVPane& viewed)
{
    if (auto* tabs = as<TabbedViewContext>(viewed.getAnalyzerContext()))
        tabs->finishWork();
    const auto settled = [&viewed](bool allGotThrough) {
        if (allGotThrough)
            closeUnlessWorkWaits(viewed);
    };
    if (SheetChanges* changes = viewed.changes())
        changes->whenSettled({&viewed, settled});
}

// Brings the tab of the clicked button to the front. False when the event doesn't come from a tab.
bool selectTabOf(Event* event)
{
    auto* control = event ? as<platform::DisplayObject>(event->target) : nullptr;
    auto* tabs = platform::findAncestor<TabbedPane>(control);
    if (!tabs)
        return false;
    const auto* button = platform::findAncestor<TabButton>(control);
    for (int i = 0; button && i < tabs->getTabCount(); ++i) {
        if (tabs->getTabAt(i) == button)
            tabs->setSelectedIndex(i);
    }
    return true;
}

}  // namespace

CloseTabAction::CloseTabAction(AnalyzerContext* context, bool closesAll)
    : ActionOn(context, u"Close Tab", u"Ctrl+W", false, u"fl.action.closeTabDescription"),
      closesAll_(closesAll)
{}

void CloseTabAction::constructed()
{
    ActionOn::constructed();
    const auto button = make<IconButton>();
    addComponent(*button);
    button->setCanFocus(false);
    button->setStyle(u"icon", getIconResource());
    button->setStyleName(u"closeTabButton");
    button->setExplicitSize(kButtonSize, kButtonSize);
    button->setToolTip(ContextManager::getString(u"Close"));
    button->listen(platform::on::click, Handler(this, u"close", [this](Event& event) { run(&event); }));
    buttons_ = {button};
}

Ref<Object> CloseTabAction::clone() const
{
    return make<CloseTabAction>(subject());
}

bool CloseTabAction::isEnabled() const
{
    return subject() && !subject()->getContexts().empty();
}

void CloseTabAction::actionPerformed(Event* event)
{
    auto* tabs = as<TabbedViewContext>(subject());
    if (!tabs || !(closesAll_ || tabs->beginClosing()))
        return;

    // All questions are about the tab with the clicked button.
    subject()->setClosing(true);
    const bool isFromTab = selectTabOf(event);
    const IRef<GridContext> sheet = subject()->getCurrentContext();
    tabs->closeAllAfter(closesAll_ && sheet ? sheet->getID() : Text());
    EVPane* viewed = viewedSheet(*subject());
    if (viewed && viewed->isAnnotationChanged()) {
        subject()->setClosing(false);
        AlertManager::confirm(ContextManager::getString(u"viewer.viewsheet.bookmark.modified"), false,
                              {viewed, [viewed](int answer) {
                                   if (answer == Answer::YES)
                                       closeWhenSettled(*viewed);
                               }});
    } else if (isFromTab) {
        // Closing the tab removes the button that is still handling its click.
        platform::nextFrame(Callback<>(this, &CloseTabAction::close));
    } else {
        close();
    }
}

void CloseTabAction::close()
{
    const Ref<AnalyzerContext> context = subject();
    if (!context)
        return;

    platform::guarded([&] {
        EVPane* viewed = viewedSheet(*context);
        viewed ? closeWhenSettled(*viewed) : context->closeTab();
    });
    // This also ends when the tab stays open because of a question.
    context->setClosing(false);
}

}  // namespace fl
