#pragma once

#include "fl/Platform.h"

#include <span>

// The kinds of objects that a viewsheet can hold, and their icons by the names of styles.
namespace fl {

class VSObject;

struct ObjectKind
{
    // The class of its view.
    Text view;
    Name icon;
};

// In the order in which they are listed.
std::span<const ObjectKind> objectKinds();
Text kindOf(const VSObject& view);
// None for a view that is not among them.
Name iconOfKind(const Text& view);

// An entry of the toolbox. The server makes an object of its path: "/dataview/102".
struct ComponentKind
{
    Text category;
    int asset;
    Name icon;
    // None for one that the toolbox doesn't offer.
    Text label = {};

    Text path() const { return category + textOf(asset); }
};

// In the order of the toolbox.
std::span<const ComponentKind> componentKinds();

}  // namespace fl
