#pragma once

#include "fl/util/Geometry.h"
#include "fl/util/Installed.h"
#include "fl/util/SimpleMap.h"

#include <optional>
#include <vector>

namespace platform {
class TextField;
}

namespace fl {

// The names that scripts may use, as the server announces them by subject: "GLOBAL", "MATH" ...
class ScriptNames : public Installed<ScriptNames>
{
public:
    virtual List<Text> getChartAPIs(const Text& key) const { return {}; }
    virtual List<Text> getGlobalAPIs(const Text& key) const { return {}; }

protected:
    ~ScriptNames() = default;
};

namespace GUITool {

// The word that is being typed at the end of a script, objects and indexes before it included; "new Abc" with
// its "new".
Text findLastRegExp(const Text& script);

// The names that complete a word, for a script of the object `name`. Keys of the map are top-level names; one
// that ends in "." holds the list of what follows it; "Sum(Sales)" is a column.
std::vector<Text> getMatchProvider(const Text& word, const Text& name, const Ref<SimpleMap>& map,
                                   bool withConstructors = true);

// Where a list of them is to hang: right below the caret, in the field's coordinates.
Position getCaretLocation(const platform::TextField& field);

}  // namespace GUITool

}  // namespace fl
