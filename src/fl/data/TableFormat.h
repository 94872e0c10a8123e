#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Geometry.h"
#include "fl/util/PresenterRef.h"
#include "fl/util/ZandleFont.h"

namespace fl {

// The format of one part of a report table. Numbers that are unset are NaN.
class TableFormat : public XMLCloneable, public platform::HasEquals
{
    CLASS_NAME(TableFormat, XMLCloneable, "quorvane.fl.data.TableFormat",
               "quorvane.report.internal.table.TableFormat")
public:
    static constexpr int DEFAULT_BACKGROUND = -1;
    static constexpr int DEFAULT_FOREGROUND = -16777216;
    static constexpr int DEFAULT_ALIGNMENT = 1;

    std::optional<ZandleFont> font;
    double foreground = kNaN;
    double background = kNaN;
    std::optional<Insets> borders;
    double topBorderColor = kNaN;
    double leftBorderColor = kNaN;
    double bottomBorderColor = kNaN;
    double rightBorderColor = kNaN;
    double alignment = kNaN;
    // The format of the values, and its pattern.
    Text format;
    Text format_spec;
    Ref<PresenterRef> presenter;
    bool linewrap = true;
    bool suppressIfZero = false;
    bool suppressIfDuplicate = false;
    bool pageBefore = false;
    bool pageAfter = false;

    void clear();
    // Whether it holds nothing.
    bool isNull() const;
    // Whether it looks like the default one; borders, presenter and pages don't count.
    bool isDefault() const;

    bool parseXML(const Xml& element) override;
    // Borders and presenter don't count.
    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
