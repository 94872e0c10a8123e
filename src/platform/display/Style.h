#pragma once

#include "platform/base/Name.h"
#include "platform/base/Object.h"
#include "platform/base/Value.h"

#include <vector>

namespace platform {

class Component;

// Named values, a few of them: what one component set for itself, or one declaration of the sheet.
struct StyleNode
{
    // None for one that is not set.
    Value get(Name key) const;
    // False when that was its value already; none unsets it.
    bool set(Name key, const Value& value);

    std::vector<std::pair<Name, Value>> values;
};

// The look of the product: one file of named declarations (see StyleReader.h for its form). A value is a
// number, a colour, a text, a picture or a skin class; a missing one is none.
//
// Looked up in this order: the object's own value, its style name, its class and then base classes, the
// parent chain for text styles (family, size, weight, posture, decoration, colour, alignment, locale), the
// global rule. All but the parent chain answer inside a constructor.
class StyleSheet
{
public:
    static Value lookUp(const Component& component, Name key);
    // A named declaration read key by key: ".Cursors", "ToastStyle", a class name with dots.
    static Value declared(const Text& selector, Name key);
    // Text styles come down the parent chain.
    static bool isInherited(Name key);

    // Replaces the whole sheet; every live component hears of it. The product's own is there from the start.
    static void load(const Text& sheet);
    // The one that the program comes with: "style.css", then the files of "styles/" by their names.
    static Text builtIn();
    // Reads the sheet again: its sizes follow the density of the screen.
    static void reload();
    // Adds to a declaration what only an upper floor can say, such as a skin of its own. It holds over the
    // sheet's own value, and in each sheet that is loaded later.
    static void declare(const Text& selector, Name key, const Value& value);
    // Restyles and measures every live text.
    static void setGlobal(Name key, const Value& value);

    // Grows with every change for all: a component that was off the stage meanwhile hears of it when it comes
    // back.
    static unsigned age();

private:
    static void tellAll(Name key);
};

}  // namespace platform
