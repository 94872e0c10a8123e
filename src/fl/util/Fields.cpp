#include "fl/util/Fields.h"

#include "fl/util/Codings.h"
#include "fl/util/Texts.h"
#include "platform/base/Guard.h"
#include "platform/base/SharedTexts.h"

namespace fl {

// The plain types on the wire.
struct Fields::Plain
{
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

    // Bytes without data are those of a missing field.
    static void read(std::string_view bytes, unsigned rules, Text& text)
    {
        text = bytes.data() ? decode(platform::sharedText(bytes), rules) : Text();
    }
    static void read(std::string_view bytes, unsigned rules, bool& flag)
    {
        flag = rules & kUnlessFalse ? bytes != "false" : bytes == "true";
    }
    static void read(std::string_view bytes, unsigned rules, double& number)
    {
        number = rules & kReal ? platform::readReal(bytes) : platform::readInt(bytes);
    }
    static void read(std::string_view bytes, unsigned, std::int32_t& number)
    {
        number = platform::toInt32(platform::readInt(bytes));
    }

    // The text of a child; false when there is nothing to read.
    template <class V>
    static bool readText(std::string_view bytes, unsigned rules, V& value)
    {
        if (bytes.empty() && !(std::is_same_v<V, Text> && bytes.data() && rules & kEmptyAsText))
            return false;
        if constexpr (std::is_same_v<V, Text>)
            value = decode(Xml::plainText(bytes), rules);
        else
            read(bytes, rules, value);
        return true;
    }
    template <class V>
    static bool readChild(const Xml& child, unsigned rules, V& value)
    {
        return readText(child ? child.textBytes() : std::string_view(), rules, value);
    }

    static void read(ByteReader& bytes, unsigned rules, Text& text)
    {
        if (rules & kAttribute || !bytes.readFlag())
            text = bytes.readText();
        else if (!(rules & kKept))
            text = {};
    }
    static void read(ByteReader& bytes, unsigned, bool& flag) { flag = bytes.readFlag(); }
    static void read(ByteReader& bytes, unsigned, double& number) { number = bytes.readInt32(); }
    static void read(ByteReader& bytes, unsigned, std::int32_t& number) { number = bytes.readInt32(); }

    // None for what isn't written.
    static Text write(const Text& text, unsigned rules)
    {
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
        if (rules & kFilled && std::isnan(number))
            return {};
        return platform::numberText(rules & kWhole ? platform::cut(number) : number);
    }
};

void Fields::element(const char* name, const char* classAttribute)
{
    const unsigned rules = takeRules();
    if (isWriting()) {
        element_ = element_.append(name);
        if (classAttribute)
            element_.setAttribute(classAttribute, Text::fromUtf8(type_.serverName()));
    } else if (mode_ == Mode::read && !(element_ && (element_.is(name) || !(rules & kRequired)))) {
        refuse(rules, element_);
    }
}

void Fields::refuse(unsigned rules, const Xml& found)
{
    // Enough to see what came; a table's element would flood the log.
    constexpr qsizetype kTraced = 1000;
    fail();
    if (!(rules & kRequired) || !message_)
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

const char* Fields::designName(std::string_view name)
{
    static std::string& design = *new std::string;
    return design.assign(name).append("Value").c_str();
}

bool Fields::takesMissing(unsigned rules)
{
    if (rules & kRequired)
        refuse(rules, {});
    return !(rules & (kRequired | kKept));
}

template <class V>
void Fields::field(std::string_view name, V& value, const V* whenMissing)
{
    const unsigned rules = takeRules();
    if (isWritten(rules)) {
        write(name.data(), Plain::write(value, rules), rules);
    } else if (isInData(rules)) {
        Plain::read(*bytes_, rules, value);
    } else if (isRead(rules)) {
        if (rules & kAttribute) {
            const std::string_view bytes = parts_->attribute(name);
            if (bytes.data())
                return Plain::read(bytes, rules, value);
        } else if (Plain::readText(parts_->childText(name), rules, value)) {
            return;
        }
        if (!takesMissing(rules))
            return;
        if (whenMissing)
            value = *whenMissing;
        else
            Plain::read(std::string_view(), rules, value);
    }
}

template void Fields::field(std::string_view, Text&, const Text*);
template void Fields::field(std::string_view, bool&, const bool*);
template void Fields::field(std::string_view, double&, const double*);
template void Fields::field(std::string_view, std::int32_t&, const std::int32_t*);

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
        const Xml element = parts_->child(name).firstElement();
        if (element && !object.parseXML(element) && rules & kStrict)
            fail();
    }
}

template <class V>
void Fields::members(const char* item, List<V>& list, unsigned rules)
{
    if (isWritten(rules) && list) {
        for (const V& member : *list) {
            const Text text = Plain::write(member, rules & ~kFilled);
            if (text || !(rules & kFilled))
                write(item, text, rules | kAlways);
        }
    } else if (isRead(rules)) {
        std::vector<V> members;
        for (const Xml& element : named(element_, item)) {
            V& member = members.emplace_back();
            if (!Plain::readChild(element, rules, member))
                Plain::read(std::string_view(), rules, member);
        }
        if (!members.empty())
            list = make<ListObject<V>>(std::move(members));
    } else if (isInData(rules)) {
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
        const Xml element = parts_->child(name);
        if (!element)
            return;
        const List<Text> members = Tool::split(element.text(), separator);
        list = members ? members : make<ListObject<Text>>();
    }
}

void Fields::entries(const char* item, const char* key, const char* value, const Map<Text>& map)
{
    const unsigned rules = takeRules();
    if (isWritten(rules)) {
        for (const auto& entry : *map) {
            Xml element = element_.append(item);
            element.append(key).appendText(entry.key);
            element.append(value).appendText(entry.value);
        }
    } else if (isRead(rules)) {
        for (const Xml& element : named(element_, item)) {
            Text name, content;
            if (Plain::readChild(element.child(key), rules, name) &&
                Plain::readChild(element.child(value), rules, content))
                map->put(name, content);
        }
    }
}

void Fields::entries(const char* name, const char* item, const char* key, const char* value, Map<Text>& map)
{
    if (isWriting() && (!map || map->isEmpty()))
        return void(takeRules());
    within(name, [&] {
        if (!map)
            map = make<MapObject<Text>>();
        entries(item, key, value, map);
    });
}

}  // namespace fl
