#include "fl/gui/designer/shell/CloseTabAction.h"

#include "fl/ContextManager.h"
#include "fl/gui/designer/shell/TabbedViewContext.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/tab/TabBar2.h"
#include "fl/widget/tab/TabbedPane.h"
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

// Waits until the user's last changes have been sent. If that fails, the user is told, and the sheet stays
// open.
void closeWhenSettled(EVPane& viewed, bool closesAll)
{
    auto* tabs = as<TabbedViewContext>(viewed.getAnalyzerContext());
    if (tabs)
        tabs->finishWork();
    // The sheet that is closed may no longer be in front.
    VSUtil::whenClosable(viewed, {&viewed, [&viewed, tabs = Weak(tabs), closesAll] {
                                      if (!tabs)
                                          return;
                                      tabs->closeAllAfter(closesAll ? viewed.getID() : Text());
                                      tabs->closePane(viewed.getID());
                                  }});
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
    // Closing the tab removes the button that is still handling its click.
    if (isFromTab)
        platform::nextFrame(Callback<>(this, &CloseTabAction::close));
    else
        close();
}

void CloseTabAction::close()
{
    const Ref<TabbedViewContext> context = as<TabbedViewContext>(subject());
    if (!context)
        return;

    platform::guarded([&] {
        if (EVPane* viewed = viewedSheet(*context))
            return closeWhenSettled(*viewed, closesAll_);
        const IRef<GridContext> sheet = context->getCurrentContext();
        context->closeAllAfter(closesAll_ && sheet ? sheet->getID() : Text());
        context->closeTab();
    });
    // This also ends when the tab stays open because of a question.
    context->setClosing(false);
}

}  // namespace fl
