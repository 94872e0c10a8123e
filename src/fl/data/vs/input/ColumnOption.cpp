#include "fl/data/vs/input/ColumnOption.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/input/ListData.h"
#include "fl/util/Boxed.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"
#include "platform/text/Pattern.h"

#include <QRegularExpression>

namespace fl {

using platform::numberText;
using platform::readInt;
using platform::readReal;

namespace {

// Whether nothing was typed, which every option accepts.
bool isNothing(const Value& value)
{
    return value.isNone() || value.text().isEmpty();
}

}  // namespace

Text ColumnOption::getErrorMessage0(const Text& subject) const
{
    if (message_.isFilled())
        return Tool::replaceStr(message_, u"{0}", subject);
    return ContextManager::getString(DEF_ERROR_MESSSAGE);
}

void ColumnOption::describe(Fields& f)
{
    f.element("ColumnOption");
    f.attribute("form", isForm_);
    f.cdata().child("message", message_);
}

Text TextColumnOption::validate(const Value& value, const Text& mode) const
{
    const Text text = value.text();
    if (!pattern_.isFilled() || !text.isFilled())
        return {};
    // An invalid pattern lets every text pass.
    const QRegularExpression expression = platform::expressionOf(pattern_);
    if (!expression.isValid()) {
        trace(u"invalid pattern: " + pattern_ + u", " + Text(expression.errorString()));
        return {};
    }
    const QList<QStringView> lines =
        mode == MULTILINE ? text.view().split(u'\r') : QList<QStringView>{text.view()};
    for (const QStringView line : lines) {
        if (!expression.match(line.toString()).hasMatch())
            return getErrorMessage0(Text(line));
    }
    return {};
}

void TextColumnOption::describe(Fields& f)
{
    ColumnOption::describe(f);
    f.cdata().child("pattern", pattern_);
}

Text IntegerColumnOption::validate(const Value& value, const Text&) const
{
    if (isNothing(value))
        return {};
    const double number = readInt(value.text());
    if (std::isnan(number))
        return getErrorMessage0(u"");
    const bool isAbove = number > (std::isnan(maximum_) ? MAX_VALUE : maximum_);
    const bool isBelow = number < (std::isnan(minimum_) ? MIN_VALUE : minimum_);
    return isAbove || isBelow ? getErrorMessage0(numberText(number)) : Text();
}

void IntegerColumnOption::describe(Fields& f)
{
    ColumnOption::describe(f);
    f.filled().attribute("maximum", maximum_);
    f.filled().attribute("minimum", minimum_);
}

Text FloatColumnOption::validate(const Value& value, const Text&) const
{
    if (isNothing(value))
        return {};
    const double number = readReal(textOf(value));
    if (std::isnan(number))
        return getErrorMessage0(u"");
    // No number is above or below NaN, so a missing limit limits nothing.
    const bool isOutside = number > readReal(maximum_) || number < readReal(minimum_);
    return isOutside ? getErrorMessage0(numberText(number)) : Text();
}

void FloatColumnOption::describe(Fields& f)
{
    ColumnOption::describe(f);
    f.attribute("maximum", maximum_);
    f.attribute("minimum", minimum_);
}

Text DateColumnOption::validate(const Value& value, const Text&) const
{
    const ZandleDate* date = unboxed<ZandleDate>(value);
    if (!date)
        return {};
    const bool isAfter = maximum_ && date->toDate() > maximum_->toDate();
    const bool isBefore = minimum_ && date->toDate() < minimum_->toDate();
    return isAfter || isBefore ? getErrorMessage0(date->toString2()) : Text();
}

void DateColumnOption::describe(Fields& f)
{
    ColumnOption::describe(f);
    f.attribute("maximum", maximum_);
    f.attribute("minimum", minimum_);
}

Ref<BindingInfo> ComboBoxColumnOption::getBindingInfo() const
{
    return binding_;
}

Text ComboBoxColumnOption::getDataType() const
{
    return data_ ? data_->getDataType() : Text();
}

void ComboBoxColumnOption::setDataType(const Text& type)
{
    if (!data_)
        data_ = make<ListData>();
    data_->setDataType(type);
}

void ComboBoxColumnOption::describe(Fields& f)
{
    ColumnOption::describe(f);
    f.attribute("sourceType", sourceType_);
    f.object("listData", data_);
    f.object("bindingInfo", binding_);
}

}  // namespace fl
