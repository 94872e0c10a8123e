#pragma once

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/graph/CompositeTextFormat.h"

// A chart's text formats for the tools that know the formats of objects only. Every read and write goes to
// the chart's own format, which has one value for each property, runtime and design alike. What it doesn't
// have, such as borders, is kept here and changes nothing in the chart.

namespace fl {

// What the three have in common: `Base` is what the tools know, `Format` the chart's own.
template <class Base, class Format>
class ChartFormatView : public Base
{
public:
    double getAlignment() const override { return format_->getAlignment(); }
    double getAlignmentValue() const override { return format_->getAlignment(); }
    double getBackground() const override { return format_->getBackground(); }
    // "NaN" when there is none, as for the foreground.
    Text getBackgroundValue() const override { return platform::numberText(format_->getBackground()); }
    double getForeground() const override { return format_->getColor(); }
    Text getForegroundValue() const override { return platform::numberText(format_->getColor()); }
    double getAlpha() const override { return format_->getAlpha(); }
    double getAlphaValue() const override { return format_->getAlpha(); }
    std::optional<ZandleFont> getFont() const override { return format_->getFont(); }
    std::optional<ZandleFont> getFontValue() const override { return format_->getFont(); }

protected:
    explicit ChartFormatView(const Ref<Format>& format) : format_(format) {}

    Ref<Format> format_;
};

class VSTextFormat : public ChartFormatView<VSFormat, TextFormat>
{
    CLASS_NAME(VSTextFormat, VSFormat, "quorvane.fl.data.vs.graph.VSTextFormat")
public:
    explicit VSTextFormat(const Ref<TextFormat>& format) : ChartFormatView(format) {}

    Text getFormat() const override { return format_->getFormat(); }
    Text getFormatValue() const override { return format_->getFormat(); }
    Text getFormatExtent() const override { return format_->getFormatSpec(); }
    Text getFormatExtentValue() const override { return format_->getFormatSpec(); }

    void setAlignment(double bits) override { format_->setAlignment(bits); }
    void setAlignmentValue(double bits) override { format_->setAlignment(bits); }
    void setBackground(double colour) override { format_->setBackground(colour); }
    void setBackgroundValue(const Text& colour) override;
    void setForeground(double colour) override { format_->setColor(colour); }
    void setForegroundValue(const Text& colour) override;
    void setAlpha(double percent) override { format_->setAlpha(percent); }
    void setAlphaValue(double percent) override { format_->setAlpha(percent); }
    void setFont(const std::optional<ZandleFont>& font) override { format_->setFont(font); }
    void setFontValue(const std::optional<ZandleFont>& font) override { format_->setFont(font); }
    void setFormat(const Text& kind) override { format_->setFormat(kind); }
    void setFormatValue(const Text& kind) override { format_->setFormat(kind); }
    void setFormatExtent(const Text& pattern) override { format_->setFormatSpec(pattern); }
    void setFormatExtentValue(const Text& pattern) override { format_->setFormatSpec(pattern); }

    bool isAlignmentDefined() const override { return format_->isAlignmentDefined(); }
    bool isBackgroundDefined() const override { return format_->isBackgroundDefined(); }
    bool isBackgroundValueDefined() const override { return format_->isBackgroundDefined(); }
    bool isForegroundDefined() const override { return format_->isColorDefined(); }
    bool isForegroundValueDefined() const override { return format_->isColorDefined(); }
    bool isAlphaDefined() const override { return format_->isAlphaDefined(); }
    bool isFontDefined() const override { return format_->isFontDefined(); }

    void clearAll() override { format_->clearAll(); }
    void copyFormat(const XVSFormat& source, bool all) override;
    bool equals(const Value& other) const override;
    Ref<Object> clone() const override { return make<VSTextFormat>(cloneOf(format_)); }
    Text toText() const override { return u"VSTextFormat: [" + format_->toText() + u"]"; }
};

class VSCSSTextFormat : public ChartFormatView<VSCSSFormat, CSSTextFormat>
{
    CLASS_NAME(VSCSSTextFormat, VSCSSFormat, "quorvane.fl.data.vs.graph.VSCSSTextFormat")
public:
    explicit VSCSSTextFormat(const Ref<CSSTextFormat>& format) : ChartFormatView(format) {}

    bool isAlignmentDefined() const override { return format_->isAlignmentDefined(); }
    bool isBackgroundDefined() const override { return format_->isBackgroundDefined(); }
    bool isForegroundDefined() const override { return format_->isColorDefined(); }
    bool isForegroundValueDefined() const override { return format_->isColorDefined(); }
    bool isAlphaDefined() const override { return format_->isAlphaDefined(); }
    bool isFontDefined() const override { return format_->isFontDefined(); }

    Text getCSSType() const override { return format_->getCSSType(); }
    void setCSSType(const Text& type) override { format_->setCSSType(type); }
    Text getCSSID() const override { return format_->getCSSID(); }
    void setCSSID(const Text& id) override { format_->setCSSID(id); }
    Text getCSSClass() const override { return format_->getCSSClass(); }
    void setCSSClass(const Text& name) override { format_->setCSSClass(name); }
    List<Text> getCSSIDs() const override { return format_->getCSSIDs(); }
    List<Text> getCSSClasses() const override { return format_->getCSSClasses(); }
    Map<Text> getCSSAttributes() const override { return format_->getCSSAttributes(); }
    void setCSSAttributes(const Map<Text>& attributes) override { format_->setCSSAttributes(attributes); }

    // Copies only from the layer of another chart's text.
    void copyFormat(const XVSFormat& source, bool all) override;
    bool equals(const Value& other) const override;
    Ref<Object> clone() const override { return make<VSCSSTextFormat>(cloneOf(format_)); }
    Text toText() const override { return u"VSCSSTextFormat: [" + format_->toText() + u"]"; }
};

class VSCompositeTextFormat : public ChartFormatView<VSCompositeFormat, CompositeTextFormat>
{
    CLASS_NAME(VSCompositeTextFormat, VSCompositeFormat, "quorvane.fl.data.vs.graph.VSCompositeTextFormat")
public:
    explicit VSCompositeTextFormat(const Ref<CompositeTextFormat>& format = make<CompositeTextFormat>());

    Text getFormat() const override { return format_->getFormat(); }
    Text getFormatValue() const override { return format_->getFormat(); }
    Text getFormatExtent() const override { return format_->getFormatSpec(); }
    Text getFormatExtentValue() const override { return format_->getFormatSpec(); }

    // What is set is copied into the layer.
    Ref<VSFormat> getDefaultFormat() const override { return default_; }
    void setDefaultFormat(const Ref<VSFormat>& layer) override { default_->copyFormat(*layer, true); }
    Ref<VSCSSFormat> getCSSFormat() const override { return css_; }
    void setCSSFormat(const Ref<VSCSSFormat>& layer) override { css_->copyFormat(*layer, true); }
    Ref<VSFormat> getUserDefinedFormat() const override { return user_; }
    void setUserDefinedFormat(const Ref<VSFormat>& layer) override { user_->copyFormat(*layer, true); }

    void resetFormat() override { user_->clearAll(); }
    // Copies only from another composite.
    void copyFormat(const XVSFormat& source, bool all) override;
    bool equals(const Value& other) const override;
    Ref<Object> clone() const override { return make<VSCompositeTextFormat>(cloneOf(format_)); }
    Text toText() const override;

private:
    Ref<VSTextFormat> default_;
    Ref<VSCSSTextFormat> css_;
    Ref<VSTextFormat> user_;
};

}  // namespace fl
