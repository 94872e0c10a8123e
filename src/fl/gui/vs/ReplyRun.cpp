#include "fl/gui/vs/ReplyRun.h"

#include "fl/ZandleConstants.h"
#include "fl/control/vs/command/SessionCommands.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/ws/command/MessageCommand.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/command/ChartCommands.h"
#include "fl/util/ItemList.h"

namespace fl {

ReplyRun::ReplyRun(ExploreViewContext& context, AssetWebHandler& request)
    : context_(context), request_(request)
{
    root_->setCallback([this](const Ref<AssetCommand>& command) { take(command); });
}

bool ReplyRun::run()
{
    bool isRead = false;
    platform::guarded([&] {
        isRead = request_.isBinaryEvent() ? root_->parseData(*request_.getResData())
                                          : root_->parseXML(request_.getResBody().firstElement());
    });
    return isRead;
}

bool ReplyRun::asksForRefresh() const
{
    const auto* click = as<OnClickEvent>(request_.getEvent());
    return click && !isRefreshedAnyway_ && (isRefreshAsked_ || click->getFlag(u"autoRefresh"));
}

void ReplyRun::take(const Ref<AssetCommand>& command)
{
    // Commands aren't kept once they have had their turn, since an answer may hold many thousands of them.
    hadCommands_ = true;
    root_->removeCommand(root_->getCommandCount() - 1);

    if (const auto* property = as<PropertyDataCommand>(command)) {
        const Ref<ItemList> items = property->getData().object<ItemList>();
        if (items && items->size() > 0)
            isRefreshAsked_ = items->getItem(0) == Value(u"autoRefresh");
    }
    if (auto* area = as<SetChartAreaCommand>(command); area && as<GetChartAreaEvent>(request_.getEvent()))
        area->setAsked();
    // What names no sheet of its own, such as a question, is about the one that asked.
    if (!as<GridCommand>(command) && !command->getText(u"__ID__") && request_.isGridEvent())
        command->putObject(u"__ID__", request_.getID());
    context_.executeCommand(command, request_.getObserver());

    const auto* message = as<MessageCommand>(command);
    goesOn_ |= as<ContinueCommand>(command) || (message && message->goesOn());
    hasOthers_ |= !message;
    if (!message)
        return;
    for (const Ref<AssetEvent>& event : message->getEvents()) {
        if (!as<OnClickEvent>(event))
            continue;
        isRefreshedAnyway_ = event->getFlag(u"isConfirmEvent");
        // The click asks for the refresh itself when it goes out again.
        if (isRefreshAsked_)
            event->putFlag(u"autoRefresh", true);
    }
    const bool isError = message->getNumber(u"level") == ZandleConstants::ERROR;
    isRefreshedAnyway_ |= isError;
    hasFailed_ |= isError;
}

}  // namespace fl
