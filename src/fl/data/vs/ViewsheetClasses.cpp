#include "fl/data/vs/ViewsheetClasses.h"

#include "fl/Class2.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/ColumnSelectionInfo.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/DataVSAssemblyInfo.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/format/BorderColors.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/input/ListData.h"
#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"
#include "fl/data/vs/input/NumericRangeVSAssemblyInfo.h"
#include "fl/data/vs/input/SubmitVSAssemblyInfo.h"
#include "fl/data/vs/input/TextInputVSAssemblyInfo.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/data/vs/output/ImageVSAssemblyInfo.h"
#include "fl/data/vs/output/RangeOutputVSAssemblyInfo.h"
#include "fl/data/vs/output/ShapeVSAssemblyInfo.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/data/vs/selection/TimeInfo.h"
#include "fl/data/vs/selection/TimeSliderVSAssemblyInfo.h"
#include "fl/data/vs/table/CalcTableVSAssemblyInfo.h"
#include "fl/data/vs/table/CalculateRef.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/FormRef.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSCube.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/info/BeanPropertyDef.h"

namespace fl {

namespace {

// Border colours travel as a pattern inside a format, but their class has a name like any other.
class BorderColorsObject : public Object, public BorderColors
{
    CLASS_NAME(BorderColorsObject, Object, "quorvane.fl.data.vs.BorderColors",
               "quorvane.uql.viewsheet.BorderColors")
};

}  // namespace

void registerViewsheetClasses()
{
    Class2::addClass<AnnotationLineVSAssemblyInfo>();
    Class2::addClass<AnnotationRectangleVSAssemblyInfo>();
    Class2::addClass<AnnotationVSAssemblyInfo>();
    Class2::addClass<BeanPropertyDef>();
    Class2::addClass<BindingInfo>();
    Class2::addClass<BooleanColumnOption>();
    Class2::addClass<CalcTableVSAssemblyInfo>();
    Class2::addClass<CalculateRef>();
    Class2::addClass<BorderColorsObject>();
    Class2::addClass<CalendarVSAssemblyInfo>();
    Class2::addClass<CellRef>();
    Class2::addClass<CheckBoxVSAssemblyInfo>();
    Class2::addClass<ColumnOption>();
    Class2::addClass<ColumnSelectionInfo>();
    Class2::addClass<ComboBoxColumnOption>();
    Class2::addClass<ComboBoxVSAssemblyInfo>();
    Class2::addClass<CompositeSelectionValue>();
    Class2::addClass<CompositeTimeInfo>();
    Class2::addClass<ContainerVSAssemblyInfo>();
    Class2::addClass<CrosstabVSAssemblyInfo>();
    Class2::addClass<CurrentSelectionVSAssemblyInfo>();
    Class2::addClass<CylinderVSAssemblyInfo>();
    Class2::addClass<DataVSAssemblyInfo>();
    Class2::addClass<DateColumnOption>();
    Class2::addClass<EmbeddedTableVSAssemblyInfo>();
    Class2::addClass<FileFormatInfo>();
    Class2::addClass<FloatColumnOption>();
    Class2::addClass<FormRef>();
    Class2::addClass<FormatInfo>();
    Class2::addClass<GaugeVSAssemblyInfo>();
    Class2::addClass<GroupContainerVSAssemblyInfo>();
    Class2::addClass<ImageVSAssemblyInfo>();
    Class2::addClass<InputVSAssemblyInfo>();
    Class2::addClass<IntegerColumnOption>();
    Class2::addClass<LayoutInfo>();
    Class2::addClass<LineVSAssemblyInfo>();
    Class2::addClass<ListBindingInfo>();
    Class2::addClass<ListData>();
    Class2::addClass<ListInputVSAssemblyInfo>();
    Class2::addClass<NumericRangeVSAssemblyInfo>();
    Class2::addClass<OutputVSAssemblyInfo>();
    Class2::addClass<OvalVSAssemblyInfo>();
    Class2::addClass<PasswordColumnOption>();
    Class2::addClass<RadioButtonVSAssemblyInfo>();
    Class2::addClass<RectangleVSAssemblyInfo>();
    Class2::addClass<ScalarBindingInfo>();
    Class2::addClass<SelectionList>();
    Class2::addClass<SelectionListVSAssemblyInfo>();
    Class2::addClass<SelectionTreeVSAssemblyInfo>();
    Class2::addClass<SelectionVSAssemblyInfo>();
    Class2::addClass<SelectionValue>();
    Class2::addClass<SingleTimeInfo>();
    Class2::addClass<SliderVSAssemblyInfo>();
    Class2::addClass<SlidingScaleVSAssemblyInfo>();
    Class2::addClass<SpinnerVSAssemblyInfo>();
    Class2::addClass<SubmitVSAssemblyInfo>();
    Class2::addClass<TabVSAssemblyInfo>();
    Class2::addClass<TableDataVSAssemblyInfo>();
    Class2::addClass<TableVSAssemblyInfo>();
    Class2::addClass<TextColumnOption>();
    Class2::addClass<TextInputVSAssemblyInfo>();
    Class2::addClass<TextVSAssemblyInfo>();
    Class2::addClass<ThermometerVSAssemblyInfo>();
    Class2::addClass<TimeInfo>();
    Class2::addClass<TimeSliderVSAssemblyInfo>();
    Class2::addClass<UploadVSAssemblyInfo>();
    Class2::addClass<VSAggregateRef>();
    Class2::addClass<VSAssemblyInfo>();
    Class2::addClass<VSAssemblyLayout>();
    Class2::addClass<VSBookmarkInfo>();
    Class2::addClass<VSCSSFormat>();
    Class2::addClass<VSCompositeFormat>();
    Class2::addClass<VSCrosstabInfo>();
    Class2::addClass<VSCube>();
    Class2::addClass<VSDimension>();
    Class2::addClass<VSDimensionMember>();
    Class2::addClass<VSDimensionRef>();
    Class2::addClass<VSEditableAssemblyLayout>();
    Class2::addClass<VSFormat>();
    Class2::addClass<VSMeasure>();
    Class2::addClass<VSTableLens>();
    Class2::addClass<VSValue>();
    Class2::addClass<ViewsheetInfo>();
    Class2::addClass<ViewsheetVSAssemblyInfo>();
}

}  // namespace fl
