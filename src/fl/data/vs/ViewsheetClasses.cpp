#include "fl/data/vs/ViewsheetClasses.h"

#include "fl/Class2.h"
#include "fl/data/vs/FormatInfo.h"
#include "fl/data/vs/VSAssemblyInfo.h"

namespace fl {

void registerViewsheetClasses()
{
    Class2::addClass<FormatInfo>();
    Class2::addClass<VSAssemblyInfo>();
    Class2::addClass<VSCSSFormat>();
    Class2::addClass<VSCompositeFormat>();
    Class2::addClass<VSFormat>();
}

}  // namespace fl
