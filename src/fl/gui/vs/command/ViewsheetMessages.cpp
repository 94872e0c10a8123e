#include "fl/gui/vs/command/ViewsheetMessages.h"

#include "fl/Classes.h"
#include "fl/control/vs/command/BindingCommands.h"
#include "fl/control/vs/command/ChartBindingCommands.h"
#include "fl/control/vs/command/ObjectCommands.h"
#include "fl/control/vs/command/SessionCommands.h"
#include "fl/control/vs/command/SharingCommands.h"
#include "fl/control/vs/command/SheetCommands.h"
#include "fl/control/vs/command/TrapCommands.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/control/vs/event/ChartBindingEvents.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/MultiEvent.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/control/vs/event/SessionEvents.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/control/vs/event/TrapEvents.h"
#include "fl/gui/vs/command/ChartCommands.h"
#include "fl/gui/vs/command/PaneCommands.h"
#include "fl/gui/vs/command/TableCommands.h"
#include "fl/gui/vs/event/PaneEvents.h"

namespace fl {

void registerViewerMessages()
{
    addClasses<AddVSObjectCommand, ApplyBuildInCalcsCommand, CancelledCommand, CheckDateFormatCommand,
               CheckFormDataCommand, CheckNotHitMVCommand, CheckTrapCommand, CollectConnectionParamsCommand,
               CollectParametersCommand, EditTableCellsCommand, LoadFaceIDsCommand, LoadTableLensCommand,
               PendingCommand, PropertyDataCommand, RefreshEmailCommand, RefreshRepositoryTreeCommand,
               RefreshVSDateRangeCommand, RefreshVSObjectCommand, RemoveVSObjectCommand, SetChartAreaCommand,
               SetDevicesCommand, SetHyperLinkInfoCommand, SetLayoutInfoCommand, SetVSTreeGrayFieldsCommand,
               SetViewsheetInfoCommand, SetWSTreeModelCommand, VSConditionTrapCommand, VSTrapMessageCommand,
               ViewsheetCommand>();
    Class2::addClass("quorvane.analytic.composition.command.GetPreviousURLCommand",
                     PropertyDataCommand::kClass);

    addClasses<AddAnnotationEvent, CancelEvent, CheckMVEvent, CollectConnectionParamsEvent,
               CollectConnectionParamsOverEvent, CollectParametersOverEvent, DrillEvent, ExportVSEvent,
               GetHyperLinkInfoEvent, GetVSConditionGrayFieldsEvent, LoadFaceIDsEvent,
               ModifyAggregateFieldEvent, ModifyCalculateFieldEvent, OnClickEvent, OpenViewsheetEvent,
               RefreshAssemblyEvent, RefreshRepositoryTreeEvent, RefreshVSDateRangeEvent,
               ResetParametersEvent, SetViewsheetInfoEvent, SetWSTreeModelEvent, VSConditionTrapEvent,
               VSRefreshEvent>();
}

void registerObjectMessages()
{
    addClasses<AddAnnotationCommand, BrowseDimensionDataCommand, CheckVSScriptCommand, CloseViewsheetCommand,
               ExportVSCommand, GetBookmarksCommand, GetChartColumnsCommand, GetColumnSelectionCommand,
               GetCrosstabTreeModelCommand, GetIdentitiesModelCommand, GetOutputTablesCommand,
               GetPredefinedNamedGroupCommand, GetSelectionMoreCommand, GetSelectionNodesCommand,
               GetVSScriptableCommand, GetWritebackPendingCommand, HighlightCommand,
               LoadTableLensCountCommand, RefreshAggregateInfoCommand, RefreshChartAestheticCommand,
               RefreshChartDataCommand, RefreshChartTreeCommand, ResetDataIndexCommand,
               ResizeDetailPaneCommand, SetChartHelperInfoCommand, SetColorPalettesCommand, SetGeoDataCommand,
               SetLayerIndexCommand, SetLikelyFeaturesCommand, SetMappingDataCommand, SetVSEmbedCommand,
               ShowDataTipCommand, SimpleVSCommand, VSCalcTableTrapCommand, VSChartTrapCommand,
               VSCrosstabTrapCommand, VSTableTrapCommand>();

    addClasses<ApplySelectionListEvent, ApplyVSAssemblyInfoEvent, BrowseDimensionDataEvent,
               ChangeCSComponentStatusEvent, ChangeChartDataEvent, ChangeGeographicEvent,
               ChangeLayerIndexEvent, ChangeMapLayerEvent, ChangeMapTypeEvent, ChangeTabStateEvent,
               CheckNotHitMVEvent, CheckVSScriptEvent, CloseViewsheetEvent, EditBookmarkEvent,
               EditEmbeddedTableEvent, EditFormTableEvent, EditPropertyOverEvent, EmailEvent, ExportVSEvent,
               GetBookmarksEvent, GetBuildInCalcsEvent, GetChartAreaEvent, GetChartColumnsEvent,
               GetChartGrayFieldsEvent, GetChartHelperInfoEvent, GetColorPalettesEvent, GetGeoDataEvent,
               GetIdentitiesModelEvent, GetLikelyFeaturesEvent, GetMappingDataEvent, GetMappingStatusEvent,
               GetOutputTablesEvent, GetVSScriptableEvent, GetVSTreeGrayFieldsEvent, LoadTableLensCountEvent,
               LoadTableLensEvent, MultiEvent, RefreshChartTreeEvent, RefreshEmailEvent, SaveScheduleEvent,
               SetColumnWidthsEvent, SimpleVSEvent, SortVSColumnEvent, SwapXYBindingEvent,
               VSCalcTableTrapEvent, VSCrosstabTrapEvent, VSRedoEvent, VSSortingTrapEvent, VSTableTrapEvent,
               VSUndoEvent>();
}

void registerDesignerMessages()
{
    addClasses<ChangeLockCommand, CheckDateFormatCommand, CheckFormDataCommand, CheckRowColGroupCommand,
               CheckTrapCommand, GetColumnsCommand, GetComponentCommand, GetDependingVSAssemblyCommand,
               GetIdentitiesModelCommand, GetImageTreeModelCommand, GetReportParametersCommand,
               GetRowSelectionCommand, GetScheduleCyclesCommand, GetTableStyleCommand, GetTablesCommand,
               GetVSTreeModelCommand, GetWritebackPendingCommand, GetXEmbeddedTableCommand,
               LoadInfoDictionaryCommand, PresenterCommand, PropertyDataCommand, RefreshVSDateRangeCommand,
               RemoveVSObjectCommand, RenameVSObjectCommand, ResizeVSGridCommand, SetHyperLinkInfoCommand,
               VSConditionTrapCommand>();

    addClasses<ChangeFormatEvent, ChangeLockEvent, ChangeVSTabEvent, CheckRowColGroupEvent,
               CopyVSAssemblyEvent, CreateExpressionMeasureEvent, DeleteUploadedImageEvent, DragVSAssetEvent,
               GetColumnSelectionEvent, GetColumnsEvent, GetColumnsForConditionListEvent,
               GetCrosstabTreeModelEvent, GetDependingVSAssemblyEvent, GetHyperLinkInfoEvent,
               GetIdentitiesModelEvent, GetImageTreeModelEvent, GetReportParametersEvent,
               GetRowSelectionEvent, GetScheduleCyclesEvent, GetSelectionMoreEvent, GetSelectionNodesEvent,
               GetTableStyleEvent, GetTablesEvent, GetVSConditionGrayFieldsEvent, GetVSTreeModelEvent,
               GetWritebackPendingEvent, GetXEmbeddedTableEvent, GroupVSAssemblyEvent, MoveVSAssemblyEvent,
               NewTextEvent, NewViewsheetEvent, PresenterEvent, PreviewViewsheetEvent,
               RefreshVSDateRangeEvent, RemoveVSAssemblyEvent, RenameVSAssemblyEvent,
               ResetAestheticMappingEvent, ResetConfirmEvent, ResizeLineVSAssemblyEvent,
               ResizeVSAssemblyEvent, ResizeViewsheetEvent, SaveViewsheetEvent, SetPrimaryVSAssemblyEvent,
               VSConditionTrapEvent, VSCopyAndColocateEvent, VSLayoutEvent>();
}

}  // namespace fl
