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

// The names that scripts may use, as the server sends them, grouped under keys such as "GLOBAL" and "MATH".
class ScriptNames : public Installed<ScriptNames>
{
public:
    virtual List<Text> getChartAPIs(const Text& key) const { return {}; }
    virtual List<Text> getGlobalAPIs(const Text& key) const { return {}; }

protected:
    ~ScriptNames() = default;
};

namespace GUITool {

// The word that is being typed at the end of a script, including the objects and indexes before it; "new Abc"
// with its "new".
Text findLastRegExp(const Text& script);

// The names that complete a word, for a script of the object `name`. The keys of the map are top-level names.
// A key that ends in "." holds the list of names that can follow it, and "Sum(Sales)" is a column.
std::vector<Text> getMatchProvider(const Text& word, const Text& name, const Ref<SimpleMap>& map,
                                   bool withConstructors = true);

// Where to open the list of completions: just below the caret, in the field's coordinates.
Position getCaretLocation(const platform::TextField& field);

}  // namespace GUITool

}  // namespace fl
