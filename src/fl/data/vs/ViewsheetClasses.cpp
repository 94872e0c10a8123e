#include "fl/data/vs/ViewsheetClasses.h"

#include "fl/Class2.h"
#include "fl/data/vs/AnnotationVSAssemblyInfo.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/CalendarVSAssemblyInfo.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/DataVSAssemblyInfo.h"
#include "fl/data/vs/FormatInfo.h"
#include "fl/data/vs/ImageVSAssemblyInfo.h"
#include "fl/data/vs/RangeOutputVSAssemblyInfo.h"
#include "fl/data/vs/SelectionList.h"
#include "fl/data/vs/SelectionListVSAssemblyInfo.h"
#include "fl/data/vs/SelectionValue.h"
#include "fl/data/vs/ShapeVSAssemblyInfo.h"
#include "fl/data/vs/SubmitVSAssemblyInfo.h"
#include "fl/data/vs/TextVSAssemblyInfo.h"
#include "fl/data/vs/TimeInfo.h"
#include "fl/data/vs/TimeSliderVSAssemblyInfo.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"

namespace fl {

void registerViewsheetClasses()
{
    Class2::addClass<AnnotationLineVSAssemblyInfo>();
    Class2::addClass<AnnotationRectangleVSAssemblyInfo>();
    Class2::addClass<AnnotationVSAssemblyInfo>();
    Class2::addClass<BindingInfo>();
    Class2::addClass<CalendarVSAssemblyInfo>();
    Class2::addClass<CompositeSelectionValue>();
    Class2::addClass<CompositeTimeInfo>();
    Class2::addClass<ContainerVSAssemblyInfo>();
    Class2::addClass<CurrentSelectionVSAssemblyInfo>();
    Class2::addClass<CylinderVSAssemblyInfo>();
    Class2::addClass<DataVSAssemblyInfo>();
    Class2::addClass<FormatInfo>();
    Class2::addClass<GaugeVSAssemblyInfo>();
    Class2::addClass<GroupContainerVSAssemblyInfo>();
    Class2::addClass<ImageVSAssemblyInfo>();
    Class2::addClass<LineVSAssemblyInfo>();
    Class2::addClass<OutputVSAssemblyInfo>();
    Class2::addClass<OvalVSAssemblyInfo>();
    Class2::addClass<RectangleVSAssemblyInfo>();
    Class2::addClass<ScalarBindingInfo>();
    Class2::addClass<SelectionList>();
    Class2::addClass<SelectionListVSAssemblyInfo>();
    Class2::addClass<SelectionTreeVSAssemblyInfo>();
    Class2::addClass<SelectionVSAssemblyInfo>();
    Class2::addClass<SelectionValue>();
    Class2::addClass<SingleTimeInfo>();
    Class2::addClass<SlidingScaleVSAssemblyInfo>();
    Class2::addClass<SubmitVSAssemblyInfo>();
    Class2::addClass<TabVSAssemblyInfo>();
    Class2::addClass<TextVSAssemblyInfo>();
    Class2::addClass<ThermometerVSAssemblyInfo>();
    Class2::addClass<TimeInfo>();
    Class2::addClass<TimeSliderVSAssemblyInfo>();
    Class2::addClass<UploadVSAssemblyInfo>();
    Class2::addClass<VSAssemblyInfo>();
    Class2::addClass<VSCSSFormat>();
    Class2::addClass<VSCompositeFormat>();
    Class2::addClass<VSFormat>();
    Class2::addClass<VSValue>();
    Class2::addClass<ViewsheetVSAssemblyInfo>();
}

}  // namespace fl
