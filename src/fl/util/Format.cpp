/*
 * Offers formats for a data type and builds one from the kind and pattern that a user chose. One
 * test tells the kinds without a pattern, for building as well as for the text form.
 */
#include "fl/util/Format.h"

#include "fl/XConstants.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

bool hasNoPattern(const Text& type)
{
    return type == XConstants::CURRENCY_FORMAT || type == XConstants::PERCENT_FORMAT;
}

}  // namespace

std::vector<Format> Format::getFormats(const Text& dataType)
{
    if (XSchema::isNumericType(dataType))
        return {Format(XConstants::CURRENCY_FORMAT), Format(XConstants::PERCENT_FORMAT)};

    std::vector<Format> formats;
    if (XSchema::isDateType(dataType)) {
        for (const QStringView pattern : DATE_FORMATS)
            formats.emplace_back(XConstants::DATE_FORMAT, Text(pattern));
    }
    return formats;
}

std::optional<Format> Format::getFormat(const Text& type, const Text& pattern)
{
    // A pattern given with such a kind is dropped, so two currency formats built here are equal.
    if (hasNoPattern(type))
        return Format(type);
    if (Tool::trimString(pattern).isNoneOrEmpty())
        return {};
    // The pattern is kept untrimmed.
    return Format(type, pattern);
}

Text Format::toString() const
{
    return hasNoPattern(type_) ? type_ : pattern_;
}

}  // namespace fl
