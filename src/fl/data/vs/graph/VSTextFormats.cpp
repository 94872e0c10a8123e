#include "fl/data/vs/graph/VSTextFormats.h"

namespace fl {

using platform::readInt;

void VSTextFormat::setBackgroundValue(const Text& colour)
{
    format_->setBackground(readInt(colour));
}

void VSTextFormat::setForegroundValue(const Text& colour)
{
    format_->setColor(readInt(colour));
}

void VSTextFormat::copyFormat(const XVSFormat& source, bool)
{
    if (const auto* text = dynamic_cast<const VSTextFormat*>(&source)) {
        format_->copyFormat(*text->format_);
    } else {
        setFont(source.getFont());
        setAlignment(source.getAlignment());
        setForegroundValue(source.getForegroundValue());
        setBackgroundValue(source.getBackgroundValue());
        setAlpha(source.getAlpha());
        setFormat(source.getFormat());
        setFormatExtent(source.getFormatExtent());
    }
    format_->setFontDefined(source.isFontDefined() || source.isFontValueDefined());
    format_->setAlignmentDefined(source.isAlignmentDefined() || source.isAlignmentValueDefined());
    format_->setColorDefined(source.isForegroundDefined() || source.isForegroundValueDefined());
    format_->setBackgroundDefined(source.isBackgroundDefined() || source.isBackgroundValueDefined());
    format_->setAlphaDefined(source.isAlphaDefined() || source.isAlphaValueDefined());
}

bool VSTextFormat::equals(const Value& other) const
{
    const auto format = other.object<VSTextFormat>();
    return format && format_->equals(format->format_);
}

void VSCSSTextFormat::copyFormat(const XVSFormat& source, bool)
{
    if (const auto* text = dynamic_cast<const VSCSSTextFormat*>(&source))
        format_->copyFormat(*text->format_);
}

bool VSCSSTextFormat::equals(const Value& other) const
{
    const auto format = other.object<VSCSSTextFormat>();
    return format && format_->equals(format->format_);
}

VSCompositeTextFormat::VSCompositeTextFormat(const Ref<CompositeTextFormat>& format)
    : ChartFormatView(format),
      default_(make<VSTextFormat>(format->getDefaultFormat())),
      css_(make<VSCSSTextFormat>(format->getCSSFormat())),
      user_(make<VSTextFormat>(format->getUserDefinedFormat()))
{}

void VSCompositeTextFormat::copyFormat(const XVSFormat& source, bool all)
{
    const auto* composite = dynamic_cast<const VSCompositeFormat*>(&source);
    if (!composite)
        return;
    default_->copyFormat(*composite->getDefaultFormat(), all);
    css_->copyFormat(*composite->getCSSFormat(), all);
    user_->copyFormat(*composite->getUserDefinedFormat(), all);
}

bool VSCompositeTextFormat::equals(const Value& other) const
{
    const auto format = other.object<VSCompositeTextFormat>();
    return format && format_->equals(format->format_);
}

Text VSCompositeTextFormat::toText() const
{
    return u"VSCompositeTextFormat: [DEFAULT: " + default_->toText() + u"], [CSS:" + css_->toText() +
           u"], [USER DEFINED: " + user_->toText() + u"]";
}

}  // namespace fl
