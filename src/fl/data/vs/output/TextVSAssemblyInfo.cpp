#include "fl/data/vs/output/TextVSAssemblyInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void TextVSAssemblyInfo::describe(Fields& f)
{
    ClickableOutputVSAssemblyInfo::describe(f);
    describePop(f);
    describePixels(f);
    f.attribute("autoSize", isAutoSize_);
    f.child("text", text_);
}

Text TextVSAssemblyInfo::toText() const
{
    return ClickableOutputVSAssemblyInfo::toText() + Tool::bracketed({getText()});
}

}  // namespace fl
