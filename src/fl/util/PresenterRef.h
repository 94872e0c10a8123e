#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/BeanUtil.h"

#include <map>

namespace fl {

// Names a presenter, by which the server draws values, with its typed parameters. The client only keeps it
// and shows what the server has drawn.
class PresenterRef : public XMLCloneable, public platform::HasText
{
    CLASS_NAME(PresenterRef, XMLCloneable, "quorvane.fl.util.PresenterRef")
public:
    Text presenter;
    // By their names, and sorted, so that equal presenters have equal texts.
    std::map<Text, PropertyValue> parameters;

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    Text toText() const override;
};

}  // namespace fl
