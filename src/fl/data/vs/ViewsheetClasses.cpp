/*
 * Registers the viewsheet classes in one call, so that an object can be found by the class name
 * the server uses for it. The headers above supply the full class definitions, and the template
 * argument list in registerViewsheetClasses() decides which of them are made known. Each name
 * comes from the class itself, through its CLASS_NAME, so nothing here repeats the server's names
 * except for border colours, which get a small named class of their own. The function keeps no
 * state in this file and returns nothing.
 */
#include "fl/data/vs/ViewsheetClasses.h"

#include "fl/Classes.h"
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
    // The registered name is what is written here, not the C++ identifier: the class is
    // BorderColorsObject in this file but "quorvane.uql.viewsheet.BorderColors" to the server.
    // Deriving from both bases joins the colours to an Object that can carry a name, and the
    // unnamed namespace keeps the helper out of reach of other sources.
    CLASS_NAME(BorderColorsObject, Object, "quorvane.fl.data.vs.BorderColors",
               "quorvane.uql.viewsheet.BorderColors")
};

}  // namespace

// Has to run before anything looks up one of these classes by its server name.
void registerViewsheetClasses()
{
    // The list is fixed at compile time. Including a header doesn't register its classes: a new
    // class needs both its header above and its name here. One header may bring several entries,
    // so the includes and the list don't match one to one. The order is roughly alphabetical, and
    // general classes such as VSAssemblyInfo are listed beside the special ones.
    addClasses<AnnotationLineVSAssemblyInfo, AnnotationRectangleVSAssemblyInfo, AnnotationVSAssemblyInfo,
               BeanPropertyDef, BindingInfo, BooleanColumnOption, CalcTableVSAssemblyInfo, CalculateRef,
               BorderColorsObject, CalendarVSAssemblyInfo, CellRef, CheckBoxVSAssemblyInfo, ColumnOption,
               ColumnSelectionInfo, ComboBoxColumnOption, ComboBoxVSAssemblyInfo, CompositeSelectionValue,
               CompositeTimeInfo, ContainerVSAssemblyInfo, CrosstabVSAssemblyInfo,
               CurrentSelectionVSAssemblyInfo, CylinderVSAssemblyInfo, DataVSAssemblyInfo, DateColumnOption,
               EmbeddedTableVSAssemblyInfo, FileFormatInfo, FloatColumnOption, FormRef, FormatInfo,
               GaugeVSAssemblyInfo, GroupContainerVSAssemblyInfo, ImageVSAssemblyInfo, InputVSAssemblyInfo,
               IntegerColumnOption, LayoutInfo, LineVSAssemblyInfo, ListBindingInfo, ListData,
               ListInputVSAssemblyInfo, NumericRangeVSAssemblyInfo, OutputVSAssemblyInfo, OvalVSAssemblyInfo,
               PasswordColumnOption, RadioButtonVSAssemblyInfo, RectangleVSAssemblyInfo, ScalarBindingInfo,
               SelectionList, SelectionListVSAssemblyInfo, SelectionTreeVSAssemblyInfo,
               SelectionVSAssemblyInfo, SelectionValue, SingleTimeInfo, SliderVSAssemblyInfo,
               SlidingScaleVSAssemblyInfo, SpinnerVSAssemblyInfo, SubmitVSAssemblyInfo, TabVSAssemblyInfo,
               TableDataVSAssemblyInfo, TableVSAssemblyInfo, TextColumnOption, TextInputVSAssemblyInfo,
               TextVSAssemblyInfo, ThermometerVSAssemblyInfo, TimeInfo, TimeSliderVSAssemblyInfo,
               UploadVSAssemblyInfo, VSAggregateRef, VSAssemblyInfo, VSAssemblyLayout, VSBookmarkInfo,
               VSCSSFormat, VSCompositeFormat, VSCrosstabInfo, VSCube, VSDimension, VSDimensionMember,
               VSDimensionRef, VSEditableAssemblyLayout, VSFormat, VSMeasure, VSTableLens, VSValue,
               ViewsheetInfo, ViewsheetVSAssemblyInfo>();
}

}  // namespace fl
