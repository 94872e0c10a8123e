#include "fl/data/vs/UserAction.h"

#include "fl/util/Fields.h"

namespace fl {

void UserAction::describe(Fields& f)
{
    f.plainElement("VSCustomizedAction");
    f.always().cdata().child("icon", icon_);
    f.always().cdata().child("label", label_);
    f.always().cdata().child("script", script_);
}

}  // namespace fl
