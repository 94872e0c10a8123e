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

    // False when the reply is damaged. What came before the damage was carried out.
    bool run();
    // The command that the others came in, without them; it tells the undo points of the sheet.
    const AssetCommand& root() const { return *root_; }
    bool hadCommands() const { return hadCommands_; }
    // Whether the event was a click that a refresh of the viewsheet is to follow; also when there was no
    // answer.
    bool asksForRefresh() const;
    // Whether the event isn't done yet: the server has put a question to the user, or wants to be asked
    // again.
    bool goesOn() const { return goesOn_; }

private:
    void take(const Ref<AssetCommand>& command);

    ExploreViewContext& context_;
    AssetWebHandler& request_;
    Ref<AssetCommand> root_ = make<AssetCommand>();
    bool hadCommands_ = false;
    bool isRefreshAsked_ = false;
    bool goesOn_ = false;
    // Whether the server asks the user about the click first.
    bool isConfirmed_ = false;
};

}  // namespace fl
