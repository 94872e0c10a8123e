/*
 * Takes a tab through the questions that come before its closing. begin() closes a sheet without
 * unsaved work at once; otherwise it queues ask(), which leads to askToSave() and from there to
 * answered() or close(). The steps hand on the id of the sheet and look it up again, since it may
 * be gone by then. With closesAll, the id is also left with the context, whose closePane goes on
 * to the next tab when that sheet has closed.
 */
#include "fl/gui/designer/shell/TabClosing.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/gui/grid/AbstractGridPane.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/util/EventQueue.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

namespace {

// In milliseconds. The question is asked after the click that closes the tab has ended.
constexpr double kQuestionDelay = 300;

}  // namespace

void TabClosing::begin(bool closesAll)
{
    const IRef<GridContext> sheet = context_.getCurrentContext();
    // Drops what an earlier round of closing all has left, for example when its save never led to
    // a closing.
    context_.closeAllAfter({});
    if (!sheet)
        return;

    const Text id = sheet->getID();
    const Text question = u"close " + id;
    // The key contains the id, so a second click on the same sheet is ignored while its question
    // waits, but another sheet can still ask.
    if (EventQueue::getEventQueue().inQueue(question))
        return;
    // Has to come before the check, so that a text still being edited counts as work.
    context_.finishWork();
    if (!context_.hasUnsavedWork(*sheet))
        return close(id, closesAll, false);

    // If the sheet came to the front only to be closed, it hasn't requested its tree yet. It may stay open
    // now.
    if (context_.isClosing() && context_.getCurrentVSContext())
        context_.fireAssetEvent(make<SetWSTreeModelEvent>());
    EventQueue::getEventQueue().addEvent(question, Callback<>(this, [=, this] { ask(id, closesAll); }),
                                         kQuestionDelay);
}

void TabClosing::ask(const Text& id, bool closesAll)
{
    if (!VSUtil::hasUnappliedWork(EVPane::of(context_.getContext(id).get())))
        return askToSave(id, closesAll);
    // Any answer but YES ends the round here, and the tab stays open.
    confirm(id, u"common.warnUnsavedChanges", false, {this, [=, this](int answer) {
                                                          if (answer == Answer::YES)
                                                              askToSave(id, closesAll);
                                                      }});
}

void TabClosing::askToSave(const Text& id, bool closesAll)
{
    const IRef<GridContext> sheet = context_.getContext(id);
    if (!sheet)
        return;
    if (!context_.hasUnsavedChanges(*sheet))
        return close(id, closesAll, false);

    // If nothing can have changed in the sheet itself, the question is only whether to close, and
    // YES doesn't save.
    const bool asksToSave = context_.mayHaveChanged(*sheet);
    const Callback<int> heard(this, [=, this](int answer) {
        if (asksToSave)
            answered(id, closesAll, answer);
        else if (answer == Answer::YES)
            close(id, closesAll, false);
    });
    confirm(id, asksToSave ? Text(u"common.saveUnsavedChanges") : Text(u"viewer.viewsheet.bookmark.modified"),
            asksToSave, heard);
}

void TabClosing::confirm(const Text& id, const Text& question, bool cancelable, const Callback<int>& answered)
{
    // The question doesn't name its sheet.
    if (TabbedPane* tabs = context_.tabPane())
        tabs->setSelectedID(id);
    AlertManager::confirm(ContextManager::getString(question), cancelable, answered,
                          context_.getRoot().get());
}

void TabClosing::answered(const Text& id, bool closesAll, int answer)
{
    const IRef<GridContext> sheet = context_.getContext(id);
    // NO closes and drops the changes. A cancelled question matches neither test, so the tab stays
    // and no further one is closed.
    if (answer == Answer::NO)
        close(id, closesAll, true);
    if (answer != Answer::YES || !sheet)
        return;
    // Only the sheet in front can be saved. The answer to that closes it.
    if (TabbedPane* tabs = context_.tabPane())
        tabs->setSelectedID(id);
    context_.closeAllAfter(closesAll ? id : Text());
    if (sheet->getType() != AbstractGridPane::VSMODE) {
        const auto save = make<SaveAction>(&context_, true, false);
        save->setEvtFlag(false);
        return save->actionPerformed();
    }
    const auto save = make<SaveVSAction>(&context_, true, false);
    save->setEvtFlag(false);
    save->actionPerformed();
}

void TabClosing::close(const Text& id, bool closesAll, bool dropsChanges)
{
    // Comes first, because closePane compares this id with that of the pane it has closed.
    context_.closeAllAfter(closesAll ? id : Text());
    context_.closePane(id, {}, dropsChanges);
}

}  // namespace fl
