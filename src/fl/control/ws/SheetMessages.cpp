/*
 * Registers the classes of worksheet messages in three groups, each by its own function. Classes
 * are passed to addClasses as template arguments, so a renamed or deleted class stops the build
 * instead of going missing at run time. The functions don't call one another and no class stands
 * in two groups, so a program that needs several groups has to call each function itself. A new
 * message belongs in the group of the smallest program that receives it.
 */
#include "fl/control/ws/SheetMessages.h"

#include "fl/Classes.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/DateRangeProvider.h"
#include "fl/control/ws/QueryNode.h"
#include "fl/control/ws/command/AnswerCommands.h"
#include "fl/control/ws/command/AssemblyCommands.h"
#include "fl/control/ws/command/DialogCommands.h"
#include "fl/control/ws/command/InitGridCommand.h"
#include "fl/control/ws/command/MessageCommand.h"
#include "fl/control/ws/command/ReloadSheetCommand.h"
#include "fl/control/ws/command/TableDataCommands.h"
#include "fl/control/ws/command/TreeCommands.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/control/ws/event/ConditionEvents.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/JoinEvents.h"
#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/util/ItemList.h"
#include "fl/util/ItemMap.h"

namespace fl {

void registerSheetMessages()
{
    // These are not commands or events but objects that messages can carry. DateRangeProvider in
    // turn creates the members of its lists by class, and leaves out those that nobody registered,
    // so their classes need registering too.
    addClasses<AssetContainer, ItemList, ItemMap, AssetTreeModel, DateRangeProvider, QueryNode>();

    // RefreshTreeCommand2 is a class of its own beside RefreshTreeCommand, which only
    // registerComposerMessages adds. Mind the digit when moving either.
    addClasses<AssetCommand, BrowseDataCommand, ContinueCommand, InitGridCommand, MessageCommand,
               RefreshAssemblyTreeCommand, RefreshTreeCommand2, ReloadSheetCommand, WSTrapMessageCommand>();

    addClasses<AssetEvent, BrowseDataEvent, ConditionTrapEvent, GetConditionGrayFieldsEvent>();
}

// Adds commands only. The events LoadTableDataEvent and LoadTableDataCountEvent are registered
// with the composer's, although the commands of like name are here.
void registerDetailMessages()
{
    addClasses<AddWSObjectCommand, LoadTableDataCommand, LoadTableDataCountCommand, RefreshWSObjectCommand,
               ResizeGridCommand>();
}

void registerComposerMessages()
{
    // The five commands of registerDetailMessages are not repeated here, so calling this function
    // alone leaves them unregistered.
    addClasses<CheckMergeableCommand, CheckModelTrapOverCommand, CloseWorksheetCommand,
               CollectConnectionVariablesCommand, CollectVariablesCommand, ConditionTrapCommand,
               EditAggregateCommand, EditConditionCommand, EditDateRangeCommand, EditExpressionCommand,
               EditGroupingCommand, EditJoinTypeCommand, EditRangeColumnCommand, EditSQLQueryCommand,
               EditSortInfoCommand, EditTablePropertyCommand, EditVariableCommand, GetCSVInfoCommand,
               GetCSVPreviewCommand, GetSQLStringCommand, GetTableColumnsCommand, InitTableDataCommand,
               MoveWSObjectCommand, PlanRemoveWSObjectCommand, PreviewTableCommand, PropertyCommand,
               RefreshAttributesCommand, RefreshDateRangeCommand, RefreshTreeCommand, RemoveWSObjectCommand,
               RenameWSObjectCommand, ResetSheetCommand, SearchTreeCommand, SetWorksheetInfoCommand,
               ShowPlanCommand, WorksheetCommand>();

    // Names stand in character order, capitals before small letters, which puts EditSQLQueryEvent
    // ahead of EditSortInfoEvent; keeping to it makes a duplicate easy to spot. A name with Over
    // is a separate class, not a variant of the shorter one: EditConditionEvent and
    // EditConditionOverEvent are both listed, while EditExpressionOverEvent has no such partner in
    // this list.
    addClasses<
        AddAssetEvent, AddFolderEvent, AddTimeCaseEvent, ChangeAssetEvent, ChangeDependencyEvent,
        CheckMergeableEvent, CheckModelTrapEvent, CloseWorksheetEvent, CollectVariablesOverEvent,
        ConcatenateTableEvent, ContinueEvent, ConvertEmbeddedEvent, CopyAssemblyEvent, DeleteColumnEvent,
        DeleteDataEvent, DeleteDependencyEvent, DeleteJoinConnectorEvent, DeleteSubTableEvent, DragAssetEvent,
        DragColumnsEvent, EditAggregateEvent, EditAggregateOverEvent, EditColumnTypeOverEvent,
        EditConcatenationTypeOverEvent, EditConditionEvent, EditConditionOverEvent, EditDateRangeEvent,
        EditExpressionOverEvent, EditGroupingEvent, EditGroupingOverEvent, EditInnerJoinOverEvent,
        EditJoinTypeEvent, EditJoinTypeOverEvent, EditSQLQueryEvent, EditSQLQueryOverEvent, EditSortInfoEvent,
        EditSortInfoOverEvent, EditTableDataOptionEvent, EditTableDataOverEvent, EditTablePropertyOverEvent,
        EditVariableEvent, EditVariableOverEvent, ExportWSTableEvent, GetCSVInfoEvent, GetCSVPreviewEvent,
        GetGroupingAttributesEvent, GetSQLStringEvent, GetTableColumnsEvent, IconizeAssemblyEvent,
        ImportCSVOverEvent, InsertColumnsEvent, InsertDataEvent, JoinTableEvent, LayoutEvent,
        LoadTableDataCountEvent, LoadTableDataEvent, MergeConditionEvent, MergeCrossEvent,
        MergejoinTableEvent, MirrorAssemblyEvent, MoveAssemblyEvent, NameConditionEvent,
        NewEmbeddedTableEvent, NewExpressionEvent, NewValueRangeEvent, NewWorkSheetEvent, OpenWorksheetEvent,
        PreviewPageEvent, PreviewTableEvent, RedoEvent, RefreshDataSourceTreeEvent, RefreshDateRangeEvent,
        RefreshTreeEvent, RefreshTreeEvent2, RemoveAssemblyEvent, RemoveAssetEvent, RenameAssemblyEvent,
        RenameAssetEvent, RenameColumnEvent, ResetVariablesEvent, ResizeAssemblyEvent, ResizeColumnEvent,
        ResizeWorksheetEvent, RotateTableEvent, SaveWorksheetEvent, SearchTreeEvent, SetColumnIndexEvent,
        SetColumnVisibleEvent, SetPrimaryAssemblyEvent, SetTableDataModeEvent, SetTableHierarchicalEvent,
        SetTableViewModeEvent, SetUpdateModeEvent, SetWorksheetInfoEvent, ShowExpressionEvent, ShowPlanEvent,
        SortColumnEvent, StartTimeCaseEvent, TouchAssetEvent, UndoEvent, UnpivotTableEvent,
        UpdateMirrorEvent>();
}

}  // namespace fl
