#pragma once

#include "sample/host/binding/BoundFieldsPane.h"

namespace fl {
class ComboBox2;
class VSAggregateRef;
}  // namespace fl

namespace host {

// The fields of a crosstab, and what is made of its measure. Others are dragged onto the crosstab.
class CrosstabPane : public BoundFieldsPane
{
    CLASS_NAME(CrosstabPane, BoundFieldsPane, "quorvane.sample.CrosstabPane")
public:
    CrosstabPane();
    ~CrosstabPane() override;

    void populate() override;

protected:
    Fields fieldsIn(const Ref<fl::VSAssemblyInfo>& info) const override;

private:
    void formulaChosen();

    const Ref<fl::ComboBox2> formula_;
};

}  // namespace host
