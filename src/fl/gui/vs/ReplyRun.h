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
    // The last command that all others came in; it tells the undo points of the sheet.
    const AssetCommand& root() const { return *root_; }
    // Whether a click is to be followed by a refresh of the viewsheet.
    bool asksForRefresh() const;

private:
    void take(const Ref<AssetCommand>& command);

    ExploreViewContext& context_;
    AssetWebHandler& request_;
    Ref<AssetCommand> root_ = make<AssetCommand>();
    bool isRefreshAsked_ = false;
    // The server asks the user about the click first.
    bool isConfirmed_ = false;
};

}  // namespace fl
