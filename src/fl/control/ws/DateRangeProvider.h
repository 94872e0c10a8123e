/*
 * Keeps two lists behind shared references and hands out those references, not copies, so a change
 * made through a getter's result changes the provider's own list.
 */
#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/EventDispatcher.h"

namespace fl {

// The date ranges and the built-in date conditions of a sheet.
class DateRangeProvider : public XMLCloneable, public AssetObject, public EventDispatcher
{
    CLASS_NAME(DateRangeProvider, XMLCloneable, "quorvane.fl.control.ws.DateRangeProvider",
               "quorvane.report.composition.DateRangeProvider")
public:
    const Ref<ValueList>& getDateRangeAssemblies() const { return ranges_; }
    void setDateRangeAssemblies(const Ref<ValueList>& ranges) { ranges_ = ranges; }
    const Ref<ValueList>& getBuiltinDateConditions() const { return conditions_; }
    void setBuiltinDateConditions(const Ref<ValueList>& conditions) { conditions_ = conditions; }

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;

private:
    // Starts as an empty list, not as none, so callers can go through it before anything was
    // parsed or set.
    Ref<ValueList> ranges_ = make<ValueList>();
    Ref<ValueList> conditions_ = make<ValueList>();
};

}  // namespace fl
