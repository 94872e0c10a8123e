#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/control/vs/command/CommandData.h"

namespace fl {

// Its data is a list of four: an `ItemList` of `VSBookmarkInfo`, one with the name and the owner of the
// default bookmark, the text "getBookmarks", and the name for a new task.
class GetBookmarksCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetBookmarksCommand, AssetCommand, "quorvane.fl.control.vs.command.GetBookmarksCommand",
               "quorvane.analytic.composition.command.GetBookmarksCommand")
public:
    Value getData() const override
    {
        return listOf<Value>({getObject(u"bookmarks"), getObject(u"defaultBookmark"), u"getBookmarks",
                              getObject(u"taskName")});
    }
};

// An `ItemList` of `IdentityNode`.
class GetIdentitiesModelCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetIdentitiesModelCommand, AssetCommand,
               "quorvane.fl.control.vs.command.GetIdentitiesModelCommand",
               "quorvane.analytic.composition.command.GetIdentitiesModelCommand")
public:
    Value getData() const override { return recordOfKeys(*this, {u"list"}); }
};

class GetScheduleCyclesCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetScheduleCyclesCommand, AssetCommand,
               "quorvane.fl.control.vs.command.GetScheduleCyclesCommand",
               "quorvane.analytic.composition.command.GetScheduleCyclesCommand")
public:
    Value getData() const override { return getObject(u"cycles"); }
};

}  // namespace fl
