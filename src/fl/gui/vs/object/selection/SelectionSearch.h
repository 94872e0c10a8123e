#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

class Image2;
class UITextField2;
class VSSelectionListObj;

// A field that covers the title of a list while the user types a search text. The search itself is done by
// the server.
class SelectionSearch : public Object
{
    CLASS_NAME(SelectionSearch, Object, "quorvane.fl.gui.vs.object.SelectionSearch")

public:
    explicit SelectionSearch(VSSelectionListObj& list) : list_(&list) {}

    // Empty until there has been a search.
    Text text() const;
    // Sets the text that the server has searched for. This doesn't affect what is being typed.
    void setText(const Text& text);
    bool isShown() const;
    // Whether the server hasn't answered yet. It would take a choice for one among the values found.
    bool isUnderWay() const { return bool(asked_); }
    // Whether the pointer is over the field.
    bool mouseIn() const;

    void show();
    // Hides the field, but keeps the search.
    void hide();
    // Hides the field and ends the search.
    void cancel();

private:
    void makeField();
    void keyPressed(platform::KeyEvent& event);
    void searchSoon();

    Weak<VSSelectionListObj> list_;
    Ref<UITextField2> field_;
    Ref<Image2> close_;
    // Lives until the search is answered.
    Weak<Object> asked_;
};

}  // namespace fl
