#pragma once

#include "fl/data/vs/format/VSCSSFormat.h"
#include "fl/data/vs/format/VSFormat.h"

namespace fl {

// What an object, a part of it or a cell looks like: what the author set, over what the style sheet says,
// over the defaults. Each value comes from the highest layer that defines it.
class VSCompositeFormat : public XVSFormat
{
    CLASS_NAME(VSCompositeFormat, XVSFormat, "quorvane.fl.data.vs.VSCompositeFormat",
               "quorvane.uql.viewsheet.VSCompositeFormat")
public:
    double getAlignment() const override;
    double getAlignmentValue() const override;
    double getBackground() const override;
    Text getBackgroundValue() const override;
    double getForeground() const override;
    Text getForegroundValue() const override;
    std::optional<BorderColors> getBorderColors() const override;
    std::optional<BorderColors> getBorderColorsValue() const override;
    std::optional<Insets> getBorders() const override;
    std::optional<Insets> getBordersValue() const override;
    // `getFont` has the size that the sheet's scale gives it, and `getOriginalFont` its own.
    std::optional<ZandleFont> getFont() const override;
    virtual std::optional<ZandleFont> getOriginalFont() const;
    std::optional<ZandleFont> getFontValue() const override;
    // The style sheet has no say in number formats and spans.
    Text getFormat() const override;
    Text getFormatValue() const override;
    Text getFormatExtent() const override;
    Text getFormatExtentValue() const override;
    double getAlpha() const override;
    double getAlphaValue() const override;
    bool isWrapping() const override;
    bool isWrappingValue() const override;
    Ref<PresenterRef> getPresenter() const override;
    Ref<PresenterRef> getPresenterValue() const override;
    std::optional<Dimension> getSpan() const override;

    // Some layer always answers.
    bool isAlignmentDefined() const override { return true; }
    bool isAlignmentValueDefined() const override { return true; }
    bool isBackgroundDefined() const override { return true; }
    bool isBackgroundValueDefined() const override { return true; }
    bool isForegroundDefined() const override { return true; }
    bool isForegroundValueDefined() const override { return true; }
    bool isBorderColorsDefined() const override { return true; }
    bool isBorderColorsValueDefined() const override { return true; }
    bool isBordersDefined() const override { return true; }
    bool isBordersValueDefined() const override { return true; }
    bool isFontDefined() const override { return true; }
    bool isFontValueDefined() const override { return true; }
    bool isAlphaDefined() const override { return true; }
    bool isAlphaValueDefined() const override { return true; }
    bool isWrappingDefined() const override { return true; }
    bool isWrappingValueDefined() const override { return true; }
    bool isPresenterDefined() const override { return true; }
    bool isPresenterValueDefined() const override { return true; }

    // The layers themselves: what changes in them changes here.
    virtual Ref<VSFormat> getDefaultFormat() const { return default_; }
    virtual void setDefaultFormat(const Ref<VSFormat>& layer) { default_ = layer; }
    virtual Ref<VSCSSFormat> getCSSFormat() const { return css_; }
    virtual void setCSSFormat(const Ref<VSCSSFormat>& layer) { css_ = layer; }
    virtual Ref<VSFormat> getUserDefinedFormat() const { return user_; }
    virtual void setUserDefinedFormat(const Ref<VSFormat>& layer) { user_ = layer; }

    // A format that the server made for a running table: it isn't sent back with the object's formats.
    virtual bool isTableRuntimeMode() const { return isTableRuntimeMode_; }
    virtual void setTableRuntimeMode(bool flag) { isTableRuntimeMode_ = flag; }
    virtual double getRScaleFont() const { return rscaleFont_; }

    // Drops what the author set.
    virtual void resetFormat();
    virtual void setDefined(const VSCompositeFormat& base);
    virtual bool isDefined() const { return css_->isCSSDefined() || user_->isDefined(); }

    // A single layer is copied into the layer of its kind.
    void copyFormat(const XVSFormat& source, bool all) override;
    virtual void merge(const XVSFormat& source);

    bool equals(const Value& other) const override;
    Ref<Object> clone() const override;
    Text toText() const override;

    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    using Test = bool (XVSFormat::*)() const;
    // The layer that gives a runtime value; a design value of the author decides it too.
    const XVSFormat& layer(Test isDefined, Test isValueDefined) const;
    const XVSFormat& valueLayer(Test isValueDefined) const;

    Ref<VSFormat> default_ = make<VSFormat>();
    Ref<VSCSSFormat> css_ = make<VSCSSFormat>();
    Ref<VSFormat> user_ = make<VSFormat>();
    bool isTableRuntimeMode_ = false;
    double rscaleFont_ = 1;
};

}  // namespace fl
