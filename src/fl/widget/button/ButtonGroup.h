#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

// A button that stays on until another button of its group is switched on.
class IGroupButton
{
public:
    virtual void setSelected(bool selected) = 0;

protected:
    ~IGroupButton() = default;
};

// A group of buttons of which at most one is on. It keeps none of them alive. Two buttons that are equal, by
// their own `equals`, count as one.
class ButtonGroup : public Object
{
    CLASS_NAME(ButtonGroup, Object, "quorvane.fl.widget.ButtonGroup")
public:
    // Also switches the button off.
    void addButton(const IRef<IGroupButton>& button);
    void removeButton(const IRef<IGroupButton>& button);
    void removeAllButtons() { buttons_.clear(); }
    bool containsButton(const IRef<IGroupButton>& button) const;
    // Null for an index outside the list.
    IRef<IGroupButton> getButton(int index) const;
    int getAllButtonCount() const { return int(living().size()); }

    // Switches this button on and all others off.
    void selectButton(const IRef<IGroupButton>& button);

private:
    std::vector<IRef<IGroupButton>> living() const;

    std::vector<Weak<Object>> buttons_;
};

}  // namespace fl
