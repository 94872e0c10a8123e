#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// The title of an object, as evaluated and as designed.
class TitleInfo : public XMLCloneable, public platform::HasText
{
    CLASS_NAME(TitleInfo, XMLCloneable, "quorvane.fl.data.vs.TitleInfo",
               "quorvane.uql.viewsheet.internal.TitleInfo")
public:
    Text title;
    Text titleValue;
    bool titleVisible = true;
    bool titleVisibleValue = true;

    Text toText() const override;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
