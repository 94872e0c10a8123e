#pragma once

#include "fl/Platform.h"

#include <functional>
#include <vector>

namespace fl {

class AnalyzerAction;

// Actions by the bare names of their classes, for those that only some programs carry: a menu names the
// designer's, a view the touch client's. Whoever hosts them adds them at its start.
class ActionCatalog
{
public:
    using Arguments = std::vector<Value>;
    // The subject is the view or pane that the action is for; the arguments are what else it is made of.
    using Maker = std::function<Ref<AnalyzerAction>(Object* subject, const Arguments& arguments)>;

    // An empty maker takes the name out.
    static void add(const Text& name, Maker maker);
    // None for an action that this program doesn't carry.
    static Ref<AnalyzerAction> make(const Text& name, Object* subject, const Arguments& arguments = {});
};

}  // namespace fl
