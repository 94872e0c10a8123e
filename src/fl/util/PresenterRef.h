#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/BeanUtil.h"

#include <map>

namespace fl {

// A presenter of the server by its name, with typed parameters. The client carries it and shows what the
// server draws with it.
class PresenterRef : public XMLCloneable, public platform::HasText
{
    CLASS_NAME(PresenterRef, XMLCloneable, "quorvane.fl.util.PresenterRef")
public:
    Text presenter;
    // By name, and sorted: equal presenters have equal texts.
    std::map<Text, PropertyValue> parameters;

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    Text toText() const override;
};

}  // namespace fl
