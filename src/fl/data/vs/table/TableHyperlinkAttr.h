#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/SimpleMap.h"

namespace fl {

class Hyperlink;
class TableDataPath;

// The links of a table by its parts.
class TableHyperlinkAttr : public XMLCloneable
{
    CLASS_NAME(TableHyperlinkAttr, XMLCloneable, "quorvane.fl.data.vs.TableHyperlinkAttr")
public:
    Ref<Hyperlink> getHyperlink(const Ref<TableDataPath>& path) const;
    // None takes the part's link out.
    void setHyperlink(const Ref<TableDataPath>& path, const Ref<Hyperlink>& link);

    // Adds to the links that are here.
    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;

private:
    SimpleMap links_;
};

}  // namespace fl
