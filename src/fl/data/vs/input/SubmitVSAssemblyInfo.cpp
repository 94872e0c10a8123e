#include "fl/data/vs/input/SubmitVSAssemblyInfo.h"

#include "fl/util/Fields.h"

namespace fl {

void SubmitVSAssemblyInfo::describe(Fields& f)
{
    ClickableOutputVSAssemblyInfo::describe(f);
    describePixels(f);
    f.unlessFalse().attribute("refresh", refreshes_);
    f.child("labelName", label_);
}

void UploadVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    describePixels(f);
    f.attribute("fileName", fileName_);
    f.attribute("loaded", isLoaded_);
    f.unlessFalse().attribute("submit", submits_);
    f.child("labelName", label_);
}

}  // namespace fl
