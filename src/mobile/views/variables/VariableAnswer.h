#pragma once

#include "mobile/Platform.h"

#include <vector>

namespace fl {
class VariableInfo;
class VariableValue;
}  // namespace fl

namespace mobile {

// What the user has entered for one variable. It begins with the value that the server proposes. The form and
// its chooser share it.
class VariableAnswer : public Object
{
    CLASS_NAME(VariableAnswer, Object, "quorvane.mobile.views.VariableAnswer")
public:
    enum class Kind { text, masked, flag, moment, oneChoice, severalChoices };

    // Null for a variable that can't be asked for.
    static Ref<VariableAnswer> of(const Ref<fl::VariableInfo>& variable);
    VariableAnswer(const Ref<fl::VariableInfo>& variable, Kind kind);

    Kind kind() const { return kind_; }
    Text label() const;
    bool hasDate() const;
    bool hasTime() const;

    // Choices are identified by their index, since labels may contain commas and may come twice.
    std::vector<Text> choices() const;
    const std::vector<int>& chosen() const { return chosen_; }
    void choose(std::vector<int> places);
    // The labels of the chosen choices, or else the text.
    Text shown() const;

    void clear();
    // Null for a typed number that can be read as two.
    Ref<fl::VariableValue> toValue() const;
    // The values of all answers. Null, after a message, when one of them has none.
    static List<Ref<fl::VariableValue>> toValues(const ValueList& answers);

    // What was typed. For choices, it is a proposed value that isn't one of them.
    Text text = u"";
    // "2024-05-01" and "12:00:00".
    Text date = u"";
    Text time = u"";

private:
    bool hasChoices() const { return kind_ == Kind::oneChoice || kind_ == Kind::severalChoices; }
    Text valueAt(int place) const;
    bool chooseByText(const Text& valueOrLabel);
    void takeChoices(const Text& value);
    void takeMoment(const Text& literal);
    Text momentLiteral() const;
    Text typedText() const;

    const Ref<fl::VariableInfo> variable_;
    const Kind kind_;
    std::vector<int> chosen_;
    Text proposed_;
};

}  // namespace mobile
