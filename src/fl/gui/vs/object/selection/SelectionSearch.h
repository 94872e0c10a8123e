#pragma once

#include "fl/Platform.h"

namespace platform {
class KeyEvent;
}

namespace fl {

class Image2;
class UITextField2;
class VSSelectionListObj;

// The field that lies over the title of a list while the user types what to search for. The server searches.
class SelectionSearch : public Object
{
    CLASS_NAME(SelectionSearch, Object, "quorvane.fl.gui.vs.object.SelectionSearch")

public:
    explicit SelectionSearch(VSSelectionListObj& list) : list_(&list) {}

    // None until there was a search.
    Text text() const;
    // What the server says that it has searched for; it doesn't disturb the typing.
    void setText(const Text& text);
    bool isShown() const;
    // Whether the pointer is over the field.
    bool mouseIn() const;

    void show();
    // Hides the field. The search goes on.
    void hide();
    // Hides the field, and ends the search.
    void cancel();

private:
    void makeField();
    void keyPressed(platform::KeyEvent& event);
    void searchSoon();

    Weak<VSSelectionListObj> list_;
    Ref<UITextField2> field_;
    Ref<Image2> close_;
};

}  // namespace fl
