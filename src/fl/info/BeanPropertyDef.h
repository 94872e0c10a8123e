#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// One property of a server object and how it is edited. The client only passes it on.
class BeanPropertyDef : public XMLCloneable
{
    CLASS_NAME(BeanPropertyDef, XMLCloneable, "quorvane.fl.info.BeanPropertyDef",
               "quorvane.analytic.adhoc.info.BeanPropertyDef")
public:
    Text name;
    // The server never gets it back.
    Text displayName;
    Value value;
    // The declared type, and the one that came with the value.
    Text type;
    Text editor;
    Text type2;

    // Clears all but the display name.
    void clear();

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
