#pragma once

#include "fl/Class2.h"
#include "fl/XMLSerializable.h"
#include "fl/util/Designed.h"
#include "fl/util/XMLTool.h"

#include <optional>

namespace fl {

// What an object looks like on the wire. A class says its fields once, in `describe`, in the order in which
// they are written; reading, writing and copying all run that one function.
//
//     void SelectionBaseVSAssemblyInfo::describe(Fields& f)
//     {
//         SelectionVSAssemblyInfo::describe(f);
//
//         f.attribute("barSize", barSize_);        // barSize="20"
//         f.child("formulaValue", formula_);       // <formulaValue>Sum</formulaValue>
//         f.received().child("search2", search_);  // a rule stands before the field that it is for
//     }
//
// Without a rule, a field is read and written by its type:
// - text: written when there is one; missing reads as none.
// - number: always written, "NaN" when unset; read as a whole number; missing reads as NaN, in an `int` as 0.
// - flag: always written; true only for "true".
// - value, such as a font or a date: by its own text; written when there is one; missing reads as none.
// - object: written when there is one; a new one reads the element; missing reads as none.
// - list: written when it has members; replaced when the element has members, else left as it is.
// - `Designed`: the runtime value is received under the name, the design value goes both ways with "Value"
//   behind it.
// What a missing field reads as can be given after it: f.attribute("width", width_, 1);
class Fields
{
public:
    // ---- Rules. Each is for the one field that follows it.

    // The server sends it and never gets it back.
    Fields& received() { return with(kReceived); }
    // The server gets it and never sends it.
    Fields& sent() { return with(kSent); }
    // When the element lacks it, the field stays as it is.
    Fields& kept() { return with(kKept); }
    // Written only when it says something: a number that is set, a text that isn't empty, a flag that is
    // true, an object that has an element of its own.
    Fields& filled() { return with(kFilled); }
    // Written even when there is no value: as "null" in an attribute, otherwise as an empty element.
    Fields& always() { return with(kAlways); }
    // A list without members is written, too; only a null list isn't.
    Fields& evenEmpty() { return with(kEvenEmpty); }
    // An element without members gives an empty list, instead of leaving the field as it is.
    Fields& emptyAsList() { return with(kEmptyAsList); }
    // An element without text gives an empty text instead of none.
    Fields& emptyAsText() { return with(kEmptyAsText); }
    // A flag that is true unless the text is "false".
    Fields& unlessFalse() { return with(kUnlessFalse); }
    // A number that is read with its decimals.
    Fields& real() { return with(kReal); }
    // A number that is written without its decimals; in a pair, an unset one is written as 0.
    Fields& whole() { return with(kWhole); }
    // Encodings of a text: "a/b" as a[2f]b, the same for every character, the server's own for CDATA, and one
    // that keeps carriage returns on one line.
    Fields& escaped() { return with(kEscaped); }
    Fields& allEscaped() { return with(kAllEscaped); }
    Fields& cdata() { return with(kCdata); }
    Fields& oneLine() { return with(kOneLine); }
    // The element names the class of the object. That is always so when the field's type is abstract.
    Fields& byClass() { return with(kByClass); }
    // When the object is missing, a new one is made.
    Fields& made() { return with(kMade); }
    // When the field is missing or can't be read, reading ends and fails; what was read before stays. When it
    // is missing, the message is traced, followed by the element if the message ends in a blank.
    Fields& required(const char* message = nullptr)
    {
        message_ = message;
        return with(kRequired);
    }
    // The element must name exactly this class. Otherwise reading fails and the message is traced.
    Fields& ofClass(const char* message)
    {
        message_ = message;
        return with(kOfClass);
    }
    // The object may be missing, but if it is there and can't be read, reading ends and fails.
    Fields& strict() { return with(kStrict); }

    // ---- Fields.

    // The name of the object's own element. It must come before all fields. `classAttribute` is the attribute
    // that holds the server's name of the class.
    void element(const char* name, const char* classAttribute = "class");
    // The same for an element that doesn't name its class, since its owner knows what it holds.
    void plainElement(const char* name) { element(name, nullptr); }

    // A text, number, flag or other value in an attribute.
    template <class V>
    void attribute(const char* name, V& value)
    {
        field(takeRules() | kAttribute, name, value);
    }
    template <class V>
    void attribute(const char* name, V& value, const std::type_identity_t<V>& whenMissing)
    {
        field(takeRules() | kAttribute, name, value, &whenMissing);
    }
    // The same in the text of a child element.
    template <class V>
    void child(const char* name, V& value)
    {
        field(takeRules(), name, value);
    }
    template <class V>
    void child(const char* name, V& value, const std::type_identity_t<V>& whenMissing)
    {
        field(takeRules(), name, value, &whenMissing);
    }
    // A position or a size in two attributes. It is missing when either of them is.
    template <class V>
    void pair(const char* first, const char* second, std::optional<V>& value);
    // The text of the element itself.
    void text(Text& text);

    // An object that writes its own element, which is found by this name.
    template <class T>
    void object(const char* name, Ref<T>& object);
    // The same inside another element, which may name the class, too: <source><sourceInfo type="7"/></source>
    template <class T>
    void wrapped(const char* name, Ref<T>& object);
    // The same for a member that is never replaced: it reads the element itself.
    void wrapped(const char* name, XMLSerializable& object);

    // A list of texts, numbers or objects: <labels><label>A</label><label>B</label></labels>. An object that
    // can't be made or read is left out.
    template <class V>
    void list(const char* name, const char* item, List<V>& list);
    // The same without the element around the items.
    template <class V>
    void items(const char* item, List<V>& list);
    // Objects of an abstract type. An element that doesn't name its class gives one of `whenMissing`.
    template <class T>
    void items(const char* item, List<Ref<T>>& list, const platform::ClassInfo& whenMissing);
    // Texts joined into one, with a separator between them. Empty ones are lost.
    void joined(const char* name, const Text& separator, List<Text>& list);
    // <property><key>a</key><value>b</value></property> for each entry of a map. What is read is added to the
    // map; an entry without a value removes its key.
    void entries(const char* item, const char* key, const char* value, const Map<Text>& map);
    // The same inside an element, which is written when the map has entries. A null map is made when the
    // first entry is read.
    void entries(const char* name, const char* item, const char* key, const char* value, Map<Text>& map);

    // Fields of a child element. `describe` says them; it runs when the element is there, and always when
    // writing.
    template <class F>
    void within(const char* name, F describe);
    // The same for a value that may be missing. `describe` gets the value, and doesn't run when there is none
    // to write.
    template <class V, class F>
    void within(const char* name, std::optional<V>& value, F describe);

    // ---- For classes that do something by hand between their fields.

    // A value that travels as a text, such as a font. One that has a pattern travels as that, since its other
    // text is for display.
    template <class V>
    static std::optional<V> valueOf(const Text& text);

    bool isReading() const { return mode_ == Mode::read || mode_ == Mode::data; }
    bool isWriting() const { return mode_ == Mode::write; }
    // The element that is being read or written; none for binary data.
    const Xml& xml() const { return element_; }
    // Ends the reading and makes it fail, as `required` does.
    void fail() { mode_ = Mode::failed; }
    bool hasFailed() const { return mode_ == Mode::failed; }

private:
    friend class XMLCloneable;

    enum class Mode : std::uint8_t { read, write, data, failed };
    enum Rule : unsigned {
        kReceived = 1 << 0,
        kSent = 1 << 1,
        kKept = 1 << 2,
        kFilled = 1 << 3,
        kAlways = 1 << 4,
        kUnlessFalse = 1 << 5,
        kReal = 1 << 6,
        kWhole = 1 << 7,
        kByClass = 1 << 8,
        kMade = 1 << 9,
        kRequired = 1 << 10,
        kEscaped = 1 << 11,
        kAllEscaped = 1 << 12,
        kCdata = 1 << 13,
        kOneLine = 1 << 14,
        kStrict = 1 << 15,
        kAttribute = 1 << 16,
        kEvenEmpty = 1 << 17,
        kEmptyAsText = 1 << 18,
        kOfClass = 1 << 19,
        kEmptyAsList = 1 << 20,
        kCoded = kEscaped | kAllEscaped | kCdata | kOneLine,
    };

    struct Plain;

    // For reading this element, or for writing into it.
    Fields(Mode mode, const Xml& element, const platform::ClassInfo& type)
        : mode_(mode), element_(element), type_(type)
    {}
    // For reading binary data, which holds the fields in the same order: a number as 32 bits; a flag as one
    // byte; an attribute as its text; a child as a flag that is true when it is missing, and else its text;
    // an object as its class and its data.
    Fields(ByteReader& bytes, const platform::ClassInfo& type)
        : mode_(Mode::data), bytes_(&bytes), type_(type)
    {}

    Fields& with(Rule rule)
    {
        rules_ |= rule;
        return *this;
    }
    unsigned takeRules() { return std::exchange(rules_, 0); }
    bool isWritten(unsigned rules) const { return mode_ == Mode::write && !(rules & kReceived); }
    bool isRead(unsigned rules) const { return mode_ == Mode::read && !(rules & kSent); }
    // The text of a field; none when it is missing, or when it is a child without a text.
    Text find(const char* name, unsigned rules) const
    {
        return rules & kAttribute ? element_.attribute(name) : textOf(element_.child(name), rules);
    }
    static Text textOf(const Xml& element, unsigned rules)
    {
        const Text text = element.text();
        if (text.isFilled())
            return text;
        return element && rules & kEmptyAsText ? Text(u"") : Text();
    }
    bool isInData(unsigned rules) const { return mode_ == Mode::data && !(rules & (kReceived | kSent)); }
    // To be called for a missing field. True when the field must be set to the value for that case. A
    // required field makes the reading fail instead.
    bool resetsMissing(unsigned rules);
    void refuse(unsigned rules, const Xml& found);
    void write(const char* name, const Text& text, unsigned rules);

    // These handle the plain types: Text, bool, double and std::int32_t.
    template <class V>
    void field(unsigned rules, const char* name, V& value, const V* whenMissing = nullptr);
    template <class V>
    void field(unsigned rules, const char* name, std::optional<V>& value);
    template <class V>
    static Text textOf(const V& value);
    template <class V>
    void field(unsigned rules, const char* name, Designed<V>& value);

    template <class V>
    static bool isFilled(const List<V>& list, unsigned rules)
    {
        return rules & kAlways || (list && (rules & kEvenEmpty || !list->isEmpty()));
    }
    // For Text and double.
    template <class V>
    void members(const char* item, List<V>& list, unsigned rules);
    template <class T>
    void members(const char* item, List<Ref<T>>& list, unsigned rules,
                 const platform::ClassInfo* whenMissing = nullptr);

    // The server's class name in an element, from its attribute `class` or `classname`.
    static std::string_view classOf(const Xml& element);
    // A new object for this element, or null when its class isn't registered.
    template <class T>
    static Ref<T> create(const Xml& element, unsigned rules,
                         const platform::ClassInfo* whenMissing = nullptr);
    template <class T>
    static Ref<T> missing(unsigned rules)
    {
        if constexpr (!std::is_abstract_v<T>) {
            if (rules & kMade)
                return make<T>();
        }
        return {};
    }
    template <class T>
    Ref<T> read(const Xml& element, unsigned rules, const Xml& around = {});

    Mode mode_;
    unsigned rules_ = 0;
    const char* message_ = nullptr;
    Xml element_;
    ByteReader* bytes_ = nullptr;
    const platform::ClassInfo& type_;
};

template <class V>
std::optional<V> Fields::valueOf(const Text& text)
{
    if constexpr (requires { V::parsePattern(text); })
        return text ? V::parsePattern(text) : std::optional<V>();
    else
        return V::parseString(text);
}

template <class V>
Text Fields::textOf(const V& value)
{
    if constexpr (requires { value.getPattern(); })
        return value.getPattern();
    else
        return value.toString();
}

template <class V>
void Fields::field(unsigned rules, const char* name, std::optional<V>& value)
{
    Text text = value && isWriting() ? textOf(*value) : Text();
    field(rules, name, text);
    if ((isRead(rules) || isInData(rules)) && (text || !(rules & kKept)))
        value = valueOf<V>(text);
}

template <class V>
void Fields::field(unsigned rules, const char* name, Designed<V>& value)
{
    field(rules, (std::string(name) + "Value").c_str(), value.design);
    field(rules | kReceived, name, value.runtime);
}

template <class V>
void Fields::pair(const char* first, const char* second, std::optional<V>& value)
{
    const unsigned rules = takeRules();
    if (isWriting() ? !value : !isRead(rules))
        return;
    if (isReading() && !(element_.hasAttribute(first) && element_.hasAttribute(second)))
        return;

    auto [a, b] = value.value_or(V());
    if (isWriting() && rules & kWhole) {
        a = platform::toInt32(a);
        b = platform::toInt32(b);
    }
    field(rules | kAttribute, first, a);
    field(rules | kAttribute, second, b);
    if (isReading())
        value = V(a, b);
}

template <class T>
Ref<T> Fields::create(const Xml& element, unsigned rules, const platform::ClassInfo* whenMissing)
{
    if constexpr (!std::is_abstract_v<T>) {
        if (!(rules & kByClass))
            return make<T>();
    }
    const std::string_view className = classOf(element);
    const Ref<Object> object =
        className.empty() && whenMissing ? whenMissing->make() : Class2::newInstance(className);
    return Ref<T>(dynamic_cast<T*>(object.get()));
}

template <class T>
Ref<T> Fields::read(const Xml& element, unsigned rules, const Xml& around)
{
    const Ref<T> object = create<T>(around.hasAttribute("class") ? around : element, rules);
    const bool isComplete = object && object->parseXML(element);
    if (!isComplete && rules & (kRequired | kStrict))
        fail();
    return object;
}

template <class T>
void Fields::object(const char* name, Ref<T>& object)
{
    const unsigned rules = takeRules();
    if (isWritten(rules)) {
        if (object)
            object->writeXML(element_);
    } else if (isRead(rules)) {
        if (const Xml element = element_.child(name))
            object = read<T>(element, rules);
        else if (resetsMissing(rules))
            object = missing<T>(rules);
    } else if (isInData(rules)) {
        object = XMLTool::readObject<T>(*bytes_);
    }
}

template <class T>
void Fields::wrapped(const char* name, Ref<T>& object)
{
    const unsigned rules = takeRules();
    if (isWritten(rules)) {
        if (!object)
            return;
        Xml wrapper = element_.append(name);
        if (!object->writeXML(wrapper) && rules & kFilled)
            wrapper.detach();
    } else if (isRead(rules)) {
        if (const Xml element = element_.child(name).firstElement())
            object = read<T>(element, rules, element_.child(name));
        else if (resetsMissing(rules))
            object.reset();
    }
}

template <class V>
void Fields::items(const char* item, List<V>& list)
{
    members(item, list, takeRules());
}

template <class V>
void Fields::list(const char* name, const char* item, List<V>& list)
{
    const unsigned rules = rules_;
    if (isWriting() && !isFilled(list, rules))
        return void(takeRules());
    within(name, [&] { members(item, list, rules); });
}

template <class T>
void Fields::items(const char* item, List<Ref<T>>& list, const platform::ClassInfo& whenMissing)
{
    members(item, list, takeRules(), &whenMissing);
}

template <class T>
void Fields::members(const char* item, List<Ref<T>>& list, unsigned rules,
                     const platform::ClassInfo* whenMissing)
{
    if (isWritten(rules) && list) {
        for (const Ref<T>& member : *list) {
            if (member)
                member->writeXML(element_);
        }
    } else if (isRead(rules)) {
        std::vector<Ref<T>> members;
        for (const Xml& element : named(element_, item)) {
            Ref<T> member = create<T>(element, rules, whenMissing);
            if (member && member->parseXML(element)) {
                members.push_back(std::move(member));
            } else if (rules & kRequired) {
                fail();
                break;
            }
        }
        if (!members.empty() || rules & kEmptyAsList)
            list = make<ListObject<Ref<T>>>(std::move(members));
    }
}

template <class F>
void Fields::within(const char* name, F describe)
{
    const unsigned rules = takeRules();
    if (isInData(rules))
        return describe();
    if (!isWritten(rules) && !isRead(rules))
        return;
    Xml inner = isWriting() ? element_.append(name) : element_.child(name);
    if (!inner)
        return void(resetsMissing(rules));
    std::swap(element_, inner);
    describe();
    std::swap(element_, inner);
}

template <class V, class F>
void Fields::within(const char* name, std::optional<V>& value, F describe)
{
    if (isWriting() && !value)
        return void(takeRules());
    within(name, [&] { describe(value ? *value : value.emplace()); });
}

}  // namespace fl
