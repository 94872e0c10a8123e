/*
 * Turns the value proposed for a variable into fields that a form can edit, and turns those fields
 * back into a value to send. The kind is settled once in `of` and decides which fields count:
 * indices for choices, `date` and `time` for moments, `text` for the rest. The constructor parses
 * the proposal into them, and toValue reads them again. For choices, `text` counts only while no
 * index is chosen.
 */
#include "mobile/views/variables/VariableAnswer.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/data/UserVariable.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/ws/VariableInfo.h"
#include "fl/util/Texts.h"
#include "fl/util/TypedValue.h"
#include "fl/util/XSchema.h"
#include "fl/widget/window/AlertManager.h"

#include <algorithm>

namespace mobile {

using fl::UserVariable;
using fl::XSchema;
using fl::Tool::trimString;

namespace {

// Fills in for a missing time, both when a proposal is read and when a date with time is written.
const Text kNoon = u"12:00:00";

// The server separates several values by "^".
Text withCommas(const Text& value)
{
    return fl::Tool::replaceStr(value.orElse(u""), u"^", u",");
}

}  // namespace

Ref<VariableAnswer> VariableAnswer::of(const Ref<fl::VariableInfo>& variable)
{
    if (!variable || variable->getStyle() == UserVariable::DATE_COMBOBOX)
        return {};
    const double style = variable->getStyle();
    const Text& type = variable->getType();
    Kind kind = Kind::text;
    // The order matters: a boolean with labels becomes a choice, and a hidden boolean is masked
    // instead of shown as a flag.
    if (variable->shouldShowLabel())
        kind = style == UserVariable::LIST || style == UserVariable::CHECKBOXES ? Kind::severalChoices
                                                                                : Kind::oneChoice;
    else if (variable->isHidden())
        kind = Kind::masked;
    else if (type == XSchema::BOOLEAN)
        kind = Kind::flag;
    else if (type == XSchema::DATE || type == XSchema::TIME || type == XSchema::TIME_INSTANT)
        kind = Kind::moment;
    return make<VariableAnswer>(variable, kind);
}

VariableAnswer::VariableAnswer(const Ref<fl::VariableInfo>& variable, Kind kind)
    : variable_(variable), kind_(kind)
{
    const Text value = variable->getValue().orElse(u"");
    if (hasChoices())
        takeChoices(value);
    else if (kind == Kind::moment)
        takeMoment(value);
    else
        text = proposed_ = kind == Kind::masked ? value : withCommas(value);
}

Text VariableAnswer::label() const
{
    return variable_->getAlias().orElse(variable_->getName());
}

bool VariableAnswer::hasDate() const
{
    return kind_ == Kind::moment && variable_->getType() != XSchema::TIME;
}

bool VariableAnswer::hasTime() const
{
    return kind_ == Kind::moment && variable_->getType() != XSchema::DATE;
}

// ---- Choices.

std::vector<Text> VariableAnswer::choices() const
{
    return fl::Tool::orEmpty(variable_->getChoices())->items();
}

Text VariableAnswer::valueAt(int place) const
{
    const List<Text>& values = variable_->getValues();
    // The values may be missing or fewer than the labels; the label then serves as the value. With
    // labels A, B, C and values 1, 2, place 2 gives C.
    return values && place < values->size() ? values->at(place) : variable_->getChoices()->at(place);
}

bool VariableAnswer::chooseByText(const Text& valueOrLabel)
{
    const List<Text> labels = fl::Tool::orEmpty(variable_->getChoices());
    // Values go before labels. With values 1, 2 and labels 2, 3, the text "2" picks place 1, not
    // place 0. A place beyond the labels doesn't count, since it couldn't be shown.
    int place = fl::Tool::orEmpty(variable_->getValues())->indexOf(valueOrLabel);
    if (place < 0 || place >= labels->size())
        place = labels->indexOf(valueOrLabel);
    if (place >= 0 && std::ranges::count(chosen_, place) == 0)
        chosen_.push_back(place);
    // Also true for a choice that was chosen before, so that takeChoices doesn't split its text
    // any further.
    return place >= 0;
}

void VariableAnswer::takeChoices(const Text& value)
{
    const Text trimmed = trimString(value);
    if (trimmed.isNoneOrEmpty()) {
        // A choice such as "All" may stand for the empty value.
        const List<Text> values = fl::Tool::orEmpty(variable_->getValues());
        const auto empty = std::ranges::find_if_not(*values, &Text::isFilled);
        return variable_->getValue() && empty != values->end() ? choose({int(empty - values->begin())})
                                                               : choose({});
    }
    // For "x,y^z", the whole "x,y" is tried first, then "x" and "y" if no choice matches it, and
    // then "z".
    for (const QStringView piece : trimmed.view().split(u'^')) {
        // Commas also separate values, unless a single choice contains them.
        if (chooseByText(Text(piece)))
            continue;
        for (const QStringView part : piece.split(u','))
            chooseByText(Text(part));
    }
    // A proposal that matches no choice at all survives as text, so that toValue can send it back.
    if (chosen_.empty())
        text = withCommas(trimmed);
}

void VariableAnswer::choose(std::vector<int> places)
{
    text = u"";
    chosen_ = std::move(places);
    // A combo box can't be left empty by choosing; it falls back to its first choice.
    if (chosen_.empty() && variable_->getStyle() == UserVariable::COMBOBOX && !choices().empty())
        chosen_ = {0};
}

Text VariableAnswer::shown() const
{
    QStringList labels;
    for (const int place : chosen_)
        labels << variable_->getChoices()->at(place).string();
    return labels.isEmpty() ? text : Text(labels.join(u','));
}

// ---- Reading dates and times: {d '2024-05-01'}, {t '12:00:00'}, {ts '2024-05-01 12:00:00'}.

void VariableAnswer::takeMoment(const Text& literal)
{
    const QString& whole = literal.string();
    // The part between the first two quotes counts, or the whole text if there are none. "{ts
    // '2024-05-01 08:30:00'}" gives the date 2024-05-01 and the time 08:30:00.
    const QString inner = (whole.contains(u'\'') ? whole.section(u'\'', 1, 1) : whole).trimmed();
    if (!hasDate()) {
        time = inner.isEmpty() ? kNoon : Text(inner.section(u' ', -1));
        return;
    }
    date = Text(inner.section(u' ', 0, 0));
    time = inner.contains(u' ') ? Text(inner.section(u' ', 1)) : kNoon;
}

Text VariableAnswer::momentLiteral() const
{
    const Text day = trimString(date);
    const Text hour = trimString(time);
    if (!(hasDate() ? day : hour).isFilled())
        return u"";
    if (!hasDate())
        return u"{t '" + hour + u"'}";
    if (!hasTime())
        return u"{d '" + day + u"'}";
    // A date 2024-05-01 with a blank time gives {ts '2024-05-01 12:00:00'}. A blank date has
    // already ended in the empty text above, whatever the time says.
    return u"{ts '" + day + u" " + (hour.isFilled() ? hour : kNoon) + u"'}";
}

// Where several values may be given, a comma stands between them.
Text VariableAnswer::typedText() const
{
    const Text typed = trimString(text);
    const bool takesSeveral = variable_->isUsedInOneOf() || variable_->getValue().string().contains(u'^');
    // Several values, or an untouched proposal, skip the conversion by type, which might take
    // their commas for part of a number.
    return takesSeveral || text == proposed_ ? typed : fl::typedValue(typed, variable_->getType());
}

void VariableAnswer::clear()
{
    text = date = time = u"";
    // Emptied directly, because choose would give a combo box its first choice again.
    chosen_.clear();
}

Ref<fl::VariableValue> VariableAnswer::toValue() const
{
    const List<Text> values = listOf<Text>({});
    for (const int place : chosen_)
        values->add(valueAt(place).orElse(u""));
    if (hasChoices() && chosen_.empty()) {
        // Undoes withCommas: an unmatched proposal "a^b" is kept as "a,b" and goes back as two
        // values.
        for (const QStringView part : text.view().split(u','))
            values->add(Text(part));
    } else if (!hasChoices()) {
        const Text value = kind_ == Kind::moment ? momentLiteral() : typedText();
        if (!value)
            return {};
        values->add(value);
    }
    return make<fl::VariableValue>(variable_->getName(), variable_->getType(), values);
}

List<Ref<fl::VariableValue>> VariableAnswer::toValues(const ValueList& answers)
{
    const auto values = make<platform::ListObject<Ref<fl::VariableValue>>>();
    for (const Value& answer : answers) {
        values->add(answer.object<VariableAnswer>()->toValue());
        // The first answer without a value ends the loop, so the user gets one message, and the
        // values gathered so far are dropped.
        if (!values->items().back()) {
            fl::AlertManager::alert(fl::ContextManager::getString(fl::ColumnOption::DEF_ERROR_MESSSAGE));
            return {};
        }
    }
    return values;
}

}  // namespace mobile
