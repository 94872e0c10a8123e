#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/XSchema.h"

namespace fl {

// Values to choose from, each with the label that the user sees.
class ListData : public XMLCloneable, public AssetObject, public platform::HasText
{
    CLASS_NAME(ListData, XMLCloneable, "quorvane.fl.data.vs.ListData", "quorvane.uql.viewsheet.ListData")
public:
    // The data type of the values, a name of `XSchema`. The values are texts all the same.
    const Text& getDataType() const { return dataType_; }
    void setDataType(const Text& type) { dataType_ = type; }
    // None as the list empties it.
    const List<Text>& getLabels() const { return labels_; }
    void setLabels(const List<Text>& labels);
    const List<Text>& getValues() const { return values_; }
    void setValues(const List<Text>& values);

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text dataType_ = XSchema::STRING;
    List<Text> labels_ = make<ListObject<Text>>();
    List<Text> values_ = make<ListObject<Text>>();
};

}  // namespace fl
