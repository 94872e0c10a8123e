#pragma once

#include "fl/XMLCloneable.h"

#include <unordered_map>

namespace fl {

class SelectionValue;
class VSCompositeFormat;

// The values that a selection offers, in order. Long lists come in pages.
class SelectionList : public XMLCloneable,
                      public AssetObject,
                      public DataSerializable,
                      public platform::HasText
{
    CLASS_NAME(SelectionList, XMLCloneable, "quorvane.fl.data.vs.SelectionList",
               "quorvane.uql.viewsheet.SelectionList")
public:
    SelectionList();

    // The values themselves, shared. After adding or removing some, set the list anew.
    const List<Ref<SelectionValue>>& getSelectionValues() const { return values_; }
    void setSelectionValues(const List<Ref<SelectionValue>>& values);
    void addSelectionValue(const Ref<SelectionValue>& value);
    int getSelectionValueCount() const { return values_ ? values_->size() : 0; }
    // None outside the list.
    Ref<SelectionValue> getSelectionValue(int index) const;
    // The first value with that label.
    Ref<SelectionValue> getSelectionValue(const Text& label) const;
    // Adds a further page of values.
    void append(const SelectionList& page);

    // How many values the server holds back.
    double getOmitted() const { return omitted_; }
    double getLoaded() const { return loaded_; }
    // The bounds of the measures, for the bars of the values.
    double getMeasureMin() const { return measureMin_; }
    void setMeasureMin(double least) { measureMin_ = least; }
    double getMeasureMax() const { return measureMax_; }
    void setMeasureMax(double most) { measureMax_ = most; }

    bool parseData(ByteReader& bytes) override;
    Ref<Object> clone() const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    using Formats = std::unordered_map<int, Ref<VSCompositeFormat>>;
    void giveFormats(const Formats& formats);

    List<Ref<SelectionValue>> values_;
    double omitted_ = 0;
    double loaded_ = 0;
    double measureMin_ = 0;
    double measureMax_ = 100;
    // The first place of each label, made when a label is asked for.
    mutable std::unordered_map<Text, int> places_;
};

}  // namespace fl
