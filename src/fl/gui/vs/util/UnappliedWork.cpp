/*
 * Finds out whether a viewsheet still holds something its user would lose, and asks the server and
 * the user about it in turn. whenClosable runs the whole chain: a changed annotation is asked
 * about first, then pending changes must settle, then local unapplied work is looked for, and only
 * without any does checkForms ask the server. The steps are handed on as callbacks, so a caller
 * can't count on an answer before the function returns. A refusal or a failed change ends the
 * chain without calling `goOn`.
 */
#include "fl/gui/vs/util/UnappliedWork.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/vs/input/SubmitVSAssemblyInfo.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

void confirm(const Text& question, const Callback<>& agreed)
{
    AlertManager::confirm(ContextManager::getString(question), false, [agreed](int answer) {
        // Any other answer ends here, and the caller isn't told of it.
        if (answer == Answer::YES)
            agreed();
    });
}

}  // namespace

bool VSUtil::hasUnappliedWork(const EVPane* pane)
{
    const auto waits = [](const Ref<VSObject>& view) { return bool(view->unapplied()); };
    return pane && (pane->inputs().hasWork() || std::ranges::any_of(pane->getObjects(), waits) ||
                    std::ranges::any_of(pane->tips().views(), waits));
}

void VSUtil::whenServerHasAll(const EVPane& pane, const Callback<bool>& over)
{
    askWaitingChecks();
    SheetChanges* changes = pane.changes();
    // Without a SheetChanges there is nothing to wait for, so `over` gets true before this
    // returns.
    changes ? changes->whenSettled(over) : over(true);
}

void VSUtil::tellNotSent(const GridEvent& change, const EVPane* pane)
{
    if (!as<const OnClickEvent>(&change))
        return;
    const Text name = change.getText(u"name");
    const Ref<VSObject> view = pane ? pane->getObject(name) : nullptr;
    // Null without a pane, for a view that has gone and for one that is no submit button; the
    // message then shows the object's name.
    const auto* button = view ? view->infoAs<SubmitVSAssemblyInfo>() : nullptr;
    // The user reads first why.
    platform::nextFrame(
        [message = ContextManager::getString(u"This was not sent:") + u" " +
                   (button ? button->getLabelName() : name)] { AlertManager::alert(message); });
}

void VSUtil::checkForms(EVPane& pane, const Callback<bool>& checked)
{
    const auto answered = [&pane, checked](const Value& isPending) {
        if (isPending.flag())
            pane.noteEditedRows();
        checked(isPending.flag());
    };
    // The pane is read only once no pop-up is modal, so the result tells its state at that time,
    // not when the request failed.
    const auto unanswered = [&pane, checked] {
        // Nothing can be saved any more in a sheet that has ended.
        platform::PopUps::whenNoneIsModal(
            pane, {&pane, [&pane, checked] { checked(pane.hasHeartbeat() && pane.hasEditedRows()); }});
    };
    pane.fireAssetEvent(
        make<GetWritebackPendingEvent>(pane.getVSTableObjNames()),
        make<AnswerObserver>(ZandleConstants::DATA_MESSAGE, Callback<const Value&>(&pane, answered),
                             Callback<>(&pane, unanswered)));
}

void VSUtil::confirmLoss(const Callback<>& goOn)
{
    confirm(u"common.warnUnsavedChanges", goOn);
}

void VSUtil::whenClosable(EVPane& pane, const Callback<>& goOn)
{
    const auto ask = [&pane](const Text& question, const Callback<>& agreed) {
        // The question doesn't name its sheet.
        const Ref<AnalyzerContext> context = pane.getAnalyzerContext();
        // Brings the sheet to the front first if another is current.
        if (context && context->getCurrentContext().get() != &pane)
            context->setCurrentSheet(pane.getEntry());
        confirm(question, agreed);
    };
    const Callback<bool> checked(
        &pane, [=](bool wouldLose) { wouldLose ? ask(u"common.warnUnsavedChanges", goOn) : goOn(); });
    const Callback<bool> settled(&pane, [&pane, checked](bool allGotThrough) {
        if (!allGotThrough)
            return;
        // Waiting work already decides the answer, and without tables there is no form to ask
        // about, so both cases spare the request. With nothing waiting and no tables, `checked`
        // gets false and `goOn` runs at once.
        const bool isWaiting = hasUnappliedWork(&pane);
        if (isWaiting || pane.getVSTableObjNames()->isEmpty())
            checked(isWaiting);
        else
            checkForms(pane, checked);
    });
    const Callback<> settle(&pane, [&pane, settled] {
        if (SheetChanges* changes = pane.changes())
            changes->hasWork() ? changes->whenSettled(settled) : settled(true);
    });
    // Agreeing to lose the annotation only starts the next step, so a user with unapplied work as
    // well is asked a second time.
    pane.isAnnotationChanged() ? ask(u"viewer.viewsheet.bookmark.modified", settle) : settle();
}

}  // namespace fl
