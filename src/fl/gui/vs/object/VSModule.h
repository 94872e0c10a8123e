#pragma once

#include "fl/Platform.h"

#include <initializer_list>

namespace fl {

class VSObject;

// Creates the views of viewsheet objects by the names of their classes, and knows the texts that they need.
// Each subject has a function that registers its own views. VSModule.cpp calls them.
class VSModule
{
public:
    // Called before the first viewsheet opens. It also asks the server for the texts.
    static void init();

    // Creates a view such as "quorvane.fl.gui.vs.object.VSTextObj". The result is null for an unknown class.
    static Ref<VSObject> createView(const Text& className);

    template <class... Views>
    static void addViews()
    {
        (addView(Views::kClass), ...);
    }
    // Keys of the catalogue.
    template <class... Keys>
    static void addTexts(const Keys&... keys)
    {
        (addText(keys), ...);
    }

private:
    static void addView(const platform::ClassInfo& type);
    static void addText(const Text& key);
};

}  // namespace fl
