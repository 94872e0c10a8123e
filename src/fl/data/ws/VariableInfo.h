#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// The server's prompt for a variable whose value it needs.
class VariableInfo : public XMLCloneable, public AssetObject, public DataSerializable
{
    CLASS_NAME(VariableInfo, XMLCloneable, "quorvane.fl.data.ws.VariableInfo",
               "quorvane.report.composition.command.CollectVariablesCommand$VariableInfo")
public:
    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    // The label that the user sees.
    const Text& getAlias() const { return alias_; }
    void setAlias(const Text& alias) { alias_ = alias; }
    const Text& getToolTip() const { return toolTip_; }
    void setToolTip(const Text& text) { toolTip_ = text; }
    // How the user is asked: a style of `UserVariable`, NaN when the server said none.
    double getStyle() const { return style_; }
    void setStyle(double style) { style_ = style; }
    // The data type, a name of `XSchema`.
    const Text& getType() const { return type_; }
    void setType(const Text& type) { type_ = type; }
    // Whether what the user types is masked.
    bool isHidden() const { return hidden_; }
    void setHidden(bool hidden) { hidden_ = hidden; }
    bool isUsedInOneOf() const { return usedInOneOf_; }
    void setUsedInOneOf(bool used) { usedInOneOf_ = used; }

    // The labels of the choices, and the value of each.
    const List<Text>& getChoices() const { return choices_; }
    void setChoices(const List<Text>& choices) { choices_ = choices; }
    const List<Text>& getValues() const { return values_; }
    void setValues(const List<Text>& values) { values_ = values; }
    // Whether the user picks a choice by its label.
    bool shouldShowLabel() const;

    // The present value. Typed text and a choice are two values of their own.
    const Text& getValue() const { return isTyped() ? value2_ : value_; }
    void setValue(const Text& value) { (isTyped() ? value2_ : value_) = value; }

    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    bool isTyped() const;
    void readChoices(const Xml& list);
    void writeChoices(Xml element) const;

    Text name_;
    Text alias_;
    double style_ = kNaN;
    List<Text> choices_;
    List<Text> values_;
    Text value_;
    Text value2_;
    Text type_;
    Text toolTip_;
    bool hidden_ = false;
    bool usedInOneOf_ = false;
};

}  // namespace fl
