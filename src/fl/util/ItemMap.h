#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/SimpleMap.h"

namespace fl {

// A named map of texts that is sent as an object of its own.
class ItemMap : public XMLCloneable
{
    CLASS_NAME(ItemMap, XMLCloneable, "quorvane.fl.util.ItemMap", "quorvane.util.ItemMap")
public:
    explicit ItemMap(const Text& name = u"map") : name_(name) {}

    const Text& getName() const { return name_; }
    void clear() { map.clear(); }

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;

    SimpleMap map;

private:
    Text name_;
};

}  // namespace fl
