#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

class VSObjectObj;

// Says on a view that its picture couldn't be loaded.
class ObjectNotice
{
public:
    explicit ObjectNotice(VSObjectObj& view) : view_(view) {}

    void show(const Text& text);
    void hide();
    // Adapts to a new size of the view.
    void fit();

private:
    VSObjectObj& view_;
    Ref<platform::Label> label_;
};

}  // namespace fl
