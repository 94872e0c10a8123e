/*
 * Moves the fields of an object to and from an XML element, and reads plain values and lists from
 * binary data. A field takes the rules collected before it, which clears them for the next one,
 * and the mode then selects the branch that runs. Plain converts between values and text, while
 * the other methods find or create the place where the text stands. A failure changes the mode, so
 * the fields after it match no branch and stay as they are.
 */
#include "fl/util/Fields.h"

#include "fl/util/Codings.h"
#include "fl/util/Texts.h"
#include "platform/base/Guard.h"

namespace fl {

// How the plain types are read and written.
struct Fields::Plain
{
    // Only one encoding is applied even when several rules are set: the escapes win over CDATA,
    // and CDATA over one line. decode has to test in the same order.
    static Text encode(const Text& text, unsigned rules)
    {
        if (rules & (kEscaped | kAllEscaped))
            return Tool::byteEncode(text, rules & kAllEscaped);
        if (rules & kCdata)
            return Tool::encodeCDATA(text);
        return rules & kOneLine ? Tool::encodeNL(text) : text;
    }
    static Text decode(const Text& text, unsigned rules)
    {
        if (rules & (kEscaped | kAllEscaped))
            return Tool::byteDecode(text);
        if (rules & kCdata)
            return Tool::decodeCDATA(text);
        return rules & kOneLine ? Tool::decodeNL(text) : text;
    }

    static void read(const Text& from, unsigned rules, Text& text)
    {
        text = rules & kCoded ? decode(from, rules) : from;
    }
    static void read(const Text& from, unsigned rules, bool& flag)
    {
        // For a text such as "yes" the result is true with kUnlessFalse and false without it.
        flag = rules & kUnlessFalse ? from != u"false" : from == u"true";
    }
    static void read(const Text& from, unsigned rules, double& number)
    {
        number = rules & kReal ? platform::readReal(from) : platform::readInt(from);
    }
    static void read(const Text& from, unsigned rules, std::int32_t& number)
    {
        // The detour through a double lets kReal apply here, too, and turns the NaN of a missing
        // number into 0.
        double real = kNaN;
        read(from, rules, real);
        number = platform::toInt32(real);
    }

    static void read(ByteReader& bytes, unsigned rules, Text& text)
    {
        // An attribute has no flag in the data, so readFlag must not run for it: it would take a
        // byte of the text and shift all that follows. For a child, a true flag means missing.
        if (rules & kAttribute || !bytes.readFlag())
            text = bytes.readText();
        else if (!(rules & kKept))
            text = {};
    }
    static void read(ByteReader& bytes, unsigned, bool& flag) { flag = bytes.readFlag(); }
    // The data holds a whole number even for a double, so kReal changes nothing here.
    static void read(ByteReader& bytes, unsigned, double& number) { number = bytes.readInt32(); }
    static void read(ByteReader& bytes, unsigned, std::int32_t& number) { number = bytes.readInt32(); }

    // The text to write, or none when nothing is to be written.
    static Text write(const Text& text, unsigned rules)
    {
        // Without kFilled, an empty text is still written; only a null one is then left out by
        // Fields::write.
        return rules & kFilled && text.isEmpty() ? Text() : encode(text, rules);
    }
    static Text write(bool flag, unsigned rules)
    {
        if (flag)
            return u"true";
        return rules & kFilled ? Text() : Text(u"false");
    }
    static Text write(std::int32_t number, unsigned) { return platform::numberText(number); }
    static Text write(double number, unsigned rules)
    {
        // An unset number is NaN, which std::trunc keeps. With kWhole, 2.9 is written as 2 and
        // -2.9 as -2.
        if (rules & kFilled && std::isnan(number))
            return {};
        return platform::numberText(rules & kWhole ? std::trunc(number) : number);
    }
};

// When writing, element_ moves from the parent to the new child, so that all later fields land
// inside it. When reading, it is the object's own element already and is only checked.
void Fields::element(const char* name, const char* classAttribute)
{
    const unsigned rules = takeRules();
    if (isWriting()) {
        element_ = element_.append(name);
        if (classAttribute)
            element_.setAttribute(classAttribute, Text::fromUtf8(type_.serverName()));
    } else if (mode_ == Mode::read) {
        // A null element fails under any rules. The class is taken from `class` alone, without the
        // `classname` that classOf falls back on.
        if (!element_ || (rules & kRequired && !element_.is(name)) ||
            (rules & kOfClass && element_.attributeBytes("class") != type_.serverName()))
            refuse(rules, element_);
    }
}

void Fields::refuse(unsigned rules, const Xml& found)
{
    // The limit is in characters: enough to see what came. A table's element would flood the log.
    constexpr qsizetype kTraced = 1000;
    // Reading fails in any case; the rules and the message only decide about the trace. message_
    // isn't cleared after a field, but both rules set it anew.
    fail();
    if (!(rules & (kRequired | kOfClass)) || !message_)
        return;
    Text message = Text::fromUtf8(message_);
    if (message.string().endsWith(u' '))
        message = message + (found ? Text(QString::fromUtf8(found.write()).left(kTraced)) : Text(u"null"));
    platform::trace(message);
}

std::string_view Fields::classOf(const Xml& element)
{
    const std::string_view name = element.attributeBytes("class");
    return name.empty() ? element.attributeBytes("classname") : name;
}

bool Fields::resetsMissing(unsigned rules)
{
    if (rules & kRequired)
        refuse(rules, {});
    // After a refusal this is false as well, so the caller leaves the field untouched.
    return !(rules & (kRequired | kKept));
}

template <class V>
void Fields::field(unsigned rules, const char* name, V& value, const V* whenMissing)
{
    // At most one branch runs. None does after a failure, or when kReceived or kSent excludes the
    // current direction.
    if (isWritten(rules)) {
        write(name, Plain::write(value, rules), rules);
    } else if (isInData(rules)) {
        Plain::read(*bytes_, rules, value);
    } else if (isRead(rules)) {
        const Text text = find(name, rules);
        if (!text && !resetsMissing(rules))
            return;
        // Without a default, the null text goes through Plain::read, which gives each type its own
        // missing value. Binary data never uses the default.
        if (!text && whenMissing)
            value = *whenMissing;
        else
            Plain::read(text, rules, value);
    }
}

// The template's body is in this file, so a further plain type needs a line here besides its
// functions in Plain.
template void Fields::field(unsigned, const char*, Text&, const Text*);
template void Fields::field(unsigned, const char*, bool&, const bool*);
template void Fields::field(unsigned, const char*, double&, const double*);
template void Fields::field(unsigned, const char*, std::int32_t&, const std::int32_t*);

void Fields::write(const char* name, const Text& text, unsigned rules)
{
    if (!text && !(rules & kAlways))
        return;
    if (rules & kAttribute)
        element_.setAttribute(name, text.orElse(u"null"));
    else if (Xml child = element_.append(name); text.isFilled())
        child.appendText(text);
}

void Fields::text(Text& text)
{
    const unsigned rules = takeRules();
    // Other than a child, the element's own text is never read as null: without text it gives an
    // empty one.
    if (isWritten(rules) && text.isFilled())
        element_.appendText(text);
    else if (isRead(rules))
        text = element_.text().orElse(u"");
}

void Fields::wrapped(const char* name, XMLSerializable& object)
{
    const unsigned rules = takeRules();
    if (isWritten(rules)) {
        object.writeXML(element_.append(name));
    } else if (isRead(rules)) {
        // A missing wrapper, or one without an element inside, leaves the object as it is, even
        // with kStrict.
        const Xml element = element_.child(name).firstElement();
        if (element && !object.parseXML(element) && rules & kStrict)
            fail();
    }
}

template <class V>
void Fields::members(const char* item, List<V>& list, unsigned rules)
{
    if (isWritten(rules) && list) {
        for (const V& member : *list) {
            // kFilled is masked out here and applied below to null texts only. Without an
            // encoding, the members "a", null and "" give two elements with kFilled and three
            // without it, the null one being empty.
            const Text text = Plain::write(member, rules & ~kFilled);
            if (text || !(rules & kFilled))
                write(item, text, rules | kAlways);
        }
    } else if (isRead(rules)) {
        std::vector<V> members;
        for (const Xml& element : named(element_, item)) {
            // An element without text still adds a member, so the others keep their positions.
            Plain::read(textOf(element, rules), rules, members.emplace_back());
        }
        if (!members.empty() || rules & kEmptyAsList)
            list = make<ListObject<V>>(std::move(members));
    } else if (isInData(rules)) {
        // Binary data always replaces the list, even when the count is 0 and kEmptyAsList isn't
        // set.
        list = make<ListObject<V>>();
        for (int left = bytes_->readCount(); left > 0; --left) {
            V member{};
            Plain::read(*bytes_, rules, member);
            list->add(std::move(member));
        }
    }
}

template void Fields::members(const char*, List<Text>&, unsigned);
template void Fields::members(const char*, List<double>&, unsigned);

void Fields::joined(const char* name, const Text& separator, List<Text>& list)
{
    const unsigned rules = takeRules();
    if (isWritten(rules)) {
        if (isFilled(list, rules))
            write(name, Tool::arrayToString(list, separator), rules);
    } else if (isRead(rules)) {
        const Xml element = element_.child(name);
        if (!element)
            return;
        const List<Text> members = Tool::split(element.text(), separator);
        // An element that is there replaces the list, with an empty one if split returns null.
        list = members ? members : make<ListObject<Text>>();
    }
}

void Fields::entries(const char* item, const char* key, const char* value, const Map<Text>& map)
{
    const unsigned rules = takeRules();
    if (isWritten(rules)) {
        // The map must not be null here; the overload below checks that before it writes.
        for (const auto& entry : *map) {
            Xml element = element_.append(item);
            element.append(key).appendText(entry.key);
            element.append(value).appendText(entry.value);
        }
    } else if (isRead(rules)) {
        for (const Xml& element : named(element_, item)) {
            Text name, content;
            Plain::read(textOf(element.child(key), rules), rules, name);
            Plain::read(textOf(element.child(value), rules), rules, content);
            // An entry without a key is skipped.
            if (name)
                Tool::putText(map, name, content);
        }
    }
}

void Fields::entries(const char* name, const char* item, const char* key, const char* value, Map<Text>& map)
{
    // The rules are taken even though nothing is written; otherwise they would apply to the next
    // field.
    if (isWriting() && (!map || map->isEmpty()))
        return void(takeRules());
    within(name, [&] {
        // An existing map is filled in place. A new one is stored only once it has an entry, so a
        // null map stays null when nothing was read.
        const Map<Text> held = map ? map : make<MapObject<Text>>();
        entries(item, key, value, held);
        if (!held->isEmpty())
            map = held;
    });
}

}  // namespace fl
