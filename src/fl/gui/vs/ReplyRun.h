#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/control/AssetWebHandler.h"

namespace fl {

class ExploreViewContext;

// Reads one successful reply and carries its commands out, each before the next one is read.
class ReplyRun
{
public:
    ReplyRun(ExploreViewContext& context, AssetWebHandler& request);

    // False when the reply is damaged. The commands before the damage have been carried out.
    bool run();
    // The command that contained all others. It is empty by now, but still has the undo points of the sheet.
    const AssetCommand& root() const { return *root_; }
    bool hadCommands() const { return hadCommands_; }
    // Whether the event was a click after which the viewsheet has to be refreshed. This is also known when
    // there was no answer.
    bool asksForRefresh() const;
    // Whether the event isn't finished yet, since the server has asked the user a question or wants to be
    // asked again.
    bool goesOn() const { return goesOn_; }
    // Whether the server has said that it failed, and has sent nothing else.
    bool isRefusal() const { return hasFailed_ && !hasOthers_; }

private:
    void take(const Ref<AssetCommand>& command);

    ExploreViewContext& context_;
    AssetWebHandler& request_;
    Ref<AssetCommand> root_ = make<AssetCommand>();
    bool hadCommands_ = false;
    bool isRefreshAsked_ = false;
    bool goesOn_ = false;
    bool hasFailed_ = false;
    bool hasOthers_ = false;
    // Whether the refresh has another occasion: the server first asks the user about the click, or it has
    // failed, and what fails brings a refresh by itself.
    bool isRefreshedAnyway_ = false;
};

}  // namespace fl
