#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Comparable.h"

namespace fl {

// The definition of a query variable: a value that the user supplies when a query runs.
class UserVariable : public XMLCloneable, public Comparable, public platform::HasText
{
    CLASS_NAME(UserVariable, XMLCloneable, "quorvane.fl.data.UserVariable",
               "quorvane.uql.schema.UserVariable")
public:
    // How the user is asked.
    static constexpr int NONE = 0;
    static constexpr int COMBOBOX = 1;
    static constexpr int LIST = 2;
    static constexpr int RADIO_BUTTONS = 3;
    static constexpr int CHECKBOXES = 4;
    static constexpr int DATE_COMBOBOX = 5;

    explicit UserVariable(const Text& name = {}) : label_(name), name_(name) {}

    // The value that a text stands for in a data type. Calendar values come as `Boxed`. Without a type it is
    // the text itself.
    static Value getData(const Text& type, const Text& text);

    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    // The label that the user sees.
    const Text& getAlias() const { return label_; }
    void setAlias(const Text& label) { label_ = label; }
    const Text& getSource() const { return source_; }
    void setSource(const Text& source) { source_ = source; }
    // The query or field that supplies the choices.
    const Text& getChoiceQuery() const { return choiceQuery_; }
    void setChoiceQuery(const Text& query) { choiceQuery_ = query; }
    // The data type, a name of `XSchema`.
    const Text& getTypeNode() const { return xtype_; }
    void setTypeNode(const Text& type) { xtype_ = type; }

    // Never on the wire.
    bool isHidden() const { return hidden_; }
    void setHidden(bool hidden) { hidden_ = hidden; }
    bool isPrompt() const { return prompt_; }
    void setPrompt(bool prompt) { prompt_ = prompt; }
    bool isSortValue() const { return sortValue_; }
    void setSortValue(bool sort) { sortValue_ = sort; }
    bool isMultipleSelection() const { return multi_; }
    void setMultipleSelection(bool multi) { multi_ = multi; }
    bool isCustomization() const { return customize_; }
    void setCustomization(bool customize) { customize_ = customize; }

    const Value& getDefaultValue() const { return defaultValue_; }
    void setDefaultValue(const Value& value) { defaultValue_ = value; }
    // The labels of the choices, and the value of each.
    const Ref<ValueList>& getChoices() const { return choices_; }
    void setChoices(const Ref<ValueList>& choices) { choices_ = choices; }
    const Ref<ValueList>& getValues() const { return values_; }
    void setValues(const Ref<ValueList>& values) { values_ = values; }

    // Source, data type and sorting don't count.
    bool equals(const Value& other) const override;
    double compareTo(const Value&) const override { return 0; }
    // "$(name)", "" without a name.
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    void readChoices(const Xml& element);
    void writeChoices(Xml element) const;
    void readDefaultValue(const Xml& element);

    Text label_;
    Text name_;
    Text source_;
    Text choiceQuery_;
    Text xtype_;
    bool hidden_ = false;
    bool prompt_ = true;
    bool sortValue_ = true;
    bool multi_ = false;
    bool customize_ = false;
    Value defaultValue_;
    Ref<ValueList> choices_ = make<ValueList>();
    Ref<ValueList> values_ = make<ValueList>();
};

}  // namespace fl
