#include "fl/data/vs/ViewsheetClasses.h"

#include "fl/Class2.h"
#include "fl/data/vs/FormatInfo.h"
#include "fl/data/vs/SelectionList.h"
#include "fl/data/vs/SelectionValue.h"
#include "fl/data/vs/VSAssemblyInfo.h"

namespace fl {

void registerViewsheetClasses()
{
    Class2::addClass<CompositeSelectionValue>();
    Class2::addClass<FormatInfo>();
    Class2::addClass<SelectionList>();
    Class2::addClass<SelectionValue>();
    Class2::addClass<VSAssemblyInfo>();
    Class2::addClass<VSCSSFormat>();
    Class2::addClass<VSCompositeFormat>();
    Class2::addClass<VSFormat>();
    Class2::addClass<VSValue>();
}

}  // namespace fl
