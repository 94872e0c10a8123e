/*
 * Reads, writes and compares the definition of a query variable, and turns texts into values of
 * its data type. The order in describe() matters: the type has to be read before the default
 * value, which getData() converts by it. Labels and values of the choices are two lists matched by
 * index, so they are read and written in pairs.
 */
#include "fl/data/UserVariable.h"

#include "fl/util/Boxed.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"
#include "fl/util/ZandleDates.h"

namespace fl {

Value UserVariable::getData(const Text& type, const Text& text)
{
    // Without a type even an empty text comes back as it is; with one, an empty text gives no
    // value.
    if (!type)
        return text;
    if (text.isNoneOrEmpty())
        return {};
    // Only the exact text "true" is true: "TRUE" and "1" both give false.
    if (type == XSchema::BOOLEAN)
        return text == u"true";
    if (XSchema::isNumericType(type))
        return platform::readReal(text);
    if (type == XSchema::TIME_INSTANT)
        return boxed(ZandleDateTime::parseString(text));
    if (type == XSchema::DATE)
        return boxed(ZandleDate::parseString(text));
    if (type == XSchema::TIME)
        return boxed(ZandleTime::parseString(text));
    return text;
}

void UserVariable::describe(Fields& f)
{
    f.plainElement("variable");
    f.always().kept().attribute("name", name_);
    f.kept().unlessFalse().attribute("prompt", prompt_);
    f.kept().unlessFalse().attribute("sortValue", sortValue_);
    f.kept().unlessFalse().attribute("multipleSelection", multi_);
    f.kept().unlessFalse().attribute("customization", customize_);
    f.kept().attribute("source", source_);
    f.kept().attribute("label", label_);
    f.kept().attribute("xtype", xtype_);

    // Reading always looks for the element, while writing makes it only when there is a query.
    if (f.isReading() || choiceQuery_)
        f.within("ChoiceQuery", [&] { f.kept().attribute("name", choiceQuery_); });
    if (f.isReading()) {
        readChoices(f.xml());
        readDefaultValue(f.xml());
    } else if (f.isWriting()) {
        writeChoices(f.xml());
        if (defaultValue_)
            Tool::createVNode(f.xml(), "valueString", defaultValue_);
    }
}

void UserVariable::readChoices(const Xml& element)
{
    const Xml list = element.child("choices");
    if (!list)
        return;
    // New lists replace the old ones instead of emptying them, so lists passed in through
    // setChoices() or setValues() stay as they are.
    choices_ = make<ValueList>();
    values_ = make<ValueList>();
    for (const Xml& choice : named(list, "choice")) {
        const Text item = Tool::parseVNode(choice, "item");
        const Text value = Tool::parseVNode(choice, "value");
        // One of the two is enough, and both lists then grow, which keeps the indexes in step: a
        // choice with only the value 5 adds a label of none beside it.
        if (item || value) {
            choices_->add(item);
            values_->add(value);
        }
    }
}

void UserVariable::writeChoices(Xml element) const
{
    // Three labels and two values can't be paired, so lists of unequal length are left out
    // altogether.
    if (!choices_ || !values_ || choices_->size() != values_->size())
        return;
    Xml list = element.append("choices");
    for (int i = 0; i < choices_->size(); ++i) {
        Xml choice = list.append("choice");
        Tool::createVNode(choice, "item", choices_->at(i));
        Tool::createVNode(choice, "value", values_->at(i));
    }
}

void UserVariable::readDefaultValue(const Xml& element)
{
    for (const Xml& child : elements(element)) {
        // The second element holds a value to fall back on.
        if (child.is("valueString") || (child.is("valueString2") && !defaultValue_))
            defaultValue_ = getData(xtype_, child.text());
    }
}

bool UserVariable::equals(const Value& other) const
{
    const auto variable = other.object<UserVariable>();
    return variable && name_ == variable->name_ && label_ == variable->label_ &&
           choiceQuery_ == variable->choiceQuery_ && looseEquals(choices_, variable->choices_) &&
           looseEquals(values_, variable->values_) && looseEquals(defaultValue_, variable->defaultValue_) &&
           hidden_ == variable->hidden_ && prompt_ == variable->prompt_ &&
           customize_ == variable->customize_ && multi_ == variable->multi_;
}

Text UserVariable::toText() const
{
    return name_ ? u"$(" + name_ + u")" : Text(u"");
}

}  // namespace fl
