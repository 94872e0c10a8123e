#pragma once

#include "platform/base/Name.h"
#include "platform/base/Object.h"
#include "platform/base/Value.h"

#include <vector>

namespace platform {

class Component;

// A few named values: those that one component set for itself, or one declaration of the sheet.
struct StyleNode
{
    // A value of none when the key isn't set.
    Value get(Name key) const;
    // A value of none unsets the key. False when nothing changed.
    bool set(Name key, const Value& value);

    std::vector<std::pair<Name, Value>> values;
};

// The look of the product: named declarations from files (see StyleReader.h for their form). A value is a
// number, a colour, a text, a picture or a skin class; a missing one is none.
//
// A value is looked for in this order: the component's own values, its style name, its class and then the
// base classes, the parents for text styles (family, size, weight, posture, decoration, colour, alignment,
// locale), the global rule. All but the parents can be read in a constructor already.
class StyleSheet
{
public:
    static Value lookUp(const Component& component, Name key);
    // One value of a declaration: ".Cursors", "ToastStyle", or a class name with dots.
    static Value declared(const Text& selector, Name key);
    // Whether components inherit the style from their parents, as they do text styles.
    static bool isInherited(Name key);

    // Replaces the whole sheet and tells every living component. The sheet that comes with the program is
    // there from the start.
    static void load(const Text& sheet);
    // The one that the program comes with: "style.css", then the files of "styles/" by their names.
    static Text builtIn();
    // Reads the sheet again, since its sizes depend on the density of the screen.
    static void reload();
    // Adds to a declaration what only an upper floor can say, such as a skin of its own. It overrides the
    // sheet's own value, also in every sheet that is loaded later.
    static void declare(const Text& selector, Name key, const Value& value);
    // Sets a value of the global rule. Every living text is styled and measured again.
    static void setGlobal(Name key, const Value& value);

    // Grows with every change that affects everything. A component that was off the stage meanwhile learns of
    // it by that when it comes back.
    static unsigned age();

private:
    static void tellAll(Name key);
};

}  // namespace platform
