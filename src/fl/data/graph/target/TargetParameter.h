#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/ZandleDates.h"

namespace fl {

// One value of a target: the result of an aggregate formula where one is named, else what the author typed.
class TargetParameter : public XMLCloneable, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(TargetParameter, XMLCloneable, "quorvane.fl.data.graph.TargetParameter")
public:
    // Reads "yyyy-MM-dd HH:mm:ss", which may end anywhere behind the year. None for any other text, and with
    // `alert` the user is told so.
    static std::optional<ZandleDateTime> parseDate(const Text& text, bool alert);

    explicit TargetParameter(const Text& constant = u"", const Text& formulaClass = {})
        : formulaClass_(formulaClass), constValue_(constant.orElse(u""))
    {}

    // The server's class, such as "quorvane.report.filter.MaxFormula".
    const Text& formulaClass() const { return formulaClass_; }
    // What the author typed, never none. A text that begins with "=" is an expression.
    const Text& constValue() const { return constValue_; }
    bool dateField() const { return isDate_; }
    void setDateField(bool isDate) { isDate_ = isDate; }

    // Whether what was typed is a number or a date, as the field asks.
    bool isValid(bool alert = true) const;

    bool equals(const Value& other) const override;
    // Short enough for a list.
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    bool isDate_ = false;
    Text formulaClass_;
    Text constValue_;
};

}  // namespace fl
