#include "fl/control/ws/SheetMessages.h"

#include "fl/Class2.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/DateRangeProvider.h"
#include "fl/control/ws/QueryNode.h"
#include "fl/control/ws/WorksheetMessages.h"
#include "fl/control/ws/command/InitGridCommand.h"
#include "fl/control/ws/command/MessageCommand.h"
#include "fl/control/ws/command/ReloadSheetCommand.h"
#include "fl/control/ws/command/TreeCommands.h"
#include "fl/control/ws/event/ConditionEvents.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/util/ItemList.h"
#include "fl/util/ItemMap.h"

namespace fl {

void registerSheetMessages()
{
    Class2::addClass<AssetCommand>();
    Class2::addClass<AssetContainer>();
    Class2::addClass<AssetEvent>();
    Class2::addClass<ItemList>();
    Class2::addClass<ItemMap>();

    Class2::addClass<AssetTreeModel>();
    Class2::addClass<DateRangeProvider>();
    Class2::addClass<QueryNode>();

    Class2::addClass<BrowseDataCommand>();
    Class2::addClass<ContinueCommand>();
    Class2::addClass<InitGridCommand>();
    Class2::addClass<MessageCommand>();
    Class2::addClass<RefreshAssemblyTreeCommand>();
    Class2::addClass<RefreshTreeCommand2>();
    Class2::addClass<ReloadSheetCommand>();
    Class2::addClass<WSTrapMessageCommand>();

    Class2::addClass<BrowseDataEvent>();
    Class2::addClass<ConditionTrapEvent>();
    Class2::addClass<GetConditionGrayFieldsEvent>();
}

void registerComposerMessages()
{
    Class2::addClass<CollectConnectionVariablesCommand>();
    Class2::addClass<CollectVariablesCommand>();
    Class2::addClass<GetTableColumnsCommand>();
    Class2::addClass<PropertyCommand>();
    Class2::addClass<RefreshTreeCommand>();
    Class2::addClass<ResetSheetCommand>();
    Class2::addClass<SearchTreeCommand>();

    Class2::addClass<AddAssetEvent>();
    Class2::addClass<AddFolderEvent>();
    Class2::addClass<ChangeAssetEvent>();
    Class2::addClass<CollectVariablesOverEvent>();
    Class2::addClass<ContinueEvent>();
    Class2::addClass<GetTableColumnsEvent>();
    Class2::addClass<NewWorkSheetEvent>();
    Class2::addClass<OpenWorksheetEvent>();
    Class2::addClass<RefreshDataSourceTreeEvent>();
    Class2::addClass<RefreshTreeEvent>();
    Class2::addClass<RefreshTreeEvent2>();
    Class2::addClass<RemoveAssetEvent>();
    Class2::addClass<RenameAssetEvent>();
    Class2::addClass<SearchTreeEvent>();
    Class2::addClass<TouchAssetEvent>();
    registerWorksheetMessages();
}

}  // namespace fl
