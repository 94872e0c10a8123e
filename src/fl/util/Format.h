#pragma once

#include "fl/Platform.h"

#include <optional>

namespace fl {

// A format that a user can choose: its kind, as in `XConstants`, and a pattern, except for currency and
// percent. Only the server formats with it.
class Format
{
public:
    // Patterns of dates.
    static constexpr QStringView DATE_FORMATS[] = {
        u"MM/dd/yyyy",  u"yyyy-MM-dd",         u"EEEEE, MMMMM dd, yyyy", u"MMMM d, yyyy", u"MM/d/yy",
        u"d-MMM-yy",    u"MM.d.yyyy",          u"MMM. d, yyyy",          u"d MMMMM yyyy", u"MMMMM yy",
        u"MM-yy",       u"MM/dd/yyyy hh:mm a", u"MM/dd/yyyy hh:mm:ss a", u"h:mm a",       u"h:mm:ss a",
        u"h:mm:ss a, z"};

    explicit Format(const Text& type = {}, const Text& pattern = {}) : type_(type), pattern_(pattern) {}

    // The formats to choose from for a data type of `XSchema`.
    static std::vector<Format> getFormats(const Text& dataType);
    // Nothing when the kind needs a pattern but there is none.
    static std::optional<Format> getFormat(const Text& type, const Text& pattern);

    const Text& getType() const { return type_; }
    const Text& getPattern() const { return pattern_; }
    Text toString() const;

    friend bool operator==(const Format&, const Format&) = default;

private:
    Text type_;
    Text pattern_;
};

}  // namespace fl
