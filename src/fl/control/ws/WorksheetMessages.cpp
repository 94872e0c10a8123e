/*
 * Registers the worksheet's message classes, events and commands alike, in two separate groups.
 * Neither function calls the other and no class stands in both, so a program that needs the whole
 * set has to call both. Classes are named here one by one as template arguments, without creating
 * a message. A new event or command therefore needs a line of its own in one of the two functions.
 */
#include "fl/control/ws/WorksheetMessages.h"

#include "fl/Class2.h"
#include "fl/control/ws/command/AnswerCommands.h"
#include "fl/control/ws/command/AssemblyCommands.h"
#include "fl/control/ws/command/DialogCommands.h"
#include "fl/control/ws/command/TableDataCommands.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/JoinEvents.h"
#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"

namespace fl {

// The small set consists of commands alone. They deliver table data, add or refresh an object and
// resize the grid, and registerWorksheetMessages does not repeat them. Moving one of them to the
// other function would take it away from a caller that registers only this set.
void registerDetailMessages()
{
    Class2::addClass<LoadTableDataCommand>();
    Class2::addClass<LoadTableDataCountCommand>();
    Class2::addClass<AddWSObjectCommand>();
    Class2::addClass<RefreshWSObjectCommand>();
    Class2::addClass<ResizeGridCommand>();
}

// Calling this alone leaves out the five commands of registerDetailMessages, among them
// AddWSObjectCommand and RefreshWSObjectCommand, although their siblings for removing, renaming
// and moving are here.
void registerWorksheetMessages()
{
    // The base class is a message in its own right: it is not abstract, and executing it on a
    // worksheet does nothing.
    Class2::addClass<WorksheetCommand>();
    Class2::addClass<LoadTableDataEvent>();

    // The commands named after this event and the one above, LoadTableDataCountCommand and
    // LoadTableDataCommand, are in the other function.
    Class2::addClass<LoadTableDataCountEvent>();
    Class2::addClass<PreviewTableEvent>();
    Class2::addClass<PreviewPageEvent>();
    Class2::addClass<SortColumnEvent>();
    Class2::addClass<SetColumnVisibleEvent>();
    Class2::addClass<ExportWSTableEvent>();
    Class2::addClass<CloseWorksheetEvent>();

    Class2::addClass<NewEmbeddedTableEvent>();
    Class2::addClass<CopyAssemblyEvent>();
    Class2::addClass<DragAssetEvent>();
    Class2::addClass<MirrorAssemblyEvent>();
    Class2::addClass<RotateTableEvent>();
    Class2::addClass<UnpivotTableEvent>();
    Class2::addClass<ConvertEmbeddedEvent>();
    // PlanRemoveWSObjectCommand creates this event itself and fires it at the sheet, so the
    // command further down depends on this class.
    Class2::addClass<RemoveAssemblyEvent>();
    Class2::addClass<RenameAssemblyEvent>();
    Class2::addClass<IconizeAssemblyEvent>();
    Class2::addClass<MoveAssemblyEvent>();
    Class2::addClass<ResizeAssemblyEvent>();
    Class2::addClass<ResizeWorksheetEvent>();
    Class2::addClass<ChangeDependencyEvent>();
    Class2::addClass<DeleteDependencyEvent>();
    Class2::addClass<LayoutEvent>();
    Class2::addClass<SetPrimaryAssemblyEvent>();
    Class2::addClass<SetUpdateModeEvent>();
    Class2::addClass<UpdateMirrorEvent>();

    Class2::addClass<InsertColumnsEvent>();
    Class2::addClass<DeleteColumnEvent>();
    Class2::addClass<RenameColumnEvent>();
    Class2::addClass<ResizeColumnEvent>();
    Class2::addClass<SetColumnIndexEvent>();
    Class2::addClass<DragColumnsEvent>();
    Class2::addClass<NewExpressionEvent>();
    Class2::addClass<ShowExpressionEvent>();
    Class2::addClass<EditExpressionOverEvent>();
    // Several events share the stem of their name with a command below, as here with
    // CheckMergeableCommand. The two are separate classes, and each needs its own line.
    Class2::addClass<CheckMergeableEvent>();
    Class2::addClass<NewValueRangeEvent>();
    Class2::addClass<EditTableDataOptionEvent>();
    Class2::addClass<EditColumnTypeOverEvent>();
    Class2::addClass<EditTableDataOverEvent>();
    Class2::addClass<InsertDataEvent>();
    Class2::addClass<DeleteDataEvent>();

    Class2::addClass<JoinTableEvent>();
    Class2::addClass<MergejoinTableEvent>();
    Class2::addClass<MergeCrossEvent>();
    Class2::addClass<ConcatenateTableEvent>();
    Class2::addClass<MergeConditionEvent>();
    Class2::addClass<EditJoinTypeEvent>();
    Class2::addClass<EditJoinTypeOverEvent>();
    Class2::addClass<EditInnerJoinOverEvent>();
    Class2::addClass<EditConcatenationTypeOverEvent>();
    Class2::addClass<DeleteJoinConnectorEvent>();
    Class2::addClass<DeleteSubTableEvent>();

    Class2::addClass<EditConditionEvent>();
    Class2::addClass<EditGroupingEvent>();
    Class2::addClass<EditAggregateEvent>();
    Class2::addClass<EditSortInfoEvent>();
    Class2::addClass<EditVariableEvent>();
    Class2::addClass<EditSQLQueryEvent>();
    Class2::addClass<EditDateRangeEvent>();
    Class2::addClass<ShowPlanEvent>();
    Class2::addClass<EditConditionOverEvent>();
    Class2::addClass<EditGroupingOverEvent>();
    Class2::addClass<EditAggregateOverEvent>();
    Class2::addClass<EditSortInfoOverEvent>();
    Class2::addClass<EditVariableOverEvent>();
    Class2::addClass<EditSQLQueryOverEvent>();
    Class2::addClass<EditTablePropertyOverEvent>();
    Class2::addClass<ImportCSVOverEvent>();
    Class2::addClass<NameConditionEvent>();
    Class2::addClass<GetGroupingAttributesEvent>();
    Class2::addClass<CheckModelTrapEvent>();
    Class2::addClass<GetSQLStringEvent>();
    Class2::addClass<GetCSVInfoEvent>();
    Class2::addClass<GetCSVPreviewEvent>();

    Class2::addClass<SaveWorksheetEvent>();
    Class2::addClass<SetWorksheetInfoEvent>();
    Class2::addClass<UndoEvent>();
    Class2::addClass<RedoEvent>();
    Class2::addClass<ResetVariablesEvent>();
    Class2::addClass<RefreshDateRangeEvent>();
    Class2::addClass<StartTimeCaseEvent>();
    Class2::addClass<AddTimeCaseEvent>();
    Class2::addClass<SetTableDataModeEvent>();
    Class2::addClass<SetTableHierarchicalEvent>();
    Class2::addClass<SetTableViewModeEvent>();

    // From here on the list holds commands, which act on a sheet or carry data for it.
    Class2::addClass<PreviewTableCommand>();
    Class2::addClass<InitTableDataCommand>();

    // These are the commands on worksheet objects and on the sheet as a whole, less the three that
    // registerDetailMessages takes.
    Class2::addClass<RemoveWSObjectCommand>();
    Class2::addClass<RenameWSObjectCommand>();
    Class2::addClass<MoveWSObjectCommand>();
    Class2::addClass<SetWorksheetInfoCommand>();
    Class2::addClass<CloseWorksheetCommand>();
    Class2::addClass<PlanRemoveWSObjectCommand>();
    Class2::addClass<RefreshDateRangeCommand>();

    // The next seven leave execute as the empty default. Their content is fetched through getData,
    // so registering them is not enough to make anything happen on the sheet.
    Class2::addClass<CheckMergeableCommand>();
    Class2::addClass<GetSQLStringCommand>();
    Class2::addClass<RefreshAttributesCommand>();
    Class2::addClass<GetCSVPreviewCommand>();
    Class2::addClass<ConditionTrapCommand>();
    Class2::addClass<CheckModelTrapOverCommand>();
    Class2::addClass<GetCSVInfoCommand>();

    // Each of the remaining twelve overrides execute and calls the worksheet to show something,
    // mostly a dialog for editing.
    Class2::addClass<EditVariableCommand>();
    Class2::addClass<EditTablePropertyCommand>();
    Class2::addClass<EditSQLQueryCommand>();
    Class2::addClass<EditExpressionCommand>();
    Class2::addClass<EditSortInfoCommand>();
    Class2::addClass<EditAggregateCommand>();
    Class2::addClass<EditRangeColumnCommand>();
    Class2::addClass<EditDateRangeCommand>();
    Class2::addClass<EditGroupingCommand>();
    Class2::addClass<EditJoinTypeCommand>();
    Class2::addClass<ShowPlanCommand>();
    Class2::addClass<EditConditionCommand>();
}

}  // namespace fl
