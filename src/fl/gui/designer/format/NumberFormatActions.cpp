/*
 * Changes number formats by editing the pattern text, such as "#,##0.0", together with the kind
 * that goes with it. The currency and percent buttons switch a kind and drop the pattern, whereas
 * the comma and decimal buttons work with the decimal kind and rewrite the pattern. The order in
 * which kind and pattern are set matters, since the value read for one can depend on the other.
 */
#include "fl/gui/designer/format/NumberFormatActions.h"

#include "fl/data/vs/format/FormatContainer.h"

namespace fl {

namespace {

constexpr char16_t kGrouped[] = u"#,##0";
constexpr char16_t kOneDecimal[] = u"###0.0";

bool isDecimal(const FormatContainer& format)
{
    return format.getFormatValue() == XConstants::DECIMAL_FORMAT;
}

Text withMoreDecimals(QString pattern)
{
    // "#,##0.0" becomes "#,##0.00".
    if (const qsizetype point = pattern.indexOf(u'.'); point > 0)
        return Text(pattern.insert(point + 1, u'0'));

    // endsWith counts as 1 or 0, which puts the new part before a percent sign: "0%" becomes
    // "0.0%" and "###0" becomes "###0.0".
    return Text(pattern.insert(pattern.size() - pattern.endsWith(u'%'), u".0"));
}

// Empty for a pattern without decimals.
Text withFewerDecimals(QString pattern)
{
    const qsizetype point = pattern.indexOf(u'.');

    if (point <= 0 || point == pattern.size() - 1)
        return {};

    pattern.remove(point + 1, 1);
    const QStringView rest = QStringView(pattern).sliced(point + 1);
    // The point goes together with the last decimal: "0.0%" is "0.%" at this stage and ends as
    // "0%", while "###0.00" just becomes "###0.0".
    return Text(rest.isEmpty() || rest == u"%" ? pattern.remove(point, 1) : pattern);
}

}  // namespace

bool NumberFormatAction::isSupported(VSObject& object, const FormatContainer& format) const
{
    return TextFormatAction::isSupported(object, format) && format.isFormatEnabled();
}

void FormatKindAction::populateFormat(const FormatContainer& format)
{
    setSelected(format.getFormatValue() == kind_);
}

// Removing the pattern makes the kind an explicit setting. If it was only a default before, it is now set
// instead of removed.
void FormatKindAction::apply(FormatContainer& format)
{
    format.setFormatExtentValue({}, false);
    // The kind is read again after the pattern is gone, so these two lines can't be swapped.
    format.setFormatValue(format.getFormatValue() == kind_ ? Text() : kind_);
}

void CommaAction::populateFormat(const FormatContainer& format)
{
    setSelected(format.getFormatExtentValue() == kGrouped);
}

void CommaAction::apply(FormatContainer& format)
{
    const Text old = isDecimal(format) ? format.getFormatExtentValue() : Text();
    const qsizetype point = old.view().indexOf(u'.');
    // Keeps the decimals: "###0.00" becomes "#,##0.00". If the result equals the old pattern, the
    // click clears both kind and pattern.
    const Text pattern = point > 0 ? kGrouped + Text(old.view().sliced(point)) : Text(kGrouped);
    format.setFormatValue(pattern == old ? Text() : Text(XConstants::DECIMAL_FORMAT));
    format.setFormatExtentValue(pattern == old ? Text() : pattern);
}

void IncreaseDecimalAction::apply(FormatContainer& format)
{
    // Both are read before anything is written, as the new pattern depends on the old pair.
    const Text kind = format.getFormatValue(), old = format.getFormatExtentValue();
    Text pattern = kOneDecimal;

    if (kind == XConstants::CURRENCY_FORMAT)
        pattern = u"¤#.000";
    else if (kind == XConstants::PERCENT_FORMAT)
        pattern = u"0.0%";
    else if (isDecimal(format) && old.isFilled() && old != u"null")
        pattern = withMoreDecimals(old.string());

    format.setFormatExtentValue(pattern, false);
    format.setFormatValue(XConstants::DECIMAL_FORMAT);
}

void DecreaseDecimalAction::apply(FormatContainer& format)
{
    if (format.getFormatValue() == XConstants::CURRENCY_FORMAT) {
        format.setFormatValue(XConstants::DECIMAL_FORMAT);
        return format.setFormatExtentValue(u"¤#.0");
    }

    const Text old = format.getFormatExtentValue();
    const Text pattern = old.isFilled() ? withFewerDecimals(old.string()) : Text(kOneDecimal);

    // Kinds other than decimal stay untouched, and so does a pattern with no decimals left, such
    // as "#,##0".
    if (!isDecimal(format) || !pattern)
        return;

    // The kind has to be set explicitly, since a default would be hidden by the new pattern.
    format.setFormatValue(XConstants::DECIMAL_FORMAT, false);
    format.setFormatExtentValue(pattern);
}

}  // namespace fl
