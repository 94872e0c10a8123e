#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

// A button that stays on until another one of its group is.
class IGroupButton
{
public:
    virtual void setSelected(bool selected) = 0;

protected:
    ~IGroupButton() = default;
};

// Buttons of which at most one is on. It looks at them and keeps none alive. Two that are equal, by their own
// `equals`, are one for it.
class ButtonGroup : public Object
{
    CLASS_NAME(ButtonGroup, Object, "quorvane.fl.widget.ButtonGroup")
public:
    // It is off from now on.
    void addButton(const IRef<IGroupButton>& button);
    void removeButton(const IRef<IGroupButton>& button);
    void removeAllButtons() { buttons_.clear(); }
    bool containsButton(const IRef<IGroupButton>& button) const;
    // None outside the list.
    IRef<IGroupButton> getButton(int index) const;
    int getAllButtonCount() const { return int(living().size()); }

    // On, and all others off.
    void selectButton(const IRef<IGroupButton>& button);

private:
    std::vector<IRef<IGroupButton>> living() const;

    std::vector<Weak<Object>> buttons_;
};

}  // namespace fl
