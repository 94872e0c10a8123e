/*
 * Holds the actions of the composer that concern undoing, the toolbar titles, help and time
 * measurement. Undo and redo ask the manager of the current sheet whether they are enabled and
 * which step their description names. The timer action works as a switch: its selected state
 * decides whether `actionPerformed` starts a measurement or ends one, so the tap on a button has
 * to reach that state first.
 */
#include "fl/gui/designer/toolbar/ToolActions.h"

#include "fl/ContextManager.h"
#include "fl/control/TimerContext.h"
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/ToolbarPane.h"
#include "fl/gui/designer/file/EntryActions.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/store/SharedStore.h"

namespace fl {

namespace {

constexpr char16_t kUndoDescription[] = u"fl.action.vsUndoDescription";
constexpr char16_t kRedoDescription[] = u"fl.action.vsRedoDescription";

// A description such as "Undo Rename Column".
Text describeStep(const Text& verb, const Text& step, const Text& otherwise)
{
    // Only the verb is translated here, while the step is appended as it comes. Without a step the
    // caller gets its own key back, untranslated.
    return step.isFilled() ? ContextManager::getString(verb) + u" " + step : otherwise;
}

bool showsTitles()
{
    const Ref<platform::SharedStore> store = ContextManager::getShared();
    // Anything but a stored false counts as shown, and so does having no store.
    return !store || store->get(ToolbarPane::TOOLBAR_TEXT) != Value(false);
}

}  // namespace

void addComposerActions()
{
    ActionCatalog::add(u"OpenAction", [](Object* context, const ActionCatalog::Arguments& given) {
        // Both arguments may be left out. The entry is then null and the text empty.
        return make<OpenAction>(as<AnalyzerContext>(context),
                                given.empty() ? nullptr : given[0].object<AssetEntry>(),
                                given.size() > 1 ? given[1].text() : Text());
    });
    ActionCatalog::add(u"TimerAction", [](Object* context, const ActionCatalog::Arguments&) {
        return make<TimerAction>(as<AnalyzerContext>(context));
    });
}

UndoAction::UndoAction(AnalyzerContext* context)
    : ComposerEventAction(context, u"Undo", u"Ctrl+Z", kUndoDescription)
{}

bool UndoAction::isEnabled() const
{
    return worksheet() && worksheet()->getRedoUndoManager()->isUndoable();
}

void UndoAction::checkEnabled()
{
    ComposerAction::checkEnabled();
    // Without a current sheet the last description stays as it was.
    if (const IRef<WSContext> sheet = subject() ? subject()->getCurrentWSContext() : nullptr)
        setDescription(describeStep(u"Undo", sheet->getRedoUndoManager()->getUndoName(), kUndoDescription));
}

RedoAction::RedoAction(AnalyzerContext* context)
    : ComposerEventAction(context, u"Redo", u"Ctrl+Y", kRedoDescription)
{}

bool RedoAction::isEnabled() const
{
    return worksheet() && worksheet()->getRedoUndoManager()->isRedoable();
}

void RedoAction::checkEnabled()
{
    ComposerAction::checkEnabled();
    if (const IRef<WSContext> sheet = subject() ? subject()->getCurrentWSContext() : nullptr)
        setDescription(describeStep(u"Redo", sheet->getRedoUndoManager()->getRedoName(), kRedoDescription));
}

ToolbarTextAction::ToolbarTextAction(AnalyzerContext* context)
    : ActionOn(context, showsTitles() ? Text(u"Hide Text") : Text(u"Show Text"), u"", false,
               u"fl.action.toolbarTextDes")
{}

void ToolbarTextAction::actionPerformed(Event*)
{
    // The new value is the opposite of what `showsTitles` reads, so the first use on a store that
    // holds no false writes false. Without a store nothing is switched, but the toolbars are still
    // updated.
    if (const Ref<platform::SharedStore> store = ContextManager::getShared())
        store->put(ToolbarPane::TOOLBAR_TEXT, !showsTitles());
    if (const auto* designer = as<DefaultAnalyzerContext>(subject())) {
        for (const Ref<ToolbarPane>& toolbar : designer->getToolbars())
            toolbar->updateButtonText();
    }
}

void HelpAction::actionPerformed(Event* event)
{
    // A click has already toggled the button.
    if (!as<platform::PointerEvent>(event))
        setSelected(!isSelected());
}

TimerAction::TimerAction(AnalyzerContext* context) : ActionOn(context, u"Timer", {}, true) {}

Ref<TitleButton> TimerAction::createTitleButton()
{
    const Ref<TitleButton> button = ActionOn::createTitleButton();
    // Runs before the action, which may ask any of its buttons for the state.
    button->listen(
        platform::on::tap,
        Handler(this, u"follow", [this, tapped = button.get()] { setSelected0(tapped->isSelected()); }),
        {.priority = 1});
    return button;
}

void TimerAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    // The state is already the one after the tap: selected means that a measurement begins, not
    // selected that it ends.
    if (!isSelected())
        return finish();
    subject()->fireAssetEvent(make<StartTimeCaseEvent>());
    TimerContext::getTimerContext().startTimeCase();
}

void TimerAction::finish()
{
    TimerContext& timer = TimerContext::getTimerContext();
    const Ref<TimeCase> times = timer.getTimeCase();
    if (!times || times->isEmpty())
        return;
    // The requests aren't finished yet. The action is selected again, so the measurement stays on
    // and the next tap comes back to this method.
    if (!times->isValid()) {
        setSelected0(true);
        return AlertManager::alert(u"Action is not over, retry seconds later!");
    }
    // The times are taken from the timer above and handed to the event before the timer disposes
    // of them.
    times->validate();
    timer.endTimeCase();
    subject()->fireAssetEvent(make<AddTimeCaseEvent>(times));
    timer.disposeTimeCase();
}

}  // namespace fl
