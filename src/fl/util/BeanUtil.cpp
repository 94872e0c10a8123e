#include "fl/util/BeanUtil.h"

#include "fl/util/Boxed.h"
#include "fl/util/Elements.h"
#include "fl/util/Format.h"
#include "fl/util/Geometry.h"
#include "fl/util/Hyperlink.h"
#include "fl/util/MetaImage.h"
#include "fl/util/ZandleDates.h"
#include "fl/util/ZandleFont.h"

namespace fl {

using platform::readInt;
using platform::readReal;

namespace {

// Declared types, and their names in the element.
struct TypeName
{
    QStringView declared;
    QStringView type;
};

constexpr TypeName kTypeNames[] = {
    {u"java.util.Date", u"Date"},
    {u"java.awt.Color", u"Color"},
    {u"java.awt.Dimension", u"Dimension"},
    {u"java.awt.Font", u"Font"},
    {u"java.text.Format", u"Format"},
    {u"java.awt.Image", u"Image"},
    {u"java.awt.Insets", u"Insets"},
    {u"quorvane.report.Position", u"Position"},
    {u"quorvane.report.Size", u"Size"},
    {u"quorvane.report.TOC", u"TOC"},
    {u"quorvane.report.Hyperlink", u"Hyperlink"},
    {u"boolean", u"Boolean"},
    {u"double", u"Double"},
    {u"float", u"Float"},
    {u"int", u"Integer"},
    {u"long", u"Long"},
    {u"[Ldouble;", u"double[]"},
    {u"[D", u"double[]"},
    {u"[Ljava.lang.String;", u"String[]"},
    {u"[Ljava.lang.Object;", u"String[]"},
};

Text typeOf(const Text& declaredType, const Value& value, const Text& hint)
{
    if (declaredType == u"java.lang.Number") {
        const bool isUnset = value == Value(u"") || value == Value(0);
        return hint == u"Double" || !isUnset ? u"Double" : u"String";
    }
    for (const TypeName& name : kTypeNames) {
        if (declaredType == name.declared || declaredType == name.type)
            return Text(name.type);
    }
    return u"String";
}

// Reads a date in any of its forms. A text without digits isn't a date, and doesn't mean the current time
// either.
std::optional<ZandleDateTime> readDate(const Text& text)
{
    const QStringView view = text.view();
    if (std::none_of(view.begin(), view.end(), [](QChar c) { return c >= u'0' && c <= u'9'; }))
        return {};
    if (const auto day = ZandleDate::parseString(text))
        return ZandleDateTime::toZandleDateTime(*day);
    const auto instant = ZandleDateTime::parseString(text);
    return instant ? instant : ZandleDateTime::parseDateTimeString(text);
}

// A date exactly as it came. Its text can't distinguish the two hours that have the same name when summer
// time ends.
struct Instant
{
    double milliseconds;

    Text toString() const { return ZandleDateTime::fromMilliseconds(milliseconds).getDateTimeString(); }
    friend bool operator==(const Instant&, const Instant&) = default;
};

Value listOfTexts(const Xml& element)
{
    const auto texts = make<ValueList>();
    // The client itself writes a list of texts as one attribute.
    if (const Text joined = element.attribute("Value"); joined.isFilled()) {
        for (const QStringView text : joined.view().split(u','))
            texts->add(Text(text));
    }
    for (const Xml& child : elements(element))
        texts->add(child.anyText());
    return texts;
}

Value listOfNumbers(const Text& joined)
{
    const auto numbers = make<ValueList>();
    if (joined.isFilled()) {
        for (const double number : Tool::parseArray(joined, [](const Text& text) { return readReal(text); }))
            numbers->add(number);
    }
    return numbers;
}

Value readHyperlink(const Xml& element)
{
    const auto link = make<Hyperlink>(element.attribute("Value"));
    if (const Xml child = element.child("Hyperlink"))
        link->parseXML(child);
    return link;
}

Value readValue(const Xml& element, const Text& type)
{
    const Text value = element.attribute("Value");
    if (type == u"Null")
        return {};
    if (type == u"Color" || type == u"Integer" || type == u"Long")
        return readInt(value);
    if (type == u"Double" || type == u"Float")
        return readReal(value);
    if (type == u"Boolean")
        return value == u"true";
    if (type == u"TOC")
        return value;
    if (type == u"Date")
        return boxed(Instant{readInt(value)});
    if (type == u"Dimension" || type == u"Size")
        return boxed(Dimension::parse(value));
    if (type == u"Position")
        return boxed(Position::parse(value));
    if (type == u"Insets")
        return boxed(Insets::parse(value));
    if (type == u"Font") {
        const auto font = ZandleFont::parseString(value);
        return font ? boxed(*font) : Value();
    }
    if (type == u"Format")
        return boxed(Format(element.attribute("FormatType"), element.attribute("Format")));
    if (type == u"Image")
        return boxed(MetaImage{element.attribute("PathType"), element.text()});
    if (type == u"Hyperlink")
        return readHyperlink(element);
    if (type == u"double[]")
        return listOfNumbers(value);
    if (type == u"String[]")
        return listOfTexts(element);
    const Text text = element.text();
    return text == u"null" ? Text() : text;
}

// The value to write; none when it is unset.
Value outgoing(const Text& type, const Value& value)
{
    if (type == u"Color" && value.isNumber() && std::isnan(value.number()))
        return {};
    if (type == u"Date") {
        if (const Instant* instant = unboxed<Instant>(value); instant && !std::isnan(instant->milliseconds))
            return instant->milliseconds;
        const auto date = readDate(textOf(value));
        return date ? Value(date->toMilliseconds()) : Value();
    }
    return value;
}

// Insets and points have another text for display than for the wire.
Text attributeOf(const Value& value)
{
    if (const Insets* insets = unboxed<Insets>(value))
        return textOf(listOf<Value>({insets->top, insets->left, insets->bottom, insets->right}));
    if (const Position* position = unboxed<Position>(value))
        return textOf(listOf<Value>({position->x, position->y}));
    return textOf(value);
}

void writeValue(Xml& element, const Text& type, const Value& value)
{
    if (type == u"String") {
        element.appendText(textOf(value));
    } else if (const Format* format = unboxed<Format>(value)) {
        element.setAttribute("FormatType", format->getType());
        element.setAttribute("Format", format->getPattern());
    } else if (const MetaImage* image = unboxed<MetaImage>(value)) {
        element.setAttribute("PathType", image->pathType);
        element.appendText(image->path);
    } else {
        element.setAttribute("Value", attributeOf(value));
        if (const auto link = value.object<Hyperlink>())
            link->writeXML(element);
    }
}

}  // namespace

std::optional<PropertyValue> BeanUtil::readPropertyValue(const Xml& element)
{
    if (!element.isElement())
        return {};
    const Text type = element.attribute("Type");
    return PropertyValue{element.attribute("Name"), type, readValue(element, type)};
}

Xml BeanUtil::writePropertyValue(Xml parent, const char* tag, const Text& name, const Text& declaredType,
                                 const Value& value, const Text& hint)
{
    Xml element = parent.append(tag);
    element.setAttribute("Name", name);
    const Text type = typeOf(declaredType, value, hint);
    const Value sent = outgoing(type, value);
    element.setAttribute("Type", sent ? type : Text(u"Null"));
    if (!sent)
        return element;

    const Ref<ValueList> objects = declaredType == u"[Ljava.lang.Object;" ? sent.list() : Ref<ValueList>();
    if (objects) {
        for (const Value& object : *objects)
            Tool::createVNode(element, "Value", object);
    } else {
        writeValue(element, type, sent);
    }
    return element;
}

}  // namespace fl
