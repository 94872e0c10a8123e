#pragma once

#include "fl/XMLSerializable.h"
#include "fl/widget/base/DisplayNames.h"

#include <vector>

namespace fl {

// An action that belongs to a single tab, such as the one that closes it.
class ITabAction : public virtual Cloneable
{
public:
    // The controls that are bound to it, in the order in which they were. The tab shows the first one.
    virtual const std::vector<Ref<platform::Component>>& components() const = 0;

protected:
    ~ITabAction() = default;
};

using TabActions = std::vector<IRef<ITabAction>>;

// What a pane knows about a tab. The tab's button shows all of it.
class TabInfo : public Object, public platform::HasText
{
    CLASS_NAME(TabInfo, Object, "quorvane.fl.widget.TabInfo")
public:
    // The title, or else the name of the page.
    Text toText() const override { return title.orElse(pageLabel); }

    Weak<platform::Component> page;
    Text pageLabel;
    Text title;
    Text id;
    Text mnemonic;
    Value icon;
    TabActions actions;
};

}  // namespace fl
