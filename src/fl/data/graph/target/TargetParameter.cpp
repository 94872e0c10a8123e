/*
 * Checks, reads and shows one value of a target. A formula class takes precedence: where it is
 * set, the typed constant is neither validated nor shown. Otherwise isValid tests the constant as
 * a date through parseDate or as a number, depending on the date flag, so the flag has to be set
 * before validating.
 */
#include "fl/data/graph/target/TargetParameter.h"

#include "fl/ContextManager.h"
#include "fl/control/Alerts.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

constexpr char16_t kNoDate[] = u"designer.chartProp.invalidTargetDate";
constexpr char16_t kNoNumber[] = u"designer.chartProp.invalidTargetVal";

void complain(const Text& key, const Text& typed)
{
    Alerts::get().alert(ContextManager::getString(key, typed), ContextManager::getString(u"Error"), u"error");
}

// The year, and of the other five parts those that are there; nothing for a text of another form.
std::vector<Text> dateParts(QStringView text)
{
    constexpr QStringView kSeparators = u"-- ::";
    // The year takes four characters and each further part three, a separator and two more:
    // "2024-03-05" has 10, which makes two further parts. A size that leaves a remainder, as in
    // "2024-3", is refused below.
    const qsizetype further = (text.size() - 4) / 3;
    if (text.size() < 4 || text.size() != 4 + 3 * further || further > kSeparators.size())
        return {};
    std::vector<Text> parts = {Text(text.first(4))};
    for (qsizetype i = 0; i < further; ++i) {
        if (text[4 + 3 * i] != kSeparators[i])
            return {};
        parts.emplace_back(text.mid(5 + 3 * i, 2));
    }
    return parts;
}

Text formulaName(QStringView serverClass)
{
    constexpr qsizetype kFront = QStringView(u"quorvane.report.filter.").size();
    constexpr qsizetype kBack = QStringView(u"Formula").size();
    // Only the length is checked, not the front itself, which keeps both cuts within the text.
    // "quorvane.report.filter.MaxFormula" becomes "Max".
    if (serverClass.size() < kFront + kBack)
        return u"Unknown Formula";
    return Text(serverClass.mid(kFront).chopped(kBack));
}

}  // namespace

std::optional<ZandleDateTime> TargetParameter::parseDate(const Text& text, bool alert)
{
    const std::vector<Text> parts = dateParts(text.view());
    // Parts that the text leaves out stay 0, since the date is always built from six numbers.
    std::array<double, 6> numbers{};
    std::ranges::transform(parts, numbers.begin(),
                           [](const Text& part) { return platform::readWhole(part); });
    if (!parts.empty() && std::ranges::all_of(numbers, [](double number) { return std::isfinite(number); }))
        return std::make_from_tuple<ZandleDateTime>(numbers);
    // A text of the wrong form, such as "2024/03", gets the date message; one of the right form
    // with an unreadable part, such as "2024-xx", gets the number message.
    if (alert)
        complain(parts.empty() ? Text(kNoDate) : Text(kNoNumber), text);
    return {};
}

bool TargetParameter::isValid(bool alert) const
{
    if (formulaClass_)
        return true;
    if (isDate_)
        return parseDate(constValue_, alert).has_value();
    const bool isNumber = std::isfinite(platform::readWhole(constValue_));
    if (!isNumber && alert)
        complain(kNoNumber, constValue_);
    return isNumber;
}

bool TargetParameter::equals(const Value& other) const
{
    const auto parameter = other.object<TargetParameter>();
    return parameter && isDate_ == parameter->isDate_ && formulaClass_ == parameter->formulaClass_ &&
           constValue_ == parameter->constValue_;
}

Text TargetParameter::toText() const
{
    Text text = formulaClass_ ? formulaName(formulaClass_.view()) : constValue_;
    // Returning here also keeps at(0) below from being asked of an empty text.
    if (!formulaClass_ && text.isEmpty())
        return u"0";
    if (!formulaClass_ && text.at(0) == u'=')
        text = Text(text.view().mid(1));
    // 17 characters and the dots make 20 again, counted after a leading "=" is gone.
    return text.length() > 20 ? Text(text.view().first(17)) + u"..." : text;
}

void TargetParameter::describe(Fields& f)
{
    f.plainElement("parameter");
    f.attribute("formulaClass", formulaClass_);
    f.attribute("dynValue", constValue_, u"");
    f.filled().attribute("dateField", isDate_);
}

}  // namespace fl
