#pragma once

#include "fl/data/vs/graph/TextFormat.h"

namespace fl {

// How a text in a chart looks: what the author set, over what the style sheet says, over the defaults. Each
// value comes from the highest layer that defines it.
class CompositeTextFormat : public XMLCloneable,
                            public AssetObject,
                            public platform::HasEquals,
                            public platform::HasText
{
    CLASS_NAME(CompositeTextFormat, XMLCloneable, "quorvane.fl.data.vs.graph.CompositeTextFormat",
               "quorvane.uql.viewsheet.graph.CompositeTextFormat")
public:
    static constexpr double DEFAULT_COLOR = -11974057;

    // With the chart's default colour and font, for what the style sheet calls `cssType`.
    explicit CompositeTextFormat(const Text& cssType = {}, int fontStyle = ZandleFont::PLAIN);
    // The same with a rotation that is left to the server.
    static Ref<CompositeTextFormat> unrotated(const Text& cssType);

    double getColor() const { return layer(&TextLayer::isColorDefined).getColor(); }
    double getBackground() const { return layer(&TextLayer::isBackgroundDefined).getBackground(); }
    double getAlpha() const { return layer(&TextLayer::isAlphaDefined).getAlpha(); }
    const std::optional<ZandleFont>& getFont() const { return layer(&TextLayer::isFontDefined).getFont(); }
    // An alignment of the style sheet turns with a text that stands upright.
    double getAlignment() const;
    // The style sheet has no say in these.
    double getRotation() const;
    Text getFormat() const { return user_->getFormat().orElse(default_->getFormat()); }
    Text getFormatSpec() const { return user_->getFormatSpec().orElse(default_->getFormatSpec()); }

    // The layers themselves: what changes in them changes here.
    const Ref<TextFormat>& getDefaultFormat() const { return default_; }
    void setDefaultFormat(const Ref<TextFormat>& layer) { default_ = layer; }
    const Ref<CSSTextFormat>& getCSSFormat() const { return css_; }
    void setCSSFormat(const Ref<CSSTextFormat>& layer) { css_ = layer; }
    const Ref<TextFormat>& getUserDefinedFormat() const { return user_; }
    void setUserDefinedFormat(const Ref<TextFormat>& layer) { user_ = layer; }

    void copyFormat(const CompositeTextFormat& source);
    // `mixedEquals` leaves out what the author and the defaults define.
    bool equals(const Value& other) const override;
    bool mixedEquals(const Value& other) const;
    Ref<Object> clone() const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    const TextLayer& layer(bool (TextLayer::*isDefined)() const) const;

    Ref<TextFormat> default_ = make<TextFormat>();
    Ref<CSSTextFormat> css_ = make<CSSTextFormat>();
    Ref<TextFormat> user_ = make<TextFormat>();
};

}  // namespace fl
