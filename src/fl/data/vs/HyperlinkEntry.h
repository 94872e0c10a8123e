#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// A link that an object or a cell offers, ready to follow.
class HyperlinkEntry : public XMLCloneable
{
    CLASS_NAME(HyperlinkEntry, XMLCloneable, "quorvane.fl.data.vs.HyperlinkEntry")
public:
    // What a menu calls it.
    Text label;
    // What opens it.
    Text link;
    Text tooltip;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
