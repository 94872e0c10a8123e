/*
 * Keeps one layer of formatting as runtime and design values, with bits that say which of them
 * count as set. A setter stores its value and marks the bit, and VSCompositeFormat looks at the
 * bits to decide whether this layer answers. copyFormat and copyDefaultFormat therefore work in
 * two steps: they call the setters, which mark bits as they go, and then put the bits right.
 * `describe` and `parseData` write to the fields directly instead and take the bits from what they
 * read.
 */
#include "fl/data/vs/format/VSFormat.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/util/Boxed.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"
#include "platform/base/Guard.h"

namespace fl {

using platform::readInt;
using platform::sameNumber;
using platform::toInt32;
using platform::trace;

double VSFormat::getAlignmentValue() const
{
    // A stored -1 is read as left and top. NaN isn't equal to -1, so an unset alignment comes back
    // as NaN.
    return v_.alignValue == -1 ? ZandleConstants::H_LEFT | ZandleConstants::V_TOP : v_.alignValue;
}

void VSFormat::setAlignment(double bits)
{
    // NaN leaves the old alignment in place, yet the bit is set all the same. A caller that passes
    // on an unset alignment has to correct the bit afterwards, as copyFormat does.
    if (!std::isnan(bits))
        v_.align = bits;
    define(ALIGN_DEFINED);
}

void VSFormat::setAlignmentValue(double bits)
{
    if (!std::isnan(bits))
        v_.alignValue = bits;
    define(ALIGN_VAL_DEFINED);
}

void VSFormat::setBackground(double colour)
{
    v_.background = colour;
    define(BACKGROUND_DEFINED);
}

void VSFormat::setBackgroundValue(const Text& colour)
{
    v_.backgroundValue = colour;
    // The runtime colour follows the design text at once, because VSCompositeFormat reads it from
    // this layer as soon as the design bit is set. Only the design bit is marked, and a runtime
    // colour set earlier is lost.
    v_.background = readInt(colour);
    define(BACKGROUND_VAL_DEFINED);
}

void VSFormat::setForeground(double colour)
{
    v_.foreground = colour;
    define(FOREGROUND_DEFINED);
}

void VSFormat::setForegroundValue(const Text& colour)
{
    v_.foregroundValue = colour;
    const double number = readInt(colour);
    // A text that reads as no number gives 0 here, whereas setBackgroundValue keeps the NaN.
    v_.foreground = std::isnan(number) ? 0 : number;
    define(FOREGROUND_VAL_DEFINED);
}

void VSFormat::setBorderColors(const std::optional<BorderColors>& colours)
{
    v_.borderColors = colours;
    // Passing nothing clears the bit, so the next layer down gets its say again. The other setters
    // for borders and their colours do the same.
    define(BORDER_COLOR_DEFINED, colours.has_value());
}

void VSFormat::setBorderColorsValue(const std::optional<BorderColors>& colours)
{
    v_.borderColorsValue = colours;
    define(BORDER_COLOR_VAL_DEFINED, colours.has_value());
}

void VSFormat::setBorders(const std::optional<Insets>& borders)
{
    v_.borders = borders;
    define(BORDER_DEFINED, borders.has_value());
}

void VSFormat::setBordersValue(const std::optional<Insets>& borders)
{
    v_.bordersValue = borders;
    define(BORDER_VAL_DEFINED, borders.has_value());
}

void VSFormat::setFont(const std::optional<ZandleFont>& font)
{
    v_.font = font;
    // Unlike with borders, an empty font still counts as defined and so hides the fonts of the
    // layers below.
    define(FONT_DEFINED);
}

void VSFormat::setFontValue(const std::optional<ZandleFont>& font)
{
    v_.fontValue = font;
    define(FONT_VAL_DEFINED);
}

void VSFormat::setFormat(const Text& kind)
{
    v_.format = kind;
    define(FORMAT_DEFINED);
}

void VSFormat::setFormatValue(const Text& kind)
{
    v_.formatValue = kind;
    define(FORMAT_VAL_DEFINED);
}

void VSFormat::setFormatExtent(const Text& pattern)
{
    v_.formatExtent = pattern;
    // Kind and pattern share one bit, so setting either makes both count as defined.
    define(FORMAT_DEFINED);
}

void VSFormat::setFormatExtentValue(const Text& pattern)
{
    v_.formatExtentValue = pattern;
    // The design pattern likewise shares its bit with the design kind.
    define(FORMAT_VAL_DEFINED);
}

void VSFormat::setAlpha(double percent)
{
    v_.alpha = percent;
    define(TRANS_DEFINED);
}

void VSFormat::setAlphaValue(double percent)
{
    v_.alphaValue = percent;
    define(TRANS_VAL_DEFINED);
}

void VSFormat::setWrapping(bool flag)
{
    v_.wrapping = flag;
    define(WRAPPING_DEFINED);
}

void VSFormat::setWrappingValue(bool flag)
{
    v_.wrappingValue = flag;
    define(WRAPPING_VAL_DEFINED);
}

void VSFormat::setPresenter(const Ref<PresenterRef>& presenter)
{
    v_.presenter = presenter;
    define(PRESENTER_DEFINED);
}

void VSFormat::setPresenterValue(const Ref<PresenterRef>& presenter)
{
    v_.presenterValue = presenter;
    define(PRESENTER_VAL_DEFINED);
}

// Works out the bits anew by comparing this layer with an older one. The values themselves aren't
// changed.
void VSFormat::setDefined(const VSFormat& old)
{
    const Values& a = v_;
    const Values& b = old.v_;
    // Both masks are taken before the first bit is written: `a` refers to the live values, so
    // `a.defined` changes with each call of `mark`.
    const int inBoth = a.defined & b.defined;
    const int inEither = a.defined | b.defined;
    // A bit ends up set when the values differ or when both sides had it. If only one side had it
    // and the values are equal, it is cleared.
    const auto mark = [&](int bit, bool differs) { define(bit, differs || inBoth & bit); };

    // Two unset numbers count as different here, except for colours.
    mark(ALIGN_DEFINED, a.align != b.align);
    // Compared through the getter, so that a stored -1 and an explicit left and top count as the
    // same alignment.
    mark(ALIGN_VAL_DEFINED, getAlignmentValue() != old.getAlignmentValue());
    mark(WRAPPING_DEFINED, a.wrapping != b.wrapping);
    mark(WRAPPING_VAL_DEFINED, a.wrappingValue != b.wrappingValue);
    mark(TRANS_DEFINED, a.alpha != b.alpha);
    mark(TRANS_VAL_DEFINED, a.alphaValue != b.alphaValue);
    mark(BACKGROUND_DEFINED, !sameNumber(a.background, b.background));
    mark(BACKGROUND_VAL_DEFINED, !(a.backgroundValue == b.backgroundValue));
    // The runtime foreground is the exception: a bit on either side is enough to keep it defined,
    // even when the colours are equal.
    define(FOREGROUND_DEFINED, a.foreground != b.foreground || inEither & FOREGROUND_DEFINED);
    mark(FOREGROUND_VAL_DEFINED, !(a.foregroundValue == b.foregroundValue));
    // The shared bit needs both texts compared: the same kind with another pattern is a difference
    // too.
    mark(FORMAT_DEFINED, !(a.format == b.format && a.formatExtent == b.formatExtent));
    mark(FORMAT_VAL_DEFINED, !(a.formatValue == b.formatValue && a.formatExtentValue == b.formatExtentValue));
    mark(BORDER_COLOR_DEFINED, a.borderColors != b.borderColors);
    mark(BORDER_COLOR_VAL_DEFINED, a.borderColorsValue != b.borderColorsValue);
    mark(BORDER_DEFINED, a.borders != b.borders);
    mark(BORDER_VAL_DEFINED, a.bordersValue != b.bordersValue);
    mark(FONT_DEFINED, a.font != b.font);
    mark(FONT_VAL_DEFINED, a.fontValue != b.fontValue);
    mark(PRESENTER_DEFINED, !(a.presenter == b.presenter));
    mark(PRESENTER_VAL_DEFINED, !(a.presenterValue == b.presenterValue));
}

bool VSFormat::isEmpty() const
{
    // Only values are looked at, not bits, so a layer whose bits are set but whose values are all
    // unset still counts as empty.
    const bool hasNumber = !std::isnan(v_.align) || !std::isnan(v_.alignValue) ||
                           !std::isnan(v_.background) || !std::isnan(v_.foreground) ||
                           !std::isnan(v_.alpha) || !std::isnan(v_.alphaValue);
    const bool hasText = v_.backgroundValue || v_.foregroundValue || v_.format || v_.formatValue ||
                         v_.formatExtent || v_.formatExtentValue;
    const bool hasMore = v_.borders || v_.bordersValue || v_.borderColors || v_.borderColorsValue ||
                         v_.font || v_.fontValue || v_.span || v_.presenter || v_.presenterValue;
    // Wrapping has no unset state, so only true counts as content.
    return !hasNumber && !hasText && !hasMore && !v_.wrapping && !v_.wrappingValue;
}

void VSFormat::copyFormat(const XVSFormat& source, bool all)
{
    // The design values come first: the runtime colours are those of the source, not what its design texts
    // read as.
    setBackgroundValue(source.getBackgroundValue());
    setForegroundValue(source.getForegroundValue());
    setFontValue(source.getFontValue());
    setFormatValue(source.getFormatValue());
    setFormatExtentValue(source.getFormatExtentValue());
    setAlphaValue(source.getAlphaValue());
    // With a design text of "255" and a runtime colour of 16711680 in the source,
    // setBackgroundValue has left 255 in the runtime field, and this line replaces it with
    // 16711680.
    setBackground(source.getBackground());
    setForeground(source.getForeground());
    setFont(source.getFont());
    setFormat(source.getFormat());
    setFormatExtent(source.getFormatExtent());
    setAlpha(source.getAlpha());
    setPresenterValue(source.getPresenterValue());
    setPresenter(source.getPresenter());
    // Without `all`, alignment, borders, wrapping and span keep both their values and their bits.
    if (all) {
        setAlignmentValue(source.getAlignmentValue());
        setBordersValue(source.getBordersValue());
        setBorderColorsValue(source.getBorderColorsValue());
        setWrappingValue(source.isWrappingValue());
        setAlignment(source.getAlignment());
        setBorders(source.getBorders());
        setBorderColors(source.getBorderColors());
        setWrapping(source.isWrapping());
        setSpan(source.getSpan());
    }
    // A composite says that all these properties are defined, and that is what the setters have
    // just marked. Only empty borders and border colours are left unmarked, by their own setters.
    if (dynamic_cast<const VSCompositeFormat*>(&source))
        return;

    // For a single layer the bits must be those of the source. The setters above marked values
    // that the source merely holds, and left so they would hide the layers below.
    define(BACKGROUND_DEFINED, source.isBackgroundDefined());
    define(BACKGROUND_VAL_DEFINED, source.isBackgroundValueDefined());
    define(FONT_DEFINED, source.isFontDefined());
    define(FONT_VAL_DEFINED, source.isFontValueDefined());
    define(FOREGROUND_DEFINED, source.isForegroundDefined());
    define(FOREGROUND_VAL_DEFINED, source.isForegroundValueDefined());
    define(TRANS_DEFINED, source.isAlphaDefined());
    define(TRANS_VAL_DEFINED, source.isAlphaValueDefined());
    define(PRESENTER_DEFINED, source.isPresenterDefined());
    define(PRESENTER_VAL_DEFINED, source.isPresenterValueDefined());
    // VSCSSFormat has no flags of its own for number formats, so only a VSFormat is asked for
    // them.
    if (const auto* layer = dynamic_cast<const VSFormat*>(&source)) {
        define(FORMAT_DEFINED, layer->isFormatDefined());
        define(FORMAT_VAL_DEFINED, layer->isFormatValueDefined());
    }
    if (all) {
        define(ALIGN_DEFINED, source.isAlignmentDefined());
        define(ALIGN_VAL_DEFINED, source.isAlignmentValueDefined());
        define(BORDER_COLOR_DEFINED, source.isBorderColorsDefined());
        define(BORDER_COLOR_VAL_DEFINED, source.isBorderColorsValueDefined());
        define(BORDER_DEFINED, source.isBordersDefined());
        define(BORDER_VAL_DEFINED, source.isBordersValueDefined());
        define(WRAPPING_DEFINED, source.isWrappingDefined());
        define(WRAPPING_VAL_DEFINED, source.isWrappingValueDefined());
    }
}

// Fills the gaps in the design values from the other layer. A design value that is defined here
// wins over the other's.
void VSFormat::merge(const VSFormat& other)
{
    // The setters of the two design colours also write the runtime colour, so filling such a gap
    // changes both.
    if (!isBackgroundValueDefined() && other.isBackgroundValueDefined())
        setBackgroundValue(other.getBackgroundValue());
    if (!isForegroundValueDefined() && other.isForegroundValueDefined())
        setForegroundValue(other.getForegroundValue());
    if (!isFontValueDefined() && other.isFontValueDefined())
        setFontValue(other.getFontValue());
    // Kind and pattern go together under their one bit. Taking only one of them could join a kind
    // to a pattern that was meant for another.
    if (!isFormatValueDefined() && other.isFormatValueDefined()) {
        setFormatValue(other.getFormatValue());
        setFormatExtentValue(other.getFormatExtentValue());
    }
    if (!isAlphaValueDefined() && other.isAlphaValueDefined())
        setAlphaValue(other.getAlphaValue());
    if (!isAlignmentValueDefined() && other.isAlignmentValueDefined())
        setAlignmentValue(other.getAlignmentValue());
    if (!isBordersValueDefined() && other.isBordersValueDefined())
        setBordersValue(other.getBordersValue());
    if (!isBorderColorsValueDefined() && other.isBorderColorsValueDefined())
        setBorderColorsValue(other.getBorderColorsValue());
    if (!isWrappingValueDefined() && other.isWrappingValueDefined())
        setWrappingValue(other.isWrappingValue());
    // The span has no bit to test, so the other's is handed over in any case.
    setSpan(other.getSpan());
    if (!isPresenterValueDefined() && other.isPresenterValueDefined())
        setPresenterValue(other.getPresenterValue());

    // The runtime values stay, yet count as defined where the other's do.
    define(BACKGROUND_DEFINED, other.isBackgroundDefined());
    define(FONT_DEFINED, other.isFontDefined());
    define(FOREGROUND_DEFINED, other.isForegroundDefined());
    define(TRANS_DEFINED, other.isAlphaDefined());
    define(ALIGN_DEFINED, other.isAlignmentDefined());
    define(BORDER_COLOR_DEFINED, other.isBorderColorsDefined());
    define(BORDER_DEFINED, other.isBordersDefined());
    define(WRAPPING_DEFINED, other.isWrappingDefined());
    define(FORMAT_DEFINED, other.isFormatDefined());
    define(PRESENTER_DEFINED, other.isPresenterDefined());
}

void VSFormat::applyFontSetting(const FontSetting& setting)
{
    // The setting's own font comes first, then this layer's runtime font, and the default font
    // only when both are empty. The design font isn't consulted as a start.
    const std::optional<ZandleFont>& start = setting.font ? setting.font : v_.font;
    const ZandleFont font = setting.appliedTo(start.value_or(ZandleFont(DEFAULT_FONT, DEFAULT_FONT_SIZE)));
    // Both values get the same font, so the change shows in the runtime font and in the design
    // font.
    setFont(font);
    setFontValue(font);
}

// Passes the look of a whole object on to this layer, which belongs to one of its parts. Each
// block tests one property, stores what the composite gives for it and then clears the bits.
void VSFormat::copyDefaultFormat(const VSCompositeFormat& object)
{
    const Ref<VSFormat> user = object.getUserDefinedFormat();
    const Ref<VSCSSFormat> css = object.getCSSFormat();
    // What the object sets itself counts for its parts, unless the part has a value of its own that the
    // object doesn't set. What is taken over isn't defined here, so that it is taken over again next time.
    const auto takes = [&](bool isOwn, bool isUsers, bool isCss, bool isUsersRuntime) {
        // A part with a design font of its own keeps it when the object's font comes only from the
        // defaults. Once the object's author or style sheet defines a design font, the result is
        // true and the part's font is replaced.
        return !isOwn || isUsers || isCss || isUsersRuntime;
    };

    if (takes(isAlignmentValueDefined(), user->isAlignmentValueDefined(), css->isAlignmentValueDefined(),
              user->isAlignmentDefined())) {
        setAlignmentValue(object.getAlignmentValue());
        define(ALIGN_DEFINED | ALIGN_VAL_DEFINED, false);
    }
    if (takes(isForegroundValueDefined(), user->isForegroundValueDefined(), css->isForegroundValueDefined(),
              user->isForegroundDefined())) {
        setForegroundValue(object.getForegroundValue());
        // Has to follow setForegroundValue, which fills the runtime colour from the design text.
        // The object's runtime colour may come from another layer than its design colour.
        setForeground(object.getForeground());
        // The setters have just marked these bits, so clearing them must come last. Left set, they
        // would make the value look like the part's own the next time.
        define(FOREGROUND_DEFINED | FOREGROUND_VAL_DEFINED, false);
    }
    if (takes(isFontValueDefined(), user->isFontValueDefined(), css->isFontValueDefined(),
              user->isFontDefined())) {
        setFontValue(object.getFontValue());
        // getFont has the scale applied, so it is divided out again: a stored 10 with a scale of
        // 1.5 arrives as 15 and is kept as 10. Otherwise a part that applies a scale itself would
        // have it twice.
        std::optional<ZandleFont> font = object.getFont();
        if (font)
            font->setSize(font->getSize() / object.getRScaleFont());
        setFont(font);
        define(FONT_DEFINED | FONT_VAL_DEFINED, false);
    }
    if (takes(isWrappingValueDefined(), user->isWrappingValueDefined(), css->isWrappingValueDefined(),
              user->isWrappingDefined())) {
        setWrappingValue(object.isWrappingValue());
        setWrapping(object.isWrapping());
        define(WRAPPING_DEFINED | WRAPPING_VAL_DEFINED, false);
    }
    if (takes(isBackgroundValueDefined(), user->isBackgroundValueDefined(), css->isBackgroundValueDefined(),
              user->isBackgroundDefined())) {
        setBackgroundValue(object.getBackgroundValue());
        // The same order as for the foreground: first the design text, then the runtime colour,
        // which must have the last word.
        setBackground(object.getBackground());
        define(BACKGROUND_DEFINED | BACKGROUND_VAL_DEFINED, false);
    }
    // Only the colours of the borders are handed on. The borders themselves stay the part's own.
    if (takes(isBorderColorsValueDefined(), user->isBorderColorsValueDefined(),
              css->isBorderColorsValueDefined(), user->isBorderColorsDefined())) {
        setBorderColorsValue(object.getBorderColorsValue());
        setBorderColors(object.getBorderColors());
        define(BORDER_COLOR_DEFINED | BORDER_COLOR_VAL_DEFINED, false);
    }
    if (takes(isAlphaValueDefined(), user->isAlphaValueDefined(), css->isAlphaValueDefined(),
              user->isAlphaDefined())) {
        setAlphaValue(object.getAlphaValue());
        setAlpha(object.getAlpha());
        define(TRANS_DEFINED | TRANS_VAL_DEFINED, false);
    }
    // The style sheet has no number formats, hence the fixed false in its place. The same goes for
    // presenters.
    if (takes(isFormatValueDefined(), user->isFormatValueDefined(), false, user->isFormatDefined())) {
        setFormatValue(object.getFormatValue());
        setFormatExtentValue(object.getFormatExtentValue());
        define(FORMAT_DEFINED | FORMAT_VAL_DEFINED, false);
    }
    if (takes(isPresenterValueDefined(), user->isPresenterValueDefined(), false,
              user->isPresenterDefined())) {
        setPresenterValue(object.getPresenterValue());
        setPresenter(object.getPresenter());
        define(PRESENTER_DEFINED | PRESENTER_VAL_DEFINED, false);
    }
    // Taken over without a test, since a span has no bit that could mark it as the part's own.
    setSpan(object.getSpan());
}

bool VSFormat::equals(const Value& other) const
{
    const Ref<VSFormat> format = other.object<VSFormat>();
    return format && sameNumber(v_.align, format->v_.align) &&
           sameNumber(v_.alignValue, format->v_.alignValue);
}

Ref<Object> VSFormat::clone() const
{
    const Ref<VSFormat> copy = make<VSFormat>();
    // This copies the values and the bits in one go, but the two presenters are references and
    // would be shared with the original. They are cloned next for that reason.
    copy->v_ = v_;
    copy->v_.presenter = cloneOf(v_.presenter);
    copy->v_.presenterValue = cloneOf(v_.presenterValue);
    return copy;
}

Text VSFormat::toText() const
{
    const Values& v = v_;
    // The flags are listed in a fixed order of their own, which is not the one that parseData
    // reads. The presenter's bits are not among them.
    const auto flags = make<ValueList>();
    for (const int bit :
         {ALIGN_DEFINED, FOREGROUND_DEFINED, BACKGROUND_DEFINED, BORDER_DEFINED, BORDER_COLOR_DEFINED,
          FONT_DEFINED, TRANS_DEFINED, WRAPPING_DEFINED, FOREGROUND_VAL_DEFINED, BACKGROUND_VAL_DEFINED,
          FORMAT_DEFINED, ALIGN_VAL_DEFINED, BORDER_COLOR_VAL_DEFINED, BORDER_VAL_DEFINED, FONT_VAL_DEFINED,
          WRAPPING_VAL_DEFINED, TRANS_VAL_DEFINED, FORMAT_VAL_DEFINED})
        flags->add(defines(bit));
    return u"VSFormat: " +
           Tool::bracketed({v.align,
                            v.alignValue,
                            v.background,
                            v.backgroundValue,
                            v.foreground,
                            v.foregroundValue,
                            boxed(v.borders),
                            boxed(v.bordersValue),
                            boxed(v.borderColors),
                            boxed(v.borderColorsValue),
                            boxed(v.fontValue),
                            boxed(v.font),
                            v.format,
                            v.formatValue,
                            v.formatExtent,
                            v.formatExtentValue,
                            v.wrapping,
                            v.wrappingValue,
                            boxed(v.span),
                            v.alpha,
                            v.alphaValue}) +
           u"[" + Tool::arrayToString(flags, u", ") + u"]";
}

// One description serves both directions. Where reading and writing differ, isReading decides.
void VSFormat::describe(Fields& f)
{
    f.ofClass("Invalid VSFormat node found").element("VSFormat");
    f.received().attribute("align", v_.align);
    f.filled().attribute("alignValue", v_.alignValue);
    f.received().attribute("wrap", v_.wrapping);
    f.attribute("wrapValue", v_.wrappingValue);
    f.received().attribute("font", v_.font);
    // When writing, a design font without a name is left out. When reading, the attribute is
    // always looked for.
    if (f.isReading() || (v_.fontValue && v_.fontValue->getName()))
        f.attribute("fontValue", v_.fontValue);
    f.attribute("formatValue", v_.formatValue);
    f.attribute("formatExtentValue", v_.formatExtentValue);
    f.received().attribute("format", v_.format);
    f.received().attribute("formatExtent", v_.formatExtent);
    f.pair("colSpan", "rowSpan", v_.span);
    f.filled().attribute("bgColor", v_.background);
    f.filled().attribute("fgColor", v_.foreground);
    f.received().attribute("alpha", v_.alpha);
    f.filled().attribute("alphaValue", v_.alphaValue);

    bool isBackgroundDefined = false;
    // Read into a local variable because the field is a bit, not a flag of its own. It starts
    // false, so the bit isn't set unless the input says so.
    f.received().attribute("backgroundDefined", isBackgroundDefined);
    // The server takes back only design values.
    double hint = v_.defined & kDesignBits;
    f.attribute("hint", hint);
    if (f.isReading()) {
        // This comes before the hint is added, because `define` can clear the bit while the next
        // line can only add some.
        define(BACKGROUND_DEFINED, isBackgroundDefined);
        // The mask admits the design bits and those one place below them, and drops whatever else
        // the number holds. Bits that are already set stay set.
        v_.defined |= toInt32(hint) & (kDesignBits | kDesignBits >> 1);
    }

    // The two design colours go straight into their fields. Their setters would replace the
    // runtime colours read above with what the texts read as.
    f.child("background", v_.backgroundValue);
    f.child("foreground", v_.foregroundValue);
    // The runtime borders are read but not written, in line with the rule that only design values
    // go back.
    if (f.isReading())
        describeBorders(f, "border", v_.borders);
    f.received().kept().child("borderColor", v_.borderColors);
    describeBorders(f, "borderValue", v_.bordersValue);
    f.kept().child("borderColorValue", v_.borderColorsValue);
    f.received().kept().wrapped("presenter", v_.presenter);
    f.kept().wrapped("presenterValue", v_.presenterValue);
}

// Reads the fields in a fixed order without names or lengths to find them by, so a value added or
// moved on one side alone shifts all that follows.
bool VSFormat::parseData(ByteReader& bytes)
{
    // The flag is true when the presenter's element follows.
    const auto readPresenter = [&](Ref<PresenterRef>& presenter) {
        // Without the flag no text follows, and the presenter held so far stays.
        if (!bytes.readFlag())
            return;
        // The old presenter goes before the text is parsed, so a text that can't be read leaves
        // none rather than an outdated one.
        presenter.reset();
        // The text has been taken from the bytes even when it is no element, so the values after
        // it are still read from the right place.
        if (const Xml element = Xml::parse(bytes.readText())) {
            presenter = make<PresenterRef>();
            presenter->parseXML(element);
        } else {
            trace(u"parse PresenterRef error: the text is no element");
        }
    };

    // The design value precedes the runtime one here, but not for each property: the presenters
    // further down come the other way round.
    v_.alignValue = bytes.readInt32();
    v_.align = bytes.readInt32();
    v_.wrappingValue = bytes.readFlag();
    v_.wrapping = bytes.readFlag();
    readOptional(bytes, v_.fontValue);
    readOptional(bytes, v_.font);
    readOptional(bytes, v_.formatValue);
    readOptional(bytes, v_.format);
    readOptional(bytes, v_.formatExtentValue);
    readOptional(bytes, v_.formatExtent);
    readOptional(bytes, v_.background);
    readOptional(bytes, v_.foreground);
    readOptional(bytes, v_.span);
    v_.alphaValue = bytes.readInt32();
    v_.alpha = bytes.readInt32();
    readOptional(bytes, v_.backgroundValue);
    readOptional(bytes, v_.foregroundValue);
    readOptional(bytes, v_.bordersValue);
    readOptional(bytes, v_.borders);
    readOptional(bytes, v_.borderColorsValue);
    readOptional(bytes, v_.borderColors);
    // The order of this list is the order of the bytes and differs from that in toText. Each flag
    // sets or clears its bit, so bits from before don't survive.
    for (const int bit :
         {ALIGN_DEFINED, ALIGN_VAL_DEFINED, BORDER_COLOR_DEFINED, BORDER_COLOR_VAL_DEFINED, BORDER_DEFINED,
          BORDER_VAL_DEFINED, FONT_DEFINED, FONT_VAL_DEFINED, FOREGROUND_DEFINED, WRAPPING_DEFINED,
          WRAPPING_VAL_DEFINED, TRANS_DEFINED, TRANS_VAL_DEFINED, BACKGROUND_DEFINED, FOREGROUND_VAL_DEFINED,
          BACKGROUND_VAL_DEFINED, FORMAT_DEFINED, FORMAT_VAL_DEFINED})
        define(bit, bytes.readFlag());
    readPresenter(v_.presenter);
    readPresenter(v_.presenterValue);
    // The presenter's two flags come after the presenters themselves, apart from the list above.
    define(PRESENTER_DEFINED, bytes.readFlag());
    define(PRESENTER_VAL_DEFINED, bytes.readFlag());
    // A presenter that can't be read is only traced, so it doesn't stop VSCompositeFormat from
    // reading its remaining layers.
    return true;
}

}  // namespace fl
