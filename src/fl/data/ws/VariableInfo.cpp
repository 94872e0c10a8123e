#include "fl/data/ws/VariableInfo.h"

#include "fl/data/UserVariable.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

bool VariableInfo::isTyped() const
{
    return style_ == UserVariable::NONE;
}

bool VariableInfo::shouldShowLabel() const
{
    return style_ == UserVariable::COMBOBOX || style_ == UserVariable::LIST ||
           style_ == UserVariable::CHECKBOXES || style_ == UserVariable::RADIO_BUTTONS;
}

void VariableInfo::describe(Fields& f)
{
    f.element("variableInfo");
    f.always().attribute("name", name_);
    f.attribute("hidden", hidden_);
    f.attribute("style", style_);
    f.always().attribute("type", type_);
    f.attribute("usedInOneOf", usedInOneOf_);
    f.attribute("alias", alias_);
    f.attribute("toolTip", toolTip_);
    // An empty one proposes the choice that has no value.
    f.emptyAsText().child("value", value_);
    f.child("value2", value2_);
    if (f.isWriting())
        writeChoices(f.xml());
    else if (const Xml list = f.xml().child("choices"))
        readChoices(list);
}

void VariableInfo::writeChoices(Xml element) const
{
    if (!choices_)
        return;
    Xml list = element.append("choices");
    for (int i = 0; i < choices_->size(); ++i) {
        if (!choices_->at(i))
            continue;
        Xml choice = list.append("choice");
        Tool::createVNode(choice, "item", choices_->at(i));
        Tool::createVNode(choice, "value", values_ && i < values_->size() ? values_->at(i) : Text());
    }
}

void VariableInfo::readChoices(const Xml& list)
{
    choices_ = make<ListObject<Text>>();
    values_ = make<ListObject<Text>>();
    for (const Xml& choice : named(list, "choice")) {
        // A choice that lacks its item or its value keeps its place, empty.
        const bool isWhole = choice.child("item") && choice.child("value");
        choices_->add(isWhole ? Tool::parseVNode(choice, "item") : Text());
        values_->add(isWhole ? Tool::parseVNode(choice, "value") : Text());
    }
}

bool VariableInfo::parseData(ByteReader& bytes)
{
    // A flag is true when what would follow it is absent.
    const auto optional = [&](Text& text) { text = bytes.readFlag() ? Text() : bytes.readText(); };
    name_ = bytes.readText();
    hidden_ = bytes.readFlag();
    style_ = bytes.readInt32();
    type_ = bytes.readText();
    optional(alias_);
    optional(toolTip_);
    optional(value_);
    optional(value2_);
    if (!bytes.readFlag()) {
        choices_ = make<ListObject<Text>>();
        values_ = make<ListObject<Text>>();
        for (int left = bytes.readCount(4); left > 0; --left) {
            choices_->add(bytes.readText());
            values_->add(bytes.readText());
        }
    }
    usedInOneOf_ = bytes.readFlag();
    return true;
}

}  // namespace fl
