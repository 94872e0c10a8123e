#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/ZandleFont.h"

#include <optional>

namespace fl {

class ConditionList;

// A font and colours for cells that meet its conditions. An unset colour is NaN.
class TextHighlight : public XMLCloneable
{
    CLASS_NAME(TextHighlight, XMLCloneable, "quorvane.fl.data.TextHighlight",
               "quorvane.report.filter.TextHighlight")
public:
    static constexpr char16_t TEXT[] = u"text";
    static constexpr char16_t TABLE[] = u"table";

    TextHighlight();

    Text name;
    std::optional<ZandleFont> font;
    double foreground = kNaN;
    double background = kNaN;
    // The same list for the highlight's whole life.
    const Ref<ConditionList> conditions;
    // Never on the wire.
    bool isRow = false;

    virtual Text getType() const { return TEXT; }
    // Whether it does nothing: without a name, conditions, or a look.
    bool isNull() const;
    virtual void clear();

    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;
};

// The highlight of a table's column.
class ColumnHighlight : public TextHighlight
{
    CLASS_NAME(ColumnHighlight, TextHighlight, "quorvane.fl.data.ColumnHighlight")
public:
    double alignment = kNaN;
    double border = kNaN;

    Text getType() const override { return TABLE; }
    void clear() override;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
