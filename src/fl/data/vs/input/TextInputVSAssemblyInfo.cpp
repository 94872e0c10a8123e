#include "fl/data/vs/input/TextInputVSAssemblyInfo.h"

#include "fl/data/vs/input/ColumnOption.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void TextInputVSAssemblyInfo::describe(Fields& f)
{
    InputVSAssemblyInfo::describe(f);
    describePixels(f);
    f.attribute("multiline", isMultiline_);
    f.child("value", value_);
    f.kept().byClass().object("ColumnOption", option_);
    f.child("toolTip", toolTip_);
    f.child("insetStyle", isInset_);
    f.received().child("text", text_);
}

Text TextInputVSAssemblyInfo::toText() const
{
    // These texts end in the server's log, where no password may stand.
    const bool isSecret = option_ && option_->getType() == ColumnOption::PASSWORD;
    return InputVSAssemblyInfo::toText() + Tool::bracketed({isSecret ? Text() : value_});
}

}  // namespace fl
