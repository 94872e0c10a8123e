/*
 * Lets several selected formats be edited as if they were one. Each provider's format is held at
 * the same index as the provider, and a change goes to the user's layer of every format before the
 * providers are told through notify. Whole layers are replaced with copies, without telling the
 * providers. copyFormat0 carries over the differences between two formats, layers included, and
 * then tells each provider once.
 */
#include "fl/data/vs/format/FormatContainer.h"

#include "fl/data/vs/graph/VSTextFormats.h"

namespace fl {

FormatContainer::FormatContainer(const Providers& providers) : providers_(providers)
{
    // Keeps formats_ in step with providers_, which notify relies on. A format made here isn't
    // stored in its provider, which first gets it with a change.
    for (const Ref<FormatProvider>& provider : providers_)
        formats_.push_back(provider->format ? provider->format : make<VSCompositeFormat>());
    if (providers_.size() > 1)
        lockID_ = u"format-container: " + platform::numberText(platform::Clock::wall());
}

void FormatContainer::applyFontSetting(const FontSetting& setting, bool notifies)
{
    for (const Ref<VSCompositeFormat>& format : formats_)
        format->getUserDefinedFormat()->applyFontSetting(setting);
    if (notifies)
        notify({.property = u"applyFontSetting", .fontSetting = setting});
}

void FormatContainer::setDefaultFormat(const Ref<VSFormat>& layer)
{
    for (const Ref<VSCompositeFormat>& format : formats_)
        format->setDefaultFormat(cloneOf(layer));
}

void FormatContainer::setCSSFormat(const Ref<VSCSSFormat>& layer)
{
    for (const Ref<VSCompositeFormat>& format : formats_)
        format->setCSSFormat(cloneOf(layer));
}

void FormatContainer::setUserDefinedFormat(const Ref<VSFormat>& layer)
{
    // With one layer shared by all, a later change through one format would show in the others.
    for (const Ref<VSCompositeFormat>& format : formats_)
        format->setUserDefinedFormat(cloneOf(layer));
}

void FormatContainer::resetFormat()
{
    for (const Ref<VSCompositeFormat>& format : formats_)
        format->resetFormat();
}

Ref<VSCompositeFormat> FormatContainer::getOriginFormat() const
{
    const Ref<VSCompositeFormat> origin = make<VSCompositeFormat>();
    // Where the formats differ in a layer, the getter gives an empty one, so the result then lacks
    // that layer's values.
    origin->setDefaultFormat(getDefaultFormat());
    origin->setCSSFormat(getCSSFormat());
    return origin;
}

void FormatContainer::copyFormat0(const VSCompositeFormat& source, const Ref<VSCompositeFormat>& target)
{
    using F = XVSFormat;
    using U = VSFormat;
    // Values are compared as the whole formats give them, but written from the user's layer of the
    // source alone.
    const Ref<VSFormat> user = source.getUserDefinedFormat();
    const auto differs = [&](auto get) {
        const auto a = (source.*get)();
        const auto b = (*target.*get)();
        // Two unset numbers are both NaN, which == would call different.
        if constexpr (std::is_same_v<decltype(a), const double>)
            return !platform::sameNumber(a, b);
        else
            return !(a == b);
    };
    const auto copy = [&](auto get, auto setter) {
        if (differs(get))
            setAll(setter, (*user.*get)());
    };
    copy(&F::getAlignment, &U::setAlignment);
    copy(&F::getAlignmentValue, &U::setAlignmentValue);
    copy(&F::getBackground, &U::setBackground);
    copy(&F::getForeground, &U::setForeground);
    copy(&F::getBackgroundValue, &U::setBackgroundValue);
    copy(&F::getForegroundValue, &U::setForegroundValue);
    copy(&F::getBorders, &U::setBorders);
    copy(&F::getBordersValue, &U::setBordersValue);
    copy(&F::getBorderColors, &U::setBorderColors);
    copy(&F::getBorderColorsValue, &U::setBorderColorsValue);
    copy(&F::getFontValue, &U::setFontValue);
    copy(&F::getFont, &U::setFont);
    copy(&F::isWrapping, &U::setWrapping);
    copy(&F::isWrappingValue, &U::setWrappingValue);
    copy(&F::getSpan, &U::setSpan);
    copy(&F::getAlpha, &U::setAlpha);
    copy(&F::getAlphaValue, &U::setAlphaValue);
    copy(&F::getFormat, &U::setFormat);
    copy(&F::getFormatExtent, &U::setFormatExtent);
    // A format's kind goes with its pattern.
    if (differs(&F::getFormatValue) || differs(&F::getFormatExtentValue))
        setAll(&U::setFormatValue, user->getFormatValue());
    copy(&F::getFormatExtentValue, &U::setFormatExtentValue);
    copy(&F::getPresenter, &U::setPresenter);
    copy(&F::getPresenterValue, &U::setPresenterValue);

    const Ref<VSCSSFormat> css = source.getCSSFormat();
    if (!css->equals(target->getCSSFormat()))
        setCSSFormat(css);
    const Ref<VSFormat> defaults = source.getDefaultFormat();
    if (!defaults->equals(target->getDefaultFormat()))
        setDefaultFormat(defaults);
    // Runs after the CSS layers are settled, since it goes by the type that each format has by
    // then. Formats of another type keep their mode.
    for (const Ref<VSCompositeFormat>& format : formats_) {
        if (format->getCSSFormat()->getCSSType() == css->getCSSType())
            format->setTableRuntimeMode(source.isTableRuntimeMode());
    }
    notify({.property = u"", .target = target});
}

void FormatContainer::notify(FormatChange change) const
{
    // The one change is filled in anew for each provider, so a receiver that keeps it has to copy
    // it.
    change.lockID = lockID_;
    for (std::size_t i = 0; i < providers_.size(); ++i) {
        change.provider = providers_[i];
        change.format = formats_[i];
        change.isLast = i + 1 == providers_.size();
        // Looks for a later provider of the same object: for objects A, A, B the flags are false,
        // true, true, while isLast is true for B alone.
        change.isLastOfObject =
            std::none_of(providers_.begin() + i + 1, providers_.end(),
                         [&](const auto& provider) { return provider->objName == change.provider->objName; });
        change.provider->propertyChange(change);
    }
}

bool FormatContainer::all(bool FormatProvider::*flag) const
{
    return std::all_of(providers_.begin(), providers_.end(),
                       [&](const auto& provider) { return (*provider).*flag; });
}

Ref<TableDataPath> FormatContainer::getDataPath() const
{
    for (const Ref<FormatProvider>& provider : providers_) {
        if (provider->datapath)
            return provider->datapath;
    }
    return {};
}

bool FormatContainer::isBorderEnabled() const
{
    // Goes by the kind of format, not by chartObject, so one text format of a chart is enough to
    // rule borders out.
    const auto isInChart = [](const Ref<VSCompositeFormat>& format) {
        return as<VSCompositeTextFormat>(format);
    };
    return std::none_of(formats_.begin(), formats_.end(), isInChart) && all(&FormatProvider::borderEnabled);
}

Text FormatContainer::toText() const
{
    Text text = u"FormatContainer: [";
    for (const Ref<VSCompositeFormat>& format : formats_)
        text = text + format->toText() + u" ";
    return text + u"]";
}

}  // namespace fl
