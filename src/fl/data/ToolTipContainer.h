/*
 * Holds four separate texts about a table, which can be read from XML or from bytes, with a test
 * beside each for whether there is something to tell.
 */
#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// What the tree of a worksheet's tables tells of a table beyond its name.
class ToolTipContainer : public XMLCloneable,
                         public AssetObject,
                         public DataSerializable,
                         public platform::HasEquals
{
    CLASS_NAME(ToolTipContainer, XMLCloneable, "quorvane.fl.data.ToolTipContainer",
               "quorvane.report.composition.ToolTipContainer")
public:
    Text source;
    Text aggregate;
    Text condition;
    Text join;

    // These tests ask for a filled text, so an empty one counts as undefined, just like a missing
    // one.
    bool isSourceDefined() const { return source.isFilled(); }
    bool isAggregateDefined() const { return aggregate.isFilled(); }
    bool isConditionDefined() const { return condition.isFilled(); }
    bool isJoinDefined() const { return join.isFilled(); }

    bool parseData(ByteReader& bytes) override { return readData(bytes); }
    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
