/*
 * Turns one format layer between the XML that a designer sends, the fields of a Format, and the
 * XML or bytes for the client. The parts mask says which fields count, and take is the one place
 * where layers are merged. Reading ends with a take onto an empty Format, so a field whose part is
 * missing keeps its default and can't make two layers unequal. Showing a number looks at kind and
 * pattern alone, not at the mask.
 */
#include "sample/kit/wire/Format.h"

#include "sample/kit/wire/Event.h"

#include <QLocale>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The upper bit of each pair in Part, so that only the designed values of a hint are used.
constexpr int kDesignedBits = 0x2AAAA;
constexpr const char* kSides[] = {"top", "left", "bottom", "right"};

void writeText(Bytes& bytes, const QString& text, int times)
{
    for (int i = 0; i < times; ++i)
        text.isEmpty() ? bytes.absent() : bytes.present().text(text);
}

}  // namespace

Format Format::read(const Element& layer)
{
    const int designed = wholeNumber(layer.attribute(u"hint")) & kDesignedBits;
    // The shift sets the lower bit beside each designed one: a hint of 2 becomes 3, which is
    // Align, while a hint of 1 is masked to 0 and sets nothing.
    Format format{.parts = designed | designed >> 1,
                  .align = wholeNumber(layer.attribute(u"alignValue")),
                  .ink = wholeNumber(layer.child(u"foreground").text) & 0xFFFFFF,
                  .lineColours = layer.child(u"borderColorValue").text,
                  .font = layer.attribute(u"fontValue"),
                  .wraps = layer.attribute(u"wrapValue") == u"true",
                  .alpha = wholeNumber(layer.attribute(u"alphaValue"), 100),
                  .kind = layer.attribute(u"formatValue"),
                  .pattern = layer.attribute(u"formatExtentValue")};
    // The two fallbacks agree only when the text holds a number. A missing background gives 1 and
    // 0 and leaves ground empty, while "0" gives 0 twice and is black.
    if (const QString ground = layer.child(u"background").text; wholeNumber(ground, 1) == wholeNumber(ground))
        format.ground = wholeNumber(ground) & 0xFFFFFF;
    // kSides has the same order as lines, so index 2 is the bottom in both.
    for (std::size_t side = 0; side < format.lines.size(); ++side)
        format.lines[side] = wholeNumber(layer.child(u"borderValue").attribute(Word(kSides[side])));
    // Formats mustn't differ in values that don't count.
    return Format().take(format);
}

Format& Format::take(const Format& other, int wanted)
{
    // Either bit of a pair is enough to copy the field. An empty value is copied too, so a layer
    // that has Ground but no colour clears the ground it is laid over.
    const auto copy = [&](Part part, auto member) {
        if (other.parts & wanted & part)
            this->*member = other.*member;
    };
    copy(Align, &Format::align);
    copy(Ground, &Format::ground);
    copy(Ink, &Format::ink);
    copy(LineColours, &Format::lineColours);
    copy(Lines, &Format::lines);
    copy(Font, &Format::font);
    copy(Wraps, &Format::wraps);
    copy(Alpha, &Format::alpha);
    copy(Number, &Format::kind);
    copy(Number, &Format::pattern);
    parts |= other.parts & wanted;
    return *this;
}

std::optional<QString> Format::show(double number) const
{
    const QString digits = kind == u"CurrencyFormat"  ? u"¤#,##0.00"_s
                           : kind == u"PercentFormat" ? u"#,##0%"_s
                           : kind == u"DecimalFormat" ? pattern
                                                      : QString();
    if (digits.isEmpty())
        return {};
    QLocale english(QLocale::English, QLocale::UnitedStates);
    if (!digits.contains(u','))
        english.setNumberOptions(QLocale::OmitGroupSeparator);
    const bool isShare = digits.contains(u'%');
    // Counts the zeros after the first point: "#,##0.0" has one, so 1234.5 becomes "1,234.5";
    // "#,##0%" has none, so 0.256 becomes "26%".
    const int decimals = int(std::min<qsizetype>(digits.section(u'.', 1).count(u'0'), 15));
    return (digits.contains(u'¤') ? u"€"_s : QString()) +
           english.toString(isShare ? number * 100 : number, 'f', decimals) + (isShare ? u"%"_s : QString());
}

Element Format::toXml() const
{
    Element layer = element("VSFormat", {{"class", "quorvane.uql.viewsheet.VSFormat"}, {"hint", parts}});
    if (parts & Align)
        layer.setDesigned({{"align", align}});
    if (parts & Wraps)
        layer.setDesigned({{"wrap", wraps}});
    if (parts & Alpha)
        layer.setDesigned({{"alpha", alpha}});
    for (const auto& [name, text] : Words{{"font", font}, {"format", kind}, {"formatExtent", pattern}}) {
        if (!text.isEmpty())
            layer.setDesigned({{name, text}});
    }
    if (parts & Ink)
        layer.set({{"fgColor", ink}}).addTexts({{"foreground", ink}});
    if (ground)
        layer.set({{"bgColor", *ground}, {"backgroundDefined", true}}).addTexts({{"background", *ground}});
    for (const char* name : {"border", "borderValue"}) {
        if (parts & Lines)
            layer.add(element(
                name, {{"top", lines[0]}, {"left", lines[1]}, {"bottom", lines[2]}, {"right", lines[3]}}));
    }
    if (!lineColours.isEmpty())
        layer.addTexts({{"borderColor", lineColours}, {"borderColorValue", lineColours}});
    return layer;
}

// Nearly every field is written twice: the designed value and the present one.
void Format::write(Bytes& bytes) const
{
    // The bytes carry no field names, so the order and number of these calls are the format
    // itself. A field without a value must still write its mark of absence, or what follows would
    // shift.
    bytes.int32(align).int32(align).flag(wraps).flag(wraps);
    for (const QString& text : {font, kind, pattern})
        writeText(bytes, text, 2);
    ground ? bytes.present().int32(*ground) : bytes.absent();
    bytes.present().int32(ink).absent().int32(alpha).int32(alpha);
    writeText(bytes, ground ? Word(*ground) : Word(), 1);
    writeText(bytes, parts & Ink ? Word(ink) : Word(), 1);
    for (int i = 0; i < 2; ++i)
        bytes.present().int32(lines[0]).int32(lines[1]).int32(lines[2]).int32(lines[3]);
    writeText(bytes, lineColours, 2);
    // The flags have an order of their own, which doesn't follow Part. Either bit of a pair sets
    // both flags of that part.
    for (const Part part : {Align, Align, LineColours, LineColours, Lines, Lines, Font, Font, Ink, Wraps,
                            Wraps, Alpha, Alpha, Ground, Ink, Ground, Number, Number})
        bytes.flag(parts & part);
    // These flags say that there are no presenters.
    bytes.raw(QByteArray(4, false));
}

}  // namespace sample
