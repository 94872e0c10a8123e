/*
 * Keeps, compares, copies and serialises two layers of a chart text's look: what an author set and
 * what a style sheet gives. Both hold their values in one `Look`, where each value has a flag that
 * says whether the layer decides it. `setColor` and its like change value and flag together, and
 * the comparisons treat the two separately. `describe` serves both reading and writing, so its
 * calls fix the form of the element in both directions.
 */
#include "fl/data/vs/graph/TextFormat.h"

#include "fl/data/vs/format/VSFormat.h"
#include "fl/util/Boxed.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

using platform::sameNumber;

void TextLayer::describeColorsAndFont(Fields& f)
{
    f.kept().filled().attribute("color", look_.color);
    f.kept().filled().attribute("bg", look_.background);
    f.kept().filled().attribute("alpha", look_.alpha);
    f.kept().attribute("font", look_.font);
}

void TextLayer::describeAlignment(Fields& f)
{
    // NONE, the default of `TextFormat`, is left out when writing. Reading has to try the
    // attribute in any case, because the value held so far says nothing about what the element
    // contains.
    if (f.isReading() || look_.align != ZandleConstants::NONE)
        f.kept().filled().attribute("align", look_.align);
}

bool TextLayer::hasValuesOf(const TextLayer& other) const
{
    const Look& a = look_;
    const Look& b = other.look_;
    // Unset numbers are NaN, and NaN == NaN is false, so with a plain == two layers without a
    // colour would differ.
    return sameNumber(a.color, b.color) && sameNumber(a.background, b.background) &&
           sameNumber(a.alpha, b.alpha) && sameNumber(a.align, b.align) && a.font == b.font;
}

bool TextLayer::hasFlagsOf(const TextLayer& other) const
{
    const auto flags = [](const Look& look) {
        // A flag that is added to `Look` must be added here too, or layers that differ only in
        // that flag count as equal.
        return std::tuple(look.definesColor, look.definesBackground, look.definesAlpha, look.definesFont,
                          look.definesAlign);
    };
    return flags(look_) == flags(other.look_);
}

void TextFormat::setColor(double color)
{
    look_.color = color;
    look_.definesColor = true;
}

void TextFormat::setBackground(double color)
{
    look_.background = color;
    look_.definesBackground = true;
}

void TextFormat::setAlpha(double percent)
{
    look_.alpha = percent;
    look_.definesAlpha = true;
}

void TextFormat::setAlignment(double bits)
{
    look_.align = bits;
    look_.definesAlign = true;
}

void TextFormat::setFont(const std::optional<ZandleFont>& font)
{
    look_.font = font;
    // Unlike the numbers, where setting NaN still defines the value, setting no font takes the
    // definition back.
    look_.definesFont = font.has_value();
}

void TextFormat::setRotation(double degrees)
{
    rotation_ = degrees;
    definesRotation_ = true;
}

void TextFormat::applyFontSetting(const FontSetting& setting, const std::optional<ZandleFont>& base)
{
    const std::optional<ZandleFont>& start = base ? base : setting.font;
    setFont(
        setting.appliedTo(start.value_or(ZandleFont(VSFormat::DEFAULT_FONT, VSFormat::DEFAULT_FONT_SIZE))));
}

void TextFormat::copyFormat(const TextFormat& source)
{
    // This brings the flags along with the values. `clearAll` relies on that: copying a new format
    // restores alpha 100 and alignment NONE and leaves nothing defined.
    look_ = source.look_;
    rotation_ = source.rotation_;
    definesRotation_ = source.definesRotation_;
    format_ = source.format_;
    formatSpec_ = source.formatSpec_;
}

bool TextFormat::equals(const Value& other) const
{
    const auto format = other.object<TextFormat>();
    // `mixedEquals` has to come first: it is false when `other` holds no `TextFormat`, which keeps
    // the null `format` from being dereferenced.
    return mixedEquals(other) && hasFlagsOf(*format) && definesRotation_ == format->definesRotation_;
}

bool TextFormat::mixedEquals(const Value& other) const
{
    const auto format = other.object<TextFormat>();
    return format && hasValuesOf(*format) && sameNumber(rotation_, format->rotation_) &&
           format_ == format->format_ && formatSpec_ == format->formatSpec_;
}

void TextFormat::describe(Fields& f)
{
    f.element("textFormat");
    // The flags are bound to their fields directly, not through the setters, so reading a colour
    // doesn't by itself make it defined.
    f.attribute("fontDefined", look_.definesFont);
    f.attribute("colorDefined", look_.definesColor);
    f.attribute("bgDefined", look_.definesBackground);
    f.attribute("rotationDefined", definesRotation_);
    f.attribute("alignDefined", look_.definesAlign);
    f.attribute("alphaDefined", look_.definesAlpha);
    describeColorsAndFont(f);
    f.kept().filled().real().attribute("rotation", rotation_);
    describeAlignment(f);
    f.within("XFormatInfo", [&] {
        f.child("format", format_);
        // "null" is the server's word for no pattern.
        if (f.isReading() || !(formatSpec_ == u"null"))
            f.child("formatSpec", formatSpec_);
    });
}

Text TextFormat::toText() const
{
    return u"TextFormat: " + Tool::bracketed({getColor(), getBackground(), getAlpha(), boxed(getFont()),
                                              rotation_, getAlignment(), format_, formatSpec_});
}

List<Text> CSSTextFormat::getCSSIDs() const
{
    return Tool::orEmpty(ids_);
}

List<Text> CSSTextFormat::getCSSClasses() const
{
    return Tool::orEmpty(classes_);
}

void CSSTextFormat::addCSSAttribute(const Text& key, const Text& value)
{
    // The map is made on first use. One that exists is changed in place, so layers that share it
    // through `copyFormat` see the new key too; layers copied while there was no map each make
    // their own.
    if (!attributes_)
        attributes_ = make<MapObject<Text>>();
    Tool::putText(attributes_, key, value);
}

void CSSTextFormat::copyFormat(const CSSTextFormat& source)
{
    // Copied out before `look_` is overwritten, since this layer's own font would be gone
    // afterwards. The flag `definesFont` comes from the source either way.
    const std::optional<ZandleFont> font = source.look_.font ? source.look_.font : look_.font;
    look_ = source.look_;
    look_.font = font;
    cssType_ = source.cssType_;
    cssID_ = source.cssID_;
    cssClass_ = source.cssClass_;
    attributes_ = source.attributes_;
    ids_ = source.ids_;
    classes_ = source.classes_;
}

bool CSSTextFormat::equals(const Value& other) const
{
    const auto format = other.object<CSSTextFormat>();
    return format && hasValuesOf(*format) && hasFlagsOf(*format) && cssType_ == format->cssType_ &&
           cssID_ == format->cssID_ && cssClass_ == format->cssClass_ &&
           Tool::mapToString(attributes_) == Tool::mapToString(format->attributes_);
}

Ref<Object> CSSTextFormat::clone() const
{
    const Ref<CSSTextFormat> copy = make<CSSTextFormat>();
    copy->copyFormat(*this);
    return copy;
}

void CSSTextFormat::describe(Fields& f)
{
    f.element("cssTextFormat");
    f.kept().attribute("cssType", cssType_);
    f.kept().attribute("cssID", cssID_);
    f.kept().attribute("cssClass", cssClass_);
    f.attribute("colorDefined", look_.definesColor);
    f.attribute("bgDefined", look_.definesBackground);
    f.attribute("alphaDefined", look_.definesAlpha);
    f.attribute("fontDefined", look_.definesFont);
    f.attribute("alignDefined", look_.definesAlign);
    describeColorsAndFont(f);
    describeAlignment(f);
    f.joined("idCollection", u",", ids_);
    f.joined("classCollection", u",", classes_);
    f.entries("cssAttributes", "cssAttribute", "key", "value", attributes_);
}

Text CSSTextFormat::toText() const
{
    return u"CSSTextFormat: " +
           Tool::bracketed({cssType_, cssID_, cssClass_, Tool::mapToString(attributes_), getColor(),
                            getBackground(), getAlpha(), boxed(getFont()), getAlignment()});
}

}  // namespace fl
