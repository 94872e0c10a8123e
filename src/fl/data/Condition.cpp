/*
 * Holds a test on a column as a type, an operation, two flags and a list of values, and turns it
 * into XML, into text for the user, and back from XML. AbstractCondition handles the four
 * properties, and Condition adds the values. Texts such as "$(name)" become variables of the
 * condition's type when they are added or read, before duplicates are looked for. Reading takes
 * the properties first, because both the type of new variables and the rule for duplicates depend
 * on them. A range is the exception among operations: its two bounds may be equal.
 */
#include "fl/data/Condition.h"

#include "fl/ContextManager.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/UserVariable.h"
#include "fl/util/Codings.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"

#include <unordered_set>

namespace fl {

void AbstractCondition::setType(const Text& type)
{
    if (isTypeChangeable())
        type_ = type;
}

void AbstractCondition::setOperation(int operation)
{
    if (isOperationChangeable())
        operation_ = operation;
}

void AbstractCondition::setEqual(bool equal)
{
    if (isEqualChangeable())
        equal_ = equal;
}

void AbstractCondition::setNegated(bool negated)
{
    if (isNegatedChangeable())
        negated_ = negated;
}

bool AbstractCondition::equals(const Value& other) const
{
    const auto condition = other.object<AbstractCondition>();
    return condition && type_ == condition->type_ && operation_ == condition->operation_ &&
           negated_ == condition->negated_ && equal_ == condition->equal_;
}

void AbstractCondition::describe(Fields& f)
{
    f.element("xCondition");
    describeCondition(f);
}

// Reads go straight into the fields and not through the setters, so an element also sets a
// property that the setters refuse to change.
void AbstractCondition::describeCondition(Fields& f)
{
    f.kept().attribute("type", type_);
    f.kept().attribute("negated", negated_);
    f.kept().attribute("operation", operation_);
    f.kept().attribute("equal", equal_);
}

namespace {

// The name between "$(" and the final ")", or none for any other text.
Text variableName(const Text& text)
{
    const QStringView view = text.view();
    // "$(region)" loses two characters in front and one behind and gives "region". A text that
    // passes both tests has at least three characters, so there is something left to chop.
    return view.startsWith(u"$(") && view.endsWith(u')') ? Text(view.mid(2).chopped(1)) : Text();
}

Ref<UserVariable> newVariable(const Text& name, const Text& type)
{
    const auto variable = make<UserVariable>(name);
    variable->setTypeNode(type);
    return variable;
}

// The keys of the words that the user reads for an operation, by its number.
constexpr QStringView kOperationKeys[] = {u"",
                                          u"equal to",
                                          u"one of",
                                          u"less than",
                                          u"greater than",
                                          u"between",
                                          u"starting with",
                                          u"contains",
                                          u"null",
                                          u"",
                                          u"",
                                          u"",
                                          u"",
                                          u"like"};

// Tells for many values in a row whether an equal one was there, as `looseEquals` would for each pair.
class SeenValues
{
public:
    // Records the value as well as testing it, so a second call with the same value gives false.
    // Texts are compared by hash alone, which keeps a long column of them fast. An object is
    // compared by its text with the texts seen, and by looseEquals with the objects kept.
    bool isNew(const Value& value)
    {
        const Text text = textOf(value);
        if (value.isText())
            return !objectTexts_.contains(text) && texts_.insert(text).second;
        const auto isEqual = [&](const Value& other) { return looseEquals(other, value); };
        if (texts_.contains(text) || std::ranges::any_of(objects_, isEqual))
            return false;
        // Lets a later text be recognized as equal to this object. It is recorded even for objects
        // beyond the limit below.
        objectTexts_.insert(text);
        // More fields and variables than anybody names are not compared with each other.
        if (objects_.size() < 200)
            objects_.push_back(value);
        return true;
    }

private:
    std::unordered_set<Text> texts_;
    std::vector<Value> objects_;
    std::unordered_set<Text> objectTexts_;
};

Text operationText(int operation)
{
    // The table has 14 entries, so 13 is the last number it knows, and any number outside it gives
    // none.
    const bool isKnown = operation >= 0 && operation < int(std::size(kOperationKeys));
    return isKnown ? ContextManager::getString(Text(kOperationKeys[operation])) : Text();
}

}  // namespace

Condition::Condition(const Text& type)
{
    // Set directly because setType asks a virtual method, and during construction that call would
    // not reach a subclass's override.
    type_ = type;
}

Ref<DataRef> Condition::columnOf(const Xml& element)
{
    const bool isPlain = !element.hasAttribute("class");
    return Tool::createObject<DataRef>(
        isPlain ? AttributeRef::kClass.serverName() : element.attributeBytes("class"), element);
}

bool Condition::isVariable(const Value& value)
{
    return value.object<UserVariable>() || variableName(value.text());
}

bool Condition::isSessionVariable(const Value& value, bool rolesOnly)
{
    const auto variable = value.object<UserVariable>();
    // A text counts with or without its wrapping: "$(_USER_)" and "_USER_" give the same name.
    // With rolesOnly both yield false, while "_ROLES_" and "_GROUPS_" still yield true.
    const Text name = variable ? variable->getName() : variableName(value.text()).orElse(value.text());
    return name == u"_ROLES_" || name == u"_GROUPS_" || (name == u"_USER_" && !rolesOnly);
}

void Condition::addValue(const Value& value)
{
    // The conversion comes before the search, so "$(a)" is compared as a variable with the
    // variables already held.
    const Value added = withVariable(value);
    if (added && !containsValue(added))
        values_->add(added);
}

Value Condition::withVariable(const Value& value) const
{
    const Text name = variableName(value.text());
    // The variable takes the type that the condition has now. A later setType does not reach
    // variables already in the list.
    return name ? Value(newVariable(name, type_)) : value;
}

// The list may hold a whole column of values to choose from, so repeated ones have to be found fast.
void Condition::readValues(const Xml& parent)
{
    // Starts with the values already held, so that an element repeating one of them is left out
    // too.
    SeenValues seen;
    for (const Value& value : *values_)
        seen.isNew(value);
    for (const Xml& element : named(parent, "condition_data")) {
        const Value value = withVariable(parseConditionValue(element));
        const bool isBound = operation_ == BETWEEN && values_->size() < 2;
        // isNew has to stand first, since it also records the value. For a range with 5, 5, 5, the
        // first is new, the second is kept as a bound, and the third is dropped. With the operands
        // swapped, the bounds would go unrecorded and the third 5 would be added.
        if (value && (seen.isNew(value) || isBound))
            values_->add(value);
    }
}

bool Condition::containsValue(const Value& value) const
{
    // This lets addValue accept a second bound equal to the first. It also means that a range
    // holding just 5 answers false when asked for 5.
    if (operation_ == BETWEEN && values_->size() < 2)
        return false;
    return Tool::indexOf(values_, value) >= 0;
}

bool Condition::removeValue(const Value& value)
{
    // Removes every equal value, so a range from 5 to 5 loses both bounds at once.
    return std::erase_if(values_->items(), [&](const Value& held) { return looseEquals(held, value); }) > 0;
}

Value Condition::getValue(int index) const
{
    return index >= 0 && index < values_->size() ? values_->at(index) : Value();
}

std::vector<Ref<UserVariable>> Condition::getAllVariables() const
{
    std::vector<Ref<UserVariable>> variables;
    for (const Value& value : *values_) {
        Ref<UserVariable> variable = value.object<UserVariable>();
        // addValue stores variables as objects, but getValues hands out the list itself, so a
        // plain "$(name)" text can still be in it. Such a text gets a new variable for this
        // result, and the list keeps the text.
        if (const Text name = variableName(value.text()))
            variable = newVariable(name, type_);
        if (!variable)
            continue;
        // For a variable held in the list, this changes the held object itself and not a copy. It
        // is done before the comparison, so the variables are compared with the flag in place.
        if (operation_ == ONE_OF)
            variable->setMultipleSelection(true);
        const bool isThere = std::any_of(variables.begin(), variables.end(),
                                         [&](const auto& other) { return other->equals(variable); });
        if (!isThere)
            variables.push_back(variable);
    }
    return variables;
}

bool Condition::isValid() const
{
    // Looks for variables without a name, as an object or as the text "$()". A condition without
    // values passes.
    return std::none_of(values_->begin(), values_->end(), [](const Value& value) {
        const auto variable = value.object<UserVariable>();
        return variable ? variable->getName().isEmpty() : value.text() == u"$()";
    });
}

bool Condition::equals(const Value& other) const
{
    const auto condition = other.object<Condition>();
    return condition && AbstractCondition::equals(other) && looseEquals(values_, condition->values_);
}

void Condition::describeCondition(Fields& f)
{
    // Must run before the values are read: readValues needs operation_ to recognize the bounds of
    // a range, and type_ for the variables it creates.
    AbstractCondition::describeCondition(f);
    if (f.isReading()) {
        readValues(f.xml());
    } else if (f.isWriting()) {
        for (const Value& value : *values_)
            writeConditionValue(f.xml(), value);
    }
}

bool Condition::writeVariable(Xml element, const Value& value)
{
    const auto variable = value.object<UserVariable>();
    // The name is stored without "$(" and ")". A plain "$(name)" text is thus written like a
    // variable object and comes back as one.
    const Text name = variable ? variable->getName() : variableName(value.text());
    if (!variable && !name)
        return false;
    element.setAttribute("isvariable", true);
    element.setAttribute("name", name);
    element.setAttribute("fieldname", variable ? variable->getChoiceQuery() : Text());
    return true;
}

Ref<UserVariable> Condition::readVariable(const Xml& element, const Text& type)
{
    if (element.attributeBytes("isvariable") != "true")
        return {};
    const auto variable = newVariable(element.attribute("name"), type);
    variable->setChoiceQuery(element.attribute("fieldname"));
    return variable;
}

void Condition::writeConditionValue(Xml parent, const Value& value) const
{
    Xml element = parent.append("condition_data");
    // The element is a handle, so what writeVariable sets on its copy lands in the tree. When it
    // gives false it has set nothing, and the same element can take a field or a text.
    if (writeVariable(element, value))
        return;
    if (const auto ref = value.object<DataRef>()) {
        element.setAttribute("isfield", true);
        ref->writeXML(element);
    } else {
        // Encoded here and decoded in parseConditionValue, so the two have to change together. A
        // value that is neither variable nor field is stored as its text and comes back as a text.
        element.appendText(Tool::byteEncode(textOf(value), true));
    }
}

Value Condition::parseConditionValue(const Xml& element) const
{
    if (const Ref<UserVariable> variable = readVariable(element, type_))
        return variable;
    const Xml field = element.firstElement();
    // Both the flag and a child element are needed. Without either one, the element's text is
    // taken as the value.
    if (field && element.attributeBytes("isfield") == "true")
        return columnOf(field);
    return Tool::byteDecode(element.text());
}

Text Condition::toText() const
{
    const auto bracketed = [](const Text& text) { return u"[" + text + u"]"; };
    Text operation = operationText(operation_);
    // equal_ may be set for any operation but shows in the text for these two alone. Before
    // translation, a negated "less than" with equal_ and the value 5 reads "[is not][less than or
    // equal to][5]".
    if (equal_ && (operation_ == LESS_THAN || operation_ == GREATER_THAN))
        operation = operation + u" " + ContextManager::getString(u"or equal to");
    const Text start =
        bracketed(ContextManager::getString(negated_ ? Text(u"is not") : Text(u"is"))) + bracketed(operation);
    // The null test needs no values, so any left from an earlier operation stay in the list but
    // are not shown.
    return operation_ == NULL_ ? start : start + bracketed(valueText());
}

Text Condition::valueText() const
{
    Text joined;
    for (const Value& value : *values_) {
        const auto ref = value.object<DataRef>();
        // The comma goes in front of a value once there is text before it, so "a" and "b" give
        // "a,b". A field shows its view, which may be a caption, and not its stored form.
        joined = (joined ? joined + u"," : joined) + (ref ? ref->toView() : textOf(value));
        // The user reads true and false in their own language.
        if (type_ == XSchema::BOOLEAN)
            joined = ContextManager::getString(joined);
    }
    return joined;
}

}  // namespace fl
