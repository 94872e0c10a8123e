#pragma once

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/util/Boxed.h"

namespace fl {

class TableDataPath;
struct FormatChange;

// What the user selected to format: an object, or a part of one. Its view registers it with the sheet's pane;
// a view that needs to know more of it derives from this.
class FormatProvider : public Object
{
    CLASS_NAME(FormatProvider, Object, "quorvane.fl.data.vs.FormatProvider")
public:
    Text id;
    // What the user reads for a part.
    Text name;
    // The object that it belongs to, and the part of it; none for the object itself.
    Text objName;
    Ref<TableDataPath> datapath;

    Ref<VSCompositeFormat> format;
    // What the format is where the user sets nothing.
    Ref<VSFormat> defaultFormat;
    // What a cell looks like without the change: only what differs from it is sent as set.
    Ref<VSCompositeFormat> cellFormat;
    platform::Callback<const FormatChange&> propertyChange;

    // Whether it is the format of a text in a chart.
    bool chartObject = false;
    // What can be changed.
    bool presenterEnabled = false;
    bool formatEnabled = true;
    bool fontEnabled = true;
    bool colorEnabled = true;
    bool foregroundColorEnabled = true;
    bool backgroundColorEnabled = true;
    bool halignmentEnabled = true;
    bool valignmentEnabled = true;
    bool wrappingEnabled = true;
    bool borderEnabled = true;
};

// What a provider is told after each change of its format.
struct FormatChange
{
    // The name of the setter, with its value; "" and none after many changes at once, which were made to
    // match `target`.
    Text property;
    Value value;
    // Given in place of the value by `applyFontSetting`.
    std::optional<FontSetting> fontSetting;
    Ref<VSCompositeFormat> target;

    Ref<FormatProvider> provider;
    Ref<VSCompositeFormat> format;
    // Whether this is the last provider that belongs to its object, and the last one of all.
    bool isLastOfObject = true;
    bool isLast = true;
    // The same id for all that changed together; none for one that changed alone.
    Text lockID;
};

// The formats of all that is selected, as one. Its values are those that they share, and what is set goes to
// the user's layer of each. Its own layers stay empty.
class FormatContainer : public VSCompositeFormat
{
    CLASS_NAME(FormatContainer, VSCompositeFormat, "quorvane.fl.data.vs.FormatContainer")
public:
    using Providers = std::vector<Ref<FormatProvider>>;

    // Takes at least one provider.
    explicit FormatContainer(const Providers& providers);

    int getFormatsLength() const { return int(formats_.size()); }

    // Where the formats differ, a number is 0, a flag false and anything else none.
    double getAlignment() const override { return common(&XVSFormat::getAlignment); }
    double getAlignmentValue() const override { return common(&XVSFormat::getAlignmentValue); }
    double getBackground() const override { return common(&XVSFormat::getBackground); }
    Text getBackgroundValue() const override { return common(&XVSFormat::getBackgroundValue); }
    double getForeground() const override { return common(&XVSFormat::getForeground); }
    Text getForegroundValue() const override { return common(&XVSFormat::getForegroundValue); }
    std::optional<BorderColors> getBorderColors() const override
    {
        return common(&XVSFormat::getBorderColors);
    }
    std::optional<BorderColors> getBorderColorsValue() const override
    {
        return common(&XVSFormat::getBorderColorsValue);
    }
    std::optional<Insets> getBorders() const override { return common(&XVSFormat::getBorders); }
    std::optional<Insets> getBordersValue() const override { return common(&XVSFormat::getBordersValue); }
    // The font of the first format, so that a font tool has one to start from.
    std::optional<ZandleFont> getFont() const override { return formats_.front()->getFont(); }
    std::optional<ZandleFont> getFontValue() const override { return common(&XVSFormat::getFontValue); }
    Text getFormat() const override { return common(&XVSFormat::getFormat); }
    Text getFormatValue() const override { return common(&XVSFormat::getFormatValue); }
    Text getFormatExtent() const override { return common(&XVSFormat::getFormatExtent); }
    Text getFormatExtentValue() const override { return common(&XVSFormat::getFormatExtentValue); }
    double getAlpha() const override { return common(&XVSFormat::getAlpha); }
    double getAlphaValue() const override { return common(&XVSFormat::getAlphaValue); }
    bool isWrapping() const override { return common(&XVSFormat::isWrapping); }
    bool isWrappingValue() const override { return common(&XVSFormat::isWrappingValue); }
    Ref<PresenterRef> getPresenter() const override { return cloneOf(common(&XVSFormat::getPresenter)); }
    Ref<PresenterRef> getPresenterValue() const override
    {
        return cloneOf(common(&XVSFormat::getPresenterValue));
    }
    std::optional<Dimension> getSpan() const override { return common(&XVSFormat::getSpan); }

    // Each of these tells the providers, unless it is told not to.
    void setAlignment(double bits) { set(u"setAlignment", &VSFormat::setAlignment, bits); }
    void setAlignmentValue(double bits) { set(u"setAlignmentValue", &VSFormat::setAlignmentValue, bits); }
    // Tells nobody: it is set together with the opacity.
    void setBackgroundValue(const Text& colour) { setAll(&VSFormat::setBackgroundValue, colour); }
    void setForegroundValue(const Text& colour)
    {
        set(u"setForegroundValue", &VSFormat::setForegroundValue, colour);
    }
    void setBorderColors(const std::optional<BorderColors>& colours)
    {
        set(u"setBorderColors", &VSFormat::setBorderColors, colours);
    }
    void setBorderColorsValue(const std::optional<BorderColors>& colours)
    {
        set(u"setBorderColorsValue", &VSFormat::setBorderColorsValue, colours);
    }
    void setBorders(const std::optional<Insets>& borders)
    {
        set(u"setBorders", &VSFormat::setBorders, borders);
    }
    void setBordersValue(const std::optional<Insets>& borders)
    {
        set(u"setBordersValue", &VSFormat::setBordersValue, borders);
    }
    void setFont(const std::optional<ZandleFont>& font, bool notifies = true)
    {
        set(u"setFont", &VSFormat::setFont, font, notifies);
    }
    void setFontValue(const std::optional<ZandleFont>& font, bool notifies = true)
    {
        set(u"setFontValue", &VSFormat::setFontValue, font, notifies);
    }
    void applyFontSetting(const FontSetting& setting, bool notifies = true);
    void setFormat(const Text& kind, bool notifies = true)
    {
        set(u"setFormat", &VSFormat::setFormat, kind, notifies);
    }
    void setFormatValue(const Text& kind, bool notifies = true)
    {
        set(u"setFormatValue", &VSFormat::setFormatValue, kind, notifies);
    }
    void setFormatExtent(const Text& pattern, bool notifies = true)
    {
        set(u"setFormatExtent", &VSFormat::setFormatExtent, pattern, notifies);
    }
    void setFormatExtentValue(const Text& pattern, bool notifies = true)
    {
        set(u"setFormatExtentValue", &VSFormat::setFormatExtentValue, pattern, notifies);
    }
    void setAlpha(double percent) { set(u"setAlpha", &VSFormat::setAlpha, percent); }
    void setAlphaValue(double percent) { set(u"setAlphaValue", &VSFormat::setAlphaValue, percent); }
    void setWrapping(bool flag) { set(u"setWrapping", &VSFormat::setWrapping, flag); }
    void setWrappingValue(bool flag) { set(u"setWrappingValue", &VSFormat::setWrappingValue, flag); }
    void setPresenter(const Ref<PresenterRef>& presenter)
    {
        set(u"setPresenter", &VSFormat::setPresenter, presenter);
    }
    void setPresenterValue(const Ref<PresenterRef>& presenter)
    {
        set(u"setPresenterValue", &VSFormat::setPresenterValue, presenter);
    }
    void setSpan(const std::optional<Dimension>& span) { set(u"setSpan", &VSFormat::setSpan, span); }

    // A copy of the layer that the formats share, or an empty one. Each gets its own copy of what is set, and
    // the providers aren't told.
    Ref<VSFormat> getDefaultFormat() const override { return layer(&VSCompositeFormat::getDefaultFormat); }
    void setDefaultFormat(const Ref<VSFormat>& layer) override;
    Ref<VSCSSFormat> getCSSFormat() const override { return layer(&VSCompositeFormat::getCSSFormat); }
    void setCSSFormat(const Ref<VSCSSFormat>& layer) override;
    Ref<VSFormat> getUserDefinedFormat() const override
    {
        return layer(&VSCompositeFormat::getUserDefinedFormat);
    }
    void setUserDefinedFormat(const Ref<VSFormat>& layer) override;
    void resetFormat() override;
    // The formats as they are without the user's layer.
    Ref<VSCompositeFormat> getOriginFormat() const;

    // Sets every value that `source` has otherwise than `target`, and tells the providers once.
    void copyFormat0(const VSCompositeFormat& source, const Ref<VSCompositeFormat>& target);

    bool isChartType() const { return all(&FormatProvider::chartObject); }
    // The path of the first provider that has one.
    Ref<TableDataPath> getDataPath() const;

    // What can be changed in all of them.
    bool isPresenterEnabled() const { return all(&FormatProvider::presenterEnabled); }
    bool isFormatEnabled() const { return all(&FormatProvider::formatEnabled); }
    bool isFontEnabled() const { return all(&FormatProvider::fontEnabled); }
    bool isColorEnabled() const { return all(&FormatProvider::colorEnabled); }
    bool isForegroundColorEnabled() const { return all(&FormatProvider::foregroundColorEnabled); }
    bool isBackgroundColorEnabled() const { return all(&FormatProvider::backgroundColorEnabled); }
    bool isHAlignmentEnabled() const { return all(&FormatProvider::halignmentEnabled); }
    bool isVAlignmentEnabled() const { return all(&FormatProvider::valignmentEnabled); }
    bool isWrappingEnabled() const { return all(&FormatProvider::wrappingEnabled); }
    // A text in a chart never has borders.
    bool isBorderEnabled() const;

    Text toText() const override;

private:
    template <class V>
    V common(V (XVSFormat::*get)() const) const;
    template <class T>
    Ref<T> layer(Ref<T> (VSCompositeFormat::*get)() const) const;
    bool all(bool FormatProvider::*flag) const;

    // Sets a value in the user's layer of every format.
    template <class V>
    void setAll(void (VSFormat::*setter)(V), const std::type_identity_t<V>& value) const;
    template <class V>
    void set(const Text& property, void (VSFormat::*setter)(V), const std::type_identity_t<V>& value,
             bool notifies = true) const;
    void notify(FormatChange change) const;

    Providers providers_;
    std::vector<Ref<VSCompositeFormat>> formats_;
    Text lockID_;
};

template <class V>
V FormatContainer::common(V (XVSFormat::*get)() const) const
{
    // Unset numbers differ from each other, and so do presenters.
    const V value = (*formats_.front().*get)();
    for (const Ref<VSCompositeFormat>& format : formats_) {
        if (format != formats_.front() && !((*format.*get)() == value))
            return V();
    }
    return value;
}

template <class T>
Ref<T> FormatContainer::layer(Ref<T> (VSCompositeFormat::*get)() const) const
{
    const Ref<T> first = (*formats_.front().*get)();
    for (const Ref<VSCompositeFormat>& format : formats_) {
        if (!first->equals((*format.*get)()))
            return make<T>();
    }
    return cloneOf(first);
}

template <class V>
void FormatContainer::setAll(void (VSFormat::*setter)(V), const std::type_identity_t<V>& value) const
{
    for (const Ref<VSCompositeFormat>& format : formats_)
        (*format->getUserDefinedFormat().*setter)(value);
}

template <class V>
void FormatContainer::set(const Text& property, void (VSFormat::*setter)(V),
                          const std::type_identity_t<V>& value, bool notifies) const
{
    setAll(setter, value);
    if (!notifies)
        return;
    if constexpr (std::is_constructible_v<Value, V>)
        notify({.property = property, .value = value});
    else
        notify({.property = property, .value = boxed(value)});
}

}  // namespace fl
