#pragma once

#include "fl/Platform.h"

#include <initializer_list>

namespace fl {

class VSObject;

// The views of viewsheet objects by the names of their classes, and the texts that they show. Each subject
// has one function that adds its own; VSModule.cpp lists these.
class VSModule
{
public:
    // Is called before the first viewsheet opens. It asks the server for the texts.
    static void init();

    // "quorvane.fl.gui.vs.object.VSTextObj"; none for a class that there isn't.
    static Ref<VSObject> createView(const Text& className);

    template <class... Views>
    static void addViews()
    {
        (addView(Views::kClass), ...);
    }
    // Keys of the catalogue.
    static void addTexts(std::initializer_list<Text> keys);

private:
    static void addView(const platform::ClassInfo& type);
};

}  // namespace fl
