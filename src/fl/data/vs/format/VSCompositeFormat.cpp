/*
 * Decides, property by property, which of three layers answers a question about a format: the
 * author's, the style sheet's or the defaults. A getter hands the tests of its property to `layer`
 * or `valueLayer` as member pointers and then asks the layer it gets back, while number formats
 * and spans make their own choice without the style sheet. Copying, merging, comparing and
 * serialising go layer by layer. The layers are used without a null test, so none of the three may
 * be null.
 */
#include "fl/data/vs/format/VSCompositeFormat.h"

#include "fl/util/Fields.h"
#include "platform/base/Guard.h"

namespace fl {

using F = XVSFormat;

// The author's design flag counts here too, but the style sheet's doesn't. If the author set only
// a design background and the style sheet a runtime one, the first test passes on the design flag
// and the author's layer gives the runtime colour.
const XVSFormat& VSCompositeFormat::layer(Test isDefined, Test isValueDefined) const
{
    if ((*user_.*isDefined)() || (*user_.*isValueDefined)())
        return *user_;
    if ((*css_.*isDefined)())
        return *css_;
    // The defaults are returned untested, since nothing lies below them.
    return *default_;
}

// Only design flags count. When the author set an alignment at runtime alone, `layer` picks the
// author's layer while this goes on to the style sheet or the defaults, so the two getters of one
// property can answer from different layers.
const XVSFormat& VSCompositeFormat::valueLayer(Test isValueDefined) const
{
    if ((*user_.*isValueDefined)())
        return *user_;
    if ((*css_.*isValueDefined)())
        return *css_;
    return *default_;
}

double VSCompositeFormat::getAlignment() const
{
    return layer(&F::isAlignmentDefined, &F::isAlignmentValueDefined).getAlignment();
}

double VSCompositeFormat::getAlignmentValue() const
{
    return valueLayer(&F::isAlignmentValueDefined).getAlignmentValue();
}

double VSCompositeFormat::getBackground() const
{
    return layer(&F::isBackgroundDefined, &F::isBackgroundValueDefined).getBackground();
}

Text VSCompositeFormat::getBackgroundValue() const
{
    return valueLayer(&F::isBackgroundValueDefined).getBackgroundValue();
}

double VSCompositeFormat::getForeground() const
{
    return layer(&F::isForegroundDefined, &F::isForegroundValueDefined).getForeground();
}

Text VSCompositeFormat::getForegroundValue() const
{
    return valueLayer(&F::isForegroundValueDefined).getForegroundValue();
}

std::optional<BorderColors> VSCompositeFormat::getBorderColors() const
{
    return layer(&F::isBorderColorsDefined, &F::isBorderColorsValueDefined).getBorderColors();
}

std::optional<BorderColors> VSCompositeFormat::getBorderColorsValue() const
{
    return valueLayer(&F::isBorderColorsValueDefined).getBorderColorsValue();
}

std::optional<Insets> VSCompositeFormat::getBorders() const
{
    return layer(&F::isBordersDefined, &F::isBordersValueDefined).getBorders();
}

std::optional<Insets> VSCompositeFormat::getBordersValue() const
{
    return valueLayer(&F::isBordersValueDefined).getBordersValue();
}

std::optional<ZandleFont> VSCompositeFormat::getFont() const
{
    // The scale is applied to a copy, so the layer keeps its own size: a stored 10 with a scale of
    // 1.5 comes out as 15 on each call and doesn't grow.
    std::optional<ZandleFont> font = getOriginalFont();
    if (font)
        font->setSize(font->getSize() * rscaleFont_);
    return font;
}

std::optional<ZandleFont> VSCompositeFormat::getOriginalFont() const
{
    return layer(&F::isFontDefined, &F::isFontValueDefined).getFont();
}

std::optional<ZandleFont> VSCompositeFormat::getFontValue() const
{
    // The design font is given without the scale.
    return valueLayer(&F::isFontValueDefined).getFontValue();
}

Text VSCompositeFormat::getFormat() const
{
    // The rule of `layer` with the style sheet left out: either flag of the author is enough.
    const bool isUsers = user_->isFormatValueDefined() || user_->isFormatDefined();
    return (isUsers ? user_ : default_)->getFormat();
}

Text VSCompositeFormat::getFormatValue() const
{
    // A format that the author set only at runtime doesn't count for the design value.
    return (user_->isFormatValueDefined() ? user_ : default_)->getFormatValue();
}

Text VSCompositeFormat::getFormatExtent() const
{
    // This must stay the same test as in getFormat, or a kind from one layer could be paired with
    // a pattern from another.
    const bool isUsers = user_->isFormatValueDefined() || user_->isFormatDefined();
    return (isUsers ? user_ : default_)->getFormatExtent();
}

Text VSCompositeFormat::getFormatExtentValue() const
{
    return (user_->isFormatValueDefined() ? user_ : default_)->getFormatExtentValue();
}

double VSCompositeFormat::getAlpha() const
{
    return layer(&F::isAlphaDefined, &F::isAlphaValueDefined).getAlpha();
}

double VSCompositeFormat::getAlphaValue() const
{
    return valueLayer(&F::isAlphaValueDefined).getAlphaValue();
}

bool VSCompositeFormat::isWrapping() const
{
    return layer(&F::isWrappingDefined, &F::isWrappingValueDefined).isWrapping();
}

bool VSCompositeFormat::isWrappingValue() const
{
    return valueLayer(&F::isWrappingValueDefined).isWrappingValue();
}

Ref<PresenterRef> VSCompositeFormat::getPresenter() const
{
    // The style sheet's presenter flags are always false, so this ends at the author's layer or
    // the defaults.
    return layer(&F::isPresenterDefined, &F::isPresenterValueDefined).getPresenter();
}

Ref<PresenterRef> VSCompositeFormat::getPresenterValue() const
{
    return valueLayer(&F::isPresenterValueDefined).getPresenterValue();
}

std::optional<Dimension> VSCompositeFormat::getSpan() const
{
    // Spans have no flags, so the presence of a value decides.
    const std::optional<Dimension> span = user_->getSpan();
    return span ? span : default_->getSpan();
}

void VSCompositeFormat::resetFormat()
{
    // Only the author's layer is cleared. The other two layers and the font scale stay as they
    // are.
    isTableRuntimeMode_ = false;
    user_->clearAll();
}

void VSCompositeFormat::setDefined(const VSCompositeFormat& base)
{
    // The defaults take no part, because their flags are never asked when a layer is chosen.
    css_->setCSSDefined(*base.getCSSFormat());
    user_->setDefined(*base.getUserDefinedFormat());
}

void VSCompositeFormat::copyFormat(const XVSFormat& source, bool all)
{
    // Each layer is copied into its counterpart, which keeps the precedence. The layer objects
    // stay the same ones, so whoever holds one sees the new values. The font scale isn't copied.
    if (const auto* composite = dynamic_cast<const VSCompositeFormat*>(&source)) {
        isTableRuntimeMode_ = composite->isTableRuntimeMode();
        default_->copyFormat(*composite->getDefaultFormat(), all);
        css_->copyFormat(*composite->getCSSFormat(), all);
        user_->copyFormat(*composite->getUserDefinedFormat(), all);
    } else if (dynamic_cast<const VSCSSFormat*>(&source)) {
        css_->copyFormat(source, all);
    } else {
        // Any other kind of format is taken as the author's.
        user_->copyFormat(source, all);
    }
}

void VSCompositeFormat::merge(const XVSFormat& source)
{
    // Each layer is merged only with its counterpart, so a default of the source can't end up as a
    // setting of the author.
    if (const auto* composite = dynamic_cast<const VSCompositeFormat*>(&source)) {
        default_->merge(*composite->getDefaultFormat());
        css_->merge(*composite->getCSSFormat());
        user_->merge(*composite->getUserDefinedFormat());
    } else if (const auto* css = dynamic_cast<const VSCSSFormat*>(&source)) {
        css_->merge(*css);
    } else if (const auto* layer = dynamic_cast<const VSFormat*>(&source)) {
        // Unlike copyFormat, this ignores a format of any further kind.
        user_->merge(*layer);
    }
}

bool VSCompositeFormat::equals(const Value& other) const
{
    const Ref<VSCompositeFormat> format = other.object<VSCompositeFormat>();
    // The runtime mode and the font scale don't count for equality.
    return format && default_->equals(format->getDefaultFormat()) && css_->equals(format->getCSSFormat()) &&
           user_->equals(format->getUserDefinedFormat());
}

Ref<Object> VSCompositeFormat::clone() const
{
    const Ref<VSCompositeFormat> copy = make<VSCompositeFormat>();
    // The getters hand out the layers themselves, so a copy that shared them would change along
    // with the original.
    copy->default_ = cloneOf(default_);
    copy->css_ = cloneOf(css_);
    copy->user_ = cloneOf(user_);
    copy->isTableRuntimeMode_ = isTableRuntimeMode_;
    copy->rscaleFont_ = rscaleFont_;
    return copy;
}

Text VSCompositeFormat::toText() const
{
    return u"VSCompositeFormat: [DEFAULT: " + default_->toText() + u"], [CSS:" + css_->toText() +
           u"], [USER DEFINED: " + user_->toText() + u"]";
}

void VSCompositeFormat::describe(Fields& f)
{
    f.ofClass("Invalid VSCompositeFormat node found").element("VSCompositeFormat");
    f.attribute("runtime", isTableRuntimeMode_);
    f.kept().real().attribute("rscaleFont", rscaleFont_);
    // The three layers share their element names with other formats, so the wrapper's name tells
    // which layer an element belongs to.
    f.wrapped("defaultFormat", *default_);
    f.wrapped("cssFormat", *css_);
    f.wrapped("userFormat", *user_);
}

bool VSCompositeFormat::parseData(ByteReader& bytes)
{
    isTableRuntimeMode_ = bytes.readFlag();
    rscaleFont_ = bytes.readFloat32();
    // The bytes hold the author's layer first and the defaults last, the reverse of `describe`.
    // The order must not change, and a layer that fails stops the reading of those after it.
    return user_->parseData(bytes) && css_->parseData(bytes) && default_->parseData(bytes);
}

}  // namespace fl
