#pragma once

#include "fl/XMLCloneable.h"
#include "fl/data/vs/VSAbilities.h"
#include "fl/util/ZandleDates.h"

namespace fl {

// How the values of a text input, or of a column of a form table, are typed, and which are accepted.
class ColumnOption : public XMLCloneable
{
    CLASS_NAME(ColumnOption, XMLCloneable, "quorvane.fl.data.vs.ColumnOption",
               "quorvane.uql.viewsheet.ColumnOption")
public:
    // A key of the catalogue.
    static constexpr char16_t DEF_ERROR_MESSSAGE[] = u"Input data is not valid";

    // Types, each with an editor of its own.
    static constexpr char16_t COMBOBOX[] = u"ComboBox";
    static constexpr char16_t TEXT[] = u"Text";
    static constexpr char16_t DATE[] = u"Date";
    static constexpr char16_t INTEGER[] = u"Integer";
    static constexpr char16_t FLOAT[] = u"Float";
    static constexpr char16_t BOOLEAN[] = u"Boolean";
    static constexpr char16_t PASSWORD[] = u"Password";

    // The mode in which each line of a text is tested by itself.
    static constexpr char16_t MULTILINE[] = u"m";

    virtual Text getType() const { return {}; }
    // None for a value that is accepted; anything else, an empty text too, is why it isn't.
    virtual Text validate(const Value& value, const Text& mode = u"") const { return {}; }
    // What the user is told of a value that is refused.
    virtual Text getErrorMessage0(const Text& subject) const;

    // The author's message, in which "{0}" stands for the refused value.
    const Text& getErrorMessage() const { return message_; }
    void setErrorMessage(const Text& message) { message_ = message; }
    // Whether its column can be edited.
    bool isForm() const { return isForm_; }
    void setForm(bool flag) { isForm_ = flag; }

protected:
    void describe(Fields& f) override;

private:
    Text message_;
    bool isForm_ = false;
};

class TextColumnOption : public ColumnOption
{
    CLASS_NAME(TextColumnOption, ColumnOption, "quorvane.fl.data.vs.TextColumnOption",
               "quorvane.uql.viewsheet.TextColumnOption")
public:
    // A regular expression that a text must contain; none accepts all.
    const Text& getPattern() const { return pattern_; }
    void setPattern(const Text& pattern) { pattern_ = pattern; }

    Text getType() const override { return TEXT; }
    Text validate(const Value& value, const Text& mode = u"") const override;

protected:
    void describe(Fields& f) override;

private:
    Text pattern_;
};

class PasswordColumnOption : public TextColumnOption
{
    CLASS_NAME(PasswordColumnOption, TextColumnOption, "quorvane.fl.data.vs.PasswordColumnOption",
               "quorvane.uql.viewsheet.PasswordColumnOption")
public:
    Text getType() const override { return PASSWORD; }

protected:
    // Never shows what was typed.
    Text getErrorMessage0(const Text&) const override { return TextColumnOption::getErrorMessage0(u""); }
};

// The bounds themselves are accepted.
class IntegerColumnOption : public ColumnOption
{
    CLASS_NAME(IntegerColumnOption, ColumnOption, "quorvane.fl.data.vs.IntegerColumnOption",
               "quorvane.uql.viewsheet.IntegerColumnOption")
public:
    static constexpr double MAX_VALUE = 2147483647;
    static constexpr double MIN_VALUE = -2147483648.;

    // NaN for the limits above.
    double getMaximum() const { return maximum_; }
    void setMaximum(double maximum) { maximum_ = maximum; }
    double getMinimum() const { return minimum_; }
    void setMinimum(double minimum) { minimum_ = minimum; }

    Text getType() const override { return INTEGER; }
    Text validate(const Value& value, const Text& mode = u"") const override;

protected:
    void describe(Fields& f) override;

private:
    double maximum_ = kNaN;
    double minimum_ = kNaN;
};

class FloatColumnOption : public ColumnOption
{
    CLASS_NAME(FloatColumnOption, ColumnOption, "quorvane.fl.data.vs.FloatColumnOption",
               "quorvane.uql.viewsheet.FloatColumnOption")
public:
    // A text that is no number sets no bound.
    const Text& getMaximum() const { return maximum_; }
    void setMaximum(const Text& maximum) { maximum_ = maximum; }
    const Text& getMinimum() const { return minimum_; }
    void setMinimum(const Text& minimum) { minimum_ = minimum; }

    Text getType() const override { return FLOAT; }
    Text validate(const Value& value, const Text& mode = u"") const override;

protected:
    void describe(Fields& f) override;

private:
    Text maximum_;
    Text minimum_;
};

// Its values are boxed dates.
class DateColumnOption : public ColumnOption
{
    CLASS_NAME(DateColumnOption, ColumnOption, "quorvane.fl.data.vs.DateColumnOption",
               "quorvane.uql.viewsheet.DateColumnOption")
public:
    const std::optional<ZandleDate>& getMaximum() const { return maximum_; }
    void setMaximum(const std::optional<ZandleDate>& maximum) { maximum_ = maximum; }
    const std::optional<ZandleDate>& getMinimum() const { return minimum_; }
    void setMinimum(const std::optional<ZandleDate>& minimum) { minimum_ = minimum; }

    Text getType() const override { return DATE; }
    Text validate(const Value& value, const Text& mode = u"") const override;

protected:
    void describe(Fields& f) override;

private:
    std::optional<ZandleDate> maximum_;
    std::optional<ZandleDate> minimum_;
};

class BooleanColumnOption : public ColumnOption
{
    CLASS_NAME(BooleanColumnOption, ColumnOption, "quorvane.fl.data.vs.BooleanColumnOption",
               "quorvane.uql.viewsheet.BooleanColumnOption")
public:
    Text getType() const override { return BOOLEAN; }
};

class ComboBoxColumnOption : public ColumnOption, public ListValueInfo
{
    CLASS_NAME(ComboBoxColumnOption, ColumnOption, "quorvane.fl.data.vs.ComboBoxColumnOption",
               "quorvane.uql.viewsheet.ComboBoxColumnOption")
public:
    Ref<ListData> getListData() const override { return data_; }
    void setListData(const Ref<ListData>& data) override { data_ = data; }
    // A source of `ListInputVSAssemblyInfo`.
    double getSourceType() const override { return sourceType_; }
    void setSourceType(double type) override { sourceType_ = type; }
    Ref<BindingInfo> getBindingInfo() const override;
    Ref<ListBindingInfo> getListBindingInfo() const override { return binding_; }
    void setListBindingInfo(const Ref<ListBindingInfo>& binding) override { binding_ = binding; }
    // The type of the list data; none without list data.
    Text getDataType() const override;
    void setDataType(const Text& type) override;

    Text getType() const override { return COMBOBOX; }

protected:
    void describe(Fields& f) override;

private:
    Ref<ListData> data_;
    double sourceType_ = kNaN;
    Ref<ListBindingInfo> binding_;
};

}  // namespace fl
