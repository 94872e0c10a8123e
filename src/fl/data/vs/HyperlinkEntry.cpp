#include "fl/data/vs/HyperlinkEntry.h"

#include "fl/util/Fields.h"

namespace fl {

void HyperlinkEntry::describe(Fields& f)
{
    f.plainElement("hyperlink");
    f.escaped().always().child("name", label);
    f.escaped().always().child("value", link);
    f.escaped().child("tooltip", tooltip);
}

}  // namespace fl
