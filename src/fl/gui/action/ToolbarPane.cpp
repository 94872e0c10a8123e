/*
 * Fills a toolbar with the buttons of actions and keeps those actions for translating and for
 * listing their catalogue keys. When its children are created, the buttons come first, then the
 * context is told and listened to, and last the titles are shown or hidden, which also gives the
 * bar its menu. A timer button may be added later, when the context asks for it.
 */
#include "fl/gui/action/ToolbarPane.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/Contexts.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/display/Surface.h"
#include "platform/store/SharedStore.h"

namespace fl {

namespace {

constexpr double kSmallImage = 22;
constexpr double kBigImage = 34;
// All big buttons are equally wide, so that their pictures stand at even distances whatever their titles.
constexpr double kBigWidth = 45;

// A groove between two groups of buttons.
class ToolbarSeparator : public platform::Component
{
    // Takes its width from addSeparator() and draws itself anew for whatever size it gets.
    CLASS_NAME(ToolbarSeparator, platform::Component, "quorvane.fl.gui.ToolbarSeparator")
protected:
    void updateDisplayList(double width, double height) override
    {
        constexpr double kInset = 3;
        const auto line = [&](double x, double colour) {
            GUITool::drawVBorder(surface(), x, kInset, height - kInset, ZandleConstants::THIN_LINE, colour);
        };
        // Otherwise the lines drawn for an earlier size would remain.
        surface().clear();
        // A dark line with a white one to its right looks like a groove. Rounding down puts them
        // on whole positions: at a width of 8 they are at 4 and 5.
        line(std::floor(width / 2), 0xCACBD6);
        line(std::floor(width / 2) + 1, 0xFFFFFF);
    }
};

}  // namespace

ToolbarPane::ToolbarPane()
{
    setGap(5);
    setPaddingLeft(5);
    setPaddingRight(5);
    setPaddingTop(1);
    setPaddingBottom(6);
    // In a narrow window the last buttons lie behind the edge, and are reached by scrolling.
    setHorizontalScrollPolicy(u"auto");
    setVerticalScrollPolicy(u"off");
}

void ToolbarPane::createChildren()
{
    HBox2::createChildren();
    // Has to come before updateButtonText(), which only reaches buttons that are already there.
    addActions();
    if (const Ref<AnalyzerContext> context = getContext()) {
        context->resetActions();
        context->listen(ZandleConstants::HIDE_PANE, Handler(this, &ToolbarPane::paneHidden));
        context->listen(ZandleConstants::ADD_TIMER, Handler(this, &ToolbarPane::addTimer));
    }
    updateButtonText();
}

Ref<AnalyzerContext> ToolbarPane::getContext()
{
    // The search needs a parent, so it succeeds only once the bar is placed under a holder. The
    // context found is held weakly, and looked for again when it is gone.
    if (const auto* holder = context_ ? nullptr : platform::findAncestor<ContextHolder>(parent()))
        context_ = holder->context();
    return context_.lock();
}

Ref<TitleButton> ToolbarPane::addAction(const Ref<AnalyzerAction>& action, platform::Container* container,
                                        int type)
{
    // Listed here whichever container gets the button, so getIDs() and localize() cover it.
    analyzerActions_.push_back(action);
    const Ref<TitleButton> button = action->createTitleButton();
    button->needAlignWithContent = true;
    button->setType(type);
    button->setTabStop(false);
    // A tap leaves the focus in a field where the user is typing; run() then ends the typing
    // itself.
    button->setCanFocus(false);
    button->setImageSize(type == TitleButton::SMALL_BUTTON ? kSmallImage : kBigImage);
    if (type == TitleButton::SMALL_BUTTON)
        button->setTitle(u"");
    else
        button->setMinWidth(kBigWidth);
    (container ? container : this)->addElement(button);
    return button;
}

void ToolbarPane::addSeparator(platform::Container* container)
{
    const auto separator = make<ToolbarSeparator>();
    // The width is 8 unless the style gives another.
    separator->setWidth(styleNumber(u"seperatorWidth", 8));
    separator->setPercentHeight(100);
    (container ? container : this)->addElement(separator);
}

void ToolbarPane::addTimer()
{
    // A program that doesn't carry this action gets none from the catalogue, and the bar stays as
    // it is.
    if (const Ref<AnalyzerAction> timer = ActionCatalog::make(u"TimerAction", getContext().get()))
        addAction(timer);
}

void ToolbarPane::updateButtonText()
{
    const Ref<platform::SharedStore> store = ContextManager::getShared();
    // Only a stored false hides the titles; without a store they are shown.
    const bool showsTitles = !store || store->get(TOOLBAR_TEXT) != Value(false);
    for (int i = 0; i < elementCount(); ++i) {
        // Separators and other children that aren't title buttons are passed over.
        if (auto* button = as<TitleButton>(elementAt(i)))
            button->setTitleVisible(showsTitles);
    }
    createMenu();
}

void ToolbarPane::createMenu()
{
    // Replaces the menu rather than changing it, each time the titles or the language are updated.
    setContextMenu(make<ContextMenu>());
}

List<Text> ToolbarPane::getIDs() const
{
    const auto keys = make<ListObject<Text>>();
    // Keys that several actions share appear several times.
    for (const Ref<AnalyzerAction>& action : analyzerActions_) {
        const List<Text> own = action->getIDs();
        keys->items().insert(keys->end(), own->begin(), own->end());
    }
    return keys;
}

void ToolbarPane::localize()
{
    // Each action translates its own components, so those in other containers are reached as well.
    for (const Ref<AnalyzerAction>& action : analyzerActions_)
        action->localize();
    createMenu();
}

}  // namespace fl
