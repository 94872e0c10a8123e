/*
 * Holds the CSS layer of a format: its values, the names that CSS selects by, and marks that say
 * which of the values are defined. A value alone doesn't tell whether it was set, so merge goes by
 * the marks, copyFormat takes them along from another CSS layer, and equals compares them too. The
 * layer is read from XML or from bytes and written as XML, with describe serving both directions
 * of the XML.
 */
#include "fl/data/vs/format/VSCSSFormat.h"

#include "fl/util/Boxed.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

using platform::numberText;
using platform::sameNumber;

namespace {

bool isSameList(const List<Text>& a, const List<Text>& b)
{
    // None and an empty list count as different; two nones are the same.
    return a && b ? a->items() == b->items() : !a && !b;
}

}  // namespace

Text VSCSSFormat::colourText(double colour)
{
    return std::isnan(colour) ? Text() : numberText(colour);
}

List<Text> VSCSSFormat::getCSSIDs() const
{
    return Tool::orEmpty(v_.ids);
}

List<Text> VSCSSFormat::getCSSClasses() const
{
    return Tool::orEmpty(v_.classes);
}

void VSCSSFormat::addCSSAttribute(const Text& key, const Text& value)
{
    // The map is made with the first attribute; until then there may be none.
    if (!v_.attributes)
        v_.attributes = make<MapObject<Text>>();
    Tool::putText(v_.attributes, key, value);
}

void VSCSSFormat::setCSSDefined(const VSCSSFormat& base)
{
    // A name counts as defined when it is filled or differs from the base: none over a base with
    // main is defined, since it takes main away, and none over none is not.
    v_.definesID = !(v_.cssID == base.v_.cssID) || v_.cssID.isFilled();
    v_.definesClass = !(v_.cssClass == base.v_.cssClass) || v_.cssClass.isFilled();
}

void VSCSSFormat::copyFormat(const XVSFormat& source, bool all)
{
    v_.align = source.getAlignment();
    v_.font = source.getFont();
    v_.wrapping = source.isWrapping();
    v_.background = source.getBackground();
    v_.foreground = source.getForeground();
    v_.alpha = source.getAlpha();
    // Without `all`, span, borders and border colours stay as they were, and further down so do
    // the marks of the borders.
    if (all) {
        v_.span = source.getSpan();
        v_.borders = source.getBorders();
        v_.borderColors = source.getBorderColors();
    }
    // From a format of another kind the values alone are taken; the marks and names here stay as
    // they were.
    const auto* css = dynamic_cast<const VSCSSFormat*>(&source);
    if (!css)
        return;

    v_.defines.align = css->isAlignmentDefined();
    v_.defines.font = css->isFontDefined();
    v_.defines.wrapping = css->isWrappingDefined();
    v_.defines.foreground = v_.defines.foregroundValue = css->isForegroundDefined();
    v_.defines.background = v_.defines.backgroundValue = css->isBackgroundDefined();
    v_.defines.alpha = css->isAlphaDefined();
    v_.cssClass = css->getCSSClass();
    v_.cssID = css->getCSSID();
    v_.cssType = css->getCSSType();
    v_.attributes = css->getCSSAttributes();
    v_.definesID = css->v_.definesID;
    v_.definesClass = css->v_.definesClass;
    v_.ids = css->getCSSIDs();
    v_.classes = css->getCSSClasses();
    if (all) {
        v_.defines.borders = css->isBordersDefined();
        v_.defines.borderColors = css->isBorderColorsDefined();
    }
}

void VSCSSFormat::merge(const XVSFormat& other)
{
    const auto fill = [](bool isDefined, bool isOthers, bool& defines, auto& value, const auto& othersValue) {
        // What this layer defines wins, and what neither defines is left alone. With a font here
        // and a font and an alpha in the other, the font stays and the alpha is taken and marked.
        if (isDefined || !isOthers)
            return;
        value = othersValue;
        defines = true;
    };
    Defines& defines = v_.defines;
    // For the two colours the mark set is the one for the design value; the plain mark isn't
    // touched.
    fill(isBackgroundValueDefined(), other.isBackgroundValueDefined(), defines.backgroundValue, v_.background,
         other.getBackground());
    fill(isForegroundValueDefined(), other.isForegroundValueDefined(), defines.foregroundValue, v_.foreground,
         other.getForeground());
    fill(isFontValueDefined(), other.isFontValueDefined(), defines.font, v_.font, other.getFont());
    fill(isAlphaValueDefined(), other.isAlphaValueDefined(), defines.alpha, v_.alpha, other.getAlpha());
    fill(isAlignmentValueDefined(), other.isAlignmentValueDefined(), defines.align, v_.align,
         other.getAlignment());
    fill(isBordersValueDefined(), other.isBordersValueDefined(), defines.borders, v_.borders,
         other.getBorders());
    fill(isBorderColorsValueDefined(), other.isBorderColorsValueDefined(), defines.borderColors,
         v_.borderColors, other.getBorderColors());
    fill(isWrappingValueDefined(), other.isWrappingValueDefined(), defines.wrapping, v_.wrapping,
         other.isWrapping());
    // There is no mark for a span here, so the other's replaces it even when that is none.
    v_.span = other.getSpan();
}

bool VSCSSFormat::equals(const Value& other) const
{
    const Ref<VSCSSFormat> format = other.object<VSCSSFormat>();
    if (!format)
        return false;
    const Values& a = v_;
    const Values& b = format->v_;
    // The marks for design values are not compared.
    const auto flags = [](const Defines& d) {
        return std::tuple(d.align, d.background, d.borderColors, d.borders, d.font, d.foreground, d.wrapping,
                          d.alpha);
    };
    // sameNumber is used where a number can be unset, as NaN isn't equal to itself.
    return flags(a.defines) == flags(b.defines) && a.cssID == b.cssID && a.cssType == b.cssType &&
           a.cssClass == b.cssClass && isSameList(a.ids, b.ids) && isSameList(a.classes, b.classes) &&
           sameNumber(a.align, b.align) && a.borders == b.borders && a.borderColors == b.borderColors &&
           a.font == b.font && a.wrapping == b.wrapping && a.span == b.span &&
           sameNumber(a.background, b.background) && sameNumber(a.foreground, b.foreground) &&
           sameNumber(a.alpha, b.alpha) && a.definesID == b.definesID && a.definesClass == b.definesClass &&
           Tool::mapToString(a.attributes) == Tool::mapToString(b.attributes);
}

Ref<Object> VSCSSFormat::clone() const
{
    const Ref<VSCSSFormat> copy = make<VSCSSFormat>();
    copy->v_ = v_;
    return copy;
}

Text VSCSSFormat::toText() const
{
    // Alpha and the marks of the values are left out, so two formats with the same text can still
    // be unequal.
    return u"VSCSSFormat: " +
           Tool::bracketed({v_.cssType, v_.cssID, v_.cssClass, Tool::arrayToString(v_.ids),
                            Tool::arrayToString(v_.classes), Tool::mapToString(v_.attributes), v_.align,
                            v_.background, v_.foreground, boxed(v_.borders), boxed(v_.borderColors),
                            boxed(v_.font), v_.wrapping, boxed(v_.span), v_.definesID, v_.definesClass});
}

void VSCSSFormat::describe(Fields& f)
{
    f.ofClass("Invalid VSCSSFormat node found").element("VSCSSFormat");
    f.attribute("cssID", v_.cssID, u"");
    f.attribute("cssidDefined", v_.definesID);
    f.attribute("cssClass", v_.cssClass, u"");
    f.attribute("cssclassDefined", v_.definesClass);
    f.attribute("cssType", v_.cssType);
    f.filled().attribute("align", v_.align);
    f.attribute("wrap", v_.wrapping);
    // A font without a name isn't written. Reading has to get past this test, as the font may
    // still be none then.
    if (f.isReading() || (v_.font && v_.font->getName()))
        f.attribute("font", v_.font);
    f.pair("colSpan", "rowSpan", v_.span);
    f.filled().attribute("bgColor", v_.background);
    f.filled().attribute("fgColor", v_.foreground);
    f.filled().attribute("alpha", v_.alpha);
    f.attribute("alignmentDefined", v_.defines.align);
    f.attribute("backgroundDefined", v_.defines.background);
    f.attribute("borderColorsDefined", v_.defines.borderColors);
    f.attribute("bordersDefined", v_.defines.borders);
    f.attribute("fontDefined", v_.defines.font);
    f.attribute("foregroundDefined", v_.defines.foreground);
    f.attribute("wrappingDefined", v_.defines.wrapping);
    f.attribute("alphaDefined", v_.defines.alpha);
    // Written apart from the plain marks, since merge can set these two without the others.
    f.attribute("foregroundValueDefined", v_.defines.foregroundValue);
    f.attribute("backgroundValueDefined", v_.defines.backgroundValue);

    describeBorders(f, "border", v_.borders);
    f.kept().child("borderColor", v_.borderColors);
    f.evenEmpty().joined("idCollection", u",", v_.ids);
    f.evenEmpty().joined("classCollection", u",", v_.classes);
    f.entries("cssAttributes", "cssAttribute", "key", "value", v_.attributes);
}

bool VSCSSFormat::parseData(ByteReader& bytes)
{
    // The bytes are read by position, so the order of these reads is part of the format: one read
    // moved or left out puts those after it in the wrong place.
    readOptional(bytes, v_.cssClass);
    readOptional(bytes, v_.cssID);
    readOptional(bytes, v_.cssType);
    for (int left = bytes.readCount(4); left > 0; --left) {
        // Read in a statement of its own, as C++ doesn't fix the order in which arguments are
        // evaluated, and the value could be read first.
        const Text key = bytes.readText();
        addCSSAttribute(key, bytes.readText());
    }
    v_.ids = Tool::orEmpty(Tool::split(bytes.readText(), u","));
    v_.classes = Tool::orEmpty(Tool::split(bytes.readText(), u","));
    v_.align = bytes.readInt32();
    v_.alpha = bytes.readInt32();
    v_.wrapping = bytes.readFlag();
    readOptional(bytes, v_.font);
    readOptional(bytes, v_.background);
    readOptional(bytes, v_.foreground);
    readOptional(bytes, v_.span);
    readOptional(bytes, v_.borders);
    readOptional(bytes, v_.borderColors);
    Defines& defines = v_.defines;
    // The order isn't that of describe: background comes after alpha here. Swapped flags would
    // still read without an error and mark the wrong values.
    for (bool* flag :
         {&v_.definesID, &v_.definesClass, &defines.align, &defines.borderColors, &defines.borders,
          &defines.font, &defines.foreground, &defines.wrapping, &defines.alpha, &defines.background,
          &defines.backgroundValue, &defines.foregroundValue})
        *flag = bytes.readFlag();
    return true;
}

}  // namespace fl
