#pragma once

#include "fl/data/BindingFields.h"

namespace fl {

// A measure of a cube that a report summarises.
class MeasureRef : public BaseField
{
    CLASS_NAME(MeasureRef, BaseField, "quorvane.fl.data.adhoc.MeasureRef",
               "quorvane.report.internal.binding.MeasureRef")
public:
    // The values of `eightyTwenty`.
    static constexpr int TOP_EIGHTY = 1;
    static constexpr int TOP_TWENTY = 2;
    static constexpr int BOTTOM_EIGHTY = 3;
    static constexpr int BOTTOM_TWENTY = 4;

    static constexpr char16_t DEFAULT_FORMAT_LABEL[] = u"Default";
    static constexpr char16_t PERCENTAGE_FORMAT_LABEL[] = u"Percent";
    static constexpr char16_t CURRENCY_FORMAT_LABEL[] = u"Currency";

    double eightyTwenty = NONE;

    const Text& getDatasource() const { return datasource_; }
    void setDatasource(const Text& datasource) { datasource_ = datasource; }
    const Text& getCube() const { return cube_; }
    void setCube(const Text& cube) { cube_ = cube; }
    void setName(const Text& name) { name_ = name; }

    // A measure belongs to no entity: its name is all that it is called by.
    Text getEntity() const override { return {}; }
    Text getAttribute() const override { return name_; }

    // The same measure of the same cube.
    bool equals(const Value& other) const override;
    // What the element doesn't say stays: nothing is cleared first.
    bool parseXML(const Xml& element) override { return XMLCloneable::parseXML(element); }

protected:
    void describe(Fields& f) override;

private:
    Text datasource_;
    Text cube_;
    Text name_;
};

// A measure that an expression defines.
class DerivedMeasureRef : public MeasureRef
{
    CLASS_NAME(DerivedMeasureRef, MeasureRef, "quorvane.fl.data.adhoc.DerivedMeasureRef",
               "quorvane.report.internal.binding.DerivedMeasureRef")
public:
    const Text& getExpression() const { return expression_; }
    void setExpression(const Text& expression) { expression_ = expression; }

protected:
    void describe(Fields& f) override;

private:
    Text expression_;
};

}  // namespace fl
