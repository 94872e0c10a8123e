#include "fl/data/vs/HyperlinkEntry.h"

#include "fl/util/Fields.h"

namespace fl {

void HyperlinkEntry::describe(Fields& f)
{
    f.plainElement("hyperlink");
    f.escaped().child("name", label);
    f.escaped().child("value", link);
    f.escaped().child("tooltip", tooltip);
}

}  // namespace fl
